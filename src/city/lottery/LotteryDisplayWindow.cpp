/*
 * Reveals the results of a draw one at a time, or a single summoned hero. ShowLotteryDraw copies
 * the controller's last results into reusable item widgets and queues them. ShowNextAward takes
 * one from the queue: an item goes straight to MoveAwardOutOfGate, a hero through ShowHero first.
 * The end of each move calls ShowNextAward again, until the queue is empty and the end buttons
 * appear. Another draw goes through the controller and back into ShowLotteryDraw. The waiting
 * routine and the queue carry the reveal from step to step, so both must be cleared when it is cut
 * short.
 */
#include "city/lottery/LotteryDisplayWindow.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/fx/EffectController.h"
#include "app/ui/StarObj.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/lottery/GetHeroDisplay.h"
#include "city/lottery/LotteryController.h"
#include "city/lottery/scenery/HallGate.h"
#include "config/ConfigManager.h"
#include "config/OrEmpty.h"
#include "config/fighters/FighterConfig.h"
#include "config/items/ItemConfig.h"
#include "game/GameManager.h"
#include "net/records/NetFighterInfo.h"
#include "platform/base/Format.h"
#include "platform/ui/Fade.h"
#include "player/Funds.h"
#include "player/UserInfo.h"
#include "player/fighters/FighterBriefItem.h"

// Used by the tweens of MoveOutOfGate and as the duration in AddResultSlot, so that the effect
// lasts as long as the movement it plays.
static constexpr float MoveOutSeconds = 0.3f;
static constexpr int TicketItemId = ItemConfig::DiamondLotteryItemTypeID;

static const ItemConfig& TicketConfig() {
    return OrEmpty(ConfigManager::itemData.GetConfigByID(TicketItemId));
}

// The object starts at the gate at a fifth of its size and ends at local position zero, which is
// the place of its slot. The tweens are given only their end values, so the starting position and
// scale must be set before they begin.
void MoveOutOfGate::StartShow() {
    const glm::vec3 gatePosition(HallGate::EntrancePosition, 0);
    // Turns the entrance into an offset from the slot. With an entrance at (0, 50) and a slot at
    // (190, 31), the offset is (-190, 19).
    movingObj->localPosition = gatePosition - gameObject->Parent()->localPosition;
    movingObj->localScale = glm::vec3(0.2f);
    TweenPosition::Begin(movingObj, MoveOutSeconds, glm::vec3(0));
    TweenScale::Begin(movingObj, MoveOutSeconds, glm::vec3(1));
}

// The award is copied into the widget, so later steps such as ShowHero read it from here and not
// from the controller's list.
void LotterAwardItem::Show(const LotteryAward& award) {
    _info = award;
    UpdateDisplay();
    gameObject->SetActive(true);
}

void LotterAwardItem::UpdateDisplay() {
    // A repeated hero is drawn with the item widgets and the count from awardItemInfo, even if the
    // type is Fighter. ShowNextAward looks only at the type, so such a result still gets the hero
    // animation first.
    const bool isItem = _info.type == AwardType::Item || _info.repeatFighter;
    iconItem->gameObject->SetActive(isItem);
    numLb->gameObject->SetActive(isItem);
    iconFighter->gameObject->SetActive(!isItem);
    border->gameObject->SetActive(!isItem);
    starBackground->SetActive(!isItem);
    if (isItem) {
        const ItemConfig* item = ConfigManager::itemData.GetConfigByID(_info.awardItemInfo.typeId);
        // Without a config, the type ID serves as the icon name and the name is emptied, so that
        // no text of an earlier award stays in this reused widget.
        iconItem->name = item ? item->icon : std::to_string(_info.awardItemInfo.typeId);
        nameLb->text = item ? item->name : "";
        numLb->text = "x" + std::to_string(_info.awardItemInfo.changeNum);
    } else if (const FighterConfig* hero = ConfigManager::fighterConfig.GetConfigByID(_info.fighterTypeId)) {
        iconFighter->name = hero->iconName;
        nameLb->text = hero->name;
        // If the draw brought no data of the fighter himself, the stars come from his config.
        fighterStar->ShowCurStar(_info.awardFighterInfo ? _info.awardFighterInfo->star : hero->initStar);
    }
}

void LotteryDisplayWindow::Init() {
    getHeroDisplay->Init();
    OnClick(againBtn, {this, &LotteryDisplayWindow::OnAgainBtn});
    OnClick(returnBtn, {this, &LotteryDisplayWindow::OnLotteryReturnBtn});
    FullScreenWindow::Init();
}

// Ends a reveal at any point. The routine is stopped and the queue emptied so that no waiting step
// brings out another award after the window has closed. The gate is shut without its animation,
// ready for the next reveal.
void LotteryDisplayWindow::Hide() {
    m_nextAwardRoutine.Stop();
    showQueue.clear();
    ResetAllTween();
    HideEndUI();
    getHeroDisplay->Hide();
    gate->CloseAtOnce();
    FullScreenWindow::Hide();
}

