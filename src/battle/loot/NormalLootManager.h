#pragma once
#include <deque>

#include "battle/loot/BaseLootManager.h"

struct StageLootInfo {
    int goldNum = 0;
    int diamondNum = 0;
    std::deque<int> lootItemList;  // item ids, one entry for each piece
};

// The loot of a battle with stages: it is divided among the stages, and within a stage among its enemies. The last
// enemy of a stage and its lord drop everything that is left.
class NormalLootManager : public BaseLootManager {
public:
    std::vector<float> stageLootPercent;  // part of the loot for each stage except the last; equal parts if empty

private:
    void Init() override;
    void OnEnemyDie(const Fighter& enemy) override;
    void OnStageStart(BaseEventBody&);
    StageLootInfo TakeShare(float share);

    std::deque<StageLootInfo> _stageLootQueue;
    StageLootInfo _curStageLootInfo;
};
