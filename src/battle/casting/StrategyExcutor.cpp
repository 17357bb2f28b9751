/*
 * Drives one side's casts from a routine that ticks once per second: it first handles the lord's
 * transformation, then tries the current entry of the plan. A successful cast loads the next entry
 * for the following tick, and a refused one is kept as the waiting entry. Events change the plan
 * between ticks, when a fighter is finally dead or the player casts the waiting skill himself. The
 * fighters and the plan must be set before work starts.
 */
#include "battle/casting/StrategyExcutor.h"

#include "app/EngineUtils.h"
#include "battle/BattleStrategy.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/fighter/FighterView.h"
#include "battle/lord/Lord.h"
#include "skills/BaseSkill.h"

void StrategyExcutor::Init() {
    EventManager::AddEventListener(CustomEventType::Fighter_start_cast, {this, &StrategyExcutor::OnStartCast});
    EventManager::AddEventListener(CustomEventType::Fighter_reallyDead, {this, &StrategyExcutor::OnFighterDead});
    EventManager::AddEventListener(CustomEventType::Battle_Win, {this, &StrategyExcutor::StopWork});
    EventManager::AddEventListener(CustomEventType::Battle_Lose, {this, &StrategyExcutor::StopWork});
}

void StrategyExcutor::Init(BattleSide theSide, std::shared_ptr<BattleStrategy> strategy,
                           const std::vector<Fighter*>& controlFighterList, Lord* controlLord,
                           bool keepsTurnsOfFallen) {
    _side = theSide;
    _keepsTurnsOfFallen = keepsTurnsOfFallen;
    _controlLord = controlLord;
    _controlFighterMap.clear();
    // Filled before the plan is checked below, because FighterSkillCorrect looks the fighters up
    // here.
    for (Fighter* fighter : controlFighterList) _controlFighterMap.emplace(fighter->attribute->id, fighter);
    _curStrategy = std::move(strategy);
    if (!_curStrategy) return;
    // A copy of the list, so that removing entries from the plan doesn't disturb the loop.
    const std::vector<Entry> entries = _curStrategy->CastList();
    for (const Entry& entry : entries)
        if (!FighterSkillCorrect(*entry)) _curStrategy->RemoveSkillAndMoveIndex(entry);
}

void StrategyExcutor::StartWork() {
    // A second call while the routine runs does nothing; two routines would double the rate of
    // casts.
    if (!m_castRoutine.IsRunning()) m_castRoutine = StartRoutine(WorkTick());
}

void StrategyExcutor::StopWork() {
    m_castRoutine.Stop();
}

Routine StrategyExcutor::WorkTick() {
    while (true) {
        LordStartTransform();
        CastCurSkill();
        co_await Seconds(1);
    }
}

void StrategyExcutor::LordStartTransform() {
    if (!Exists(_controlLord)) return;
    if (!_controlLord->IsInTransformCd()) _controlLord->OnTransformCommand();
    if (!_controlLord->isInTransform()) return;
    // Runs at each tick, so as long as the lord stays transformed, both skills are tried again
    // every second.
    StartRoutine(EngineUtils::TimeCountDown(0.5f, [this] { _controlLord->CastTransformActiveSkill(); }));
    StartRoutine(EngineUtils::TimeCountDown(2.5f, [this] { _controlLord->CastTransformChooseSkill(); }));
}

void StrategyExcutor::CastCurSkill() {
    if (!_curStrategy) return;
    // The waiting entry is cleared before the cast. Otherwise a Fighter_start_cast raised during
    // the plan's own cast would make OnStartCast move on as well, and one entry would be passed
    // over.
    if (_curWaitSkill) _curSkillInfo = std::exchange(_curWaitSkill, nullptr);
    // A dead fighter keeps his entry until he can't be revived any more.
    if (!_curSkillInfo || !FindAvailableFighter(_curSkillInfo->FighterId) || FighterCastSkill(*_curSkillInfo)) {
        // Only loads the entry, which is cast at the next tick at the earliest. The first tick has
        // no entry yet, so it just comes here.
        MoveToNextSkill();
    } else {
        _curWaitSkill = std::exchange(_curSkillInfo, nullptr);
    }
}

