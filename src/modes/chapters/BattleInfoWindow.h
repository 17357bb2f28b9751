#pragma once

#include "app/ui/FullScreenWindow.h"

class BattleAwardItem;
class BattleRecordInfo;
class FighterBriefSlot;
class Gate;
class Requirements;
class StarObj;
struct BattleConfig;
struct NetItemInfo;

// The window of a battle before it starts: enemies, drops and record. Buttons start or sweep it, or buy more attempts.
class BattleInfoWindow : public FullScreenWindow {
public:
    static constexpr int MaxSwipeTime = 10;  // maximum number of sweeps in one request

    Land* land = nullptr;
    Widget* sunDisc = nullptr;
    Gate* gate = nullptr;
    FighterBriefSlot* enemyLordSlot = nullptr;
    std::vector<FighterBriefSlot*> enemySlotList;
    Label* descLb = nullptr;
    StarObj* starObj = nullptr;
    Label* leftCntLb = nullptr;
    GameObject* attemptsObj = nullptr;
    GameObject* buyAttemptsBtn = nullptr;
    Table* dropTable = nullptr;
    std::vector<BattleAwardItem*> dropItemList;
    GameObject* swipePanel = nullptr;
    Sprite* swipeTicketIcon = nullptr;
    Label* swipeTicketNameLb = nullptr;
    Label* swipeTicketCntLb = nullptr;
    GameObject* swipeOnceBtn = nullptr;
    GameObject* swipeMultiBtn = nullptr;
    Label* swipeMultiBtnLb = nullptr;
    GameObject* startBattleBtn = nullptr;
    Amount* strengthCost = nullptr;

    void Init() override;
    void Show() override { Show(curConfig); }
    void Show(const BattleConfig* config);
    void UpdateDisplay() override;
    void Hide() override;

private:
    void ShowAttemptsAndStars();
    void ShowEnemies();
    int SwipeTicketCount() const;
    Requirements FightRequirements(int times) const;
    void OnGoBattle();
    void TrySwipe(int times);
    void SendSwipeRequest(int times, NetItemInfo cost);
    void OnBuyCnt();
    void SendBuyAttemptsRequest();

    const BattleConfig* curConfig = nullptr;
    std::shared_ptr<BattleRecordInfo> curRecord;  // null if the battle can't be repeated
    int curMaxSwipeTime = 0;
};
