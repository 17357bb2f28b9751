/*
 * Shows the guard battles as a scrolling row of beacon towers between a night sky and a stone
 * parapet, and lets the player fight or sweep the selected one. Show requests the list, and the
 * window opens when the reply arrives; UpdateDisplay then fills the sections and picks a battle
 * through SelectBattle. The selection, curInfo, is shared by both buttons and is cleared by Show
 * and Hide. Fighting goes through the pass check, the loading of the lineup and the lineup view
 * before the battle is requested. A sweep ends with a new request for the list, after which
 * another battle is selected.
 */
#include "modes/guard/GuardBattleWindow1.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/features/NewFeatureOpenManager.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/items/ItemConfig.h"
#include "config/modes/GuardBattleConfig.h"
#include "config/texts/TextConfig.h"
#include "modes/chapters/FighterBriefSlot.h"
#include "modes/chapters/SwipeResultWindow.h"
#include "modes/guard/scenery/Beacon.h"
#include "platform/base/Format.h"
#include "platform/scene/Time.h"
#include "platform/ui/OpaqueBackground.h"
#include "player/LordInfo.h"
#include "player/Requirements.h"
#include "player/UserInfo.h"
#include "player/lineup/ZhenRongView.h"

static constexpr int SwipeTicketItemId = 311;
static constexpr Color NoneLeftColor = Color::Bytes(255, 128, 104);

// --- One guard battle, drawn as a beacon tower

glm::vec2 GuardItem::PeakPosition() const {
    // Depends on nothing but the seed and the mountain's size, so that GuardSection::Show, Paint
    // and Draw get the same point. The peak lies at 92.5% of the height and, for random values
    // from 0 to 1, at most 3% of the width off the centre: for a mountain of 420 x 190, up to 12.6
    // to the side and 175.75 up.
    return {0.06f * (Ink::SeededRandom(seed, 0) - 0.5f) * mountainSize.x, mountainSize.y * 0.925f};
}

void GuardItem::SetData(int listNumber, const GuardBattleLogicManager::Info& info) {
    id = listNumber;
    gameObject->name = "GuardItem" + std::to_string(listNumber);
    m_info = info;
    nameLb->text = info->battleConfig->name;
    statusLb->text = info->IsLock()       ? Format(TextManger::GuardLock, info->battleConfig->lvRequire)
                     : info->IsComplete() ? TextManger::GuardComplete
                                          : "";
    // The longer text of a locked battle gets a background.
    statusLb->gameObject->Parent()->Get<Sprite>()->enabled = info->IsLock();
    // The green is seen on completed battles alone, as the text is empty for those that can be
    // fought.
    statusLb->color = info->IsLock() ? Color::Bytes(255, 176, 160) : Color::Bytes(122, 206, 150);
    // Needs m_info as well as the size, seed and scale, which GuardSection::Show sets before it
    // calls SetData.
    Paint();
}

void GuardItem::ShowSelected(bool isSelected) {
    // Scales the board that holds the label, so that both grow together. A locked or completed
    // battle grows too when selected, but doesn't glow.
    nameLb->gameObject->Parent()->localScale = glm::vec3(isSelected ? 1.3f : 1);
    selectionGlow->enabled = isSelected && CanFightHere();
}

// Builds the mesh of the mountain and its wall, lit by the fire if the beacon burns.
void GuardItem::Paint() {
    m_victoryFlag.text = "主";
    m_victoryFlag.size = {50, 74};
    const Mesh mountain = Land::PaintMountain(mountainSize, seed, m_info->IsLock() ? 0.1f : 0.8f, true);
    constexpr Color PeakBackground = Color::Bytes(60, 47, 68), FootBackground = Color::Bytes(100, 72, 84);
    // The silhouette comes first in the mesh, so that the mountain is painted over it.
    m_mesh = Land::PaintSilhouette(mountain, mountainSize, PeakBackground, FootBackground);
    m_mesh.Add(mountain);
    const glm::vec2 firePosition = PeakPosition() + glm::vec2(0, 90 * scale);
    // Tints the points near the fire; the condition skips the loop if the beacon doesn't burn. The
    // light falls off linearly to nothing at 520 units: a point 260 units away has brightness 0.5
    // and takes 25% of the fire's colour. Each point keeps its alpha, so that transparent parts
    // stay transparent.
    for (size_t i = 0; CanFightHere() && i < m_mesh.points.size(); ++i) {
        const float brightness = std::clamp(1 - glm::length(firePosition - m_mesh.points[i]) / 520, 0.0f, 1.0f);
        Color& color = m_mesh.colors[i];
        color = Color::Mix(color, Color::Bytes(224, 108, 58).WithAlpha(color.a), brightness * 0.5f);
    }
    // Added after the loop, since the wall gets its own lighting from the last argument and would
    // otherwise be tinted twice.
    m_mesh.Add(Beacon::PaintRidgeWall(mountain, mountainSize, CanFightHere() ? 0.8f : 0.1f));
}

