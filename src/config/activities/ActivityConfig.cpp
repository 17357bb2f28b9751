/*
 * Defines the activity tables and fills their rows from named cells. Constructing a table
 * registers it for loading at start, and ConfigTable later calls Read for each row of its file.
 * The activity kinds with a list of tasks share one reader and differ in the cell that holds the
 * list.
 */
#include "config/activities/ActivityConfig.h"

#include "config/ConfigManager.h"
#include "config/DbParseUitls.h"
#include "config/Row.h"

ActivityViewConfigDataBase ConfigManager::ActivityViewConfig("Configs/ActivityViewConfig.json");
ActivityTaskConfigDataBase ConfigManager::ActivityTaskConfig("Configs/ActivityTaskConfig.json");
ActivityFoundationDataBase ConfigManager::ActivityFoundation("Configs/ActivityFoundation.json");
ActivityDailyChangeTargetDataBase ConfigManager::ActivityDailyChangeTarget("Configs/ActivityDailyChangeTarget.json");
ActivityDailyContinueTargetDataBase ConfigManager::ActivityDailyContinueTarget(
    "Configs/ActivityDailyContinueTarget.json");
ActivityChainTargetDataBase ConfigManager::ActivityChainTarget("Configs/ActivityChainTarget.json");
ActivityDailyResetTargetDataBase ConfigManager::ActivityDailyResetTarget("Configs/ActivityDailyResetTarget.json");
ActivityDailyResetChainDataBase ConfigManager::ActivityDailyResetChain("Configs/ActivityDailyResetChain.json");

void ActivityViewConfig::Read(const Row& row) {
    Id = row["Id"];
    // The number is cast without a check. A missing cell gives 0, which is none of the
    // enumerators.
    ActivityType = row["ActivityType"];
    Title = row["Title"];
    Desc = row["Desc"];
    BgTex = row["BgTex"];
}

void ActivityTaskConfig::Read(const Row& row) {
    Id = row["Id"];
    RequireValue = row["RequireValue"];
    // A cell "1000,500;201,2" becomes two items.
    Rewards = row["RewardItemList"];
    Desc = row["Desc"];
}

void ActivityTargetList::Read(const Row& row, std::string_view tasks) {
    Id = row["Id"];
    // StringToList drops a malformed number by itself and keeps the rest of the tasks in order.
    TargetIdList = DbParseUitls::StringToList(row[tasks].Text());
}

// Read isn't virtual: ConfigTable calls it on the concrete row type, so each type needs its own
// Read(row) to choose the cell.
void ActivityChainTarget::Read(const Row& row) {
    ActivityTargetList::Read(row, "TaskQueue");
}
void ActivityDailyChangeTarget::Read(const Row& row) {
    // The key must match the file letter by letter, as a key that isn't found gives an empty list
    // without an error.
    ActivityTargetList::Read(row, "DaiylTargetQueue");
}
void ActivityDailyContinueTarget::Read(const Row& row) {
    ActivityTargetList::Read(row, "DailyTargetList");
}
void ActivityDailyResetChain::Read(const Row& row) {
    ActivityTargetList::Read(row, "TaskQueue");
}

void ActivityDailyResetTarget::Read(const Row& row) {
    Id = row["Id"];
    DailyTaskId = row["DailyTaskId"];
}

void ActivityFoundation::Read(const Row& row) {
    // Fills the id and the task list; the lines below add what only this type has.
    ActivityTargetList::Read(row, "BackTargetList");
    RequireVipLv = row["RequireVipLv"];
    CostItemList = row["CostItemInfo"];
    Desc = row["Desc"];
}
