#include "modes/survival/SurviveStageView.h"

#include "app/texts/TextManger.h"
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

bool SurviveLevelView::IsFighting() const {
    return info.curStatus == SurviveStatus::Fighting && UserInfo::surviveManager->curStatus == RunStatus::InProgress;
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
    fightBtn->SetActive(IsFighting() || hasReward);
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

void SurviveStageView::Show(const SurviveStageInfo& stage) {
    const bool isOver = UserInfo::surviveManager->curStatus == RunStatus::Complete;
    const bool isDone = isOver || stage.curStatus == SurviveStatus::Complete;
    const bool isCurrent = !isDone && stage.curStatus == SurviveStatus::Fighting;
    titleLb->text = stage.config ? stage.config->title : "";
    titleLb->state = isCurrent ? IslandTitle::Here : isDone ? IslandTitle::Past : IslandTitle::Ahead;
    statusLb->gameObject->Parent()->SetActive(isDone);
    lockSp->SetActive(!isDone && !isCurrent);
    Get<Widget>()->depth = stage.index;  // drawn above the mountains of the previous island
    painting->seed = 5 + stage.id;
    painting->isReached = isDone || isCurrent;
    painting->travelled = isDone ? 1.01f : 0;
    cart->gameObject->SetActive(false);
    ShowRows(levelViews, stage.levelList, &SurviveLevelView::Show);
    for (size_t i = 0; i < levelViews.size(); ++i) {
        if (!isCurrent || !levelViews[i]->IsActive() || !levelViews[i]->IsFighting()) continue;
        const float part = Places[i] - BehindHim;
        cart->gameObject->SetActive(true);
        cart->place = {(part - 0.5f) * Width, IslandPainting::RoadAt(part) + 56};
        painting->travelled = part;
    }
}

// --- Widget templates of an island and its levels

static SurviveLevelView* BuildLevel(Layout& ui, float part) {
    SurviveLevelView* level = nullptr;
    ui.At((part - 0.5f) * SurviveStageView::Width, IslandPainting::RoadAt(part), [&] {
        ui.Stack(130, 130, [&] {
            level = ui.Here()->Add<SurviveLevelView>();
            level->sun = ui.At(0, 62, [&] { ui.Sprite(196, 196, Skin::Sun)->color = Color::Bytes(240, 132, 88); });
            ui.At(0, 44, [&] {
                level->treasure = ui.Add<WaysideChest>(44.0f, 35.0f);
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

static const Template<SurviveStageView> stageView("Prefabs/UI/SurviveStageView", [](SurviveStageView& view,
                                                                                    Layout& ui) {
    constexpr float Height = ScrollOfSilk::Top - ScrollOfSilk::Bottom,
                    Middle = (ScrollOfSilk::Top + ScrollOfSilk::Bottom) / 2;
    ui.Size(SurviveStageView::Width, Height);
    ui.At(0, -Middle, [&] {
        ui.Stack(SurviveStageView::Width, Height, [&] {
            ui.At(0, 0, [&] { view.painting = ui.Add<IslandPainting>(SurviveStageView::Width, Height); });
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
