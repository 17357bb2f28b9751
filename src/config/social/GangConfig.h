#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"

// The rules of all gangs: the row with id 1.
struct GangBaseConfig {
    int id = 0;
    int createGangCost = 0;
    int applyGangTopLimit = 0;
    float donate2ExpRatio = 0;
    int createGangUserLevel = 0;
    int deputyMgrCount = 0;
    int autoTransferDays = 0;

    void Read(const Row& row);
};

class GangBaseDataBase : public ConfigTable<GangBaseConfig, &GangBaseConfig::id> {
public:
    using ConfigTable::ConfigTable;
    const GangBaseConfig* GetConfigById(int id) const { return GetConfigByID(id); }
};

// One level of a gang.
struct GangConfig {
    int level = 0;
    int exp = 0;
    int maxMember = 0;
    int diceTimes = 0;
    int diceChangeTimes = 0;  // free repeated throws of the dice per day

    void Read(const Row& row);
};

class GangDataBase : public ConfigTable<GangConfig, &GangConfig::level> {
public:
    using ConfigTable::ConfigTable;

    const GangConfig* GetConfigByLevel(int lv) const { return GetConfigByID(lv); }
    int GetMaxLevel() const;
    int GetNextLevel(int curLevel) const;
};

struct GangDonateAwardItem {
    int itemId = 0;
    int count = 0;
};

// One of the three ways to donate.
struct GangDonateConfig {
    int level = 0;
    int consumeType = 0;  // CurrencyType: gold or diamonds
    int consumeCount = 0;
    std::vector<GangDonateAwardItem> awardList;
    int donate = 0;

    void Read(const Row& row);
};

class GangDonateDataBase : public ConfigTable<GangDonateConfig, &GangDonateConfig::level> {
public:
    using ConfigTable::ConfigTable;

    const GangDonateConfig* GetConfigByLevel(int level) const { return GetConfigByID(level); }
    // Sprite names of a donation type and of its currency; empty if the level is unknown.
    std::string GetIconByLevel(int level) const;
    std::string GetConsumeIconByLevel(int level) const;
};

enum class GangPartyType { Power = 1, Gold = 2 };

struct GangPartyConfig {
    GangPartyType type{};
    int diamondCost = 0;
    float continueTime = 0;  // duration of the feast in hours
    int times = 0;
    int openGainCount = 0;
    int returnCount = 0;
    int joinGainCount = 0;

    void Read(const Row& row);
};

class GangPartyDataBase : public ConfigTable<GangPartyConfig, &GangPartyConfig::type> {
public:
    using ConfigTable::ConfigTable;

    const GangPartyConfig* GetConfigByType(GangPartyType type) const { return GetConfigByID(type); }
    // Rewards for the host of a feast (Open) and for each guest (Join). The gold grows with the lord's level.
    int GetOpenAwardByType(GangPartyType type) const;
    int GetJoinAwardByType(GangPartyType type) const;
};
