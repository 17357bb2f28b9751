#pragma once
#include <memory>
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"
#include "battle/BattleInfo.h"
#include "battle/loot/BattleLootItem.h"

class Fighter;

// Shows what the enemies drop. How it is spread over them is each mode's own.
class BaseLootManager : public BaseGameEntity {
public:
    void ProduceBattleLoot(const glm::vec3& position, const LootInfo& info);
    void GetAllLoot();  // whatever still lies on the field flies to the counters

protected:
    void Init() override;
    virtual void OnBattleWin() { GetAllLoot(); }
    virtual void OnEnemyDie(const Fighter&) {}

    std::shared_ptr<BattleInfo> info;
    std::vector<BattleLootItem*> lootList;  // until it has reached its counter
    BattleDropInfo left;                    // still to be dropped

private:
    void OnWin(BaseEventBody&) { OnBattleWin(); }
    void OnWipeOut(BaseEventBody& info);
    void OnGetLoot(BattleLootItem* item);
};
