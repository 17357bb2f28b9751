#include "modes/guard/TDBattleManager.h"

#include <algorithm>
#include <cmath>

#include "app/GameManager.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/MonsterInfo.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/ui/BattleUI.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/modes/GuardBattleConfig.h"
#include "modes/guard/Rampart.h"
#include "modes/guard/TDBattleInfo.h"
#include "modes/guard/TdBattleResultWindow.h"
#include "net/ActionType.h"
#include "net/records/NetChangeItemInfo.h"
#include "platform/base/Log.h"

static constexpr float WaveDelay = 1.5f;  // seconds until the next wave of enemies appears, once few enough are left

// Fighters beyond the number of positions share the last one.
static const GameObject& PlaceInWave(const std::vector<GameObject*>& places, int index) {
    return *places[std::min(static_cast<size_t>(index), places.size() - 1)];
}

// --- Duration, set-up and start of the battle

int TDBattleManager::battleTime() const {
    return tdInfo ? tdInfo->battleTime : 0;
}

void TDBattleManager::InitMode() {
    EventManager::AddEventListener(CustomEventType::Fighter_Hit_BattleTrigger, {this, &TDBattleManager::OnHitTrigger});
    EventManager::AddEventListener(CustomEventType::Fighter_dead, {this, &TDBattleManager::OnWalkerDead});
    curStageSlots = sceneConfig->GetCurStageSlot(1);
    tdInfo = std::dynamic_pointer_cast<TDBattleInfo>(GameManager::m_instance->curBattleInfo);
    if (!tdInfo) {
        Log::Error("a guard battle without a set-up");
        return;
    }
    tdModeConfig = ConfigManager::tdBattleConfig.GetConfigByID(tdInfo->typeId);
    if (tdModeConfig) waveQueue.assign(tdModeConfig->waveIDSequence.begin(), tdModeConfig->waveIDSequence.end());
    m_totalWaveCnt = static_cast<int>(waveQueue.size());
    CreateUserSquad(tdInfo->allUserFighterList);
    AddZhenFaAndJiBanToFighterList(userFighterList, tdInfo->UserZhenFaAttribute.get(), tdInfo->AllActiveJiBan);
    SetCurWaveCnt(0);
    starRecorder.emplace().StartRecord(userFighterList);
    InitUserAutoPlay(tdInfo->userStrategy);
}

void TDBattleManager::DesposeMode() {
    waveCntDown.Stop();
    resultWindow->StartDespose();
}

void TDBattleManager::SetCurWaveCnt(int count) {
    m_curWaveCnt = count;
    bUI->ShowStageProgress(count, m_totalWaveCnt);
    if (rampart) rampart->ShowWaves(count, m_totalWaveCnt);
}

void TDBattleManager::StartNewStage() {
    const TDBattleWaveConfig* opening = nullptr;
    for (; !opening && !waveQueue.empty(); waveQueue.pop_front())
        opening = ConfigManager::tdWaveConfig.GetConfigByID(waveQueue.front());
    if (!opening) {
        Log::Error("a guard battle without waves");
        LeaveBattle();
        return;
    }
    for (Fighter* fighter : userFighterList)
        fighter->nextStagePosition = PlaceInWave(curStageSlots->leftBattleSlots, fighter->postionIndex).Position();
    SetCurWaveCnt(1);
    CreateWave(*opening, true);
    AwaitFighters();
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Stage_Start, this));
}

void TDBattleManager::OnAllFighterReady() {
    if (std::exchange(isFightStared, true)) return;
    bUI->ShowChangeStage(1, 1, [this] { StartFight(); });
    MoveToNextWave();
}

// --- Waves

