/*
 * Plays through the city's activities against a local server: claiming rewards, buying the growth
 * fund, counting red dots and loading details again. SetUp prepares the role before the login, and
 * the tests enter the city themselves, except the red dot test, which feeds replies straight into
 * the ActivityManager. Client and server hold their own state, so a test that changes one of them
 * directly must bring the other in line or wait for a reply.
 */
#include <gmock/gmock.h>

#include "app/ui/TipPool.h"
#include "city/City.h"
#include "city/activities/ActivityManager.h"
#include "city/activities/ActivityWindow.h"
#include "login/payment/ChargeMgr.h"
#include "platform/ui/TemplateCheck.h"
#include "player/UserInfo.h"
#include "replies/Charge.h"

using testing::Contains;
using testing::IsEmpty;

namespace {

class ActivityTest : public City {
protected:
    // VIP level 2 is just too low for the growth fund, and the diamonds are enough for its price
    // of 1000.
    void SetUp() override {
        StartLoggedIn([](local_server::Role& role) {
            role.level = 40;
            role.vipLevel = 2;
            role.GainItem(local_server::Diamond, 5000);
        });
    }
    void Open(const std::string& title) {
        ASSERT_TRUE(Tap(title));
        Seconds(0.5f);
    }
};

}  // namespace

TEST_F(ActivityTest, ActivityRewardsCanBeClaimedOneAfterAnother) {
    Enter();
    EXPECT_TRUE(WaitFor([] { return RedDotCount("activityBtn") == 1; }));
    EXPECT_TRUE(Tap("activityBtn"));
    EXPECT_TRUE(WaitFor("建功立业"));
    EXPECT_FALSE(Sees("累计充值"));  // this activity is only shown after a payment
    Open("建功立业");
    EXPECT_TRUE(WaitFor("领取"));
    EXPECT_THAT(FindLayoutFaults(Manager().Window<ActivityWindow>()->gameObject), IsEmpty());
    SavePicture("activities");
    // The amount is read before the claim, so the check covers the reward alone and doesn't depend
    // on what the role owned at first.
    const int gold = UserInfo::goldNum();
    EXPECT_TRUE(Tap("readyGoal"));
    EXPECT_TRUE(WaitFor("活动奖励"));
    EXPECT_EQ(UserInfo::goldNum(), gold + 16000);
    EXPECT_TRUE(Tap("收下"));
    EXPECT_TRUE(UserInfo::ActivityManager->FindActivity(5)->TaskCanGetMap->front().IsGetReward());
    SavePicture("activities after");
    for (int claim = 0; claim < 7; ++claim) {  // the list scrolls to the next reward by itself
        // The next reward has the same object name, so the test waits for the list to scroll
        // before it taps again.
        Seconds(1);
        EXPECT_TRUE(UiDriver::Tap("readyGoal"));
        EXPECT_TRUE(WaitFor("活动奖励"));
        EXPECT_TRUE(Tap("收下"));
    }
    SavePicture("activities after all claims");
}

TEST_F(ActivityTest, GrowthFundNeedsAVipLevelAndPaysDiamondsBack) {
    Enter();
    EXPECT_TRUE(Tap("activityBtn"));
    EXPECT_TRUE(WaitFor("开服基金"));
    Open("开服基金");
    EXPECT_TRUE(WaitFor("花费:"));
    Seconds(0.5f);
    EXPECT_THAT(FindLayoutFaults(Manager().Window<ActivityWindow>()->gameObject), IsEmpty());
    SavePicture("fund");
    EXPECT_TRUE(Tap("购 买"));
    EXPECT_THAT(toasts, Contains("抱歉,只有GM2等级以上的玩家才能购买开服基金"));
    // The level is raised on the server and in the client separately, because the edit of the
    // server's world alone doesn't tell the client.
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) { role.vipLevel = 3; });
    UserInfo::chargeMgr->UpdateVipLv(3);
    const int diamonds = UserInfo::diamondNum();
    // One diamond less than the price: the client must show its message box and send no request.
    // The server still has the real amount, so the client's number is put back before the
    // purchase.
    UserInfo::SetDiamondNum(999);
    EXPECT_TRUE(Tap("购 买"));
    EXPECT_TRUE(TipPool::instance()->MessageBox->IsActive());
    EXPECT_EQ(CountRequests(ActionType::ActivityBuyFoundation), 0);
    TipPool::instance()->MessageBox->Hide();
    UserInfo::SetDiamondNum(diamonds);
    EXPECT_TRUE(Tap("购 买"));
    EXPECT_TRUE(WaitFor("领取"));
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - 1000);
    EXPECT_FALSE(Sees("花费:"));
    EXPECT_TRUE(Tap("readyGoal"));
    EXPECT_TRUE(WaitFor("活动奖励"));
    // The first reward of the fund pays back 200 at once: a player with 5000 diamonds has 4000
    // after buying and 4200 now.
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - 1000 + 200);
    SavePicture("fund bought");
}

