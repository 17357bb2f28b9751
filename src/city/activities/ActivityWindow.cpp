#include "city/activities/ActivityWindow.h"

#include <algorithm>

#include "app/NotifyManager.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/activities/ActivityManager.h"
#include "city/activities/LanternStreet.h"
#include "config/ConfigManager.h"
#include "config/activities/ActivityConfig.h"
#include "config/items/ItemConfig.h"
#include "login/payment/ChargeMgr.h"
#include "player/Funds.h"
#include "player/UserInfo.h"
#include "player/items/ItemSlots.h"

void ActivityItem::DataBind(const ActivityViewModel& model, bool isChosen) {
    const ActivityViewConfig* view = ConfigManager::ActivityViewConfig.GetConfigByID(model.ActivityId);
    TitleLb->text = view ? view->Title : "";
    tab->name = isChosen ? Skin::TabOn : Skin::TabOff;
    Notify->ShowNotify(model.GetNotifyNum());
}

static constexpr float AwardHeight = 84, SecondLine = 56;
static constexpr size_t InOneLine = 3;  // rewards per line

void ActivityTaskItem::DataBind(const ActivityViewModel::TaskInfo& goal) {
    const ActivityTaskConfig* config = ConfigManager::ActivityTaskConfig.GetConfigByID(goal.TaskId);
    const bool isTaken = goal.IsGetReward();
    lantern->text = config ? config->Desc : "";
    lantern->state = isTaken             ? GoalLantern::State::Taken
                     : goal.CanGetReward ? GoalLantern::State::Ready
                                         : GoalLantern::State::Far;
    const std::vector<NetItemInfo> rewards = config ? config->Rewards : std::vector<NetItemInfo>();
    const float more = rewards.size() > InOneLine ? SecondLine : 0;
    ItemList->SetRoom({ItemList->size.x, AwardHeight + more});
    ItemList->gameObject->Parent()->localPosition.y = -54 - more / 2;
    GetAwardBtn->Parent()->localPosition.y = -134 - more;
    ItemList->Show(rewards,
                   [](ItemAwardSlot& slot, const NetItemInfo& item) { slot.ShowAward(item.typeID, item.num); });
    ItemList->SetAlpha(isTaken ? 0.45f : 1);
    GetAwardBtn->SetActive(!isTaken);
    GetAwardBtn->Get<Button>()->SetReady(goal.CanGetReward);
    GetAwardBtn->name = goal.CanGetReward ? "readyGoal" : "goal";
    glow->enabled = goal.CanGetReward;
}

void ActivityFoundationItem::DataBind(const FoundationViewModel& model) {
    DescLb->text = model.Config ? model.Config->Desc : "";
    const NetItemInfo cost = model.CostItem.value_or(NetItemInfo());
    CostItemObj->Show(IconData::GetAwardIcon(cost.typeID), cost.num);
    gameObject->SetActive(true);
}

void ActivityWindow::Init() {
    OnClick(FoundationItem->BuyBtn, {this, &ActivityWindow::OnClickBuyFoundation});
    FullScreenWindow::Init();
}

void ActivityWindow::ShowSpecifyActivity(int activityId) {
    m_wanted = activityId;
    UserInfo::ActivityManager->UpdateBriefActivityList(UntilHidden(&ActivityWindow::OnList));
    FullScreenWindow::Show();
}

void ActivityWindow::FetchAnew() {
    UserInfo::ActivityManager->UpdateBriefActivityList(UntilHidden(&ActivityWindow::OnListAnew));
}

bool ActivityWindow::IsListed(int activityId) {
    return std::ranges::count(UserInfo::ActivityManager->Listed(), activityId, &ActivityViewModel::ActivityId) > 0;
}

void ActivityWindow::OnList() {
    const auto listed = UserInfo::ActivityManager->Listed();
    if (IsListed(m_wanted)) {
        Choose(m_wanted);
    } else if (!listed.empty()) {
        Choose(listed.front()->ActivityId);
    } else {
        _curChooseActivitId = 0;
        UpdateDisplay();
    }
}

