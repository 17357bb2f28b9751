/*
 * Shows the list of activities next to the page of one of them, which is either a row of lanterns
 * for its goals or the offer to buy the fund. Opening or refreshing first loads the brief list,
 * then picks an activity and loads its details, and the handlers redraw from the manager's models.
 * Two ids drive this: _curChooseActivitId is the selection, and m_openPageId is the page on
 * display, which lags behind while details load. Claiming and buying act on the open page. The
 * templates at the end build the widgets that the methods above fill.
 */
#include "city/activities/ActivityWindow.h"

#include <algorithm>
#include <utility>

#include "app/NotifyManager.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/activities/ActivityManager.h"
#include "city/activities/scenery/LanternStreet.h"
#include "config/ConfigManager.h"
#include "config/activities/ActivityConfig.h"
#include "config/items/ItemConfig.h"
#include "login/payment/ChargeMgr.h"
#include "platform/ui/Fade.h"
#include "player/Funds.h"
#include "player/UserInfo.h"
#include "player/items/ItemSlots.h"

// Sets every field on each call, so an item can be bound again to another activity. An activity
// without a view config gets an empty title.
void ActivityItem::DataBind(const ActivityViewModel& model, bool isSelected) {
    const ActivityViewConfig* viewConfig = ConfigManager::ActivityViewConfig.GetConfigByID(model.ActivityId);
    TitleLb->text = viewConfig ? viewConfig->Title : "";
    tab->name = isSelected ? Skin::SelectedTab : Skin::UnselectedTab;
    Notify->ShowNotify(model.GetNotifyNum());
}

static constexpr float AwardHeight = 84, SecondLineHeight = 56;
static constexpr size_t RewardsPerLine = 3;

// Fills one lantern and its rewards. Being claimed takes precedence over being claimable. A missed
// goal has the NotReached state too, but differs from a future one by its dimmed rewards and
// hidden button.
void ActivityTaskItem::DataBind(const ActivityViewModel::TaskInfo& goal) {
    const ActivityTaskConfig* config = ConfigManager::ActivityTaskConfig.GetConfigByID(goal.TaskId);
    const bool isClaimed = goal.IsGetReward();
    lantern->text = config ? config->Desc : "";
    lantern->state = isClaimed           ? GoalLantern::State::Claimed
                     : goal.CanGetReward ? GoalLantern::State::Claimable
                                         : GoalLantern::State::NotReached;
    const std::vector<NetItemInfo> rewards = config ? config->Rewards : std::vector<NetItemInfo>();
    // With four rewards, the list grows from 84 to 140 and its center moves from -54 to -82, so
    // its top edge stays at -12. The button moves from -134 to -190 and keeps its distance from
    // the list. Three rewards still fit on one line.
    const float extraHeight = rewards.size() > RewardsPerLine ? SecondLineHeight : 0;
    ItemList->SetAvailableSize({ItemList->size.x, AwardHeight + extraHeight});
    ItemList->gameObject->Parent()->localPosition.y = -54 - extraHeight / 2;
    GetAwardBtn->Parent()->localPosition.y = -134 - extraHeight;
    ItemList->Show(rewards,
                   [](ItemAwardSlot& slot, const NetItemInfo& item) { slot.ShowAward(item.typeID, item.num); });
    ItemList->SetAlpha(isClaimed || goal.IsMissed() ? 0.45f : 1);
    // A future goal keeps its button, but the button isn't ready until the goal can be claimed.
    GetAwardBtn->SetActive(!isClaimed && !goal.IsMissed());
    GetAwardBtn->Get<Button>()->SetReady(goal.CanGetReward);
    GetAwardBtn->name = goal.CanGetReward ? "readyGoal" : "goal";
    claimableGlow->enabled = goal.CanGetReward;
}

void ActivityFoundationItem::DataBind(const FoundationViewModel& model) {
    DescLb->text = model.Config ? model.Config->Desc : "";
    // A fund without a cost is shown with a default item, so the offer can be bound even if its
    // config is missing.
    const NetItemInfo cost = model.CostItem.value_or(NetItemInfo());
    CostItemObj->Show(IconData::GetAwardIcon(cost.typeID), cost.num);
    gameObject->SetActive(true);
}

