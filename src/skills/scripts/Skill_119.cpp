#include "skills/BaseSkill.h"

// 潮涌: a wave of water runs through the enemies.
class Skill_119 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        LanuchShockWave(main, m_actor->gameObject,
                        [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B)); });
    }
};
static const Registered<Skill_119> skill119(119, CastAnimaType::NormalAnima2);
