/*
 * Plays guard battles against a local server, first from the lobby, where a battle is swept or
 * started, then inside the battle itself. The lobby tests prepare a role, open the guard window,
 * tap its buttons and judge the outcome by toasts, item counts and requests. Where a reply is to
 * be lost or late, this has to be arranged before the tap that sends the request. The battle tests
 * enter battle 8001 directly and kill, stun or push fighters, then compare the wave counter and
 * the result.
 */
#include <gmock/gmock.h>

#include "battle/Battle.h"
#include "battle/flow/BattleManager.h"
#include "battle/lord/Lord.h"
#include "battle/lord/MagicManager.h"
#include "battle/ui/BattleUI.h"
#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/modes/GuardBattleConfig.h"
#include "game/GameManager.h"
#include "modes/guard/GuardBattleWindow1.h"
#include "modes/guard/TDBattleInfo.h"
#include "modes/guard/TDBattleManager.h"
#include "net/Net.h"
#include "platform/scene/Time.h"
#include "platform/ui/UIRoot.h"
#include "player/UserInfo.h"
#include "player/lineup/ZhenRongView.h"
#include "player/lineup/ZhenRongWindow.h"
#include "replies/Chapters.h"
#include "replies/Guard.h"

using testing::ElementsAre;

// --- The lobby, where the player chooses a guard battle

namespace {

constexpr int Pass = GuardBattleLogicManager::GuardPassItemId, Ticket = 311;

class GuardLobbyTest : public City {
protected:
    // The change runs last, so a test can override the level and chapter set here or add items and
    // won battles.
    void Play(int level, const std::function<void(local_server::Role&)>& change = {}) {
        Begin([&](local_server::Role& role) {
            role.Of<local_server::Chapters>().common = {.chapter = 4, .index = 0};
            role.level = level;
            if (change) change(role);
        });
        MainCityManager::Open(UIType::GuardBattle);
        ASSERT_TRUE(WaitFor([&] { return Manager().Window<GuardBattleWindow1>()->IsShown(); }));
        Seconds(0.3f);
    }
};

}  // namespace

