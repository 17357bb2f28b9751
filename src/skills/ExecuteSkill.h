#pragma once
#include "skills/BaseSkill.h"

// Leaps at the weakest enemy: the less health he has left, the harder it strikes, and below a share it kills.
class ExecuteSkill : public BaseSkill {
protected:
    void OnCastBegin() override;
    void Deactive() override { m_sending.Stop(); }

private:
    void Send();
    void Strike(Fighter* victim);

    EffectController* m_gathering = nullptr;
    Fighter* m_target = nullptr;
    RoutineHandle m_sending;
};
