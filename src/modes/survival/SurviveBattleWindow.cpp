/*
 * Drives the survival screen: it asks the server for the run, draws it as a row of islands and
 * sends the player's fights, claims, revivals and restarts. What it draws is read from the shared
 * manager in UserInfo, so handlers send a request first and redraw when the reply arrives. A fight
 * is a chain of requests: ChooseOnLevel asks for the enemy's lineup, PrepareFight for the player's
 * own lineup and health, and StartFight sends the final lineup and changes the scene. The
 * templates at the end create the widgets, which must exist before Init fills them.
 */
#include "modes/survival/SurviveBattleWindow.h"

#include <cmath>

#include "app/texts/TextManger.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "city/features/NewFeatureOpenManager.h"
#include "city/shops/ShopView.h"
#include "config/ConfigManager.h"
#include "config/OrEmpty.h"
#include "config/items/ItemConfig.h"
#include "config/modes/SurviveStageConfig.h"
#include "config/parameters/GameConfig.h"
#include "config/texts/TextConfig.h"
#include "game/GameManager.h"
#include "modes/arena/EnemyZhenRongWindow.h"
#include "modes/survival/SurviveLogicManager.h"
#include "modes/survival/SurviveStageView.h"
#include "modes/survival/SurviveZhenRongView.h"
#include "modes/survival/scenery/Wayside.h"
#include "net/ActionGeneralTranslate.h"
#include "net/records/NetZhenRongInfo.h"
#include "platform/base/Format.h"
#include "player/Funds.h"
#include "player/UserInfo.h"

using RunStatus = SurviveLogicManager::Status;

static constexpr int RevivalItemId = SurviveLogicManager::RevivalItemId;

// Dereferences the pointer directly, so the manager must exist before a method that reads the run
// is called.
static SurviveLogicManager& Run() {
    return *UserInfo::surviveManager;
}

// --- Opening the window

void SurviveBattleWindow::Init() {
    SetRule(TextConfigType::SurviveRule);
    revivalItemNameLb->text = OrEmpty(ConfigManager::itemData.GetConfigByID(RevivalItemId)).name + ":";
    revivalItemIcon->name = std::to_string(RevivalItemId);
    zhenRongView->Init();
    OnClick(shopBtn, {this, [] { ShopView::Open(ShopType::SurviveShop); }});
    OnClick(resetBtn, {this, &SurviveBattleWindow::ResetProgress});
    OnClick(revivalBtn, {this, &SurviveBattleWindow::Revival});
    // The enemy view calls this back to go on to the next step of a fight, the player's own
    // lineup.
    enemyZhenRongView->onAction = [this] { PrepareFight(); };
    Hide();
}

// The window becomes visible in OnRunLoaded, after the reply, and not here. If the feature isn't
// open yet, nothing is sent.
void SurviveBattleWindow::Show() {
    if (!NewFeatureOpenManager::CheckFeatureOpen(FeatureType::SurviveBattle)) return;
    Net::Send(ActionType::SurviveBattleInfo, UntilHidden(&SurviveBattleWindow::OnRunLoaded));
}

// Unlike Show, this redraws in place and doesn't scroll to the current island.
void SurviveBattleWindow::RequestData() {
    Net::Send(ActionType::SurviveBattleInfo, UntilHidden(&SurviveBattleWindow::UpdateDisplay));
}

// The lineup views are hidden together with the window, so that neither is still open when the
// window is shown again.
void SurviveBattleWindow::Hide() {
    enemyZhenRongView->Hide();
    zhenRongView->Hide();
    FullScreenWindow::Hide();
}

void SurviveBattleWindow::OnRunLoaded() {
    FullScreenWindow::Show();
    // A change in the number of items redraws this one label and leaves the lists of islands
    // alone.
    Listen(CustomEventType::User_ItemNum_Change, &SurviveBattleWindow::ShowRevivalItemCount);
    ScrollToCurrentStage();
    NotifyGuides();
}

// Turns the current island's id into its place in the row. An id that isn't in the map, for
// example before the islands are loaded, gives 0, the first island.
static int CurrentStageIndex() {
    const SurviveStageInfo* stage = Run().stageMap.Find(Run().curStageId);
    return stage ? stage->index : 0;
}

