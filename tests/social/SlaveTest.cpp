/*
 * Checks what a lord can do with a slave and what ends the slavery, by editing the local server's
 * world and tapping through the client. SetUp gives the player one slave, and the tests alter that
 * state with EditWorld. Such an edit reaches the client only when it asks the server again, so
 * some tests work with a client whose list or window is out of date. The clocks are separate too:
 * Later moves the server's, Clock::Freeze the client's. Some expected times lack their last digit,
 * which leaves room for up to ten seconds of delay.
 */
#include <gmock/gmock.h>

#include "Lords.h"
#include "app/NotifyManager.h"
#include "city/City.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "platform/services/Clock.h"
#include "player/UserInfo.h"
#include "replies/Chapters.h"
#include "replies/Friends.h"
#include "replies/Mails.h"
#include "replies/Roles.h"
#include "replies/Slaves.h"
#include "social/friends/FriendManager.h"
#include "social/friends/FriendSlaveWindow.h"

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A player with a slave who has worked for two hours.
class SlaveTest : public City {
protected:
    // The slavery is stored twice, as the lord's masterId and as an entry in the player's list,
    // and both must agree. The lord is also a friend of the player. A failed ASSERT in here keeps
    // the test body from running.
    void SetUp() override {
        Begin([](local_server::Role& role) { role.vipLevel = 3; });
        server.EditWorld([&](local_server::World& world) {
            local_server::Role& lord = NpcLords(world).front();
            local_server::Role& role = *world.FindRole(UserInfo::nickname);
            slaveId = lord.id;
            name = lord.nickname;
            lord.Of<local_server::Slaves>().masterId = role.id;
            role.Of<local_server::Friends>().friendIds = {lord.id};
            role.Of<local_server::Slaves>().list = {{.roleId = lord.id, .captureTime = world.Now() - 7200}};
        });
        // The edit above changed only the server, so the client fetches the list before a test
        // begins.
        UserInfo::friendManager->SendSlaverListReq(nullptr);
        ASSERT_TRUE(WaitFor([] { return !UserInfo::friendManager->slaverListModel.slavers.empty(); }));
    }
    // Moves the server's clock only. A test that needs the client to notice the time as well must
    // also move Clock.
    void Later(int seconds) {
        server.EditWorld([&](local_server::World& world) { world.clockOffsetSeconds += seconds; });
    }

    int slaveId = 0;
    std::string name;
};

}  // namespace

TEST_F(SlaveTest, SlaveInteractionsGiveRewardsAndStartCooldowns) {
    FriendSlaveWindow::Open(slaveId);
    ASSERT_TRUE(WaitFor("时长:02:00:0"));
    EXPECT_TRUE(Sees(name));
    SavePicture("slave");
    const int gold = UserInfo::goldNum();
    EXPECT_TRUE(Tap("压榨"));
    // The wait lasts 30 minutes. The second text covers the seconds from 29:50 to 29:59, in case
    // the first one was already gone.
    ASSERT_TRUE(WaitFor([] { return Sees("下次压榨时间:30:00") || Sees("下次压榨时间:29:5"); }));
    EXPECT_EQ(UserInfo::goldNum(), gold + 5 * 1500);
    EXPECT_TRUE(Tap("端茶"));
    ASSERT_TRUE(WaitFor("今日剩余次数:2"));
    EXPECT_THAT(toasts, Contains(HasSubstr("安抚成功,获得")));
    EXPECT_TRUE(Sees("您为" + name + "端上热茶"));
    ExpectTheServersBag();
}

