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
    const auto rateFor = [&](int seconds) {
        ASSERT_TRUE(Tap("EvaluateBtn"));
        Frames(2);
        Device::SetFocus(false);
        Frames(2);
        Clock::Advance(seconds);
        Device::SetFocus(true);
        Frames(3);
        EXPECT_FALSE(Sees("EvaluateBtn"));
    };
    Clock::Freeze(Clock::Now());
    const int diamonds = UserInfo::diamondNum();
    win(1009);
    EXPECT_FALSE(Sees("EvaluateBtn"));
    win(1010);
    SavePicture("rating");
    rateFor(14);
    EXPECT_EQ(Device::OpenedAddresses().size(), 1u);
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

TEST_F(City, LevelUpAsksForARatingOncePerLoginWhenNoWindowIsOpen) {
    Begin([](local_server::Role& role) { role.Of<local_server::Guides>().startedGuides = local_server::AllGuides(); });
    MainCityManager::Open(UIType::Bag);
    UserInfo::lordInfo->UpdateLevel(2);
    ASSERT_TRUE(WaitFor("主公升级"));
    EXPECT_TRUE(Tap("close"));
    Seconds(2);
    EXPECT_FALSE(Sees("EvaluateBtn"));
    EXPECT_TRUE(Tap("close"));
    ASSERT_TRUE(WaitFor("EvaluateBtn", 1));
    EXPECT_TRUE(Tap("close"));
    UserInfo::lordInfo->UpdateLevel(3);
    ASSERT_TRUE(WaitFor("主公升级"));
    EXPECT_TRUE(Tap("close"));
    Seconds(2);
    EXPECT_FALSE(Sees("EvaluateBtn"));
}