// Keeps the selected activity unless it has ended.
void ActivityWindow::OnListAnew() {
    if (!IsListed(_curChooseActivitId)) return OnList();
    UserInfo::ActivityManager->UpdateActivityDetail(_curChooseActivitId, UntilHidden(&ActivityWindow::UpdateDisplay));
}

void ActivityWindow::UpdateDisplay() {
    const auto show = [this](ActivityItem& item, const std::shared_ptr<ActivityViewModel>& model) {
        const int id = model->ActivityId;
        item.DataBind(*model, id == _curChooseActivitId);
        OnClick(item.tab->gameObject, {this, [this, id](GameObject*) { OnItemClick(id); }});
    };
    ActivityItemTable->Show(UserInfo::ActivityManager->Listed(), show);
    OnShowDetail();
}

void ActivityWindow::OnItemClick(int activityId) {
    const auto model = UserInfo::ActivityManager->Find(activityId);
    const bool wasLost = model && !model->HasDetails();  // true if the details are missing: a tap loads them again
    if (activityId == _curChooseActivitId && !wasLost) return;
    Choose(activityId);
}

void ActivityWindow::Choose(int activityId) {
    _curChooseActivitId = activityId;
    UpdateDisplay();  // shows the data of earlier replies until the new one arrives
    const auto onDetail = [this, activityId] {
        if (activityId != _curChooseActivitId || !IsShown()) return;
        OnShowDetail();
        ShowGoals();
    };
    UserInfo::ActivityManager->UpdateActivityDetail(activityId, {this, onDetail});
}

void ActivityWindow::OnShowDetail() {
    const auto model = UserInfo::ActivityManager->Find(_curChooseActivitId);
    const auto fund = std::dynamic_pointer_cast<FoundationViewModel>(model);
    const bool isOffer = fund && !fund->HaveBuy;
    FoundationItem->gameObject->SetActive(isOffer);
    if (isOffer) FoundationItem->DataBind(*fund);
    titleLb->text.clear();
    ActivityDescObj->SetActive(false);
    if (model) ShowDescription(*model);
    const bool hasGoals = model && !isOffer && model->TaskCanGetMap;
    const ActivityViewModel::TaskList goals = hasGoals ? *model->TaskCanGetMap : ActivityViewModel::TaskList();
    ActivityTaskTable->Show(goals, [this, count = static_cast<int>(goals.size())](
                                       ActivityTaskItem& item, const ActivityViewModel::TaskInfo& goal, int number) {
        item.DataBind(goal);
        item.lantern->isLast = number + 1 == count;
        OnClick(item.GetAwardBtn, {this, [this, goal](GameObject*) { OnClickGetAward(goal); }});
    });
}

void ActivityWindow::ShowDescription(const ActivityViewModel& model) {
    const ActivityViewConfig* view = ConfigManager::ActivityViewConfig.GetConfigByID(model.ActivityId);
    if (!view) return;
    titleLb->text = view->Title;
    ActivityDescObj->SetActive(true);
    ActivityTimeLb->gameObject->SetActive(model.HasDetails());
    ActivityTimeLb->text = std::string(TextManger::ActivityTimeTitle) +
                           (model.Infinite ? TextManger::ActivityTimeInfinite
                                           : TextManger::GetActivityTimeDesc(model.StartTime, model.EndTime));
    ActivityDescLb->text = TextManger::ActivityDescTitle + view->Desc;
}

// Scrolls to the player's current goal.
void ActivityWindow::ShowGoals() {
    const auto model = UserInfo::ActivityManager->Find(_curChooseActivitId);
    if (!model || !model->TaskCanGetMap || model->TaskCanGetMap->empty()) return;
    ActivityTaskTable->ScrollTo(model->TaskCanGetMap->front().CurTastIndex);
}

