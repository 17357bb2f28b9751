#pragma once
#include "battle/flow/BattleManager.h"
#include "skills/BaseSkill.h"

// A skill of the lord's beast that lasts as long as he is transformed, without a clip of its own: it begins with
// OnCastBegin and ends with Deactive. Its main effect is shown for as long.
class SustainedSkill : public BaseSkill {
public:
    bool StartAct() override {
        KeepWhileCasting(ShowEffect(main, m_actor));
        CastBegin();
        return true;
    }

protected:
    // At once and then every second while it lasts, but not between the stages.
    void EachSecond(Action act) {
        AddVolley(Endless, 1, [act = std::move(act)] {
            if (BattleManager::instance()->curState == BattleState::Fighting) act();
        });
    }
    void Deactive() override { StopVolley(); }
};
