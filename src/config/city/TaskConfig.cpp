/*
 * Reads main and daily tasks with the same code. Gold, diamonds, strength and lord experience have
 * columns of their own, while item rewards come as a list.
 */
#include "config/city/TaskConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

MainTaskDataBase ConfigManager::mainTaskConfig("Configs/mainLineTaskConfig.json");
MainTaskDataBase ConfigManager::dailyTaskConfig("Configs/dailyTaskConfig.json");

void TaskConfig::Read(const Row& row) {
    taskId = row["taskId"];
    taskType = row["taskTypeId"];
    conditionValue = row["condition"];
    name = row["name"];
    icon = row["icon"];
    desc = row["desc"];
    gold_reward = row["gold"];
    diamond_reward = row["diamond"];
    strength_reward = row["tiliValue"];
    lordExp_reward = row["lordExp"];
    // Only inner lists of exactly two numbers become rewards: [[101,5],[102]] gives one entry, and
    // the second is skipped silently.
    for (const std::vector<int>& reward : row["rewardItem"].Lists())
        if (reward.size() == 2) rewardItemList.push_back({reward[0], reward[1]});
}
