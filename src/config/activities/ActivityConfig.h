#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "config/ConfigTable.h"
#include "net/records/NetItemInfo.h"

enum class ActivityTypes {
    ServerParm = 1,
    Foundation = 2,
    DailyChangeTarget = 3,
    DailyContinueTarget = 4,
    ChainTarget = 5,
    DailyResetTarget = 6,
    DailyResetChainTarget = 7,
};

// The title, texts and picture of an activity of any kind.
struct ActivityViewConfig {
    int Id = 0;
    ActivityTypes ActivityType{};
    std::string Title;
    std::string Desc;
    std::string BgTex;  // picture number; unused, since there are no pictures

    void Read(const Row& row);
};

class ActivityViewConfigDataBase : public ConfigTable<ActivityViewConfig, &ActivityViewConfig::Id> {
public:
    using ConfigTable::ConfigTable;
};

struct ActivityTaskConfig {
    int Id = 0;
    int RequireValue = 0;
    std::vector<NetItemInfo> Rewards;
    std::string Desc;

    void Read(const Row& row);
};

class ActivityTaskConfigDataBase : public ConfigTable<ActivityTaskConfig, &ActivityTaskConfig::Id> {
public:
    using ConfigTable::ConfigTable;
};

// The tasks of an activity, in order. Each kind of activity has a table of its own; its row has the activity's id.
struct ActivityTargetList {
    int Id = 0;
    std::vector<int> TargetIdList;

protected:
    void Read(const Row& row, std::string_view tasks);
};

struct ActivityChainTarget : ActivityTargetList {
    void Read(const Row& row);
};

class ActivityChainTargetDataBase : public ConfigTable<ActivityChainTarget, &ActivityChainTarget::Id> {
public:
    using ConfigTable::ConfigTable;
};

struct ActivityDailyChangeTarget : ActivityTargetList {
    void Read(const Row& row);
};

class ActivityDailyChangeTargetDataBase
    : public ConfigTable<ActivityDailyChangeTarget, &ActivityDailyChangeTarget::Id> {
public:
    using ConfigTable::ConfigTable;
};

struct ActivityDailyContinueTarget : ActivityTargetList {
    void Read(const Row& row);
};

class ActivityDailyContinueTargetDataBase
    : public ConfigTable<ActivityDailyContinueTarget, &ActivityDailyContinueTarget::Id> {
public:
    using ConfigTable::ConfigTable;
};

struct ActivityDailyResetChain : ActivityTargetList {
    void Read(const Row& row);
};

class ActivityDailyResetChainDataBase : public ConfigTable<ActivityDailyResetChain, &ActivityDailyResetChain::Id> {
public:
    using ConfigTable::ConfigTable;
};

// One task that resets every day.
struct ActivityDailyResetTarget {
    int Id = 0;
    int DailyTaskId = 0;

    void Read(const Row& row);
};

class ActivityDailyResetTargetDataBase : public ConfigTable<ActivityDailyResetTarget, &ActivityDailyResetTarget::Id> {
public:
    using ConfigTable::ConfigTable;
};

// The growth fund. The player buys it once and then gets rewards for its tasks.
struct ActivityFoundation : ActivityTargetList {
    int RequireVipLv = 0;
    std::vector<NetItemInfo> CostItemList;
    std::string Desc;

    void Read(const Row& row);
};

class ActivityFoundationDataBase : public ConfigTable<ActivityFoundation, &ActivityFoundation::Id> {
public:
    using ConfigTable::ConfigTable;
};
