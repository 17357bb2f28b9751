#include "modes/survival/SurviveStageView.h"

#include <algorithm>
#include <optional>

#include "app/texts/TextManger.h"
#include "app/ui/RewardChest.h"
#include "city/MainCityManager.h"
#include "config/modes/SurviveStageConfig.h"
#include "modes/survival/SurviveBattleWindow.h"
#include "modes/survival/SurviveLogicManager.h"
#include "modes/survival/Wayside.h"
#include "player/UserInfo.h"

static constexpr float Places[] = {0.49f, 0.72f, 0.92f};  // positions of the levels along the road, 0 to 1
static constexpr float BehindHim = 0.29f;  // distance from the carriage to the next enemy, as a fraction of the road

using RunStatus = SurviveLogicManager::Status;

// --- One level

void SurviveLevelView::OnCreate() {
    for (GameObject* part :
         {standing->gameObject, waiting->gameObject, fallen->gameObject, fightBtn, treasure->gameObject})
        OnClick(part, {this, &SurviveLevelView::OnTap});
}

void SurviveLevelView::OnTap(GameObject*) {
    if (auto* window = MainCityManager::Window<SurviveBattleWindow>()) window->ChooseOnLevel(info);
}

static bool IsFighting(const SurviveLevelInfo& level) {
    return level.curStatus == SurviveStatus::Fighting && UserInfo::surviveManager->curStatus == RunStatus::InProgress;
}

void SurviveLevelView::Show(const SurviveLevelInfo& level) {
    info = level;
    const SurviveLogicManager& run = *UserInfo::surviveManager;
    const bool isCurrent = level.curStatus == SurviveStatus::Fighting, hasReward = isCurrent && run.anyExtraReward;
    const bool isWon = level.curStatus == SurviveStatus::Complete || run.curStatus == RunStatus::Complete || hasReward;
    const bool isNext = isCurrent && !isWon;
    standing->gameObject->SetActive(isNext);
    waiting->gameObject->SetActive(!isNext && !isWon);
    fallen->gameObject->SetActive(isWon);
    sun->SetActive(isNext);
    fightBtn->SetActive(IsFighting(level) || hasReward);
    fightBtn->Get<Button>()->SetText(hasReward ? "领 取" : "挑 战");
    failedLb->gameObject->Parent()->SetActive(isNext && run.curStatus == RunStatus::Fail);
    treasure->isOpen = isWon && !hasReward;
    treasure->gameObject->SetActive(hasReward || (isWon && level.anyTreasure));
    if (hasReward)
        treasureTween->Restart();
    else
        treasureTween->Reset();
    gameObject->SetActive(true);
}

// --- One island

static IslandTitle::State StateOf(const SurviveStageInfo& stage) {
    const bool isOver = UserInfo::surviveManager->curStatus == RunStatus::Complete;
    if (isOver || stage.curStatus == SurviveStatus::Complete) return IslandTitle::Past;
    return stage.curStatus == SurviveStatus::Fighting ? IslandTitle::Here : IslandTitle::Ahead;
}

// The carriage's position on the island's road, from 0 to 1; nullopt if it isn't on this island.
static std::optional<float> CartOn(const SurviveStageInfo& stage) {
    if (StateOf(stage) != IslandTitle::Here) return {};
    const auto level = std::ranges::find_if(stage.levelList, IsFighting);
    const auto index = static_cast<size_t>(level - stage.levelList.begin());
    if (index >= std::min(stage.levelList.size(), std::size(Places))) return {};
    return Places[index] - BehindHim;
}

void SurviveStageView::ShowGround(IslandPainting& ground, const SurviveStageInfo& stage) {
    ground.depth = stage.index;  // drawn above the mountains of the previous island
    ground.seed = 5 + stage.id;
    ground.isReached = StateOf(stage) != IslandTitle::Ahead;
    ground.travelled = StateOf(stage) == IslandTitle::Past ? 1.01f : CartOn(stage).value_or(0);
}