TEST_F(SlaveTest, LongestNameIsShortenedInTheCityAndInTheRecords) {
    std::string longName;
    for (int i = 0; i < 31; ++i) longName += "武";
    server.EditWorld([&](local_server::World& world) { FindLord(world, slaveId)->nickname = longName; });
    const auto& slaves = UserInfo::friendManager->slaverListModel.slavers;
    UserInfo::friendManager->SendSlaverListReq(nullptr);
    // The list already holds the slave under his old name, so the wait must look at the name and
    // not just for an entry.
    ASSERT_TRUE(WaitFor([&] { return slaves.front().nickName == longName; }));
    Enter();
    // substr counts bytes, not characters. In UTF-8 this character takes 3 bytes, so 11 of them
    // are 33 bytes, and the cut falls between two characters.
    const std::string shortName = longName.substr(0, 11 * std::string("武").size()) + "…";
    ASSERT_TRUE(WaitFor(shortName));
    SavePicture("slave with a long name in the city");
    FriendSlaveWindow::Open(slaveId);
    ASSERT_TRUE(WaitFor("端茶"));
    EXPECT_TRUE(Tap("端茶"));
    ASSERT_TRUE(WaitFor("您为" + shortName + "端上热茶"));
    SavePicture("slave with a long name");
    // Calling front() on an empty list is undefined, so a missing record becomes null and the
    // ASSERT below stops the test before the label is used.
    const Label* record = UserInfo::friendManager->placateBullyRecords.empty()
                              ? nullptr
                              : FindComponent<FriendSlaveWindow>()->placateBullyRecords.front();
    ASSERT_TRUE(record);
    EXPECT_GE(record->FittedFontSize(), 16);
}

TEST_F(SlaveTest, SlaveCanBeSpedUpOnce) {
    // The button is found through its label, so the label must be on the screen before this is
    // called. Speeding up changes the label, which is why the second call passes another text.
    const auto isReady = [](const char* button) {
        return UiDriver::Find(button)->FindInAncestors<Button>()->IsActionAvailable();
    };
    FriendSlaveWindow::Open(slaveId);
    ASSERT_TRUE(WaitFor("提速"));
    EXPECT_TRUE(isReady("提速"));
    const int diamonds = UserInfo::diamondNum();
    ASSERT_TRUE(Tap("提速"));
    ASSERT_TRUE(Tap("确定"));
    ASSERT_TRUE(WaitFor("已提速"));
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - 30);
    EXPECT_FALSE(isReady("已提速"));
    SavePicture("slave sped up");
}

// The client chooses a random model, a new one each time, for a slave without one.
TEST_F(SlaveTest, SlaveOfThePrefilledTestAccountHasAModel) {
    server.EditWorld([](local_server::World& world) {
        local_server::Account account;
        AddVeteranRole(world, account);
        EXPECT_NE(account.roles.front().Of<local_server::Slaves>().list.front().model, "");
    });
}

// The reply to taking the slave's earnings is lost. The player still gets them, and the window shows the next possible
// time.
TEST_F(SlaveTest, SlaveEarningsAreCollectedDespiteALostReply) {
    FriendSlaveWindow::Open(slaveId);
    ASSERT_TRUE(WaitFor("压榨"));
    const int gold = UserInfo::goldNum();
    // Has to be set before the tap that sends the request. Afterwards the gold must have grown by
    // one payment of 7500: none would mean lost earnings, and 15000 would mean that a repeated
    // request was paid twice.
    server.BreakNextReply(ActionType::CompressFriend);
    EXPECT_TRUE(Tap("压榨"));
    EXPECT_TRUE(WaitFor("下次压榨时间"));
    EXPECT_EQ(UserInfo::goldNum(), gold + 5 * 1500);
}

TEST_F(SlaveTest, SlaveInteractionCountsDespiteALostReply) {
    FriendSlaveWindow::Open(slaveId);
    ASSERT_TRUE(WaitFor("今日剩余次数:3"));
    server.BreakNextReply(ActionType::PlacateBully);
    EXPECT_TRUE(Tap("端茶"));
    ASSERT_TRUE(WaitFor("今日剩余次数:2"));
    // The lost reply carried two results, the used attempt and the waiting time, and the client
    // must know both.
    EXPECT_TRUE(UserInfo::friendManager->slaveFriendInfoModel.MustWaitToInteract());
    const int diamonds = UserInfo::diamondNum();
    // Now the reply to the purchase is lost as well. The waiting time must end, and its price of
    // 10 diamonds may be taken only once.
    server.BreakNextReply(ActionType::BuyPlacateBullyCDTime);
    EXPECT_TRUE(Tap("端茶"));
    ASSERT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([] { return !UserInfo::friendManager->slaveFriendInfoModel.MustWaitToInteract(); }));
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - 10);
}