void GuardItem::Draw(Painter& painter) {
    if (!m_info) return;
    // Drawn before the mountain, so that the glow lies behind it.
    if (CanFightHere())
        Ink::DrawLight(painter, {20, 150 * scale}, glm::vec2(380, 240) * scale, Color::Bytes(226, 84, 44));
    // The widget's origin is the peak, where the tower stands, while the mesh starts at the middle
    // of the mountain's foot. The shift brings the two together, and the mist at the foot uses the
    // same coordinates.
    painter.Push(-PeakPosition());
    painter.Draw(m_mesh);
    painter.Ellipse({0, 4}, {mountainSize.x * 0.6f, 40}, Color::Bytes(86, 72, 90, 220), Color::Bytes(86, 72, 90, 0));
    painter.Pop();
    painter.Push({0, 0}, 0, glm::vec2(scale), m_info->IsLock() ? 0.8f : 1);
    if (m_info->IsComplete()) {
        painter.Push({24, 92});
        m_victoryFlag.Draw(painter);
        painter.Pop();
    }
    // The seed shifts the time, so that the fires of towers with different seeds don't flicker in
    // step.
    Beacon::Draw(painter, CanFightHere(), Time::IdleAnimationTime() + static_cast<float>(seed));
    painter.Pop();
}

// --- Background and parapet