// With current = 2, stops 0 to 2 get the selected dot, but stop 2 alone gets the title colour
// TextOnDark; 0 and 1 get the lighter brown and 3 onwards the darker one.
void SurviveRouteStop::Show(const SurviveStageInfo& stage, int current) {
    dot->name = stage.index <= current ? Skin::SelectedPageDot : Skin::UnselectedPageDot;
    title->text = stage.config ? stage.config->title : "";
    title->color = stage.index == current  ? Theme::TextOnDark
                   : stage.index < current ? Color::Bytes(206, 190, 166)
                                           : Color::Bytes(150, 136, 122);
}

void SurviveBattleWindow::UpdateDisplay() {
    const SurviveLogicManager& run = Run();
    // A completed run can still have a reward to claim, so the note waits until that is collected.
    runCompleteNote->SetActive(run.curStatus == RunStatus::Complete && !run.anyExtraReward);
    resetTimesLb->text = Format(TextManger::DaliyResetTimes, run.CanResetTimes);
    ShowRevivalItemCount();

    // Copies the islands into a vector of rows for the three lists below. ScrollToCurrentStage
    // uses an island's index as its row number, so the order of the map has to agree with the
    // indices.
    std::vector<SurviveStageInfo> stages;
    for (const auto& [id, stage] : run.stageMap) stages.push_back(stage);
    // The current index is looked up once and captured, not searched again for each stop.
    stops->Show(stages, [current = CurrentStageIndex()](SurviveRouteStop& stop, const SurviveStageInfo& stage) {
        stop.Show(stage, current);
    });
    // The line runs from the first stop to its mirror image, which works because the stops are
    // centred: with the first at x = -240 it spans -240 to 240. Without stops the old path stays.
    if (const GameObject* first = stops->RowObject(0)) {
        const float end = std::abs(first->localPosition.x);
        routeLine->path = {{-end, 14}, {end, 14}};
    }
    // Both lists get the same rows in the same order, so each landscape lies behind its own
    // island.
    islandPaintings->Show(stages, &SurviveStageView::ShowIsland);
    stageViews->Show(stages, &SurviveStageView::Show);
}

// The item can also be bought in the shop, which opens above this window.
void SurviveBattleWindow::ShowRevivalItemCount() {
    const int count = UserInfo::GetItemNum(RevivalItemId);
    revivalItemCntLb->text = std::to_string(count);
    revivalItemCntLb->color = count > 0 ? Theme::TextOnDark : Theme::Bad;
}

void SurviveBattleWindow::ScrollToCurrentStage() {
    stageViews->ScrollTo(CurrentStageIndex());
}

// --- Rewards and fights of a level

void SurviveBattleWindow::ChooseOnLevel(const SurviveLevelInfo& level) {
    // Taps on beaten or locked levels do nothing; only the current level reacts.
    if (level.curStatus != SurviveStatus::Fighting) return;
    // The reward is checked before the status, since it can still be waiting after the run has
    // ended. With the checks swapped, a completed or failed run would show its message and the
    // reward couldn't be claimed here.
    if (Run().anyExtraReward)
        Net::Send(ActionType::SurviveBattleGetReward, UntilHidden(&SurviveBattleWindow::OnExtraAwardClaimed));
    else if (Run().curStatus == RunStatus::Complete)
        SimpleTip::ShowTip(TextManger::SurviveComplete);
    else if (Run().curStatus == RunStatus::Fail)
        SimpleTip::ShowTip(TextManger::SurviveFail);
    else
        Net::Send(ActionType::SurviveBattleTargetInfo, UntilHidden(&SurviveBattleWindow::OnEnemyLineupLoaded));
}

// The rewards come from the reply itself, while the redraw reads the shared manager, in case the
// claim has moved the run on to another level or island.
void SurviveBattleWindow::OnExtraAwardClaimed(ActionResult* result) {
    MainCityManager::Open<RewardView>(TextManger::SurviveAward, result->List<NetChangeItemInfo>("AwardList"));
    UpdateDisplay();
    ScrollToCurrentStage();
}

void SurviveBattleWindow::OnEnemyLineupLoaded(ActionResult* result) {
    enemyZhenRongView->Show(result->Record<NetPlayerZhenInfo>("playerZhenRong"));
}

// Lineup and health aren't passed on as arguments; OnOwnLineupLoaded reads them from
// curSurviveZhenRong.
void SurviveBattleWindow::PrepareFight() {
    Net::Send(ActionType::SurviveBattleZhenAndHp, UntilHidden(&SurviveBattleWindow::OnOwnLineupLoaded));
}

