/*
 * Shows the prices, free draws and cooldowns held by the lottery controller and starts draws. Show
 * only asks for fresh data; OnGetInfo opens the window and listens for changes, and each change
 * runs UpdateDisplay, which also restarts the countdowns. When a countdown ends, OnCdEnd raises
 * the same change event and then asks the server again. A tap on a button leads through StartDraw
 * to the controller, and OnDrawEnd hands over to the result window, which reads the awards from
 * the controller itself.
 */
#include "city/lottery/LotteryWindow.h"

#include "app/EngineUtils.h"
#include "app/NotifyManager.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "city/MainCityManager.h"
#include "city/lottery/LotteryController.h"
#include "city/lottery/LotteryDisplayWindow.h"
#include "city/lottery/scenery/HallGate.h"
#include "config/items/ItemConfig.h"
#include "config/texts/TextConfig.h"
#include "player/Funds.h"
#include "player/UserInfo.h"

void LotteryWindow::Init() {
    SetRule(TextConfigType::LotteryRule);
    OnClick(singleGoldBtn, {this, &LotteryWindow::OnSingleGold});
    OnClick(tenGoldBtn, {this, &LotteryWindow::OnTenGold});
    OnClick(singleDiamondBtn, {this, &LotteryWindow::OnSingleDiamond});
    OnClick(tenDiamondBtn, {this, &LotteryWindow::OnTenDiamond});
    FullScreenWindow::Init();
}

// The window opens when the reply arrives.
void LotteryWindow::Show() {
    UserInfo::lotteryController->UpdateInfo(UntilHidden(&LotteryWindow::OnGetInfo));
}

void LotteryWindow::RequestData() {
    UserInfo::lotteryController->UpdateInfo(nullptr);  // the reply raises an event that updates the window
}

// The countdowns write to labels of this window and call OnCdEnd, so they must not go on after it
// closes.
void LotteryWindow::Hide() {
    goldCdCo.Stop();
    diamondCdCo.Stop();
    FullScreenWindow::Hide();
}

// Runs once the reply is there, so the controller already holds current values when the window
// appears.
void LotteryWindow::OnGetInfo() {
    Listen(CustomEventType::LotteryInfoChange, &LotteryWindow::UpdateDisplay);
    FullScreenWindow::Show();
    NotifyGuides();
}

// Safe to repeat: each run sets every price, glow and countdown anew from the controller, with
// nothing carried over from the run before.
void LotteryWindow::UpdateDisplay() {
    const LotteryController& controller = *UserInfo::lotteryController;
    // Sets all signs of a free draw together. At a cost of 100, a paid draw shows the currency
    // icon and 100; a free one shows the word for free without an icon, with the glow and the
    // notification on.
    const auto showPrice = [](Amount& price, Glow& glow, NotifyView& notify, bool isFree, const char* icon, int cost) {
        price.icon->gameObject->SetActive(!isFree);
        price.Show(icon, isFree ? TextManger::Free : std::to_string(cost));
        glow.enabled = isFree;
        notify.ShowNotify(isFree);
    };
    showPrice(*singleGold, *freeGoldDrawGlow, *goldNotify, controller.CanFreeGoldDraw(), IconData::GoldIcon,
              controller.GoldOneCost());
    showPrice(*singleDiamond, *freeDiamondDrawGlow, *diamondNotify, controller.CanFreeDiamondDraw(),
              IconData::DiamondIcon, controller.DiamondOneCost());
    tenGoldDrawsPrice->Show(IconData::GoldIcon, controller.GoldTenCost());
    tenDiamondDrawsPrice->Show(IconData::DiamondIcon, controller.DiamondTenCost());
    goldLeftCntLb->text = TextManger::FreeCnt + std::to_string(controller.FreeGoldCnt());

    // Restarts one countdown. The old routine is stopped first, or two would write to the same
    // label. The text is set at once, without waiting for the first tick.
    const auto startCountdown = [this](RoutineHandle& countdown, Label& label, int seconds,
                                       std::string (*format)(int)) {
        countdown.Stop();
        label.text = seconds > 0 ? format(seconds) + TextManger::TimeToFree : "";
        // Without this exit, a finished cooldown would start a new countdown, whose end raises the
        // event that leads back here.
        if (seconds <= 0) return;
        // The label is captured by reference because it belongs to the window, but format is a
        // parameter of the enclosing lambda and must be copied to outlive it.
        const auto updateLabel = [&label, format](int remainingSeconds) {
            label.text = format(remainingSeconds) + TextManger::TimeToFree;
        };
        countdown = StartRoutine(EngineUtils::TimeTickCountDown(seconds, updateLabel, [this] { OnCdEnd(); }));
    };
    // With no free gold draws left, the end of the cooldown would bring nothing, so 0 is passed: a
    // count of 0 with 300 seconds left gives an empty label. Diamonds have no such count, and
    // their cooldown alone decides.
    startCountdown(goldCdCo, *goldCdLb, controller.FreeGoldCnt() > 0 ? controller.FreeGoldLeftCd() : 0,
                   EngineUtils::FormatTimeToMinute);
    startCountdown(diamondCdCo, *diamondCdLb, controller.FreeDiamondLeftCd(), EngineUtils::FormatTimeToHour);
}

