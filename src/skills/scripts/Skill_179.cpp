#include "skills/BaseSkill.h"

// 一鼓作气: raises the critical chance of each friend for a while, in proportion to his physical power.
class Skill_179 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float powerFraction = LevelFraction(A, 0), seconds = B;
        for (Fighter* ally : GetAllFriend())
            Strengthen(ally, FighterAttrEnum::Crit_physical,
                       Truncate(powerFraction * static_cast<float>(ally->attribute->power_physical)), seconds, main);
    }
};
static const Registered<Skill_179> skill179(179);
