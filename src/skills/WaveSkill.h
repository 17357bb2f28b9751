#pragma once
#include "skills/BaseSkill.h"

// Sends a wave of magic right through the enemies.
class WaveSkill : public BaseSkill {
    void OnCastAnimaLanuch() override {
        LanuchShockWave(main, m_actor->gameObject,
                        [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
