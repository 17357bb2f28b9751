#pragma once
#include <functional>

#include "app/ui/AwardViewModel.h"
#include "app/ui/FullScreenWindow.h"

class AwardObj;

// Shows a new best rank in the arena. Ranks are wooden posts: the player's game piece jumps from the old one to the new
// one.
class NewRankWindow : public FullScreenWindow {
public:
    Label* oldRankLb = nullptr;
    Label* newrankLb = nullptr;
    OutlinedText* uprankLb = nullptr;
    PieceWidget* piece = nullptr;
    Tween* tweenScale = nullptr;
    Brush* rankUpStroke = nullptr;
    std::vector<AwardObj*> awardViewList;

    using FullScreenWindow::Show;
    void Show(int newRank, int oldRank, const AwardViewModel::List& awards);
    void Hide() override;

private:
    void OnFrame() override;
    float m_secondsSinceShow = 0;
};
