/*
 * Shows the month's sign-in rewards as blossoms on a plum branch, with a panel for the next gift
 * bag. Show registers the listeners and requests the data, and the window opens when SighInManager
 * reports the reply. A click on a day or on the button sends a request through the manager; its
 * success event opens the reward view and redraws from the manager's new state. The window keeps
 * no counts of its own, apart from the config of the bag on display. The templates at the end
 * build the widgets and fill the pointers that the methods use.
 */
#include "city/signin/SighInWindow.h"

#include "app/EngineUtils.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/signin/SighInManager.h"
#include "city/signin/scenery/PlumBranch.h"
#include "config/ConfigManager.h"
#include "config/economy/SighInConfig.h"
#include "config/items/ItemConfig.h"
#include "platform/base/Format.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"
#include "player/UserInfo.h"
#include "player/items/ItemSlots.h"

namespace {

constexpr Color Green{0, 1, 0, 1};
constexpr Color Red{1, 0, 0, 1};

}  // namespace

void SighInItemView::DataBind(const SighInItemConfig& row) {
    const SighInManager& manager = *UserInfo::sighinMgr;
    // Days are matched to the number of sign-ins, not to the calendar. With 5 sign-ins and none
    // today, rows 1 to 5 are signed, row 6 is today's and row 7 is still to come. After signing in
    // the total is 6, so row 6 counts as signed and row 7 has to wait, because isTodaySighed is
    // set.
    const bool isSigned = row.index <= manager.monthSighTotal;
    const bool isToday = row.index - 1 == manager.monthSighTotal && !manager.isTodaySighed;
    vipObj->SetActive(row.specialVipLv != 0);
    vipLb->text = EngineUtils::GetVipLvStr(row.specialVipLv);
    daysTitle->text = Format(TextManger::SighDays, row.index);
    daysTitle->color = isToday || isSigned ? Ink::Red : Theme::SecondaryText;
    icon->name = IconData::GetAwardIcon(row.awardItemId);
    tipDisplay->DataBind(row.awardItemId);
    awardNumLb->text = std::to_string(row.awardNum);
    // Once the day is signed its reward goes away, so the painted blossom can be seen whole.
    award->SetActive(!isSigned);
    // The blossom compares this state with its previous one: going from Today to Painted for the
    // same day starts its painting animation.
    blossom->SetDay(row.index, isSigned  ? DayBlossom::State::Painted
                               : isToday ? DayBlossom::State::Today
                                         : DayBlossom::State::Upcoming);
}

void SighInWindow::Init() {
    OnClick(getBtn, {this, &SighInWindow::ClickOnGetBtn});
    giftBagNullLb->text = TextManger::GiftBagNull;
    FullScreenWindow::Init();
}

// The window opens when the reply arrives.
void SighInWindow::Show() {
    // The listeners are registered before the request, so that no reply can be missed. If the
    // reply reports an error, the manager shows a tip and does not raise NewInfo, and the window
    // stays closed.
    SighInManager& manager = *UserInfo::sighinMgr;
    Listen(manager, SighInManager::NewInfo, &SighInWindow::OnSignInInfoLoaded);
    Listen(manager, SighInManager::SighInSuccess, &SighInWindow::OnSighInSuccess);
    Listen(manager, SighInManager::SighInFail, &SighInWindow::OnSighInFail);
    Listen(manager, SighInManager::GetGiftBagSuccess, &SighInWindow::OnGiftBagSuccess);
    Listen(manager, SighInManager::GetGiftBagFail, &SighInWindow::OnGiftBagFail);
    RequestData();
}

void SighInWindow::RequestData() {
    // Loads the rows before the reply can arrive, as UpdateDisplay takes them from itemConfigList.
    UserInfo::sighinMgr->Init();
    UserInfo::sighinMgr->UpdateDetail();
}

