#pragma once
#include "app/BaseGameEntity.h"

class StrategyExcutor;

// Automatic play: while it is on, the player's fighters cast their special skills in a planned order, and the next
// stage starts automatically.
class UserAutoPlay : public BaseGameEntity {
public:
    void Init(StrategyExcutor* autoI);
    void BindSwitchChange(const Handler<bool>& action) { onSwitchAction.Add(action); }
    void AutoPlaySwitch() { Switch(!_autoValue); }
    bool isAuto() const { return _autoValue; }

private:
    void Init() override;
    void Switch(bool value);
    void OnStageComplete();

    StrategyExcutor* ai = nullptr;
    bool _autoValue = false;
    HandlerList<bool> onSwitchAction;
};
