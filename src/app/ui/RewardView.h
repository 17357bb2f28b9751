#pragma once
#include "app/ui/AwardObj.h"
#include "app/ui/FullScreenWindow.h"
#include "net/records/NetChangeItemInfo.h"

class Painting;

// Shows received rewards on an open cloth. A single reward is large and has its name below.
class RewardView : public FullScreenWindow {
public:
    Label* titleLb = nullptr;
    Label* nameLb = nullptr;
    Painting* cloth = nullptr;
    std::vector<AwardObj*> awardList;
    TweenScale* scaleTween = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::string& title, const AwardViewModel::List& viewModle);
    void Show(const std::string& title,
              const std::vector<NetChangeItemInfo>& awards);  // doesn't open if there are no awards

private:
    void ArrangeRewards(int count);
};
