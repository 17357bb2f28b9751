/*
 * Shows the arena in the city: the player's rank, reward and defence lineup, the opponents, and
 * the fights and cooldown that are left. Replies from the server end up in the shared ArenaInfo,
 * and the update methods redraw their part of the window from it. A fight takes a chain of
 * requests: the opponent's lineup, the player's attack lineup, the cast plan, the editor, and
 * finally the fight itself, whose set-up is handed to the battle scene through GameManager. The
 * templates at the end build the widgets that the methods fill.
 */
#include "modes/arena/ArenaWindow.h"

#include "app/EngineUtils.h"
#include "app/texts/TextManger.h"
#include "app/ui/AwardObj.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "battle/BattleStrategy.h"
#include "city/MainCityManager.h"
#include "city/features/NewFeatureOpenManager.h"
#include "city/shops/ShopView.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/modes/ArenaAwardConfig.h"
#include "config/parameters/GameConfig.h"
#include "config/texts/TextConfig.h"
#include "game/GameManager.h"
#include "instruct_net/Requests.h"
#include "modes/arena/ArenaBattleInfo.h"
#include "modes/arena/EnemyZhenRongWindow.h"
#include "modes/arena/RankWindow.h"
#include "modes/arena/RoleWindow.h"
#include "modes/arena/scenery/DrillGround.h"
#include "modes/arena/scenery/IncenseTimer.h"
#include "net/ActionGeneralTranslate.h"
#include "net/records/StandardStatus.h"
#include "platform/base/Format.h"
#include "platform/base/StableSort.h"
#include "player/BeastInfo.h"
#include "player/Funds.h"
#include "player/LordInfo.h"
#include "player/Requirements.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/fighters/FighterBriefItem.h"
#include "player/lineup/ZhenRongView.h"

static constexpr const char* CountDown = "CountDown";
static constexpr std::array<float, 3> PostTops{166, 104, 44};  // heights of the opponents' posts, best rank first
static constexpr int MaxCooldownSeconds = 300;                 // seconds of cooldown shown as a full stick of incense

// The state lives in UserInfo and outlasts the window, so it can be shown again before a new reply
// arrives.
static ArenaInfo& Model() {
    return *UserInfo::arenaInfo;
}

// --- Opponents

void ArenaPlayerItem::OnCreate() {
    OnClick(fightBtn, {this, &ArenaPlayerItem::OnTap});
    OnClick(icon->gameObject, {this, &ArenaPlayerItem::OnTap});
}

void ArenaPlayerItem::Show(const NetArenaPlayerInfo& player) {
    // The item keeps its own copy, since the list in the model is cleared when a fight starts.
    _curPlayer = player;
    icon->name = player.icon;
    nameLb->text = player.nickName;
    rankLb->text = std::to_string(player.rank);
    gameObject->SetActive(true);
}

void ArenaPlayerItem::SetPostTopY(float top) {
    // The vertical names end just above the fight buttons.
    constexpr float PostBottomY = -270, FightButtonTopY = -177;
    // With a top of 166 the post is 436 high and centred at -52. The name gets the space from 74
    // down to -177, so it is 251 high and centred at -51.5. The rank sits at 102 and the portrait
    // at 218, above the post.
    post->size.y = top - PostBottomY;
    post->gameObject->localPosition.y = (top + PostBottomY) / 2;
    rankLb->gameObject->localPosition.y = top - 64;
    nameLb->size.y = top - 92 - FightButtonTopY;
    nameLb->gameObject->localPosition.y = (top - 92 + FightButtonTopY) / 2;
    icon->gameObject->localPosition.y = top + 52;
}