// The red dot follows the latest reply, whether it is the list of activities or the details of one. An activity that is
// missing from the list has ended.
TEST_F(ActivityTest, ActivityRedDotFollowsTheLatestReply) {
    ActivityManager& manager = *UserInfo::ActivityManager;
    const ActivityTypes chain{5};
    manager.ApplyActivityList({{3, chain, true}});
    EXPECT_EQ(manager.GetNotifyNum(), 1);
    // These details bring no reward to claim and overrule the flag in the older list. The same
    // list, applied again, is then the newer reply and turns the dot on.
    manager.FindActivity(3)->UpdateTaskMap(ActivityViewModel::TaskList{{301, 0, 0, false}});
    EXPECT_EQ(manager.GetNotifyNum(), 0);
    manager.ApplyActivityList({{3, chain, true}});
    EXPECT_EQ(manager.GetNotifyNum(), 1);
    manager.ApplyActivityList({});
    EXPECT_EQ(manager.GetNotifyNum(), 0);
    manager.ApplyActivityList({{6, chain, true}});  // this activity is only for players who have paid
    EXPECT_EQ(manager.GetNotifyNum(), 0);
    // No new list is applied here, so the payment alone must make the activity count, with the
    // flag it got before.
    UserInfo::chargeMgr->UpdateChargeCnt(30);
    EXPECT_EQ(manager.GetNotifyNum(), 1);
}

TEST_F(ActivityTest, ClaimedAndMissedDailyGoalsAreDistinguished) {
    constexpr int SevenDays = 2, DailyPayment = 7;
    server.EditWorld([](local_server::World& world) {
        local_server::Role& role = *world.FindRole(UserInfo::nickname);
        // A role created two days ago is in its third day. The goal at index 0 has therefore been
        // missed, while the one at index 2 is today's and can still be reached.
        role.createTime = world.Now() - 2 * 86400;
        local_server::CreditPayment({.world = world, .parameters = {}, .address = {}, .role = &role}, 6);
    });
    ActivityManager& manager = *UserInfo::ActivityManager;
    // Requests the details from the server, waits for the callback and returns a copy of the
    // goals, which later replies don't change.
    const auto goals = [&](int id) {
        bool isLoaded = false;
        manager.UpdateActivityDetail(id, {&manager, [&] { isLoaded = true; }});
        EXPECT_TRUE(WaitFor([&] { return isLoaded; }));
        return manager.FindActivity(id)->TaskCanGetMap.value();
    };
    Enter();
    ASSERT_TRUE(WaitFor([&] { return manager.FindActivity(DailyPayment) != nullptr; }));
    EXPECT_FALSE(goals(DailyPayment)[0].IsGetReward());
    manager.GetActivityAward(DailyPayment, 0, goals(DailyPayment)[0].TaskId, nullptr);
    // First the client's own data must show the claim; the next line loads the details again to
    // check that the server agrees.
    EXPECT_TRUE(WaitFor([&] { return manager.FindActivity(DailyPayment)->TaskCanGetMap->front().IsGetReward(); }));
    EXPECT_TRUE(goals(DailyPayment)[0].IsGetReward());

    EXPECT_TRUE(goals(SevenDays)[0].IsMissed());
    EXPECT_FALSE(goals(SevenDays)[2].IsMissed());
    EXPECT_TRUE(Tap("activityBtn"));
    Open("七日之约");
    SavePicture("activities missed");
}

TEST_F(ActivityTest, ReopeningTheActivityWindowRequestsItsDetailsAgain) {
    Enter();
    EXPECT_TRUE(Tap("MingJiangBtn"));
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::ActivityDetail) == 1; }));
    EXPECT_TRUE(WaitFor("拥有"));
    Open("名将风云");
    // The city's button has already loaded this activity, so tapping its title sends nothing. Only
    // hiding and reopening the window makes the second request.
    EXPECT_EQ(CountRequests(ActionType::ActivityDetail), 1);
    Manager().Window<ActivityWindow>()->Hide();
    EXPECT_TRUE(Tap("MingJiangBtn"));
    EXPECT_TRUE(WaitFor([&] { return CountRequests(ActionType::ActivityDetail) == 2; }));
}

TEST_F(ActivityTest, TappingAnActivityAgainRetriesAFailedRequest) {
    Enter();
    // Set after entering the city and just before the tap, so that it hits the request of the
    // window.
    server.BreakNextReply(ActionType::ActivityDetail);
    EXPECT_TRUE(Tap("MingJiangBtn"));
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_FALSE(Sees("领取"));
    // The title is that of the activity already chosen. As its details never arrived, the tap must
    // send the request again.
    EXPECT_TRUE(Tap("名将风云"));
    EXPECT_TRUE(WaitFor("领取"));
}