void LotteryDisplayWindow::ShowDraw(bool backToLottery) {
    _backToLottery = backToLottery;
    Show();
    ShowLotteryDraw();
}

// Bypasses the queue and the end buttons: the hero display gets OnReturn as its callback, so it
// leads straight to closing. _backToLottery plays no part here, as only OnLotteryReturnBtn reads
// it.
void LotteryDisplayWindow::ShowSoulStoneSummon(int summonTypeId) {
    Show();
    lotteryEffect->SetActive(true);
    getHeroDisplay->Show(summonTypeId, false, {this, &LotteryDisplayWindow::OnReturn});
    NotifyGuides();
}

void LotteryDisplayWindow::ShowSoulSummon() {
    ShowSoulStoneSummon(GameManager::m_instance->curSummonFighterTypeId);
}

// Starts a reveal from the beginning, both in a window just opened and for another draw in the
// open one. If there are no awards, the queue stays empty and the delayed ShowNextAward goes
// straight to the end buttons.
void LotteryDisplayWindow::ShowLotteryDraw() {
    const std::vector<LotteryAward>& awards = UserInfo::lotteryController->lastDrawAwardList;
    lotteryEffect->SetActive(true);
    SetNextDrawInfo();
    HideEndUI();
    showQueue.clear();
    // The smaller size is the limit, because Build creates only ten widgets and ten slots. One
    // award uses singleTween; three would use the first three slots of tenTimeTweenGroup.
    for (size_t i = 0; i < std::min(awards.size(), itemGroup.size()); ++i) {
        LotterAwardItem* item = itemGroup[i];
        item->Show(awards[i]);
        item->tweenEffect = awards.size() == 1 ? singleTween : tenTimeTweenGroup[i];
        // Attaches the item to the object that the slot moves, so the same widget can be in the
        // single slot for one draw and in an arc for the next.
        GameFactory::InitWithParentTransform(item->gameObject, item->tweenEffect->Get<MoveOutOfGate>()->movingObj);
        showQueue.push_back(item);
    }
    // A step still waiting from an earlier reveal would take awards from the new queue.
    m_nextAwardRoutine.Stop();
    // If the first result is a hero, his own animation opens the gate. The doors don't move while the window fades in
    // or the results of the last draw fade out: the fade would show them at their former position as well.
    const bool isHeroFirst = !showQueue.empty() && showQueue.front()->info().type == AwardType::Fighter;
    // The first result waits for the longer of two times. If the fade took 0.3 seconds and
    // firstResultDelay were 0.5, an item would come after max(0.5, 0.3 + 0.4) = 0.7 seconds and a
    // hero after max(0.5, 0.3 + 0.05) = 0.5.
    const float openDelay = Fade::DefaultSeconds;
    if (!isHeroFirst) gate->Open(0.5f, openDelay);
    m_nextAwardRoutine = StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(
        std::max(firstResultDelay, openDelay + (isHeroFirst ? 0.05f : 0.4f)), [this] { ShowNextAward(); }));
}

void LotteryDisplayWindow::ShowNextAward() {
    if (showQueue.empty()) {
        lotteryEffect->SetActive(false);
        ShowEndUI();
        return;
    }
    LotterAwardItem* nextItem = showQueue.front();
    // The award leaves the queue before its animation starts, so the call at the end of that
    // animation continues with the next one.
    showQueue.pop_front();
    const LotteryAward& award = nextItem->info();
    if (award.type != AwardType::Fighter) {
        MoveAwardOutOfGate(*nextItem);
        return;
    }
    // Closes the doors after the previous award, since the hero's own animation opens them again.
    const float closeSeconds = gate->Close();
    // The earlier results fade out in the time the doors take to close, so ShowHero can then
    // switch them off without a visible jump.
    TweenAlpha::Begin(iconObj, closeSeconds, 0);
    m_nextAwardRoutine =
        StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(closeSeconds, [this, nextItem] { ShowHero(*nextItem); }));
}

void LotteryDisplayWindow::ShowHero(LotterAwardItem& item) {
    iconObj->SetActive(false);
    // The callback keeps a reference to the item. This is a widget from itemGroup and not a local
    // object, so it still exists when the hero display ends.
    getHeroDisplay->Show(item.info().fighterTypeId, item.info().repeatFighter,
                         {this, [this, &item] { MoveAwardOutOfGate(item); }});
}

// Undoes the fade and the deactivation that precede a hero, so the earlier results reappear
// together with the new one. The callback of the effect is what keeps the reveal going.
void LotteryDisplayWindow::MoveAwardOutOfGate(LotterAwardItem& item) {
    iconObj->SetActive(true);
    TweenAlpha::Begin(iconObj, 0, 1);
    item.tweenEffect->ShowAt(nullptr, [this] { ShowNextAward(); });
}

