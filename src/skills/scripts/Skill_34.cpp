#include "skills/BaseSkill.h"

// 凝神: the magic of friends who stand back grows for a while.
class Skill_34 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        for (Fighter* each : GetAllFriend(FighterAttackType::Range))
            AddAttrBuffToTarget(each, FighterAttrEnum::Power_magical, ValueChangeMethod::Increase,
                                static_cast<float>(Level(A, B)), main, seconds, BuffTextType::PowerIncrese);
    }
};
static const Registered<Skill_34> skill34(34, CastAnimaType::NormalAnima2);
