#include <gmock/gmock.h>

#include <algorithm>
#include <array>

#include "app/EventManager.h"
#include "app/ui/AwardObj.h"
#include "city/City.h"
#include "city/tasks/DailyTask.h"
#include "city/tasks/DailyTaskManager.h"
#include "city/tasks/MainTaskItem.h"
#include "city/tasks/MainTaskManager.h"
#include "city/tasks/TaskWindows.h"
#include "game/GameManager.h"
#include "net/Net.h"
#include "net/records/NetDailyTaskInfo.h"
#include "platform/services/Clock.h"
#include "platform/ui/Input.h"
#include "platform/ui/UIRoot.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

using testing::ElementsAre;

namespace {

class TaskWindowTest : public City {
protected:
    // Ids of the first three tasks in the list.
    template <class Row>
    std::vector<int> Tasks(List<Row>& list) {
        std::vector<int> ids;
        for (int i = 0; i < 3; ++i) ids.push_back(list.Row(i)->info()->config()->taskId);
        return ids;
    }
};

}  // namespace

TEST_F(TaskWindowTest, ClaimingAMainTaskGivesItsRewardAndShowsTheNextTask) {
    Begin();
    EXPECT_EQ(RedDotCount("questBtn"), 1);
    Manager().Open(UIType::MainTask);
    auto& list = *Manager().Window<MainTaskWindow>()->itemList;
    ASSERT_TRUE(WaitFor("招贤纳士"));
    EXPECT_EQ(Tasks(list)[0], 401);
    SavePicture("main tasks");
    EXPECT_TRUE(Tap("威名远播"));
    EXPECT_THAT(toasts, ElementsAre("任务尚未完成"));

    const int gold = UserInfo::goldNum(), stones = UserInfo::GetGeneralStoneNum();
    EXPECT_TRUE(Tap("MainTaskItem401"));
    EXPECT_TRUE(WaitFor("完成任务:招贤纳士·3人"));
    EXPECT_EQ(UserInfo::goldNum(), gold + 3200);
    EXPECT_EQ(UserInfo::GetGeneralStoneNum(), stones + 2);
    EXPECT_EQ(UserInfo::lordInfo->curExp, 9);
    EXPECT_EQ(RedDotCount("questBtn"), 0);
    EXPECT_TRUE(Tap("收下"));
    EXPECT_EQ(Tasks(list)[0], 402);  // the next task asks for four heroes; the player has three
    EXPECT_TRUE(Sees("3/4"));

    // The button of a chapter's task opens the map.
    EXPECT_TRUE(Tap("前 往"));
    EXPECT_TRUE(WaitFor([&] { return Manager().Window(UIType::BattleChoose)->IsShown(); }));
}

// A long press on a reward explains it, a short one claims the task as anywhere else in the row.
TEST_F(TaskWindowTest, HoldingARewardExplainsItWithoutClaimingTheTask) {
    Begin();
    Manager().Open(UIType::MainTask);
    ASSERT_TRUE(WaitFor("招贤纳士"));
    const auto& awards = Manager().Window<MainTaskWindow>()->itemList->Row(0)->awardViewList;
    size_t index = 0;
    for (const char* explanation : {"通行天下的钱币", "稀世珍宝", "主公经验", "可代替任意武将的魂石"}) {
        const glm::vec2 position = Ui::PositionOf(awards[index++]->icon->gameObject);
        Input::Press(position);
        Seconds(0.6f);
        EXPECT_TRUE(Sees(explanation));
        SavePicture("reward explained");
        Input::Release(position);
        Seconds(1);
        EXPECT_FALSE(Sees(explanation));
        EXPECT_FALSE(Sees("完成任务"));
    }
    Input::Tap(Ui::PositionOf(awards[0]->icon->gameObject));
    EXPECT_TRUE(WaitFor("完成任务:招贤纳士·3人"));
}

TEST_F(TaskWindowTest, ALevelUpUpdatesTheProgressOfShownTasks) {
    Begin();
    constexpr int ReachLevelFive = 701;
    UserInfo::mainTaskManager->Init({ReachLevelFive});
    Manager().Open(UIType::MainTask);
    EXPECT_TRUE(WaitFor("1/5"));
    UserInfo::lordInfo->UpdateLevel(4);
    EXPECT_TRUE(WaitFor("4/5"));
}