// Works out what the again button draws. A free draw becomes the paid single draw of the same
// currency: after GoldFree, with a single price of 100, the button offers GoldOne for 100 gold.
// The other types repeat themselves.
void LotteryDisplayWindow::SetNextDrawInfo() {
    const LotteryController& controller = *UserInfo::lotteryController;
    nextDrawType = controller.lastDrawType;
    const auto setNextDraw = [&](LotteryDrawType type, CurrencyType currency, int price) {
        nextDrawType = type;
        nextDrawCostType = currency;
        nextDrawCost = price;
        // The number of the currency, written as text, serves as the icon name.
        cost->Show(std::to_string(static_cast<int>(currency)), price);
    };
    switch (nextDrawType) {
        case LotteryDrawType::GoldFree:
        case LotteryDrawType::GoldOne:
            setNextDraw(LotteryDrawType::GoldOne, CurrencyType::Gold, controller.GoldOneCost());
            break;
        case LotteryDrawType::GoldTen:
            setNextDraw(LotteryDrawType::GoldTen, CurrencyType::Gold, controller.GoldTenCost());
            break;
        case LotteryDrawType::DiamondFree:
        case LotteryDrawType::DiamondOne:
            setNextDraw(LotteryDrawType::DiamondOne, CurrencyType::Diamond, controller.DiamondOneCost());
            break;
        case LotteryDrawType::DiamondTen:
            setNextDraw(LotteryDrawType::DiamondTen, CurrencyType::Diamond, controller.DiamondTenCost());
            break;
        // Type, currency and price are left alone here, because OnAgainBtn checks tickets for this
        // type instead of funds. The label sets the tickets owned against the one needed: 3/1, or
        // 0/1 in the cost colour.
        case LotteryDrawType::ItemDiamondDraw: {
            const int ownedTickets = UserInfo::GetItemNum(TicketItemId);
            const Color color = ownedTickets > 0 ? Theme::TextOnDark : Theme::Cost;
            cost->Show(TicketConfig().icon, EngineUtils::ColorSurrondText(color, std::to_string(ownedTickets)) + "/1");
            break;
        }
    }
}

void LotteryDisplayWindow::ShowEndUI() {
    // IsRevealing reads this active state, so switching the object on also marks the end of the
    // reveal.
    endUITween->gameObject->SetActive(true);
    endUITween->Restart();
}

void LotteryDisplayWindow::HideEndUI() {
    endUITween->Reset();
    endUITween->gameObject->SetActive(false);
}

// Covers both kinds of slot, so callers need not know which kind the last draw used.
void LotteryDisplayWindow::ResetAllTween() {
    singleTween->HideNoReturn();
    for (EffectController* effect : tenTimeTweenGroup) effect->HideNoReturn();
}

// StartDraw is reached only if the player can pay, in tickets or in currency. The current results
// stay in place until OnAgainDraw runs.
void LotteryDisplayWindow::OnAgainBtn() {
    if (nextDrawType == LotteryDrawType::ItemDiamondDraw) {
        if (!UserInfo::EnoughItemNum(TicketItemId, 1)) {
            const ItemConfig& ticket = TicketConfig();
            MessageBox::ShowMessage("物品数量不足", Format("{0}用完了，可由{1}获得。", ticket.name, ticket.produceDesc),
                                    false, nullptr);
            return;
        }
    } else if (!CheckFunds(nextDrawCostType, nextDrawCost)) {
        return;
    }
    UserInfo::lotteryController->StartDraw(nextDrawType, UntilHidden(&LotteryDisplayWindow::OnAgainDraw));
}

// A refused draw leaves the old results and buttons as they are. After a successful one, the fade
// must begin before the slots are cleared, since it starts from what is on the screen.
void LotteryDisplayWindow::OnAgainDraw() {
    if (!UserInfo::lotteryController->CheckDrawSucceeded()) return;
    Fade::FadeChange(gameObject);
    ResetAllTween();
    ShowLotteryDraw();
}

// OnReturn is virtual: in this class it hides the window, in LotteryScene it changes the scene.
void LotteryDisplayWindow::OnLotteryReturnBtn() {
    if (_backToLottery) MainCityManager::Open(UIType::Lottery);
    OnReturn();
}

