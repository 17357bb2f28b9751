#pragma once
#include <memory>

#include "app/ui/FullScreenWindow.h"

class ActionResult;
class MineCityWindow;
class MineInfo;
class MineRoom;
enum class MineFightType;

// One mine from near: its room, who holds it, what it yields, and what the player can do there.
class MineDetailWindow : public FullScreenWindow {
public:
    // A line of the board: hidden with what it says.
    struct Line {
        GameObject* row = nullptr;
        Label* text = nullptr;
    };

    MineRoom* room = nullptr;
    Label* titleLb = nullptr;
    Amount* output = nullptr;  // an hour
    Label* ownerLb = nullptr;
    Line occupyTime, rewardTime, occupyProtect, robProtect;
    GameObject* robReward = nullptr;
    Amount* robItem = nullptr;
    GameObject* extraReward = nullptr;
    Amount* extraItem = nullptr;
    Amount* occupyCost = nullptr;  // stamina
    Amount* robCost = nullptr;
    GameObject* occupyObj = nullptr;  // the buttons with their costs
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
    int m_refreshAt = 0;  // when the server has something new to tell
};