// Shows the opponents from the weakest to the strongest. The opponent with the best rank stands on the highest post.
void ArenaWindow::UpdateTargetPlayer() {
    // A copy is sorted, so the list in the model keeps the server's order.
    std::vector<NetArenaPlayerInfo> players = Model().targetPlayerList;
    StableSort(players, [](const auto& a, const auto& b) { return a.power < b.power; });
    ShowRows(playerItemList, players, &ArenaPlayerItem::Show);
    for (size_t i = 0; i < std::min(players.size(), playerItemList.size()); ++i) {
        // The height follows the rank, while the place from left to right follows the power. Ranks
        // 8, 3 and 12 have 1, 0 and 2 better ones beside them, which gives tops of 104, 166 and
        // 44. Equal ranks get equal posts, and the limit keeps the index inside PostTops if there
        // are more than three opponents.
        const auto higher = std::ranges::count_if(players, [&](const auto& one) { return one.rank < players[i].rank; });
        playerItemList[i]->SetPostTopY(PostTops[std::min<size_t>(static_cast<size_t>(higher), PostTops.size() - 1)]);
    }
}

void ArenaWindow::RefreshTargetPlayer() {
    // Three opponents are requested, one for each post in PostTops. If the request fails,
    // OnLoadFailed still opens the window if it was waiting for this reply.
    Net::Send(ActionType::ArenaRefreshTarget, UntilHidden(&ArenaWindow::OnOpponentsLoaded),
              ActionParam().Short("targetNum", 3), UntilHidden(&ArenaWindow::OnLoadFailed));
}

void ArenaWindow::OnOpponentsLoaded() {
    // The window can still be closed here, because Show waits for this reply when it has no
    // opponents to present.
    if (IsShown())
        UpdateTargetPlayer();
    else
        OpenWindow();
}

// --- Opening and loading the window

void ArenaWindow::OnCreate() {
    FullScreenWindow::OnCreate();
    SetRule(TextConfigType::ArenaRule);
    // The parts of the window know nothing about the requests: they call back with a tap or a
    // player's id, and this class decides what to send.
    targetZhenrongView->onAction = [this] { OnChooseTarget(); };
    for (ArenaPlayerItem* item : playerItemList) item->onFightBtn = [this](int playerId) { OnCheckPlayer(playerId); };
    OnClick(setZhenRongBtn, {this, &ArenaWindow::OnSetZhenRongBtn});
    OnClick(refreshBtn, {this, [this] { RefreshTargetPlayer(); }});
    OnClick(resetCooldownBtn, {this, &ArenaWindow::OnResetCooldownBtn});
    OnClick(buyFightsBtn, {this, &ArenaWindow::OnBuyCnt});
    OnClick(strategyBtn, {this, [] {
                              GameManager::m_instance->SendGameRequest(GetArenaStrategyRequest());
                              SimpleTip::ShowTip("暂未开放");  // no server supports the second protocol yet
                          }});
    OnClick(shopBtn, {this, [] { ShopView::Open(ShopType::ArenaShop); }});
    OnClick(rankBtn, {this, [this] { arenaRankWindow->Show(); }});
    OnClick(awardRulesBtn, {this, [this] { awardRoleWindow->Show(); }});
}

// Before the first visit and after each fight there is no list of opponents. The window then opens only after the
// reply, so that it never shows the state before the fight.
void ArenaWindow::Show() {
    if (!NewFeatureOpenManager::CheckFeatureOpen(FeatureType::Arena)) return;
    if (!Model().targetPlayerList.empty()) OpenWindow();
    // The request is sent in both cases. With opponents at hand, the window is already open and
    // the reply only refreshes it.
    UpdateViewModle();
}

void ArenaWindow::OpenWindow() {
    FullScreenWindow::Show();
    NotifyGuides();
}

// If the arena's state or its opponents can't be loaded, the window opens with the data that the client has.
void ArenaWindow::OnLoadFailed() {
    if (!IsShown()) OpenWindow();
}

void ArenaWindow::UpdateDisplay() {
    playerIcon->name = UserInfo::UserIcon;
    UpdateCdAndLeftCnt();
    UpdateDefenceZhenrong();
    UpdateTargetPlayer();
}

void ArenaWindow::Hide() {
    // The countdown writes to labels of this window, so it ends before the window is hidden.
    StopRoutines(CountDown);
    for (FullScreenWindow* view :
         std::initializer_list<FullScreenWindow*>{arenaRankWindow, awardRoleWindow, targetZhenrongView})
        view->Hide();
    FullScreenWindow::Hide();
}

void ArenaWindow::UpdateViewModle() {
    Net::Send(ActionType::ArenaInfo, UntilHidden(&ArenaWindow::OnArenaInfoLoaded), {},
              UntilHidden(&ArenaWindow::OnLoadFailed));
}

