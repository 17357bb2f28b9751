#include "skills/BaseSkill.h"

// 一鼓作气: his side strikes true more often for a while, each by his own strength.
class Skill_179 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float part = LevelShare(A, 0), seconds = B;
        for (Fighter* ally : GetAllFriend())
            Strengthen(ally, FighterAttrEnum::Crit_physical,
                       Truncate(part * static_cast<float>(ally->attribute->power_physical)), seconds, main);
    }
};
static const Registered<Skill_179> skill179(179);