namespace {

// A clear night sky above the mist.
class GuardSky : public OpaqueBackground {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override {
        // Built once and reused in each frame; the stars are computed anew because they twinkle.
        static const Mesh sky = Ink::FullScreenGradient({{360, Color::Bytes(24, 26, 46)},
                                                         {60, Color::Bytes(70, 54, 74)},
                                                         {-60, Color::Bytes(104, 74, 86)},
                                                         {-360, Color::Bytes(62, 50, 62)}});
        painter.Draw(sky);
        for (int i = 0; i < 100; ++i) {
            // The first 70 stars fill the area of a 16:9 screen, with x from -640 to 640 and y
            // from 110 to 360. The next 20 are moved outwards to between 640 and 1280 from the
            // centre. The last 10 are moved outwards too, then halved to between 320 and 640, and
            // raised to y from 360 to 610 for taller screens.
            glm::vec2 position(1280 * Ink::SeededRandom(71, i) - 640, 360 - 250 * Ink::SeededRandom(72, i));
            if (i >= 70) position.x += std::copysign(640, position.x);  // beyond a 16:9 screen
            if (i >= 90) position = {position.x / 2, position.y + 250};
            if (std::abs(position.x) > Screen::HalfSize().x || position.y > Screen::HalfSize().y) continue;
            // Swings between 0.4 and 1. Speed and phase depend on the index, so that the stars
            // don't twinkle together.
            const float brightness = 0.7f + 0.3f * std::sin(Time::IdleAnimationTime() * (1 + Ink::SeededRandom(74, i)) +
                                                            static_cast<float>(i));
            painter.Ellipse(position, glm::vec2(0.8f + 1.1f * Ink::SeededRandom(73, i)),
                            Color::Bytes(255, 246, 224, 200).Faded(brightness), Color::Bytes(255, 246, 224, 90));
        }
    }
};

// The enemy's torches in the distance, and the player's wall in the foreground.
class GuardParapet : public Widget {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override {
        // Runs from the far right towards the parapet. The torches advance through these points in
        // order.
        static const std::vector<glm::vec2> roadPoints = Ink::Curve(std::array<glm::vec2, 8>{
            {{860, -60}, {540, -110}, {420, -102}, {320, -126}, {360, -160}, {260, -180}, {140, -168}, {100, -150}}});
        static const Mesh wall = PaintParapet();
        for (int i = 0; i < 240; ++i) {
            // The fractional part wraps from 1 to 0, so that a torch that reaches the end of the
            // road starts again. One pass takes 250 units of animation time, and the random start
            // spreads the torches along the road.
            const float sparkProgress = Ink::SeededRandom(81, i) + Time::IdleAnimationTime() * 0.004f,
                        part = sparkProgress - std::floor(sparkProgress);
            const glm::vec2 offset(44 * (Ink::SeededRandom(82, i) - 0.5f), 20 * (Ink::SeededRandom(83, i) - 0.5f));
            // Part is below 1, so the index stays within the points. There is no interpolation: a
            // torch moves from one point to the next, and its fixed offset gives the column its
            // width.
            const glm::vec2 position =
                roadPoints[static_cast<size_t>(part * static_cast<float>(roadPoints.size() - 1))] + offset;
            // The random share of the radius doubles along the road, from a factor of 0.6 to 1.2,
            // as the torches come closer. Opacity is full up to 11/12 of the way and then falls to
            // 0, which hides the jump back to the start; that lies at x 860, beyond the edge of a
            // 16:9 screen.
            const float radius = 1.2f + 1.5f * Ink::SeededRandom(84, i) * (0.6f + part * 0.6f),
                        opacity = std::min(1.0f, (1 - part) * 12);
            painter.Ellipse(position, glm::vec2(radius * 5), Color::Bytes(255, 130, 50, 110).Faded(opacity),
                            Color::Bytes(255, 130, 50, 0));
            painter.Ellipse(position, glm::vec2(radius), Color::Bytes(255, 236, 176).Faded(opacity),
                            Color::Bytes(255, 190, 100).Faded(opacity));
        }
        // Drawn after the torches, so that the stone covers those behind it.
        painter.Draw(wall);
    }

private:
    static Mesh PaintParapet() {
        constexpr float ParapetTopY = -206;
        const Color litStone = Color::Bytes(236, 170, 122), stone = Color::Bytes(86, 70, 80),
                    darkStone = Color::Bytes(40, 35, 44);
        const Color jointColor = Color::Bytes(24, 22, 30, 80);
        Mesh wall;
        // Adds a rectangle from y low up to y high, shaded from one colour to the other. Blocks
        // added later lie over earlier ones, so the order of the calls below matters.
        const auto addBlock = [&](float x, float width, float high, float low, Color above, Color below) {
            wall.Add(Ink::Gradient({{x, high}, {x + width, high}, {x + width, low}, {x, low}}, above, below, 0.6f));
        };
        addBlock(-850, 1700, ParapetTopY, -370, stone, darkStone);
        // Continues the wall in plain dark stone below the edge of a 16:9 screen, for taller ones.
        addBlock(-850, 1700, -370, -490, darkStone, darkStone);
        for (int i = -2; i < 11; ++i) {
            // A merlon of 104 and a gap of 53 make the step of 157.
            const float x = -696 + 157 * static_cast<float>(i);
            // Light is strongest near the middle of the screen and fades to the sides, but not
            // below 0.15. Example: i = 4 gives x = -68 and a brightness of about 0.92; i = 0 gives
            // x = -696, where 0.02 is raised to 0.15.
            const float brightness = std::clamp(1 - std::abs(x + 10) / 700, 0.15f, 1.0f);
            const Color edge = Color::Mix(stone, litStone, brightness),
                        dim = Color::Mix(stone, litStone, brightness * 0.75f);
            // Reaches 2 units into the wall below, and the lit edge above reaches 1 unit into this
            // block, so that no seam shows between them.
            addBlock(x, 104, ParapetTopY + 34, ParapetTopY - 2,
                     Color::Mix(stone, Color::Bytes(134, 92, 86), brightness), stone);
            addBlock(x, 104, ParapetTopY + 41, ParapetTopY + 33, edge, dim);
            addBlock(x + 104, 53, ParapetTopY, ParapetTopY - 7, edge, dim);
            wall.Add(Ink::Line({{x, ParapetTopY + 32}, {x, ParapetTopY}}, 2, jointColor.WithAlpha(0.6f)));
            wall.Add(Ink::Line({{x + 104, ParapetTopY + 40}, {x + 104, ParapetTopY}}, 3, jointColor.WithAlpha(0.75f)));
        }
        for (int row = 0; row < 9; ++row) {
            const float y = ParapetTopY - 10 - 34 * static_cast<float>(row);
            wall.Add(Ink::Line({{-850, y}, {850, y}}, 1.6f, jointColor));
            for (int i = -3; i < 17; ++i) {
                // Odd rows are shifted by 46, about half a stone, so that the joints of
                // neighbouring rows don't line up. The random part makes the stones differ in
                // width by a few units.
                const float x =
                    (row % 2 ? 46.0f : 0.0f) + 96 * static_cast<float>(i) + 10 * Ink::SeededRandom(91 + row, i) - 640;
                wall.Add(Ink::Line({{x, y}, {x, y - 34}}, 1.6f, jointColor));
            }
        }
        return wall;
    }
};

}  // namespace

