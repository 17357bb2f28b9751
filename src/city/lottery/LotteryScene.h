#pragma once
#include "city/lottery/LotteryDisplayWindow.h"

// The same window in a separate scene. It sets the flags from which the city knows where the player comes from.
class LotteryScene : public LotteryDisplayWindow {
public:
    static constexpr const char* SceneName = "LotteryScene";

private:
    void OnStart() override;
    void OnReturn() override;
};