void SurviveBattleWindow::OnOwnLineupLoaded() {
    // With no hero left to fight, the player is told to revive them first and the lineup view
    // stays closed.
    if (Run().curSurviveZhenRong.AreAllHeroesDead()) return SimpleTip::ShowTip("武将均已阵亡，请先复活");
    zhenRongView->Show({this, [this] { StartFight(); }});
}

void SurviveBattleWindow::StartFight() {
    // The battle is stored before GoScene, so that it is in place when the scene changes. The
    // callback captures nothing and so doesn't depend on this window.
    const auto onReply = [](ActionResult* result) {
        GameManager::m_instance->arenaBattleInfo = result->Record<ArenaBattleInfo>("battleInfo");
        MainCityManager::_recoverUI = UIType::SurviveBattle;
        GameManager::m_instance->GoScene("SurviveBattle", "BattleBg3");
    };
    // The reply is tied to the lifetime that the lineup view hands out, not to this window as in
    // the other requests. The lineup is read at this moment, so changes made to normalZhenRongInfo
    // until now are sent along.
    Net::Send(ActionType::SurviveBattleStart, {zhenRongView->EditingLifetime(), onReply},
              ActionGeneralTranslate::PushZhenInfoIntoParam(Run().curSurviveZhenRong.normalZhenRongInfo.get()));
}

// --- Restart and revival

void SurviveBattleWindow::ResetProgress() {
    if (Run().CanResetTimes <= 0) {
        SimpleTip::ShowTip(TextManger::NotEnoughResetTimes);
        return;
    }
    // A run without a victory or defeat has nothing to undo, so the player can't spend a restart
    // and diamonds on it.
    if (!Run().HasBegun()) {
        SimpleTip::ShowTip(TextManger::SurviveNotBegun);
        return;
    }
    const auto onReply = [this] {
        SimpleTip::ShowTip(TextManger::ResetSuccess);
        UpdateDisplay();
        ScrollToCurrentStage();
    };
    // Runs after the player has agreed. If CheckFunds returns false, nothing is sent and the run
    // stays as it is.
    const auto reset = [this, onReply] {
        if (CheckFunds(CurrencyType::Diamond, Run().resetDiamondNeed))
            Net::Send(ActionType::SurviveBattleResetProgress, {this, onReply});
    };
    TipOption::Ask(Format(TextManger::ResetSurviveProgerssTip, Run().resetDiamondNeed), reset);
}

void SurviveBattleWindow::Revival() {
    // A completed run has no fights left to revive for. After a defeat the question comes at once,
    // without asking for the health first.
    if (Run().curStatus == RunStatus::Complete) {
        SimpleTip::ShowTip(TextManger::SurviveComplete);
    } else if (Run().curStatus == RunStatus::Fail) {
        AskToRevive();
    } else {  // the window doesn't know yet whether anybody is wounded
        Net::Send(ActionType::SurviveBattleZhenAndHp, UntilHidden(&SurviveBattleWindow::OnHealthLoaded));
    }
}

// Keeps the player from paying for a revival when the lord and all heroes are at full health.
void SurviveBattleWindow::OnHealthLoaded() {
    if (Run().curSurviveZhenRong.IsAnyoneWounded())
        AskToRevive();
    else
        SimpleTip::ShowTip("主公和武将都安然无恙");
}

void SurviveBattleWindow::AskToRevive() {
    // The same request is sent whether an item or diamonds pay for the revival, and it carries no
    // parameter that tells which.
    const auto revive = [this] {
        Net::Send(ActionType::SurviveBattleRevive, UntilHidden(&SurviveBattleWindow::UpdateDisplay));
    };
    // The item goes first: diamonds are offered only when the player has none of it.
    if (UserInfo::GetItemNum(RevivalItemId) > 0) {
        const std::string& name = OrEmpty(ConfigManager::itemData.GetConfigByID(RevivalItemId)).name;
        TipOption::Ask(Format(TextManger::SurvivalRevivalItem, name), revive);
        return;
    }
    const int cost = ConfigManager::gameConfig.GetIntByType(GameParamType::SurvivalRevivalCost);
    // Price and callback are captured by value, because the answer comes after this method has
    // returned.
    TipOption::Ask(Format(TextManger::SurvivalRevival, cost), [cost, revive] {
        if (CheckFunds(CurrencyType::Diamond, cost)) revive();
    });
}

// --- Widget templates of this window

