#include "Armies.h"
#include "city/City.h"
#include "modes/arena/EnemyZhenRongWindow.h"
#include "platform/services/Clock.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "social/rank/AllRankWindow.h"

class RankTest : public City {};

TEST_F(RankTest, RankingIsCachedUntilItsDailyUpdate) {
    Begin([](local_server::Role& role) { role.level = 50, role.vipLevel = 3; });
    EXPECT_TRUE(Tap("rankBtn"));
    ASSERT_TRUE(WaitFor("我的名次"));
    Seconds(0.3f);
    SavePicture("ranks");
    const auto& lords = UserInfo::rankManager->GetRankModel(RankType::LevelRank).rankItemList;
    ASSERT_GT(lords.size(), 40U);
    EXPECT_GE(lords[0].score, lords[1].score);
    const auto own = std::ranges::find(lords, UserInfo::RoleId, &RankModel::RankItem::userId);
    ASSERT_NE(own, lords.end());
    EXPECT_EQ(own->nickName, UserInfo::nickname);
    EXPECT_EQ(own->headIcon, UserInfo::UserIcon);
    EXPECT_EQ(own->score, 50);
    EXPECT_EQ(own->vipLv, 3);
    EXPECT_EQ(own->ranking, UserInfo::rankManager->GetRankModel(RankType::LevelRank).myRanking);
    EXPECT_EQ(&lords[static_cast<size_t>(own->ranking) - 1], &*own);

    // The local server computes the lists at each request, so the client loads them again whenever they are opened.
    EXPECT_TRUE(UserInfo::rankManager->IsNeedRefreshRank(RankType::LevelRank));

    // If the player is no longer in a list, his last known rank is kept.
    RankModel& robbers = UserInfo::rankManager->GetRankModel(RankType::RobberRank);
    robbers.myRanking = 7;
    robbers.myScore = 2;
    UserInfo::rankManager->SendRankReqByRankType(RankType::RobberRank, nullptr);
    ASSERT_TRUE(WaitFor([&] { return !robbers.rankItemList.empty(); }));
    EXPECT_FALSE(robbers.isMyRankingExist);
    EXPECT_EQ(robbers.myRanking, 7);
    EXPECT_EQ(robbers.myScore, 2);

    EXPECT_TRUE(Tap("战力"));
    ASSERT_TRUE(WaitFor([this] { return CountRequests(ActionType::RankInfo) == 3; }));
    Seconds(0.5f);
    SavePicture("ranks power");

    // The server updates the rank lists at 5:00. A list that was fetched before 5:01 must be requested again.
    RankManager& manager = *UserInfo::rankManager;
    const int64_t midnight = Clock::StartOfToday();
    struct Case {
        int64_t seenAt;
        bool isNeeded;
    };
    for (const Case& one :
         {Case{midnight - 3600, true}, Case{midnight + 5 * 3600 + 60, true}, Case{midnight + 5 * 3600 + 61, false}}) {
        manager.GetRankModel(RankType::LevelRank).timeNow = {one.seenAt};
        EXPECT_EQ(manager.IsNeedRefreshRank(RankType::LevelRank), one.isNeeded) << one.seenAt - midnight;
    }

    // Changing the tab scrolls back to the top.
    AllRankWindow* window = Manager().Window<AllRankWindow>();
    window->table->ScrollTo(40);
    EXPECT_FALSE(window->table->Row(0));
    EXPECT_TRUE(Tap("等级"));
    EXPECT_TRUE(window->table->Row(0));
    EXPECT_EQ(CountRequests(ActionType::RankInfo), 3);

    // The lineup of another player isn't shown again when the window is reopened.
    EXPECT_TRUE(Tap("RankItem3"));
    ASSERT_TRUE(WaitFor([&] { return window->TargetZhenRongWindow->IsShown(); }));
    SavePicture("ranks lineup");
    EXPECT_TRUE(Tap("close"));  // closes the lineup, which covers the ranking list
    EXPECT_FALSE(window->TargetZhenRongWindow->IsShown());
    EXPECT_TRUE(window->IsShown());
    EXPECT_TRUE(Tap("RankItem3"));
    ASSERT_TRUE(WaitFor([&] { return window->TargetZhenRongWindow->IsShown(); }));
    window->OnLeaveMainCity();
    window->Show();
    EXPECT_FALSE(window->TargetZhenRongWindow->IsShown());
}

// Client and server each compute the power. If they round differently, the ranks show another number than the lineup.
TEST_F(RankTest, RankingAndLineupShowTheSamePower) {
    BeginAsConqueror();
    ZhenRongInfo lineup;
    server.EditWorld([&](local_server::World& world) {
        local_server::Role& role = *world.FindRole(UserInfo::nickname);
        for (const local_server::Hero& hero : role.heroes) {
            EXPECT_EQ(LineupPower(world, role, {.heroes = {hero.id}}), UserInfo::GetEnableFighter(hero.id)->curPower())
                << hero.typeId;
        }
        for (const int hero : role.lineup.heroes) lineup.UpFighter(UserInfo::GetEnableFighter(hero));
        lineup.SetInBattleBeast(role.lineup.beast);
    });
    const RankModel& ranks = UserInfo::rankManager->GetRankModel(RankType::AttackRank);
    UserInfo::rankManager->SendRankReqByRankType(RankType::AttackRank, nullptr);
    ASSERT_TRUE(WaitFor([&] { return ranks.isMyRankingExist; }));
    EXPECT_EQ(ranks.myScore, lineup.curPower());
}