void SighInWindow::UpdateDisplay() {
    const SighInManager& manager = *UserInfo::sighinMgr;
    for (size_t i = 0; i < itemList.size(); ++i) {
        SighInItemView& item = *itemList[i];
        // Rows fill the views from the first one on. Views beyond the end of the list are hidden,
        // and they keep their old content.
        const auto* row = i < manager.itemConfigList.size() ? manager.itemConfigList[i] : nullptr;
        item.gameObject->SetActive(row != nullptr);
        if (!row) continue;
        item.DataBind(*row);
        // The click handler keeps the pointer to the row, so the config must outlive the handler.
        // Capturing the loop's variables by reference would leave them dangling.
        OnClick(item.gameObject, {this, [this, row] { ClickOnItem(*row); }});
    }
    monthSighLb->text =
        Format(TextManger::SighDaysTotal, EngineUtils::ColorSurrondText(Green, std::to_string(manager.monthSighTotal)));
    ShowGiftBag();
}

void SighInWindow::ShowGiftBag() {
    const SighInManager& manager = *UserInfo::sighinMgr;
    const auto& bags = ConfigManager::sighInGiftConfig;
    const bool hasGiftBag = manager.anyNewGiftBag();
    // With no bag left, the last one stays on display. Its ID is taken to be the number of bags,
    // so the IDs have to run from 1 without gaps: with 4 bags, ID 4 is shown.
    _curBagConfig =
        bags.GetConfigByID(hasGiftBag ? manager.nextGiftBagIndex : static_cast<int>(bags.ConfigMap().size()));
    getBtn->SetActive(hasGiftBag && _curBagConfig);
    giftBagNullLb->gameObject->SetActive(!hasGiftBag);
    // Cleared first, so that no old progress remains when there is no config and the method
    // returns early.
    giftBagProgressLb->text.clear();
    if (!_curBagConfig) return giftBagList->Clear();
    // The same condition as in AnyGiftBagCanGet. With 6 sign-ins and 7 needed the text is 6/7,
    // with the 6 in red; from 7 on the number is green.
    const bool isClaimable = manager.monthSighTotal >= _curBagConfig->needSignCnt;
    getBtn->Get<Button>()->SetReady(isClaimable);
    const Color& color = isClaimable ? Green : Red;
    giftBagProgressLb->text = EngineUtils::ColorSurrondText(color, std::to_string(manager.monthSighTotal)) + "/" +
                              std::to_string(_curBagConfig->needSignCnt);
    giftBagList->Show(_curBagConfig->awardMap,
                      [](ItemAwardSlot& slot, const auto& award) { slot.ShowAward(award.first, award.second); });
}

void SighInWindow::OnSignInInfoLoaded() {
    FullScreenWindow::Show();
}

void SighInWindow::OnSighInSuccess(const Awards& awards) {
    MainCityManager::Open<RewardView>(TextManger::SighAward, awards);
    UpdateDisplay();
}
void SighInWindow::OnGiftBagSuccess(const Awards& awards) {
    MainCityManager::Open<RewardView>(TextManger::GiftBagAward, awards);
    // The manager stored the next bag's index before it raised the event, so this already shows
    // the following bag.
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
    // Clicks count just for the day after the last signed one. With a total of 6 that is day 7: if
    // today is already signed it shows a tip, otherwise it sends the request. The display changes
    // when the reply arrives.
    if (row.index - 1 != manager.monthSighTotal) return;
    if (manager.isTodaySighed) {
        SimpleTip::ShowTip(TextManger::AlreadySigh);
    } else {
        manager.SighInToday();
    }
}

void SighInWindow::ClickOnGetBtn() {
    SighInManager& manager = *UserInfo::sighinMgr;
    // _curBagConfig alone does not show that a bag can be claimed, because ShowGiftBag also sets
    // it to the last bag when none is left.
    if (!manager.anyNewGiftBag() || !_curBagConfig) return;
    if (manager.monthSighTotal < _curBagConfig->needSignCnt) {
        SimpleTip::ShowTip(TextManger::GiftBagNotMeetNeed);
    } else {
        manager.GetGiftBag();
    }
}

