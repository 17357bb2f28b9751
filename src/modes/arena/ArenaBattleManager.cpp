/*
 * Runs a fight between two prepared lineups and reports its outcome. PrepareFight builds both
 * squads from the set-up left in GameManager, adds the bonuses and creates a caster for each side
 * that has a plan; the casters wait for Start_Fight. Once a side has no fighters left, the result
 * goes to the server, whose reply decides which result is shown and whether a window with the new
 * best rank follows. The battle is then left from the result screen or from that window.
 */
#include "modes/arena/ArenaBattleManager.h"

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/ui/TipOption.h"
#include "battle/casting/StrategyExcutor.h"
#include "battle/flow/BattleScene.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/lord/Lord.h"
#include "battle/lord/MagicManager.h"
#include "battle/ui/BattleUI.h"
#include "battle/ui/ResultScreen.h"
#include "config/ConfigManager.h"
#include "config/OrEmpty.h"
#include "game/GameManager.h"
#include "modes/arena/NewRankWindow.h"
#include "net/records/NetAwards.h"
#include "platform/base/Log.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Button.h"
#include "platform/ui/Clicks.h"
#include "player/UserInfo.h"

static constexpr float RankUpDelay = 2.3f;  // real seconds from the result screen to the window with a new best rank

void ArenaBattleManager::Init() {
    // Battles between two lineups aren't in the battle table, so they have no BattleConfig.
    GameManager::m_instance->curBattleConfig = nullptr;
    BattleManager::Init();
}

int ArenaBattleManager::battleTime() const {
    return OrEmpty(ConfigManager::battleGlobalConfig.GetConfigByType(BattleType::OfflineArenaBattle)).battleTime;
}

void ArenaBattleManager::InitPauseMenu() {
    const auto quit = [this] {
        // An empty question means that the battle is quit at once, which is the case here unless a
        // derived class overrides QuitQuestion.
        const std::string question = QuitQuestion();
        if (question.empty())
            QuitBattle();
        else
            TipOption::Ask(
                question, [this] { QuitBattle(); }, [this] { OnPauseGame(true); });
    };
    bUI->InitPauseAction(
        false, quit, [this] { OnResume(); }, nullptr);
}

void ArenaBattleManager::InitMode() {
    if (GameManager::m_instance->arenaBattleInfo)
        PrepareFight(GameManager::m_instance->arenaBattleInfo);
    else
        Log::Error("a fight without a set-up");
}

void ArenaBattleManager::PrepareFight(std::shared_ptr<ArenaBattleInfo> info) {
    // Old casters go first: each keeps a plain pointer to its executor and listens for
    // Start_Fight, so one left over would start its executor again in the next fight.
    for (const ArenaAutoUser* previousCaster : gameObject->FindAllInSubtree<ArenaAutoUser>())
        Destroy(previousCaster->gameObject);
    RemoveAllFighters();
    _info = std::move(info);
    m_stageIndex = maxStage = 1;
    curStageSlots = sceneConfig->GetCurStageSlot(1);
    CreateSquad(_info->userFighterAtrrList, BattleSide::User, curStageSlots->leftInitSlots);
    CreateSquad(_info->enemyFighterAttrList, BattleSide::Enemy, curStageSlots->rightInitSlots);
    // The squads must exist by now, since the bonuses are added to the fighters in both lists.
    AddZhenFaAndJiBanBonuses();
    InitUserAi();
    InitEnemyAi();
}

Fighter* ArenaBattleManager::CreateFighter(const FighterBattleAttribute& record, BattleSide side,
                                           const glm::vec3& position, const glm::quat& rotation, int positionIndex) {
    return CreateFighterWithoutAI(record, side, position, rotation, positionIndex);
}

void ArenaBattleManager::AddZhenFaAndJiBanBonuses() {
    AddZhenFaAndJiBanToFighterList(userFighterList, _info->UserZhenFaAttribute.get(), _info->UserAllActiveJiBan);
    AddZhenFaAndJiBanToFighterList(enemyFighterList, _info->EnemyZhenFaAttribute.get(), _info->EnemyAllActiveJiBan);
}

void ArenaBattleManager::InitMagicManager() {
    BattleManager::InitMagicManager();
    // The cast also gives null for a missing lord; the enemy side then gets no magic manager here.
    // For a later fight an existing manager is kept and only set up again with the new lord.
    auto* lord = dynamic_cast<Lord*>(enemyLord);
    if (!lord) return;
    if (!enemyMagicManager) enemyMagicManager = GameFactory::CreateMagicManager(bUI->magicManagerPostion, false);
    enemyMagicManager->Init(lord, BattleConfig::DefaultMaxManaCount);
}

