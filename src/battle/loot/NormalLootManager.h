#pragma once
#include <deque>

#include "battle/loot/BaseLootManager.h"

struct StageLootInfo {
    int goldNum = 0;
    int diamondNum = 0;
    std::deque<int> lootItemList;  // item ids, one entry for each piece
};

// The loot of a battle with stages: it is divided among the stages, and within a stage among its enemies. The last
// enemy of a stage, or an enemy lord, drops all that is left of the stage's loot.
class NormalLootManager : public BaseLootManager {
public:
    std::vector<float> stageLootPercent;  // fraction of the loot per stage, equal if missing; the last gets the rest

private:
    void Init() override;
    void OnEnemyDie(const Fighter& enemy) override;
    void OnStageStart();
    StageLootInfo TakeLootShare(float share);

    std::deque<StageLootInfo> _stageLootQueue;
    StageLootInfo _curStageLootInfo;
};
