/*
 * Shows the difficulties of one special battle as a row of suns and passes the player's choice, or
 * a sweep, to the caller. Init numbers the items and connects their clicks to two handlers of the
 * window. Each Show replaces these handlers, binds every item to its battle and then marks the
 * recommended one, which depends on the state that binding has set. The window starts no battle
 * itself: the caller does so and reports the new number of attempts through OnSwipeEnd.
 */
#include "modes/special/DiffcultyChooseWindow.h"

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "platform/scene/Time.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

static constexpr int SwipeTicketId = 311;
static constexpr Color UnavailableColor = Color::Bytes(255, 128, 104);

// --- One difficulty

void DiffcultyChooseItem::Init(BattleDiffculty newDiffculty, Handler<BattleDiffculty> onChoose,
                               Handler<const BattleConfig*> onSwipe) {
    diffculty = newDiffculty;
    gameObject->name = "DiffcultyChooseItem" + std::to_string(static_cast<int>(newDiffculty));
    swipeBtn->name = "diffcultySwipeBtn" + std::to_string(static_cast<int>(newDiffculty));
    nameLb->text = TextManger::GetDiffcultyText(diffculty);
    // Both clicks read m_battle when they happen, so DataBind can change the battle without
    // connecting them again. A difficulty with a battle reports its click even if the lord's level
    // is too low; the receiver has to check the level.
    OnClick(gameObject, {this, [this, onChoose] {
                             if (m_battle) onChoose(diffculty);
                         }});
    OnClick(swipeBtn, {this, [this, onSwipe] {
                           if (m_battle) onSwipe(m_battle);
                       }});
}

void DiffcultyChooseItem::DataBind(int requireLv, int curLordLv, const BattleConfig* battle) {
    m_battle = battle;
    m_lordHasRequiredLevel = curLordLv >= requireLv;
    requiredLevelLb->text = battle ? std::to_string(requireLv) + "级" : "暂未开放";
    // IsOpen needs both fields set above. For a missing battle the window passes level 0, which
    // the lord reaches, so it is the null battle that keeps the item closed.
    requiredLevelLb->color = IsOpen() ? Theme::TextOnDark : UnavailableColor;
    // The visibility of the button is also the item's state: CanSwipe reads it when the window
    // picks the recommended difficulty.
    const bool canSwipe = battle && battle->CanSaoDang && curLordLv >= battle->saoDangLvRequire;
    swipeBtn->SetActive(canSwipe);
    nameBackground->SetActive(!canSwipe);
    // A sweep without a cost item is possible; then the button appears without an amount.
    const bool hasSwipeCost = canSwipe && battle->SaoDangCostItem;
    swipeCost->gameObject->SetActive(hasSwipeCost);
    if (hasSwipeCost)
        swipeCost->Show(IconData::GetItemIcon(battle->SaoDangCostItem->typeID), battle->SaoDangCostItem->num);
}

void DiffcultyChooseItem::Draw(Painter& painter) {
    const float radius = size.x / 2;
    if (isRecommended) Ink::DrawGlow(painter, size, radius, 34);
    if (diffculty == BattleDiffculty::Hell) {
        const Color inactiveFire = Color::Bytes(176, 112, 96);
        Scenery::DrawEclipse(painter, {0, 0}, radius, sign, IsOpen() ? fire : inactiveFire, Time::IdleAnimationTime());
    } else {
        constexpr float CoveredFractions[] = {0.2f, 0.42f, 0.64f, 0.85f};
        // Difficulty 1 covers 0.2 of the sun and difficulty 4 covers 0.85. The remainder keeps the
        // index inside the array even for the initial value 0, which wraps round to the last
        // entry.
        Scenery::DrawPartialEclipse(painter, radius, CoveredFractions[(static_cast<size_t>(diffculty) - 1) % 4],
                                    IsOpen());
    }
}

// --- The window and its background