void ArenaWindow::OnArenaInfoLoaded() {
    // The counters are drawn only if the window is already open. ShowOpponents runs in either
    // case, since it may have to load the list that the window is waiting for.
    if (IsShown()) UpdateCdAndLeftCnt();
    ShowOpponents();
    const auto* editor = MainCityManager::Window<ZhenRongView>();
    if (editor && editor->IsShown()) return;  // the saved lineup must not replace the one in the editor
    // The lineup is drawn as soon as it arrives. The cast plan is fetched after it with nothing to
    // do at the end, because this window doesn't display it; it is needed when the defence editor
    // opens.
    GetNewZhengRongInfo(ArenaZhenRongType::Defence, [this] {
        UpdateDefenceZhenrong();
        UpdateStrategyFromNet(StrategyTypes::ArenaDefence, [] {});
    });
}

// Shows the opponents. Requests new ones instead if a fight has just ended, or if none are loaded.
void ArenaWindow::ShowOpponents() {
    // The exchange reads and clears the flag in one step, so a return from a fight causes one
    // request for new opponents and later visits keep the list.
    const bool hasReturnedFromFight = std::exchange(GameManager::m_instance->leaveFromArena, false);
    if (hasReturnedFromFight || Model().targetPlayerList.empty())
        RefreshTargetPlayer();
    else
        UpdateTargetPlayer();
}

void ArenaWindow::GetNewZhengRongInfo(ArenaZhenRongType type, Then onResponse) {
    Net::Send(ActionType::ArenaZhenRong, {this, onResponse},
              ActionParam().Short("zhenRongType", static_cast<int>(type)));
}

void ArenaWindow::UpdateStrategyFromNet(StrategyTypes type, Then onUpdateEnd) {
    // The callback is called on both paths, so a chain such as the one in OnChooseTarget goes on
    // either way: after the reply if the player can set plans, otherwise at once with both plans
    // null, which stands for the default plan.
    if (BattleStrategy::CanSetStrategy()) {
        Net::Send(ActionType::GetArenaStrategy, {this, onUpdateEnd},
                  ActionParam().Short("sType", static_cast<int>(type)));
        return;
    }
    Model().AttackStrategy = Model().DefenceStrategy = nullptr;
    onUpdateEnd();
}

// --- Fights left, cooldown, reward and defence

// The requirements of a fight against any opponent. Used-up fights are named first, although more can be bought:
// without one, the end of the cooldown isn't for sale.
static Requirements FightRequirements() {
    return Requirements()
        .Rule(Model().leftCnt > 0, TextManger::ArenaNotEnoughCnt)
        .Time(Model().leftCd() <= 0, TextManger::ArenaInCd);
}

void ArenaWindow::UpdateCdAndLeftCnt() {
    const ArenaInfo& arena = Model();
    // The cooldown counts as 0 when no fights are left, even if time is still running. The window
    // then offers to buy a fight rather than to skip the cooldown.
    const int fights = arena.leftCnt, cooldown = arena.CooldownOfNextFight();
    // Until the server has sent the values, the label stays blank instead of showing 0 fights.
    leftCntLb->text = arena.isLoaded ? Format("{0}/{1}", fights, ArenaInfo::MaxShownFights) : "";
    rankLb->text = arena.curRank > 0 ? std::to_string(arena.curRank) : "";
    // With 3 fights left, the flags 0 to 2 are shown. More fights than flags simply show them all,
    // while the label still gives the full number.
    for (size_t i = 0; i < flags.size(); ++i) flags[i]->SetActive(static_cast<int>(i) < fights);
    remainingFightsRow->SetActive(cooldown <= 0);
    for (const ArenaPlayerItem* item : playerItemList)
        item->fightBtn->Get<Button>()->SetReady(FightRequirements().AreMet());
    cooldownIncense->gameObject->SetActive(cooldown > 0);
    cooldownLb->gameObject->SetActive(cooldown > 0);
    // The buttons for resetting, buying and refreshing share one place, so their conditions must
    // exclude each other: a cooldown above 0 implies that fights are left, buying needs none left,
    // and refreshing needs fights without a cooldown.
    resetCooldownBtn->SetActive(cooldown > 0);
    buyFightsBtn->SetActive(arena.isLoaded && fights <= 0);
    buyFightsBtn->Get<Button>()->SetReady(arena.todayCanBuyCnt > 0);
    refreshBtn->SetActive(cooldown <= 0 && fights > 0);
    ShowDailyAward();
    // This method runs after many replies, so the previous countdown has to stop before a new one
    // starts. Otherwise several would write to the same label.
    StopRoutines(CountDown);
    if (cooldown <= 0) return;
    ShowCooldown(cooldown);
    StartRoutine(EngineUtils::TimeTickCountDown(
                     cooldown, [this](int seconds) { ShowCooldown(seconds); }, [this] { OnCooldownEnded(); }),
                 CountDown);
}

