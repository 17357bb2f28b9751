/*
 * Shows the player's name, portrait, level, currencies and stamina from the static state in
 * UserInfo, and turns clicks into windows, ads or purchases. The template at the end builds the
 * widgets and stores their pointers in the view; Init needs these for its click handlers and first
 * display. After that, events drive the bar: a handler reads the current value from UserInfo
 * again, so UserInfo must be updated before the event is raised. Stamina also has a routine that
 * waits for its regeneration and then asks the server, whose reply leads back to
 * CountDownStrength.
 */
#include "player/UserInfoUI.h"

#include <limits>

#include "app/EventManager.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/items/ItemConfig.h"
#include "config/texts/TextConfig.h"
#include "login/ads/AdHelper.h"
#include "login/ads/AdManager.h"
#include "platform/base/Format.h"
#include "player/Funds.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"

void UserInfoUI::Init() {
    OnClick(bar, {this, &UserInfoUI::ClickOnBar});
    OnClick(getDiamondBtn, {this, &UserInfoUI::ClickOnDiamond});
    OnClick(exchangeGoldBtn, {this, &UserInfoUI::ClickOnGold});
    OnClick(buyStrengthBtn, {this, &UserInfoUI::ClickOnStrength});
    EventManager::AddEventListener(CustomEventType::User_CurrencyNum_Change, {this, &UserInfoUI::OnCurrencyChange});
    EventManager::AddEventListener(CustomEventType::User_Strength_Change, {this, &UserInfoUI::OnStrengthChange});
    EventManager::AddEventListener(CustomEventType::Lord_Level_Up, {this, &UserInfoUI::ShowLord});
    EventManager::AddEventListener(CustomEventType::Change_LordInfo, {this, &UserInfoUI::ShowLord});
    EventManager::AddEventListener(CustomEventType::ChangeIconSuccess, {this, &UserInfoUI::OnIconChange});
    // Events only report later changes, so the values that exist already are displayed here.
    UpdateDisplay();
}

// Mirrors Init: a listener added there needs its counterpart here, with the same event and method.
void UserInfoUI::Despose() {
    EventManager::RemoveEventListener(CustomEventType::User_CurrencyNum_Change, {this, &UserInfoUI::OnCurrencyChange});
    EventManager::RemoveEventListener(CustomEventType::User_Strength_Change, {this, &UserInfoUI::OnStrengthChange});
    EventManager::RemoveEventListener(CustomEventType::Lord_Level_Up, {this, &UserInfoUI::ShowLord});
    EventManager::RemoveEventListener(CustomEventType::Change_LordInfo, {this, &UserInfoUI::ShowLord});
    EventManager::RemoveEventListener(CustomEventType::ChangeIconSuccess, {this, &UserInfoUI::OnIconChange});
}

void UserInfoUI::UpdateDisplay() {
    nameLb->text = UserInfo::nickname;
    goldLb->text = std::to_string(UserInfo::goldNum());
    diamondLb->text = std::to_string(UserInfo::diamondNum());
    // This and ShowStrength dereference UserInfo::strength without a check, so the player's
    // records must exist before the bar is initialized. Only the lord's record may still be null.
    CountDownStrength();
    ShowStrength();
    ShowLord();
}

void UserInfoUI::ShowStrength() {
    strengthLb->text =
        std::to_string(UserInfo::strength->curStrength()) + "/" + std::to_string(UserInfo::strength->maxStrength());
}

void UserInfoUI::ShowLord() {
    portraitSp->name = UserInfo::UserIcon;
    // The portrait and name don't depend on the lord's record, so they appear even without it.
    if (!UserInfo::lordInfo) return;
    lordLvLb->text = std::to_string(UserInfo::lordInfo->level);
    const bool isLast = UserInfo::lordInfo->maxExp == std::numeric_limits<int>::max();  // true at the maximum level
    // The maximum level has no next threshold to measure against, so 1 of 1 shows a full bar.
    // Below it, 30 of 120 experience is passed on as it is.
    lordExpBar->Set(isLast ? 1 : static_cast<float>(UserInfo::lordInfo->curExp),
                    isLast ? 1 : static_cast<float>(UserInfo::lordInfo->maxExp));
}

