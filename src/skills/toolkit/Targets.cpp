/*
 * Asks the battle manager for the fighters of a side, seen from the caster's present side, and
 * narrows the lists by distance, angle, health, attribute or chance. The searches by position
 * filter a copy of the list, and the choices of a single fighter give nullptr when there is nobody
 * to choose. Ties are settled by the order of the list, though not in the same way everywhere.
 * Chances pass through ProbabilityHappen, which limits them to the range from 0 to 1.
 */
#include <algorithm>
#include <glm/geometric.hpp>

#include "app/EngineUtils.h"
#include "battle/flow/BattleManager.h"
#include "platform/base/Random.h"
#include "skills/BaseSkill.h"
#include "skills/toolkit/IsInSector.h"

// This file implements the functions of BaseSkill that find targets or draw random numbers.

static glm::vec3 PositionOf(const Fighter* fighter) {
    return fighter->gameObject->Position();
}

static float Distance(const glm::vec3& from, const Fighter* to) {
    return glm::distance(from, PositionOf(to));
}

static auto IsNearerTo(const glm::vec3& position) {
    // Orders by distance to a fixed point. The position is captured by value because the
    // comparison is used after this function has returned.
    return [position](const Fighter* a, const Fighter* b) { return Distance(position, a) < Distance(position, b); };
}

// Takes the list by value and filters that copy. A fighter exactly at the radius stays in, and the
// remaining order is kept.
static FighterList FightersWithin(FighterList list, const glm::vec3& center, float radius) {
    std::erase_if(list, [&](const Fighter* each) { return Distance(center, each) > radius; });
    return list;
}

bool BaseSkill::ProbabilityHappen(float percent) {
    return EngineUtils::ProbabilityHappen(std::clamp(ToPercent(percent), 0.0f, 1.0f));
}

float BaseSkill::LevelProbability(const Fighter* target, float percent, float lvDecreasePercent) const {
    // Only a target above the skill's level lowers the chance: level 12 against 10 takes the
    // decrease off twice, level 8 against 10 not at all.
    const int levelDifference = std::max(0, target->attribute->level - level());
    return std::max(0.0f, ToPercent(percent) - ToPercent(lvDecreasePercent) * static_cast<float>(levelDifference));
}

bool BaseSkill::LevelProbabilityHappen(Fighter* target, float lvDecreasePercent, BuffTextType resistText) const {
    // A target of the same or a lower level is hit without drawing a random number. A higher one
    // is drawn against a chance that starts at 1 and falls with the difference in levels.
    if (target->attribute->level <= level() || ProbabilityHappen(LevelProbability(target, 1, lvDecreasePercent)))
        return true;
    // The text appears only when the target resisted, and BuffTextType::None suppresses it.
    ShowBuffText(target, resistText);
    return false;
}

// The common test before acting on a fighter. Exists comes first, so that null or a removed
// fighter is not asked for its state.
bool BaseSkill::IsTargetValid(const Fighter* target) {
    return Exists(target) && target->IsSelfValid() && target->isReady;
}

// --- Fighters by side

FighterList BaseSkill::GetAllEnemy(FighterAttackType type) const {
    return BattleManager::instance()->GetEnemyFighterList(m_actor->curSide, type);
}

FighterList BaseSkill::GetAllFriend(FighterAttackType type) const {
    return BattleManager::instance()->GetFriendFighterList(m_actor->curSide, type);
}

FighterList BaseSkill::GetTargets(BattleSide side, FighterAttackType type) const {
    if (side == BattleSide::All) return BattleManager::instance()->GetAllFighterList(type);
    // Compares with the side on which the caster fights now, so the same argument can mean friends
    // at one time and enemies at another if that side changes.
    return side == m_actor->curSide ? GetAllFriend(type) : GetAllEnemy(type);
}

Fighter* BaseSkill::GetEnemyLord() const {
    return BattleManager::instance()->GetEnemyLord(m_actor->curSide);
}

Fighter* BaseSkill::GetFriendLord() const {
    return BattleManager::instance()->GetFriendLord(m_actor->curSide);
}

// --- Fighters by position

FighterList BaseSkill::GetEnemyInFrontSector(float sectorDegree, float radius, FighterAttackType type) const {
    FighterList list = GetEnemySurround(radius, type);
    // The angle counts to each side of the caster's front, so 60 covers a sector of 120 degrees.
    // Enemies at the caster's own position count as inside.
    std::erase_if(list, [&](const Fighter* enemy) { return !IsInSector(m_actor, enemy, sectorDegree); });
    return list;
}

FighterList BaseSkill::GetEnemySurround(float radius, FighterAttackType type) const {
    return FightersWithin(GetAllEnemy(type), PositionOf(m_actor), radius);
}

FighterList BaseSkill::GetEenmyInCircle(const glm::vec3& center, float radius, FighterAttackType type) const {
    return FightersWithin(GetAllEnemy(type), center, radius);
}

