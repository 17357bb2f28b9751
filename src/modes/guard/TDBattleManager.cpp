/*
 * Runs a guard battle from its set-up to the server's reply. InitMode fills waveQueue,
 * StartNewStage puts the first wave on the field, and MoveToNextWave then prepares one wave at a
 * time, which NewWaveComing creates when its timer ends or CheckStageResult finds few enough
 * enemies left. Enemies of later waves wait in m_arrivingEnemies until RegisterArrivedEnemy moves
 * them into the fight, and until then the code here has to count them and handle their deaths. The
 * number of waves held, one less than the waves that have arrived, decides the reward unless the
 * battle is won.
 */
#include "modes/guard/TDBattleManager.h"

#include <algorithm>
#include <cmath>

#include "app/ui/TipOption.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/MonsterInfo.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/ui/BattleUI.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/modes/GuardBattleConfig.h"
#include "game/GameManager.h"
#include "modes/guard/TDBattleInfo.h"
#include "modes/guard/TdBattleResultWindow.h"
#include "modes/guard/scenery/Rampart.h"
#include "net/ActionType.h"
#include "net/records/NetChangeItemInfo.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"

static constexpr float WaveDelay = 1.5f;  // seconds until the next wave of enemies appears, once few enough are left

// Fighters beyond the number of positions share the last one.
static const GameObject& GetWaveSlot(const std::vector<GameObject*>& slots, int index) {
    // With 3 slots, index 5 gives slot 2. The list must not be empty, since its size minus one
    // would wrap around.
    return *slots[std::min(static_cast<size_t>(index), slots.size() - 1)];
}

// --- Duration, set-up and start of the battle

int TDBattleManager::battleTime() const {
    return tdInfo ? tdInfo->battleTime : 0;
}

void TDBattleManager::InitMode() {
    EventManager::AddEventListener(CustomEventType::Fighter_Hit_BattleTrigger,
                                   {this, &TDBattleManager::OnFighterHitTrigger});
    EventManager::AddEventListener(CustomEventType::Fighter_dead, {this, &TDBattleManager::OnArrivingEnemyDead});
    curStageSlots = sceneConfig->GetCurStageSlot(1);
    // The cast gives null if the current battle is of another kind, and the set-up ends there.
    tdInfo = std::dynamic_pointer_cast<TDBattleInfo>(GameManager::m_instance->curBattleInfo);
    if (!tdInfo) {
        Log::Error("a guard battle without a set-up");
        return;
    }
    tdModeConfig = ConfigManager::tdBattleConfig.GetConfigByID(tdInfo->typeId);
    // The queue is a copy, because waves are removed from it as they come while the shared table
    // has to stay as it is.
    if (tdModeConfig) waveQueue.assign(tdModeConfig->waveIDSequence.begin(), tdModeConfig->waveIDSequence.end());
    // Taken before StartNewStage removes the first entry, so it stays the full number for the
    // progress display and the result of a win.
    m_totalWaveCnt = static_cast<int>(waveQueue.size());
    CreateUserSquad(tdInfo->allUserFighterList);
    AddZhenFaAndJiBanToFighterList(userFighterList, tdInfo->UserZhenFaAttribute.get(), tdInfo->AllActiveJiBan);
    SetCurWaveCnt(0);
    // Has to follow CreateUserSquad, which provides the fighters to be recorded.
    starRecorder.emplace().StartRecord(userFighterList);
    InitUserAutoPlay(tdInfo->userStrategy);
}

// Quitting brings the reward for the waves that were held, a restart doesn't.
void TDBattleManager::InitPauseMenu() {
    // Asks for confirmation only if there is a reward to lose. During the first wave HeldWaves is
    // 0 and the restart happens at once; during the third it is 2. Declining goes back to the
    // paused state.
    const auto restart = [this] {
        if (HeldWaves() == 0) return OnRestart();
        TipOption::Ask(
            Format("已守住{0}波敌人，重新开战会失去奖励。\n确定重新开战吗？", HeldWaves()), [this] { OnRestart(); },
            [this] { OnPauseGame(true); });
    };
    bUI->InitPauseAction(
        true, [this] { QuitBattle(); }, [this] { OnResume(); }, restart);
}

void TDBattleManager::DesposeMode() {
    // Without this, a pending countdown could still create a wave while the battle is being taken
    // down.
    waveCntDown.Stop();
    resultWindow->StartDespose();
}

