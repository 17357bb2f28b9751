#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"

struct DiceAward {
    int itemId = 0;
    int count = 0;
};

// The rewards for a throw with this number of sixes.
struct DiceAwardConfig {
    int sixCount = 0;
    std::vector<DiceAward> awardList;

    void Read(const Row& row);
};

class DiceAwardDataBase : public ConfigTable<DiceAwardConfig, &DiceAwardConfig::sixCount> {
public:
    using ConfigTable::ConfigTable;

    const DiceAwardConfig* GetConfigBySixCount(int sixCount) const { return GetConfigByID(sixCount); }
    static int getSixCountByArr(const std::vector<int>& diceNumArr);
    const DiceAwardConfig* GetConfigByNumArr(const std::vector<int>& diceNumArr) const;

    // Returns a text that lists the rewards of the dice game. The text is the same for every argument.
    std::string GetAwardDescBySixCount(int sixCount) const;
    std::string GetAwardDescByConfig(const DiceAwardConfig& config) const {
        return GetAwardDescBySixCount(config.sixCount);
    }
    std::string GetAwardDescByArr(const std::vector<int>& diceNumArr) const {
        return GetAwardDescBySixCount(getSixCountByArr(diceNumArr));
    }

private:
    void AddNewConfig(const Row& row) override;
};

// The price of throwing the dice again, for the first, second, … time.
struct DiceChangeThrowConfig {
    int times = 0;
    int diamondCost = 0;

    void Read(const Row& row);
};

class DiceChangeThrowDataBase : public ConfigTable<DiceChangeThrowConfig, &DiceChangeThrowConfig::times> {
public:
    using ConfigTable::ConfigTable;

    const DiceChangeThrowConfig* GetConfigByTimes(int times) const { return GetConfigByID(times); }
    int GetMaxTimes() const { return static_cast<int>(configMap.size()); }
};
