/*
 * Takes a new guest from the role screen through the scripted first battle into the city, both
 * undisturbed and with replies of the server that are late, lost or refused. The fixture stops
 * with a name typed in, so pressing the start button in a test creates the role and requests the
 * battle. From there the tests follow the tutorial by waiting for its texts and pressing the
 * widget each step asks for, while Battle() gives access to the running fight. Most of the checks
 * at the end concern what must hold whichever way the city was reached: one role, the loaded state
 * of the player and no repeated requests.
 */
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "battle/ui/BattleUI.h"
#include "battle/ui/ResultScreen.h"
#include "game/PlayerStateLoader.h"
#include "login/LoginFixture.h"
#include "platform/scene/Time.h"
#include "platform/ui/Button.h"
#include "player/UserInfo.h"

// The first battle of a new player, between creating a role and entering the city.
class DemoBattleTest : public LoginFixture {
protected:
    // A fatal failure here keeps the test body from running, so the tests can rely on the name
    // being filled in.
    void SetUp() override {
        StartAtLogin();
        LogInAsGuest();
        ASSERT_TRUE(WaitForScene("RoleChoose"));
        ASSERT_TRUE(Enter("角色名（定下不可改）", "羽"));
    }
    // Each poll taps the dialogue if it is there, so any number of lines is passed. It gives false
    // if the fight does not begin in time, and callers assert on that.
    bool SkipDialogue() {  // taps through the dialogue before a stage
        return WaitFor([] {
            if (Sees("dialogue")) UiDriver::Tap("dialogue");
            return Battle().curState == BattleState::Fighting;
        });
    }
    // Dereferences the manager of the current battle, so call it once the battle scene has loaded.
    static BattleManager& Battle() { return *BattleManager::instance(); }
};

TEST_F(DemoBattleTest, DemoBattleTutorialLeadsToVictoryAndTheCity) {
    ASSERT_TRUE(Press("进入乱世"));
    ASSERT_TRUE(WaitForScene("DemoBattle"));
    // The demo battle offers no pause, speed or automatic play, as these would interfere with the
    // scripted steps.
    for (const Button* button : {Battle().bUI->pauseBtn, Battle().bUI->addSpeedBtn, Battle().bUI->autoPlayBtn})
        EXPECT_FALSE(button->IsActive());
    ASSERT_TRUE(WaitFor("dialogue"));
    Seconds(0.5f);
    SavePicture("demo dialogue");
    ASSERT_TRUE(SkipDialogue());
    ASSERT_TRUE(WaitFor("众将会自己迎战"));
    EXPECT_TRUE(Time::IsPaused());
    Seconds(1.1f);
    ASSERT_TRUE(Press("shelter"));
    ASSERT_TRUE(WaitFor("关羽的绝技蓄满了"));
    Seconds(0.5f);
    SavePicture("demo skill");
    EXPECT_EQ(Battle().curStageIndex(), 1);
    EXPECT_TRUE(Time::IsPaused());
    // The tutorial holds the game's time until the requested skill is used; this press lets the
    // fight go on.
    ASSERT_TRUE(Press("SkillUIGuanYu"));
    EXPECT_FALSE(Time::IsPaused());

    // The second stage starts by itself.
    ASSERT_TRUE(WaitFor([] { return Battle().curStageIndex() == 2; }, 120));
    ASSERT_TRUE(SkipDialogue());
    SavePicture("demo boss");
    ASSERT_TRUE(WaitFor("吕布勇冠三军", 30));
    Seconds(0.5f);
    SavePicture("demo phoenix");
    ASSERT_TRUE(Press("transformBtn"));
    ASSERT_TRUE(WaitFor("就是现在"));
    Seconds(0.5f);
    ASSERT_TRUE(Press("LordSkillUI1002"));

    // The boss dies last, and the victory screen is shown.
    Fighter* boss = nullptr;
    // The boss is looked up while he is still in the list, since defeated enemies leave it. The
    // pointer then serves to check that the last one left is him.
    for (Fighter* enemy : Battle().enemyFighterList)
        if (enemy->attribute->typeID == 141) boss = enemy;
    ASSERT_TRUE(boss);
    EXPECT_TRUE(WaitFor([&] { return Battle().enemyFighterList.size() == 1; }, 60));
    EXPECT_EQ(Battle().enemyFighterList, std::vector{boss});
    EXPECT_TRUE(WaitFor([] { return FindComponent<ResultScreen>() != nullptr; }, 60));
    Seconds(3.5f);
    SavePicture("demo victory");
    ASSERT_TRUE(WaitFor("走吧，主公", 200));
    EXPECT_EQ(Battle().curResult, BattleResult::Win);
    Seconds(0.5f);
    SavePicture("demo end");
    // The result of the demo battle stays in the client and is not reported to the server.
    EXPECT_TRUE(Sent(ActionType::PveBattleResult).empty());
    const size_t filled = Sent(ActionType::UserTotalInfo).size();
    ASSERT_TRUE(Press("离开战场"));
    // A second tap on the same button must not start the return twice: the count below may grow by
    // one request for the player's state, not two.
    UiDriver::Tap("离开战场");
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    EXPECT_EQ(Sent(ActionType::UserTotalInfo).size(), filled + 1);
    EXPECT_FALSE(Time::IsPaused());
    EXPECT_EQ(GameManager::m_instance->curBattleConfig, nullptr);
    EXPECT_TRUE(WaitFor("这里就是我们的大营"));  // the first tutorial starts in the city
}

