#include "skills/legacy/SkillTargetFinder.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "app/EngineUtils.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "platform/base/Random.h"
#include "skills/toolkit/StandsBefore.h"

bool SkillTargetFinder::IsTargetInCircle(const Fighter* center, const Fighter* target, float radius) {
    return glm::distance(center->gameObject->Position(), target->gameObject->Position()) <= radius;
}

bool SkillTargetFinder::IsTargetInFrontSector(const Fighter* center, const Fighter* target, float degree,
                                              float radius) {
    return IsTargetInCircle(center, target, radius) && IsInSector(center, target, degree);
}

SkillTargetFinder::List SkillTargetFinder::InRange(const Fighter* actor, TargetChooseRange range) {
    const BattleManager& battle = *BattleManager::instance();
    const auto one = [](Fighter* fighter) { return fighter ? List{fighter} : List(); };
    switch (range) {
        case TargetChooseRange::AllFriend: return battle.GetFriendFighterList(actor->curSide, FighterAttackType::None);
        case TargetChooseRange::AllEnemy: return battle.GetEnemyFighterList(actor->curSide, FighterAttackType::None);
        case TargetChooseRange::AllUnits: return battle.GetAllFighterList(FighterAttackType::None);
        case TargetChooseRange::FriendLord: return one(battle.GetFriendLord(actor->curSide));
        case TargetChooseRange::EnemyLord: return one(battle.GetEnemyLord(actor->curSide));
        case TargetChooseRange::Self: return one(const_cast<Fighter*>(actor));
        case TargetChooseRange::NormalAttackTarget:
            return one(actor->IsTargetValid() && actor->IsTargetInAttackRange() ? actor->target : nullptr);
        default: return {};
    }
}

static bool IsGivenFromOutside(TargetChooseStyle style) {
    return style == TargetChooseStyle::Collider || style == TargetChooseStyle::OutsideParam;
}

bool SkillTargetFinder::AnyChooseActTarget(const Fighter* actor, const NormalSkillConfig& row) {
    return IsGivenFromOutside(row.chooseStyle) || !InRange(actor, row.chooseRange).empty();
}

void SkillTargetFinder::SetSkillCastTarget(const Fighter* actor, const NormalSkillConfig& row, List& list) {
    if (IsGivenFromOutside(row.chooseStyle)) return;
    list = InRange(actor, row.chooseRange);
    if (row.chooseStyle != TargetChooseStyle::Random) return;

    List left = std::exchange(list, {});
    const size_t count =
        row.maxChooseTargetNum > 0 ? std::min(left.size(), static_cast<size_t>(row.maxChooseTargetNum)) : left.size();
    while (list.size() < count) {
        List pool = left;
        if (row.probabilty_ChooseMeleeTarget != 50) {
            const bool melee = EngineUtils::ProbabilityHappen(row.probabilty_ChooseMeleeTarget);
            std::erase_if(pool, [melee](const Fighter* each) {
                return (each->attribute->attackType == FighterAttackType::Melee) != melee;
            });
            if (pool.empty()) pool = left;
        }
        list.push_back(pool[static_cast<size_t>(Random::Range(0, static_cast<int>(pool.size())))]);
        std::erase(left, list.back());
    }
}

void SkillTargetFinder::SetAOEActTarget(const Fighter* actor, const NormalSkillConfig& row, const Fighter* center,
                                        List& out) {
    if (row.aoeChooseRange == TargetChooseRange::FriendLord || row.aoeChooseRange == TargetChooseRange::EnemyLord)
        return;
    const float degree =
        row.aoeTargetStyle == AoeTargetChooseStyle::Sector_In_Front_Of_ChooseTarget ? row.sectorDegree : 180;
    for (Fighter* each : InRange(actor, row.aoeChooseRange))
        if (IsTargetInFrontSector(center, each, degree, row.areaRadius)) out.push_back(each);
}

bool SkillTargetFinder::LogicCompare(LogicMethod method, int value, int reference, ValueType valueType, int relative) {
    const int64_t wanted =
        valueType == ValueType::Percentage ? int64_t{reference} * relative / 100 : int64_t{reference};
    switch (method) {
        case LogicMethod::Equal: return value == wanted;
        case LogicMethod::LessOrEqual: return value <= wanted;
        case LogicMethod::GreaterOrEqual: return value >= wanted;
        default: return true;
    }
}