// The item icon and the hero portrait share one place, and LotterAwardItem::UpdateDisplay shows
// one of them. Build finds this template by its path, so the two strings must match.
static const Template<LotterAwardItem> lotterAwardItem("Prefabs/UI/LotterAwardItem", [](LotterAwardItem& item,
                                                                                        Layout& ui) {
    constexpr float Width = 156;
    ui.Size(Width, 170);
    ui.Column({.width = Width, .height = 170, .gap = 4, .crossAlign = Align::Middle}, [&] {
        ui.Stack(Width, 106, [&] {
            item.iconItem = ui.Sprite(86, 86);
            item.iconFighter = ui.Piece(104);
            item.border = EliteRim::AddTo(item.iconFighter, ui);
            ui.At(40, -38, [&] { item.numLb = ui.OutlinedText(27); });
        });
        ui.Background(Skin::Note, {.height = 30, .padding = 6, .crossAlign = Align::Middle},
                      [&] { item.nameLb = ui.Text("武将", 20, Theme::TextOnDark); });
        item.starBackground = ui.Background(Skin::Note, {.height = 24, .padding = 3},
                                            [&] { item.fighterStar = ui.Stars<StarObj>(3, 18); });
    });
});

// Creates one place for a result, hidden until its effect is shown. The scale belongs to the slot
// and not to movingObj, whose own scale is overwritten by MoveOutOfGate. autoHide is off so that
// the result stays visible after its move.
static EffectController* AddResultSlot(Layout& ui, float x, float y, float scale) {
    EffectController* effect = nullptr;
    ui.At(x, y, [&] {
        GameObject* slot = ui.Stack(2, 2, [&] {});
        ui.Here()->localScale = glm::vec3(scale);
        effect = slot->Add<EffectController>();
        effect->IgnoreTimeScale = true;
        effect->autoHide = false;
        effect->durationTime = MoveOutSeconds;
        slot->Add<MoveOutOfGate>()->movingObj = GameObject::Create("leaper", slot);
        slot->SetActive(false);
    });
    return effect;
}

void LotteryDisplayWindow::Build(LotteryDisplayWindow& window, Layout& ui) {
    // Used for the button and for the empty space opposite it, so the two stay equal if the width
    // changes.
    constexpr float AgainButtonWidth = 320;
    ui.FullScreen(window, [&] {
        window.gate = ui.Add<HallGate>(Screen::Full, Screen::Full);
        window.lotteryEffect = ui.Add<GoldFlakes>(Screen::Full, Screen::Full)->gameObject;
        window.lotteryEffect->Add<Fade>();
        window.iconObj = ui.Stack(2, 2, [&] {
            window.singleTween = AddResultSlot(ui, 0, -60, 1.6f);
            // The results of ten draws are in two arcs in front of the gate; the nearer one is wider.
            for (int i = 0; i < 10; ++i) {
                // Slots 0 to 4 form the back row and 5 to 9 the front row, with columns from -2 to
                // 2. The squared column raises the ends: slot 5 is at (-444, -140), slot 7 at (0,
                // -176).
                const bool isFrontRow = i >= 5;
                const float column = static_cast<float>(i % 5) - 2;
                window.tenTimeTweenGroup.push_back(
                    isFrontRow ? AddResultSlot(ui, 222 * column, -176 + 9 * column * column, 1)
                               : AddResultSlot(ui, 190 * column, 22 + 9 * column * column, 0.86f));
            }
            for (int i = 0; i < 10; ++i) {
                window.itemGroup.push_back(ui.Use<LotterAwardItem>("Prefabs/UI/LotterAwardItem"));
                window.itemGroup.back()->gameObject->SetActive(false);
            }
        });
        // The gate is shared with the hero display, which opens it for its own animation, so it
        // must be created first.
        window.getHeroDisplay = GetHeroDisplay::Build(ui, window.gate);
        ui.At(0, -312, [&] {
            ui.Row({.gap = 30}, [&] {
                window.endUITween = ui.Here()->Add<TweenAlpha>();
                window.endUITween->from = 0;
                // On the left, away from 收入麾下, which the player may still be tapping.
                window.againBtn = ui.Button("", AgainButtonWidth, 66);
                ui.Name("LotteryAgainBtn");
                ui.InFrontOf(window.againBtn, -78, 0, [&] { ui.Text("再次招募", 27, Theme::TextOnDark); });
                ui.InFrontOf(window.againBtn, 78, 0, [&] {
                    ui.Background(Skin::Note, {.height = 42, .padding = 8, .crossAlign = Align::Middle},
                                  [&] { window.cost = ui.Amount(26, 22); });
                });
                window.returnBtn = ui.Button("返 回", 190, 66, Style::Plain);
                ui.Name("LotteryReturnBtn");
                // Keeps the button that closes the window in the middle, as in all reward windows.
                ui.Space(AgainButtonWidth);
            });
        });
    });
}

// LotteryScene registers the same Build under a path of its own, so a change of the layout affects
// both.
static const Template<LotteryDisplayWindow> lotteryDisplayWindow("Prefabs/UI/LotteryDisplayWindow",
                                                                 &LotteryDisplayWindow::Build);