// --- Automatic casting

void ArenaBattleManager::CreateAi(BattleSide side, const std::shared_ptr<BattleStrategy>& plan) {
    // A side without a plan gets no caster.
    if (!plan) return;
    StrategyExcutor* executor = CreatePlanExecutor(side, *plan);
    executor->gameObject->Add<ArenaAutoUser>()->Init(executor);
}

void ArenaBattleManager::InitUserAi() {
    CreateAi(BattleSide::User, _info->userStrategy);
    for (const auto* fighters : {&userFighterList, &enemyFighterList})
        for (Fighter* fighter : *fighters) fighter->highlightsSpecialCasts = false;
    bUI->ShowAutoLock();
    BlockUserSkill();
}

void ArenaBattleManager::InitEnemyAi() {
    CreateAi(BattleSide::Enemy, _info->enemyStrategy);
}

void ArenaBattleManager::BlockUserSkill() {
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Skill_Lock, this));
}

void ArenaAutoUser::Init() {
    // The listeners read ai only when an event arrives, so it may still be null while they are
    // being registered.
    EventManager::AddEventListener(CustomEventType::Start_Fight, {this, [this] { ai->StartWork(); }});
    EventManager::AddEventListener(CustomEventType::Stage_Completed, {this, [this] { ai->StopWork(); }});
}

// --- Start and end of a fight

void ArenaBattleManager::StartNewStage() {
    // InitMode only logs a missing set-up and carries on, so this is where such a battle ends.
    if (!_info) {
        LeaveBattle();
        return;
    }
    bUI->ShowStageProgress(m_stageIndex, maxStage);
    SendFightersToPositions();
    StartWaitingForFighters();
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Stage_Start, this));
}

void ArenaBattleManager::CheckStageResult() {
    // The player's side is checked first, so if both sides fall together, the fight counts as
    // lost.
    if (userFighterList.empty())
        OnFightDecided(BattleResult::Lose);
    else if (enemyFighterList.empty())
        OnFightDecided(BattleResult::Win);
}

void ArenaBattleManager::OnFightDecided(BattleResult result) {
    SendBattleResult(result);
    // On this event ArenaAutoUser stops its executor.
    if (result == BattleResult::Win) EventManager::DispatchEvent(BaseEventBody(CustomEventType::Stage_Completed, this));
}

// --- Reporting the result

void ArenaBattleManager::SendResultToServer(BattleResult result) {
    ReportResult(ActionType::ArenaBattleResult, ActionParam().Short("battleResult", static_cast<int>(result)),
                 [this](const ActionResult& reply) { OnResultReply(reply); });
}

void ArenaBattleManager::OnResultReply(const ActionResult& reply) {
    const auto result = reply.Get<BattleResult>("battleResult");
    const auto award = reply.Record<NetBattleAward>("awardInfo");
    std::function<void()> leave = [this] { LeaveBattle(); };
    // A smaller rank is better: with a current rank of 12 and a former best of 20, the condition
    // holds and 12 is the new best.
    if (result == BattleResult::Win && reply.Int("curRank") < reply.Int("maxRank")) {
        const int newRank = reply.Int("curRank"), oldRank = reply.Int("maxRank");
        // From here on, leaving the result screen opens the rank window instead of leaving the
        // battle. The routine below calls the same function if the player just waits.
        leave = [=, this] { ShowRankUp(newRank, oldRank); };
        StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(bUI->resultUIDelay + RankUpDelay, leave));
        const auto rankUpInfo = std::make_shared<ArenaRankUpInfo>(
            ArenaRankUpInfo{UserInfo::nickname, _info->enemyNickName, newRank, oldRank});
        EventManager::QueueSimpleEvent(CustomEventType::ArenaRankUp, rankUpInfo);
    }
    ShowBattleResult(result);
    bUI->ShowNoStarResult(result, leave, award);
}

// Opens the window of a new best rank: after a delay, or earlier if the player leaves the result screen.
void ArenaBattleManager::ShowRankUp(int newRank, int oldRank) {
    // Both the delayed routine and the result screen can get here; whichever comes second finds
    // the window already created.
    if (rankWindow) return;
    rankWindow = Templates::Create<NewRankWindow>("Prefabs/UI/NewRankWindow", bUI->gameObject);
    rankWindow->OnCloseAction.Add({this, [this] { LeaveBattle(); }});
    rankWindow->Show(newRank, oldRank);
}

// Registers the scene under the name that ArenaWindow passes to GoScene. It has a single stage,
// matching the stage count in PrepareFight.
static const SceneTemplate arena("ArenaBattle", [] { BattleScene{.stages = 1}.Build<ArenaBattleManager>(); });
