#pragma once
#include <functional>

#include "app/ui/AwardViewModel.h"
#include "app/ui/FullScreenWindow.h"

class AwardObj;

// Shows a new best rank in the arena: the player's piece jumps from his old post to the new one.
class NewRankWindow : public FullScreenWindow {
public:
    Label* oldRankLb = nullptr;
    Label* newrankLb = nullptr;
    OutlinedText* uprankLb = nullptr;
    PieceWidget* piece = nullptr;
    Tween* tweenScale = nullptr;
    Brush* leap = nullptr;
    std::vector<AwardObj*> awardViewList;

    using FullScreenWindow::Show;
    void Show(int newRank, int oldRank, const AwardViewModel::List& awards);
    void Hide() override;

private:
    void OnFrame() override;
    float m_shown = 0;
};