// Called when the cooldown between fights has ended. Updates the window without waiting for the server, since a phone
// may have no network right after waking up.
void ArenaWindow::OnCooldownEnded() {
    // This also stops the routines named CountDown, so the check with the server must be started
    // after it.
    UpdateCdAndLeftCnt();
    const auto checkWithServer = [this] {
        constexpr bool ShowLoading = false;  // must not block a tap on an opponent
        Net::Send(ActionType::ArenaInfo, UntilHidden(&ArenaWindow::UpdateCdAndLeftCnt), {}, ShowLoading);
    };
    constexpr float ServerDelaySeconds = 2;  // the server's cooldown can end up to a second later
    // Under the shared name, Hide or the next update also cancels this check.
    StartRoutine(EngineUtils::TimeCountDown(ServerDelaySeconds, checkWithServer), CountDown);
}

void ArenaWindow::ShowCooldown(int remainingSeconds) {
    cooldownLb->text = EngineUtils::ColorSurrondText(Theme::Bad, EngineUtils::FormatTimeToMinute(remainingSeconds)) +
                       TextManger::InFightCd;
    // A cooldown of 150 seconds shows half a stick. Anything above 300 is limited to a full one.
    cooldownIncense->remainingFraction = std::min(1.0f, static_cast<float>(remainingSeconds) / MaxCooldownSeconds);
}

void ArenaWindow::ShowDailyAward() {
    const ArenaAwardConfig* award = ConfigManager::arenaAwardConfig.GetConfigByRank(Model().curRank);
    // If no entry covers the rank, an empty list is passed, so that no reward of an earlier rank
    // stays visible.
    AwardObj::ShowAwardList(awardList, award ? award->awardList : AwardViewModel::List{});
}

void ArenaWindow::UpdateDefenceZhenrong() {
    const ZhenRongInfo& lineup = *Model().defenceZhenRong;
    ShowRows(defenceFighterItemList, lineup.shangzhenFighterList,
             [](FighterBriefItem& item, const std::shared_ptr<FighterInfo>& fighter) { item.Show(fighter); });
    const int64_t power = lineup.curPower();
    // An empty lineup shows no number rather than 0.
    defencePowerLb->text = power > 0 ? std::to_string(power) : "";
}

// --- Starting a fight

void ArenaWindow::OnCheckPlayer(int playerId) {
    // The reply handler carries the id along, because OnPlayerLineupLoaded takes it from there and
    // not from the reply.
    Net::Send(ActionType::ArenaTargetZhenRong, UntilHidden(&ArenaWindow::OnPlayerLineupLoaded, playerId),
              ActionParam().Int("targetId", playerId));
}

void ArenaWindow::OnPlayerLineupLoaded(ActionResult* result, int playerId) {
    const auto player = result->Record<NetPlayerZhenInfo>("playerZhenRong");
    // Remembers the opponent for OpenAttackLineupEditor, which runs only after two more replies.
    curChoosePlayer = playerId;
    m_chosenPlayerName = player->nickName;
    targetZhenrongView->Show(player);
}

