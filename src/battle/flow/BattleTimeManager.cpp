/*
 * Counts down the time limit of a stage and passes each remaining second to the interface and the
 * bound listeners. Init() subscribes to the events; the other Init must supply the time and the
 * callback before a fight starts, or the start is ignored. Each start begins again from the full
 * time, and the end events stop the countdown, so timeEndAction runs only when it reaches zero.
 */
#include "battle/flow/BattleTimeManager.h"

#include "app/EventManager.h"
#include "battle/flow/BattleManager.h"
#include "battle/ui/BattleUI.h"
#include "platform/scene/Time.h"

void BattleTimeManager::Init() {
    EventManager::AddEventListener(CustomEventType::Start_Fight, {this, &BattleTimeManager::OnFightStart});
    for (const CustomEventType end : FightEndEvents)
        EventManager::AddEventListener(end, {this, &BattleTimeManager::OnStageComplete});
}

void BattleTimeManager::Init(int battleTime, BattleUI* ui, std::function<void()> onTimeEnd) {
    totalTime = battleTime;
    timeEndAction = std::move(onTimeEnd);
    uiView = ui;
    init = true;
    OnTimeChange(battleTime);
}

void BattleTimeManager::BindTimeChangeAction(std::function<void(int)> onChange) {
    if (onChange) onTimeChange.push_back(std::move(onChange));
}

void BattleTimeManager::OnTimeChange(int seconds) {
    if (uiView) uiView->ShowLeftTime(seconds);
    for (const auto& listener : onTimeChange) listener(seconds);
}

void BattleTimeManager::OnFightStart() {
    if (!init) return;
    m_timeLimitCountdown.Stop();
    m_timeLimitCountdown = StartRoutine(CountDown());
}

void BattleTimeManager::OnStageComplete() {
    m_timeLimitCountdown.Stop();
}

Routine BattleTimeManager::CountDown() {
    int remainingSeconds = totalTime;
    float elapsed = 0;
    OnTimeChange(remainingSeconds);
    co_await NextFrame();
    while (remainingSeconds > 0) {
        elapsed += BattleManager::instance()->GetDeltaTime();
        if (elapsed >= 1) {
            // Starting again from zero takes off at most one second per frame, so listeners get
            // every value down to 0.
            elapsed = 0;
            OnTimeChange(--remainingSeconds);
        }
        co_await NextFrame();
    }
    if (timeEndAction) timeEndAction();
}
