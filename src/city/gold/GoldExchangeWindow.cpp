/*
 * Runs the exchange of diamonds for gold, from the first request to the slips that hang from the
 * tree. Opening asks the server for the price and the counts, and the reply fills exchangeInfo
 * before the window is shown. A click on the start button tests this data and sends the exchange;
 * the reply brings the result together with the terms of the next exchange. The result goes to the
 * history, the large text and the tree, while UpdateDisplay redraws from exchangeInfo, UserInfo
 * and the history.
 */
#include "city/gold/GoldExchangeWindow.h"

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "city/gold/GoldExchangeViewModel.h"
#include "city/gold/scenery/MoneyTree.h"
#include "config/items/ItemConfig.h"
#include "net/Net.h"
#include "player/Requirements.h"
#include "player/UserInfo.h"

void GoldExchangeItem::Show(const GoldExchangeViewModel& exchange) {
    // Kept for Draw and IsDarkAt, which have no access to the exchange itself.
    m_isCritExchange = exchange.isCrit;
    diamondLb->Show(IconData::DiamondIcon, exchange.costDiamond);
    goldLb->text = std::to_string(exchange.getGold);
    critLb->gameObject->SetActive(exchange.isCrit);
    critLb->text = TextManger::ExchangeCrit + std::to_string(exchange.critTimes);
}

void GoldExchangeTipShow::Show(const GoldExchangeViewModel* exchange) {
    // Null hides the whole tip, which is how a newly opened window starts without an old result.
    gameObject->SetActive(exchange != nullptr);
    if (!exchange) return;
    goldLb->text = TextManger::GetGold + std::to_string(exchange->getGold);
    critLb->gameObject->SetActive(exchange->isCrit);
    critLb->text = TextManger::ExchangeCrit + std::to_string(exchange->critTimes);
    // Restarting both tweens lets a second exchange interrupt the fade of the first and show its
    // own result from the beginning.
    for (Tween* tween : tweenList) tween->Restart();
}

void GoldExchangeWindow::Init() {
    OnClick(startBtn, {this, &GoldExchangeWindow::OnStartExchangeCommond});
    FullScreenWindow::Init();
}

// The window opens when the reply arrives.
void GoldExchangeWindow::Show() {
    Net::Send(ActionType::GoldExchangeInfo, UntilHidden(&GoldExchangeWindow::OnInfoResponse));
}

void GoldExchangeWindow::RequestData() {
    Net::Send(ActionType::GoldExchangeInfo, UntilHidden(&GoldExchangeWindow::OnExchangeInfoReloaded));
}

void GoldExchangeWindow::Hide() {
    // The history covers one visit only, so the next opening starts without old records.
    exchangeRecordQueue.clear();
    FullScreenWindow::Hide();
}

void GoldExchangeWindow::OnInfoResponse(ActionResult* result) {
    ApplyExchangeInfo(*result);
    // Balances can also change while no exchange is running, so the window redraws on the event
    // and not just after its own replies.
    Listen(CustomEventType::User_CurrencyNum_Change, &GoldExchangeWindow::UpdateDisplay);
    tree->ClearFallenCoins();
    getShow->Show(nullptr);
    FullScreenWindow::Show();
}

// Unlike OnInfoResponse, this refreshes a window in use, so it leaves the history, the tip and the
// tree's coins alone.
void GoldExchangeWindow::OnExchangeInfoReloaded(ActionResult* result) {
    ApplyExchangeInfo(*result);
    UpdateDisplay();
}

void GoldExchangeWindow::ApplyExchangeInfo(const ActionResult& result) {
    // The values are assigned by position, so their order must match the order of the fields in
    // GoldExchangeInfo.
    exchangeInfo = {result.Int("needDiamond"), result.Int("getGold"), result.Int("todayLeftCnt"),
                    result.Int("todayMaxCnt")};
}

// Shared by the click handler and the look of the start button, so that both follow the same
// conditions.
Requirements GoldExchangeWindow::ExchangeRequirements() const {
    return Requirements()
        .Time(exchangeInfo.EnoughCnt(), TextManger::NotEnoughGoldExchangeCnt)
        .Funds(CurrencyType::Diamond, exchangeInfo.needDiamond);
}

void GoldExchangeWindow::OnStartExchangeCommond() {
    if (ExchangeRequirements().Check())
        Net::Send(ActionType::GoldExchangeStart, UntilHidden(&GoldExchangeWindow::OnExchangeRp));
}

