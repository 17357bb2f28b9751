#pragma once
#include <functional>
#include <memory>

#include "app/ui/FullScreenWindow.h"

class MineInfo;
class MineRoom;

// A mine that the player has just taken. It lacks a garrison yet.
class MineOccupyedWindow : public FullScreenWindow {
public:
    MineRoom* room = nullptr;
    Label* titleLb = nullptr;
    Amount* output = nullptr;  // an hour
    GameObject* setBtn = nullptr;

    // Who posts heroes there. Without one the button closes the window, as after a fight, from which the player comes
    // back to his mine.
    std::function<void(const std::shared_ptr<MineInfo>&)> onSet;

    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<MineInfo>& info);

private:
    void OnCreate() override;
    void OnClickSet(GameObject* button);

    std::shared_ptr<MineInfo> m_mine;
};
