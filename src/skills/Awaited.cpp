// Stands in for what the battle's flow and the lord bring: goes with them.
#include "battle/flow/BattleManager.h"
#include "battle/lord/Lord.h"
#include "battle/lord/MagicManager.h"
#include "battle/ui/SkillUI.h"

// At link time, a weak definition gives way to an ordinary one of the same function, so the two
// don't clash as duplicate symbols.
#define AWAITED __attribute__((weak))

// Asks GetFriendLord for the opposite side, so the choice between the two lords is made in one
// place.
AWAITED Fighter* BattleManager::GetEnemyLord(BattleSide fromSide) const {
    return GetFriendLord(Opposite(fromSide));
}
AWAITED Fighter* BattleManager::GetFriendLord(BattleSide fromSide) const {
    return fromSide == BattleSide::User ? userLord : enemyLord;
}
AWAITED Camera* BattleManager::battleCamera() {
    return Camera::Main();
}
// The angles are in radians: the user's side keeps the unrotated direction, and the other side is
// turned by half a circle around the y axis.
AWAITED glm::quat BattleManager::GetPositiveDirection(BattleSide side) const {
    return glm::quat(glm::vec3(0, side == BattleSide::User ? 0 : 3.14159265f, 0));
}
AWAITED GameObject* BattleManager::GetStageStartPoint(BattleSide) const {
    return nullptr;
}
AWAITED glm::vec3 BattleManager::GetTargetChoosePlaneInsert(const glm::vec2&) {
    return glm::vec3(0);
}
AWAITED int MagicManager::curMana() const {
    return 0;
}
AWAITED void MagicManager::CostMana(int) {}
AWAITED void MagicManager::Recovery(float) {}
AWAITED void MagicManager::FrozenMagicInDuration(float) {}
AWAITED void SkillUI::Init(const std::string&, int, OnClickAction, bool, int) {}
AWAITED void SkillUI::ShowCanCast(bool) {}
AWAITED void SkillUI::ShowFighterDead() {}
