#include "city/signin/SighInWindow.h"

#include "app/EngineUtils.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/AwardViewModel.h"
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

void SighInItemView::Init(Handler<const SighInItemConfig&> onItem) {
    onItemAction = std::move(onItem);
    OnClick(gameObject, {this, &SighInItemView::OnItem});
}

void SighInItemView::OnItem(GameObject*) {
    if (_data) onItemAction(*_data);
}

void SighInItemView::DataBind(const SighInItemConfig* row) {
    _data = row;
    UpdateDisplay();
}

void SighInItemView::UpdateDisplay() {
    gameObject->SetActive(_data != nullptr);
    if (!_data) return;
    vipObj->SetActive(_data->specialVipLv != 0);
    vipLb->text = EngineUtils::GetVipLvStr(_data->specialVipLv);
    daysTitle->text = Format(TextManger::SighDays, _data->index);
    icon->name = ItemConfig::IsCurrencyType(_data->awardItemId)
                     ? IconData::GetCurrencyBigIcon(static_cast<CurrencyType>(_data->awardItemId))
                     : IconData::GetItemIcon(_data->awardItemId);
    tipDisplay->DataBind(_data->awardItemId);
    awardNumLb->text = std::to_string(_data->awardNum);
}

void SighInWindow::Init() {
    for (int i = 0; i < Days; ++i) {
        auto* item = Templates::Create<SighInItemView>("Prefabs/UI/SighInItemView", sighItemTable->gameObject);
        item->Init({this, &SighInWindow::ClickOnItem});
        itemList.push_back(item);
    }
    itemScroll->onDragStarted.Add({this, &SighInWindow::OnStartScroll});
    itemScroll->onDragEnded.Add({this, &SighInWindow::OnStopScroll});
    OnClick(getBtn, {this, &SighInWindow::ClickOnGetBtn});
    giftBagNullLb->text = TextManger::GiftBagNull;
    FullScreenWindow::Init();
}

void SighInWindow::Subscribe(bool value) {
    // After a log-out there is another manager: the one that was heard is the one to leave.
    if (m_heard) {
        m_heard->RemoveEventListener(SighInManager::NewInfo, {this, &SighInWindow::OnNewInfo});
        m_heard->RemoveEventListener<Awards>(SighInManager::SighInSuccess, {this, &SighInWindow::OnSighInSuccess});
        m_heard->RemoveEventListener(SighInManager::SighInFail, {this, &SighInWindow::OnSighInFail});
        m_heard->RemoveEventListener<Awards>(SighInManager::GetGiftBagSuccess, {this, &SighInWindow::OnGiftBagSuccess});
        m_heard->RemoveEventListener(SighInManager::GetGiftBagFail, {this, &SighInWindow::OnGiftBagFail});
    }
    m_heard = value ? UserInfo::sighinMgr : nullptr;
    if (!m_heard) return;
    m_heard->AddEventListener(SighInManager::NewInfo, {this, &SighInWindow::OnNewInfo});
    m_heard->AddEventListener<Awards>(SighInManager::SighInSuccess, {this, &SighInWindow::OnSighInSuccess});
    m_heard->AddEventListener(SighInManager::SighInFail, {this, &SighInWindow::OnSighInFail});
    m_heard->AddEventListener<Awards>(SighInManager::GetGiftBagSuccess, {this, &SighInWindow::OnGiftBagSuccess});
    m_heard->AddEventListener(SighInManager::GetGiftBagFail, {this, &SighInWindow::OnGiftBagFail});
}

// The window appears once the server has told how things stand.
void SighInWindow::Show() {
    Subscribe(true);
    UserInfo::sighinMgr->UpdateDetail();
}

void SighInWindow::Hide() {
    Subscribe(false);
    FullScreenWindow::Hide();
}

void SighInWindow::UpdateDisplay() {
    const SighInManager& manager = *UserInfo::sighinMgr;
    sighInEffect->SetParent(viewObj);
    sighInEffect->SetActive(false);
    for (int i = 0; i < Days; ++i) {
        SighInItemView* item = itemList[static_cast<size_t>(i)];
        item->DataBind(ConfigManager::sighInItemConfig.GetConfigByID(i + 1));
        if (!item->Data()) continue;
        item->ShowSighed(manager.monthSighTotal >= item->Data()->index);
        if (item->Data()->index == manager.monthSighTotal + 1 && !manager.isTodaySighed) {
            sighInEffect->SetParent(item->gameObject);
            sighInEffect->SetActive(true);
        }
    }
    monthSighLb->text =
        Format(TextManger::SighDaysTotal, EngineUtils::ColorSurrondText(Green, std::to_string(manager.monthSighTotal)));
    ShowGiftBag();
    FullScreenWindow::Show();
    sighItemTable->Reposition();
}

