#pragma once
#include <deque>

#include "battle/loot/BaseLootManager.h"

// What one stage drops.
struct StageLootInfo {
    int goldNum = 0;
    int diamondNum = 0;
    std::deque<int> lootItemList;  // one entry for each single item
};

// The loot of a battle in stages: each stage has its share, and within it each enemy his. What is left when a stage is
// over isn't lost: its last enemy and its lord drop all of it.
class NormalLootManager : public BaseLootManager {
public:
    std::vector<float> stageLootPercent;  // of each stage but the last, which has the rest; equal parts unless set

private:
    void Init() override;
    void OnEnemyDie(const Fighter& enemy) override;
    void OnStageStart(BaseEventBody&);
    StageLootInfo TakeShare(float share);

    std::deque<StageLootInfo> _stageLootQueue;
    StageLootInfo _curStageLootInfo;
};
