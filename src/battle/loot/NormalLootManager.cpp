/*
 * Splits the battle's loot into one portion per stage at Init and pays out the portion of the
 * current stage as its enemies die. OnStageStart moves the next portion from the queue to
 * _curStageLootInfo, and OnEnemyDie takes from it until the last enemy or a lord empties it.
 * Without a NormalModeBattleInfo the queue stays empty and nothing drops.
 */
#include "battle/loot/NormalLootManager.h"

#include <cmath>

#include "app/EngineUtils.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "battle/ui/BattleUI.h"
#include "platform/base/Numbers.h"
#include "platform/field/Body.h"

void NormalLootManager::Init() {
    BaseLootManager::Init();
    EventManager::AddEventListener(CustomEventType::Stage_Start, {this, &NormalLootManager::OnStageStart});
    const auto* battle = dynamic_cast<const NormalModeBattleInfo*>(info.get());
    if (!battle) return;
    const size_t stageCount = battle->stageQueue.size();
    for (size_t i = 0; i < stageCount; ++i) {
        const float equalSharePerStage = 1 / static_cast<float>(stageCount);
        const float share = i < stageLootPercent.size() ? stageLootPercent[i] : equalSharePerStage;
        // The last stage takes the rest, so rounding loses nothing: 10 gold in three equal stages
        // give 3, 3 and 4.
        _stageLootQueue.push_back(TakeLootShare(i + 1 < stageCount ? share : 1));
    }
}

// Takes a fraction of the battle's total loot; a share of 1 takes everything that is left.
StageLootInfo NormalLootManager::TakeLootShare(float share) {
    // The share refers to the total, and the minimum keeps shares that add up to more than 1 from
    // taking too much. Items round down, so a single one in three equal stages goes to the last.
    const auto takeShare = [&](int totalCount, int& remainingCount, bool roundsDown) {
        const float exactCount = share * static_cast<float>(totalCount);
        const int takenCount =
            share >= 1 ? remainingCount
                       : std::min(remainingCount, roundsDown ? Floor(exactCount) : RoundHalfEven(exactCount));
        remainingCount -= takenCount;
        return takenCount;
    };
    StageLootInfo loot;
    loot.goldNum = takeShare(info->dropGoldNum, remainingLoot.dropGoldNum, false);
    loot.diamondNum = takeShare(info->dropDiamondNum, remainingLoot.dropDiamondNum, false);
    for (const auto& [item, count] : info->dropItemList) {
        const int takenCount = takeShare(count, *remainingLoot.dropItemList.Find(item), true);
        loot.lootItemList.insert(loot.lootItemList.end(), static_cast<size_t>(std::max(0, takenCount)), item);
    }
    return loot;
}

void NormalLootManager::OnStageStart() {
    GetAllLoot();
    _curStageLootInfo = {};
    if (_stageLootQueue.empty()) return;
    _curStageLootInfo = std::move(_stageLootQueue.front());
    _stageLootQueue.pop_front();
}

void NormalLootManager::OnEnemyDie(const Fighter& enemy) {
    StageLootInfo& loot = _curStageLootInfo;
    glm::vec3 position = enemy.gameObject->Position() + enemy.Get<BodyRoot>()->StandingOffset();
    position.y = 0;
    const auto drop = [&](BattleLootType type, int num, int itemId = 0) {
        ProduceBattleLoot(position, {type, itemId, num});
    };
    const auto dropItem = [&] {
        drop(BattleLootType::Item, 1, loot.lootItemList.front());
        loot.lootItemList.pop_front();
    };
    // Counts on the dead enemy having left the list already. With three enemies and 10 gold, the
    // shares 1/3, 1/2 and 1 give 3, 4 (3.5 rounded to even) and 3.
    const size_t otherEnemyCount = BattleManager::instance()->enemyFighterList.size();
    const bool dropsAllLoot = otherEnemyCount == 0 || enemy.IsLord();
    const float share = dropsAllLoot ? 1 : 1 / static_cast<float>(otherEnemyCount + 1);
    while (dropsAllLoot && !loot.lootItemList.empty()) dropItem();
    if (loot.goldNum > 0) {
        const int gold = RoundHalfEven(share * static_cast<float>(loot.goldNum));
        drop(BattleLootType::Gold, gold);
        loot.goldNum -= gold;
    }
    // Diamonds drop all at once. With three enemies each has the same chance: 1/3, then 2/3 * 1/2,
    // and the last one gets them if they are still there.
    if (loot.diamondNum > 0 && EngineUtils::ProbabilityHappen(share))
        drop(BattleLootType::Diamond, std::exchange(loot.diamondNum, 0));
    if (!loot.lootItemList.empty() && EngineUtils::ProbabilityHappen(share)) dropItem();
}