void ArenaWindow::OnChooseTarget() {
    // The requirements are checked here, before anything is loaded for the editor. The server
    // checks again when the fight is requested, see OnFightRefused.
    if (!FightRequirements().Check()) return;
    // The editor needs both the attack lineup and its cast plan, so the requests run one after the
    // other and the editor opens at the end.
    GetNewZhengRongInfo(ArenaZhenRongType::Attack, [this] {
        UpdateStrategyFromNet(StrategyTypes::ArenaAttack, [this] { OpenAttackLineupEditor(); });
    });
}

// Returns the handler that saves the lineup editor's cast plan (the order of automatic casting) for arena attacks or
// defence.
static ZhenRongView::SaveStrategy MakeStrategySaver(StrategyTypes type) {
    // These handlers belong to the session and not to the arena window, so saving a plan from the
    // editor doesn't depend on this window.
    return {UserInfo::Session(), [type](const ZhenRongView::Strategy& strategy, const Handler<>& onSaveResult) {
                const Handler<StandardStatus> onSaved{UserInfo::Session(), [onSaveResult](StandardStatus status) {
                                                          ZhenRongView::ShowStrategyResult(status, onSaveResult);
                                                      }};
                Net::Send(ActionType::SaveArenaStrategy, Net::Then(onSaved, "status"),
                          ActionParam().Short("sType", static_cast<int>(type)).Set("strategy", strategy));
            }};
}

void ArenaWindow::OpenAttackLineupEditor() {
    auto* editor = MainCityManager::Window<ZhenRongView>();
    if (!editor || !IsShown()) return;  // the player has closed the window in between
    // The id and the name are copied now, so that the confirmed fight is against the opponent
    // chosen when the editor was opened, even if the fields change in the meantime.
    const auto onConfirm = [this, playerId = curChoosePlayer, name = m_chosenPlayerName] {
        OnStartFight(playerId, name);
    };
    MainCityManager::ChangeWindowToPanel(editor, nullptr);
    editor->ShowWithStrategy(Model().AttackStrategy, Model().attckZhenRong,
                             MakeStrategySaver(StrategyTypes::ArenaAttack), {this, onConfirm}, nullptr, false);
}

// Requests the fight. Once the server has accepted it, the fight starts even if the player has closed this window.
void ArenaWindow::OnStartFight(int playerId, const std::string& nickName) {
    // The editor isn't closed yet. The handler goes along with the request and is used only if the
    // server refuses the fight for a lasting reason.
    const Handler<> closeEditor = MainCityManager::Window<ZhenRongView>()->HideLater();
    const auto onReply = [this, nickName, closeEditor](ActionResult* result) {
        const int status = result->Short("curStatus");
        // Status 0 means accepted, and only then is the set-up of the battle read from the reply.
        if (status == 0) return OnFightReady(result->Record<ArenaBattleInfo>("battleInfo"), nickName);
        OnFightRefused(status, closeEditor);
    };
    ActionParam lineup = ActionGeneralTranslate::PushZhenInfoIntoParam(Model().attckZhenRong.get());
    Net::Send(ActionType::ArenaBattle, {this, onReply}, lineup.Int("targetUserId", playerId));
}

void ArenaWindow::OnFightReady(const std::shared_ptr<ArenaBattleInfo>& battle, const std::string& nickName) {
    // Without the city there is nothing to leave for the battle, so a late reply is dropped.
    if (!MainCityManager::Instance()) return;
    battle->enemyNickName = nickName;
    // ArenaBattleManager::InitMode picks the set-up up from here, so it must be stored before the
    // scene changes. The name is added first, since the battle uses it when it announces a new
    // best rank.
    GameManager::m_instance->arenaBattleInfo = battle;
    Model().targetPlayerList.clear();  // the server picks new opponents after each fight
    MainCityManager::_recoverUI = UIType::Arena;
    GameManager::m_instance->GoScene("ArenaBattle", "DrillField");
}

// Closes the editor if the fight that it prepares isn't possible any more, and shows the current state behind it.
void ArenaWindow::OnFightRefused(int status, const Handler<>& closeEditor) {
    enum Refusal { InCd = 1, NotEnoughCnt = 2, IsBusy = 3 };
    if (!IsShown()) return;
    // The editor stays open in this case, so the player can confirm again with the same lineup.
    if (status == IsBusy) return SimpleTip::ShowTip(TextManger::ArenaIsBusy);  // for the moment
    // An unknown status is reported as a data error and handled like the lasting refusals: the
    // editor closes.
    SimpleTip::ShowTip(status == InCd           ? TextManger::ArenaInCd
                       : status == NotEnoughCnt ? TextManger::ArenaNotEnoughCnt
                                                : TextManger::DataError);
    closeEditor();
    RequestData();
}