static const Template<SighInItemView> day("Prefabs/UI/SighInItemView", [](SighInItemView& item, Layout& ui) {
    constexpr Color PaperColor = Color::Bytes(248, 242, 230);
    ui.Size(100, 132);
    ui.Stack(100, 132, [&] {
        item.blossom = ui.Add<DayBlossom>(88, 88);
        // Groups icon, amount and VIP mark so that DataBind can hide them together. The blossom
        // before it and the day's title after it stay visible.
        item.award = ui.Stack(100, 132, [&] {
            item.icon = ui.Sprite(46, 46);
            ui.At(0, -54, [&] { item.awardNumLb = ui.OutlinedText(18, Theme::Text, 96); });
            ui.At(27, 30, [&] {
                ui.Background(Skin::Note, {.height = 22, .padding = 2}, [&] {
                    item.vipObj = ui.Here();
                    item.vipLb = ui.CenteredLabel(18, 56, Color::Bytes(255, 226, 158));
                });
            });
        });
        ui.At(0, 60, [&] { item.daysTitle = ui.OutlinedText(18, Theme::SecondaryText, 96); });
    });
    item.awardNumLb->outlineColor = item.daysTitle->outlineColor = PaperColor;
    item.tipDisplay = item.gameObject->Add<ItemTipDisplay>();
});

static void BuildGiftBagPanel(Layout& ui, SighInWindow& window) {
    ui.Stack(300, 590, [&] {
        ui.Sprite(300, 590, Skin::Lacquer);
        ui.At(0, 212, [&] {
            ui.Add<Painting>(150, 150)->paint = [](Painter& painter) {
                Ink::DrawLight(painter, {0, 0}, glm::vec2(170), Color::Bytes(255, 170, 90, 130));
                PlumBranch::DrawPurse(painter, {0, 4}, 126, "礼");
            };
        });
        ui.At(0, -67, [&] {
            ui.Column({.width = 270, .height = 406, .gap = 6, .crossAlign = Align::Middle}, [&] {
                ui.Text("累计签到礼包", 25, Color::Bytes(250, 226, 168));
                window.giftBagProgressLb = ui.CenteredLabel(34, 250, Theme::TextOnDark);
                ui.Scroll({.width = 264, .height = 204}, [&] {
                    window.giftBagList = ui.List<ItemAwardSlot>("Prefabs/UI/ItemAwardSlot", 3, {.gap = 6});
                });
                ui.Space();
                // This label and the button share the foot of the panel: ShowGiftBag shows the
                // label when no bag is left, and the button when there is one with a config.
                window.giftBagNullLb = ui.CenteredLabel(20, 240, Theme::TextOnDark);
                window.getBtn = ui.Button("领取", 236, 66, Style::Jade);
            });
        });
    });
}

static const Template<SighInWindow> sighInWindow("Prefabs/UI/SighinWindow", [](SighInWindow& window, Layout& ui) {
    ui.FullScreen(window, [&] {
        auto* background = ui.Add<OpaqueBackground>(Screen::Full, Screen::Full);
        background->isDark = false;
        background->paint = [](Painter& painter) {
            PlumBranch::Draw(painter);
            // Read from the manager at each painting, so a purse disappears from the branch once
            // its bag is claimed.
            for (const auto& [index, bag] : ConfigManager::sighInGiftConfig.ConfigMap()) {
                // With a next index of 3, bags 1 and 2 are skipped. The second test is needed
                // because the index is 0 when no bag is left, and then no bag has a smaller one.
                if (index < UserInfo::sighinMgr->nextGiftBagIndex || !UserInfo::sighinMgr->anyNewGiftBag()) continue;
                PlumBranch::DrawPurse(painter, PlumBranch::BlossomPosition(bag.needSignCnt) + glm::vec2(-44, -36), 44);
            }
        };
        // Views count from 0 and days from 1. BlossomPosition also shapes the painted branch, so
        // each view lands on it.
        window.itemList = ui.Repeat(PlumBranch::DayCount, [&](int i) {
            SighInItemView* item = nullptr;
            const glm::vec2 position = PlumBranch::BlossomPosition(i + 1);
            ui.At(position.x, position.y, [&] { item = ui.Use<SighInItemView>("Prefabs/UI/SighInItemView"); });
            return item;
        });
        ui.At(-520, 320, [&] { ui.Text("每日签到", 44); });
        ui.At(-290, 318, [&] {
            ui.Background(Skin::Note, {.padding = 8},
                          [&] { window.monthSighLb = ui.CenteredLabel(23, 200, Theme::TextOnDark); });
        });
        ui.AtEdge(Align::End, Align::Middle, 466, -44, [&] { BuildGiftBagPanel(ui, window); });
        ui.CornerButtons(window.closeBtn);
    });
});
