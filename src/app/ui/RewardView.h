#pragma once
#include "app/ui/AwardObj.h"
#include "app/ui/FullScreenWindow.h"
#include "net/records/NetChangeItemInfo.h"

// What the player has just been given.
class RewardView : public FullScreenWindow {
public:
    Table* awardTable = nullptr;
    Label* titleLb = nullptr;
    std::vector<AwardObj*> awardList;
    TweenScale* scaleTween = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::string& title, const AwardViewModel::List& viewModle);
    void Show(const std::string& title, const std::vector<NetChangeItemInfo>& awards);  // none: not shown
};