void LotteryWindow::OnCdEnd() {
    // The cooldown has ended. The display is updated before the server answers, since a phone may have no network right
    // after waking up, and the player may tap the free draw at once.
    EventManager::DispatchSimpleEvent(CustomEventType::LotteryInfoChange);
    // The player did not ask for this request, and the display has already been updated, so there
    // is nothing for him to wait for.
    constexpr bool ShowLoading = false;
    UserInfo::lotteryController->UpdateInfo(nullptr, ShowLoading);
}

// The free draw comes first and skips the check of funds, so it also works without any gold. The
// cooldown is read again at the tap and not taken from what the button last showed.
void LotteryWindow::OnSingleGold() {
    const LotteryController& controller = *UserInfo::lotteryController;
    if (controller.CanFreeGoldDraw()) {
        StartDraw(LotteryDrawType::GoldFree);
    } else if (CheckFunds(CurrencyType::Gold, controller.GoldOneCost())) {
        StartDraw(LotteryDrawType::GoldOne);
    }
}

// Ten draws have no free form, so the funds are checked in every case.
void LotteryWindow::OnTenGold() {
    if (CheckFunds(CurrencyType::Gold, UserInfo::lotteryController->GoldTenCost())) StartDraw(LotteryDrawType::GoldTen);
}

// Follows the same order as OnSingleGold: free if possible, otherwise paid if the funds suffice.
void LotteryWindow::OnSingleDiamond() {
    const LotteryController& controller = *UserInfo::lotteryController;
    if (controller.CanFreeDiamondDraw()) {
        StartDraw(LotteryDrawType::DiamondFree);
    } else if (CheckFunds(CurrencyType::Diamond, controller.DiamondOneCost())) {
        StartDraw(LotteryDrawType::DiamondOne);
    }
}

void LotteryWindow::OnTenDiamond() {
    if (CheckFunds(CurrencyType::Diamond, UserInfo::lotteryController->DiamondTenCost())) {
        StartDraw(LotteryDrawType::DiamondTen);
    }
}

// All four buttons end here, after their handler has settled the price.
void LotteryWindow::StartDraw(LotteryDrawType type) {
    UserInfo::lotteryController->StartDraw(type, UntilHidden(&LotteryWindow::OnDrawEnd));
}

void LotteryWindow::OnDrawEnd() {
    if (!UserInfo::lotteryController->CheckDrawSucceeded()) return;  // the free draws shown here are already updated
    // Passing true makes the return button of the results open the lottery again.
    if (auto* display = MainCityManager::Window<LotteryDisplayWindow>()) display->ShowDraw(true);
}

// --- Widget template of this window