void ActivityWindow::Init() {
    // The buy button exists once per window, so it is connected here. The buttons in the rows are
    // connected when the rows are filled.
    OnClick(FoundationItem->BuyBtn, {this, &ActivityWindow::OnClickBuyFoundation});
    FullScreenWindow::Init();
}

// If the activity hasn't been shown before, the window only appears with its goals.
void ActivityWindow::ShowSpecifyActivity(int activityId) {
    // Kept beyond this call, because the activity may not be in the list yet. ActivityToSelect
    // tries it again when the new list arrives.
    m_requestedActivityId = activityId;
    _curChooseActivitId = ActivityToSelect();
    OpenSelectedPage();
    const auto activity = UserInfo::ActivityManager->FindActivity(_curChooseActivitId);
    // Details from an earlier reply let the window open at once, and the requests below then
    // refresh it. Otherwise it waits for the details, or for a failed request, which also ends in
    // Appear.
    if (activity && activity->HasDetails()) Appear();
    UserInfo::ActivityManager->UpdateBriefActivityList(UntilHidden(&ActivityWindow::OnActivitiesLoaded), true,
                                                       UntilHidden(&ActivityWindow::Appear));
}

void ActivityWindow::Appear() {
    if (IsShown())
        UpdateDisplay();
    else
        FullScreenWindow::Show();
}

void ActivityWindow::RequestData() {
    // Uses a different handler than ShowSpecifyActivity, so that a refresh doesn't move the player
    // to another activity.
    UserInfo::ActivityManager->UpdateBriefActivityList(UntilHidden(&ActivityWindow::OnActivitiesReloaded));
}

bool ActivityWindow::IsActivityVisible(int activityId) {
    // Searches the visible activities instead of calling FindActivity, which would also find one
    // that is hidden from this player.
    return std::ranges::count(UserInfo::ActivityManager->GetVisibleActivities(), activityId,
                              &ActivityViewModel::ActivityId) > 0;
}

// Prefers the requested activity, then the first one with a reward, then the first one, and gives
// 0 if none is visible. If 4, 8 and 12 are visible, only 8 has a reward and 99 was requested, the
// result is 8.
int ActivityWindow::ActivityToSelect() const {
    if (IsActivityVisible(m_requestedActivityId)) return m_requestedActivityId;
    const auto visibleActivities = UserInfo::ActivityManager->GetVisibleActivities();
    if (visibleActivities.empty()) return 0;
    const auto withReward = std::ranges::find_if(visibleActivities, &ActivityViewModel::GetNotifyNum);
    return (withReward == visibleActivities.end() ? visibleActivities.front() : *withReward)->ActivityId;
}

void ActivityWindow::OnActivitiesLoaded() {
    const int activityId = ActivityToSelect();
    if (activityId != 0) return SelectActivity(activityId);
    // With nothing to select, the window still appears, with an empty page.
    _curChooseActivitId = 0;
    Appear();
}

// Keeps the selected activity unless it has ended.
void ActivityWindow::OnActivitiesReloaded() {
    // If the selection is gone, choosing starts over, and the requested activity comes first
    // again. Otherwise only the details are loaded and the lanterns aren't scrolled, so the player
    // keeps their place.
    if (!IsActivityVisible(_curChooseActivitId)) return OnActivitiesLoaded();
    UserInfo::ActivityManager->UpdateActivityDetail(_curChooseActivitId, UntilHidden(&ActivityWindow::UpdateDisplay));
}

void ActivityWindow::OpenSelectedPage() {
    // The exchange stores the new id in any case and returns the old one, so the fade only runs
    // when the page really changes. Repeated calls for the same page do nothing visible.
    if (std::exchange(m_openPageId, _curChooseActivitId) != _curChooseActivitId) Fade::FadeChange(gameObject);
}

