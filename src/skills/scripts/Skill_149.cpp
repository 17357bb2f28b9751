#include "skills/BaseSkill.h"

// 裂地: the earth splits right through the enemies.
class Skill_149 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        LanuchShockWave(main, m_actor->gameObject,
                        [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_149> skill149(149);