void TDBattleManager::CreateWave(const TDBattleWaveConfig& wave, bool isOpening) {
    const bool isFront = wave.enmeyInitPosition == AppearPosition::Front;
    const auto& from = isFront ? tdConfig->frontEnemyInitPosition : tdConfig->behindEnemyInitPosition;
    const auto& to = isFront ? tdConfig->frontEnemyPosition : tdConfig->behindEnemyPosition;
    int index = 0;
    const auto add = [&](int monsterId, bool isLord) {
        Fighter* fighter = CreateEnemy(monsterId, isLord, PlaceInWave(from, index), index);
        if (!fighter) return;
        fighter->nextStagePosition = PlaceInWave(to, index++).Position();
        if (isOpening) {
            Register(fighter);
        } else {
            m_walkingIn.push_back(fighter);
            fighter->stateMachine->ChangeToState(FighterRunToNextStage());
        }
    };
    for (const int monsterId : wave.enemyIDList) add(monsterId, false);
    if (wave.enemyLordID != 0) add(wave.enemyLordID, true);
}

Fighter* TDBattleManager::CreateEnemy(int monsterId, bool isLord, const GameObject& place, int index) {
    const MonsterInfo& monster = MonsterInfo::GetMonsterInfo(monsterId);
    const FighterConfig* config = ConfigManager::fighterConfig.GetConfigByID(monster.typeID);
    if (!config) return nullptr;
    const auto record =
        FighterBattleAttribute::GetLocalAttr(*config, monster.level, monster.star, monster.stage, monster.skillLv);
    record->id = monsterId;
    record->isLord = isLord;
    return CreateFighter(*record, BattleSide::Enemy, place.Position(), place.Rotation(), index);
}

void TDBattleManager::MoveToNextWave() {
    m_nextWaveConfig = nullptr;
    m_isCalled = false;
    if (waveQueue.empty()) return;
    m_nextWaveConfig = ConfigManager::tdWaveConfig.GetConfigByID(waveQueue.front());
    waveQueue.pop_front();
    if (m_nextWaveConfig && !m_nextWaveConfig->DisableTimeCondition())
        waveCntDown = StartRoutine(WaitForWave(static_cast<float>(m_nextWaveConfig->timeFromLastWaveCondition)));
}

Routine TDBattleManager::WaitForWave(float seconds) {
    co_await RealSeconds(seconds);
    NewWaveComing();
}

void TDBattleManager::NewWaveComing() {
    waveCntDown.Stop();
    const TDBattleWaveConfig* wave = std::exchange(m_nextWaveConfig, nullptr);
    if (!wave) return;
    CreateWave(*wave, false);
    curWaveConfig = wave;
    SetCurWaveCnt(m_curWaveCnt + 1);
    MoveToNextWave();
}

void TDBattleManager::CheckStageResult() {
    const int left = runingEnemyCnt() + static_cast<int>(enemyFighterList.size());
    if (userFighterList.empty()) {
        SendBattleResult(BattleResult::Lose);
    } else if (!m_nextWaveConfig) {
        if (left == 0) SendBattleResult(BattleResult::Win);
    } else if (left > m_nextWaveConfig->enemyLeftCondition || m_isCalled) {
        return;
    } else if (m_nextWaveConfig->DisableTimeCondition()) {
        m_isCalled = true;
        const std::vector<Fighter*> ours = userFighterList;
        for (Fighter* fighter : ours) fighter->stateMachine->ChangeToState(FighterRunToNextStage());
        waveCntDown = StartRoutine(WaitForWave(WaveDelay));
    } else {
        NewWaveComing();
    }
}

// --- Enemies who walk in

void TDBattleManager::FighterReady(Fighter* fighter) {
    if (!isFightStared)
        BattleManager::FighterReady(fighter);
    else if (fighter->IsOnUserSide())
        fighter->stateMachine->ChangeToState(FighterSearchTarget());
    else
        ArriveEnemy(fighter);
}

// In waves with a time limit, enemies fight as soon as they reach the edge of the field.
void TDBattleManager::OnHitTrigger(BaseEventBody& info) {
    if (!isFightStared || (curWaveConfig && curWaveConfig->DisableTimeCondition())) return;
    if (auto* fighter = dynamic_cast<Fighter*>(info.dispather())) ArriveEnemy(fighter);
}

