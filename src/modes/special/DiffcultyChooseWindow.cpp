#include "modes/special/DiffcultyChooseWindow.h"

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "platform/scene/Time.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

static constexpr int SwipeTicketId = 311;
static constexpr Color TooHigh = Color::Bytes(255, 128, 104);

// --- One difficulty

void DiffcultyChooseItem::Init(BattleDiffculty shown, Handler<BattleDiffculty> onChoose,
                               Handler<const BattleConfig*> onSwipe) {
    diffculty = shown;
    gameObject->name = "DiffcultyChooseItem" + std::to_string(static_cast<int>(shown));
    swipeBtn->name = "diffcultySwipeBtn" + std::to_string(static_cast<int>(shown));
    nameLb->text = TextManger::GetDiffcultyText(diffculty);
    OnClick(gameObject, {this, [this, onChoose](GameObject*) {
                             if (m_battle) onChoose(diffculty);
                         }});
    OnClick(swipeBtn, {this, [this, onSwipe](GameObject*) {
                           if (m_battle) onSwipe(m_battle);
                       }});
}

void DiffcultyChooseItem::DataBind(int requireLv, int curLordLv, const BattleConfig* battle) {
    m_battle = battle;
    m_isOpen = curLordLv >= requireLv;
    levelLb->text = battle ? "Lv" + std::to_string(requireLv) : "暂未开放";
    levelLb->color = IsOpen() ? Theme::OnDark : TooHigh;
    const bool canSwipe = battle && battle->CanSaoDang && curLordLv >= battle->saoDangLvRequire;
    swipeBtn->SetActive(canSwipe);
    nameObj->SetActive(!canSwipe);
    const bool hasPrice = canSwipe && battle->SaoDangCostItem;
    swipeCost->gameObject->SetActive(hasPrice);
    if (hasPrice) swipeCost->Show(IconData::GetItemIcon(battle->SaoDangCostItem->typeID), battle->SaoDangCostItem->num);
}

void DiffcultyChooseItem::Draw(Painter& painter) {
    const float radius = size.x / 2;
    if (isNext) Ink::DrawGlow(painter, size, radius, 34);
    if (diffculty == BattleDiffculty::Hell) {
        const Color ashen = Color::Bytes(176, 112, 96);
        Scenery::DrawEclipse(painter, {0, 0}, radius, sign, IsOpen() ? fire : ashen, Time::IdleTime());
    } else {
        constexpr float covered[] = {0.2f, 0.42f, 0.64f, 0.85f};
        Scenery::DrawPhase(painter, radius, covered[(static_cast<size_t>(diffculty) - 1) % 4], IsOpen());
    }
}

// --- The window and its background

// The scenery behind the enemy.
class DiffcultyChooseWindow::Place : public Widget {
public:
    const Scenery::Parts* scenery = nullptr;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override {
        if (!scenery) return;
        const Scenery::View view{.width = size.x, .horizon = -236, .time = Time::IdleTime()};
        scenery->air(painter, view);
        scenery->land(painter, view);
    }
};

void DiffcultyChooseWindow::Init() {
    int diffculty = 0;
    for (DiffcultyChooseItem* item : itemList) {
        item->Init(static_cast<BattleDiffculty>(++diffculty),
                   {this, [this](BattleDiffculty chosen) { onChooseAction(chosen); }},
                   {this, [this](const BattleConfig* battle) { onSwipeAction(battle); }});
    }
    FullScreenWindow::Init();
}

void DiffcultyChooseWindow::Show(const SpecialBattleConfig& config, int leftCnt, Handler<BattleDiffculty> onChoose,
                                 Handler<const BattleConfig*> onSwipe) {
    onChooseAction = std::move(onChoose);
    onSwipeAction = std::move(onSwipe);
    place->scenery = &Scenery::Find(config.bgTex);
    strengthCost->Show(IconData::StrengthIcon, config.strengthCost);
    for (DiffcultyChooseItem* item : itemList) {
        const int* battleId = config.difficultyIdMap.Find(item->diffculty);
        const BattleConfig* battle = battleId ? ConfigManager::battleConfig.GetConfigByID(*battleId) : nullptr;
        item->sign = Skin::SealOf(config.icon).text;
        item->fire = place->scenery->fire;
        item->DataBind(battle ? battle->lvRequire : 0, UserInfo::lordInfo->level, battle);
    }
    ShowNext();
    FullScreenWindow::Show();
    OnSwipeEnd(leftCnt);
}

