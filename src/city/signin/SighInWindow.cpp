#include "city/signin/SighInWindow.h"

#include "app/EngineUtils.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/signin/SighInManager.h"
#include "config/ConfigManager.h"
#include "config/economy/SighInConfig.h"
#include "config/items/ItemConfig.h"
#include "platform/base/Format.h"
#include "player/UserInfo.h"
#include "player/items/ItemSlots.h"

namespace {

constexpr Color Green{0, 1, 0, 1};
constexpr Color Red{1, 0, 0, 1};

}  // namespace

void SighInItemView::DataBind(const SighInItemConfig* row) {
    const SighInManager& manager = *UserInfo::sighinMgr;
    vipObj->SetActive(row->specialVipLv != 0);
    vipLb->text = EngineUtils::GetVipLvStr(row->specialVipLv);
    daysTitle->text = Format(TextManger::SighDays, row->index);
    icon->name = IconData::GetAwardIcon(row->awardItemId);
    tipDisplay->DataBind(row->awardItemId);
    awardNumLb->text = std::to_string(row->awardNum);
    sighedObj->SetActive(row->index <= manager.monthSighTotal);
    sighInEffect->SetActive(row->index == manager.monthSighTotal + 1 && !manager.isTodaySighed);
}

void SighInWindow::Init() {
    OnClick(getBtn, {this, &SighInWindow::ClickOnGetBtn});
    giftBagNullLb->text = TextManger::GiftBagNull;
    FullScreenWindow::Init();
}

// The window appears once the server has told how things stand.
void SighInWindow::Show() {
    SighInManager& manager = *UserInfo::sighinMgr;
    Listen(manager, SighInManager::NewInfo, &SighInWindow::OnNewInfo);
    Listen(manager, SighInManager::SighInSuccess, &SighInWindow::OnSighInSuccess);
    Listen(manager, SighInManager::SighInFail, &SighInWindow::OnSighInFail);
    Listen(manager, SighInManager::GetGiftBagSuccess, &SighInWindow::OnGiftBagSuccess);
    Listen(manager, SighInManager::GetGiftBagFail, &SighInWindow::OnGiftBagFail);
    manager.Init();
    manager.UpdateDetail();
}

void SighInWindow::UpdateDisplay() {
    const SighInManager& manager = *UserInfo::sighinMgr;
    itemList->Show(manager.itemConfigList, [this](SighInItemView& item, const SighInItemConfig* row) {
        item.DataBind(row);
        OnClick(item.gameObject, {this, [this, row](GameObject*) { ClickOnItem(*row); }});
    });
    monthSighLb->text =
        Format(TextManger::SighDaysTotal, EngineUtils::ColorSurrondText(Green, std::to_string(manager.monthSighTotal)));
    ShowGiftBag();
}

void SighInWindow::ShowGiftBag() {
    const SighInManager& manager = *UserInfo::sighinMgr;
    const auto& bags = ConfigManager::sighInGiftConfig;
    const bool anyNew = manager.anyNewGiftBag();
    _curBagConfig = bags.GetConfigByID(anyNew ? manager.nextGiftBagIndex : static_cast<int>(bags.ConfigMap().size()));
    getBtn->SetActive(anyNew && _curBagConfig);
    giftBagNullLb->gameObject->SetActive(!anyNew);
    giftBagProgressLb->text.clear();
    giftBagList->Clear();
    if (!_curBagConfig) return;
    const bool isReached = manager.monthSighTotal >= _curBagConfig->needSignCnt;
    getBtn->Get<Button>()->style = isReached ? Style::Jade : Style::Plain;
    const Color& color = isReached ? Green : Red;
    giftBagProgressLb->text = EngineUtils::ColorSurrondText(color, std::to_string(manager.monthSighTotal)) + "/" +
                              std::to_string(_curBagConfig->needSignCnt);
    giftBagList->Show(_curBagConfig->awardMap,
                      [](ItemAwardSlot& slot, const auto& award) { slot.ShowAward(award.first, award.second); });
}