FighterList BaseSkill::GetTargetSurround(BattleSide side, float radius) const {
    return FightersWithin(GetTargets(side), PositionOf(m_actor), radius);
}

Fighter* BaseSkill::GetNearestEnemy() const {
    const FighterList list = GetAllEnemy();
    const auto found = std::min_element(list.begin(), list.end(), IsNearerTo(PositionOf(m_actor)));
    // An empty list makes min_element return the end, which must not be dereferenced. Among
    // equally near enemies the first in the list wins.
    return found == list.end() ? nullptr : *found;
}

Fighter* BaseSkill::GetFarthestEnemy() const {
    const FighterList list = GetAllEnemy();
    // Uses the same ordering as the nearest search but takes its maximum; the first of equally far
    // enemies wins.
    const auto found = std::max_element(list.begin(), list.end(), IsNearerTo(PositionOf(m_actor)));
    return found == list.end() ? nullptr : *found;
}

// --- Fighters by health or another attribute

float BaseSkill::TargetCurHpPercent(const Fighter* target) {
    const FighterBattleAttribute& attribute = *target->attribute;
    // A fraction, not a percentage: 50 of 200 health gives 0.25. A maximum of zero gives 0 and
    // thereby avoids the division, so such a fighter ranks among the weakest.
    return attribute.maxHp == 0 ? 0 : static_cast<float>(attribute.curHp) / static_cast<float>(attribute.maxHp);
}

Fighter* BaseSkill::GetWeakestTarget(const FighterList& from) {
    Fighter* weakest = nullptr;
    // The comparison includes equality, so of several equally weak fighters the last in the list
    // is chosen.
    for (Fighter* each : from)
        if (!weakest || TargetCurHpPercent(each) <= TargetCurHpPercent(weakest)) weakest = each;
    return weakest;
}

void BaseSkill::SortByCurWeaknessDown(FighterList& list) {
    // Puts the lowest share of health first. The stable sort keeps fighters with equal shares in
    // their former order.
    std::stable_sort(list.begin(), list.end(),
                     [](const Fighter* a, const Fighter* b) { return TargetCurHpPercent(a) < TargetCurHpPercent(b); });
}

// Ranks by physical power alone. The first enemy is taken whatever his power, and later ones must
// exceed the maximum, so the earlier of two equals wins.
Fighter* BaseSkill::GetPowerfulEnmey(FighterAttackType type) const {
    Fighter* strongest = nullptr;
    int maxPower = 0;
    for (Fighter* enemy : GetAllEnemy(type)) {
        if (strongest && enemy->attribute->power_physical <= maxPower) continue;
        strongest = enemy;
        // The maximum does not fall below 0, so an enemy without positive power cannot replace the
        // one already found.
        maxPower = std::max(0, enemy->attribute->power_physical);
    }
    return strongest;
}

Fighter* BaseSkill::GetAttrSortTarget(const FighterList& from, FighterAttrEnum attribute, SortType sort) {
    Fighter* best = nullptr;
    int bestValue = 0;
    for (Fighter* each : from) {
        const int value = each->attribute->GetAttrValueByType(attribute);
        // Only a worse value is skipped, so the last of several equals wins. Any sort other than
        // Max looks for the smallest value.
        if (best && (sort == SortType::Max ? value < bestValue : value > bestValue)) continue;
        best = each;
        bestValue = value;
    }
    return best;
}

bool BaseSkill::IsTargetHaveJiban(const Fighter* target, int jibanId) {
    return IsTargetValid(target) && target->IsJiBanActive(jibanId);
}

// --- Random choice

Fighter* BaseSkill::GetRandomTarget(const FighterList& from) {
    // The size is passed as the upper bound, so this relies on Range leaving that bound out; the
    // empty list is handled beforehand.
    return from.empty() ? nullptr : from[static_cast<size_t>(Random::Range(0, static_cast<int>(from.size())))];
}

Fighter* BaseSkill::GetRandomEnemy() const {
    return GetRandomTarget(GetAllEnemy());
}

// Prefers the given type with the given probability. If the draw fails, or there is no enemy of
// that type, any enemy is chosen, who may by chance be of that type too.
Fighter* BaseSkill::GetRandomEnemy(FighterAttackType type, float probability) const {
    Fighter* found =
        type != AnyAttackType && ProbabilityHappen(probability) ? GetRandomTarget(GetAllEnemy(type)) : nullptr;
    return found ? found : GetRandomEnemy();
}

FighterList BaseSkill::GetRandomFightersWithCount(int count, FighterList from) {
    // Removes random fighters until the count is reached: 5 with a count of 2 lose three, and the
    // others keep their order. A shorter list is returned whole, and a negative count empties it.
    while (static_cast<int>(from.size()) > std::max(0, count))
        from.erase(from.begin() + Random::Range(0, static_cast<int>(from.size())));
    return from;
}
