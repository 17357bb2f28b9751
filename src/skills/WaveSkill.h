#pragma once
#include "skills/BaseSkill.h"

// Sends a shock wave of magic damage through the enemies.
class WaveSkill : public BaseSkill {
    void OnCastAnimaLanuch() override {
        LanuchShockWave(main, m_actor->gameObject,
                        [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
