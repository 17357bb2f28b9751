#pragma once
#include <functional>
#include <vector>

#include "app/BaseGameEntity.h"

class BattleUI;

// The time limit of a stage, in battle time. It starts again with each stage.
class BattleTimeManager : public BaseGameEntity {
public:
    void Init(int battleTime, BattleUI* ui, std::function<void()> onTimeEnd);
    void BindTimeChangeAction(std::function<void(int)> onChange);
    void OnTimeChange(int seconds);

private:
    void Init() override;
    void OnFightStart();
    void OnStageComplete();
    Routine CountDown();

    int totalTime = 0;
    std::function<void()> timeEndAction;
    BattleUI* uiView = nullptr;
    bool init = false;
    std::vector<std::function<void(int)>> onTimeChange;
    RoutineHandle m_timeLimitCountdown;
};