TEST_F(TaskWindowTest, EmptyTaskListShowsThatAllTasksAreDone) {
    Begin();
    Manager().Open(UIType::MainTask);
    EXPECT_FALSE(Sees("所有任务都已完成"));
    UserInfo::mainTaskManager->Init({});
    Manager().Open(UIType::MainTask);
    Seconds(0.5f);
    EXPECT_TRUE(Sees("所有任务都已完成"));
    SavePicture("no main tasks");
}

TEST_F(TaskWindowTest, DailyTasksOfLockedFeaturesAreLastAndKeepTheWindowOpen) {
    Begin();
    Manager().Open(UIType::DailyTask);
    ASSERT_TRUE(WaitFor("每日点卯"));
    auto& list = *Manager().Window<DailyTaskUIViewManager>()->itemList;
    std::vector<bool> areLocked;
    for (int i = 0; i < list.Count(); ++i) {
        list.ScrollTo(i);
        Frames();
        areLocked.push_back(DailyTaskItem::IsLocked(static_cast<const DailyTask&>(*list.Row(i)->info())));
    }
    EXPECT_FALSE(areLocked.front());
    EXPECT_TRUE(areLocked.back());
    EXPECT_TRUE(std::ranges::is_sorted(areLocked));
    EXPECT_TRUE(Input::Tap(list.Row(list.Count() - 1)->goToBtn));
    Frames();
    EXPECT_THAT(toasts, ElementsAre("通关第三章第3关后开启群英会"));
    EXPECT_TRUE(Manager().Window(UIType::DailyTask)->IsShown());
}

TEST_F(TaskWindowTest, TasksOfThePreviousPlayerAreReplacedAtLogin) {
    Begin();
    Manager().Open(UIType::MainTask);
    EXPECT_TRUE(Tap("MainTaskItem401"));
    EXPECT_TRUE(WaitFor("收下"));
    EXPECT_TRUE(Tap("收下"));
    Manager().Open(UIType::DailyTask);
    EXPECT_TRUE(Tap("每日点卯"));
    EXPECT_TRUE(WaitFor("收下"));
    GameManager::m_instance->ClearInfoLeave();
    ASSERT_TRUE(WaitFor("加入群聊"));
    LogIn("翼德");
    Enter();
    Manager().Open(UIType::MainTask);
    EXPECT_TRUE(WaitFor("MainTaskItem401"));
    EXPECT_TRUE(WaitFor([&] { return RedDotCount("dailyBtn") >= 2; }));
}

// The phone's clock is ahead of the server's, so its noon begins before the server offers the meal.
TEST_F(TaskWindowTest, NoonMealIsOfferedByTheServerClockNotTheDeviceClock) {
    constexpr int64_t Noon = 12 * 3600, Ahead = 30;
    const auto turnClocks = [&](int64_t serverTime) {
        SetClocks(serverTime);
        Clock::Advance(Ahead);
    };
    turnClocks(Noon - 600);
    Begin();
    ASSERT_TRUE(WaitFor([&] { return RedDotCount("dailyBtn") == 2; }));
    Manager().Open(UIType::DailyTask);
    auto& list = *Manager().Window<DailyTaskUIViewManager>()->itemList;
    Seconds(1);  // until the reply to the request of the window
    EXPECT_THAT(Tasks(list), ElementsAre(1021, 1131, 1011));
    turnClocks(Noon - 20);
    Seconds(35);  // until the client has looked at the clock
    EXPECT_EQ(RedDotCount("dailyBtn"), 2);
    turnClocks(Noon + 70);  // all clients ask within the first minute
    const int mailRequests = CountRequests(ActionType::MailInfo);
    server.BreakNextReply(ActionType::DailyTaskInfo);  // the phone wakes up without a network
    EXPECT_TRUE(WaitFor([&] { return RedDotCount("dailyBtn") == 3; }, 100));
    EXPECT_GT(CountRequests(ActionType::MailInfo), mailRequests);  // mails can be due on the hour as well
    EXPECT_THAT(Tasks(list), ElementsAre(1011, 1021, 1131));

    turnClocks(Noon + 2 * 3600);  // the meal's time is over, but the window doesn't know that yet
    toasts.clear();
    UserInfo::dailyTaskManager->FinishDailyTask(1011, nullptr);
    EXPECT_TRUE(WaitFor([&] { return Tasks(list).front() != 1011; }));
    EXPECT_TRUE(Tap("午间犒军"));
    EXPECT_THAT(toasts, ElementsAre("领取时间已过", "现在不是领取时间"));
}