void ActivityWindow::UpdateDisplay() {
    // The previous page stays open until the goals of the selected activity are loaded.
    const auto selectedActivity = UserInfo::ActivityManager->FindActivity(_curChooseActivitId);
    // A selection that no longer exists opens its page too, which clears the old content. This
    // must come before OnShowDetail, which draws the page named by m_openPageId.
    if (!selectedActivity || selectedActivity->HasDetails()) OpenSelectedPage();
    const auto showItem = [this](ActivityItem& item, const std::shared_ptr<ActivityViewModel>& model) {
        const int id = model->ActivityId;
        item.DataBind(*model, id == _curChooseActivitId);
        // The click handler runs after this function has returned, so it keeps a copy of the id
        // instead of a reference to the model.
        OnClick(item.tab->gameObject, {this, [this, id] { OnItemClick(id); }});
    };
    ActivityItemTable->Show(UserInfo::ActivityManager->GetVisibleActivities(), showItem);
    OnShowDetail();
}

void ActivityWindow::OnItemClick(int activityId) {
    const auto model = UserInfo::ActivityManager->FindActivity(activityId);
    const bool needsDetails = model && !model->HasDetails();  // true if the details are missing: a tap loads them again
    if (activityId == _curChooseActivitId && !needsDetails) return;
    // OpenSelectedPage doesn't fade if the page is already open, as after failed details, so this
    // is the only fade when a tap loads them again.
    Fade::FadeChange(gameObject);
    SelectActivity(activityId);
}

// Makes the activity the selection and requests its details. It also works before the window is
// shown: then nothing is drawn here, and the reply makes the window appear.
void ActivityWindow::SelectActivity(int activityId) {
    _curChooseActivitId = activityId;
    if (IsShown()) UpdateDisplay();  // shows the data of earlier replies until the new one arrives
    // True if the page could be opened without waiting for the reply. Otherwise the lanterns still
    // belong to the previous activity and must not move.
    if (m_openPageId == activityId) ScrollToCurrentGoal();
    const auto showDetails = [this, activityId, show = UntilHidden(&ActivityWindow::OnDetailsLoaded)] {
        // Replies can arrive after another tap. If the player taps 4 and then 8, the details of 4
        // don't open a page, because the selection is 8 by then.
        if (activityId == _curChooseActivitId) show();
    };
    UserInfo::ActivityManager->UpdateActivityDetail(activityId, {this, showDetails},
                                                    UntilHidden(&ActivityWindow::OnDetailsFailed));
}

void ActivityWindow::OnDetailsLoaded() {
    // The page id has to change before Appear draws the page, and scrolling comes last because it
    // needs the new lanterns.
    OpenSelectedPage();
    Appear();
    ScrollToCurrentGoal();
}

// Shows the activity without its goals. Another tap on it loads them again.
void ActivityWindow::OnDetailsFailed() {
    // UpdateDisplay alone would keep the previous page, because this activity may have no details.
    // While they are missing, OnItemClick accepts another tap on the selected activity.
    OpenSelectedPage();
    Appear();
}

void ActivityWindow::OnShowDetail() {
    const auto model = UserInfo::ActivityManager->FindActivity(m_openPageId);
    // Null for any activity that isn't a fund, so the offer is hidden for those. A fund that isn't
    // bought shows the offer in place of goals.
    const auto fund = std::dynamic_pointer_cast<FoundationViewModel>(model);
    const bool isFundForSale = fund && !fund->HaveBuy;
    FoundationItem->gameObject->SetActive(isFundForSale);
    if (isFundForSale) FoundationItem->DataBind(*fund);
    // Cleared first, because ShowDescription isn't called without a model and returns early
    // without a view config. The text of the previous page would remain otherwise.
    titleLb->text.clear();
    ActivityDescObj->SetActive(false);
    if (model) ShowDescription(*model);
    const bool hasGoals = model && !isFundForSale && model->TaskCanGetMap;
    const ActivityViewModel::TaskList goals = hasGoals ? *model->TaskCanGetMap : ActivityViewModel::TaskList();
    // Also called with an empty list, which removes the lanterns of the previous page.
    ActivityTaskTable->Show(goals, [this, goalCount = static_cast<int>(goals.size())](
                                       ActivityTaskItem& item, const ActivityViewModel::TaskInfo& goal, int index) {
        item.DataBind(goal);
        // With three goals, only index 2 is the last one.
        item.lantern->isLast = index + 1 == goalCount;
        // The goal is copied into the handler, because a later reply can replace the model's task
        // list while the button is still on display.
        OnClick(item.GetAwardBtn, {this, [this, goal] { OnClickGetAward(goal); }});
    });
}

