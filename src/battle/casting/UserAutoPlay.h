#pragma once
#include "app/BaseGameEntity.h"
#include "app/EventManager.h"

class StrategyExcutor;

// The player's switch for automatic play. While it is on, his side casts by its plan and marches on by itself.
class UserAutoPlay : public BaseGameEntity {
public:
    void Init(StrategyExcutor* autoI);
    void BindSwitchChange(const Handler<bool>& action) { onSwitchAction.Add(action); }
    void AutoPlaySwitch() { Switch(!_autoValue); }
    bool isAuto() const { return _autoValue; }

private:
    void Init() override;
    void Switch(bool value);
    void OnStageComplete(BaseEventBody&);

    StrategyExcutor* ai = nullptr;
    bool _autoValue = false;
    HandlerList<bool> onSwitchAction;
};