void GoldExchangeWindow::OnExchangeRp(ActionResult* result) {
    // The reply already holds the price and counts for the next exchange, so no second request is
    // needed.
    ApplyExchangeInfo(*result);
    const auto exchange = result->Record<GoldExchangeViewModel>("exchange");
    // There is one slip per record. With five slips, the sixth exchange drops the oldest record
    // before the new one is added, so the queue never outgrows itemList.
    if (exchangeRecordQueue.size() == itemList.size()) exchangeRecordQueue.pop_front();
    exchangeRecordQueue.push_back(exchange);
    // The tip gets a plain pointer that it reads only during the call; the queue keeps the record
    // alive.
    getShow->Show(exchange.get());
    tree->Shake(exchange->isCrit);
    UpdateDisplay();
}

void GoldExchangeWindow::UpdateDisplay() {
    goldBalance->Show(IconData::GoldIcon, UserInfo::goldNum());
    diamondBalance->Show(IconData::DiamondIcon, UserInfo::diamondNum());
    curCostDimondLb->Show(IconData::DiamondIcon, exchangeInfo.needDiamond);
    curGetGoldLb->Show(IconData::GoldIcon, exchangeInfo.getGold);
    startBtn->Get<Button>()->SetReady(ExchangeRequirements().AreMet());
    leftCntLb->text = std::to_string(exchangeInfo.todayLeftCnt) + "/" + std::to_string(exchangeInfo.todayMaxCnt);
    tree->remainingExchanges = exchangeInfo.todayLeftCnt;
    // Keeps the maximum at 1 or more even if the server reports 0 exchanges per day.
    tree->maxExchanges = std::max(exchangeInfo.todayMaxCnt, 1);
    ShowRows(
        itemList, exchangeRecordQueue,
        [](GoldExchangeItem& item, const std::shared_ptr<GoldExchangeViewModel>& exchange) { item.Show(*exchange); });
}

// --- Drawing and widget templates of this window

void GoldExchangeItem::Draw(Painter& painter) {
    // A normal slip has no line for the multiplier and is 30 shorter, but keeps its top edge. For
    // a size of 166, topY is 83 in both cases; the normal slip is 136 high, its center is at 15
    // and its lower edge at -53 instead of -83.
    const float height = m_isCritExchange ? size.y : size.y - 30, topY = size.y / 2;
    const glm::vec2 center(0, topY - height / 2), paperSize(size.x, height);
    painter.Line({0, topY - 8}, {0, topY + 30}, 1.8f, 1.8f, Color::Bytes(112, 24, 20));
    painter.Shadow(center + glm::vec2(3, -5), paperSize, 4, 9, Ink::Black.WithAlpha(0.28f));
    if (m_isCritExchange) {
        painter.Box(center, paperSize, 4, Color::Bytes(190, 48, 38), Color::Bytes(158, 32, 28));
        painter.Frame(center, paperSize - 9.0f, 3, 1.3f, Color::Bytes(240, 196, 104));
    } else {
        painter.Box(center, paperSize, 4, Color::Bytes(252, 246, 230), Color::Bytes(240, 228, 202));
        painter.Frame(center, paperSize - 9.0f, 3, 1, Theme::SecondaryText.Faded(0.3f));
    }
    constexpr glm::vec2 arrowOutline[] = {{-7, -55}, {7, -55}, {0, -64}};
    // One mesh serves all slips; its color is chosen at each draw, since it depends on the kind of
    // exchange.
    static const Mesh arrowMesh = Ink::Shape(arrowOutline, Color());
    painter.Push({0, topY});
    painter.Draw(arrowMesh, m_isCritExchange ? Color::Bytes(250, 214, 130) : Theme::SecondaryText);
    painter.Pop();
    constexpr Color HoleColor = Color::Bytes(80, 24, 20);
    // Drawn last so that the hole covers the lower end of the thread.
    painter.Ellipse({0, topY - 9}, {3.5f, 3.5f}, HoleColor, HoleColor);
}

