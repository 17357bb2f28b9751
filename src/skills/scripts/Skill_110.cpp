#include "skills/BaseSkill.h"

// 五禽戏: for 4 seconds each friend is safe from one kind of hurt, as chance will have it.
class Skill_110 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        for (Fighter* ally : GetAllFriend()) {
            if (!LevelProbabilityHappen(ally, 0.03f)) continue;
            if (ProbabilityHappen(0.5f)) {
                Immunize(ally, HurtType::PhysicalSkillHurt, 4, "wumianDun");
            } else {
                Immunize(ally, HurtType::MagicSkillHurt, 4, "momianDun");
            }
        }
    }
};
static const Registered<Skill_110> skill110(110);