void UserInfoUI::CountDownStrength() {
    // A routine that is already running isn't stopped here. It ends by itself when it finds after
    // a request that no countdown is needed.
    if (!UserInfo::strength->NeedCountDown()) return;
    // Every stamina event leads here. Without the stop, each would leave one more routine sending
    // its own requests.
    strengthRefreshCo.Stop();
    strengthRefreshCo = StartRoutine(RequestStrengthWhenRefilled());
}

// Requests the stamina once it has regenerated. Uses wall-clock time, which continues while the phone sleeps.
Routine UserInfoUI::RequestStrengthWhenRefilled() {
    constexpr float ServerDelaySeconds = 2;  // extra seconds, so that the server has refilled the stamina when asked
    constexpr float RetrySeconds = 30;
    // Ends at whichever comes first, the counted seconds or the clock. If 10 seconds are left and
    // the phone sleeps for a minute during the fourth wait, secondsLeft is 6 afterwards, but
    // GetLeftTime has run out and the loop ends. The counter limits the wait to the ticks read at
    // the start, even if the clock is set back.
    for (int secondsLeft = UserInfo::strength->GetLeftTime(); secondsLeft > 0 && UserInfo::strength->GetLeftTime() > 0;
         --secondsLeft)
        co_await Seconds(1);
    co_await Seconds(ServerDelaySeconds);
    do {  // Repeats until a reply arrives, since a phone may have no network right after waking up. The reply starts
          // the next countdown.
        UserInfo::strength->SendRefreshReq();
        // When the reply starts the next countdown, CountDownStrength stops this routine during
        // the wait, so a second request goes out only if no reply came.
        co_await Seconds(RetrySeconds);
    } while (UserInfo::strength->NeedCountDown());
}

void UserInfoUI::OnCurrencyChange(BaseEventBody& info) {
    // The event carries only the kind of currency, not the amount. Kinds other than diamonds and
    // gold change nothing in the bar.
    const auto type = static_cast<CurrencyType>(info.eventData().Number().value_or(0));
    if (type == CurrencyType::Diamond) {
        diamondLb->text = std::to_string(UserInfo::diamondNum());
        diamondTween->Restart();
    } else if (type == CurrencyType::Gold) {
        goldLb->text = std::to_string(UserInfo::goldNum());
        goldTween->Restart();
    }
}

void UserInfoUI::OnStrengthChange() {
    CountDownStrength();
    // The old text must be saved before ShowStrength overwrites it. The animation then plays for a
    // change from "80/120" to "81/120", but not for an event that leaves both numbers as they
    // were. The countdown is restarted in either case.
    const std::string previousText = strengthLb->text;
    ShowStrength();
    if (strengthLb->text != previousText) strengthTween->Restart();
}

void UserInfoUI::OnIconChange() {
    portraitSp->name = UserInfo::UserIcon;
}

void UserInfoUI::ClickOnBar() {
    MainCityManager::Open(UIType::SettingWindow);
}
// Says where to get diamonds. The title of a shortage would be wrong here, since the player may have plenty.
void UserInfoUI::ClickOnDiamond() {
    MessageBox::ShowMessage("获取钻石", TextManger::GetTextByType(TextConfigType::NotEnoughDiamond), false, nullptr);
}
void UserInfoUI::ClickOnGold() {
    MainCityManager::Open(UIType::GetGoldWindow);
}

void UserInfoUI::ClickOnStrength() {
    const int adLeft = AdManager::Instance()->GetLeftWatchCnt(AdManager::AddStrengthAdID);
    const StrengthInfo& strength = *UserInfo::strength;
    // Gives up only if both sources are used up; one remaining video or purchase is enough to go
    // on.
    if (adLeft <= 0 && strength.leftBuyCnt <= 0) {
        SimpleTip::ShowTip(TextManger::NoBuyCount);
        return;
    }
    // A video is free, so stamina is only sold while the ad SDK has none.
    const bool canBuy =
        strength.leftBuyCnt > 0 && UserInfo::EnoughCurrency(strength.buyCurrencyType, strength.buyCurrencyNum);
    // With 2 videos and 3 purchases left and enough currency, the purchase is offered only if
    // HasNoVideos is true. If the player can't pay, the video is offered even then. With no views
    // left, the purchase is offered whether or not the player can pay, and buyStamina checks the
    // funds.
    if (adLeft > 0 && !(canBuy && AdHelper::HasNoVideos())) {
        TipOption::Ask(Format("观看广告后可获得体力{0},今日剩余观看次数:{1},每天0点重置次数", BuyStrengthNum, adLeft),
                       [] { AdManager::Instance()->StartWatchAd(AdManager::AddStrengthAdID); });
        return;
    }
    // Runs later, when the player has answered the dialog. It reads UserInfo::strength again
    // instead of capturing the reference above, because a log-out replaces that record.
    const auto buyStamina = [] {
        StrengthInfo& stamina = *UserInfo::strength;
        if (CheckFunds(stamina.buyCurrencyType, stamina.buyCurrencyNum)) stamina.SendBuyReq();
    };
    TipOption::Ask(Format(TextManger::BuyStrength, BuyStrengthNum, strength.buyCurrencyNum) +
                       Format("\n今日可购买次数{0}", strength.leftBuyCnt),
                   buyStamina);
}

