/*
 * Plays battles made up of up to three fights, in which two victories decide, and checks their
 * score, their result and how it reaches the server. Begin starts a league battle and
 * BeginToCatchFriend one against a friend; both hand the battle to Go, which loads the scene.
 * Fight then decides one fight after the other by killing a side, and Leave returns to the main
 * scene. The inherited result holds the outcome of the last battle, while League and the friend
 * manager show what the server has recorded. Several tests break, replace or delay steps between
 * the two to check that a battle counts once or not at all.
 */
#include "Lords.h"
#include "ReplaceReply.h"
#include "battle/Battle.h"
#include "battle/flow/BattleScene.h"
#include "battle/ui/BattleUI.h"
#include "city/guide/GuideManager.h"
#include "game/GameManager.h"
#include "modes/league/QunXiongManager.h"
#include "modes/troops/FriendBattleInfo.h"
#include "modes/troops/FriendBattleUI.h"
#include "net/Net.h"
#include "platform/services/Device.h"
#include "platform/ui/Input.h"
#include "platform/ui/Label.h"
#include "player/UserInfo.h"
#include "replies/Chapters.h"
#include "replies/Friends.h"
#include "replies/Slaves.h"
#include "social/friends/FriendManager.h"

// League battles of three troops in their real scene.
class TroopBattleTest : public Battle {
protected:
    void SetUp() override {
        Battle::SetUp();
        server.EditWorld(UserInfo::nickname, [](local_server::Role& role) {
            role.Of<local_server::Chapters>().common = {.chapter = 4, .index = 0};  // unlocks the league
        });
    }
    static constexpr int FriendId = 2001;  // the first NPC lord
    static QunXiongManager& League() { return *UserInfo::QunXiongManager; }

    // Starts a battle against the first opponent, with only so many of the three fights.
    void Begin(int fights = 3) {
        // Forgets the outcome of an earlier battle, so that a test can't take it for the new one.
        result.reset();
        std::shared_ptr<FriendBattleInfo> battle;
        Tracked owner;
        const auto begin = [&](const QunXiongManager::TargetList& targets) {
            // The target is captured by value, because the list passed to this handler may be gone
            // when the troops arrive.
            League().troops.GetZhenRong(
                {&owner, [&, target = targets.front()](const QunXiongManager::ZhenRong& troops) {
                     League().StartBattle(target, troops, {&owner, [&](const auto& info) { battle = info; }});
                 }});
        };
        League().UpdateAllInfo({&owner, [&] { League().GetTargetInfo({&owner, begin}); }});
        ASSERT_TRUE(WaitFor([&] { return battle != nullptr; }));
        while (std::ssize(battle->BattleQueue) > fights) battle->BattleQueue.pop_back();
        Go(battle);
    }
    // The battle must be stored before the scene changes, since GoScene itself is only given a
    // name.
    void Go(const std::shared_ptr<FriendBattleInfo>& battle) {
        GameManager::m_instance->CurFriendBattleInfo = battle;
        GameManager::m_instance->GoScene("FriendBattle");
        Frames();
        ASSERT_TRUE(WaitForScene("FriendBattle"));
    }
    // Starts a battle to enslave a friend. With another type, it is reported as such a battle.
    void BeginToCatchFriend(FriendBattleInfo::BattleTypes type = FriendBattleInfo::BattleTypes::Slave) {
        server.EditWorld(UserInfo::nickname,
                         [](local_server::Role& role) { role.Of<local_server::Friends>().friendIds = {FriendId}; });
        std::shared_ptr<FriendBattleInfo> battle;
        Tracked owner;
        // Runs only after the friend troops have been loaded, because the start request sends them
        // along.
        const auto begin = [&](ActionResult*) {
            Net::Send(ActionType::StartFriendBattle,
                      {&owner, [&](ActionResult* begun) { battle = begun->Record<FriendBattleInfo>("newBattle"); }},
                      ActionParam()
                          .Short("type", 1)
                          .Int("tUId", FriendId)
                          .Set("myAttackZhenRong", UserInfo::friendManager->troops.battleZhenRong));
        };
        Net::Send(ActionType::GetFriendBattleZhenRong, {&owner, begin});
        ASSERT_TRUE(WaitFor([&] { return battle != nullptr; }));
        battle->CurBattleType = type;
        Go(battle);
        ASSERT_TRUE(WaitForFight());
    }
    void Buy() {
        Tracked owner;
        bool bought = false;
        League().BuyBattleCnt({&owner, [&] { bought = true; }});
        ASSERT_TRUE(WaitFor([&] { return bought; }));
    }
    // Decides the fights one after the other: "WL" wins the first and loses the second.
    void Fight(const std::string& order) {
        for (const char outcome : order) {
            ASSERT_TRUE(WaitForFight()) << order;
            KillAll(outcome == 'W' ? BattleSide::Enemy : BattleSide::User);
            Frames(3);
        }
    }
    // Needs the result on screen, so it can't be used after a battle that was left by declining to
    // send the result again.
    void Leave() {
        ASSERT_TRUE(WaitFor("点击屏幕离开"));
        ASSERT_TRUE(Tap("点击屏幕离开"));
        ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    }
};