void ActivityWindow::OnClickGetAward(const ActivityViewModel::TaskInfo& goal) {
    UserInfo::ActivityManager->GetActivityAward(_curChooseActivitId, goal.Index, goal.TaskId,
                                                UntilHidden(&ActivityWindow::OnAward));
}

void ActivityWindow::OnAward(const AwardViewModel::List& awards) {
    if (!awards.empty()) MainCityManager::Open<RewardView>(TextManger::ActivityAward, awards);
    UpdateDisplay();
    ShowGoals();
}

void ActivityWindow::OnClickBuyFoundation(GameObject*) {
    constexpr int LastVipWithout = 2;
    const auto fund =
        std::dynamic_pointer_cast<FoundationViewModel>(UserInfo::ActivityManager->Find(_curChooseActivitId));
    if (!fund) return;
    if (UserInfo::chargeMgr->VipLv <= LastVipWithout) {
        SimpleTip::ShowTip(TextManger::VipLvNotReachBuyFoundation);
        return;
    }
    const NetItemInfo cost = fund->CostItem.value_or(NetItemInfo());
    if (ItemConfig::IsCurrencyType(cost.typeID) && !CheckFunds(static_cast<CurrencyType>(cost.typeID), cost.num))
        return;
    UserInfo::ActivityManager->BuyFoundation(fund->ActivityId, UntilHidden(&ActivityWindow::UpdateDisplay));
}

// --- Widget templates of this window

static constexpr float StreetStart = -348;  // left end of the row of lanterns, beside the list of activities

// A lantern's light fades while the lantern moves out of sight.
void ActivityWindow::DrawLights(Painter& painter) const {
    const float left = StreetStart - Screen::Outward().x, right = Screen::Half().x;
    for (int i = 0; i < ActivityTaskTable->Count(); ++i) {
        const ActivityTaskItem* item = ActivityTaskTable->Row(i);
        if (!item) continue;
        const glm::vec2 place = Ui::PlaceOf(item->gameObject);
        const float visible = std::min(place.x - left, right - place.x) / GoalLantern::Width + 0.5f;
        painter.Push(place);
        item->lantern->DrawLight(painter, std::clamp(visible, 0.0f, 1.0f));
        painter.Pop();
    }
}

static const Template<ActivityItem> activityItem("Prefabs/UI/ActivityItem", [](ActivityItem& item, Layout& ui) {
    ui.Size(228, 74);  // larger than the tab, so that the first item's red dot isn't cut off
    ui.Stack(228, 74, [&] {
        item.tab = ui.Tab("", 216, 62);
        item.TitleLb = item.tab->gameObject->GetBelow<Label>();
        item.TitleLb->fontSize = 25;
        GameObject* dot = ui.Dot(item.tab->gameObject);
        item.Notify = dot->Add<NotifyView>();
    });
});

static const Template<ItemAwardSlot> activityAward("Prefabs/UI/ActivityAward", [](ItemAwardSlot& slot, Layout& ui) {
    constexpr float Icon = 58;
    ui.Size(Icon, AwardHeight);
    ui.Column({.width = Icon, .gap = 3, .across = Align::Middle}, [&] {
        slot.icon = ui.Sprite(Icon, Icon);
        slot.numLb = ui.Centred(18, Icon + 6, Theme::OnDark);
    });
    slot.tipDisplay = slot.gameObject->Add<ItemTipDisplay>();
});

static const Template<ActivityTaskItem> activityTaskItem("Prefabs/UI/ActivityTaskItem", [](ActivityTaskItem& item,
                                                                                           Layout& ui) {
    ui.Size(GoalLantern::Width, GoalLantern::Height);
    ui.At(0, 0, [&] { item.lantern = ui.Add<GoalLantern>(GoalLantern::Width, GoalLantern::Height); });
    ui.At(0, -54, [&] {
        item.ItemList = Repeater<ItemAwardSlot>::Make(
            ui, "Prefabs/UI/ActivityAward",
            {.width = GoalLantern::Width - 4, .height = AwardHeight, .gap = 8, .align = Align::Middle});
    });
    ui.At(0, -134, [&] {
        item.GetAwardBtn = ui.Button("领取", 126, 52);
        item.glow = ui.Glow(item.GetAwardBtn);
    });
});

