/*
 * Measures the progress of main tasks from the player's state. TaskFactory picks the class
 * registered for the type of a task and starts it: InitTask sets the goal and subscribes to
 * events, then UpdateTaskProgress measures for the first time. Each tracked event measures again
 * from scratch until the goal is reached; then the task unsubscribes and announces its completion.
 * The classes for the task types supply the events, the goal and the measurement.
 */
#include "city/tasks/MainTask.h"

#include <algorithm>
#include <limits>
#include <map>

#include "app/EventManager.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "player/BeastInfo.h"
#include "player/FighterInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

using Creators = std::map<TaskType, std::shared_ptr<MainTask> (*)()>;

static Creators& AllCreators() {
    // A local static is created on first use, so the map exists even if a registration in another
    // source file runs first during start-up.
    static Creators creators;
    return creators;
}

void MainTask::Register(TaskType type, std::shared_ptr<MainTask> (*create)()) {
    RegisterOnce(AllCreators(), type, create, "task type " + std::to_string(static_cast<int>(type)));
}

std::shared_ptr<MainTask> MainTask::TaskFactory(int taskId) {
    const TaskConfig* config = ConfigManager::mainTaskConfig.GetConfigByID(taskId);
    if (!config) return std::make_shared<MainTask>();
    const auto found = AllCreators().find(config->taskType);
    const auto task = found == AllCreators().end() ? std::make_shared<MainTask>() : found->second();
    // Starting is separate from construction because a constructor can't reach the overrides of
    // InitTask and MeasureProgress, and because a task that is already completed calls
    // shared_from_this(), which needs an owning shared_ptr.
    task->StartTask(*config);
    return task;
}

void MainTask::StartTask(const TaskConfig& config) {
    _config = &config;
    // InitTask comes first because it sets the goal: with the initial goal of 0, a measured 0
    // would count as completed.
    InitTask();
    UpdateTaskProgress();
}

void MainTask::TrackEvents(std::initializer_list<CustomEventType> events, int requireValue) {
    m_trackedEvents = events;
    _requireValue = requireValue;
    for (const CustomEventType event : events) EventManager::AddEventListener(event, {this, &MainTask::OnEvent});
}

void MainTask::UpdateTaskProgress() {
    _curValue = MeasureProgress();
    if (!IsCompleted()) return;
    // From here on the task no longer hears its events, so they can't announce the completion
    // twice.
    for (const CustomEventType event : m_trackedEvents)
        EventManager::RemoveEventListener(event, {this, &MainTask::OnEvent});
    EventManager::DispatchSimpleEvent(CustomEventType::MainTask_CompleteProgress, shared_from_this());
}

class MainTask_UpFighterStage : public MainTask {
protected:
    int MeasureProgress() const override {
        return static_cast<int>(std::ranges::count_if(UserInfo::enableFighterList, [&](const auto& fighter) {
            // With a condition of 3, fighters at stages 2, 3 and 5 count as 2: enough for a goal
            // of 1, but not for a goal of 4.
            return static_cast<int>(fighter->stage) >= _config->conditionValue;
        }));
    }
};

class MainTask_UpOneFighterStage : public MainTask_UpFighterStage {
    void InitTask() override { TrackEvents({CustomEventType::Fighter_Stage_Up}, 1); }
};
static const Registered<MainTask_UpOneFighterStage> oneFighterStageTask(TaskType::UpOneFighterToStage);

class MainTask_UpFourFighterStage : public MainTask_UpFighterStage {
    void InitTask() override { TrackEvents({CustomEventType::Fighter_Stage_Up}, 4); }
};
static const Registered<MainTask_UpFourFighterStage> fourFighterStageTask(TaskType::UpFourFighterToStage);

class MainTask_UpBeastToLv : public MainTask {
    void InitTask() override { TrackEvents({CustomEventType::BeastLvUp}, _config->conditionValue); }
    int MeasureProgress() const override {
        // Without beasts the result stays at the lowest int, so the task remains incomplete; its
        // row shows 0.
        int maxLevel = std::numeric_limits<int>::min();
        for (const auto& [typeId, beast] : UserInfo::lordInfo->beastMap) maxLevel = std::max(maxLevel, beast->curLv);
        return maxLevel;
    }
};
static const Registered<MainTask_UpBeastToLv> beastLevelTask(TaskType::UpBeastToLv);

class MainTask_GetNewFighter : public MainTask {
    void InitTask() override {
        TrackEvents({CustomEventType::AddNewFighter, CustomEventType::BuyAllFighterSuccess}, _config->conditionValue);
    }
    int MeasureProgress() const override { return static_cast<int>(UserInfo::enableFighterList.size()); }
};
static const Registered<MainTask_GetNewFighter> newFighterTask(TaskType::EnableFighterNum);

class MainTask_Battle : public MainTask {
protected:
    // The condition value is a battle id here, not an amount, so the goal is 1 and IsBattled
    // supplies the value to compare with it.
    void InitTask() override { TrackEvents({CustomEventType::SuccessFromPVE}, 1); }
    int IsBattled(const BattleProgressInfo& progress) const {
        bool readyToBattle = false;
        return progress.IsBattled(ConfigManager::battleConfig.GetConfigByID(_config->conditionValue), readyToBattle);
    }
};

class MainTask_CommonBattle : public MainTask_Battle {
    int MeasureProgress() const override { return IsBattled(*UserInfo::curCommonBattleProgressInfo); }
};
static const Registered<MainTask_CommonBattle> commonBattleTask(TaskType::CommonBattleToID);

class MainTask_EliteBattle : public MainTask_Battle {
    int MeasureProgress() const override { return IsBattled(*UserInfo::curEliteBattleProgressInfo); }
};
static const Registered<MainTask_EliteBattle> eliteBattleTask(TaskType::EliteBattleToID);

class MainTask_UpLordLevel : public MainTask {
    void InitTask() override { TrackEvents({CustomEventType::Lord_Level_Up}, _config->conditionValue); }
    int MeasureProgress() const override { return UserInfo::lordInfo->level; }
};
static const Registered<MainTask_UpLordLevel> lordLevelTask(TaskType::LordLevelToNum);