TEST_F(TroopBattleTest, WinningTwoOfThreeFightsWinsATroopBattle) {
    struct Case {
        std::string order;
        BattleResult result;
        std::string score;
        int fights = 3;
    };
    // Two equal outcomes end the battle early, so WW and LL never reach the third fight. The last
    // two cases have shorter queues: a single victory is enough for 1 : 0, but 1 : 1 after two
    // fights is a defeat, as a tie isn't won.
    const Case cases[] = {{"WW", BattleResult::Win, "2 : 0"},   {"WLW", BattleResult::Win, "2 : 1"},
                          {"LWW", BattleResult::Win, "2 : 1"},  {"LL", BattleResult::Lose, "0 : 2"},
                          {"LWL", BattleResult::Lose, "1 : 2"}, {"WLL", BattleResult::Lose, "1 : 2"},
                          {"W", BattleResult::Win, "1 : 0", 1}, {"WL", BattleResult::Lose, "1 : 1", 2}};
    int won = 0;
    for (const Case& one : cases) {
        // Applies to the seventh and eighth case, when 6 and 7 battles are recorded. Each of them
        // needs an attempt of its own.
        if (League().DailyRecoredList.size() >= 6) Buy();  // the day's free fights are used up
        Begin(one.fights);
        Fight(one.order);
        EXPECT_EQ(result, one.result) << one.order;
        EXPECT_TRUE(WaitFor(one.score)) << one.order;
        won += one.result == BattleResult::Win;
        if (one.order == "WLW") SavePicture("troop battle won");
        Input::Tap(glm::vec2(0, -300));  // a late tap, meant for a skill button, must not close the result
        Frames();
        EXPECT_TRUE(Sees(one.score)) << one.order;
        Leave();
    }
    const auto& records = League().DailyRecoredList;
    EXPECT_EQ(records.size(), std::size(cases)) << "each is counted once";
    // Four of the eight cases are victories, and the records must agree.
    EXPECT_EQ(std::ranges::count(records, true, &QunXiongBattleRecord::Win), won);
}

TEST_F(TroopBattleTest, TroopBattleShowsTheScoreBetweenFights) {
    Begin();
    ASSERT_TRUE(WaitForFight());
    // The label at the start of a fight shows the whole time. It serves below to recognise that
    // the clock has been set back.
    const std::string wholeTime = Manager().bUI->timeLabel->text;
    Seconds(2);
    EXPECT_FALSE(Sees(wholeTime));
    Fight("W");
    Seconds(1.7f);
    EXPECT_FALSE(Sees("1 : 0")) << "the last one falls in sight, as in all other modes";
    EXPECT_TRUE(WaitFor("1 : 0"));
    Seconds(0.4f);
    SavePicture("troop battle score");
    // Each fight has its own lord object, so a changed pointer shows that the next fight has been
    // set up.
    const auto before = Manager().userLord;
    ASSERT_TRUE(WaitFor([&] { return Manager().userLord != before; }));
    EXPECT_TRUE(Sees(wholeTime));
    EXPECT_TRUE(WaitForFight()) << "the next one begins by itself";
    EXPECT_FALSE(Sees("1 : 0"));
    EXPECT_NE(Manager().userLord, before);
    SavePicture("troop battle");
    // The remaining fights are played out without KillAll, so the battle must come to an end by
    // itself.
    EXPECT_TRUE(FightToTheEnd()) << "also when nobody helps";
}

