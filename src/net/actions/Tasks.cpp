// Messages 1150 to 1153: tasks.
#include "city/tasks/DailyTaskManager.h"
#include "city/tasks/MainTaskManager.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/records/NetDailyTaskInfo.h"
#include "player/UserInfo.h"

using namespace ActionGeneralTranslate;

// Decodes the reward that messages 1151 and 1153 have in common. The assignments follow the order
// of the reply, which differs from the order of the fields in the struct: the items and the lord's
// level come before the lord's experience. Sorting these lines by the struct would shift every
// later value.
static NetTaskRewardInfo DecodeNetTaskRewardInfo(NetReader& reader) {
    NetTaskRewardInfo info;
    info.gainGold = reader.getInt();
    info.curGold = reader.getInt();
    info.gainDimaond = reader.getInt();
    info.curDiamond = reader.getInt();
    info.gainStength = reader.getWORD();
    info.rewardItemList = DecodeNetChangeItemInfos(reader);
    info.curLordLv = reader.getWORD();
    info.gainLordExp = reader.getInt();
    info.curLordExp = reader.getInt();
    info.updateStrengthInfo = DecodeNetStrengInfo(reader);
    return info;
}

class Action1150 : public GameAction {  // unused message that gets all main tasks
    void DecodePackage() override {
        ReadList("Children_1", [&] { ReadInt("taskId"); });
    }
};
static const Registered<Action1150> mainLineTaskInfo(ActionType::MainLineTaskInfo);

class Action1151 : public GameAction {  // claims the reward of a main task and gets the next one
    void SendParameter() override { SendInt("tId"); }
    void DecodePackage() override {
        StoreRecord("TaskRewardInfo", DecodeNetTaskRewardInfo(*reader));
        // A 0 means that there is a next task, and only then does its id follow. The stored value
        // doubles as the condition.
        if (StoreValue("anyNextTask", reader->getWORD() == 0)) ReadInt("nextTaskId");
    }
    void Apply() override {
        MainTaskManager::GetTaskReward(*actionResult->Record<NetTaskRewardInfo>("TaskRewardInfo"));
        const bool hasNextTask = actionResult->Bool("anyNextTask");
        // The reply doesn't repeat the finished task, so its id comes from the request. NoTaskId
        // marks the end of the main tasks, because nextTaskId wasn't stored in that case.
        UserInfo::mainTaskManager->FinishTask(
            param.Int("tId"), hasNextTask ? actionResult->Int("nextTaskId") : MainTaskManager::NoTaskId);
    }
};
static const Registered<Action1151> mainLineTaskComplete(ActionType::MainLineTaskComplete, Command);

class Action1152 : public GameAction {  // gets the daily tasks; the reply has no progress for claimed ones
    void DecodePackage() override {
        std::vector<NetDailyTaskInfo> tasks;
        reader->Records([&] {
            // The reference is valid only until the next emplace_back, so the task is filled
            // completely within this callback.
            NetDailyTaskInfo& task = tasks.emplace_back();
            task.typeId = reader->getInt();
            // A 0 means that the reward has already been claimed, so getAward is true for finished
            // business and not for a reward that is waiting.
            task.getAward = reader->getWORD() == 0;
            // Reading a value for a claimed task would consume the start of the next one. Its
            // curValue stays 0 instead.
            if (!task.getAward) task.curValue = reader->getInt();
        });
        StoreValue("taskList", std::move(tasks));
    }
    void Apply() override { UserInfo::dailyTaskManager->ApplyTasks(actionResult->List<NetDailyTaskInfo>("taskList")); }
};
static const Registered<Action1152> dailyTaskInfo(ActionType::DailyTaskInfo);

class Action1153 : public GameAction {  // claims the reward of a daily task
    void SendParameter() override { SendInt("tId"); }
    void DecodePackage() override { StoreRecord("taskReward", DecodeNetTaskRewardInfo(*reader)); }
    void Apply() override {
        // Daily tasks have the same reward format as main tasks, so the main task manager books
        // both.
        MainTaskManager::GetTaskReward(*actionResult->Record<NetTaskRewardInfo>("taskReward"));
        UserInfo::dailyTaskManager->FinishTask(param.Int("tId"));
    }
};
static const Registered<Action1153> dailyTaskComplete(ActionType::DailyTaskComplete, Command);
