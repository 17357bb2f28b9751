#pragma once

#include "app/ui/FullScreenWindow.h"
#include "battle/BattleResult.h"
#include "net/records/NetChangeItemInfo.h"

class ItemAwardSlot;
class ResultSky;

// How many waves were held back, and what each of them has brought.
class TdBattleResultWindow : public FullScreenWindow {
public:
    ResultSky* sky = nullptr;
    Label* contentLb = nullptr;
    std::vector<ItemAwardSlot*> awardList;

    using FullScreenWindow::Show;
    void Show(BattleResult result, const std::vector<NetChangeItemInfo>& awards, int winCnt,
              std::function<void()> onConfirm);
};
