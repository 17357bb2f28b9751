#pragma once
#include "battle/flow/BattleManager.h"
#include "skills/BaseSkill.h"

// A skill that lasts as long as the lord is transformed into his beast. It has no animation: it starts with
// OnCastBegin, ends with Deactive, and shows its main effect in between.
class SustainedSkill : public BaseSkill {
public:
    bool StartAct() override {
        KeepWhileCasting(ShowEffect(main, m_actor));
        BeginCast();
        return true;
    }

protected:
    // Calls act immediately and then every second, except between stages.
    void CallEachSecond(Action act) {
        AddVolley(EndlessStrikes, 1, [act = std::move(act)] {
            if (BattleManager::instance()->curState == BattleState::Fighting) act();
        });
    }
    void Deactive() override { StopVolley(); }
};
