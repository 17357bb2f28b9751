/*
 * Answers the targeting questions of NormalSkill and TriggerSkill: who belongs to a group, who is
 * chosen, and who stands in an area. GetFightersInRange is the common base, which turns a range
 * value into fighters relative to the actor's current side. SetSkillCastTarget narrows such a
 * group to the chosen fighters, and SetAOEActTarget collects those around one chosen fighter. The
 * functions keep no state between calls.
 */
#include "skills/legacy/SkillTargetFinder.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "app/EngineUtils.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "platform/base/Random.h"
#include "skills/toolkit/IsInSector.h"

bool SkillTargetFinder::IsTargetInCircle(const Fighter* center, const Fighter* target, float radius) {
    return glm::distance(center->gameObject->Position(), target->gameObject->Position()) <= radius;
}

bool SkillTargetFinder::IsTargetInFrontSector(const Fighter* center, const Fighter* target, float degree,
                                              float radius) {
    return IsTargetInCircle(center, target, radius) && IsInSector(center, target, degree);
}

SkillTargetFinder::List SkillTargetFinder::GetFightersInRange(const Fighter* actor, TargetChooseRange range) {
    const BattleManager& battle = *BattleManager::instance();
    // Turns a missing fighter into an empty list, so the results never contain null from a
    // single-fighter range.
    const auto toList = [](Fighter* fighter) { return fighter ? List{fighter} : List(); };
    switch (range) {
        case TargetChooseRange::AllFriend: return battle.GetFriendFighterList(actor->curSide, FighterAttackType::None);
        case TargetChooseRange::AllEnemy: return battle.GetEnemyFighterList(actor->curSide, FighterAttackType::None);
        case TargetChooseRange::AllUnits: return battle.GetAllFighterList(FighterAttackType::None);
        case TargetChooseRange::FriendLord: return toList(battle.GetFriendLord(actor->curSide));
        case TargetChooseRange::EnemyLord: return toList(battle.GetEnemyLord(actor->curSide));
        case TargetChooseRange::Self: return toList(const_cast<Fighter*>(actor));
        // The current attack target counts only while it is valid and within attack range;
        // otherwise the list is empty.
        case TargetChooseRange::NormalAttackTarget:
            return toList(actor->IsTargetValid() && actor->IsTargetInAttackRange() ? actor->target : nullptr);
        default: return {};
    }
}

// For these styles the targets come from collisions or from the caller, so no search is made.
static bool IsTargetSetByCaller(TargetChooseStyle style) {
    return style == TargetChooseStyle::Collider || style == TargetChooseStyle::OutsideParam;
}

bool SkillTargetFinder::AnyChooseActTarget(const Fighter* actor, const NormalSkillConfig& row) {
    // Skills with targets set elsewhere always pass, since their targets can't be known from the
    // range.
    return IsTargetSetByCaller(row.chooseStyle) || !GetFightersInRange(actor, row.chooseRange).empty();
}

void SkillTargetFinder::SetSkillCastTarget(const Fighter* actor, const NormalSkillConfig& row, List& list) {
    // Leaves the list as it was, so targets that are already there survive.
    if (IsTargetSetByCaller(row.chooseStyle)) return;
    list = GetFightersInRange(actor, row.chooseRange);
    if (row.chooseStyle != TargetChooseStyle::Random) return;

    // Empties the output and keeps the candidates apart, so that picks can be moved over one by
    // one.
    List remainingFighters = std::exchange(list, {});
    // A maximum of 0 or less takes every candidate. With 5 candidates, a maximum of 3 picks 3 and
    // a maximum of 8 picks 5, so the loop below can't run out of fighters.
    const size_t count = row.maxChooseTargetNum > 0
                             ? std::min(remainingFighters.size(), static_cast<size_t>(row.maxChooseTargetNum))
                             : remainingFighters.size();
    while (list.size() < count) {
        List pool = remainingFighters;
        // A value of 50 means no preference, and the draw is made from all the remaining fighters.
        if (row.probabilty_ChooseMeleeTarget != 50) {
            const bool choosesMelee = EngineUtils::ProbabilityHappen(row.probabilty_ChooseMeleeTarget);
            std::erase_if(pool, [choosesMelee](const Fighter* each) {
                // Keeps only melee fighters if the roll chose melee, and only the others if it
                // didn't.
                return (each->attribute->attackType == FighterAttackType::Melee) != choosesMelee;
            });
            // If nobody of the preferred kind is left, the draw falls back to everyone, so each
            // pass still picks one fighter.
            if (pool.empty()) pool = remainingFighters;
        }
        list.push_back(pool[static_cast<size_t>(Random::Range(0, static_cast<int>(pool.size())))]);
        // Removing the pick prevents it from being drawn twice.
        std::erase(remainingFighters, list.back());
    }
}

void SkillTargetFinder::SetAOEActTarget(const Fighter* actor, const NormalSkillConfig& row, const Fighter* center,
                                        List& out) {
    if (row.aoeChooseRange == TargetChooseRange::FriendLord || row.aoeChooseRange == TargetChooseRange::EnemyLord)
        return;
    const float degree =
        row.aoeTargetStyle == AoeTargetChooseStyle::Sector_In_Front_Of_ChooseTarget ? row.sectorDegree : 180;
    // Appends to the output without clearing it, so that TargetFilter can gather the areas of
    // several centers.
    for (Fighter* each : GetFightersInRange(actor, row.aoeChooseRange))
        if (IsTargetInFrontSector(center, each, degree, row.areaRadius)) out.push_back(each);
}

bool SkillTargetFinder::LogicCompare(LogicMethod method, int value, int reference, ValueType valueType, int relative) {
    // For percentages, the threshold is a share of the reference: 30 percent of 200 gives 60. The
    // product is computed in 64 bits so that it can't overflow, and the division drops fractions,
    // so 33 percent of 50 gives 16.
    const int64_t threshold =
        valueType == ValueType::Percentage ? int64_t{reference} * relative / 100 : int64_t{reference};
    switch (method) {
        case LogicMethod::Equal: return value == threshold;
        case LogicMethod::LessOrEqual: return value <= threshold;
        case LogicMethod::GreaterOrEqual: return value >= threshold;
        // A method without a comparison here accepts every value.
        default: return true;
    }
}