// The server counts what the player does for the daily tasks.
TEST_F(TaskWindowTest, PlayerActionsUpdateTheRedDotOfDailyTasks) {
    SetClocks(9 * 3600);
    Begin();
    ASSERT_TRUE(WaitFor([&] { return RedDotCount("dailyBtn") == 2; }));
    Manager().Open(UIType::GetGoldWindow);
    ASSERT_TRUE(Tap("兑 换"));
    Seconds(3);
    Manager().Window(UIType::GetGoldWindow)->Hide();
    EXPECT_TRUE(WaitFor([&] { return RedDotCount("dailyBtn") == 3; }, 3));

    // Without further actions, nothing more is fetched.
    const int asked = CountRequests(ActionType::DailyTaskInfo);
    Seconds(5);
    EXPECT_EQ(CountRequests(ActionType::DailyTaskInfo), asked);
}

TEST_F(TaskWindowTest, GrowthIsNoDailyTaskOnceAllHeroesAndBeastsAreComplete) {
    static constexpr int RaiseSkills = 1061, UseExpItems = 1141, FeedBeasts = 1191, CompletePhoenix = 15,
                         LastLevel = 99;
    const auto offeredTasks = [] {
        return std::ranges::count_if(std::array{RaiseSkills, UseExpItems, FeedBeasts},
                                     [](int id) { return UserInfo::dailyTaskManager->taskMap().Contains(id); });
    };
    Begin();
    EXPECT_TRUE(WaitFor([&] { return offeredTasks() == 3; }));
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) {
        role.beasts.front().typeId = CompletePhoenix;
        role.level = LastLevel;
        for (local_server::Hero& hero : role.heroes) {
            hero.level = LastLevel;
            for (local_server::Skill& skill : hero.skills) skill.level = LastLevel;
        }
    });
    UserInfo::dailyTaskManager->RefreshAllInfo(nullptr);
    EXPECT_TRUE(WaitFor([&] { return offeredTasks() == 0; }));
}

TEST_F(TaskWindowTest, ClaimedDailyTasksMoveToTheEndOfTheList) {
    StartLoggedIn();
    server.EditWorld([](local_server::World& world) {  // 9:00, when there is no free meal
        world.clockOffsetSeconds += world.Midnight() + 9 * 3600 - world.Now();
    });
    Enter();
    EXPECT_TRUE(WaitFor([&] { return RedDotCount("dailyBtn") == 2; }));
    Manager().Open(UIType::DailyTask);
    auto& list = *Manager().Window<DailyTaskUIViewManager>()->itemList;
    ASSERT_TRUE(WaitFor("每日点卯"));
    EXPECT_THAT(Tasks(list), ElementsAre(1021, 1131, 1011));
    const int passes = UserInfo::GetItemNum(313);
    ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }));
    // This reply is written before the claim and arrives afterwards: it must not offer the reward again.
    server.DelayNextReply(ActionType::DailyTaskInfo, 10);
    UserInfo::dailyTaskManager->RefreshAllInfo(nullptr, false);
    EXPECT_TRUE(Tap("每日补给"));
    EXPECT_TRUE(WaitFor("完成任务:每日补给"));
    EXPECT_EQ(UserInfo::GetItemNum(313), passes + 1);
    EXPECT_EQ(RedDotCount("dailyBtn"), 1);
    EXPECT_TRUE(Tap("收下"));
    EXPECT_EQ(Tasks(list)[0], 1131);
    SavePicture("daily tasks");

    ASSERT_GT(server.DelayedReplyCount(), 0);
    Seconds(10);
    EXPECT_EQ(Tasks(list)[0], 1131);

    // The client counts skill upgrades for a daily task at once, but only until the task is completed.
    const auto& skills = **UserInfo::dailyTaskManager->taskMap().Find(1061);
    for (int i = 0; i < 5; ++i) EventManager::DispatchSimpleEvent(CustomEventType::Fighter_Up_Skill);
    EXPECT_EQ(skills.curValue(), 3);
    EXPECT_EQ(RedDotCount("dailyBtn"), 2);
    // The server doesn't know of these upgrades, so it refuses the reward.
    UserInfo::dailyTaskManager->FinishDailyTask(1061, nullptr);
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_THAT(toasts, ElementsAre("任务尚未完成"));
}