// The waiting time after the last attempt of the day can't be skipped for diamonds.
TEST_F(SlaveTest, WaitingTimeIsNotSoldAfterTheLastAttemptOfTheDay) {
    server.EditWorld([](local_server::World& world) {
        // The day allows 20 attempts here, so the first tap below uses the last one and also
        // starts the waiting time.
        world.FindRole(UserInfo::nickname)->Daily<local_server::DailyFriendData>(world.Today()).squeezeCount = 19;
    });
    FriendSlaveWindow::Open(slaveId);
    ASSERT_TRUE(WaitFor("压榨"));
    EXPECT_TRUE(Tap("压榨"));
    ASSERT_TRUE(WaitFor("下次压榨时间"));
    toasts.clear();
    EXPECT_TRUE(Tap("压榨"));
    EXPECT_EQ(toasts, std::vector<std::string>{"今日压榨次数用完,不能压榨好友"});
    EXPECT_FALSE(Sees("确定"));

    // Skips the client's own check, so the second message comes from the server's refusal. Its
    // text must equal the client's.
    UserInfo::friendManager->SendBuyCompressCDTimeReq(slaveId, nullptr);  // as a client with an outdated count would
    EXPECT_TRUE(WaitFor([&] { return toasts.size() == 2; }));
    EXPECT_EQ(toasts.back(), toasts.front());
}

// During the waiting time and after the free attempts, one question names the sum, and one confirmation pays for both.
TEST_F(SlaveTest, WaitingTimeAndAttemptArePaidForTogether) {
    // All free attempts are used and ten minutes of waiting remain. Skipping the wait costs 10
    // diamonds and the next attempt another 10, so the question must name 20. The attempt after
    // that costs 15, which makes 25 with the wait.
    server.EditWorld([this](local_server::World& world) {
        world.FindRole(UserInfo::nickname)->Of<local_server::Slaves>().actionsByLord[slaveId] = {
            .day = world.Today(),
            .squeezeCount = 3,
            .treatmentCount = 3,
            .nextSqueezeTime = world.Now() + 600,
            .nextTreatmentTime = world.Now() + 600};
    });
    FriendSlaveWindow::Open(slaveId);
    ASSERT_TRUE(WaitFor("下次压榨时间"));
    const int gold = UserInfo::goldNum(), diamonds = UserInfo::diamondNum();
    ASSERT_TRUE(Tap("压榨") && WaitFor("花费20钻石"));
    SavePicture("slave price of both");
    ASSERT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([&] { return UserInfo::goldNum() == gold + 5 * 1500; }));
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - 20);
    EXPECT_EQ(toasts, std::vector<std::string>{"压榨成功,获得7500金币"});

    ASSERT_TRUE(Tap("端茶") && WaitFor("花费20钻石") && Tap("确定"));
    EXPECT_TRUE(WaitFor("您为" + name + "端上热茶"));
    EXPECT_EQ(CountRequests(ActionType::BuyPlacateBullyCDTime), 1);
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - 40);

    ASSERT_TRUE(Tap("压榨") && WaitFor("花费25钻石") && Tap("取消"));  // each attempt costs more
    // With 15 diamonds the wait for 10 could be bought, but not the attempt for 15. The whole sum
    // of 25 must be refused before anything is sent, so the number of purchases stays at 1.
    UserInfo::SetDiamondNum(15);                                       // enough for the waiting time alone
    ASSERT_TRUE(Tap("端茶") && WaitFor("花费25钻石") && Tap("确定"));
    EXPECT_EQ(toasts.back(), "钻石不足");
    EXPECT_EQ(CountRequests(ActionType::BuyPlacateBullyCDTime), 1);
}