void ActivityWindow::ShowDescription(const ActivityViewModel& model) {
    const ActivityViewConfig* viewConfig = ConfigManager::ActivityViewConfig.GetConfigByID(model.ActivityId);
    if (!viewConfig) return;
    titleLb->text = viewConfig->Title;
    ActivityDescObj->SetActive(true);
    // Before the details are loaded, the start and end times are unset and there is no period to
    // show.
    ActivityTimeLb->gameObject->SetActive(model.HasDetails());
    ActivityTimeLb->text = std::string(TextManger::ActivityTimeTitle) +
                           (model.Infinite ? TextManger::ActivityTimeInfinite
                                           : TextManger::GetActivityTimeDesc(model.StartTime, model.EndTime));
    ActivityDescLb->text = TextManger::ActivityDescTitle + viewConfig->Desc;
}

// Scrolls to the player's current goal.
void ActivityWindow::ScrollToCurrentGoal() {
    const auto model = UserInfo::ActivityManager->FindActivity(m_openPageId);
    // An empty list is checked as well as a missing one, because front() needs an element. The
    // first task is enough, since each task carries the index of the current goal.
    if (!model || !model->TaskCanGetMap || model->TaskCanGetMap->empty()) return;
    ActivityTaskTable->ScrollTo(model->TaskCanGetMap->front().CurTastIndex);
}

void ActivityWindow::OnClickGetAward(const ActivityViewModel::TaskInfo& goal) {
    // The lanterns belong to the open page, which can differ from the selection while another
    // activity is loading. Using the selected id here could claim from the wrong activity.
    UserInfo::ActivityManager->GetActivityAward(m_openPageId, goal.Index, goal.TaskId,
                                                UntilHidden(&ActivityWindow::OnAwardClaimed));
}

void ActivityWindow::OnAwardClaimed(const AwardViewModel::List& awards) {
    // An empty reply opens no reward view, but the page is still redrawn and scrolled to the goal
    // that is current now.
    if (!awards.empty()) MainCityManager::Open<RewardView>(TextManger::ActivityAward, awards);
    UpdateDisplay();
    ScrollToCurrentGoal();
}

void ActivityWindow::OnClickBuyFoundation() {
    constexpr int MaxVipLvWithoutFund = 2;
    const auto fund =
        std::dynamic_pointer_cast<FoundationViewModel>(UserInfo::ActivityManager->FindActivity(m_openPageId));
    if (!fund) return;
    // Level 2 is still refused with a tip, and level 3 is the first that can buy.
    if (UserInfo::chargeMgr->VipLv <= MaxVipLvWithoutFund) {
        SimpleTip::ShowTip(TextManger::VipLvNotReachBuyFoundation);
        return;
    }
    const NetItemInfo cost = fund->CostItem.value_or(NetItemInfo());
    // The type is tested first, because the cast to CurrencyType only makes sense for a currency.
    // For other items, CheckFunds is skipped and the request is sent directly.
    if (ItemConfig::IsCurrencyType(cost.typeID) && !CheckFunds(static_cast<CurrencyType>(cost.typeID), cost.num))
        return;
    // The redraw replaces the offer with the goals once the model's HaveBuy is set.
    UserInfo::ActivityManager->BuyFoundation(fund->ActivityId, UntilHidden(&ActivityWindow::UpdateDisplay));
}

// --- Widget templates of this window

