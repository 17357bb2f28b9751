#pragma once

#include "app/ui/FullScreenWindow.h"
#include "battle/BattleResult.h"
#include "net/records/NetChangeItemInfo.h"

class ItemAwardSlot;
class ResultSky;

// The result of a guard battle: the number of completed waves and their rewards.
class TdBattleResultWindow : public FullScreenWindow {
public:
    ResultSky* sky = nullptr;
    Label* contentLb = nullptr;
    std::vector<ItemAwardSlot*> awardList;

    using FullScreenWindow::Show;
    void Show(BattleResult result, const std::vector<NetChangeItemInfo>& awards, int winCnt,
              std::function<void()> onConfirm);
};
