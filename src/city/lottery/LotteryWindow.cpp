#include "city/lottery/LotteryWindow.h"

#include "app/EngineUtils.h"
#include "app/NotifyManager.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "city/MainCityManager.h"
#include "city/lottery/HallGate.h"
#include "city/lottery/LotteryController.h"
#include "city/lottery/LotteryDisplayWindow.h"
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

void LotteryWindow::FetchAnew() {
    UserInfo::lotteryController->UpdateInfo(nullptr);  // the reply raises an event that updates the window
}

void LotteryWindow::Hide() {
    goldCdCo.Stop();
    diamondCdCo.Stop();
    FullScreenWindow::Hide();
}

void LotteryWindow::OnGetInfo() {
    Listen(CustomEventType::LotteryInfoChange, &LotteryWindow::OnInfoChange);
    FullScreenWindow::Show();
    TellGuides();
}

void LotteryWindow::UpdateDisplay() {
    const LotteryController& controller = *UserInfo::lotteryController;
    const auto show = [](Amount& price, Glow& glow, NotifyView& notify, bool isFree, const char* icon, int cost) {
        price.icon->gameObject->SetActive(!isFree);
        price.Show(icon, isFree ? TextManger::Free : std::to_string(cost));
        glow.enabled = isFree;
        notify.ShowNotify(isFree);
    };
    show(*singleGold, *freeGold, *goldNotify, controller.CanFreeGoldDraw(), IconData::GoldIcon,
         controller.GoldOneCost());
    show(*singleDiamond, *freeDiamond, *diamondNotify, controller.CanFreeDiamondDraw(), IconData::DiamondIcon,
         controller.DiamondOneCost());
    tenGold->Show(IconData::GoldIcon, controller.GoldTenCost());
    tenDiamond->Show(IconData::DiamondIcon, controller.DiamondTenCost());
    goldLeftCntLb->text = TextManger::FreeCnt + std::to_string(controller.FreeGoldCnt());

    const auto count = [this](RoutineHandle& running, Label& label, int seconds, std::string (*format)(int)) {
        running.Stop();
        label.text = seconds > 0 ? format(seconds) + TextManger::TimeToFree : "";
        if (seconds <= 0) return;
        const auto tick = [&label, format](int left) { label.text = format(left) + TextManger::TimeToFree; };
        running = StartRoutine(EngineUtils::TimeTickCountDown(seconds, tick, [this] { OnCdEnd(); }));
    };
    count(goldCdCo, *goldCdLb, controller.FreeGoldCnt() > 0 ? controller.FreeGoldLeftCd() : 0,
          EngineUtils::FormatTimeToMinute);
    count(diamondCdCo, *diamondCdLb, controller.FreeDiamondLeftCd(), EngineUtils::FormatTimeToHour);
}

void LotteryWindow::OnCdEnd() {
    // The cooldown has ended. The display is updated before the server answers, since a phone may have no network right
    // after waking up.
    EventManager::DispatchSimpleEvent(CustomEventType::LotteryInfoChange);
    UserInfo::lotteryController->UpdateInfo(nullptr);
}

void LotteryWindow::OnSingleGold(GameObject*) {
    const LotteryController& controller = *UserInfo::lotteryController;
    if (controller.CanFreeGoldDraw()) {
        StartDraw(LotteryDrawType::GoldFree);
    } else if (CheckFunds(CurrencyType::Gold, controller.GoldOneCost())) {
        StartDraw(LotteryDrawType::GoldOne);
    }
}

void LotteryWindow::OnTenGold(GameObject*) {
    if (CheckFunds(CurrencyType::Gold, UserInfo::lotteryController->GoldTenCost())) StartDraw(LotteryDrawType::GoldTen);
}

void LotteryWindow::OnSingleDiamond(GameObject*) {
    const LotteryController& controller = *UserInfo::lotteryController;
    if (controller.CanFreeDiamondDraw()) {
        StartDraw(LotteryDrawType::DiamondFree);
    } else if (CheckFunds(CurrencyType::Diamond, controller.DiamondOneCost())) {
        StartDraw(LotteryDrawType::DiamondOne);
    }
}

