#pragma once
#include <memory>

#include "app/ui/FullScreenWindow.h"

class ActionResult;
class MineCityWindow;
class MineInfo;
class MineRoom;
enum class MineFightType;

// The details of one mine: its owner, its yield, and what the player can do.
class MineDetailWindow : public FullScreenWindow {
public:
    // A line with a caption; the whole row is hidden if it has no value.
    struct InfoLine {
        GameObject* row = nullptr;
        Label* text = nullptr;
    };

    MineRoom* room = nullptr;
    Label* titleLb = nullptr;
    Amount* output = nullptr;  // yield per hour
    Label* ownerLb = nullptr;
    InfoLine occupyTimeLine, rewardTimeLine, occupyProtectionLine, robProtectionLine;
    GameObject* robRewardObj = nullptr;
    Amount* robItem = nullptr;
    GameObject* extraReward = nullptr;
    Amount* extraRewardAmount = nullptr;
    Amount* occupyCost = nullptr;  // in stamina
    Amount* robCost = nullptr;
    GameObject* occupyBtnWithCost = nullptr;
    GameObject* robBtnWithCost = nullptr;
    GameObject* occupyBtn = nullptr;
    GameObject* robBtn = nullptr;
    GameObject* setZhenrongBtn = nullptr;
    GameObject* getExtraRewardBtn = nullptr;

    using FullScreenWindow::Init;
    void Init(MineCityWindow& city);
    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<MineInfo>& mine);
    void UpdateDisplay() override;
    void RequestData() override;
    void Hide() override;

private:
    Routine UpdateTimesEachSecond();
    void ShowTimes();

    void OnOccupyBtn();
    void OnRobBtn();
    void OnSetZhenrongBtn();
    void OnGetExtraBtn();
    void OnExtraAwardClaimed(ActionResult* result);

    void PrepareMineFight(MineFightType type);
    void OfferStamina();
    void OnFightPrepared(ActionResult* result);
    void OnMineOccupied();
    void OnConfirmFight();
    void OnAttackZhenRongLoaded();
    void OpenLineupEditor();
    void OnStartMineFight();
    void OnFightRefused(ActionResult* result, const Handler<>& hideEditor);

    MineCityWindow* m_cityWindow = nullptr;
    std::shared_ptr<MineInfo> m_mine;
    MineFightType curFightType{};
    int m_nextDetailRequestTime = 0;  // time at which the mine's details are requested again
};
