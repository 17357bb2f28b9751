/*
 * Tests how the list of main tasks follows the player's state. The fixture loads small tables of
 * tasks and battles; a test then changes the player directly, dispatches an event, and reads the
 * progress and the number of completed tasks from the manager. The state has to change before the
 * event, since the tasks recount from it. A Heard object records the events that the manager sends
 * in return.
 */
#include "city/tasks/MainTask.h"

#include <gtest/gtest.h>

#include "city/tasks/MainTaskManager.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/battle/ChapterConfig.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "player/PlayerFixture.h"

using enum CustomEventType;

class MainTasks : public PlayerFixture {
protected:
    MainTasks() {
        // Task 1 needs two heroes, task 2 a hero of stage 3, task 3 a beast, and task 4 a victory
        // in battle 21.
        ConfigManager::mainTaskConfig.LoadText(R"([
            {"taskId": 1, "taskTypeId": 4, "condition": 2}, {"taskId": 2, "taskTypeId": 1, "condition": 3},
            {"taskId": 3, "taskTypeId": 3, "condition": 5}, {"taskId": 4, "taskTypeId": 5, "condition": 21}])");
        // Links battle 21 to chapter 2, where it is first in the sequence, so a chapter progress
        // of 1 means that it is won.
        ConfigManager::chapterInfoConfig.LoadText(R"([{"chapterID": 2, "commonBattleSequence": "21,22"}])");
        ConfigManager::battleConfig.LoadText(R"([{"typeID": 21, "battleType": 1, "chapterID": 2}])");
    }
    static MainTaskManager& Manager() { return *UserInfo::mainTaskManager; }
    // The task must be in the list, because the result of the search is dereferenced at once.
    static int Progress(int taskId) { return (*Manager().taskMap().Find(taskId))->curValue(); }
};

TEST_F(MainTasks, MainTaskProgressIsUpdatedAtTheStartAndByEvents) {
    Own(1, 7, 1, 3);
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, 0);
    // Listens before Init, which already reports task 2. Take also empties the record, so later
    // checks count new events.
    Heard heard({MainTask_CompleteProgress});
    Manager().Init({1, 2, 3, 4, 99});  // there is no task 99
    EXPECT_EQ(heard.Take().size(), 1u);
    EXPECT_EQ(Manager().GetNotifyNum(), 1);  // task 2 is complete: the player has a hero of stage 3
    EXPECT_EQ(Progress(1), 1);
    EXPECT_LT(Progress(3), 0);  // task 3 is about a beast, and the player has none

    Own(2, 8);
    // The second hero completes task 1. The repeated event must not report it again, and the
    // victory event alone doesn't complete task 4 while the stored progress is 0.
    EventManager::DispatchSimpleEvent(AddNewFighter);
    EventManager::DispatchSimpleEvent(AddNewFighter);
    EventManager::DispatchSimpleEvent(SuccessFromPVE, 21);
    EXPECT_EQ(heard.Take().size(), 1u);  // one event for each completed task
    EXPECT_EQ(Progress(4), 0);
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, 1);
    EventManager::DispatchSimpleEvent(SuccessFromPVE, 21);
    EXPECT_EQ(heard.Take().size(), 1u);
    EXPECT_EQ(Manager().GetNotifyNum(), 3);
}

TEST_F(MainTasks, MainTaskCountsHeroesBoughtInABundle) {
    Manager().Init({1});
    // Two heroes arrive before a single event, so adding one for each event would give 1 instead
    // of 2.
    Own(1, 7);
    Own(2, 8);
    EventManager::DispatchSimpleEvent(BuyAllFighterSuccess);
    EXPECT_EQ(Progress(1), 2);
    EXPECT_EQ(Manager().GetNotifyNum(), 1);
}

TEST_F(MainTasks, CompletedMainTaskIsReplacedByTheNextTask) {
    Manager().Init({1, 2});
    // Kept to show that the task already in the list stays the same object and isn't created anew.
    const auto second = *Manager().taskMap().Find(2);
    Heard heard({MainTask_Finish});
    Manager().FinishTask(1, 2);  // task 2 follows task 1, and is in the list already
    EXPECT_EQ(Manager().taskMap().size(), 1u);
    EXPECT_EQ(*Manager().taskMap().Find(2), second);
    Manager().FinishTask(2, 3);
    EXPECT_TRUE(Manager().taskMap().Contains(3));
    Manager().FinishTask(3, MainTaskManager::NoTaskId);
    EXPECT_TRUE(Manager().taskMap().empty());
    EXPECT_EQ(heard.Take().size(), 3u);
}
