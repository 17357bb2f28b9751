#include "battle/flow/BattleManager.h"

#include <algorithm>

#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "platform/scene/Time.h"

BattleManager* BattleManager::instance() {
    if (!m_instance) m_instance = FindComponent<BattleManager>();
    return m_instance.Get();
}

void BattleManager::Init() {
    m_instance = this;
    EventManager::AddEventListener(CustomEventType::Fighter_dead, {this, &BattleManager::OnFighterDie});
}

void BattleManager::Despose() {
    m_instance = nullptr;
}

// --- Who is on the field

void BattleManager::Register(Fighter* fighter) {
    if (std::exchange(fighter->registered, true)) return;
    const bool isUser = fighter->curSide == BattleSide::User;
    const bool isMelee = fighter->attribute->attackType == FighterAttackType::Melee;
    (isUser ? userFighterList : enemyFighterList).push_back(fighter);
    (isUser ? (isMelee ? userMeleeFighter : userRangeFighter) : (isMelee ? enmeyMeleeFighter : enemyRangeFighter))
        .push_back(fighter);
    allFighter.push_back(fighter);
    (isMelee ? allMeleeFighter : allRangeFighter).push_back(fighter);
    if (fighter->IsLord() && !isUser) enemyLord = fighter;
    OnRegisterFighter(fighter);
}

void BattleManager::OnFighterDie(BaseEventBody& info) {
    auto* fighter = dynamic_cast<Fighter*>(info.dispather());
    if (!fighter || !std::exchange(fighter->registered, false)) return;
    for (auto* list : {&userFighterList, &userMeleeFighter, &userRangeFighter, &enemyFighterList, &enmeyMeleeFighter,
                       &enemyRangeFighter, &allFighter, &allMeleeFighter, &allRangeFighter})
        std::erase(*list, fighter);
    if (enemyLord == fighter) enemyLord = nullptr;
    if (fighter->initSide == BattleSide::Enemy) OnEnemyDead(fighter);
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Fighter_WipeOut, fighter));
    if (curState == BattleState::Fighting) CheckStageResult();
}

const std::vector<Fighter*>& BattleManager::GetEnemyFighterList(BattleSide fromSide, FighterAttackType type) const {
    return GetFriendFighterList(Opposite(fromSide), type);
}

const std::vector<Fighter*>& BattleManager::GetFriendFighterList(BattleSide fromSide, FighterAttackType type) const {
    const bool isUser = fromSide == BattleSide::User;
    switch (type) {
        case FighterAttackType::Melee: return isUser ? userMeleeFighter : enmeyMeleeFighter;
        case FighterAttackType::Range: return isUser ? userRangeFighter : enemyRangeFighter;
        default: return isUser ? userFighterList : enemyFighterList;
    }
}

const std::vector<Fighter*>& BattleManager::GetAllFighterList(FighterAttackType type) const {
    switch (type) {
        case FighterAttackType::Melee: return allMeleeFighter;
        case FighterAttackType::Range: return allRangeFighter;
        default: return allFighter;
    }
}

void BattleManager::AddSkillUI(SkillUI* ui) {
    if (std::find(_skillUIList.begin(), _skillUIList.end(), ui) == _skillUIList.end()) _skillUIList.push_back(ui);
}

// --- Time

float BattleManager::GetDeltaTime() const {
    return Time::Delta() * m_GameSpeed;
}

void BattleManager::ChangeGameSpeed(BattleSpeedLevel level) {
    constexpr float speeds[] = {1.1f, 1.5f, 1.8f, 2.2f};
    _curGameSpeedLv = level;
    m_GameSpeed = speeds[static_cast<int>(level)];
}

// --- The flow

int BattleManager::battleTime() const {
    return m_info ? m_info->battleTime : 0;
}
void BattleManager::OnForceQuit() {}
void BattleManager::SendResultToServer(BattleResult) {}
void BattleManager::InitPauseMenu() {}
void BattleManager::InitMode() {}
void BattleManager::InitBattleTime() {}
void BattleManager::InitMagicManager() {}
void BattleManager::CreateUserSquad(FighterAttributeList) {}
Fighter* BattleManager::CreateFighter(const FighterBattleAttribute&, BattleSide, const glm::vec3&, const glm::quat&,
                                      int) {
    return nullptr;
}
void BattleManager::StartNewStage() {}
void BattleManager::FighterReady(Fighter*) {}
void BattleManager::OnAllFighterReady() {}
void BattleManager::CheckStageResult() {}
