#include "skills/BaseSkill.h"

// 五禽戏: makes each friend immune to either physical or magic damage for 4 seconds. It may fail on friends above the
// skill's level.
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
