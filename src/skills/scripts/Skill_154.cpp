#include "skills/BaseSkill.h"

// 轻云蔽月: the sturdiest friend dodges like the wind for a while.
class Skill_154 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        Fighter* sturdiest = GetAttrSortTarget(GetAllFriend(), FighterAttrEnum::MaxHp, SortType::Max);
        Strengthen(sturdiest, FighterAttrEnum::Dodge, Level(A, B), seconds, main);
    }
};
static const Registered<Skill_154> skill154(154, CastAnimaType::NormalAnima2);