static constexpr float LanternsLeftX = -348;  // left end of the row of lanterns, beside the list of activities

// A lantern's light fades while the lantern moves out of sight.
void ActivityWindow::DrawLanternLights(Painter& painter) const {
    const float leftX = LanternsLeftX - Screen::ExtraEdgeDistance().x, rightX = Screen::HalfSize().x;
    for (int i = 0; i < ActivityTaskTable->Count(); ++i) {
        const ActivityTaskItem* item = ActivityTaskTable->Row(i);
        if (!item) continue;
        const glm::vec2 position = Ui::PositionOf(item->gameObject);
        // The distance is measured from the lantern's center to the nearer edge. A center on the
        // edge gives 0.5, half a width further inside gives 1, and half a width outside gives 0.
        // Lanterns further away go beyond this range, hence the clamp.
        const float visibleFraction = std::min(position.x - leftX, rightX - position.x) / GoalLantern::Width + 0.5f;
        painter.Push(position);
        item->lantern->DrawGlow(painter, std::clamp(visibleFraction, 0.0f, 1.0f));
        painter.Pop();
    }
}

static const Template<ActivityItem> activityItem("Prefabs/UI/ActivityItem", [](ActivityItem& item, Layout& ui) {
    ui.Size(228, 74);  // larger than the tab, so that the first item's red dot isn't cut off
    ui.Stack(228, 74, [&] {
        item.tab = ui.Tab("", 216, 62);
        // The label is created by the tab itself, so it can only be looked up after the tab
        // exists. ActivityItem::DataBind fills in the text.
        item.TitleLb = item.tab->gameObject->FindInSubtree<Label>();
        item.TitleLb->fontSize = 25;
        GameObject* redDot = ui.RedDot(item.tab->gameObject);
        item.Notify = redDot->Add<NotifyView>();
    });
});

static const Template<ItemAwardSlot> activityAward("Prefabs/UI/ActivityAward", [](ItemAwardSlot& slot, Layout& ui) {
    // Three icons with gaps of 8 take 190 and four take 256. The width of the reward list has to
    // lie between these for RewardsPerLine to be right, so change them together.
    constexpr float IconSize = 58;
    ui.Size(IconSize, AwardHeight);
    ui.Column({.width = IconSize, .gap = 3, .crossAlign = Align::Middle}, [&] {
        slot.icon = ui.Sprite(IconSize, IconSize);
        slot.numLb = ui.CenteredLabel(18, IconSize + 6, Theme::TextOnDark);
    });
    slot.tipDisplay = slot.gameObject->Add<ItemTipDisplay>();
});

static const Template<ActivityTaskItem> activityTaskItem("Prefabs/UI/ActivityTaskItem", [](ActivityTaskItem& item,
                                                                                           Layout& ui) {
    ui.Size(GoalLantern::Width, GoalLantern::Height);
    ui.At(0, 0, [&] { item.lantern = ui.Add<GoalLantern>(GoalLantern::Width, GoalLantern::Height); });
    // This offset and the button's below are repeated in ActivityTaskItem::DataBind, which sets
    // both again for each goal. Change them in both places.
    ui.At(0, -54, [&] {
        item.ItemList = Repeater<ItemAwardSlot>::Make(
            ui, "Prefabs/UI/ActivityAward",
            {.width = GoalLantern::Width - 4, .height = AwardHeight, .gap = 8, .align = Align::Middle});
    });
    ui.At(0, -134, [&] {
        item.GetAwardBtn = ui.Button("领取", 126, 52);
        item.claimableGlow = ui.Glow(item.GetAwardBtn);
    });
});

