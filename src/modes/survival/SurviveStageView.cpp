/*
 * Draws one island of the survival scroll: its landscape, title, levels and carriage. The window
 * passes each island to ShowIsland for the landscape and to Show for the rest; both use the same
 * helpers, so the travelled part of the road agrees with the carriage. What is shown depends on
 * the island's record and on the run in UserInfo, so both must be up to date before drawing. Taps
 * on a level go back to the window, which decides what they do.
 */
#include "modes/survival/SurviveStageView.h"

#include <algorithm>
#include <optional>

#include "app/texts/TextManger.h"
#include "app/ui/RewardChest.h"
#include "city/MainCityManager.h"
#include "config/modes/SurviveStageConfig.h"
#include "modes/survival/SurviveBattleWindow.h"
#include "modes/survival/SurviveLogicManager.h"
#include "modes/survival/scenery/Wayside.h"
#include "player/UserInfo.h"

// The island template calls BuildLevel once for each entry, so a further position needs a further
// call there.
static constexpr float LevelPositions[] = {0.52f, 0.735f, 0.93f};  // positions of the levels along the road, 0 to 1
static constexpr float CarriageDistance =
    0.345f;  // distance from the carriage to the next enemy, as a fraction of the road

using RunStatus = SurviveLogicManager::Status;

// --- One level

void SurviveLevelView::OnCreate() {
    // The icons replace each other as the level changes, so each gets the same handler, and the
    // window sorts out the cases by status.
    for (GameObject* target : {currentEnemyIcon->gameObject, upcomingEnemyIcon->gameObject, beatenEnemyIcon->gameObject,
                               fightBtn, treasure->gameObject})
        OnClick(target, {this, &SurviveLevelView::OnTap});
}

void SurviveLevelView::OnTap() {
    // Passes on the copy from the last Show. Without a window the tap does nothing.
    if (auto* window = MainCityManager::Window<SurviveBattleWindow>()) window->ChooseOnLevel(info);
}

// The level's status alone isn't enough, since the current level stays Fighting after the run is
// won or lost.
static bool IsFighting(const SurviveLevelInfo& level) {
    return level.curStatus == SurviveStatus::Fighting && UserInfo::surviveManager->curStatus == RunStatus::InProgress;
}

void SurviveLevelView::Show(const SurviveLevelInfo& level) {
    info = level;
    const SurviveLogicManager& run = *UserInfo::surviveManager;
    const bool isCurrentLevel = level.curStatus == SurviveStatus::Fighting,
               hasReward = isCurrentLevel && run.anyExtraReward;
    // A waiting reward means that the enemy is already beaten, although the level is still the
    // current one. In a completed run all enemies are beaten.
    const bool isWon = level.curStatus == SurviveStatus::Complete || run.curStatus == RunStatus::Complete || hasReward;
    const bool isNextEnemy = isCurrentLevel && !isWon;
    // Exactly one of the three icons is shown, since isNextEnemy excludes isWon and the upcoming
    // icon needs both to be false.
    currentEnemyIcon->gameObject->SetActive(isNextEnemy);
    upcomingEnemyIcon->gameObject->SetActive(!isNextEnemy && !isWon);
    beatenEnemyIcon->gameObject->SetActive(isWon);
    sunDisc->SetActive(isNextEnemy);
    // After a defeat the button disappears, unless there is a reward to claim.
    fightBtn->SetActive(IsFighting(level) || hasReward);
    fightBtn->Get<Button>()->SetText(hasReward ? "领 取" : "挑 战");
    // Switches the label's parent, so that the note behind the text disappears with it.
    failedLb->gameObject->Parent()->SetActive(isNextEnemy && run.curStatus == RunStatus::Fail);
    // The chest stays closed while its reward can be claimed. Later it is shown open, but only on
    // levels with anyTreasure.
    treasure->isOpen = isWon && !hasReward;
    treasure->gameObject->SetActive(hasReward || (isWon && level.anyTreasure));
    // The same view is shown again after a claim, so the pulse has to be stopped explicitly.
    if (hasReward)
        treasureTween->Restart();
    else
        treasureTween->Reset();
    gameObject->SetActive(true);
}

