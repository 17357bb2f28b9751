#include "skills/BaseSkill.h"

// 轻云蔽月: raises the dodge chance of the friend with the highest maximum health for a while.
class Skill_154 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        Fighter* sturdiest = GetAttrSortTarget(GetAllFriend(), FighterAttrEnum::MaxHp, SortType::Max);
        Strengthen(sturdiest, FighterAttrEnum::Dodge, Level(A, B), seconds, main);
    }
};
static const Registered<Skill_154> skill154(154, CastAnimaType::NormalAnima2);