// Two passes and one ticket allow two sweeps. The first takes a pass and the ticket, the second
// the last pass and diamonds. After each sweep the window moves on to the next battle, as the
// number in the confirm button's name shows.
TEST_F(GuardLobbyTest, SweptGuardBattleIsCompleteForTheDay) {
    Play(40, [](local_server::Role& role) {
        role.bag[Pass] = 2, role.bag[Ticket] = 1;
        role.Of<local_server::WonGuardBattles>().wonBattleIds = {8001, 8002};
    });
    EXPECT_TRUE(Sees("guardConfirmBtn1"));
    SavePicture("guard");
    EXPECT_TRUE(Tap("guardSwipeBtn"));
    EXPECT_TRUE(WaitFor("扫荡所得"));
    SavePicture("guard swept");
    EXPECT_TRUE(Tap("close"));
    EXPECT_TRUE(WaitFor("guardConfirmBtn2"));
    EXPECT_TRUE(Sees("(已通关)"));
    EXPECT_EQ(UserInfo::GetItemNum(Pass), 1);
    EXPECT_EQ(UserInfo::GetItemNum(Ticket), 0);
    SavePicture("guard held");

    // Without a ticket, a sweep costs diamonds instead. It always costs a pass as well.
    EXPECT_TRUE(Tap("guardSwipeBtn"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor("扫荡所得"));
    EXPECT_TRUE(Tap("close"));
    EXPECT_TRUE(WaitFor("guardConfirmBtn3"));
    EXPECT_EQ(UserInfo::GetItemNum(Pass), 0);
    EXPECT_TRUE(Tap("守 城"));
    EXPECT_THAT(toasts, ElementsAre("守城令不足"));
}

// Without tickets, the game offers a sweep for diamonds only if the server would allow it.
TEST_F(GuardLobbyTest, SweepThatWouldBeRefusedIsNotOfferedForDiamonds) {
    // Each tap meets a different obstacle: first the battle is not won yet, then the pass is
    // missing. Once the victory and a pass are both there, the third tap brings up the question
    // about the missing ticket.
    Play(40, [](local_server::Role& role) { role.bag[Pass] = 1, role.bag[Ticket] = 0; });
    EXPECT_TRUE(Tap("guardSwipeBtn"));
    UserInfo::UpdateBattleRecord(8001, 3, -1);  // the battle was won
    UserInfo::UpdateBagInfo(Pass, 0);
    EXPECT_TRUE(Tap("guardSwipeBtn"));
    EXPECT_THAT(toasts, ElementsAre("亲自守住这座城池后，才能扫荡", "守城令不足"));
    EXPECT_FALSE(Sees("没有足够的扫荡卷"));
    UserInfo::UpdateBagInfo(Pass, 1);
    EXPECT_TRUE(Tap("guardSwipeBtn"));
    EXPECT_TRUE(Sees("没有足够的扫荡卷"));
}

// A pass can be bought, but it wouldn't help a lord whose level is too low.
TEST_F(GuardLobbyTest, LevelForASweepIsNamedBeforeAMissingPass) {
    Play(12, [](local_server::Role& role) { role.bag[Pass] = 0; });
    UserInfo::UpdateBattleRecord(8001, 3, -1);  // the battle was won
    EXPECT_TRUE(Tap("guardSwipeBtn"));
    ASSERT_EQ(toasts.size(), 1u);
    EXPECT_NE(toasts.front().find("14"), std::string::npos) << toasts.front();
}

TEST_F(GuardLobbyTest, LostSweepReplyDoesNotSweepTheNextGuardBattle) {
    Play(40, [](local_server::Role& role) {
        role.bag[Pass] = 3, role.bag[Ticket] = 3;
        role.Of<local_server::WonGuardBattles>().wonBattleIds = {8001};
    });
    // The server still carries out the sweep, which is why the passes drop from 3 to 2 although
    // the reply is lost. The repeated taps afterwards must not send a second sweep.
    server.BreakNextReply(ActionType::PveBattleSwipe);
    EXPECT_TRUE(Tap("guardSwipeBtn"));
    ASSERT_TRUE(WaitFor("(已通关)"));
    TapRepeatedly("(已通关)");
    EXPECT_FALSE(Sees("guardSwipeBtn"));  // the next guard battle can't be swept yet
    EXPECT_EQ(UserInfo::GetItemNum(Pass), 2);
    EXPECT_EQ(CountRequests(ActionType::PveBattleSwipe), 1);
}

TEST_F(GuardLobbyTest, ButtonsWorkAfterASweepWhoseNewListIsLost) {
    Play(40, [](local_server::Role& role) {
        role.bag[Pass] = 3, role.bag[Ticket] = 3;
        role.Of<local_server::WonGuardBattles>().wonBattleIds = {8001};
    });
    // The sweep's own reply arrives, but the battle list that is fetched after it is lost. The
    // window must not keep its buttons blocked while it waits for that list.
    server.BreakNextReply(ActionType::GuardBattleInfo);
    EXPECT_TRUE(Tap("guardSwipeBtn"));
    EXPECT_TRUE(WaitFor("扫荡所得"));
    EXPECT_TRUE(Tap("close"));
    EXPECT_TRUE(Tap("守 城"));
    EXPECT_TRUE(WaitFor("出 战"));
}

// The new list arrives late, when the player has already selected another battle.
TEST_F(GuardLobbyTest, LateListAfterASweepKeepsTheSelectedBattle) {
    Play(40, [](local_server::Role& role) {
        role.bag[Pass] = 3, role.bag[Ticket] = 3;
        role.Of<local_server::WonGuardBattles>().wonBattleIds = {8001, 8002};
    });
    // The list takes 13 seconds and the test waits 10.5 before it touches the window, so the third
    // battle is selected before the list comes.
    server.DelayNextReply(ActionType::GuardBattleInfo, 13);
    EXPECT_TRUE(Tap("guardSwipeBtn"));
    EXPECT_TRUE(WaitFor("扫荡所得"));
    Seconds(10.5f);  // until the loading mask has gone
    EXPECT_TRUE(Tap("close"));
    EXPECT_TRUE(Tap("GuardItem3"));
    EXPECT_TRUE(WaitFor("guardConfirmBtn3"));
    // The completed mark appears once the late list is in. A sweep usually moves the selection on
    // to the next battle, but here the player's own choice must stay.
    EXPECT_TRUE(WaitFor("(已通关)"));
    EXPECT_TRUE(Sees("guardConfirmBtn3"));
}

TEST_F(GuardLobbyTest, StartingAGuardBattleCostsAPass) {
    Play(20);
    EXPECT_TRUE(Tap("守 城"));
    EXPECT_TRUE(Tap("出 战"));
    EXPECT_TRUE(WaitForScene("TDBattle"));
    EXPECT_EQ(UserInfo::GetItemNum(Pass), 0);
    Seconds(9);
    SavePicture("guard battle");
}

TEST_F(GuardLobbyTest, DoubleTapOnAGuardBattleOpensTheLineupButStartsNoBattle) {
    Play(20);
    // The second tap lands where the first one did, but by then the lineup may lie there. It must
    // not start the battle from the lineup.
    TapTwiceInPlace("守 城");
    Seconds(1);
    EXPECT_TRUE(Sees("出 战"));
    EXPECT_EQ(CountRequests(ActionType::GuardBattleStart), 0);
}

// The server has taken the player's only pass (each guard battle costs one), but its reply is lost. Starting the battle
// again must not cost another pass.
TEST_F(GuardLobbyTest, GuardBattleRestartedAfterALostReplyCostsOnePass) {
    Play(20);
    server.BreakNextReply(ActionType::GuardBattleStart);
    EXPECT_TRUE(Tap("守 城"));
    EXPECT_TRUE(Tap("出 战"));
    // Waits until the client knows that its pass is gone and no request is pending. With no pass
    // left to pay with, the second start can succeed only if the server takes it as a repeat of
    // the first.
    ASSERT_TRUE(WaitFor([&] { return UserInfo::GetItemNum(Pass) == 0 && !Net::Instance()->IsWaitingForReply(); }));
    Manager().Window<ZhenRongView>()->Hide();
    EXPECT_TRUE(Tap("守 城"));
    EXPECT_TRUE(Tap("出 战"));
    EXPECT_TRUE(WaitForScene("TDBattle"));
}

TEST_F(GuardLobbyTest, VeryLateReplyDoesNotReplaceTheSetUpOfTheRunningBattle) {
    Play(20);
    // The client stops waiting before these 18 seconds are over. That leaves time to begin battle
    // 1001 while the guard battle's reply is still on its way.
    server.DelayNextReply(ActionType::GuardBattleStart, 18);
    EXPECT_TRUE(Tap("守 城"));
    EXPECT_TRUE(Tap("出 战"));
    ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }));
    ZhenRongWindow::Show(ConfigManager::battleConfig.GetConfigByID(1001));
    EXPECT_TRUE(Tap("出 战"));
    ASSERT_TRUE(WaitForScene("Battle"));
    // Holding the pointer keeps this object alive, so a replacement could not get the same address
    // and pass the comparison below unnoticed.
    const std::shared_ptr<BattleInfo> setUp = GameManager::m_instance->curBattleInfo;
    EXPECT_EQ(server.DelayedReplyCount(), 1);
    ASSERT_TRUE(WaitFor([&] { return server.DelayedReplyCount() == 0; }));
    Seconds(1);
    EXPECT_EQ(GameManager::m_instance->curBattleInfo, setUp);
}