// --- One island

static IslandTitle::State GetTitleState(const SurviveStageInfo& stage) {
    // The current island keeps the status Fighting when the run is completed, so the run's status
    // is checked first to make it Past too.
    const bool isRunComplete = UserInfo::surviveManager->curStatus == RunStatus::Complete;
    if (isRunComplete || stage.curStatus == SurviveStatus::Complete) return IslandTitle::Past;
    return stage.curStatus == SurviveStatus::Fighting ? IslandTitle::Here : IslandTitle::Ahead;
}

// The carriage's position on the island's road, from 0 to 1; nullopt if it isn't on this island.
static std::optional<float> GetCarriageRoadFraction(const SurviveStageInfo& stage) {
    if (GetTitleState(stage) != IslandTitle::Here) return {};
    // After a defeat no level counts as fighting; the search then ends at the end of the list, and
    // the check below returns nullopt. The same check rejects levels that have no position on the
    // road.
    const auto level = std::ranges::find_if(stage.levelList, IsFighting);
    const auto index = static_cast<size_t>(level - stage.levelList.begin());
    if (index >= std::min(stage.levelList.size(), std::size(LevelPositions))) return {};
    // The carriage stops short of the enemy: for the first level at 0.52 - 0.345 = 0.175, for the
    // third at 0.93 - 0.345 = 0.585.
    return LevelPositions[index] - CarriageDistance;
}

void SurviveStageView::ShowIsland(IslandPainting& island, const SurviveStageInfo& stage) {
    island.depth = stage.index;  // drawn above the mountains of the previous island
    // Depends on the id alone, so an island keeps its seed from one redraw to the next.
    island.seed = 5 + stage.id;
    island.isReached = GetTitleState(stage) != IslandTitle::Ahead;
    // Indices count from 0, so the last of 5 islands has index 4.
    const bool isLast = stage.index + 1 == std::ssize(UserInfo::surviveManager->stageMap);
    // EndWidth is divided by Width because positions on the road are fractions of an island. The
    // longer road fills the space that the window adds behind the last island.
    island.roadEnd = isLast ? 1 + IslandPainting::EndWidth / Width : IslandPainting::RoadOverlap;
    // 1.01 lies just beyond the island's right edge at 1. Without a carriage, as on islands ahead
    // or after a defeat, nothing is marked as travelled.
    island.travelledFraction =
        GetTitleState(stage) == IslandTitle::Past ? 1.01f : GetCarriageRoadFraction(stage).value_or(0);
}

void SurviveStageView::Show(const SurviveStageInfo& stage) {
    titleLb->text = stage.config ? stage.config->title : "";
    titleLb->state = GetTitleState(stage);
    // The "passed" card and the lock share one place; the title's state lets at most one of them
    // appear.
    statusLb->gameObject->Parent()->SetActive(titleLb->state == IslandTitle::Past);
    lockIcon->SetActive(titleLb->state == IslandTitle::Ahead);
    ShowRows(levelViews, stage.levelList, &SurviveLevelView::Show);
    const std::optional<float> roadFraction = GetCarriageRoadFraction(stage);
    carriage->gameObject->SetActive(roadFraction.has_value());
    // Converts the fraction to a position relative to the island's middle: 0.175 gives (0.175 -
    // 0.5) * 480 = -156.
    if (roadFraction)
        carriage->wheelPosition = {(*roadFraction - 0.5f) * Width, IslandPainting::RoadY(*roadFraction) + 56};
}

// --- Widget templates of an island and its levels

