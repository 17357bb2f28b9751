#pragma once
#include "skills/BaseSkill.h"

// Kills the weakest enemy if his health percentage is below a threshold. Otherwise hurts him; the damage grows with his
// missing health.
class ExecuteSkill : public BaseSkill {
protected:
    void OnCastBegin() override;
    void Deactive() override { m_projectileRoutine.Stop(); }

private:
    void SendProjectile();
    void Strike(Fighter* victim);

    EffectController* m_chargeEffect = nullptr;
    Fighter* m_target = nullptr;
    RoutineHandle m_projectileRoutine;
};