// Changes to the count go through here, so that the number, the progress display and the
// background stay in step. The background is optional.
void TDBattleManager::SetCurWaveCnt(int count) {
    m_curWaveCnt = count;
    bUI->ShowStageProgress(count, m_totalWaveCnt);
    if (rampart) rampart->ShowWaveProgress(count, m_totalWaveCnt);
}

void TDBattleManager::StartNewStage() {
    const TDBattleWaveConfig* firstWave = nullptr;
    // Skips IDs without a configuration. The removal also runs after the pass that finds a wave,
    // so that wave leaves the queue too: with 7 unknown and 8 known, the queue 7, 8, 9 ends as 9.
    for (; !firstWave && !waveQueue.empty(); waveQueue.pop_front())
        firstWave = ConfigManager::tdWaveConfig.GetConfigByID(waveQueue.front());
    if (!firstWave) {
        Log::Error("a guard battle without waves");
        LeaveBattle();
        return;
    }
    // The player's fighters get their places by position index. CheckStageResult later sends them
    // into the same running state between waves.
    for (Fighter* fighter : userFighterList)
        fighter->nextStagePosition = GetWaveSlot(curStageSlots->leftBattleSlots, fighter->postionIndex).Position();
    SetCurWaveCnt(1);
    CreateWave(*firstWave, true);
    StartWaitingForFighters();
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Stage_Start, this));
}

void TDBattleManager::OnAllFighterReady() {
    // Lets only the first call through. From here on FighterReady treats a ready fighter as a
    // newcomer or as one who returned to his place.
    if (std::exchange(isFightStared, true)) return;
    bUI->ShowChangeStage(1, 1, [this] { StartFight(); });
    // Prepares the second wave right away rather than in the callback that starts the fight, so a
    // time limit starts counting here.
    MoveToNextWave();
}

// --- Waves

void TDBattleManager::CreateWave(const TDBattleWaveConfig& wave, bool isFirstWave) {
    const bool appearsInFront = wave.enmeyInitPosition == AppearPosition::Front;
    const auto& from = appearsInFront ? tdConfig->frontEnemyInitPosition : tdConfig->behindEnemyInitPosition;
    const auto& to = appearsInFront ? tdConfig->frontEnemyPosition : tdConfig->behindEnemyPosition;
    // Counts only enemies that were created, so an unknown monster leaves no gap: of three IDs
    // with an unknown second one, the others take slots 0 and 1. The lord is added last and takes
    // the next slot.
    int index = 0;
    const auto addEnemy = [&](int monsterId, bool isLord) {
        Fighter* fighter = CreateEnemy(monsterId, isLord, GetWaveSlot(from, index), index);
        if (!fighter) return;
        fighter->nextStagePosition = GetWaveSlot(to, index++).Position();
        // The first wave is registered at once, since the battle waits for its fighters before it
        // starts. Later enemies stay unregistered while they walk in.
        if (isFirstWave) {
            Register(fighter);
        } else {
            m_arrivingEnemies.push_back(fighter);
            fighter->stateMachine->ChangeToState(FighterRunToNextStage());
        }
    };
    for (const int monsterId : wave.enemyIDList) addEnemy(monsterId, false);
    if (wave.enemyLordID != 0) addEnemy(wave.enemyLordID, true);
}

Fighter* TDBattleManager::CreateEnemy(int monsterId, bool isLord, const GameObject& spawnPoint, int index) {
    const MonsterInfo& monster = MonsterInfo::GetMonsterInfo(monsterId);
    const FighterConfig* config = ConfigManager::fighterConfig.GetConfigByID(monster.typeID);
    // A monster without a fighter configuration is left out, and the rest of the wave still
    // appears.
    if (!config) return nullptr;
    const auto record =
        FighterBattleAttribute::GetLocalAttr(*config, monster.level, monster.star, monster.stage, monster.skillLv);
    record->id = monsterId;
    record->isLord = isLord;
    return CreateFighter(*record, BattleSide::Enemy, spawnPoint.Position(), spawnPoint.Rotation(), index);
}

