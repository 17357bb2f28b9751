/*
 * Defines the rows for cities and mines of the mine world and a table for each, keyed by typeId.
 */
#pragma once
#include <string>

#include "config/ConfigTable.h"

// The numbers are those of the file's neutral cell, so they must not change.
enum class CityType { Gang = 0, Neutral = 1 };

// A city of the mine world.
struct MineCityConfig {
    int typeId = 0;
    int positionIndex = 0;
    CityType type = CityType::Gang;
    std::string name;
    std::string icon;
    int lvLimitHigh = 0;
    int lvLimitLow = 0;

    void Read(const Row& row);
};

class MineCityDataBase : public ConfigTable<MineCityConfig, &MineCityConfig::typeId> {
public:
    using ConfigTable::ConfigTable;
};

// The file stores these numbers, three sizes for each kind: 1 to 3, 4 to 6 and 7 to 9.
enum class MineType {
    Gold_Small = 1,
    Gold_Middle = 2,
    Gold_Big = 3,
    Exp_Small = 4,
    Exp_Middle = 5,
    Exp_Big = 6,
    Dimaond_Small = 7,
    Dimaond_Middle = 8,
    Dimaond_Big = 9,
};

struct MineConfig {
    int typeId = 0;
    // Starts as 0, which is no enumerator, until Read sets it.
    MineType type{};
    int outPutTypeId = 0;  // id of the currency or item that the mine yields
    int outPutPerHour = 0;

    void Read(const Row& row);
};

class MineDataBase : public ConfigTable<MineConfig, &MineConfig::typeId> {
public:
    using ConfigTable::ConfigTable;
};
