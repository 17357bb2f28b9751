#include "skills/BaseSkill.h"

// 朱雀火羽: hits all enemies with magic damage.
class Skill_1002 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Blast(GetNearestEnemy(), UnlimitedRadius,
              [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B)); });
    }
};
static const Registered<Skill_1002> skill1002(1002, CastAnimaType::SpecialAnima);
