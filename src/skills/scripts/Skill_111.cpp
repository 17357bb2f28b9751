#include "skills/BaseSkill.h"

// 止戈: a shock wave through the enemies that hurts and silences them for 5 seconds.
class Skill_111 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        LanuchShockWave(main, m_actor->gameObject, [this](Fighter* enemy) {
            MagicalSkillHurtTarget(enemy, Level(A, B));
            Silence(enemy, 5, "silenceDebuff");
        });
    }
};
static const Registered<Skill_111> skill111(111);
