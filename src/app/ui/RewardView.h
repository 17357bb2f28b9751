#pragma once
#include "app/ui/AwardObj.h"
#include "app/ui/FullScreenWindow.h"
#include "net/records/NetChangeItemInfo.h"

class Painting;

// What the player has just been given lies in an opened cloth. A single thing is large and has its name.
class RewardView : public FullScreenWindow {
public:
    Label* titleLb = nullptr;
    Label* nameLb = nullptr;
    Painting* cloth = nullptr;
    std::vector<AwardObj*> awardList;
    TweenScale* scaleTween = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::string& title, const AwardViewModel::List& viewModle);
    void Show(const std::string& title, const std::vector<NetChangeItemInfo>& awards);  // none: not shown

private:
    void Spread(int count);
};
