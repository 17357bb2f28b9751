#pragma once

#include "app/ui/AwardViewModel.h"
#include "app/ui/FullScreenWindow.h"
#include "city/activities/ActivityViewModel.h"
#include "platform/ui/Repeater.h"

class GoalLantern;
class ItemAwardSlot;
class NotifyView;

// One activity in the list.
class ActivityItem : public Component {
public:
    Sprite* tab = nullptr;
    Label* TitleLb = nullptr;
    NotifyView* Notify = nullptr;

    void DataBind(const ActivityViewModel& model, bool isSelected);
};

// One goal of an activity, with its rewards.
class ActivityTaskItem : public Component {
public:
    GoalLantern* lantern = nullptr;
    Repeater<ItemAwardSlot>* ItemList = nullptr;
    GameObject* GetAwardBtn = nullptr;
    Glow* claimableGlow = nullptr;

    void DataBind(const ActivityViewModel::TaskInfo& goal);
};

// The offer to buy the growth fund.
class ActivityFoundationItem : public Component {
public:
    Label* DescLb = nullptr;
    Amount* CostItemObj = nullptr;
    GameObject* BuyBtn = nullptr;

    void DataBind(const FoundationViewModel& model);
};

// The events window. Each goal is a lantern, which is lit once it is reached.
class ActivityWindow : public FullScreenWindow {
public:
    static constexpr int FamousHeroesActivityId = 3;

    List<ActivityItem>* ActivityItemTable = nullptr;
    List<ActivityTaskItem>* ActivityTaskTable = nullptr;
    GameObject* ActivityDescObj = nullptr;
    Label* titleLb = nullptr;
    Label* ActivityTimeLb = nullptr;
    Label* ActivityDescLb = nullptr;
    ActivityFoundationItem* FoundationItem = nullptr;

    void Init() override;
    void Show() override { ShowSpecifyActivity(0); }
    void ShowSpecifyActivity(int activityId);  // 0 selects the first activity
    void UpdateDisplay() override;
    void RequestData() override;
    void DrawLanternLights(Painter& painter) const;  // the light around the lit lanterns

private:
    static bool IsActivityVisible(int activityId);
    int ActivityToSelect() const;  // the requested activity if it is visible, else the first one; 0 if there is none
    void Appear();                 // opens the window, or updates it if it is open
    void OnActivitiesLoaded();
    void OnActivitiesReloaded();
    void OnItemClick(int activityId);
    void SelectActivity(int activityId);
    void OnDetailsLoaded();
    void OnDetailsFailed();
    void OpenSelectedPage();
    void OnShowDetail();
    void ShowDescription(const ActivityViewModel& model);
    void ScrollToCurrentGoal();
    void OnClickGetAward(const ActivityViewModel::TaskInfo& goal);
    void OnAwardClaimed(const AwardViewModel::List& awards);
    void OnClickBuyFoundation();

    int _curChooseActivitId = 0;    // activity whose tab is selected
    int m_openPageId = 0;           // activity whose page is shown; the previous one until the selected one is loaded
    int m_requestedActivityId = 0;  // activity that was requested when the window was opened
};
