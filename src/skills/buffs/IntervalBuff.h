/*
 * Runs a stored callback on the buff's owner from an endless routine, which starts when the buff
 * becomes active.
 */
#pragma once
#include "battle/flow/BattleManager.h"
#include "skills/buffs/BuffEntity.h"

// Calls an action on its owner at regular intervals, except between stages.
class IntervalBuff : public BuffEntity {
public:
    void Set(float interval, GetFighter onInterval) {
        m_intervalTime = interval;
        m_onInterval = std::move(onInterval);
    }

private:
    void ActiveLogic() override { StartRoutine(Act()); }
    Routine Act() {
        while (true) {
            co_await Seconds(m_intervalTime);
            // The state is read after each wait, so a tick outside a fight is skipped, not
            // postponed.
            if (BattleManager::instance()->curState == BattleState::Fighting && m_onInterval) m_onInterval(m_owner);
        }
    }

    GetFighter m_onInterval;
    float m_intervalTime = 0;
};