// --- Defence lineup

void ArenaWindow::OnSetZhenRongBtn() {
    auto* editor = MainCityManager::Window<ZhenRongView>();
    if (!editor) return;
    // The same handler is passed in both places below. The editor is captured by pointer, since
    // SaveDefenceLineup has to close it.
    const Handler<> onSave{this, [this, editor] { SaveDefenceLineup(*editor); }};
    MainCityManager::ChangeWindowToPanel(editor, nullptr);
    editor->ShowWithStrategy(Model().DefenceStrategy, Model().defenceZhenRong,
                             MakeStrategySaver(StrategyTypes::ArenaDefence), onSave, onSave, true);
}

void ArenaWindow::SaveDefenceLineup(ZhenRongView& editor) {
    const Handler<> closeEditor = editor.HideLater();
    // The editor works on the lineup of the model itself, so after a failed save the model holds a
    // lineup that the server doesn't have. While the editor is still open, nothing is reloaded, so
    // the player's arrangement isn't overwritten.
    const Handler<> onSaveFailed{this, [this, &editor] {
                                     if (!editor.IsShown()) UpdateViewModle();  // loads the last saved lineup again
                                 }};
    const auto onReply = [this, closeEditor, onSaveFailed](ActionResult* result) {
        // The editor closes on any reply, even a refusal. It comes before onSaveFailed, which
        // reloads only if the editor is no longer shown.
        closeEditor();
        if (result->Short("result") != 0) {
            SimpleTip::ShowTip(TextManger::SaveZhenRongFail);
            return onSaveFailed();
        }
        SimpleTip::ShowTip(TextManger::SaveZhenRongSuccess);
        UpdateDefenceZhenrong();
    };
    ActionParam lineup = ActionGeneralTranslate::PushZhenInfoIntoParam(Model().defenceZhenRong.get());
    // The same handler serves a failed request and a result other than 0.
    Net::Send(ActionType::ArenaSaveZhenRong, {this, onReply},
              lineup.Short("zhenRongType", static_cast<int>(ArenaZhenRongType::Defence)), onSaveFailed);
}

// --- Buying fights and skipping the cooldown

void ArenaWindow::OnBuyCnt() {
    // The daily limit comes first, so the player isn't asked to pay for a fight that can't be
    // bought.
    if (Model().todayCanBuyCnt <= 0) return SimpleTip::ShowTip(TextManger::NoBuyCount);
    // The cost is captured once, so the sum in the question is also the one checked against the
    // player's diamonds, even if a reply changes the price while the question is open.
    const int cost = Model().buyCntDimaondCost;
    const auto buy = [this, cost] {
        if (CheckFunds(CurrencyType::Diamond, cost))
            Net::Send(ActionType::ArenaBuyBattleCnt, UntilHidden(&ArenaWindow::UpdateCdAndLeftCnt));
    };
    TipOption::Ask(
        Format(TextManger::BuyArenaCnt, cost) + "，" + Format(TextManger::TodayBuyCnt, Model().todayCanBuyCnt), buy);
}

void ArenaWindow::OnResetCooldownBtn() {
    constexpr int Cost = GameGlobalConfig::ArenaResetCost;
    const auto onReply = [this] {
        SimpleTip::ShowTip(TextManger::ResetArenaSuccess);
        UpdateCdAndLeftCnt();
    };
    // The diamonds are checked only after the player has agreed, as they may have changed by then.
    const auto reset = [this, onReply] {
        if (CheckFunds(CurrencyType::Diamond, Cost)) Net::Send(ActionType::ArenaResetCd, {this, onReply});
    };
    TipOption::Ask(Format(TextManger::ResetArenaCd, Cost), reset);
}

// --- Widget templates of this window

