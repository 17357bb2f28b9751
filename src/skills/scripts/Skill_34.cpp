#include "skills/BaseSkill.h"

// 凝神: raises the magical power of ranged friends for a while.
class Skill_34 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        for (Fighter* ally : GetAllFriend(FighterAttackType::Range))
            Strengthen(ally, FighterAttrEnum::Power_magical, Level(A, B), seconds, main);
    }
};
static const Registered<Skill_34> skill34(34, CastAnimaType::NormalAnima2);