namespace {

// A currency's icon and amount, with a button to get more.
struct CurrencyWidgets {
    Label* label;
    TweenScale* tween;
    GameObject* button;
};

// The nested builders fill widgets by reference and must have run when Background returns, since
// the label is used right after it.
CurrencyWidgets AddCurrencyWidgets(Layout& ui, std::string_view icon, float width, std::string buttonName) {
    CurrencyWidgets widgets{};
    ui.Background(Skin::Card, {.height = 54, .padding = 7}, [&] {
        ui.Row({.gap = 6}, [&] {
            ui.Sprite(40, 40, icon);
            widgets.label = ui.CenteredLabel(28, width);
            widgets.button = ui.Button("+", 38, 38, Style::Jade);
            widgets.button->Get<Button>()->label->fontSize = 32;
            widgets.button->name = std::move(buttonName);
        });
    });
    widgets.tween = widgets.label->gameObject->Add<TweenScale>();
    // Each restart enlarges the amount to 125% and lets it shrink back to its normal size, which
    // draws the eye to a change.
    widgets.tween->from = {1.25f, 1.25f, 1};
    widgets.tween->to = {1, 1, 1};
    return widgets;
}

}  // namespace

// Must assign every widget pointer of the view, because Init and the display methods use them
// without null checks.
static const Template<UserInfoUI> userInfoBar("Prefabs/UI/UserInfoUI", [](UserInfoUI& view, Layout& ui) {
    // The amounts end left of the windows' close button, so that a double tap there doesn't hit a buy button.
    constexpr float LeftMargin = 17, RightMargin = 90;
    ui.Size(Screen::Full, 72);
    const auto buildLord = [&] {
        view.portraitSp = ui.Sprite(66, 66);
        ui.Column({.gap = 2}, [&] {
            view.nameLb = ui.Label(30, 240);
            ui.Row({.gap = 8}, [&] {
                ui.Text("等级", 22, Theme::SecondaryText);
                view.lordLvLb = ui.Label(22, 32, Theme::SecondaryText);
                view.lordExpBar = ui.Bar(130, 12);
            });
        });
    };
    const auto buildCurrencies = [&] {
        const CurrencyWidgets gold = AddCurrencyWidgets(ui, IconData::GoldIcon, 132, "exchangeGoldBtn");
        const CurrencyWidgets diamond = AddCurrencyWidgets(ui, IconData::DiamondIcon, 100, "getDiamondBtn");
        const CurrencyWidgets strength = AddCurrencyWidgets(ui, IconData::StrengthIcon, 116, "buyStrengthBtn");
        view.goldLb = gold.label;
        view.goldTween = gold.tween;
        view.exchangeGoldBtn = gold.button;
        view.diamondLb = diamond.label;
        view.diamondTween = diamond.tween;
        view.getDiamondBtn = diamond.button;
        view.strengthLb = strength.label;
        view.strengthTween = strength.tween;
        view.buyStrengthBtn = strength.button;
    };
    // Only the lord's part becomes view.bar, so a click on it opens the settings, while the
    // currencies lie in a separate row with their own buttons.
    ui.Pin(
        Align::Start, Align::Middle, [&] { view.bar = ui.Row({.gap = 14}, buildLord); }, LeftMargin);
    ui.Pin(
        Align::End, Align::Middle, [&] { ui.Row({.gap = 10}, buildCurrencies); }, RightMargin);
});
