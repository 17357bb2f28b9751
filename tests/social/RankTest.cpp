#include "city/City.h"
#include "platform/services/Clock.h"
#include "player/UserInfo.h"
#include "social/rank/RankManager.h"

class RankTest : public City {};

TEST_F(RankTest, AListStaysForTheDayOnceTheNewOneIsMade) {
    Begin([](local_server::Role& role) { role.level = 50; });
    EXPECT_TRUE(Tap("rankBtn"));
    ASSERT_TRUE(WaitFor("我的名次"));
    Seconds(0.3f);
    SavePicture("ranks");
    const auto& lords = UserInfo::rankManager->Model(RankType::LevelRank).rankItemList;
    ASSERT_GT(lords.size(), 40U);
    EXPECT_GE(lords[0].score, lords[1].score);
    EXPECT_TRUE(Tap("战力"));
    ASSERT_TRUE(WaitFor([this] { return Asked(2101) == 2; }));
    Seconds(0.5f);
    SavePicture("ranks power");

    // The hour at which the server makes them anew is 5.
    RankManager& manager = *UserInfo::rankManager;
    const int64_t midnight = Clock::StartOfToday();
    struct Case {
        int64_t seenAt;
        bool isNeeded;
    };
    for (const Case& one :
         {Case{midnight - 3600, true}, Case{midnight + 5 * 3600 + 60, true}, Case{midnight + 5 * 3600 + 61, false}}) {
        manager.Model(RankType::LevelRank).timeNow = {one.seenAt};
        EXPECT_EQ(manager.IsNeedRefreshRank(RankType::LevelRank), one.isNeeded) << one.seenAt - midnight;
    }
}