static ArenaPlayerItem* BuildOpponent(Layout& ui, float x, float top) {
    constexpr float HalfWidth = 57;
    ArenaPlayerItem* item = nullptr;
    ui.At(x, 0, [&] {
        ui.Stack(160, 640, [&] {
            // The item is a component of the stack's own object, so SetActive in Show affects the
            // whole opponent with post, portrait and button.
            item = ui.Here()->Add<ArenaPlayerItem>();
            ui.At(0, 0, [&] { item->post = ui.Add<WoodenPost>(2 * HalfWidth, 1); });
            // Each post gets a different seed from its position: -84, 154 and 392 give 816, 1054
            // and 1292.
            item->post->seed = static_cast<int>(x) + 900;
            ui.At(0, 0, [&] { item->rankLb = ui.CenteredLabel(42, 2 * HalfWidth, Color::Bytes(255, 218, 140)); });
            ui.At(0, 0, [&] { item->nameLb = ui.VerticalText(25, 100, Theme::TextOnDark); });
            ui.At(0, 0, [&] { item->icon = ui.Piece(132); });
            item->icon->discMaterial = Ink::DiscMaterial::Lacquer;
            item->icon->facesLeft = true;
            item->rankLb->size = {2 * HalfWidth, 55};
            for (Widget* part : std::initializer_list<Widget*>{item->post, item->rankLb, item->nameLb, item->icon})
                ui.IgnoreLayout(part);  // positioned by SetPostTopY
            ui.At(0, -212, [&] { item->fightBtn = ui.Button("挑 战", 132, 54); });
            item->fightBtn->name = "fightBtn";
            // Comes last, since it writes to the post, both labels and the portrait, which must
            // all exist by now.
            item->SetPostTopY(top);
        });
    });
    return item;
}

// The daily reward for the player's rank, which hangs from the wooden post that he stands on.
static void BuildDailyAward(ArenaWindow& window, Layout& ui) {
    const Color wood = Color::Bytes(84, 58, 42);
    ui.At(-276, -110, [&] {
        ui.Path({{-92, 91}, {66, 91}}, 7, wood)->stroke.wetFraction = 1;
        for (const float side : {-44.0f, 44.0f}) ui.Path({{side, 89}, {side, 70}}, 2, wood)->stroke.wetFraction = 1;
        ui.Card({.width = 138, .gap = 5, .padding = 5, .crossAlign = Align::Middle}, [&] {
            window.awardRulesBtn = ui.Button("每日奖励 ?", 128, 42);
            window.awardRulesBtn->name = "awardRoleBtn";
            // ShowDailyAward fills these three rows from the reward of the current rank.
            for (int i = 0; i < 3; ++i) {
                ui.Row({.width = 118, .gap = 6}, [&] {
                    auto* award = ui.Here()->Add<AwardObj>();
                    award->icon = ui.Sprite(28, 28);
                    award->numLb = ui.Label(20, 84);
                    window.awardList.push_back(award);
                });
            }
        });
    });
}

static void BuildPlayerPost(ArenaWindow& window, Layout& ui) {
    constexpr float X = -420;
    ui.At(X, -145, [&] {
        auto* post = ui.Add<WoodenPost>(128, 290);
        post->woodColor = Color::Bytes(158, 116, 74);
        post->band = Ink::Red;
        post->fade = 0.6f;
        post->seed = 2;
    });
    BuildDailyAward(window, ui);
    ui.At(X, 62, [&] { window.playerIcon = ui.Piece(153); });
    ui.At(X, -70, [&] { window.rankLb = ui.CenteredLabel(52, 128, Theme::TextOnDark); });
    ui.At(X, -108, [&] { ui.Text("我的名次", 20, Color::Bytes(255, 232, 190)); });
    // Places one slot for each possible fighter, 92 apart: the first at -556, the next at -464.
    // UpdateDefenceZhenrong fills them.
    for (int i = 0; i < ZhenRongInfo::MaxInZhenFighter; ++i) {
        ui.At(-556 + 92 * static_cast<float>(i), -244,
              [&] { window.defenceFighterItemList.push_back(FighterBriefItem::Make(ui, 84)); });
    }
    ui.At(-520, -322, [&] { window.setZhenRongBtn = ui.Button("防守阵容", 150, 48, Style::Plain); });
    window.setZhenRongBtn->name = "setZhenRongBtn";
    ui.At(-330, -322, [&] {
        ui.Row({.width = 200, .gap = 8}, [&] {
            ui.Text("战斗力", 19, Theme::SecondaryText);
            window.defencePowerLb = ui.Label(28);
        });
    });
}