void TDBattleManager::MoveToNextWave() {
    // Both fields are reset before the queue is checked. After the last wave the configuration
    // thus stays null, which CheckStageResult needs to declare a win, and the flag of the previous
    // delay can't block the next wave.
    m_nextWaveConfig = nullptr;
    m_isNextWaveDue = false;
    if (waveQueue.empty()) return;
    m_nextWaveConfig = ConfigManager::tdWaveConfig.GetConfigByID(waveQueue.front());
    waveQueue.pop_front();
    // A wave without a time limit gets no countdown here. It waits for CheckStageResult to find
    // few enough enemies left.
    if (m_nextWaveConfig && !m_nextWaveConfig->DisableTimeCondition())
        waveCntDown = StartRoutine(WaitForWave(static_cast<float>(m_nextWaveConfig->timeFromLastWaveCondition)));
}

Routine TDBattleManager::WaitForWave(float seconds) {
    co_await Seconds(seconds);
    NewWaveComing();
}

void TDBattleManager::NewWaveComing() {
    // The wave may come early, while its timer is still running. If that timer went on, it would
    // bring the following wave too soon.
    waveCntDown.Stop();
    // Taking the configuration out of the field makes a second call for the same wave return
    // without effect.
    const TDBattleWaveConfig* wave = std::exchange(m_nextWaveConfig, nullptr);
    if (!wave) return;
    CreateWave(*wave, false);
    curWaveConfig = wave;
    SetCurWaveCnt(m_curWaveCnt + 1);
    MoveToNextWave();
}

void TDBattleManager::CheckStageResult() {
    // Enemies who are still walking in count as well, otherwise the battle could be won while some
    // are on their way.
    const int enemiesLeft = runingEnemyCnt() + static_cast<int>(enemyFighterList.size());
    // Checked before the win, so if both sides are empty the battle is lost.
    if (userFighterList.empty()) {
        SendBattleResult(BattleResult::Lose);
    } else if (!m_nextWaveConfig) {
        if (enemiesLeft == 0) SendBattleResult(BattleResult::Win);
    } else if (enemiesLeft > m_nextWaveConfig->enemyLeftCondition || m_isNextWaveDue) {
        return;
    } else if (m_nextWaveConfig->DisableTimeCondition()) {
        m_isNextWaveDue = true;
        // Loops over a copy, so a state change that alters userFighterList can't invalidate the
        // loop.
        const std::vector<Fighter*> playerFighters = userFighterList;
        for (Fighter* fighter : playerFighters) fighter->stateMachine->ChangeToState(FighterRunToNextStage());
        waveCntDown = StartRoutine(WaitForWave(WaveDelay));
    } else {
        // A wave with a time limit that is still running comes immediately, without the short
        // delay.
        NewWaveComing();
    }
}

// --- Enemies who walk in

void TDBattleManager::FighterReady(Fighter* fighter) {
    // Before the fight the base class collects the ready fighters. Afterwards, a player's fighter
    // looks for a target again, and an enemy has reached his place and is registered.
    if (!isFightStared)
        BattleManager::FighterReady(fighter);
    else if (fighter->IsOnUserSide())
        fighter->stateMachine->ChangeToState(FighterSearchTarget());
    else
        RegisterArrivedEnemy(fighter);
}

// In waves with a time limit, enemies fight as soon as they reach the edge of the field.
void TDBattleManager::OnFighterHitTrigger(BaseEventBody& info) {
    // In a wave without a time limit, enemies walk on past the edge and are normally registered in
    // FighterReady when they arrive.
    if (!isFightStared || (curWaveConfig && curWaveConfig->DisableTimeCondition())) return;
    if (auto* fighter = dynamic_cast<Fighter*>(info.dispather())) RegisterArrivedEnemy(fighter);
}

void TDBattleManager::RegisterArrivedEnemy(Fighter* fighter) {
    // Several paths lead here: the trigger, the arrival and OnFrame. This check makes later calls
    // for the same enemy harmless.
    if (fighter->IsOnUserSide() || fighter->registered) return;
    // If he stayed in the list, runingEnemyCnt would still count him and OnFrame would go on
    // treating him as a newcomer.
    std::erase(m_arrivingEnemies, fighter);
    Register(fighter);
    if (fighter->stateMachine->IsInState(StateEnum::RunToNextStage))
        fighter->stateMachine->ChangeToState(FighterIdle());
    fighter->stateMachine->ChangeToState(FighterSearchTarget());
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Fighter_Registered, fighter));
}

// The base class ignores enemies who are still walking in, so they are handled here.
void TDBattleManager::OnArrivingEnemyDead(BaseEventBody& info) {
    // The number of erased entries tells whether the dead fighter was still walking in. The
    // erasing comes first in the condition, so he leaves the list in any battle state, while the
    // result is checked only during the fight.
    if (std::erase(m_arrivingEnemies, dynamic_cast<Fighter*>(info.dispather())) > 0 &&
        curState == BattleState::Fighting)
        CheckStageResult();
}