// A slave's eight hours end while he is on show: the server is asked about him once.
TEST_F(SlaveTest, SlaveLeavesWhenHisTimeEndsOnTheScreen) {
    // The first pass watches the slave's own window, the second the list of slaves. The slave is
    // gone after the first pass, so each one enters him anew.
    for (const bool isList : {false, true}) {
        server.EditWorld([this](local_server::World& world) {
            local_server::Role& role = *world.FindRole(UserInfo::nickname);
            role.Of<local_server::Chapters>().common = {.chapter = 3, .index = 0};
            // Eight hours are 28800 seconds, so he has ten seconds left, and the display is
            // between 07:59:50 and 07:59:59.
            role.Of<local_server::Slaves>().list = {{.roleId = slaveId, .captureTime = world.Now() - 28790}};
        });
        UserInfo::curCommonBattleProgressInfo->UpdateProgress(3, 0);
        if (isList) {
            ASSERT_TRUE(Tap("friendBtn") && Tap("奴隶") && WaitFor("07:59:5"));
        } else {
            FriendSlaveWindow::Open(slaveId);
            ASSERT_TRUE(WaitFor("时长:07:59:5"));
        }
        const int asked = CountRequests(ActionType::ShowSlaveFriendInfo);
        // Both clocks pass the end by the same 20 seconds. Otherwise the client would ask too
        // early, or the server would still count him as a slave.
        Later(20);
        Clock::Freeze(Clock::Now() + 20);
        EXPECT_TRUE(WaitFor("该好友的奴隶时间到")) << isList;
        // Gives a repeated request time to show up before the requests are counted.
        Seconds(1);
        EXPECT_EQ(CountRequests(ActionType::ShowSlaveFriendInfo), asked + 1);
        EXPECT_TRUE(Tap("确定"));
        EXPECT_THAT(UserInfo::friendManager->slaverListModel.slavers, IsEmpty());
        // The friends window with the list stays open, while the slave's own window closes.
        EXPECT_EQ(OpenWindows().size(), isList ? 1u : 0u);
    }
}

// A slave whose time is over no longer counts, even before the list is fetched again, so another one can be caught.
TEST_F(SlaveTest, ExpiredSlaveIsNotCounted) {
    EXPECT_EQ(UserInfo::friendManager->CountSlaves(), 1);
    // Two hours from SetUp and seven more make nine, past the limit of eight. Only the client's
    // clock moves and no list is requested, so the count must come from the capture time.
    Clock::Freeze(Clock::Now() + 7 * 3600);
    EXPECT_EQ(UserInfo::friendManager->CountSlaves(), 0);
}

TEST_F(SlaveTest, ExpiredSlaveLeavesWithAMessageAboutHisEarnings) {
    // Nine hours have passed on the server, but the earnings stop after eight: 8 * 1500 = 12000,
    // not 13500.
    Later(7 * 3600);
    const auto countMails = [] { return NotifyManager::Instance().GetNotifyNum(NotifyType::UnreadMail); };
    const int mailCount = countMails();
    FriendSlaveWindow::Open(slaveId);
    ASSERT_TRUE(WaitFor("该好友的奴隶时间到,你共获得金币12000,请到驿站查收邮件"));
    EXPECT_TRUE(WaitFor([&] { return countMails() == mailCount + 1; }));
    EXPECT_THAT(OpenWindows(), IsEmpty());
    EXPECT_TRUE(Tap("确定"));
    EXPECT_THAT(UserInfo::friendManager->slaverListModel.slavers, IsEmpty());
}