// Only battles that were won in a fight can be swept.
static bool WasEverWon(const BattleConfig& battle) {
    return UserInfo::GetBattleRecordInfo(battle.typeID) != nullptr;
}

static void ShowNoGuardPass() {
    // Without a config for the pass there is no name to show, so no tip appears.
    if (const auto* pass = ConfigManager::itemData.GetConfigByID(GuardBattleLogicManager::GuardPassItemId))
        SimpleTip::ShowTip(Format(TextManger::NotEnoughConfigItem, pass->name));
}

// --- The window with all guard battles

void GuardBattleWindow1::Init() {
    SetRule(TextConfigType::GuardBattleRule);
    const auto showItemName = [](Label& label, Sprite& icon, int typeId) {
        const ItemConfig* item = ConfigManager::itemData.GetConfigByID(typeId);
        // Replaces the sample text of the template. An unknown item leaves just the colon.
        label.text = (item ? item->name : "") + ":";
        icon.name = IconData::GetItemIcon(typeId);
    };
    showItemName(*guardPassItemNameLb, *guardTicketIcon, GuardBattleLogicManager::GuardPassItemId);
    showItemName(*swipeTicketNameLb, *swipeTicketIcon, SwipeTicketItemId);
    OnClick(confirmBtn, {this, &GuardBattleWindow1::OnConfirmBtn});
    OnClick(swipeBtn, {this, &GuardBattleWindow1::OnSwipeBtn});
    FullScreenWindow::Init();
}

// Requests the list of guard battles. The window opens when the reply arrives.
void GuardBattleWindow1::Show() {
    if (!NewFeatureOpenManager::CheckFeatureOpen(FeatureType::GuardBattle)) return;
    curInfo = nullptr;
    RequestData();
}

void GuardBattleWindow1::RequestData() {
    UserInfo::guardBattleManager->UpdateInfo(UntilHidden(&GuardBattleWindow1::OnBattlesLoaded));
}

void GuardBattleWindow1::OnBattlesLoaded() {
    // Must be read before the window is shown. If it was open already, this is a refresh, which
    // must neither move the player's scroll position nor notify the guides again.
    const bool isOpening = !IsShown();
    FullScreenWindow::Show();
    if (!isOpening) return;
    const auto& battles = UserInfo::guardBattleManager->itemInfoList;
    // Compares pointers, so the battle is found only if curInfo is an entry of the current list,
    // as it is after UpdateDisplay has selected one. Without a match the index is the size of the
    // list.
    itemList->ScrollTo(static_cast<int>(std::ranges::find(battles, curInfo) - battles.begin()));
    NotifyGuides();
}

void GuardBattleWindow1::Hide() {
    curInfo = nullptr;
    FullScreenWindow::Hide();
}