TEST_F(GuardLobbyTest, GuardBattleCountsForTheDayOnWhichItStarted) {
    Play(20);
    EXPECT_TRUE(Tap("守 城"));
    EXPECT_TRUE(Tap("出 战"));
    ASSERT_TRUE(WaitForScene("TDBattle"));
    ASSERT_TRUE(WaitFor([] { return BattleManager::instance()->curState == BattleState::Fighting; }, 60));
    // The day changes after the battle has started and before its result is sent. The victory
    // belongs to yesterday, so today's list must still offer the first battle without the
    // completed mark.
    server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 86400; });
    BattleManager::instance()->SendBattleResult(BattleResult::Win);
    ASSERT_TRUE(WaitFor("成功抵挡了所有敌人的进攻"));
    ASSERT_TRUE(Tap("点击屏幕离开"));
    ASSERT_TRUE(WaitForScene("MainCity"));
    EXPECT_TRUE(WaitFor("guardConfirmBtn1"));
    EXPECT_FALSE(Sees("(已通关)"));
}

// --- The guard battle, in which the player's lineup fights waves of enemies

namespace {

class GuardBattleTest : public Battle {
protected:
    static TDBattleManager& Wall() { return static_cast<TDBattleManager&>(Manager()); }
    // Enemies who are still on their way in are not registered yet, so they are looked for among
    // the scene's components.
    static std::vector<Fighter*> WalkingIn() {
        std::vector<Fighter*> walking;
        for (Fighter* fighter : FindComponents<Fighter>())
            if (!fighter->IsOnUserSide() && !fighter->registered && fighter->IsSelfValid()) walking.push_back(fighter);
        return walking;
    }
};

}  // namespace