// The frames are equally long, and at the highest speed the game updates twice in each.
TEST_F(TroopBattleTest, EachScoreIsShownAtTheHighestSpeedAndStaysDuringAPause) {
    Begin();
    Manager().ChangeGameSpeed(BattleSpeedLevel::V_VeryFast);
    // Fetched before the first score appears, so that its opacity can be read later.
    const Widget* display = FindComponent<FriendBattleUI>(true)->EndObj->Get<Widget>();
    Fight("W");
    ASSERT_TRUE(WaitFor("1 : 0"));
    Fight("L");
    ASSERT_TRUE(WaitFor("1 : 1"));
    Seconds(0.5f);
    // Half a second after the score has appeared, it must still be fully opaque. At high speed, it
    // would otherwise fade before it can be read.
    EXPECT_EQ(display->Alpha(), 1);

    Device::RequestClose();  // asks whether to quit the game
    // Much longer than the score normally stays, so it can only still be there because the
    // question has stopped the battle.
    Seconds(5);
    EXPECT_TRUE(Sees("1 : 1"));
    ASSERT_TRUE(Tap("取消"));
    EXPECT_TRUE(WaitForFight());
    EXPECT_FALSE(Sees("1 : 1"));
}

TEST_F(TroopBattleTest, LeavingATroopBattleCountsAsADefeat) {
    GuideManager::instance().Init(
        {});  // the scene isn't left automatically if a tutorial waits for the end of a battle
    Begin();
    // One fight is won first, so that the defeat below shows that this victory no longer counts.
    Fight("W");
    ASSERT_TRUE(WaitForFight());
    ASSERT_TRUE(Tap("pauseBtn"));
    ASSERT_TRUE(Tap("鸣金收兵"));
    EXPECT_TRUE(Sees("现在收兵就是整场认输，赢下的阵也不作数。"));
    ASSERT_TRUE(Tap("取消") && Tap("继续战斗"));
    EXPECT_EQ(Manager().curState, BattleState::Fighting);
    ASSERT_TRUE(Tap("pauseBtn") && Tap("鸣金收兵") && Tap("确定"));
    EXPECT_TRUE(WaitFor("点击屏幕离开"));
    EXPECT_EQ(result, BattleResult::Lose);
    // The record must agree with the result on screen: the retreat is also stored as a defeat.
    EXPECT_FALSE(League().DailyRecoredList.back().Win);
    Seconds(31);  // the scene is left automatically, although the battle is still paused
    EXPECT_TRUE(WaitForScene(GameManager::MainSceneName));
}

// One fight that isn't decided in time loses the whole battle, even after a victory.
TEST_F(TroopBattleTest, TroopBattleLostByTimeTellsWhy) {
    Begin();
    Fight("W");
    ASSERT_TRUE(WaitForFight());
    // With this set on both sides, no fighter dies and the second fight has to run out of time.
    for (Fighter* fighter : Manager().allFighter) fighter->wudi = true;
    EXPECT_TRUE(WaitFor("时间用尽，整场判负", 200));
    // The score still speaks for the player, which is why the reason has to be shown along with
    // the defeat.
    EXPECT_TRUE(Sees("1 : 0"));
    EXPECT_EQ(result, BattleResult::Lose);
    Seconds(2);
    SavePicture("troop battle lost by time");
}

