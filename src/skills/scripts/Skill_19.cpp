#include "skills/BaseSkill.h"

// 百步穿杨: raises the physical critical chance of ranged friends for a while.
class Skill_19 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        for (Fighter* archer : GetAllFriend(FighterAttackType::Range)) {
            ShowEffect(hit1, archer);
            Strengthen(archer, FighterAttrEnum::Crit_physical, Level(A, B), seconds);
        }
    }
};
static const Registered<Skill_19> skill19(19);
