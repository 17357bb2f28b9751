#include "skills/BaseSkill.h"

// 火烧赤壁: a shock wave of fire ships across the whole field.
class Skill_71 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        LanuchShockWave(main, GetFullScreenStartPoint(),
                        [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_71> skill71(71, CastAnimaType::SpecialAnima);
