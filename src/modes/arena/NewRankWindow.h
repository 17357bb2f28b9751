#pragma once
#include <functional>

#include "app/ui/FullScreenWindow.h"

// Shows a new best rank in the arena. Ranks are wooden posts: the player's game piece jumps from the old one to the new
// one. The result screen, which is shown before, has the rewards.
class NewRankWindow : public FullScreenWindow {
public:
    Label* oldRankLb = nullptr;
    Label* newrankLb = nullptr;
    OutlinedText* uprankLb = nullptr;
    PieceWidget* piece = nullptr;
    Tween* tweenScale = nullptr;
    Brush* rankUpStroke = nullptr;
    GameObject* leaveTip = nullptr;  // shown once a tap closes the window

    using FullScreenWindow::Show;
    void Show(int newRank, int oldRank);
    void Hide() override;

private:
    void OnFrame() override;
    float m_secondsSinceShow = 0;
};