TEST_F(TroopBattleTest, TroopBattleResultSentAgainAfterALostReplyCountsOnce) {
    Begin();
    server.BreakNextReply(ActionType::QunXiongBattleResult);
    Fight("WW");
    ASSERT_TRUE(WaitFor("战斗结果没有送达服务器，要再试一次吗？取消将直接离开战斗。"));
    ASSERT_TRUE(Tap("确定"));
    Leave();
    // The values after exactly one victory; a result counted twice would also leave two records.
    EXPECT_EQ(League().CurScore, 12);
    EXPECT_EQ(League().CurStar, 1);
    EXPECT_EQ(League().DailyRecoredList.size(), 1u);

    // If the player chooses not to send the result again, the reloaded league still contains it.
    Begin();
    server.BreakNextReply(ActionType::QunXiongBattleResult);
    Fight("WW");
    // Declining leads straight back to the main scene, without the screen that Leave waits for.
    ASSERT_TRUE(Tap("取消"));
    ASSERT_TRUE(WaitForScene(GameManager::MainSceneName));
    League().UpdateAllInfo(nullptr);
    // The server had booked the result before its reply was lost, so the second battle appears
    // once the league is loaded again.
    EXPECT_TRUE(WaitFor([] { return League().DailyRecoredList.size() == 2; }));
}

TEST_F(TroopBattleTest, DefeatedFriendBecomesThePlayersSlave) {
    BeginToCatchFriend();
    SavePicture("friend battle");
    // The server carries out the capture, and only its reply is lost. The result sent again must
    // still be answered with success.
    server.BreakNextReply(ActionType::ArrestFriendEnd);
    Fight("WW");
    ASSERT_TRUE(Tap("确定"));  // sends the lost result again
    EXPECT_TRUE(WaitFor("抓捕成功"));
    Leave();
    EXPECT_TRUE(UserInfo::friendManager->GetSlaverBySlaverId(FriendId));
    // Sending the result twice must not list the friend twice.
    EXPECT_EQ(UserInfo::friendManager->slaverListModel.slavers.size(), 1u);
}

TEST_F(TroopBattleTest, RefusedVictoryIsNoSuccess) {
    using enum FriendBattleInfo::BattleTypes;
    // The states with which the replaced replies refuse the result. The note shown depends on both
    // the state and the type of battle.
    constexpr int Failed = 1, DataError = 2;
    struct Case {
        FriendBattleInfo::BattleTypes type;
        ActionType action;
        int state;
        const char* note;
    };
    const Case cases[] = {{Slave, ActionType::ArrestFriendEnd, Failed, "抓捕失败"},
                          {Rescue, ActionType::SaveFriendEnd, DataError, "解救失败，您晚了一步"},
                          {FightBack, ActionType::FightFriendEnd, DataError, "斗地主失败，您已不是对方的奴隶"},
                          {QunXiongFight, ActionType::QunXiongBattleResult, Failed, "这一战没有计入群英会，积分不变"}};
    for (const Case& each : cases) {
        if (each.type == QunXiongFight)
            Begin();
        else
            BeginToCatchFriend(each.type);
        // Must be set before the fights, because the result is sent as soon as the second one is
        // won.
        ReplaceNextReply(each.action, local_server::Body().Int(each.state));
        Fight("WW");
        EXPECT_TRUE(WaitFor(each.note));
        EXPECT_FALSE(Sees("成功"));
        if (each.type == QunXiongFight) SavePicture("league victory refused");
        Leave();
        // The friend must not still be listed as a slave when the next case starts a battle
        // against the same lord.
        server.EditWorld(UserInfo::nickname,
                         [](local_server::Role& role) { role.Of<local_server::Slaves>().list.clear(); });
    }
}

TEST_F(TroopBattleTest, ResultTellsThatAnotherPlayerHasCaughtTheFriend) {
    BeginToCatchFriend();
    // Happens after the battle has started, so the start is accepted and only the result comes too
    // late.
    server.EditWorld([](local_server::World& world) {
        // The first NPC lord is the friend being fought, and the last one serves as the rival.
        // Both sides of the relation are entered, the master in the one and the slave in the
        // other.
        local_server::Role &slave = NpcLords(world).front(), &master = NpcLords(world).back();
        slave.Of<local_server::Slaves>().masterId = master.id;
        master.Of<local_server::Slaves>().list = {{.roleId = slave.id, .captureTime = world.Now()}};
    });
    Fight("WW");
    EXPECT_TRUE(WaitFor("抓捕失败，您晚了一步"));
    // The fights themselves remain won, although the capture has failed.
    EXPECT_TRUE(Sees("2 : 0"));
    Seconds(2);
    SavePicture("friend battle too late");
    Leave();
    EXPECT_TRUE(UserInfo::friendManager->slaverListModel.slavers.empty());
}