void GuardBattleWindow1::UpdateDisplay() {
    const auto& battles = UserInfo::guardBattleManager->itemInfoList;
    // Replaces the template's width, which is based on the minimum screen size, so that five
    // sections fill a screen of any width: 256 each at a width of 1280.
    itemList->cellSize.x = Screen::Size().x / GuardSection::VisibleSectionCount;
    itemList->Show(battles, [this](GuardSection& section, const GuardBattleLogicManager::Info& info, int index) {
        section.Show(info, index);
        // The handler holds its own copy of the pointer. It is set on each update, because a
        // section may now show another battle.
        OnClick(section.guardItem->gameObject, {this, [this, info] { SelectBattle(info); }});
    });
    const auto showCount = [](Label& label, int typeId) {
        const int count = UserInfo::GetItemNum(typeId);
        label.text = std::to_string(count);
        label.color = count > 0 ? Theme::TextOnDark : NoneLeftColor;
    };
    showCount(*guardTicketCntLb, GuardBattleLogicManager::GuardPassItemId);
    showCount(*swipeTicketCntLb, SwipeTicketItemId);
    // Order of preference: the battle selected so far, one that can be fought now, any other.
    const auto selectionPriority = [this](const GuardBattleLogicManager::Info& info) {
        // Compares the configs instead of the info objects, so that the selection survives a reply
        // that brings new objects for the same battles.
        if (curInfo && info->config == curInfo->config) return 0;
        return info->curStatus() == GuardBattleStatus::CanFight ? 1 : 2;
    };
    // Among equal priorities the first wins, which is the easiest, as the list is sorted that way.
    // Example: for complete, can fight, can fight, locked and no selection, the priorities are 2,
    // 1, 1, 2 and the second battle is chosen. An empty list selects nothing.
    const auto first = std::ranges::min_element(battles, {}, selectionPriority);
    if (first != battles.end()) SelectBattle(*first);
}

// Needs an info with both configs, which ApplyBattles ensures for the list. The sections must show
// the current list already, since the highlighted one is found by comparing pointers.
void GuardBattleWindow1::SelectBattle(const GuardBattleLogicManager::Info& info) {
    curInfo = info;
    for (int i = 0; i < itemList->Count(); ++i) {
        GuardItem& guardItem = *itemList->Row(i)->guardItem;
        guardItem.ShowSelected(guardItem.info() == curInfo);
    }
    const GuardBattleConfig& guard = *curInfo->config;
    const BattleConfig& battle = *curInfo->battleConfig;
    // The config has the word "null" where there is no description.
    descLb->text = guard.desc == "null" ? "" : guard.desc;
    awardList->Show(guard.awardIdList,
                    [](BattleAwardItem& item, int id) { item.Show(ConfigManager::itemData.GetConfigByID(id)); });

    const bool canFight = curInfo->curStatus() == GuardBattleStatus::CanFight;
    confirmBtn->SetActive(canFight);
    confirmBtn->name = "guardConfirmBtn" + std::to_string(guard.typeId);  // the tutorial finds the button by this name
    // The button is hidden if the battle can't be swept at all or not now. It stays visible but
    // not ready if the player has yet to win the battle or reach the level.
    swipeBtn->SetActive(canFight && battle.CanSaoDang);
    swipeBtn->Get<Button>()->SetReady(WasEverWon(battle) && UserInfo::lordInfo->level >= battle.saoDangLvRequire);
    swipeCost->gameObject->SetActive(battle.SaoDangCostItem.has_value());
    if (battle.SaoDangCostItem)
        swipeCost->Show(IconData::GetItemIcon(battle.SaoDangCostItem->typeID), battle.SaoDangCostItem->num);
}

void GuardBattleWindow1::OnConfirmBtn() {
    // Nothing is selected while the list is empty.
    if (!curInfo) return;
    if (UserInfo::guardBattleManager->HasGuardPass(*curInfo)) {
        // The lineup has to be loaded before its view opens, so the rest follows in
        // OnLineupLoaded.
        UserInfo::guardBattleManager->PrepareBattle(*curInfo, UntilHidden(&GuardBattleWindow1::OnLineupLoaded));
    } else {
        ShowNoGuardPass();
    }
}

void GuardBattleWindow1::OnLineupLoaded() {
    // Copies the selection, because curInfo may change or be cleared by Hide before the player
    // confirms the lineup.
    const auto start = [info = curInfo] { UserInfo::guardBattleManager->StartBattle(info); };
    MainCityManager::Open<ZhenRongView>(UserInfo::pveZhenRong, Handler<>{this, start}, nullptr, false);
}

