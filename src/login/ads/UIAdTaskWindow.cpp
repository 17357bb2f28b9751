/*
 * Shows the daily video tasks as a grid of cards and lets the player watch the next one. The state
 * of each card derives from one number, TodayWatchCnt of the ad task's entry in UserInfo::AdData.
 * The button only starts a video through AdManager; after that the window follows events, hiding
 * the button between StartWatchAd and EndWatchAd and redrawing on WatchAdTaskSuccess. The
 * templates at the end build the widgets and fill the pointers that the methods use.
 */
#include "login/ads/UIAdTaskWindow.h"

#include "app/ui/TipPool.h"
#include "login/ads/AdInfo.h"
#include "login/ads/AdManager.h"
#include "login/ads/RewardAdConfig.h"
#include "player/UserInfo.h"
#include "player/items/ItemSlots.h"

void UIAdtaskItem::Show(const AdTask& task, int watchedCount) {
    IdLabel->text = Format("广告任务:{0}", task.Index);
    DescLabel->text = task.Desc;
    ShowRows(AwardItemList, task.FixedRewardInfoList,
             [](ItemAwardSlot& slot, const AdTask::Reward& reward) { slot.ShowAward(reward.ItemId, reward.Count); });
    // Index starts at 1, the count at 0: after 3 videos, only task 4 has no mask.
    MaskObj->SetActive(task.Index - 1 != watchedCount);
    // After 3 videos, tasks 1 to 3 get the check and the others the lock. Task 4 gets a lock too,
    // but it stays hidden, since the icon lies inside the inactive mask.
    stateIcon->name = task.Index <= watchedCount ? Skin::Check : Skin::Lock;
}

void UIAdTaskWindow::Init() {
    OnClick(WatchAdBtn, {this, [] { AdManager::Instance()->StartWatchAd(AdManager::ADTaskAdID); }});
    FullScreenWindow::Init();
}

void UIAdTaskWindow::Show() {
    // Without an entry there is no count to display, so the window gives up before it registers a
    // listener.
    if (!UserInfo::AdData->AdDataMap.Contains(AdManager::ADTaskAdID)) {
        Hide();
        SimpleTip::ShowTip("今天没有广告任务");
        return;
    }
    Listen(CustomEventType::WatchAdTaskSuccess, &UIAdTaskWindow::OnWatchAdTaskSuccess);
    Listen(CustomEventType::StartWatchAd, &UIAdTaskWindow::OnAdStarted);
    Listen(CustomEventType::EndWatchAd, &UIAdTaskWindow::OnAdEnded);
    // An earlier showing may have left the button hidden by OnAdStarted.
    WatchAdBtn->SetActive(true);
    FullScreenWindow::Show();
    ShowNextTask();
}

void UIAdTaskWindow::OnWatchAdTaskSuccess() {
    UpdateDisplay();
    ShowNextTask();
}

void UIAdTaskWindow::ShowNextTask() {
    // The count equals the zero-based position of the next task in AdTask::All(): after 3 videos,
    // position 3 holds task 4.
    if (const AdWatchData* data = UserInfo::AdData->AdDataMap.Find(AdManager::ADTaskAdID))
        ItemGrid->ScrollTo(data->TodayWatchCnt);
}

void UIAdTaskWindow::UpdateDisplay() {
    const AdWatchData* data = UserInfo::AdData->AdDataMap.Find(AdManager::ADTaskAdID);
    if (!data) return;
    const int watchedCount = data->TodayWatchCnt;
    ItemGrid->Show(AdTask::All(),
                   [watchedCount](UIAdtaskItem& item, const AdTask& task) { item.Show(task, watchedCount); });
    const int remainingAds = AdManager::Instance()->GetLeftWatchCnt(AdManager::ADTaskAdID);
    remainingAdsLb->text = remainingAds > 0 ? Format("今日还可观看{0}次", remainingAds) : "今日任务已全部完成";
    WatchAdBtn->Get<Button>()->SetReady(remainingAds > 0);
}

// The window's list asks for this template by the same path, so both strings must change together.
static const Template<UIAdtaskItem> uIAdtaskItem("Prefabs/UI/UIAdtaskItem", [](UIAdtaskItem& item, Layout& ui) {
    constexpr float ItemWidth = 300, ItemHeight = 180;
    ui.Card(ItemWidth, ItemHeight);
    ui.Column({.width = ItemWidth - 26, .gap = 6}, [&] {
        item.IdLabel = ui.Label(20, ItemWidth - 26);
        ui.Row({.gap = 12}, [&] {
            item.AwardItemList = ui.Repeat(3, [&](int) { return ui.Use<ItemAwardSlot>("Prefabs/UI/ItemAwardSlot"); });
        });
        item.DescLabel = ui.Label(18, ItemWidth - 26, Theme::SecondaryText);
    });
    item.MaskObj = ui.At(0, 0, [&] {
        ui.Stack(ItemWidth, ItemHeight, [&] {
            ui.Sprite(ItemWidth, ItemHeight, Skin::Card)->color = Theme::Card.WithAlpha(0.4f);
            ui.At(ItemWidth / 2 - 34, ItemHeight / 2 - 32, [&] { item.stateIcon = ui.Sprite(40, 40, Skin::Check); });
        });
    });
});

static const Template<UIAdTaskWindow> uIAdTaskWindow("Prefabs/UI/UIAdTaskWindow", [](UIAdTaskWindow& window,
                                                                                     Layout& ui) {
    ui.Window(window, "广告任务", 1020, 620);
    ui.Scroll({.padding = 4},
              [&] { window.ItemGrid = ui.List<UIAdtaskItem>("Prefabs/UI/UIAdtaskItem", 3, {.gap = 16}); });
    ui.Row({.width = 940, .height = 62, .align = Align::Between}, [&] {
        window.remainingAdsLb = ui.Label(22, 400, Theme::SecondaryText);
        window.WatchAdBtn = ui.Button("观看广告", 220, 60);
    });
});
