// Messages 1201 to 1204: activities.
#include <algorithm>

#include "app/EventManager.h"
#include "city/activities/ActivityManager.h"
#include "config/ConfigManager.h"
#include "config/activities/ActivityConfig.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/Net.h"
#include "player/UserInfo.h"

using namespace ActionGeneralTranslate;

using TaskList = std::vector<ActivityViewModel::TaskInfo>;

static ActivityManager::ActivityBrief DecodeActivitySummary(NetReader& reader) {
    ActivityManager::ActivityBrief activity;
    activity.id = reader.getInt();
    activity.type = static_cast<ActivityTypes>(reader.getWORD());
    activity.anyReward = reader.getWORD() != 0;
    return activity;
}

// Decoding only fills the member; the player's data changes in Apply.
class Action1201 : public GameAction {  // gets the list of current activities
    void DecodePackage() override { activities = reader->RecordList(DecodeActivitySummary); }
    void Apply() override { UserInfo::ActivityManager->ApplyActivityList(activities); }
    std::vector<ActivityManager::ActivityBrief> activities;
};
static const Registered<Action1201> activityList(ActionType::ActivityList);

// Shared by the messages about a single activity. Decoding stores values in actionResult under
// fixed names, and the apply methods look them up there. A derived class must therefore read "id"
// while decoding, since Activity() finds its target by it.
class ActivityAction : public GameAction {
protected:
    // Can be null, so callers check the result before they use it.
    std::shared_ptr<ActivityViewModel> Activity() const {
        return UserInfo::ActivityManager->FindActivity(actionResult->Int("id"));
    }
    // No value means that the reply had no task data, which differs from an empty list: that one
    // is stored when the tables lack the activity.
    std::optional<TaskList> UpdatedTasks() const {
        if (!actionResult->Has("taskRewardMap")) return {};
        return actionResult->Get<TaskList>("taskRewardMap");
    }
    void ApplyDetails() {
        const auto activity = Activity();
        if (!activity) return;
        const bool isPermanent = actionResult->Bool("infinite");
        // ReadDuration stores no times for a permanent activity, so they must not be looked up
        // here.
        const DateTime start = isPermanent ? DateTime() : actionResult->Date("startTime");
        const DateTime end = isPermanent ? DateTime() : actionResult->Date("endTime");
        activity->UpdateDetailInfo(isPermanent, start, end, UpdatedTasks());
    }

    // Reads the start and end of an activity, unless it is permanent.
    void ReadDuration() {
        // Also stores the flag, by which ApplyDetails later knows whether the times exist.
        if (ReadShortFlag("infinite")) return;
        StoreValue("startTime", ReadDateTime());
        StoreValue("endTime", ReadDateTime());
    }

    // Reads the tasks of one activity, which depend on its type. Returns whether a reward can be claimed; false if the
    // tables don't have the activity.
    bool ReadTasks(int id, ActivityTypes type) {
        switch (type) {
            case ActivityTypes::Foundation:
                // Task data follows only if the fund was bought. Otherwise the && stops here,
                // nothing more is read and "taskRewardMap" stays absent.
                return ReadShortFlag("haveBuy") && ReadTaskChain(ConfigManager::ActivityFoundation, id);
            case ActivityTypes::DailyChangeTarget: return ReadTaskChain(ConfigManager::ActivityDailyChangeTarget, id);
            case ActivityTypes::DailyContinueTarget: return ReadDailyContinueTasks(id);
            case ActivityTypes::ChainTarget: return ReadTaskChain(ConfigManager::ActivityChainTarget, id);
            case ActivityTypes::DailyResetTarget: return ReadSingleTask(id);
            case ActivityTypes::DailyResetChainTarget: return ReadTaskChain(ConfigManager::ActivityDailyResetChain, id);
            // Reads nothing for other types and stores no tasks.
            default: return false;
        }
    }

    // Reads the progress in a sequence of tasks. Returns whether a reward can be claimed.
    template <class Table>
    bool ReadTaskChain(const Table& table, int id) {
        // Both values are read before the table lookup, so the reader stays in step even for an
        // unknown id; the stored list is then empty.
        const int currentTaskIndex = reader->getInt();
        const bool anyReward = reader->getWORD() != 0;
        TaskList tasks;
        if (const auto* config = table.GetConfigByID(id))
            ActivityManager::SetRewardMap(currentTaskIndex, anyReward, config->TargetIdList, tasks);
        ReadClaimedTasks(tasks);
        StoreValue("taskRewardMap", std::move(tasks));
        return anyReward;
    }

private:
    // For goals that end with their day, the indices of the claimed ones can follow.
    void ReadClaimedTasks(TaskList& tasks) {
        // Without this part the tasks keep the state they were created with. If it is there, it
        // decides for each task: indices 0 and 2 mark those two as claimed and the others as
        // unclaimed.
        if (!reader->HasMore()) return;
        const std::vector<int> claimedIndices = reader->RecordList(&NetReader::getInt);
        for (ActivityViewModel::TaskInfo& task : tasks)
            task.isClaimed = std::ranges::count(claimedIndices, task.Index) > 0;
    }