// The scenery behind the enemy.
class DiffcultyChooseWindow::SceneryBackground : public Widget {
public:
    // Null until the window is first shown with a battle; until then nothing is drawn.
    const Scenery::Parts* scenery = nullptr;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override {
        if (!scenery) return;
        const Scenery::View view{.width = size.x, .horizonY = -236, .time = Time::IdleAnimationTime()};
        scenery->background(painter, view);
        scenery->foreground(painter, view);
    }
};

void DiffcultyChooseWindow::Init() {
    int diffculty = 0;
    for (DiffcultyChooseItem* item : itemList) {
        // Numbers start at 1 and follow the order of itemList. The lambdas look up the window's
        // handlers at the time of the click, so they stay valid when Show replaces them.
        item->Init(static_cast<BattleDiffculty>(++diffculty),
                   {this, [this](BattleDiffculty chosen) { onChooseDiffculty(chosen); }},
                   {this, [this](const BattleConfig* battle) { onSwipeAction(battle); }});
    }
    FullScreenWindow::Init();
}

void DiffcultyChooseWindow::Show(const SpecialBattleConfig& config, int leftCnt, Handler<BattleDiffculty> onChoose,
                                 Handler<const BattleConfig*> onSwipe) {
    onChooseDiffculty = std::move(onChoose);
    onSwipeAction = std::move(onSwipe);
    background->scenery = &Scenery::FindScenery(config.bgTex);
    strengthCost->Show(IconData::StrengthIcon, config.strengthCost);
    for (DiffcultyChooseItem* item : itemList) {
        // A special battle may lack some difficulties. Find then returns null, and the item is
        // bound to a null battle and shown as not available.
        const int* battleId = config.difficultyIdMap.Find(item->diffculty);
        const BattleConfig* battle = battleId ? ConfigManager::battleConfig.GetConfigByID(*battleId) : nullptr;
        item->sign = Skin::SealOf(config.icon).text;
        item->fire = background->scenery->fire;
        item->DataBind(battle ? battle->lvRequire : 0, UserInfo::lordInfo->level, battle);
    }
    // Must follow the loop, since it asks the items for IsOpen and CanSwipe.
    MarkRecommendedDiffculty();
    FullScreenWindow::Show();
    OnSwipeEnd(leftCnt);
}

// Highlights the hardest difficulty that is unlocked and can't be swept yet.
void DiffcultyChooseWindow::MarkRecommendedDiffculty() {
    // Relies on itemList running from easy to hard and not being empty. If 1 and 2 can be swept, 3
    // and 4 are only open and 5 is locked, the choice moves from 1 to 4 and stays there. An item
    // that can be swept never replaces one that can't. If all open ones can be swept, the hardest
    // of them wins.
    DiffcultyChooseItem* recommended = itemList.front();
    for (DiffcultyChooseItem* item : itemList) {
        if (item->IsOpen() && (recommended->CanSwipe() || !item->CanSwipe())) recommended = item;
        item->isRecommended = false;
    }
    // If no difficulty is open, the first item is still the choice: the lord stands below it, but
    // it doesn't glow.
    recommended->isRecommended = recommended->IsOpen();
    lord->name = "lord" + std::to_string(UserInfo::lordInfo->TypeId);
    GameObject* piece = lord->gameObject->Parent();
    // The parents hold the positions given in the template, so these are aligned. Only x changes;
    // the lord keeps its height.
    piece->localPosition.x = recommended->gameObject->Parent()->localPosition.x;
}

// Show calls this for the first display, and the battle window calls it whenever the number of
// attempts changes. The tickets are counted afresh each time. Having none only changes the colour
// of the number; whether the buttons are ready depends on leftCnt alone.
void DiffcultyChooseWindow::OnSwipeEnd(int leftCnt) {
    leftCntLb->text = std::to_string(leftCnt) + "次";
    for (DiffcultyChooseItem* item : itemList) item->swipeBtn->Get<Button>()->SetReady(leftCnt > 0);
    const int tickets = UserInfo::GetItemNum(SwipeTicketId);
    swipeTickets->Show(IconData::GetItemIcon(SwipeTicketId), tickets);
    swipeTickets->number->color = tickets > 0 ? Theme::TextOnDark : UnavailableColor;
}