void TDBattleManager::ArriveEnemy(Fighter* fighter) {
    if (fighter->IsOnUserSide() || fighter->registered) return;
    std::erase(m_walkingIn, fighter);
    Register(fighter);
    if (fighter->stateMachine->IsIn(StateEnum::RunToNextStage)) fighter->stateMachine->ChangeToState(FighterIdle());
    fighter->stateMachine->ChangeToState(FighterSearchTarget());
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Fighter_Registered, fighter));
}

// The base class ignores enemies who are still walking in, so they are handled here.
void TDBattleManager::OnWalkerDead(BaseEventBody& info) {
    if (std::erase(m_walkingIn, dynamic_cast<Fighter*>(info.dispather())) > 0 && curState == BattleState::Fighting)
        CheckStageResult();
}

static bool IsInSight(const Fighter& fighter) {
    const glm::vec3 place = fighter.gameObject->Position();
    return std::abs(place.z) <= TDBatteleSceneConfig::EdgeOf(place.x);
}

// An enemy who was hit or stunned while walking in may start to fight too early. If he is visible, he joins the fight
// there; otherwise he continues to walk in.
void TDBattleManager::OnFrame() {
    if (curState != BattleState::Fighting) return;
    const std::vector<Fighter*> walking = m_walkingIn;
    for (Fighter* fighter : walking) {
        FighterStateMachine& machine = *fighter->stateMachine;
        if (!machine.IsIn(StateEnum::NormalAttack) && !machine.IsIn(StateEnum::SearchTarget) &&
            !machine.IsIn(StateEnum::RunToTarget))
            continue;
        if (IsInSight(*fighter))
            ArriveEnemy(fighter);
        else
            machine.ChangeToState(FighterRunToNextStage());
    }
    for (Fighter* fighter : allFighter) KeepInSight(*fighter);
}

// Stops a fighter who is knocked back at the edge of the visible area.
void TDBattleManager::KeepInSight(Fighter& fighter) const {
    if (IsInSight(fighter)) return;
    glm::vec3 place = fighter.gameObject->Position();
    place.z = std::copysign(TDBatteleSceneConfig::EdgeOf(place.x), place.z);
    fighter.gameObject->SetPosition(place);
    fighter.beatBackDis = 0;
}

void TDBattleManager::OnRegisterFighter(Fighter* fighter) {
    const auto& places = tdConfig->SummonTransforms;
    if (!fighter->IsSummon || !fighter->IsOnUserSide() || places.empty()) return;
    fighter->nextStagePosition = places[curSumTransIndex++ % places.size()]->Position();
}

// --- Reporting the result

void TDBattleManager::SendResultToServer(BattleResult result) {
    waveCntDown.Stop();
    winCnt = result == BattleResult::Win ? m_totalWaveCnt : std::max(0, m_curWaveCnt - 1);
    ReportResult(ActionType::GuardBattleResult,
                 ActionParam().Short("battleResult", static_cast<int>(result)).Short("completeWaves", winCnt),
                 [this](const ActionResult& reply) { OnResult(reply); });
}

void TDBattleManager::OnResult(const ActionResult& reply) {
    const auto settled = static_cast<BattleResult>(reply.Short("battleResult"));
    ShowBattleResult(settled);
    if (settled != BattleResult::Win && winCnt == 0) {
        bUI->ShowResult(
            false, [this] { LeaveBattle(); }, nullptr, 1);
        return;
    }
    if (settled == BattleResult::Win)
        EventManager::DispatchSimpleEvent(CustomEventType::GuardBattleWin, curBattleConfig);
    bUI->AfterLastBlow([this, settled, awards = reply.List<NetChangeItemInfo>("awardList")] {
        resultWindow->Show(settled, awards, winCnt, [this] { LeaveBattle(); });
    });
}