void SighInWindow::OnNewInfo() {
    UpdateDisplay();
    itemList->ScrollTo(UserInfo::sighinMgr->monthSighTotal);
    FullScreenWindow::Show();
}

void SighInWindow::OnSighInSuccess(const Awards& awards) {
    MainCityManager::Open<RewardView>(TextManger::SighAward, awards);
    UpdateDisplay();
}
void SighInWindow::OnGiftBagSuccess(const Awards& awards) {
    MainCityManager::Open<RewardView>(TextManger::GiftBagAward, awards);
    UpdateDisplay();
}
void SighInWindow::OnSighInFail() {
    SimpleTip::ShowTip(TextManger::SighFail);
}
void SighInWindow::OnGiftBagFail() {
    SimpleTip::ShowTip(TextManger::GetGiftBagFail);
}

void SighInWindow::ClickOnItem(const SighInItemConfig& row) {
    SighInManager& manager = *UserInfo::sighinMgr;
    if (row.index != manager.monthSighTotal + 1) return;
    if (manager.isTodaySighed) {
        SimpleTip::ShowTip(TextManger::AlreadySigh);
    } else {
        manager.SighInToday();
    }
}

void SighInWindow::ClickOnGetBtn(GameObject*) {
    SighInManager& manager = *UserInfo::sighinMgr;
    if (!manager.anyNewGiftBag() || !_curBagConfig) return;
    if (manager.monthSighTotal < _curBagConfig->needSignCnt) {
        SimpleTip::ShowTip(TextManger::GiftBagNotMeetNeed);
    } else {
        manager.GetGiftBag();
    }
}

static const Template<SighInItemView> day("Prefabs/UI/SighInItemView", [](SighInItemView& item, Layout& ui) {
    ui.Card(104, 128);
    ui.Column({.width = 100, .gap = 4, .across = Align::Middle}, [&] {
        item.daysTitle = ui.Label(16, 96, Theme::Soft);
        item.icon = ui.Sprite(60, 60);
        item.awardNumLb = ui.Label(17, 96);
    });
    item.tipDisplay = item.gameObject->Add<ItemTipDisplay>();
    ui.At(28, 22, [&] {
        ui.Ground(Skin::Black, {.width = 44, .height = 18, .across = Align::Middle}, [&] {
            item.vipObj = ui.Here();
            item.vipLb = ui.Label(12, 42, Theme::OnDark);
        });
    });
    ui.At(0, 0, [&] {
        ui.Stack(104, 128, [&] {
            item.sighedObj = ui.Here();
            auto* veil = ui.Sprite(104, 128, Skin::Card);
            veil->color = Theme::Card.WithAlpha(0.6f);
            ui.Sprite(56, 56, Skin::Check);
        });
    });
    item.sighInEffect = ui.At(0, 0, [&] { ui.Sprite(104, 128, IconData::GetStageBorder(12)); });
});

static const Template<SighInWindow> sighInWindow("Prefabs/UI/SighinWindow", [](SighInWindow& window, Layout& ui) {
    ui.Window(window, "每日签到", 1040, 620);
    ui.Row({.gap = 24, .across = Align::Stretch, .fill = true}, [&] {
        ui.Column({.width = 700, .gap = 10}, [&] {
            window.monthSighLb = ui.Label(22);
            ui.Scroll([&] { window.itemList = ui.List<SighInItemView>("Prefabs/UI/SighInItemView", 6, {.gap = 10}); });
        });
        ui.Card({.gap = 14, .padding = 20, .across = Align::Middle, .fill = true}, [&] {
            ui.Text("累计签到礼包", 22);
            window.giftBagProgressLb = ui.Label(24, 180);
            window.giftBagList =
                ui.List<ItemAwardSlot>("Prefabs/UI/ItemAwardSlot", 2, {.width = 160, .height = 200, .gap = 10});
            ui.Space();
            window.giftBagNullLb = ui.Label(18, 190, Theme::Soft);
            window.getBtn = ui.Button("领取", 170, 54, Style::Jade);
        });
    });
});
