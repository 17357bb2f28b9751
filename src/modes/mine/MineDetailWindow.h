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
    struct Line {
        GameObject* row = nullptr;
        Label* text = nullptr;
    };

    MineRoom* room = nullptr;
    Label* titleLb = nullptr;
    Amount* output = nullptr;  // yield per hour
    Label* ownerLb = nullptr;
    Line occupyTime, rewardTime, occupyProtect, robProtect;
    GameObject* robReward = nullptr;
    Amount* robItem = nullptr;
    GameObject* extraReward = nullptr;
    Amount* extraItem = nullptr;
    Amount* occupyCost = nullptr;  // cost to occupy the mine, in stamina
    Amount* robCost = nullptr;
    GameObject* occupyObj = nullptr;  // button to occupy the mine, with its cost
    GameObject* robObj = nullptr;
    GameObject* occupyBtn = nullptr;
    GameObject* robBtn = nullptr;
    GameObject* setZhenrongBtn = nullptr;
    GameObject* getExtraBtn = nullptr;

    using FullScreenWindow::Init;
    void Init(MineCityWindow& city);
    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<MineInfo>& mine);
    void UpdateDisplay() override;
    void FetchAnew() override { RefreshInfo(); }
    void Hide() override;

private:
    void RefreshInfo();
    Routine GoOn();
    void ShowTimes();

    void OnOccupyBtn(GameObject*);
    void OnRobBtn(GameObject*);
    void OnSetZhenrongBtn(GameObject*);
    void OnGetExtraBtn(GameObject*);
    void OnExtraAward(ActionResult* result);

    void PrepareMineFight(MineFightType type);
    void OnPrepared(ActionResult* result);
    void OnOccupied();
    void OnConfirmFight();
    void OnAttackZhenRong();
    void OpenEditor();
    void OnStartMineFight();
    void OnNoMineFight(ActionResult* result);

    MineCityWindow* m_city = nullptr;
    std::shared_ptr<MineInfo> m_mine;
    MineFightType curFightType{};
    int m_refreshAt = 0;  // time at which the mine's details are requested again
};
