#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"

struct ChapterConfig {
    static constexpr int PerBattleMaxStar = 3;

    int id = 0;
    std::string mapName;
    std::vector<int> commonBattleSequence;
    std::vector<int> eliteBattleSequence;
    bool AnyChapterReward = false;
    std::string ChapterAwardDesc;

    int RewardNeedStar() const;  // stars needed for the chapter's reward: 3 for each repeatable battle that isn't elite

    void Read(const Row& row);
};

class ChapterDataBase : public ConfigTable<ChapterConfig, &ChapterConfig::id> {
public:
    using ConfigTable::ConfigTable;
};
