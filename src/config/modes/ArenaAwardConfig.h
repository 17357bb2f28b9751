#pragma once
#include <vector>

#include "app/ui/AwardViewModel.h"
#include "config/BaseConfigData.h"

// The daily arena reward of a band of ranks, highRank to lowRank.
struct ArenaAwardConfig {
    int highRank = 0;
    int lowRank = 0;  // last rank of the band; 0 if the band is open-ended
    std::vector<AwardViewModel> awardList;

    bool IsInRange(int rank) const { return rank >= highRank && (lowRank == 0 || rank <= lowRank); }
};

class ArenaAwardDataBase : public BaseConfigData {
public:
    using BaseConfigData::BaseConfigData;

    const ArenaAwardConfig* GetConfigByRank(int rank) const;  // returns the first band that contains the rank

private:
    void OnClearData() override { configList.clear(); }
    void AddNewConfig(const Row& row) override;

    std::vector<ArenaAwardConfig> configList;
};