TEST_F(DemoBattleTest, DemoBattleStartsWhileThePlayersStateIsStillLoading) {
    // The record is held back for 5 seconds, yet the battle must be requested within 1. This shows
    // that the request does not wait for the loading to finish.
    server.DelayNextReply(ActionType::PveBattleRecord, 5);
    ASSERT_TRUE(Press("进入乱世"));
    ASSERT_TRUE(WaitFor([&] { return Sent(ActionType::DemoBattle).size() == 1; }, 1));
    EXPECT_TRUE(Sent(ActionType::UserTotalInfo).empty());
    ASSERT_TRUE(WaitForScene("DemoBattle"));
    EXPECT_EQ(Sent(ActionType::ZhenFa_GetInfo).size(), 1u);
    EXPECT_EQ(UserInfo::goldNum(), 20000);
}

// The client requests the player's state and the battle at the same time. Either reply may be lost.
class LostDemoBattleReplyTest : public DemoBattleTest, public testing::WithParamInterface<std::vector<ActionType>> {};

TEST_P(LostDemoBattleReplyTest, PlayerReachesTheCityIfDemoBattleRepliesAreLost) {
    // One reply is lost for each listed type, so a repeated request of that type gets its answer.
    for (const ActionType lost : GetParam()) server.BreakNextReply(lost);
    ASSERT_TRUE(Press("进入乱世"));
    if (std::ranges::count(GetParam(), ActionType::DemoBattle) > 0) {
        ASSERT_TRUE(WaitFor("没能赶到虎牢关"));
        // Declining the retry skips the battle and goes straight to the city. If just the player's
        // state was affected, the battle loads as usual and is left by its button.
        ASSERT_TRUE(Press("取消"));
    } else {
        ASSERT_TRUE(WaitForScene("DemoBattle"));
        ASSERT_TRUE(Press("离开战场"));
    }
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    EXPECT_TRUE(WaitFor("这里就是我们的大营"));
    SavePicture("arrival");
    EXPECT_EQ(UserInfo::goldNum(), 20000);
    EXPECT_EQ(UserInfo::enableFighterList.size(), 3u);
    EXPECT_FALSE(PlayerStateLoader::Instance()->IsReloading());
}

// The cases are a lost part of the player's state, a lost battle, and both together, which have to
// recover independently of each other.
INSTANTIATE_TEST_SUITE_P(Replies, LostDemoBattleReplyTest,
                         testing::ValuesIn(std::vector<std::vector<ActionType>>{
                             {ActionType::AllItemAndStrengthInfo},
                             {ActionType::DemoBattle},
                             {ActionType::AllFighterInfo, ActionType::DemoBattle}}));

TEST_F(DemoBattleTest, TapsDuringASlowDemoBattleStartDoNotCreateASecondRole) {
    server.DelayNextReply(ActionType::DemoBattle, 15);
    ASSERT_TRUE(Press("进入乱世"));
    ASSERT_TRUE(WaitFor([&] { return Sent(ActionType::ZhenFa_GetInfo).size() == 1; }));
    // After 11 + 1 seconds the reply, delayed by 15, is still on its way, so the taps really fall
    // into the wait.
    Seconds(11);  // until the loading mask no longer blocks taps
    // Whether these inputs are accepted is left open on purpose; what matters is that no second
    // role is requested.
    Enter("角色名（定下不可改）", "另一个");
    UiDriver::Tap("进入乱世");
    Seconds(1);
    EXPECT_EQ(Sent(ActionType::CreateRole).size(), 1u);
    EXPECT_TRUE(WaitForScene("DemoBattle"));
}

TEST_F(DemoBattleTest, LogoutWhileTheDemoBattleLoadsStaysAtTheLogin) {
    server.DelayNextReply(ActionType::DemoBattle, 3);
    server.DelayNextReply(ActionType::PveBattleRecord, 3);
    ASSERT_TRUE(Press("进入乱世"));
    ASSERT_TRUE(WaitFor([&] { return Sent(ActionType::PveBattleRecord).size() == 1; }));
    UserInfo::LogOut();
    ASSERT_TRUE(WaitForScene(GameManager::LoginSceneName));
    // Longer than the delay of 3 seconds, so both late replies arrive at the login screen. They
    // must neither change the scene nor fill in the player's state, hence the gold of 0.
    Seconds(5);
    EXPECT_EQ(Scenes::Current(), GameManager::LoginSceneName);
    EXPECT_TRUE(Sees("开始游戏"));
    EXPECT_EQ(UserInfo::goldNum(), 0);
}