void SighInWindow::ShowGiftBag() {
    const SighInManager& manager = *UserInfo::sighinMgr;
    const auto& bags = ConfigManager::sighInGiftConfig;
    const bool anyNew = manager.anyNewGiftBag();
    _curBagConfig = bags.GetConfigByID(anyNew ? manager.nextGiftBagIndex : static_cast<int>(bags.ConfigMap().size()));
    getBtn->SetActive(anyNew && _curBagConfig);
    giftBagNullLb->gameObject->SetActive(!anyNew);
    for (ItemAwardSlot* slot : giftBagList) slot->Hide();
    giftBagProgressLb->text.clear();
    if (!_curBagConfig) return;
    const Color& color = manager.monthSighTotal < _curBagConfig->needSignCnt ? Red : Green;
    giftBagProgressLb->text = EngineUtils::ColorSurrondText(color, std::to_string(manager.monthSighTotal)) + "/" +
                              std::to_string(_curBagConfig->needSignCnt);
    size_t next = 0;
    for (const auto& [itemId, count] : _curBagConfig->awardMap) {
        if (next == giftBagList.size()) break;
        giftBagList[next++]->ShowAward(itemId, count);
    }
}

void SighInWindow::ShowAwards(const std::string& title, const Awards& awards) {
    if (!awards.empty() && MainCityManager::Instance() && MainCityManager::Instance()->rewardView()) {
        MainCityManager::Instance()->rewardView()->Show(title, AwardViewModel::TransformNetAward(awards));
    }
    UpdateDisplay();
}

void SighInWindow::OnNewInfo() {
    UpdateDisplay();
    constexpr int SeenAtFirst = 18;
    if (UserInfo::sighinMgr->monthSighTotal > SeenAtFirst) {
        StartRoutine(EngineUtils::UntilNextFrameDo([this] { itemScroll->Scroll(itemScroll->Range()); }));
    }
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

void SighInWindow::OnStopScroll() {
    sighInEffect->SetActive(!UserInfo::sighinMgr->isTodaySighed);
}

static const Template<SighInItemView> day("Prefabs/UI/SighInItemView", [](SighInItemView& item, Layout& ui) {
    ui.Card(104, 128);
    ui.Column({.width = 100, .gap = 4, .across = Align::Middle}, [&] {
        item.daysTitle = ui.Label(16, 96, Theme::Soft);
        item.daysTitle->alignment = Label::Alignment::Middle;
        item.icon = ui.Sprite(60, 60);
        item.awardNumLb = ui.Label(17, 96);
        item.awardNumLb->alignment = Label::Alignment::Middle;
    });
    item.tipDisplay = item.gameObject->Add<ItemTipDisplay>();
    ui.At(28, 22, [&] {
        ui.Ground(Skin::Black, {.width = 44, .height = 18, .across = Align::Middle}, [&] {
            item.vipObj = ui.Here();
            item.vipLb = ui.Label(12, 42, Theme::OnDark);
            item.vipLb->alignment = Label::Alignment::Middle;
        });
    });
    ui.At(22, -4, [&] { item.sighedObj = ui.Sprite(40, 40, Skin::Check)->gameObject; });
});

static const Template<SighInWindow> window("Prefabs/UI/SighinWindow", [](SighInWindow& window, Layout& ui) {
    ui.Window(window, "每日签到", 1040, 620);
    ui.Row({.width = 960, .gap = 20}, [&] {
        window.monthSighLb = ui.Label(22);
        ui.Text("累计签到礼包", 18, Theme::Soft);
    });
    ui.Row({.width = 960, .gap = 20, .fill = true}, [&] {
        window.itemScroll = ui.Scroll({.width = 700}, [&] { window.sighItemTable = ui.Table(6, {.gap = 10}); });
        ui.Card({.width = 230, .gap = 12, .padding = 16, .across = Align::Middle}, [&] {
            window.giftBagProgressLb = ui.Label(24, 180);
            window.giftBagProgressLb->alignment = Label::Alignment::Middle;
            Table* slots = ui.Table(2, {.gap = 10}, [&] {
                window.giftBagList =
                    ui.Repeat(4, [&](int) { return ui.Use<ItemAwardSlot>("Prefabs/UI/ItemAwardSlot"); });
            });
            slots->size = {160, 200};
            window.giftBagNullLb = ui.Label(18, 190, Theme::Soft);
            window.giftBagNullLb->alignment = Label::Alignment::Middle;
            window.getBtn = ui.Button("领取", 150, 50, Style::Jade);
        });
    });
    window.sighInEffect = ui.At(0, 0, [&] { ui.Sprite(104, 128, std::string(Skin::StageBorder) + "4"); });
});