void GuardBattleWindow1::OnSwipeBtn() {
    if (!curInfo) return;
    // Counts the actual item, unlike HasGuardPass, whose exception for a lost reply applies to
    // starting a fight.
    const bool hasPass = UserInfo::GetItemNum(GuardBattleLogicManager::GuardPassItemId) > 0;
    SwipeResultWindow::SweepOnce(curInfo->battleConfig,
                                 Requirements()
                                     .Rule(WasEverWon(*curInfo->battleConfig), "亲自守住这座城池后，才能扫荡")
                                     .Purchase(hasPass, &ShowNoGuardPass),
                                 UntilHidden(&GuardBattleWindow1::OnSwipeEnd));
}

void GuardBattleWindow1::OnSwipeEnd() {
    // Passes on the swept battle as it is now, so that SelectNextBattle can tell whether the
    // player has chosen another while the reply was on its way.
    UserInfo::guardBattleManager->UpdateInfo(UntilHidden(&GuardBattleWindow1::SelectNextBattle, curInfo));
}

// Keeps a battle that the player has selected since the sweep.
void GuardBattleWindow1::SelectNextBattle(const GuardBattleLogicManager::Info& sweptBattle) {
    // Otherwise UpdateDisplay would give the swept battle priority 0 and keep it selected. With
    // null it prefers one that can be fought.
    if (curInfo == sweptBattle) curInfo = nullptr;
    UpdateDisplay();
}

// --- Widget templates of this window

namespace {

struct SectionLayout {
    glm::vec2 mountainBase;  // bottom centre of the mountain, relative to the centre of its section
    glm::vec2 mountainSize;
    int seed;
    float scale;
    int depth;  // drawing order; higher values are in front
};
// One entry for each section of the wall. From the sixth section on, the last two entries alternate.
constexpr SectionLayout SectionLayouts[] = {{{48, -110}, {420, 190}, 3, 0.9f, 0},
                                            {{20, -92}, {400, 224}, 11, 0.95f, 1},
                                            {{28, -176}, {560, 252}, 23, 1.3f, 4},
                                            {{50, -90}, {420, 262}, 7, 1, 2},
                                            {{8, -92}, {380, 318}, 19, 1.05f, 3}};

// Other methods rely on this nesting. GuardSection::Show moves the parent of the GuardItem,
// ShowSelected scales the parent of nameLb, and SetData switches the sprite on the parent of
// statusLb. A further container between them would break these.
const Template<GuardSection> guardSection("Prefabs/UI/GuardItem", [](GuardSection& section, Layout& ui) {
    ui.Size(Screen::MinSize.x / GuardSection::VisibleSectionCount, Screen::Full);
    ui.At(0, 0, [&] {
        ui.Add<GuardItem>(190, 150, [&] {
            auto* item = section.guardItem = ui.Here()->Get<GuardItem>();
            ui.At(0, -26, [&] {
                ui.Lacquer({.height = 36, .padding = 10, .crossAlign = Align::Middle}, [&] {
                    GameObject* nameBoard = ui.Here();
                    item->nameLb = ui.Text("汜水关城防", 20, Color::Bytes(250, 226, 168));
                    item->selectionGlow = ui.Glow(nameBoard);
                    item->selectionGlow->glowWidth = 14;
                });
            });
            ui.At(0, -74, [&] {
                ui.Background(Skin::Note, {.padding = 8, .crossAlign = Align::Middle}, [&] {
                    item->statusLb = ui.Paragraph(18, 174, 48);
                    item->statusLb->alignment = Label::Alignment::Middle;
                });
            });
        });
    });
});

// Places everything below y = -206, the top of the wall, so that the texts stand on stone. Init
// and UpdateDisplay fill in the item names, icons and counts.
void BuildParapetWidgets(GuardBattleWindow1& window, Layout& ui) {
    ui.At(-280, -240, [&] { ui.Row({.width = 640}, [&] { window.descLb = ui.Label(24, 640, Theme::TextOnDark); }); });
    ui.At(-402, -302, [&] {
        window.awardList =
            Repeater<BattleAwardItem>::Make(ui, "Prefabs/UI/BattleAwardItem", {.width = 396, .height = 62, .gap = 12});
    });
    // Takes the window's pointers by reference, since it assigns the new widgets to them.
    const auto addItemCount = [&](float x, Sprite*& icon, Label*& name, Label*& count) {
        ui.At(x, -240, [&] {
            ui.Row({.gap = 8}, [&] {
                icon = ui.Sprite(30, 30);
                name = ui.Text("扫荡卷:", 20, Theme::TextOnDark);
                count = ui.Text("", 26, Theme::TextOnDark);
            });
        });
    };
    addItemCount(190, window.swipeTicketIcon, window.swipeTicketNameLb, window.swipeTicketCntLb);
    addItemCount(456, window.guardTicketIcon, window.guardPassItemNameLb, window.guardTicketCntLb);
    ui.At(188, -302, [&] { window.swipeBtn = ui.Button("", 184, 72, Style::Plain); });
    window.swipeBtn->name = "guardSwipeBtn";
    ui.InFrontOf(window.swipeBtn, -42, 0, [&] { ui.Text("扫荡", 28); });
    ui.InFrontOf(window.swipeBtn, 46, 0, [&] {
        ui.Column({.gap = 4}, [&] {
            window.swipeCost = ui.Amount(24, 20);
            // The second price is fixed: a sweep also takes one guard pass, besides the battle's
            // own cost in swipeCost.
            ui.Amount(24, 20)->Show(IconData::GetItemIcon(GuardBattleLogicManager::GuardPassItemId), 1);
        });
    });
    ui.At(456, -302, [&] { window.confirmBtn = ui.Button("守 城", 304, 72); });
}

}  // namespace