static ActivityFoundationItem* BuildOffer(Layout& ui) {
    ActivityFoundationItem* offer = nullptr;
    ui.Add<FundTower>(Screen::Full, Screen::Full, [&] {
        offer = ui.Here()->Add<ActivityFoundationItem>();
        // Below the heading, which moves with the edge of the screen.
        const auto at = [&](float x, float y, const Layout::Build& build) {
            ui.AtEdge(Align::Start, Align::Middle, x, y, build);
        };
        at(-80, 50, [&] {
            offer->DescLb = ui.Paragraph(32, 470, 140);
            offer->DescLb->alignment = Label::Alignment::Left;
        });
        at(-80, -100, [&] {
            ui.Row({.width = 470, .gap = 16}, [&] {
                ui.Text(TextManger::ActivityFoundationCost, 26);
                offer->CostItemObj = ui.Amount(64, 34);
            });
        });
        at(-135, -210, [&] {
            offer->BuyBtn = ui.Button("购 买", 360, 84);
            offer->BuyBtn->GetBelow<Label>()->fontSize = 34;
            ui.Glow(offer->BuyBtn)->enabled = true;
        });
    });
    return offer;
}

static const Template<ActivityWindow> activityWindow("Prefabs/UI/ActivityWindow", [](ActivityWindow& window,
                                                                                     Layout& ui) {
    ui.Screen(window, [&] {
        ui.Add<RiverNight>(Screen::Full, Screen::Full);
        // Drawn outside of the scroll view, which would cut the light off.
        ui.Add<Painting>(Screen::Full, Screen::Full)->paint = [&window](Painter& painter) {
            window.DrawLights(painter);
        };
        constexpr float Behind = 4;  // distance by which the street extends behind the list of activities
        const auto buildStreet = [&] {
            ScrollView* street = ui.Scroll([&] {
                ui.Row({.gap = 0}, [&] {
                    ui.Space(Behind);
                    window.ActivityTaskTable = ui.List<ActivityTaskItem>("Prefabs/UI/ActivityTaskItem", 0, {.gap = 0});
                    window.ActivityTaskTable->cutsLastRow = true;
                });
            });
            street->horizontal = true;
        };
        constexpr float Middle = -80, Half = GoalLantern::Height / 2;
        ui.Area({StreetStart - Behind, Middle - Half}, {Screen::Edge, Middle + Half}, buildStreet, Align::Start);
        window.FoundationItem = BuildOffer(ui);
        ui.AtEdge(Align::Start, Align::Middle, 106, 310, [&] { window.titleLb = ui.Label(52, 850, Theme::OnDark); });
        window.titleLb->alignment = Label::Alignment::Left;
        ui.AtEdge(Align::Start, Align::Middle, -49, 236, [&] {
            window.ActivityDescObj = ui.Column({.width = 540, .height = 84, .gap = 2}, [&] {
                window.ActivityTimeLb = ui.Label(20, 540, Theme::OnDark);
                window.ActivityDescLb = ui.Paragraph(20, 540, 54);
                window.ActivityDescLb->alignment = Label::Alignment::Left;
            });
        });
        ui.AtEdge(Align::Start, Align::Middle, -486, 0, [&] {
            ui.Lacquer({.width = 268, .height = 680, .padding = 20}, [&] {
                ui.Scroll({.width = 236, .height = 640}, [&] {
                    window.ActivityItemTable = ui.List<ActivityItem>("Prefabs/UI/ActivityItem", 1, {.gap = 3});
                });
            });
        });
        ui.Corner(window.closeBtn);
    });
});