static bool IsInVisibleArea(const Fighter& fighter) {
    const glm::vec3 position = fighter.gameObject->Position();
    // The limit is symmetric in z and depends on x: 13.8 at x = 0, but 10.6 at x = 5.
    return std::abs(position.z) <= TDBatteleSceneConfig::MaxVisibleZ(position.x);
}

// An enemy who was hit or stunned while walking in may start to fight too early. If he is visible, he joins the fight
// there; otherwise he continues to walk in.
void TDBattleManager::OnFrame() {
    if (curState != BattleState::Fighting) return;
    // A copy is needed because RegisterArrivedEnemy erases from m_arrivingEnemies during the loop.
    const std::vector<Fighter*> arrivingEnemies = m_arrivingEnemies;
    for (Fighter* fighter : arrivingEnemies) {
        FighterStateMachine& machine = *fighter->stateMachine;
        // These states mean that he has begun to fight. In other states, such as walking, he is
        // left alone.
        if (!machine.IsInState(StateEnum::NormalAttack) && !machine.IsInState(StateEnum::SearchTarget) &&
            !machine.IsInState(StateEnum::RunToTarget))
            continue;
        if (IsInVisibleArea(*fighter))
            RegisterArrivedEnemy(fighter);
        else
            machine.ChangeToState(FighterRunToNextStage());
    }
    for (Fighter* fighter : allFighter) KeepInVisibleArea(*fighter);
}

// Stops a fighter who is knocked back at the edge of the visible area.
void TDBattleManager::KeepInVisibleArea(Fighter& fighter) const {
    if (IsInVisibleArea(fighter)) return;
    glm::vec3 position = fighter.gameObject->Position();
    // Keeps the side he is on and moves him to the limit: at x = 5, a z of -12 becomes -10.6.
    position.z = std::copysign(TDBatteleSceneConfig::MaxVisibleZ(position.x), position.z);
    fighter.gameObject->SetPosition(position);
    // Drops the rest of the knock-back, which could otherwise push him out again.
    fighter.beatBackDis = 0;
}

void TDBattleManager::OnRegisterFighter(Fighter* fighter) {
    const auto& summonSlots = tdConfig->SummonTransforms;
    if (!fighter->IsSummon || !fighter->IsOnUserSide() || summonSlots.empty()) return;
    // Summons take the positions in turn: with three of them, the fourth summon gets the first one
    // again. The check for an empty list above also protects this remainder from a division by
    // zero.
    fighter->nextStagePosition = summonSlots[curSumTransIndex++ % summonSlots.size()]->Position();
}

// --- Reporting the result

void TDBattleManager::SendResultToServer(BattleResult result) {
    waveCntDown.Stop();
    // In a win the last wave is held too, so the total counts. In a defeat during wave 4 the
    // result is 3. The value is kept for OnResultReply.
    winCnt = result == BattleResult::Win ? m_totalWaveCnt : HeldWaves();
    ReportResult(ActionType::GuardBattleResult,
                 ActionParam().Short("battleResult", static_cast<int>(result)).Short("completeWaves", winCnt),
                 [this](const ActionResult& reply) { OnResultReply(reply); });
}

void TDBattleManager::OnResultReply(const ActionResult& reply) {
    // The result in the server's reply decides what is shown, not the one that was sent.
    const auto confirmedResult = static_cast<BattleResult>(reply.Short("battleResult"));
    ShowBattleResult(confirmedResult);
    // A battle that wasn't won and in which no wave was held ends with the plain result display,
    // without the window for awards.
    if (confirmedResult != BattleResult::Win && winCnt == 0) {
        bUI->ShowResult(
            false, [this] { LeaveBattle(); }, nullptr, 1);
        return;
    }
    if (confirmedResult == BattleResult::Win)
        EventManager::DispatchSimpleEvent(CustomEventType::GuardBattleWin, curBattleConfig);
    // The result and the awards are captured by value, because the callback runs after a delay,
    // when the reply may no longer exist.
    bUI->CallAfterResultDelay([this, confirmedResult, awards = reply.List<NetChangeItemInfo>("awardList")] {
        resultWindow->Show(confirmedResult, awards, winCnt, [this] { LeaveBattle(); });
    });
}