void StrategyExcutor::MoveToNextSkill() {
    _curWaitSkill = nullptr;
    _curSkillInfo = _curStrategy->GetNextCastSkillInfo();
    // An unusable entry becomes null, and the next tick does nothing but load the one after it.
    // This is how a cleared entry uses up its turn.
    if (_curSkillInfo && (!_curSkillInfo->Available() || !FindAvailableFighter(_curSkillInfo->FighterId)))
        _curSkillInfo = nullptr;
}

bool StrategyExcutor::FighterSkillCorrect(const AutoCastSkillInfo& info) const {
    const Fighter* fighter = FindAvailableFighter(info.FighterId);
    if (!info.Available() || !fighter) return false;
    const bool isSpecialSkill = fighter->specialSkill && fighter->specialSkill->SkillId() == info.SkillTypeId;
    // Heroes are planned with their special skill alone, a lord also with any of his normal
    // skills.
    return isSpecialSkill || (fighter->IsLord() && fighter->normalSkillMap.Contains(info.SkillTypeId));
}

// Refused until the last hit of a running cast: the new cast would cut off one of the fighter's own skills.
bool StrategyExcutor::FighterCastSkill(const AutoCastSkillInfo& info) const {
    constexpr float LastHitSeconds = 0.8f;  // in the clip "cast"
    // Not checked for null: CastCurSkill has made sure that the fighter is available.
    Fighter* fighter = FindAvailableFighter(info.FighterId);
    if (fighter->CurrentCast() && fighter->view->body.animator->ClipSeconds() <= LastHitSeconds) return false;
    return fighter->IsLord() ? fighter->CastNormalSkill(info.SkillTypeId) : fighter->CastSpecialSkill();
}

Fighter* StrategyExcutor::FindAvailableFighter(int fighterId) const {
    const auto found = _controlFighterMap.find(fighterId);
    return found != _controlFighterMap.end() && Exists(found->second) && found->second->IsSelfValid() ? found->second
                                                                                                      : nullptr;
}

// Compares the side as well, since both sides can use the same ids.
bool StrategyExcutor::ControlsFighter(const Fighter* fighter) const {
    // A true result also guarantees that there is a plan, which OnFighterDead relies on.
    if (!fighter || fighter->initSide != _side || !_curStrategy) return false;
    const auto found = _controlFighterMap.find(fighter->attribute->id);
    return found != _controlFighterMap.end() && found->second == fighter;
}

// If the plan waits for a fighter's cast, and the player casts this skill, the plan moves on to its next entry. The
// fighter's own skills don't count: the plan also waits while they run.
void StrategyExcutor::OnStartCast(BaseEventBody& info) {
    const auto* fighter = dynamic_cast<Fighter*>(info.dispather());
    const auto* skill = info.eventData().Object<BaseSkill>();
    if (_curWaitSkill && skill && skill->SkillId() == _curWaitSkill->SkillTypeId && ControlsFighter(fighter) &&
        _curStrategy->GetFighterSkill(fighter->attribute->id) == _curWaitSkill)
        MoveToNextSkill();
}

void StrategyExcutor::OnFighterDead(BaseEventBody& info) {
    const auto* fighter = dynamic_cast<Fighter*>(info.dispather());
    if (!ControlsFighter(fighter)) return;
    const int id = fighter->attribute->id;
    _controlFighterMap.erase(id);
    const Entry entry = _curStrategy->GetFighterSkill(id);
    if (!entry) return;
    if (_keepsTurnsOfFallen)
        entry->Clear();
    else
        _curStrategy->RemoveSkillAndMoveIndex(entry);
    // The local pointer keeps the removed entry alive for this comparison. If the entry was loaded
    // but not waiting, the next tick finds no fighter for it and moves on.
    if (entry == _curWaitSkill) MoveToNextSkill();
}
