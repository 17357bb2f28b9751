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

    void DataBind(const ActivityViewModel& model, bool isChosen);
};

// One goal of an activity, with its rewards.
class ActivityTaskItem : public Component {
public:
    GoalLantern* lantern = nullptr;
    Repeater<ItemAwardSlot>* ItemList = nullptr;
    GameObject* GetAwardBtn = nullptr;
    Glow* glow = nullptr;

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
    static constexpr int FamousHeroes = 3;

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
    void FetchAnew() override;
    void DrawLights(Painter& painter) const;  // the light around the lit lanterns

private:
    static bool IsListed(int activityId);
    void OnList();
    void OnListAnew();
    void OnItemClick(int activityId);
    void Choose(int activityId);
    void OnShowDetail();
    void ShowDescription(const ActivityViewModel& model);
    void ShowGoals();
    void OnClickGetAward(const ActivityViewModel::TaskInfo& goal);
    void OnAward(const AwardViewModel::List& awards);
    void OnClickBuyFoundation(GameObject*);

    int _curChooseActivitId = 0;
    int m_wanted = 0;  // activity that was requested when the window was opened
};
