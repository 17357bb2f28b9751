#include "skills/BaseSkill.h"

// 太平妖风: an evil wind blows right through the enemies.
class Skill_173 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        LanuchShockWave(main, m_actor->gameObject,
                        [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_173> skill173(173);