static SurviveLevelView* BuildLevel(Layout& ui, float roadFraction) {
    SurviveLevelView* level = nullptr;
    // The three positions give x = 9.6, 112.8 and 206.4, all right of the middle, which leaves the
    // left side to the title and the approaching carriage.
    ui.At((roadFraction - 0.5f) * SurviveStageView::Width, IslandPainting::RoadY(roadFraction), [&] {
        ui.Stack(130, 130, [&] {
            level = ui.Here()->Add<SurviveLevelView>();
            // Added first, so that the sun lies behind the chest and the pieces.
            level->sunDisc = ui.At(0, 62, [&] { ui.Sprite(196, 196, Skin::Sun)->color = Color::Bytes(240, 132, 88); });
            ui.At(0, 44, [&] {
                level->treasure = ui.Add<RewardChest>(44.0f, 35.0f);
                level->treasureTween = ui.Here()->Add<TweenScale>();
            });
            // Makes one piece for each state of the enemy. They differ in size and height, and
            // Show picks the visible one.
            const auto addPiece = [&](float size, float height) {
                PieceWidget* newPiece = nullptr;
                ui.At(0, height, [&] { newPiece = ui.Piece(size, "hero205"); });
                newPiece->text = "曹";
                newPiece->discMaterial = Ink::DiscMaterial::Lacquer;
                newPiece->facesLeft = true;
                return newPiece;
            };
            level->currentEnemyIcon = addPiece(118, 50);
            level->upcomingEnemyIcon = addPiece(60, 24);
            level->upcomingEnemyIcon->SetAlpha(0.55f);
            level->beatenEnemyIcon = addPiece(56, -36);  // beside the road, where the carriage doesn't cover it
            level->beatenEnemyIcon->isFlat = true;
            ui.At(0, -62, [&] { level->fightBtn = ui.Button("挑 战", 128, 50); });
            level->fightBtn->name = "SurviveFightBtn";
            ui.At(0, -68, [&] {
                ui.Background(Skin::Note, {.padding = 10},
                              [&] { level->failedLb = ui.Text(TextManger::SurviveFail, 22, Theme::TextOnDark); });
            });
        });
    });
    // The tween is set up once here; Show merely restarts or resets it.
    level->treasureTween->to = glm::vec3(1.25f);
    level->treasureTween->ease = Tween::Ease::Arc;
    level->treasureTween->seconds = 0.8f;
    return level;
}

// As wide as the island view, so that the two rows stay aligned over the whole scroll.
static const Template<IslandPainting> stageGround("Prefabs/UI/SurviveStageGround", [](IslandPainting&, Layout& ui) {
    ui.Size(SurviveStageView::Width, SilkScroll::Top - SilkScroll::Bottom);
});

static const Template<SurviveStageView> stageView("Prefabs/UI/SurviveStageView", [](SurviveStageView& view,
                                                                                    Layout& ui) {
    constexpr float Height = SilkScroll::Top - SilkScroll::Bottom,
                    ScrollMiddleY = (SilkScroll::Top + SilkScroll::Bottom) / 2;
    ui.Size(SurviveStageView::Width, Height);
    // Moves the origin back to the middle of the screen, as the window does for the landscapes, so
    // that RoadY means the same height in both rows.
    ui.At(0, -ScrollMiddleY, [&] {
        ui.Stack(SurviveStageView::Width, Height, [&] {
            ui.At(-184, 134, [&] { view.titleLb = ui.Add<IslandTitle>(70, 170); });
            ui.At(-184, 50, [&] {
                ui.Background(Skin::Card, {.padding = 6}, [&] { view.statusLb = ui.Text("已通关", 20, Ink::Red); });
            });
            ui.At(-184, 50, [&] { view.lockIcon = ui.Sprite(30, 30, Skin::Lock)->gameObject; });
            // In the order of the road, since the levels of the island are shown in these views in
            // turn.
            view.levelViews = {BuildLevel(ui, LevelPositions[0]), BuildLevel(ui, LevelPositions[1]),
                               BuildLevel(ui, LevelPositions[2])};
            // Added last, so that the carriage is drawn over the levels. Show sets its position on
            // the road.
            ui.At(0, 0, [&] { view.carriage = ui.Add<Carriage>(220, 150); });
        });
    });
});
