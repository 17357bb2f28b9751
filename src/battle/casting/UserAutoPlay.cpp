/*
 * Keeps the switch for automatic play, tells its listeners about each setting and starts or stops
 * the cast plan to match. When a stage is completed, it also leads on to the next one.
 */
#include "battle/casting/UserAutoPlay.h"

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "battle/casting/StrategyExcutor.h"
#include "battle/flow/BattleManager.h"

void UserAutoPlay::Init() {
    EventManager::AddEventListener(CustomEventType::Stage_Completed, {this, &UserAutoPlay::OnStageComplete});
}

void UserAutoPlay::Init(StrategyExcutor* autoI) {
    ai = autoI;
    // Starts switched off and tells the listeners so.
    Switch(false);
}

void UserAutoPlay::Switch(bool value) {
    _autoValue = value;
    onSwitchAction.Call(value);
    if (!ai) return;
    if (value)
        ai->StartWork();
    else
        ai->StopWork();
}

void UserAutoPlay::OnStageComplete() {
    if (!_autoValue) return;
    constexpr float FallSeconds = 1.3f;  // so that the last enemy is seen falling
    // Asks the switch again, as the player may have turned it off during the delay.
    const auto continueBattle = [this] {
        if (_autoValue) BattleManager::instance()->MoveToNextStage();
    };
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(FallSeconds, continueBattle));
}
