#include "skills/BaseSkill.h"

// 轻云蔽月: the sturdiest friend dodges like the wind for a while.
class Skill_154 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        Fighter* sturdiest = GetAttrSortTarget(GetAllFriend(), FighterAttrEnum::MaxHp, SortType::Max);
        AddAttrBuffToTarget(sturdiest, FighterAttrEnum::Dodge, ValueChangeMethod::Increase,
                            static_cast<float>(Level(A, B)), main, seconds, BuffTextType::DefenceIncrese);
    }
};
static const Registered<Skill_154> skill154(154, CastAnimaType::NormalAnima2);