void DiffcultyChooseWindow::Hide() {
    // The handlers belong to one Show, so they are released when the window closes.
    onChooseDiffculty = {};
    onSwipeAction = {};
    FullScreenWindow::Hide();
}

// --- Widget template of this window

static DiffcultyChooseItem* BuildDiffcultyItem(Layout& ui, glm::vec2 position, float radius) {
    DiffcultyChooseItem* item = nullptr;
    ui.At(position.x, position.y, [&] { item = ui.Add<DiffcultyChooseItem>(radius * 2, radius * 2); });
    // The label's centre lies 44 units below the edge of the sun: for the first one at 6 - 66 - 44
    // = -104.
    ui.At(position.x, position.y - radius - 44, [&] {
        // The name and the sweep button share one place, and DataBind activates exactly one of
        // them.
        ui.Stack(240, 54, [&] {
            ui.Background(Skin::Note, {.height = 50, .padding = 14, .crossAlign = Align::Middle}, [&] {
                item->nameBackground = ui.Here();
                ui.Row({.gap = 8}, [&] {
                    item->nameLb = ui.Text("高深莫测", 26, Theme::TextOnDark);
                    item->requiredLevelLb = ui.Text("60级", 24, Theme::TextOnDark);
                });
            });
            item->swipeBtn = ui.Button("", 166, 54, Style::Dark);
            ui.InFrontOf(item->swipeBtn, -32, 0, [&] { ui.Text("扫荡", 24, Theme::TextOnDark); });
            ui.InFrontOf(item->swipeBtn, 42, 0, [&] { item->swipeCost = ui.Amount(28, 22); });
        });
    });
    return item;
}

static const Template<DiffcultyChooseWindow> diffcultyChooseWindow(
    "Prefabs/UI/DiffcultyChooseWindow", [](DiffcultyChooseWindow& window, Layout& ui) {
        ui.FullScreen(window, [&] {
            window.background = ui.Add<DiffcultyChooseWindow::SceneryBackground>(Screen::Full, Screen::Full);
            constexpr struct {
                glm::vec2 position;
                float radius;
            } suns[] = {{{-506, 6}, 66}, {{-290, 66}, 72}, {{-62, 112}, 80}, {{178, 134}, 86}, {{452, 112}, 122}};
            // This order becomes that of itemList and so decides the difficulty numbers in Init
            // and the search for the recommended item. Suns must be listed from easy to hard.
            for (const auto& sun : suns) window.itemList.push_back(BuildDiffcultyItem(ui, sun.position, sun.radius));
            ui.At(-62, -250, [&] { window.lord = ui.Piece(92, "lord1"); });
            const auto addNote = [&](float padding, const Layout::Build& content) {
                ui.Background(Skin::Note, {.height = 48, .padding = padding, .crossAlign = Align::Middle}, content);
            };
            ui.Pin(
                Align::Start, Align::Start,
                [&] {
                    ui.Row({.gap = 12}, [&] {
                        addNote(12, [&] {
                            ui.Row([&] {
                                ui.Text("今日次数", 20, Theme::TextOnDark);
                                window.leftCntLb = ui.Text("3次", 26, Theme::TextOnDark);
                            });
                        });
                        const auto addAmount = [&](const char* caption) {
                            ::Amount* newAmount = nullptr;
                            addNote(9, [&] {
                                ui.Row([&] {
                                    ui.Text(caption, 20, Theme::TextOnDark);
                                    newAmount = ui.Amount(30, 26);
                                });
                            });
                            return newAmount;
                        };
                        window.strengthCost = addAmount("每次消耗");
                        window.swipeTickets = addAmount("现有");
                    });
                },
                28);
            ui.CornerButtons(window.closeBtn);
        });
    });