// Highlights the hardest difficulty that is unlocked and can't be swept yet.
void DiffcultyChooseWindow::ShowNext() {
    DiffcultyChooseItem* next = itemList.front();
    for (DiffcultyChooseItem* item : itemList) {
        if (item->IsOpen() && (next->CanSwipe() || !item->CanSwipe())) next = item;
        item->isNext = false;
    }
    next->isNext = next->IsOpen();
    lord->name = "lord" + std::to_string(UserInfo::lordInfo->TypeId);
    GameObject* piece = lord->gameObject->Parent();
    piece->localPosition.x = next->gameObject->Parent()->localPosition.x;
}

void DiffcultyChooseWindow::OnSwipeEnd(int leftCnt) {
    leftCntLb->text = std::to_string(leftCnt) + "次";
    const int tickets = UserInfo::GetItemNum(SwipeTicketId);
    swipeItem->Show(IconData::GetItemIcon(SwipeTicketId), tickets);
    swipeItem->number->color = tickets > 0 ? Theme::OnDark : TooHigh;
}

void DiffcultyChooseWindow::Hide() {
    onChooseAction = {};
    onSwipeAction = {};
    FullScreenWindow::Hide();
}

// --- Widget template of this window

static DiffcultyChooseItem* BuildDiffculty(Layout& ui, glm::vec2 place, float radius) {
    DiffcultyChooseItem* item = nullptr;
    ui.At(place.x, place.y, [&] { item = ui.Add<DiffcultyChooseItem>(radius * 2, radius * 2); });
    ui.At(place.x, place.y - radius - 44, [&] {
        ui.Stack(240, 54, [&] {
            ui.Ground(Skin::Note, {.height = 50, .padding = 14, .across = Align::Middle}, [&] {
                item->nameObj = ui.Here();
                ui.Row({.gap = 8}, [&] {
                    item->nameLb = ui.Text("高深莫测", 26, Theme::OnDark);
                    item->levelLb = ui.Text("Lv60", 24, Theme::OnDark);
                });
            });
            item->swipeBtn = ui.Button("", 166, 54, Style::Dark);
            ui.On(item->swipeBtn, -32, 0, [&] { ui.Text("扫荡", 24, Theme::OnDark); });
            ui.On(item->swipeBtn, 42, 0, [&] { item->swipeCost = ui.Amount(28, 22); });
        });
    });
    return item;
}

static const Template<DiffcultyChooseWindow> diffcultyChooseWindow(
    "Prefabs/UI/DiffcultyChooseWindow", [](DiffcultyChooseWindow& window, Layout& ui) {
        ui.Screen(window, [&] {
            window.place = ui.Add<DiffcultyChooseWindow::Place>(Screen::Full, Screen::Full);
            constexpr struct {
                glm::vec2 place;
                float radius;
            } suns[] = {{{-506, 6}, 66}, {{-290, 66}, 72}, {{-62, 112}, 80}, {{178, 134}, 86}, {{452, 112}, 122}};
            for (const auto& sun : suns) window.itemList.push_back(BuildDiffculty(ui, sun.place, sun.radius));
            ui.At(-62, -250, [&] { window.lord = ui.Piece(92, "lord1"); });
            const auto note = [&](float padding, const Layout::Build& content) {
                ui.Ground(Skin::Note, {.height = 48, .padding = padding, .across = Align::Middle}, content);
            };
            ui.Pin(
                Align::Start, Align::Start,
                [&] {
                    ui.Row({.gap = 12}, [&] {
                        note(12, [&] {
                            ui.Row([&] {
                                ui.Text("今日次数", 20, Theme::OnDark);
                                window.leftCntLb = ui.Text("3次", 26, Theme::OnDark);
                            });
                        });
                        const auto amount = [&](const char* caption) {
                            ::Amount* made = nullptr;
                            note(9, [&] {
                                ui.Row([&] {
                                    ui.Text(caption, 20, Theme::OnDark);
                                    made = ui.Amount(30, 26);
                                });
                            });
                            return made;
                        };
                        window.strengthCost = amount("每次消耗");
                        window.swipeItem = amount("现有");
                    });
                },
                28);
            ui.Corner(window.closeBtn);
        });
    });