void SurviveStageView::Show(const SurviveStageInfo& stage) {
    titleLb->text = stage.config ? stage.config->title : "";
    titleLb->state = StateOf(stage);
    statusLb->gameObject->Parent()->SetActive(titleLb->state == IslandTitle::Past);
    lockSp->SetActive(titleLb->state == IslandTitle::Ahead);
    ShowRows(levelViews, stage.levelList, &SurviveLevelView::Show);
    const std::optional<float> part = CartOn(stage);
    cart->gameObject->SetActive(part.has_value());
    if (part) cart->place = {(*part - 0.5f) * Width, IslandPainting::RoadAt(*part) + 56};
}

// --- Widget templates of an island and its levels

static SurviveLevelView* BuildLevel(Layout& ui, float part) {
    SurviveLevelView* level = nullptr;
    ui.At((part - 0.5f) * SurviveStageView::Width, IslandPainting::RoadAt(part), [&] {
        ui.Stack(130, 130, [&] {
            level = ui.Here()->Add<SurviveLevelView>();
            level->sun = ui.At(0, 62, [&] { ui.Sprite(196, 196, Skin::Sun)->color = Color::Bytes(240, 132, 88); });
            ui.At(0, 44, [&] {
                level->treasure = ui.Add<RewardChest>(44.0f, 35.0f);
                level->treasureTween = ui.Here()->Add<TweenScale>();
            });
            const auto piece = [&](float size, float height) {
                PieceWidget* made = nullptr;
                ui.At(0, height, [&] { made = ui.Piece(size, "hero205"); });
                made->text = "曹";
                made->wood = Ink::Wood::Lacquer;
                made->facesLeft = true;
                return made;
            };
            level->standing = piece(118, 50);
            level->waiting = piece(60, 24);
            level->waiting->SetAlpha(0.55f);
            level->fallen = piece(56, 4);
            level->fallen->isFlat = true;
            ui.At(0, -62, [&] { level->fightBtn = ui.Button("挑 战", 128, 50); });
            level->fightBtn->name = "SurviveFightBtn";
            ui.At(0, -68, [&] {
                ui.Ground(Skin::Note, {.padding = 10},
                          [&] { level->failedLb = ui.Text(TextManger::SurviveFail, 22, Theme::OnDark); });
            });
        });
    });
    level->treasureTween->to = glm::vec3(1.25f);
    level->treasureTween->ease = Tween::Ease::Arc;
    level->treasureTween->seconds = 0.8f;
    return level;
}

static const Template<IslandPainting> stageGround("Prefabs/UI/SurviveStageGround", [](IslandPainting&, Layout& ui) {
    ui.Size(SurviveStageView::Width, ScrollOfSilk::Top - ScrollOfSilk::Bottom);
});

static const Template<SurviveStageView> stageView("Prefabs/UI/SurviveStageView", [](SurviveStageView& view,
                                                                                    Layout& ui) {
    constexpr float Height = ScrollOfSilk::Top - ScrollOfSilk::Bottom,
                    Middle = (ScrollOfSilk::Top + ScrollOfSilk::Bottom) / 2;
    ui.Size(SurviveStageView::Width, Height);
    ui.At(0, -Middle, [&] {
        ui.Stack(SurviveStageView::Width, Height, [&] {
            ui.At(-184, 134, [&] { view.titleLb = ui.Add<IslandTitle>(70, 170); });
            ui.At(-184, 50, [&] {
                ui.Ground(Skin::Card, {.padding = 6}, [&] { view.statusLb = ui.Text("已通关", 20, Ink::Red); });
            });
            ui.At(-184, 50, [&] { view.lockSp = ui.Sprite(30, 30, Skin::Lock)->gameObject; });
            view.levelViews = {BuildLevel(ui, Places[0]), BuildLevel(ui, Places[1]), BuildLevel(ui, Places[2])};
            ui.At(0, 0, [&] { view.cart = ui.Add<Carriage>(220, 150); });
        });
    });
});
