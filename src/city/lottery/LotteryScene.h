#pragma once
#include "city/lottery/LotteryDisplayWindow.h"

// The same show in a scene of its own, for which the city is left: it tells the city where the player comes from.
class LotteryScene : public LotteryDisplayWindow {
public:
    static constexpr const char* SceneName = "LotteryScene";

private:
    void OnStart() override;
    void OnReturn() override;
};
