/*
 * Checks the invitation to rate the game: when it appears, how long the player must stay away for
 * the reward, and what happens if the request fails. The first two tests freeze the clock, so that
 * only Clock::Advance counts as time in the app store, and release it at their end. They simulate
 * the way there and back by changing the focus or by raising the events directly.
 */
#include <gmock/gmock.h>

#include "app/EventManager.h"
#include "city/City.h"
#include "city/evaluate/EvaluateLogic.h"
#include "platform/services/Clock.h"
#include "platform/services/Device.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "replies/Guides.h"

TEST_F(City, RatingTheGameIsRewardedAfter15SecondsInTheAppStore) {
    Begin([](local_server::Role& role) { role.Of<local_server::Guides>().startedGuides = local_server::AllGuides(); });
    const auto win = [&](int battle) {
        EventManager::DispatchSimpleEvent(CustomEventType::SuccessFromPVE, battle);
        Seconds(0.6f);
    };
    // Leaves the app for the given time and comes back. Loading the state again while the player
    // is away must not lose the running attempt, and the invitation must be gone afterwards,
    // whether or not he has earned the reward.
    const auto rateFor = [&](int seconds) {
        ASSERT_TRUE(Tap("EvaluateBtn"));
        Frames(2);
        Device::SetFocus(false);
        UserInfo::EvaluateLogic->UpdateInfo(nullptr);  // the state is loaded again meanwhile
        Frames(2);
        Clock::Advance(seconds);
        Device::SetFocus(true);
        Frames(3);
        EXPECT_FALSE(Sees("EvaluateBtn"));
    };
    Clock::Freeze(Clock::Now());
    const int diamonds = UserInfo::diamondNum();
    // Winning battle 1009 brings no invitation, while winning 1010 does.
    win(1009);
    EXPECT_FALSE(Sees("EvaluateBtn"));
    win(1010);
    SavePicture("rating");
    Device::SetHooks({.openAddress = [](const std::string&) { return false; }});  // the phone has no browser
    // The time would be long enough, but the app store didn't open, so the player gets a message
    // instead of the reward.
    rateFor(15);
    Device::SetHooks({});
    EXPECT_THAT(toasts, testing::ElementsAre("应用商店打不开，请稍后再试"));
    win(1010);
    EXPECT_TRUE(Tap("EvaluateBtn"));
    EXPECT_TRUE(Tap("close"));  // before the app store appears
    win(1010);
    rateFor(14);
    // Three attempts have led to two opened addresses, since the one closed early opened none. The
    // 14 seconds of the last are one too few, so no reward has been requested.
    EXPECT_EQ(Device::OpenedAddresses().size(), 2u);
    EXPECT_EQ(CountRequests(ActionType::GetEvaluateAward), 0);
    Seconds(0.6f);  // he is invited again
    rateFor(15);
    EXPECT_TRUE(WaitFor("评价成功!奖励已发放!"));
    EXPECT_EQ(UserInfo::diamondNum(), diamonds + 100);
    EXPECT_TRUE(Tap("确定"));
    win(1010);
    EXPECT_FALSE(Sees("EvaluateBtn"));
    EXPECT_EQ(CountRequests(ActionType::GetEvaluateAward), 1);
    Clock::Unfreeze();
}

// A phone often has no network yet when the player comes back from the app store. In the second case, the server has
// granted the reward, and only its reply is lost.
TEST_F(City, RatingRewardIsRequestedAgainAfterAFailure) {
    Begin();
    // Raises the events itself instead of using the invitation, and expects the question whether
    // to try again.
    const auto returnFromAppStore = [&] {
        EventManager::DispatchSimpleEvent(CustomEventType::StartEvaluate);
        Clock::Advance(15);
        EventManager::DispatchSimpleEvent(CustomEventType::ApplicationBackFocus);
        ASSERT_TRUE(WaitFor("评价奖励没有领到，要再试一次吗？"));
    };
    Clock::Freeze(Clock::Now());
    const int diamonds = UserInfo::diamondNum();
    server.FailNextRequest(ActionType::GetEvaluateAward, 1, "服务器繁忙");
    returnFromAppStore();
    EXPECT_TRUE(Tap("取消"));
    server.BreakNextReply(ActionType::GetEvaluateAward);
    returnFromAppStore();
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor("评价成功!奖励已发放!"));
    EXPECT_TRUE(Tap("确定"));
    // The reward arrives once, although the server has been asked again after granting it.
    EXPECT_TRUE(WaitFor([&] { return UserInfo::diamondNum() == diamonds + 100; }));
    // The request whose reply was lost and its repetition make 2; the one that failed at first
    // doesn't count.
    EXPECT_EQ(CountRequests(ActionType::GetEvaluateAward), 2);
    Clock::Unfreeze();
}

TEST_F(City, LevelUpAsksForARatingOncePerLoginWhenNoWindowIsOpen) {
    Begin([](local_server::Role& role) { role.Of<local_server::Guides>().startedGuides = local_server::AllGuides(); });
    // The bag stays open below the level-up window, so closing the latter doesn't bring the
    // invitation yet. It appears when the bag is closed too.
    MainCityManager::Open(UIType::Bag);
    UserInfo::lordInfo->UpdateLevel(2);
    ASSERT_TRUE(WaitFor("主公升级"));
    EXPECT_TRUE(Tap("close"));
    Seconds(2);
    EXPECT_FALSE(Sees("EvaluateBtn"));
    EXPECT_TRUE(Tap("close"));
    ASSERT_TRUE(WaitFor("EvaluateBtn", 1));
    EXPECT_TRUE(Tap("close"));
    // This time no other window is open, so only the invitation already shown in this login can
    // hold back another.
    UserInfo::lordInfo->UpdateLevel(3);
    ASSERT_TRUE(WaitFor("主公升级"));
    EXPECT_TRUE(Tap("close"));
    Seconds(2);
    EXPECT_FALSE(Sees("EvaluateBtn"));
}
