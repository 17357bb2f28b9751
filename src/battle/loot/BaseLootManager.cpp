/*
 * Handles the loot on the field from an enemy's death to the counter. A wiped-out enemy leads to
 * OnEnemyDie, where a mode can call ProduceBattleLoot; the item stays in lootList until its icon
 * arrives, and then OnGetLoot updates the counter and destroys the item.
 */
#include "battle/loot/BaseLootManager.h"

#include "app/GameFactory.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "battle/ui/BattleUI.h"
#include "game/GameManager.h"

void BaseLootManager::Init() {
    info = GameManager::m_instance->curBattleInfo;
    // A copy, so that info keeps the totals while remainingLoot shrinks.
    if (info) remainingLoot = *info;
    EventManager::AddEventListener(CustomEventType::Fighter_WipeOut, {this, &BaseLootManager::OnWipeOut});
    EventManager::AddEventListener(CustomEventType::Battle_Win, {this, &BaseLootManager::OnBattleWin});
}

void BaseLootManager::OnWipeOut(BaseEventBody& event) {
    const auto* fighter = dynamic_cast<const Fighter*>(event.dispather());
    if (fighter && !fighter->IsOnUserSide()) OnEnemyDie(*fighter);
}

void BaseLootManager::ProduceBattleLoot(const glm::vec3& position, const LootInfo& loot) {
    const BattleUI* battleUI = BattleManager::instance()->bUI;
    GameObject* icon = GameFactory::CreateLootUIObj(loot.type);
    GameFactory::InitWithParentTransform(icon, battleUI->gameObject);
    BattleLootItem* item = GameFactory::CreateLootItem(loot.type);
    item->Produce(position, loot, icon, battleUI->LootCounter(loot.type),
                  [this](BattleLootItem* arrivedItem) { OnGetLoot(arrivedItem); });
    lootList.push_back(item);
}

void BaseLootManager::OnGetLoot(BattleLootItem* item) {
    std::erase(lootList, item);
    BattleManager::instance()->bUI->ShowGetLoot(item->info().type, item->info().num);
    Destroy(item->gameObject);
}

void BaseLootManager::GetAllLoot() {
    // Iterates over a copy, because OnGetLoot erases from lootList and would invalidate the
    // iterators if an item arrived during the loop.
    const std::vector<BattleLootItem*> all = lootList;
    for (BattleLootItem* item : all) item->GetLoot();
}