// One flag for each remaining fight, and the incense that shows the cooldown.
static void BuildRemainingFightsAndCooldown(ArenaWindow& window, Layout& ui) {
    window.remainingFightsRow = ui.At(-40, -318, [&] {
        ui.Stack(240, 70, [&] {
            for (int i = 0; i < ArenaInfo::MaxShownFights; ++i) {
                constexpr float Height = 66;
                const float x =
                    -125 + 47 * static_cast<float>(i);  // x of the flagpole, which is also drawn without its flag
                ui.Path({{x, -30}, {x, 24}}, 2.4f, Color::Bytes(110, 96, 80, 150))->stroke.wetFraction = 1;
                // The flag is placed by its centre, so it is shifted by the distance from pole to
                // centre. Its own pole then covers the one drawn at x, which stays visible when
                // the flag is switched off.
                ui.At(x + Flag::PoleToCenter * Height, 3, [&] {
                    Flag* flag = ui.Flag("", Height);
                    flag->kind = Flag::Kind::General;
                    window.flags.push_back(flag->gameObject);
                });
            }
        });
    });
    ui.At(-178, -280, [&] { window.cooldownIncense = ui.Add<IncenseTimer>(120, 150); });
    ui.At(-12, -322, [&] { window.cooldownLb = ui.Label(24, 200); });
    ui.At(126, -322, [&] { window.leftCntLb = ui.Label(26, 64); });
    // All three buttons are created at the same spot; UpdateCdAndLeftCnt decides which of them is
    // visible.
    const auto button = [&](const char* text, Style style, const char* name) {
        GameObject* newButton = nullptr;
        ui.At(242, -322, [&] { newButton = ui.Button(text, 158, 52, style); });
        newButton->name = name;
        return newButton;
    };
    window.refreshBtn = button("换一批", Style::Plain, "refreshBtn");
    window.resetCooldownBtn = button("重 置", Style::Plain, "resetCdBtn");
    window.buyFightsBtn = button("+ 次数", Style::Jade, "buyCntBtn");
}

static const Template<ArenaWindow> arenaWindow("Prefabs/UI/ArenaWindow", [](ArenaWindow& window, Layout& ui) {
    ui.FullScreen(window, [&] {
        ui.Add<DrillGround>(Screen::Full, Screen::Full);
        // The posts stand at x -84, 154 and 392 and start with tops of 44, 104 and 166, rising to
        // the right. UpdateTargetPlayer sets the heights again once the ranks are known.
        for (size_t i = 0; i < PostTops.size(); ++i)
            window.playerItemList.push_back(
                BuildOpponent(ui, -84 + 238 * static_cast<float>(i), PostTops[PostTops.size() - 1 - i]));
        BuildPlayerPost(window, ui);
        BuildRemainingFightsAndCooldown(window, ui);
        ui.At(412, -310, [&] { window.strategyBtn = ui.SealButton("策", "策略"); });
        ui.At(496, -310, [&] { window.shopBtn = ui.SealButton("商", "商店"); });
        ui.At(580, -310, [&] { window.rankBtn = ui.SealButton("榜", "排行"); });
        window.rankBtn->name = "arenaRankBtn";
        ui.At(-584, 236, [&] { ui.VerticalText("竞技场", 58); });
        ui.CornerButtons(window.GeneralRuleBtn, window.closeBtn);
        // These three windows are built together with this one, so their pointers are set before a
        // button can open them, and Hide closes them too.
        window.targetZhenrongView = ui.Use<FightEnemyZhenRongView>("Prefabs/UI/FightEnemyZhenRongView");
        window.awardRoleWindow = ui.Use<RoleWindow>("Prefabs/UI/RoleWindow");
        window.arenaRankWindow = ui.Use<RankWindow>("Prefabs/UI/RankWindow");
    });
});