void LotteryWindow::OnTenDiamond(GameObject*) {
    if (CheckFunds(CurrencyType::Diamond, UserInfo::lotteryController->DiamondTenCost())) {
        StartDraw(LotteryDrawType::DiamondTen);
    }
}

void LotteryWindow::StartDraw(LotteryDrawType type) {
    UserInfo::lotteryController->StartDraw(type, UntilHidden(&LotteryWindow::OnDrawEnd));
}

void LotteryWindow::OnDrawEnd() {
    if (UserInfo::lotteryController->lastDrawStatus != DrawResultStatus::Success)
        return;  // the draw was refused, and the free draws shown here are already updated
    if (auto* display = MainCityManager::Window<LotteryDisplayWindow>()) display->ShowDraw(true);
}

// --- Widget template of this window

namespace {

struct Counter {  // the buttons and prices of one currency
    GameObject *single, *ten;
    Amount *one, *many;
    Glow* free;
    NotifyView* notify;
    Label* countDown;
};

Counter BuildCounter(Layout& ui, float side, const char* title, const std::string& name) {
    Counter counter{};
    ui.At(side * 560, 90, [&] { ui.VerticalText(title, 66, Theme::OnDark); });
    const auto button = [&](float y, const char* text, Style style, Amount*& price) {
        GameObject* object = nullptr;
        ui.At(side * 400, y, [&] {
            object = ui.Button("", 330, 84, style);
            ui.On(object, -84, 0, [&] { ui.Text(text, 28, Theme::OnDark); });
            ui.On(object, 74, 0, [&] {
                ui.Ground(Skin::Note, {.height = 48, .padding = 9, .across = Align::Middle},
                          [&] { price = ui.Amount(30, 25); });
            });
        });
        return object;
    };
    counter.single = button(-160, "招募一次", Style::Main, counter.one);
    counter.single->name = "Single" + name + "Btn";
    counter.free = ui.Glow(counter.single);
    counter.notify = NotifyView::Add(ui, counter.single);
    counter.notify->gameObject->name = "Free" + name + "Draw";  // tutorials find a free draw by this name
    counter.ten = button(-272, "招募十次", Style::Dark, counter.many);
    counter.ten->name = "Ten" + name + "Btn";
    ui.At(side * 400, -92, [&] { counter.countDown = ui.Centred(20, 330, Theme::OnDark); });
    return counter;
}

}  // namespace

static const Template<LotteryWindow> lotteryWindow("Prefabs/UI/LotteryWindow", [](LotteryWindow& window, Layout& ui) {
    ui.Screen(window, [&] {
        window.gate = ui.Add<HallGate>(Screen::Full, Screen::Full);
        const Counter gold = BuildCounter(ui, -1, "金币招募", "Gold"),
                      diamond = BuildCounter(ui, 1, "钻石招募", "Diamond");
        window.singleGoldBtn = gold.single;
        window.tenGoldBtn = gold.ten;
        window.singleGold = gold.one;
        window.tenGold = gold.many;
        window.freeGold = gold.free;
        window.goldNotify = gold.notify;
        window.goldCdLb = gold.countDown;
        window.singleDiamondBtn = diamond.single;
        window.tenDiamondBtn = diamond.ten;
        window.singleDiamond = diamond.one;
        window.tenDiamond = diamond.many;
        window.freeDiamond = diamond.free;
        window.diamondNotify = diamond.notify;
        window.diamondCdLb = diamond.countDown;
        ui.At(-400, -52, [&] { window.goldLeftCntLb = ui.Centred(20, 330, Theme::OnDark); });
        ui.Corner(window.GeneralRuleBtn, window.closeBtn);
        window.closeBtn->Parent()->name = "LotteryCloseBtn";  // the tutorial finds the button by this name
    });
});
