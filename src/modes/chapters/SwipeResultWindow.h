#pragma once

#include "app/ui/FullScreenWindow.h"
#include "net/records/NetItemInfo.h"

class ItemAwardSlot;
struct BattleConfig;
struct NetBattleAward;

// What a sweep has brought: battles that were won before, won again without a fight.
class SwipeResultWindow : public FullScreenWindow {
public:
    Label* lordExpLb = nullptr;
    Label* goldLb = nullptr;
    List<ItemAwardSlot>* awardList = nullptr;
    GameObject* completeObj = nullptr;
    TweenScale* completeTween = nullptr;

    // The sweeps of all modes: asks the server, pays with the item, takes and shows what was gained. The bag never goes
    // below none of it, so who pays with diamonds gives what is left as well.
    static void Sweep(const BattleConfig& battle, int times, NetItemInfo cost, Handler<> onEnd);

    // A single one at the battle's own price. Whoever lacks the item may pay with diamonds.
    static void SweepOnce(const BattleConfig* battle, Handler<> onEnd);

    void Init() override;
    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<NetBattleAward>& award);

private:
    void OnComplete(GameObject*) { completeObj->SetActive(false); }
};
