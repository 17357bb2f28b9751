#pragma once
#include <memory>
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"
#include "battle/BattleInfo.h"
#include "battle/loot/BattleLootItem.h"

class Fighter;

// Drops loot when enemies die. Each mode decides how it is distributed.
class BaseLootManager : public BaseGameEntity {
public:
    void ProduceBattleLoot(const glm::vec3& position, const LootInfo& info);
    void GetAllLoot();  // collects all loot that is still on the field

protected:
    void Init() override;
    virtual void OnBattleWin() { GetAllLoot(); }
    virtual void OnEnemyDie(const Fighter&) {}

    std::shared_ptr<BattleInfo> info;
    std::vector<BattleLootItem*> lootList;  // loot that hasn't reached its counter yet
    BattleDropInfo remainingLoot;           // loot that hasn't been dropped yet

private:
    void OnWipeOut(BaseEventBody& info);
    void OnGetLoot(BattleLootItem* item);
};