// The wave counter rises as soon as the last enemy of a wave has died, while the new enemies are
// still walking in. The defeat comes in wave 3, so two waves count as held.
TEST_F(GuardBattleTest, GuardBattleDefeatStillRewardsCompletedWaves) {
    ASSERT_TRUE(Begin(8001));
    ASSERT_TRUE(WaitForFight());
    SavePicture("wall by night");
    EXPECT_EQ(Wall().curWaveCnt(), 1);
    KillAll(BattleSide::Enemy);
    EXPECT_EQ(Wall().curWaveCnt(), 2);
    Seconds(4);
    SavePicture("second wave");
    EXPECT_FALSE(Wall().bUI->LootCounter(BattleLootType::Gold)->IsActive());
    EXPECT_EQ(Wall().runingEnemyCnt(), 0);
    KillAll(BattleSide::Enemy);
    EXPECT_EQ(Wall().curWaveCnt(), 3);
    Seconds(5);
    SavePicture("from behind");
    const int gold = UserInfo::goldNum();
    KillAll(BattleSide::User);
    EXPECT_EQ(result, BattleResult::Lose);
    EXPECT_TRUE(WaitFor("主公守卫了2波敌人的进攻"));
    UiDriver::Tap("guardResult");  // a late tap, meant for a skill button, must not close the result
    Seconds(1);
    EXPECT_TRUE(Sees("主公守卫了2波敌人的进攻"));
    SavePicture("two waves held");
    const BattleConfig& battle = *ConfigManager::battleConfig.GetConfigByID(8001);
    EXPECT_FALSE(battle.dropItemList.empty());
    // Two of the battle's four waves were held, so half of the 2800 gold is paid, which is 1400.
    EXPECT_EQ(UserInfo::goldNum(), gold + 2800 / 2);
    EXPECT_TRUE(Tap("点击屏幕离开"));
    EXPECT_TRUE(WaitForScene("MainCity"));
}

// The next wave comes after 30 seconds of game time, so twice as soon at twice the speed.
TEST_F(GuardBattleTest, NextWaveStartsOnTimeWhileThePreviousWaveIsAlive) {
    ASSERT_TRUE(Begin(8001));
    ASSERT_TRUE(WaitForFight());
    // Nobody may die here, because a defeated wave would bring on the next one before its time.
    for (Fighter* fighter : Manager().allFighter) fighter->wudi = true;
    Manager().ChangeGameSpeed(BattleSpeedLevel::V_VeryFast);
    // Ten seconds at double speed are 20 seconds of game time, and the pause adds none. Another
    // 4.5 seconds make it 29, just short of 30. The last second makes it 31, when the second wave
    // must have started.
    Seconds(10);
    Manager().OnPauseGame(true);
    Seconds(60);
    EXPECT_EQ(Wall().curWaveCnt(), 1);
    Manager().OnPauseGame(false);
    Seconds(4.5f);
    EXPECT_EQ(Wall().curWaveCnt(), 1);
    Seconds(1);
    EXPECT_EQ(Wall().curWaveCnt(), 2);
    EXPECT_TRUE(WaitFor([] { return Wall().runingEnemyCnt() == 0; }));
}

TEST_F(GuardBattleTest, RestartAsksOnceAWaveWasHeld) {
    ASSERT_TRUE(Begin(8001));
    ASSERT_TRUE(WaitForFight());
    KillAll(BattleSide::Enemy);
    ASSERT_TRUE(Tap("pauseBtn") && Tap("重新开战"));
    EXPECT_TRUE(Sees("已守住1波敌人"));
    ASSERT_TRUE(Tap("取消") && Tap("继续战斗"));
    EXPECT_EQ(Time::Scale(), 1);
    // This reference turns empty when the old manager is destroyed. The wait below needs it, since
    // an instance exists before the restart too and would end the wait at once.
    const Ref<BattleManager> before = &Manager();
    BattleManager::OpenAuto = true;  // as the player has left it in the last chapter battle
    ASSERT_TRUE(Tap("pauseBtn") && Tap("重新开战") && Tap("确定"));
    ASSERT_TRUE(WaitFor([&] { return BattleManager::instance() && !before; }));
    EXPECT_TRUE(BattleManager::OpenAuto);
    ASSERT_TRUE(WaitForFight());
    ASSERT_TRUE(Tap("pauseBtn") && Tap("重新开战"));
    EXPECT_FALSE(Sees("已守住"));
}

