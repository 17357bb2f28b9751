#pragma once
#include "skills/BaseSkill.h"

// Strikes the weakest enemy. The damage grows with his missing health; below a threshold it kills him.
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