static ActivityFoundationItem* BuildFundOffer(Layout& ui) {
    ActivityFoundationItem* offer = nullptr;
    ui.Add<FundTower>(Screen::Full, Screen::Full, [&] {
        // Added to the tower's own object, so switching the offer on or off does the same to the
        // tower and everything on it. The pointer is set while the build function runs and can
        // then be returned.
        offer = ui.Here()->Add<ActivityFoundationItem>();
        // Below the heading, which moves with the edge of the screen.
        const auto addAtEdge = [&](float x, float y, const Layout::Build& build) {
            ui.AtEdge(Align::Start, Align::Middle, x, y, build);
        };
        addAtEdge(-80, 50, [&] {
            offer->DescLb = ui.Paragraph(32, 470, 140);
            offer->DescLb->alignment = Label::Alignment::Left;
        });
        addAtEdge(-80, -100, [&] {
            ui.Row({.width = 470, .gap = 16}, [&] {
                ui.Text(TextManger::ActivityFoundationCost, 26);
                offer->CostItemObj = ui.Amount(64, 34);
            });
        });
        addAtEdge(-135, -210, [&] {
            offer->BuyBtn = ui.Button("购 买", 360, 84);
            offer->BuyBtn->FindInSubtree<Label>()->fontSize = 34;
            // Always on, unlike the glow of a goal's button, because the offer is only displayed
            // while the fund can be bought.
            ui.Glow(offer->BuyBtn)->enabled = true;
        });
    });
    return offer;
}

static const Template<ActivityWindow> activityWindow("Prefabs/UI/ActivityWindow", [](ActivityWindow& window,
                                                                                     Layout& ui) {
    ui.FullScreen(window, [&] {
        ui.Add<RiverNight>(Screen::Full, Screen::Full);
        // Drawn outside of the scroll view, which would cut the light off.
        ui.Add<Painting>(Screen::Full, Screen::Full)->paint = [&window](Painter& painter) {
            window.DrawLanternLights(painter);
        };
        constexpr float OverlapWidth = 4;  // distance by which the street extends behind the list of activities
        const auto buildLanterns = [&] {
            ScrollView* lanternScroll = ui.Scroll([&] {
                ui.Row({.gap = 0}, [&] {
                    // Makes up for the area starting further left: it begins at -352, and this
                    // space of 4 puts the first lantern at -348, which is LanternsLeftX.
                    ui.Space(OverlapWidth);
                    window.ActivityTaskTable = ui.List<ActivityTaskItem>("Prefabs/UI/ActivityTaskItem", 0, {.gap = 0});
                    window.ActivityTaskTable->cutsLastVisibleRow = true;
                });
            });
            lanternScroll->isHorizontal = true;
        };
        constexpr float LanternsCenterY = -80, LanternHalfHeight = GoalLantern::Height / 2;
        ui.Area({LanternsLeftX - OverlapWidth, LanternsCenterY - LanternHalfHeight},
                {Screen::Edge, LanternsCenterY + LanternHalfHeight}, buildLanterns, Align::Start);
        window.FoundationItem = BuildFundOffer(ui);
        ui.AtEdge(Align::Start, Align::Middle, 106, 310,
                  [&] { window.titleLb = ui.Label(52, 850, Theme::TextOnDark); });
        window.titleLb->alignment = Label::Alignment::Left;
        ui.AtEdge(Align::Start, Align::Middle, -49, 236, [&] {
            // Time and description share one parent, so OnShowDetail can hide both at once. The
            // title lies outside of it and is cleared separately.
            window.ActivityDescObj = ui.Column({.width = 540, .height = 84, .gap = 2}, [&] {
                window.ActivityTimeLb = ui.Label(20, 540, Theme::TextOnDark);
                window.ActivityDescLb = ui.Paragraph(20, 540, 54);
                window.ActivityDescLb->alignment = Label::Alignment::Left;
            });
        });
        ui.AtEdge(Align::Start, Align::Middle, -486, 0, [&] {
            // The padding of 20 on both sides leaves 640 of the height of 680, which is the height
            // of the scroll view.
            ui.Lacquer({.width = 268, .height = 680, .padding = 20}, [&] {
                ui.Scroll({.width = 236, .height = 640}, [&] {
                    window.ActivityItemTable = ui.List<ActivityItem>("Prefabs/UI/ActivityItem", 1, {.gap = 3});
                });
            });
        });
        ui.CornerButtons(window.closeBtn);
    });
});
