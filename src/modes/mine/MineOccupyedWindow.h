#pragma once
#include <functional>
#include <memory>

#include "app/ui/FullScreenWindow.h"

class MineInfo;
class MineRoom;

// Shown after the player has occupied a mine, with a button to set its defence.
class MineOccupyedWindow : public FullScreenWindow {
public:
    MineRoom* room = nullptr;
    Label* titleLb = nullptr;
    Amount* output = nullptr;  // yield per hour
    GameObject* setDefenceBtn = nullptr;

    // Called when the player taps the button for setting the mine's defence. Unset after a battle: there the button
    // closes the window, which takes the player back to the mine.
    std::function<void(const std::shared_ptr<MineInfo>&)> onSetDefence;

    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<MineInfo>& info);

private:
    void OnCreate() override;
    void OnClickSet(GameObject* button);

    std::shared_ptr<MineInfo> m_mine;
};
