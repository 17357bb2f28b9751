#include "battle/loot/NormalLootManager.h"

#include <cmath>

#include "app/EngineUtils.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "battle/ui/BattleUI.h"
#include "platform/base/Numbers.h"

void NormalLootManager::Init() {
    BaseLootManager::Init();
    EventManager::AddEventListener(CustomEventType::Stage_Start, {this, &NormalLootManager::OnStageStart});
    const auto* battle = dynamic_cast<const NormalModeBattleInfo*>(info.get());
    if (!battle) return;
    const size_t stages = battle->stageQueue.size();
    for (size_t i = 0; i < stages; ++i) {
        const float equal = 1 / static_cast<float>(stages);
        const float share = i < stageLootPercent.size() ? stageLootPercent[i] : equal;
        _stageLootQueue.push_back(TakeShare(i + 1 < stages ? share : 1));
    }
}

// Takes a fraction of the battle's total loot; a share of 1 takes everything that is left.
StageLootInfo NormalLootManager::TakeShare(float share) {
    const auto take = [&](int whole, int& rest, bool roundsDown) {
        const float part = share * static_cast<float>(whole);
        const int taken = share >= 1 ? rest : std::min(rest, roundsDown ? Floor(part) : RoundHalfEven(part));
        rest -= taken;
        return taken;
    };
    StageLootInfo loot;
    loot.goldNum = take(info->dropGoldNum, left.dropGoldNum, false);
    loot.diamondNum = take(info->dropDiamondNum, left.dropDiamondNum, false);
    for (const auto& [item, count] : info->dropItemList) {
        const int taken = take(count, *left.dropItemList.Find(item), true);
        loot.lootItemList.insert(loot.lootItemList.end(), static_cast<size_t>(std::max(0, taken)), item);
    }
    return loot;
}

void NormalLootManager::OnStageStart(BaseEventBody&) {
    GetAllLoot();
    _curStageLootInfo = {};
    if (_stageLootQueue.empty()) return;
    _curStageLootInfo = std::move(_stageLootQueue.front());
    _stageLootQueue.pop_front();
}

void NormalLootManager::OnEnemyDie(const Fighter& enemy) {
    StageLootInfo& loot = _curStageLootInfo;
    const auto drop = [&](BattleLootType type, int num, int itemId = 0) {
        ProduceBattleLoot(enemy.gameObject->Position(), {type, itemId, num});
    };
    const auto dropItem = [&] {
        drop(BattleLootType::Item, 1, loot.lootItemList.front());
        loot.lootItemList.pop_front();
    };
    const size_t others = BattleManager::instance()->enemyFighterList.size();
    const bool dropsAll = others == 0 || enemy.IsLord();
    const float share = dropsAll ? 1 : 1 / static_cast<float>(others + 1);
    while (dropsAll && !loot.lootItemList.empty()) dropItem();
    if (loot.goldNum > 0) {
        const int gold = RoundHalfEven(share * static_cast<float>(loot.goldNum));
        drop(BattleLootType::Gold, gold);
        loot.goldNum -= gold;
    }
    if (loot.diamondNum > 0 && EngineUtils::ProbabilityHappen(share))
        drop(BattleLootType::Diamond, std::exchange(loot.diamondNum, 0));
    if (!loot.lootItemList.empty() && EngineUtils::ProbabilityHappen(share)) dropItem();
}