    // Reads a time as month, day and hour. The year is the current one.
    DateTime ReadDateTime() {
        DateParts dateParts;
        // Taken from the server's clock, so a wrong date on the device doesn't matter.
        dateParts.year = Net::ServerTime().Local().year;
        dateParts.month = reader->getWORD();
        dateParts.day = reader->getWORD();
        dateParts.hour = reader->getWORD();
        return DateTime::FromLocal(dateParts);
    }

    // Unlike in a chain, the reply lists the tasks one by one, each with its index and its own
    // flag.
    bool ReadDailyContinueTasks(int id) {
        const auto* config = ConfigManager::ActivityDailyContinueTarget.GetConfigByID(id);
        const int currentTaskIndex = reader->getInt();
        TaskList tasks;
        reader->Items([&] {
            const int index = reader->getInt();
            // With three targets, indices 0 to 2 are known. Index 3, or a missing table entry,
            // gives task id 0, but the task is kept and its flag is still read, so the next one
            // starts at the right place.
            const bool isKnownTask = config && index >= 0 && static_cast<size_t>(index) < config->TargetIdList.size();
            const int taskId = isKnownTask ? config->TargetIdList[static_cast<size_t>(index)] : 0;
            tasks.push_back({taskId, index, currentTaskIndex, reader->getWORD() != 0});
        });
        StoreValue("taskRewardMap", std::move(tasks));
        // The flags are kept per task and not summed up, so "anyReward" of message 1203 is false
        // for this type.
        return false;
    }

    // Stores the only task as a list with index 0, so that it can be applied like a chain. A
    // claimed index of 0 then refers to it.
    bool ReadSingleTask(int id) {
        const bool anyReward = reader->getWORD() != 0;
        TaskList tasks;
        if (const auto* config = ConfigManager::ActivityDailyResetTarget.GetConfigByID(id))
            tasks.push_back({config->DailyTaskId, 0, 0, anyReward});
        ReadClaimedTasks(tasks);
        StoreValue("taskRewardMap", std::move(tasks));
        return anyReward;
    }
};

// Gets the times and tasks of one activity. The reads follow the order of the reply and can't be
// swapped.
class Action1202 : public ActivityAction {
    void SendParameter() override { SendInt("id"); }
    void DecodePackage() override {
        const int id = ReadInt("id");
        const auto type = ReadShortAs<ActivityTypes>("type");
        ReadDuration();
        ReadTasks(id, type);
    }
    void Apply() override {
        ApplyDetails();
        // Null for activities of other types, and also if the activity isn't found. "haveBuy" is
        // stored only for the fund, hence the second check.
        const auto fund = std::dynamic_pointer_cast<FoundationViewModel>(Activity());
        if (fund && actionResult->Has("haveBuy")) fund->HaveBuy = actionResult->Bool("haveBuy");
    }
};
static const Registered<Action1202> activityDetail(ActionType::ActivityDetail);

class Action1203 : public ActivityAction {  // claims the reward of a task in an activity
    void SendParameter() override {
        SendInt("actId");
        SendInt("tIndex");
        SendInt("taskId");
    }
    void DecodePackage() override {
        // The rewards come before the id in this reply, unlike in message 1202.
        StoreValue("rewardList", DecodeNetChangeItemInfos(*reader));
        const int id = ReadInt("id");
        const auto type = ReadShortAs<ActivityTypes>("type");
        // Keeps the result of ReadTasks for whoever handles the reply; Apply doesn't use it.
        StoreValue("anyReward", ReadTasks(id, type));
    }
    void Apply() override {
        UserInfo::ProcessNetChangeItems(actionResult->List<NetChangeItemInfo>("rewardList"));
        // Updates only the tasks, since this reply has no start or end.
        if (const auto activity = Activity()) activity->UpdateTaskMap(UpdatedTasks());
        // Sent last, so that listeners already see the new items and tasks.
        EventManager::DispatchSimpleEvent(CustomEventType::ActivityNotifyChange);
    }
};
static const Registered<Action1203> actvityReward(ActionType::ActvityReward, Command);

class Action1204 : public ActivityAction {  // buys the growth fund
    void SendParameter() override { SendInt("activityId"); }
    void DecodePackage() override {
        StoreValue("costItemList", DecodeNetChangeItemInfos(*reader));
        // The request names it "activityId", but the reply is stored as "id", where Activity()
        // looks for it. There is no type to read, as only the fund can be bought.
        const int id = ReadInt("id");
        ReadDuration();
        if (ReadShortFlag("haveBuy")) ReadTaskChain(ConfigManager::ActivityFoundation, id);
    }
    void Apply() override {
        // Must come before HaveBuy is set and the event is sent, so that listeners find times,
        // tasks and purchase up to date together.
        ApplyDetails();
        // A reply means that the fund was bought, even if it contains no data of the fund.
        if (const auto fund = std::dynamic_pointer_cast<FoundationViewModel>(Activity())) fund->HaveBuy = true;
        UserInfo::ProcessNetChangeItems(actionResult->List<NetChangeItemInfo>("costItemList"));
        EventManager::DispatchSimpleEvent(CustomEventType::ActivityNotifyChange);
    }
};
static const Registered<Action1204> activityBuyFoundation(ActionType::ActivityBuyFoundation, Command);