TEST_F(GuardBattleTest, GuardBattleIsWonIfTheLastEnemyDiesWhileWalkingIn) {
    ASSERT_TRUE(Begin(8001));
    ASSERT_TRUE(WaitForFight());
    for (int wave = 1; wave < 4; ++wave) {
        KillAll(BattleSide::Enemy);
        // There is no wait after the third wave, because the counter must be read before the last
        // wave starts.
        if (wave < 3) Seconds(5);
    }
    // The last wave starts once the player's heroes are back in their places.
    EXPECT_EQ(Wall().curWaveCnt(), 3);
    Seconds(2);
    ASSERT_EQ(Wall().curWaveCnt(), 4);
    std::vector<Fighter*> walking = WalkingIn();
    ASSERT_EQ(walking.size(), 4u);
    MagicManager& mana = *Manager().userMagicManager;
    // Takes mana away first, so that the gain can be seen: 4 kills times 0.5 make the 2 that are
    // expected at least.
    mana.Recovery(-8);
    for (Fighter* fighter : walking) {
        // Enemies who are still walking in must hold up the victory. The result is checked before
        // each kill, so it may come with the fourth and no earlier.
        EXPECT_FALSE(result);
        fighter->BeenSeckill();
    }
    EXPECT_EQ(result, BattleResult::Win);
    EXPECT_GE(mana.curMana(), 2);  // four kills, half a unit of mana each
    // The result is set at once, but its window must hold back for more than 1.6 seconds.
    Seconds(1.6f);
    EXPECT_FALSE(Sees("成功抵挡了所有敌人的进攻")) << "the last one falls in sight";
    EXPECT_TRUE(WaitFor("成功抵挡了所有敌人的进攻"));
    Seconds(1);
    SavePicture("held until the morning");
}

TEST_F(GuardBattleTest, GuardBattleFightersStayWithinTheVisibleArea) {
    ASSERT_TRUE(Begin(8001));
    ASSERT_TRUE(WaitForFight());
    // Measures sideways only, from the middle of the narrowest screen. Half a piece is taken off
    // so that the fighter isn't cut by the edge: for a width of 1000 the limit would be 450.
    const auto isSeen = [](const Fighter* fighter) {
        constexpr float HalfPiece = 50;
        return std::abs(Camera::Main()->ToScreen(fighter->gameObject->Position()).x) <
               Screen::MinSize.x / 2 - HalfPiece;
    };
    KillAll(BattleSide::Enemy);

    // An enemy who is stunned while walking in outside the screen must not start to fight there.
    Fighter* walker = WalkingIn().front();
    ASSERT_FALSE(isSeen(walker));
    walker->ActStun(0.1f);
    ASSERT_TRUE(WaitFor([&] { return walker->registered; }));
    EXPECT_TRUE(isSeen(walker));

    // A knock-back stops at the edge of the screen, in each row.
    for (const float row : {-5.0f, 0.0f, 5.0f}) {
        Fighter *struck = Manager().enemyFighterList.front(), *striker = Manager().userLord;
        struck->gameObject->SetPosition({row, 0, 9});
        striker->gameObject->SetPosition({row, 0, 7});
        struck->ActBeatBack(striker, 12);
        Seconds(0.3f);
        EXPECT_TRUE(isSeen(struck)) << row;
        // Being stopped at the edge must also end the knock-back, or the fighter would remain in
        // that state.
        EXPECT_TRUE(WaitFor([&] { return !struck->stateMachine->IsInState(StateEnum::BeatBack); }, 1)) << row;
    }
    while (!result) {
        for (const Fighter* fighter : Manager().allFighter) ASSERT_TRUE(isSeen(fighter)) << fighter->attribute->typeID;
        Seconds(0.1f);
    }
}
