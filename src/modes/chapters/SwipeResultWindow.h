#pragma once

#include "app/ui/FullScreenWindow.h"
#include "net/records/NetItemInfo.h"

class ItemAwardSlot;
class Requirements;
struct BattleConfig;
struct NetBattleAward;

// Shows the rewards of sweeps, which win a battle again without a fight.
class SwipeResultWindow : public FullScreenWindow {
public:
    Label* lordExpLb = nullptr;
    Label* goldLb = nullptr;
    List<ItemAwardSlot>* awardList = nullptr;
    GameObject* completeStamp = nullptr;
    TweenScale* stampTween = nullptr;

    // Sweeps a battle of any mode (wins it again without a fight): sends the request, subtracts the cost item, and
    // shows the rewards. The item's count never becomes negative, since a player without enough items pays the rest in
    // diamonds.
    static void Sweep(const BattleConfig& battle, int times, NetItemInfo cost, Handler<> onEnd);

    // Sweeps once at the battle's own price; without the item, asks whether to pay with diamonds. Pass the requirements
    // of the battle's mode: level and stamina are added to them, so that the player is told the most important reason.
    static void SweepOnce(const BattleConfig* battle, Requirements modeRequirements, Handler<> onEnd);

    void Init() override;
    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<NetBattleAward>& award);

private:
    void HideCompleteStamp() { completeStamp->SetActive(false); }
};
