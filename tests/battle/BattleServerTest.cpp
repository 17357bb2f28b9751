#include <set>

#include "battle/Battle.h"
#include "game/GameManager.h"
#include "net/Net.h"
#include "player/UserInfo.h"
#include "replies/Chapters.h"
#include "skills/SkillInfo.h"

// How the local server uses the tables to set up a battle and to reward its result.
class BattleServerTest : public Battle {
protected:
    // Reports a result to the server. Returns the player's gold after the reply, or 0 if the server refuses it.
    int Report(BattleResult told) {
        Tracked owner;
        std::optional<int> gold;
        const auto answered = [&](ActionResult*) { gold = UserInfo::goldNum(); };
        Net::Send(ActionType::PveBattleResult, {&owner, answered},
                  ActionParam().Short("battleResult", static_cast<int>(told)).Short("getStar", 2),
                  {&owner, [&] { gold = 0; }});
        EXPECT_TRUE(WaitFor([&] { return gold.has_value(); }));
        return gold.value_or(0);
    }
};

TEST_F(BattleServerTest, ServerSetsUpBattleStagesAndHeroesFromTheTables) {
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) {
        role.Of<local_server::Chapters>().common = {.chapter = 1, .index = 3};
    });
    ASSERT_TRUE(Begin(1004));
    const auto info = std::dynamic_pointer_cast<NormalModeBattleInfo>(GameManager::m_instance->curBattleInfo);
    ASSERT_EQ(info->stageQueue.size(), 3u);
    EXPECT_EQ(info->stageQueue[1]->allEnemyList.size(), 3u);
    EXPECT_EQ(info->stageQueue[1]->ambushEnemyList.size(), 2u);
    EXPECT_EQ(info->battleTime, 120);
    EXPECT_EQ(info->dropGoldNum, 1500);
    std::set<int> ids;
    for (const auto& fighter : info->allUserFighterList) {
        ids.insert(fighter->id);
        EXPECT_GT(fighter->maxHp, 0);
        if (fighter->isLord) continue;
        EXPECT_TRUE(fighter->specialSkillInfo);
        EXPECT_TRUE(fighter->normalSkillList.empty());  // new heroes haven't learned any normal skills
    }
    EXPECT_EQ(ids.size(), 4u);
}

TEST_F(BattleServerTest, RepeatedVictoryReportIsRewardedOnce) {
    EXPECT_EQ(Report(BattleResult::Win), 0);
    EXPECT_EQ(toasts.back(), "没有进行中的战斗");
    ASSERT_TRUE(Begin(1001));
    const int before = UserInfo::goldNum();
    EXPECT_EQ(Report(BattleResult::Win), before + 750);
    EXPECT_EQ(Report(BattleResult::Win), before + 750);
}