namespace {

// Carries the widgets of one currency from BuildCurrencyButtons to the template, which assigns
// them to the matching fields of the window.
struct CurrencyButtons {
    GameObject *singleDrawBtn, *tenDrawsBtn;
    Amount *singleDrawPrice, *tenDrawsPrice;
    Glow* freeDrawGlow;
    NotifyView* notifyView;
    Label* countdownLb;
};

// Builds one half of the window. side is -1 for the left and 1 for the right and mirrors the x
// positions: the title is at -560 or 560, the buttons at -400 or 400. name only goes into object
// names, while title is what the player reads.
CurrencyButtons BuildCurrencyButtons(Layout& ui, float side, const char* title, const std::string& name) {
    CurrencyButtons buttons{};
    ui.At(side * 560, 104, [&] { ui.VerticalText(title, 66, Theme::TextOnDark); });
    // Returns the button and hands back its price widget through the reference parameter, since
    // both are created inside nested layout calls.
    const auto addButton = [&](float y, const char* text, Style style, Amount*& price) {
        GameObject* buttonObj = nullptr;
        ui.At(side * 400, y, [&] {
            buttonObj = ui.Button("", 330, 84, style);
            ui.InFrontOf(buttonObj, -84, 0, [&] { ui.Text(text, 28, Theme::TextOnDark); });
            ui.InFrontOf(buttonObj, 74, 0, [&] {
                ui.Background(Skin::Note, {.height = 48, .padding = 9, .crossAlign = Align::Middle},
                              [&] { price = ui.Amount(30, 25); });
            });
        });
        return buttonObj;
    };
    // The buttons are above 再次招募 in the result window, which a second tap must not hit.
    buttons.singleDrawBtn = addButton(-118, "招募一次", Style::Main, buttons.singleDrawPrice);
    // With the name Gold, the three objects are called SingleGoldBtn, FreeGoldDraw and TenGoldBtn.
    buttons.singleDrawBtn->name = "Single" + name + "Btn";
    buttons.freeDrawGlow = ui.Glow(buttons.singleDrawBtn);
    buttons.notifyView = NotifyView::Add(ui, buttons.singleDrawBtn);
    buttons.notifyView->gameObject->name = "Free" + name + "Draw";  // tutorials find a free draw by this name
    buttons.tenDrawsBtn = addButton(-228, "招募十次", Style::Dark, buttons.tenDrawsPrice);
    buttons.tenDrawsBtn->name = "Ten" + name + "Btn";
    ui.At(side * 400, -50, [&] { buttons.countdownLb = ui.CenteredLabel(20, 330, Theme::TextOnDark); });
    return buttons;
}

}  // namespace

// Both halves come from the same function, so a change there affects gold and diamonds alike. Each
// field must get the widget of its own currency, as Init and UpdateDisplay rely on the pairing.
static const Template<LotteryWindow> lotteryWindow("Prefabs/UI/LotteryWindow", [](LotteryWindow& window, Layout& ui) {
    ui.FullScreen(window, [&] {
        window.gate = ui.Add<HallGate>(Screen::Full, Screen::Full);
        const CurrencyButtons goldButtons = BuildCurrencyButtons(ui, -1, "金币招募", "Gold"),
                              diamondButtons = BuildCurrencyButtons(ui, 1, "钻石招募", "Diamond");
        window.singleGoldBtn = goldButtons.singleDrawBtn;
        window.tenGoldBtn = goldButtons.tenDrawsBtn;
        window.singleGold = goldButtons.singleDrawPrice;
        window.tenGoldDrawsPrice = goldButtons.tenDrawsPrice;
        window.freeGoldDrawGlow = goldButtons.freeDrawGlow;
        window.goldNotify = goldButtons.notifyView;
        window.goldCdLb = goldButtons.countdownLb;
        window.singleDiamondBtn = diamondButtons.singleDrawBtn;
        window.tenDiamondBtn = diamondButtons.tenDrawsBtn;
        window.singleDiamond = diamondButtons.singleDrawPrice;
        window.tenDiamondDrawsPrice = diamondButtons.tenDrawsPrice;
        window.freeDiamondDrawGlow = diamondButtons.freeDrawGlow;
        window.diamondNotify = diamondButtons.notifyView;
        window.diamondCdLb = diamondButtons.countdownLb;
        // Only gold has a limited number of free draws, so this label exists only on the left,
        // just above the gold countdown.
        ui.At(-400, -10, [&] { window.goldLeftCntLb = ui.CenteredLabel(20, 330, Theme::TextOnDark); });
        ui.CornerButtons(window.GeneralRuleBtn, window.closeBtn);
        window.closeBtn->Parent()->name = "LotteryCloseBtn";  // the tutorial finds the button by this name
    });
});
