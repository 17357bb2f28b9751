#pragma once
#include "app/EventManager.h"
#include "battle/flow/BattleManager.h"
#include "skills/buffs/BuffEntity.h"

// Acts on its owner again and again, but not between the stages.
class IntervalBuff : public BuffEntity {
public:
    void Set(float interval, GetFighter onInterval) {
        m_intervalTime = interval;
        m_onInterval = std::move(onInterval);
    }

private:
    void ActiveLogic() override {
        pause = BattleManager::instance()->curState != BattleState::Fighting;  // the last blow may bring it
        EventManager::AddEventListener(CustomEventType::Stage_Completed, {this, &IntervalBuff::OnStageComplete});
        EventManager::AddEventListener(CustomEventType::Start_Fight, {this, &IntervalBuff::OnStartFight});
        StartRoutine(Act());
    }
    void OnStageComplete(BaseEventBody&) { pause = true; }
    void OnStartFight(BaseEventBody&) { pause = false; }
    Routine Act() {
        while (true) {
            co_await Seconds(m_intervalTime);
            if (!pause && m_onInterval) m_onInterval(m_owner);
        }
    }

    GetFighter m_onInterval;
    float m_intervalTime = 0;
    bool pause = false;
};