void GuardSection::Show(const GuardBattleLogicManager::Info& info, int index) {
    constexpr int Count = std::size(SectionLayouts);
    // Example with 5 entries: index 5 gives 3 + 0, index 6 gives 3 + 1, and index 7 gives entry 3
    // again.
    const SectionLayout& layout = SectionLayouts[index < Count ? index : Count - 2 + (index - Count) % 2];
    guardItem->mountainSize = layout.mountainSize;
    // Size and seed must be set before PeakPosition is called below. Adding the index gives
    // repeated layouts other mountains: entry 3 has seed 7, but 12 at index 5 and 14 at index 7.
    guardItem->seed = layout.seed + (index < Count ? 0 : index);
    guardItem->scale = layout.scale;
    const glm::vec2 peakPosition =
        glm::vec2(index < Count ? layout.mountainBase.x : 0, layout.mountainBase.y) + guardItem->PeakPosition();
    // Puts the widget's origin on the peak, as GuardItem::Draw expects. For index 0 that is y =
    // -110 + 0.925 * 190 = 65.75.
    guardItem->gameObject->Parent()->localPosition = {peakPosition.x, peakPosition.y, 0};
    gameObject->Get<Widget>()->depth = layout.depth;
    guardItem->SetData(index + 1, info);
}

static const Template<GuardBattleWindow1> guardBattleWindow(
    "Prefabs/UI/GuardBattleWindow1", [](GuardBattleWindow1& window, Layout& ui) {
        ui.FullScreen(window, [&] {
            // The order sets the layers: the sky at the back, then the mountains, whose feet the
            // parapet hides, and the texts and buttons in front.
            ui.Add<GuardSky>(Screen::Full, Screen::Full);
            ui.Scroll({.width = Screen::Full, .height = Screen::Full}, [&] {
                  window.itemList = Repeater<GuardSection>::Make(ui, "Prefabs/UI/GuardItem", {.gap = 0});
              })->isHorizontal = true;
            ui.Add<GuardParapet>(Screen::Full, Screen::Full);
            BuildParapetWidgets(window, ui);
            ui.Pin(
                Align::Start, Align::Start,
                [&] {
                    ui.Row({.gap = 16}, [&] {
                        ui.Text("守城", 62, Theme::TextOnDark);
                        window.GeneralRuleBtn = ui.Button("?", 40, 40, Style::Plain);
                    });
                },
                36);
            ui.CornerButtons(window.closeBtn);
        });
    });
