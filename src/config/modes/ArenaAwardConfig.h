#pragma once
#include <vector>

#include "app/ui/AwardViewModel.h"
#include "config/BaseConfigData.h"

// What the ranks from highRank to lowRank of the arena earn every day.
struct ArenaAwardConfig {
    int highRank = 0;
    int lowRank = 0;  // 0: without end
    std::vector<AwardViewModel> awardList;

    bool IsInRange(int rank) const { return rank >= highRank && (lowRank == 0 || rank <= lowRank); }
};

class ArenaAwardDataBase : public BaseConfigData {
public:
    using BaseConfigData::BaseConfigData;

    const ArenaAwardConfig* GetConfigByRank(int rank) const;  // the first band that holds the rank

private:
    void OnClearData() override { configList.clear(); }
    void AddNewConfig(const Row& row) override;

    std::vector<ArenaAwardConfig> configList;
};