// The heroes win before the lord's skill is charged: the tutorial skips that step and ends the battle.
TEST_F(DemoBattleTest, EarlyDemoBattleVictorySkipsTheLastSkillTutorial) {
    ASSERT_TRUE(Press("进入乱世"));
    ASSERT_TRUE(WaitForScene("DemoBattle"));
    ASSERT_TRUE(SkipDialogue());
    ASSERT_TRUE(WaitFor("众将会自己迎战"));
    Seconds(1.1f);
    ASSERT_TRUE(Press("shelter"));
    ASSERT_TRUE(WaitFor("关羽的绝技蓄满了"));
    Seconds(0.5f);
    ASSERT_TRUE(Press("SkillUIGuanYu"));
    ASSERT_TRUE(WaitFor([] { return Battle().curStageIndex() == 2; }, 120));
    ASSERT_TRUE(SkipDialogue());
    ASSERT_TRUE(WaitFor("吕布勇冠三军", 30));
    Seconds(0.5f);
    ASSERT_TRUE(Press("transformBtn"));
    // Loops over a copy, because enemies leave the original list as they die.
    for (Fighter* enemy : std::vector(Battle().enemyFighterList)) enemy->BeenSeckill();
    ASSERT_TRUE(WaitFor("走吧，主公", 60));
    EXPECT_FALSE(Sees("就是现在"));
    ASSERT_TRUE(Press("离开战场"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
}

// The transformation and its skill are used before the tutorial asks for them, so both steps are skipped.
TEST_F(DemoBattleTest, DemoBattleTutorialSkipsActionsAlreadyPerformed) {
    ASSERT_TRUE(Press("进入乱世"));
    ASSERT_TRUE(WaitForScene("DemoBattle"));
    ASSERT_TRUE(SkipDialogue());
    ASSERT_TRUE(WaitFor("众将会自己迎战"));
    Seconds(1.1f);
    ASSERT_TRUE(Press("shelter"));
    // Serves as action and condition in one: it taps whatever is available and reports true once
    // the second stage is being fought. Taps on buttons not yet there have no consequence.
    const auto tapEverything = [] {
        if (Sees("dialogue")) UiDriver::Tap("dialogue");
        for (const char* button : {"SkillUIGuanYu", "transformBtn", "LordSkillUI1002"}) UiDriver::Tap(button);
        return Battle().curStageIndex() == 2 && Battle().curState == BattleState::Fighting;
    };
    ASSERT_TRUE(WaitFor(tapEverything, 120));
    // Set for both sides, so nobody falls during the 60 rounds of half a second below. These 30
    // seconds give the tutorial time to pass over its steps.
    for (Fighter* fighter : Battle().allFighter) fighter->wudi = true;  // a long fight: the tutorial skips its steps
    for (int i = 0; i < 60; ++i) {
        tapEverything();
        Seconds(0.5f);
    }
    for (Fighter* enemy : std::vector(Battle().enemyFighterList)) {
        // Lifts the protection set above before the enemy is struck down, so that the battle can
        // end.
        enemy->wudi = false;
        enemy->BeenSeckill();
    }
    ASSERT_TRUE(WaitFor("走吧，主公", 60));
    ASSERT_TRUE(Press("离开战场"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
}

TEST_F(DemoBattleTest, FailedDemoBattleRequestsCanBeRetriedOrSkipped) {
    server.FailNextRequest(ActionType::DemoBattle, 1, "系统繁忙");
    ASSERT_TRUE(Press("进入乱世"));
    ASSERT_TRUE(WaitFor("没能赶到虎牢关"));
    // Set before the retry is confirmed, because confirming sends the next request.
    server.FailNextRequest(ActionType::DemoBattle, 1, "系统繁忙");
    ASSERT_TRUE(Press("确定"));
    // Waits for the second request first; otherwise the text awaited next could still be that of
    // the first failure.
    ASSERT_TRUE(WaitFor([&] { return Sent(ActionType::DemoBattle).size() == 2; }));
    ASSERT_TRUE(WaitFor("没能赶到虎牢关"));
    ASSERT_TRUE(Press("确定"));
    ASSERT_TRUE(WaitForScene("DemoBattle"));
    // Three attempts at the battle share one role: a retry repeats the battle request alone.
    EXPECT_EQ(Sent(ActionType::CreateRole).size(), 1u);

    server.FailNextRequest(ActionType::AllItemAndStrengthInfo, 1, "系统繁忙");
    ASSERT_TRUE(Press("离开战场"));
    ASSERT_TRUE(WaitFor("主城尚未准备妥当"));
    ASSERT_TRUE(Press("取消"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    // Declining the retry still leads into the city, and the gold loaded earlier is kept.
    EXPECT_EQ(UserInfo::goldNum(), 20000);
}
