#pragma once
#include "city/lottery/LotteryDisplayWindow.h"

// A separate scene that shows the results of a draw or a summon. Its flags in GameManager tell the city which window
// the player came from.
class LotteryScene : public LotteryDisplayWindow {
public:
    static constexpr const char* SceneName = "LotteryScene";

private:
    void OnStart() override;
    void OnReturn() override;
};