static GoldExchangeItem* BuildResultSlip(Layout& ui, int number) {
    constexpr float SlipWidth = 90, SlipHeight = 166;
    const glm::vec2 hookPosition = MoneyTree::HookPosition(number);
    GoldExchangeItem* item = nullptr;
    // Puts the top edge of the slip 26 below the hook. The thread drawn by the slip reaches 30
    // above that edge, so it ends 4 above the hook.
    ui.At(hookPosition.x, hookPosition.y - 26 - SlipHeight / 2, [&] {
        item = ui.Add<GoldExchangeItem>(SlipWidth, SlipHeight);
        // Seeded with the slip's number, so each slip hangs at the same angle every time the
        // window is built. A random value of 0.9 gives 2 degrees.
        const float degrees = (Ink::SeededRandom(61, number) - 0.5f) * 5;
        item->gameObject->localRotation = glm::angleAxis(glm::radians(degrees), glm::vec3(0, 0, 1));
        ui.InFrontOf(item->gameObject, 0, -8, [&] {
            // The column is 16 shorter than the slip and moved down by 8, which leaves the upper
            // 16 free for the thread and the hole.
            ui.Column({.width = SlipWidth, .height = SlipHeight - 16, .gap = 5, .crossAlign = Align::Middle}, [&] {
                ui.Space(6);
                item->diamondLb = ui.Amount(22, 20);
                ui.Space(12);  // room for the arrow from diamonds to gold
                ui.Sprite(24, 24, IconData::GoldIcon);
                item->goldLb = ui.Label(20, SlipWidth - 10);
                item->critLb = ui.Label(18, SlipWidth - 10, Color::Bytes(255, 222, 140));
                for (Label* label : {item->goldLb, item->critLb}) label->alignment = Label::Alignment::Middle;
            });
        });
    });
    return item;
}

static void BuildResultTip(GoldExchangeWindow& window, Layout& ui) {
    ui.At(-186, -110, [&] {
        ui.Stack(560, 180, [&] {
            // The tip sits on the same object as the two tweens below, so they scale and fade both
            // of its texts together.
            GoldExchangeTipShow& tip = *(window.getShow = ui.Here()->Add<GoldExchangeTipShow>());
            ui.At(0, 34, [&] { tip.critLb = ui.OutlinedText(92, Color::Bytes(255, 228, 150), 540); });
            tip.critLb->outlineColor = Color::Bytes(96, 18, 16);
            ui.At(0, -46, [&] { tip.goldLb = ui.OutlinedText(38, Theme::TextOnDark, 540); });
            tip.goldLb->outlineColor = Color::Bytes(62, 20, 18);
            // The text grows quickly and fades out.
            auto* growTween = ui.Here()->Add<TweenScale>();
            growTween->from = {0.2f, 0.2f, 1};
            growTween->seconds = 0.35f;
            growTween->ease = Tween::Ease::Overshoot;
            auto* fadeTween = ui.Here()->Add<TweenAlpha>();
            fadeTween->to = 0;
            // The growth is over after 0.35 seconds; the text then stands still until 1.8 and is
            // gone at 2.4.
            fadeTween->delay = 1.8f;
            fadeTween->seconds = 0.6f;
            tip.tweenList = {growTween, fadeTween};
        });
    });
}

// Fills the widget pointers of the window, which its methods use without testing for null.
static const Template<GoldExchangeWindow> goldExchangeWindow("Prefabs/UI/GetGoldWindow", [](GoldExchangeWindow& window,
                                                                                            Layout& ui) {
    ui.FullScreen(window, [&] {
        window.tree = ui.Add<MoneyTree>(Screen::Full, Screen::Full);
        ui.At(-588, 236, [&] { ui.VerticalText("摇钱树", 60); });
        // The number of slips is also the length of the history, because OnExchangeRp compares the
        // queue with itemList.
        window.itemList = ui.Repeat(5, [&](int number) { return BuildResultSlip(ui, number); });
        ui.At(384, -112, [&] {
            ui.Row({.gap = 12}, [&] {
                ui.Text("今日次数", 20, Theme::SecondaryText);
                window.leftCntLb = ui.Label(32, 110);
            });
        });
        ui.At(384, -190, [&] {
            ui.Row({.gap = 18}, [&] {
                window.curCostDimondLb = ui.Amount(48, 40);
                ui.Stack(64, 40, [&] { ui.Arrow({-30, 0}, {32, 0}, 0.1f, Ink::Gold)->stroke.width = 13; });
                window.curGetGoldLb = ui.Amount(48, 40);
            });
        });
        ui.At(384, -284, [&] {
            window.startBtn = ui.Button("兑 换", 380, 88);
            window.startBtn->name = "exchangeBtn";
            window.startBtn->FindInSubtree<Label>()->fontSize = 36;
        });
        ui.AtEdge(Align::End, Align::Start, 318, 314, [&] {
            ui.Row({.gap = 26}, [&] {
                window.goldBalance = ui.Amount(32, 26);
                window.diamondBalance = ui.Amount(32, 26);
            });
        });
        BuildResultTip(window, ui);
        ui.CornerButtons(window.closeBtn);
    });
});