// The news that the city loads now and then say that the slave on show is free.
TEST_F(SlaveTest, SlaveWhoLeavesHisOpenWindowNamesTheReason) {
    FriendSlaveWindow::Open(slaveId);
    ASSERT_TRUE(WaitFor("释放"));
    server.EditWorld(UserInfo::nickname, [this](local_server::Role& role) {
        auto& slaves = role.Of<local_server::Slaves>();
        slaves.list.clear();
        // Two hours of work, 7200 seconds, earned the 3000 gold that the message must name.
        slaves.formerSlaves = {{slaveId, local_server::SlaveryEnd::FreedHimself, 7200, 3000}};
    });
    UserInfo::friendManager->SendSlaverListReq(nullptr);
    ASSERT_TRUE(WaitFor("该好友已被自己解救,你共获得金币3000"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_THAT(OpenWindows(), IsEmpty());
    // A second message for the same slave would show its button here.
    EXPECT_FALSE(Sees("确定"));
}

TEST_F(SlaveTest, ReleasingASlaveNeedsConfirmation) {
    // SetUp fetched only the slaves. The client must also know him as a friend before he is
    // deleted at the end.
    UserInfo::friendManager->SendFriendListRequest(nullptr);
    ASSERT_TRUE(WaitFor([&] { return UserInfo::friendManager->GetFriend(slaveId) != nullptr; }));
    FriendSlaveWindow::Open(slaveId);
    ASSERT_TRUE(WaitFor("释放"));
    const int gold = UserInfo::goldNum();
    ASSERT_TRUE(Tap("释放") && Tap("取消"));
    EXPECT_EQ(CountRequests(ActionType::ReleaseFriend), 0);
    ASSERT_TRUE(Tap("释放") && Tap("确定"));
    ASSERT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_EQ(toasts.back(), "释放成功,获得" + std::to_string(UserInfo::goldNum() - gold) + "金币");
    // Needed besides the text above, which would also match a gain of 0.
    EXPECT_GT(UserInfo::goldNum(), gold);
    EXPECT_THAT(OpenWindows(), IsEmpty());
    EXPECT_EQ(CountRequests(ActionType::ShowSlaveFriendInfo), 1) << "the player knows why he is free";
    EXPECT_THAT(UserInfo::friendManager->slaverListModel.slavers, IsEmpty());

    // Starts with a value other than Success, so that only the callback can end the wait.
    DelFriendState result = DelFriendState::DataError;  // the friend can be deleted now
    UserInfo::friendManager->DelFriendReq(
        slaveId, {UserInfo::friendManager.get(), [&](DelFriendState state) { result = state; }});
    EXPECT_TRUE(WaitFor([&] { return result == DelFriendState::Success; }));
}

TEST_F(SlaveTest, InteractingWithAFreedSlaveShowsAMessage) {
    FriendSlaveWindow::Open(slaveId);
    ASSERT_TRUE(WaitFor("端茶"));
    // The open window isn't told of this, so the tap still sends a request, and the server has to
    // turn it down.
    server.EditWorld([&](local_server::World& world) {
        world.FindRole(UserInfo::nickname)->Of<local_server::Slaves>().list.clear();
    });
    EXPECT_TRUE(Tap("端茶"));
    ASSERT_TRUE(WaitFor("该好友不是你的奴隶"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_THAT(OpenWindows(), IsEmpty());
}

TEST_F(SlaveTest, SlaveListShowsEarningsAndCooldowns) {
    server.EditWorld([&](local_server::World& world) {
        local_server::Role& role = *world.FindRole(UserInfo::nickname);
        role.Of<local_server::Chapters>().common = {.chapter = 3, .index = 0};
        // Adds reports for the values 34, 36 and 38, with the last argument false for the middle
        // one only.
        for (int i = 0; i < 3; ++i) AddFriendReport(world, role, 34 + 2 * i, NpcLords(world).front(), i != 1);
        role.Of<local_server::Slaves>().list.front().speedUpStartTime = world.Now() - 3600;
    });
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(3, 0);
    EXPECT_TRUE(Tap("friendBtn"));
    EXPECT_TRUE(Tap("战报"));
    ASSERT_TRUE(WaitFor([] { return !UserInfo::friendManager->warReportModel.warReportList.empty(); }));
    Seconds(0.5f);
    SavePicture("friends reports");
    EXPECT_TRUE(Tap("close"));
    EXPECT_TRUE(Tap("奴隶"));
    Seconds(1);
    SavePicture("friends slaves");
    ASSERT_TRUE(WaitFor("产出:450"));
    EXPECT_TRUE(Tap("压榨"));
    ASSERT_TRUE(WaitFor("19"));
    EXPECT_TRUE(Sees("30:00"));
    // The first tap used an attempt and started the 30 minutes of waiting, so this one brings the
    // question about the price.
    EXPECT_TRUE(Tap("压榨"));
    EXPECT_TRUE(WaitFor("冷却时间未到,是否花费10钻石清除冷却时间"));
}
