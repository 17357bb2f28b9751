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

void SighInItemView::DataBind(const SighInItemConfig& row) {
    _data = &row;
    vipObj->SetActive(row.specialVipLv != 0);
    vipLb->text = EngineUtils::GetVipLvStr(row.specialVipLv);
    daysTitle->text = Format(TextManger::SighDays, row.index);
    icon->name = IconData::GetAwardIcon(row.awardItemId);
    tipDisplay->DataBind(row.awardItemId);
    awardNumLb->text = std::to_string(row.awardNum);
}

int SighInItemView::Day() const {
    return _data->index;
}

void SighInWindow::Init() {
    UserInfo::sighinMgr->Init();
    for (const SighInItemConfig* row : UserInfo::sighinMgr->itemConfigList) {
        auto* item = Templates::Create<SighInItemView>("Prefabs/UI/SighInItemView", sighItemTable->gameObject);
        item->Init({this, &SighInWindow::ClickOnItem});
        item->DataBind(*row);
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
    for (SighInItemView* item : itemList) {
        item->ShowSighed(manager.monthSighTotal >= item->Day());
        if (item->Day() == manager.monthSighTotal + 1 && !manager.isTodaySighed) {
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

void SighInWindow::OnSighInSuccess(const Awards& awards) {
    ShowAwards(TextManger::SighAward, awards);
}
void SighInWindow::OnGiftBagSuccess(const Awards& awards) {
    ShowAwards(TextManger::GiftBagAward, awards);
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
});

static const Template<SighInWindow> window("Prefabs/UI/SighinWindow", [](SighInWindow& window, Layout& ui) {
    ui.Window(window, "每日签到", 1040, 620);
    ui.Row({.gap = 24, .across = Align::Stretch, .fill = true}, [&] {
        ui.Column({.width = 700, .gap = 10}, [&] {
            window.monthSighLb = ui.Label(22);
            window.itemScroll = ui.Scroll([&] { window.sighItemTable = ui.Table(6, {.gap = 10}); });
        });
        ui.Card({.gap = 14, .padding = 20, .across = Align::Middle, .fill = true}, [&] {
            ui.Text("累计签到礼包", 22);
            window.giftBagProgressLb = ui.Label(24, 180);
            ui.Table(2, {.width = 160, .height = 200, .gap = 10}, [&] {
                window.giftBagList =
                    ui.Repeat(4, [&](int) { return ui.Use<ItemAwardSlot>("Prefabs/UI/ItemAwardSlot"); });
            });
            ui.Space();
            window.giftBagNullLb = ui.Label(18, 190, Theme::Soft);
            window.getBtn = ui.Button("领取", 170, 54, Style::Jade);
        });
    });
    window.sighInEffect = ui.At(0, 0, [&] { ui.Sprite(104, 128, IconData::GetStageBorder(12)); });
});
