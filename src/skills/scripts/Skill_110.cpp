#include "skills/BaseSkill.h"

// 五禽戏: for 4 seconds each friend is safe from one kind of hurt, as chance will have it.
class Skill_110 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        for (Fighter* friendly : GetAllFriend()) {
            if (!LevelProbabilityHappen(friendly, 0.03f)) continue;
            if (ProbabilityHappen(0.5f)) {
                Immunize(friendly, HurtType::PhysicalSkillHurt, 4, "wumianDun");
            } else {
                Immunize(friendly, HurtType::MagicSkillHurt, 4, "momianDun");
            }
        }
    }
};
static const Registered<Skill_110> skill110(110);