// The overview of all islands at the top.
static void BuildRouteOverview(SurviveBattleWindow& window, Layout& ui) {
    ui.At(74, 316, [&] {
        ui.Stack(836, 60, [&] {
            // Starting path until UpdateDisplay fits the line to the stops. Its height of 14 is
            // that of the dots in the stop template, so the line passes through them.
            window.routeLine = ui.Path({{-360, 14}, {360, 14}}, 3, Color::Bytes(150, 70, 60));
            window.routeLine->stroke.wetFraction = 1;
            // The width fits seven stops of 116 with gaps of 4: 7 * 116 + 6 * 4 = 836.
            window.stops = Repeater<SurviveRouteStop>::Make(
                ui, "Prefabs/UI/SurviveRouteStop", {.width = 836, .height = 60, .gap = 4, .align = Align::Middle});
        });
    });
}

static const Template<SurviveRouteStop> routeStop("Prefabs/UI/SurviveRouteStop", [](SurviveRouteStop& stop,
                                                                                    Layout& ui) {
    ui.Size(116, 60);
    ui.At(0, 14, [&] { stop.dot = ui.Sprite(16, 16, Skin::UnselectedPageDot); });
    ui.At(0, -14, [&] { stop.title = ui.CenteredLabel(20, 116); });
});

static const Template<SurviveBattleWindow> surviveWindow(
    "Prefabs/UI/SurviveBattleWindow", [](SurviveBattleWindow& window, Layout& ui) {
        ui.FullScreen(window, [&] {
            constexpr float ScrollMiddleY = (SilkScroll::Top + SilkScroll::Bottom) / 2;
            ui.Add<SilkScroll>(Screen::Full, Screen::Full);
            ui.At(0, ScrollMiddleY, [&] {
                const auto buildIslands = [&] {
                    ui.Stack(0, 0, [&] {
                        // Cancels the offset of the scroll area, so that the landscapes count
                        // their heights from the middle of the screen. The island template does
                        // the same for its levels.
                        ui.At(0, -ScrollMiddleY, [&] {
                            // Added before the levels, so that the overlapping landscapes are
                            // drawn behind all of them.
                            window.islandPaintings =
                                ui.List<IslandPainting>("Prefabs/UI/SurviveStageGround", 0, {.gap = 0});
                        });
                        window.stageViews = ui.List<SurviveStageView>("Prefabs/UI/SurviveStageView", 0, {.gap = 0});
                    });
                    // Leaves room behind the last island, whose road ShowIsland extends by the
                    // same EndWidth.
                    ui.Space(IslandPainting::EndWidth);
                };
                ui.Scroll({.width = 2 * SilkScroll::HalfWidth, .height = SilkScroll::Top - SilkScroll::Bottom}, [&] {
                      ui.Row({.gap = 0}, buildIslands);
                  })->isHorizontal = true;
            });
            ui.Add<SilkScrollRolls>(Screen::Full, Screen::Full);
            ui.At(0, -122, [&] {  // text below the road: "the run is completed"
                window.runCompleteNote = ui.Background(
                    Skin::Note, {.padding = 16}, [&] { ui.Text(TextManger::SurviveComplete, 34, Theme::TextOnDark); });
            });
            BuildRouteOverview(window, ui);
            ui.At(-504, 314, [&] { ui.Text("护送主公", 50, Theme::TextOnDark); });
            ui.CornerButtons(window.GeneralRuleBtn, window.closeBtn);
            ui.At(-420, -296, [&] {
                ui.Row({.gap = 12}, [&] {
                    window.revivalItemIcon = ui.Sprite(60, 60);
                    // Stands in until Init sets the item's name from the config.
                    window.revivalItemNameLb = ui.Text("还魂丹:", 24, Theme::TextOnDark);
                    window.revivalItemCntLb = ui.Label(30, 44, Theme::TextOnDark);
                    window.revivalBtn = ui.Button("复 活", 150, 58, Style::Jade);
                });
            });
            ui.At(90, -296, [&] {
                ui.Row({.gap = 20}, [&] {
                    window.resetTimesLb = ui.Label(24, 210, Theme::TextOnDark);
                    window.resetBtn = ui.Button("重 置", 150, 58, Style::Plain);
                });
            });
            ui.At(548, -290, [&] { window.shopBtn = ui.SealButton("商", "商店"); });
            // The lineup views come last, so they are drawn over the scroll and the buttons.
            window.enemyZhenRongView = ui.Use<FightEnemyZhenRongView>("Prefabs/UI/FightEnemyZhenRongView");
            window.zhenRongView = ui.Use<SurviveZhenRongView>("Prefabs/UI/SurviveZhenRongView");
        });
    });
