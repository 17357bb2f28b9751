/*
 * Plays whole battles in their real scene and checks the flow around the fighting: how fighters
 * enter, how stages and ambushes follow one another, timer, speed and pause, automatic play, the
 * result screen and the rewards. Battles made with Enter are unknown to the server and suit tests
 * of the scene itself; those made with Begin also exercise refusals, rewards and progress. Most
 * tests wait for the fight, force a situation by killing, stunning or hurting fighters, let time
 * pass and look at the manager, the UI or the result.
 */
#include <gmock/gmock.h>

#include "battle/Battle.h"
#include "battle/fighter/FighterView.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/lord/Lord.h"
#include "battle/lord/MagicManager.h"
#include "battle/ui/BattleUI.h"
#include "battle/ui/FighterUI.h"
#include "battle/ui/MotionProgressBar.h"
#include "battle/ui/ResultScreen.h"
#include "battle/ui/SkillUI.h"
#include "battle/ui/SpecialUI.h"
#include "city/MainCityManager.h"
#include "city/guide/GuideManager.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/city/GuideConfig.h"
#include "config/lords/LordConfig.h"
#include "game/GameManager.h"
#include "login/payment/ChargeMgr.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/chapters/BattleRecordInfo.h"
#include "platform/base/Random.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/services/Device.h"
#include "platform/services/Sound.h"
#include "platform/ui/ImpatientTaps.h"
#include "platform/ui/Input.h"
#include "platform/ui/Screen.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"

class BattleFlowTest : public Battle {
protected:
    void TurnToSunday() {                              // changes the date, since all boss battles are open on Sundays
        constexpr int Sunday = 3, Day = 24 * 60 * 60;  // day 0 (1 January 1970) was a Thursday
        int today = 0;
        server.EditWorld([&](local_server::World& world) { today = world.Today(); });
        // Counts the days to the next Sunday. If today % 7 is 5, a Tuesday, (7 + 3 - 5) % 7 gives
        // 5 days; on a Sunday it gives 0. The added 7 keeps the difference from becoming negative.
        SetClocks((7 + Sunday - today % 7) % 7 * Day + Day / 2);
    }
    static void StunAll() {  // since some fighters kill with one hit
        for (Fighter* fighter : Manager().allFighter) fighter->ActStun(60);
    }
    void Win() {  // kills the enemies of each stage
        // Killing the last stage's enemies sets the result at once and ends the loop. If a fight
        // doesn't begin, the ASSERT leaves the method, so the loop can't run forever.
        while (!result) {
            ASSERT_TRUE(WaitForFight());
            KillAll(BattleSide::Enemy);
        }
    }
};

TEST_F(BattleFlowTest, ChapterVictoryGivesRewardsAndUnlocksTheNextBattle) {
    // Read before the battle, since the server takes the stamina and pays the gold while it runs.
    const int gold = UserInfo::goldNum(), stamina = UserInfo::strength->curStrength();
    // A tutorial of the city that was interrupted before the battle.
    constexpr int CityGuide = 3;
    GuideManager::instance().AddTriggerGuide(CityGuide);
    // The tutorial is now active. Starting the battle has to end it, which is checked after the
    // victory.
    EXPECT_TRUE(GuideManager::instance().TriggerGuide(*ConfigManager::triggerGuideData.GetConfigByID(CityGuide)));
    ASSERT_TRUE(Begin(1001));
    EXPECT_EQ(Sound::Music(), "battleBGM");
    // The lord and the three heroes whom the player has on the server.
    EXPECT_EQ(Manager().userFighterList.size(), 4u);
    EXPECT_TRUE(Manager().userLord);
    ASSERT_TRUE(WaitForFight());
    SavePicture("battle");
    ASSERT_EQ(FightToTheEnd(), BattleResult::Win);
    EXPECT_FALSE(GuideManager::instance().IsInGuide());
    EXPECT_EQ(Manager().curStageIndex(), 3);
    ASSERT_TRUE(WaitFor("result"));
    // The third star, in keeping with the three stars recorded below.
    EXPECT_TRUE(Manager().bUI->result->starScale[2]->gameObject->IsActive());
    EXPECT_THAT(Sound::PlayedNames(), testing::Contains("battleWin"));
    EXPECT_EQ(UserInfo::goldNum(), gold + 750);
    EXPECT_EQ(UserInfo::lordInfo->curExp, 14);
    EXPECT_EQ(UserInfo::strength->curStrength(), stamina - 6);
    EXPECT_EQ(UserInfo::curCommonBattleProgressInfo->curBattleIndex, 1);
    EXPECT_EQ(UserInfo::GetBattleRecordInfo(1001)->curStar, 3);
    EXPECT_TRUE(Tap("点击屏幕离开"));
    EXPECT_TRUE(WaitForScene("MainCity"));
}

TEST_F(BattleFlowTest, FightersBecomeVisibleWithinASecondOfTheBattleStart) {
    Enter({});
    const auto isSeen = [](const Fighter* fighter) {
        return std::abs(Camera::Main()->ToScreen(fighter->view->body.piece->DrawnPosition()).x) < 640;
    };
    // Looks at the scene before any further time has passed. Half the screen's width is 640, so a
    // fighter with a smaller distance from the centre would be in sight already.
    EXPECT_FALSE(std::ranges::any_of(Manager().allFighter, isSeen));
    Seconds(1);
    EXPECT_TRUE(std::ranges::any_of(Manager().allFighter, isSeen));
}

TEST_F(BattleFlowTest, WorldToUiPositionMatchesTheCameraOnAllScreenSizes) {
    Enter({});
    // The point lies 20 units ahead of the camera and 5 to the right. In the exact centre a wrong
    // scale wouldn't show, since it would map to 0 on any screen.
    const glm::vec3 position = Camera::Main()->gameObject->Position() + 20.0f * Camera::Main()->gameObject->Forward() +
                               5.0f * Camera::Main()->gameObject->Right();
    // Covers the usual 16:9 shape, a much wider screen and a 4:3 one, where scaling by width or by
    // height gives different results.
    for (const auto& [width, height] : {std::pair(1280, 720), {1680, 720}, {1280, 960}}) {
        Device::SetScreenSize(width, height);
        const glm::vec2 seen = Camera::Main()->ToScreen(position);
        EXPECT_LT(glm::distance(Manager().WorldToUIPosition(position), seen), 0.1f) << width << " x " << height;
    }
}

// On a long phone too, squads and the waves of a guard battle run in from outside the screen. Summons and ambushers
// appear in their rings.
TEST_F(BattleFlowTest, NewFightersEnterFromOutsideTheScreen) {
    Device::SetScreenSize(1680, 720);
    struct Seen {
        float x;
        int framesInSight = 0;
    };
    std::map<const Fighter*, Seen> all;
    bool newOnesHaveRings = true;  // those who join a running fight
    const auto watch = [&](int seconds) {
        for (int i = 0; i < 60 * seconds; ++i) {
            // Taps through dialogues and on to the next stage five times a second, so that the
            // fighters of later stages are seen too.
            if (i % 12 == 0) Continue();
            Frames();
            for (const Fighter* fighter : FindComponents<Fighter>()) {
                const float x = Camera::Main()->ToScreen(fighter->view->body.piece->DrawnPosition()).x;
                if (const FighterUI* hud = fighter->view->hudUI) {
                    EXPECT_NEAR(hud->hpObj->Position().x, x, 100) << fighter->attribute->name;
                }
                const bool hasRing = newOnesHaveRings && Manager().curState == BattleState::Fighting;
                // The screen edge on the fighter's own side. With a half width of 840, a fighter
                // at -900 gets -840.
                const float edge = std::copysign(Screen::HalfSize().x, x);
                // Sets the starting point when a fighter is seen for the first time; later calls
                // find the existing entry. Someone who appears in a ring starts where he stands,
                // the others at the edge of the screen.
                Seen& seen = all.try_emplace(fighter, Seen{hasRing ? x : edge}).first->second;
                // Nobody is judged while he is outside the screen. The order of the conditions
                // matters: the counter grows only in frames in which he is in sight, and after 20
                // of these he is no longer followed.
                if (std::abs(x) > std::abs(edge) || ++seen.framesInSight > 20) continue;
                // In his first visible frame a fighter has to be near his starting point, and then
                // near his previous position. One who pops up in the middle of the screen fails
                // here.
                EXPECT_LT(std::abs(x - seen.x), 60) << fighter->attribute->name;
                seen.x = x;
            }
        }
    };
    Enter({.stages = {{212, 212, 212}, {212, 212}}, .ambush = {206, 206, 206, 206}});
    watch(10);
    // The first fallen enemy calls the ambushers, who have to appear in their rings during the
    // next two seconds.
    Manager().enemyFighterList.front()->BeenSeckill();
    watch(2);
    KillAll(BattleSide::Enemy);
    watch(8);
    // The setup accounts for 14 fighters: the lord, four heroes, five enemies and four ambushers.
    // Reaching 15 takes at least one summoned fighter as well.
    EXPECT_GE(all.size(), 15u);

    all.clear();
    // The waves of a guard battle join a running fight but have no rings, so they are held to the
    // rule for the screen's edge.
    newOnesHaveRings = false;
    ASSERT_TRUE(Begin(8001));
    for (int wave = 0; wave < 4; ++wave) {
        watch(10);
        KillAll(BattleSide::Enemy);
    }
    EXPECT_GE(all.size(), 15u);
}

TEST_F(BattleFlowTest, LevelUpDialogOpensAfterTheResultScreenIsClosed) {
    // The lord is one point short of the next level, so the experience from any victory lifts him.
    server.EditWorld(UserInfo::nickname,
                     [](local_server::Role& role) { role.exp = ConfigManager::lordExpData.GetExpToNextLevel(60) - 1; });
    ASSERT_TRUE(Begin(1001));
    Win();
    ASSERT_TRUE(WaitFor("result"));
    EXPECT_FALSE(Sees("主公升级"));
    EXPECT_TRUE(Tap("点击屏幕离开"));  // the player leaves before the animations have ended
    EXPECT_TRUE(Sees("主公升级"));
    // The dialog opens on top of the battle scene; leaving the result screen doesn't change the
    // scene yet.
    EXPECT_EQ(Scenes::Current(), "Battle");
}

TEST_F(BattleFlowTest, ServerRefusesToStartLockedBattles) {
    // On another day the boss battle below could be refused because it is closed, and the test
    // wouldn't reach the check of the level.
    TurnToSunday();
    EXPECT_FALSE(Begin(1003));
    EXPECT_EQ(toasts, std::vector<std::string>{"请先通关前面的战役"});
    // Changes the level on the server alone, which shows that the server makes this decision.
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) { role.level = 1; });
    EXPECT_FALSE(Begin(7011));
    EXPECT_EQ(toasts.back(), "主公等级不足");
}

TEST_F(BattleFlowTest, DefeatingTheBossWinsABossBattle) {
    TurnToSunday();
    ASSERT_TRUE(Begin(7011));
    Frames(2);
    EXPECT_EQ(Manager().curStageIndex(), 1);
    ASSERT_TRUE(Manager().enemyLord);
    EXPECT_EQ(Manager().enemyLord->gameObject->localScale, Manager().sceneConfig->bossNormalScale);
    ASSERT_TRUE(WaitForFight());
    // The boss is the enemy lord and falls with the others, so his health bar has to head for 0
    // and the battle is won at once.
    KillAll(BattleSide::Enemy);
    EXPECT_EQ(result, BattleResult::Win);
    EXPECT_EQ(FindComponent<SpecialBossUI>()->hpBar->Target(), 0);
    ASSERT_TRUE(WaitFor("result"));
    EXPECT_TRUE(Manager().bUI->result->resultObj->IsActive());
    Seconds(1);
    SavePicture("boss victory");
}

TEST_F(BattleFlowTest, VictoryRewardsAreAppliedAfterLeavingTheBattleScene) {
    ASSERT_TRUE(Begin(1001));
    const int gold = UserInfo::goldNum();
    Win();
    // Leaves before the server's answer to the result has been handled. The answer has to be
    // applied nevertheless, so the gold is waited for and not compared at once.
    GameManager::m_instance->GoScene("MainCity");
    EXPECT_TRUE(WaitFor([&] { return UserInfo::goldNum() == gold + 750; }));
    EXPECT_EQ(UserInfo::curCommonBattleProgressInfo->curBattleIndex, 1);
}

TEST_F(BattleFlowTest, NextStageStartsOnlyAfterAllEnemiesAreDefeated) {
    Enter({.stages = {{201, 201}, {202}}});
    ASSERT_TRUE(WaitForFight());
    // Has no effect while enemies of the current stage are alive. Stages are counted from 1.
    Manager().MoveToNextStage();
    EXPECT_EQ(Manager().curStageIndex(), 1);
    KillAll(BattleSide::Enemy);
    EXPECT_TRUE(Sees("changeStageBtn"));
    EXPECT_FALSE(result);
    Manager().MoveToNextStage();
    // The second call comes when stage 2 has already begun with a living enemy, so it must not
    // move on again.
    Manager().MoveToNextStage();
    EXPECT_EQ(Manager().curStageIndex(), 2);
    EXPECT_EQ(Manager().enemyFighterList.size(), 1u);
    EXPECT_EQ(FightToTheEnd(), BattleResult::Win);
}

TEST_F(BattleFlowTest, StunnedOrDeadFightersDoNotDelayTheNextStage) {
    Enter({.stages = {{201, 201, 201}, {201}}});
    Seconds(2);
    ASSERT_EQ(Manager().curStageIndex(), 1);
    // The rest of the test needs the moment in which the fighters are still running to their
    // positions. If the fight had begun already, the obstacles below would come too late.
    ASSERT_EQ(Manager().curState, BattleState::NoFight);
    Manager().enemyFighterList[0]->BeenSeckill();
    Manager().userFighterList[0]->ActStun(2);
    Manager().userFighterList[1]->view->motionSpeed = 0;  // this fighter can't reach his position
    EXPECT_TRUE(WaitForFight());

    // A fighter who is revived between two stages runs to the next one with the others.
    Fighter* fallen = Manager().userFighterList[2];
    fallen->BeenSeckill();
    fallen->StopDead();
    // A fighter who is revived needs his place in the manager's list again, and this has to happen
    // before the move to the next stage.
    Manager().Register(fallen);
    KillAll(BattleSide::Enemy);
    Continue();
    Seconds(0.2f);
    fallen->Revive(0.5f);
    Frames(4);
    // He must not stay behind at the old position or wait there for enemies.
    EXPECT_TRUE(fallen->stateMachine->IsInState(StateEnum::RunToNextStage));

    // All enemies of the next stage die before its fight begins: the battle must go on nevertheless.
    Seconds(0.2f);
    ASSERT_EQ(Manager().curStageIndex(), 2);
    KillAll(BattleSide::Enemy);
    // Killing the enemies before the fight doesn't decide the battle on the spot, but it has to be
    // decided within the next 30 seconds.
    EXPECT_FALSE(result);
    EXPECT_EQ(FightToTheEnd(30), BattleResult::Win);
}

TEST_F(BattleFlowTest, EachFallenHeroCostsAVictoryStarDownToOneStar) {
    struct Case {
        size_t fallen;
        int stars;
    };
    // Three stars minus one for each fallen hero, but at least one: four fallen heroes still give
    // 1, not -1.
    const Case cases[] = {{0, 3}, {1, 2}, {2, 1}, {4, 1}};
    int starsAtVictory = 0;  // number of stars when Battle_Win is raised
    Tracked owner;
    // Reads the stars inside the event, so the number has to be right at the moment of victory and
    // not just some time later.
    const auto onWin = [&starsAtVictory](BaseEventBody&) { starsAtVictory = Manager().StarResult(); };
    EventManager::AddEventListener(CustomEventType::Battle_Win, {&owner, onWin});
    for (const auto& [fallen, stars] : cases) {
        Enter({});
        ASSERT_TRUE(WaitForFight());
        for (size_t i = 0; i < fallen; ++i) Manager().userFighterList.back()->BeenSeckill();
        // Each battle starts with five fighters, the lord and four heroes. A fallen fighter leaves
        // the list at once, so back() names another one in each round.
        EXPECT_EQ(Manager().userFighterList.size(), 5 - fallen);
        KillAll(BattleSide::Enemy);
        EXPECT_EQ(starsAtVictory, stars);
    }
}

TEST_F(BattleFlowTest, BattleTimerRestartsInEachStage) {
    Enter({.stages = {{201}, {212}}, .level = 1, .enemyLevel = 90, .time = 6});
    ASSERT_TRUE(WaitForFight());
    // With everybody stunned nobody can win or lose by fighting, which leaves the clock as the
    // only influence.
    StunAll();
    Seconds(3.3f);
    // 6 - 3.3 leaves 2.7 seconds, and the display rounds up.
    EXPECT_TRUE(Sees("00:03"));
    KillAll(BattleSide::Enemy);
    ASSERT_TRUE(WaitForFight());
    StunAll();
    Seconds(0.5f);
    // 5.5 seconds remain of the new stage's time. Without the restart there would be just over 2.
    EXPECT_TRUE(Sees("00:06"));
    Seconds(4);
    // 4.5 seconds of this stage have passed, which is less than 6. After two more seconds the
    // limit is exceeded and the battle is lost.
    EXPECT_FALSE(result);
    Seconds(2);
    EXPECT_EQ(result, BattleResult::Lose);
}

TEST_F(BattleFlowTest, BattleSpeedDependsOnVipLevelAndIsKeptUntilLogout) {
    Enter({});
    // Switches to the next speed and returns the overall one, the chosen speed multiplied by the
    // game's basic speed.
    const auto tap = [&] {
        EXPECT_TRUE(Tap("addSpeedBtn"));
        return Time::Speed() * BattleManager::GameSpeed;
    };
    ASSERT_TRUE(WaitForFight());
    EXPECT_EQ(Time::Speed(), 1);
    UserInfo::chargeMgr->VipLv = 1;
    EXPECT_FLOAT_EQ(tap(), 1.5f);
    // At VIP level 1 the second step is refused with a toast, and the speed falls back to the
    // lowest instead of staying at 1.5.
    EXPECT_FLOAT_EQ(tap(), 1.1f);
    EXPECT_EQ(toasts.back(), "需要VIP2,才能开启超级加速.");
    UserInfo::chargeMgr->VipLv = 2;
    EXPECT_FLOAT_EQ(tap(), 1.5f);
    EXPECT_FLOAT_EQ(tap(), 1.8f);
    EXPECT_FLOAT_EQ(tap(), 2.2f);
    Enter({});
    EXPECT_EQ(Time::Speed(), 1);  // until the first fight starts
    ASSERT_TRUE(WaitForFight());
    // The choice from the previous battle returns with the fight: 2 is the chosen speed behind the
    // overall 2.2. One more tap goes round to the lowest speed.
    EXPECT_EQ(Time::Speed(), 2);
    EXPECT_FLOAT_EQ(tap(), 1.1f);

    // The session ends in the middle of a battle: the next player may not have the VIP level for this speed.
    EXPECT_FLOAT_EQ(tap(), 1.5f);
    EventManager::DispatchSimpleEvent(CustomEventType::SdkLogOutSuccess);
    EXPECT_TRUE(WaitForScene(GameManager::LoginSceneName));
    EXPECT_EQ(Time::Speed(), 1);
    Enter({});
    ASSERT_TRUE(WaitForFight());
    // Logging out has to forget the choice. Otherwise the new fight would start with the speed
    // that was tapped before.
    EXPECT_EQ(Time::Speed(), 1);
}

TEST_F(BattleFlowTest, PauseTakesPrecedenceOverSlowMotion) {
    Enter({.stages = {{212}}, .enemyLevel = 60});
    ASSERT_TRUE(WaitForFight());
    EXPECT_TRUE(Tap("pauseBtn"));
    EXPECT_EQ(Time::Scale(), 0);
    Manager().SetTimeScale(0.3f);  // a skill starts slow motion while the game is paused
    EXPECT_EQ(Time::Scale(), 0);
    const glm::vec3 position = Manager().userFighterList[0]->gameObject->Position();
    Seconds(2);
    // Two seconds pass without any movement, so the pause really holds and isn't just reported.
    EXPECT_EQ(Manager().userFighterList[0]->gameObject->Position(), position);
    EXPECT_TRUE(Tap("继续战斗"));
    // The game continues at normal speed: slow motion that was requested during the pause isn't
    // made up for.
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(BattleFlowTest, QuitDialogPausesTheBattle) {
    Enter({.stages = {{212}}, .enemyLevel = 60});
    ASSERT_TRUE(WaitForFight());
    // This slow motion starts before the pause, so closing the dialog has to bring it back.
    Manager().SetTimeScale(0.3f);
    // Holds the key for two frames and leaves it released for two more, so that two calls are seen
    // as two separate presses.
    const auto pressBack = [&] {
        Device::SetBackKeyHeld(true);
        Frames(2);
        Device::SetBackKeyHeld(false);
        Frames(2);
    };
    pressBack();
    EXPECT_TRUE(Sees("这场战斗会作废"));
    SavePicture("quit");
    EXPECT_EQ(Time::Scale(), 0);
    // The second press closes the dialog and opens no other one. The time scale goes back to 0.3,
    // not to 1.
    pressBack();
    EXPECT_FALSE(Sees("是否确定退出游戏?"));
    EXPECT_FLOAT_EQ(Time::Scale(), 0.3f);
}

TEST_F(BattleFlowTest, RestartedBattleRestoresAllFightersAndTheirHealth) {
    Enter({.stages = {{201, 201}, {201}}, .ambush = {206, 206}});
    ASSERT_TRUE(WaitForFight());
    // Remembers the length of the cast order before any hero falls, for the comparison after the
    // restart.
    const size_t plan = GameManager::m_instance->curBattleInfo->userStrategy->CastList().size();
    EXPECT_GT(plan, 0u);
    Manager().userFighterList.back()->BeenSeckill();
    Manager().userFighterList.front()->BeenDebuffHurt(100, nullptr);
    KillAll(BattleSide::Enemy);
    Seconds(4);  // time to remove the dead fighters from the automatic cast order
    // Unlocks automatic play, so that the test can see whether this setting survives the restart.
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, 0);
    EXPECT_TRUE(Tap("autoPlayBtn"));
    EXPECT_TRUE(Tap("pauseBtn"));
    // The reference turns empty when the old manager is destroyed. Together with the check for a
    // new instance, this tells the restarted battle from the old one.
    const Ref<BattleManager> before = &Manager();
    EXPECT_TRUE(Tap("重新开战"));
    ASSERT_TRUE(WaitFor([&] { return BattleManager::instance() && !before; }));
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(Manager().bUI->autoPlayObj->IsActive());
    EXPECT_EQ(Manager().userFighterList.size(), 5u);
    for (const Fighter* fighter : Manager().userFighterList)
        EXPECT_EQ(fighter->attribute->curHp, fighter->attribute->maxHp);
    // The fallen hero was taken out of the order during the first attempt and has to be in it
    // again.
    EXPECT_EQ(GameManager::m_instance->curBattleInfo->userStrategy->CastList().size(), plan);
    EXPECT_EQ(FightToTheEnd(), BattleResult::Win);
}

TEST_F(BattleFlowTest, UndeliveredBattleResultCanBeSentAgainWhilePaused) {
    Enter({});  // the server doesn't know this battle, so it refuses the result
    ASSERT_TRUE(WaitForFight());
    EXPECT_TRUE(Tap("pauseBtn"));
    EXPECT_TRUE(Tap("鸣金收兵"));
    EXPECT_EQ(result, BattleResult::Lose);
    // The pause menu closes, but time stands still, so the dialogs below have to work without game
    // time.
    EXPECT_FALSE(Sees("鸣金收兵"));
    EXPECT_EQ(Time::Scale(), 0);
    // Cleared so that a second outcome would become visible in it.
    result.reset();
    Manager().SendBattleResult(BattleResult::Win);
    EXPECT_FALSE(result);  // ignored: only the first result counts
    ASSERT_TRUE(WaitFor("战斗结果没有送达服务器"));
    // Sends the result once more. The server refuses again, so the same question has to return.
    EXPECT_TRUE(Tap("确定"));
    ASSERT_TRUE(WaitFor("战斗结果没有送达服务器"));
    // Giving up on the delivery still leads out of the battle, so the player isn't stuck there.
    EXPECT_TRUE(Tap("取消"));
    EXPECT_TRUE(WaitForScene("MainCity"));
}

TEST_F(BattleFlowTest, AmbushStartsWhenTheFirstEnemyDiesOrALoneEnemyIsWeak) {
    Enter({.stages = {{212, 212, 212}, {212}}, .ambush = {206, 206, 206, 206, 206, 206}, .enemyLevel = 60});
    ASSERT_TRUE(WaitForFight());
    StunAll();
    Manager().userFighterList.back()->BeenSeckill();
    Seconds(1);
    // A fallen fighter on the player's side doesn't call the ambush: the three enemies are still
    // alone.
    EXPECT_EQ(Manager().enemyFighterList.size(), 3u);
    Manager().enemyFighterList.back()->BeenSeckill();
    // Two enemies have survived, so six means that four of the ambushers have joined them.
    ASSERT_TRUE(WaitFor([&] { return Manager().enemyFighterList.size() == 6; }, 3));
    int hunters = 0;
    // The comparison adds 1 for each enemy who has chosen the lord as his target.
    for (const Fighter* fighter : Manager().enemyFighterList) hunters += fighter->target == Manager().userLord;
    EXPECT_GE(hunters, 2);
    EXPECT_TRUE(WaitFor("伏兵", 1));

    Enter({.stages = {{212, 212}, {212}}, .ambush = {206}, .enemyLevel = 60});
    ASSERT_TRUE(WaitForFight());
    KillAll(BattleSide::Enemy);
    Seconds(3);
    // If all enemies fall at the same moment, the stage is over and its ambushers stay away.
    EXPECT_TRUE(Manager().enemyFighterList.empty());

    Random::SetNextResults({0.75});
    GuideManager::instance().AddTriggerGuide(7);  // adds the tutorial that the first ambush triggers
    Enter({.stages = {{212}}, .ambush = {206}, .enemyLevel = 60});
    ASSERT_TRUE(WaitForFight());
    StunAll();
    Fighter* alone = Manager().enemyFighterList[0];
    // Costs the lone enemy 5 percent of his health, which isn't enough to call the ambush.
    alone->BeenDebuffHurt(alone->attribute->maxHp / 20, nullptr);
    Seconds(1);
    EXPECT_EQ(Manager().enemyFighterList.size(), 1u);
    // Another half of his full health brings him to about 45 percent, which is weak enough.
    alone->BeenDebuffHurt(alone->attribute->maxHp / 2, nullptr);
    // The tutorial doesn't open over the pause menu, where closing it would continue the fight.
    Manager().OnPauseGame(true);
    Seconds(1);
    EXPECT_FALSE(GuideManager::instance().IsInGuide());
    Manager().OnPauseGame(false);
    ASSERT_TRUE(WaitFor("主公当心", 3));
    // The tutorial itself stops the game, and the tap that closes it has to let the game continue.
    EXPECT_TRUE(Time::IsPaused());
    SavePicture("guide ambush");
    Seconds(1.1f);
    EXPECT_TRUE(Tap("shelter"));
    EXPECT_FALSE(Time::IsPaused());
    EXPECT_FALSE(GuideManager::instance().IsInGuide());
    // The ambush arrives after the tutorial: the weakened enemy and one ambusher.
    EXPECT_TRUE(WaitFor([&] { return Manager().enemyFighterList.size() == 2; }, 3));
}

TEST_F(BattleFlowTest, AuraOnEnemiesReachesAmbushers) {
    Enter({.heroes = {322}, .stages = {{212, 212}}, .ambush = {206}, .enemyLevel = 60});
    ASSERT_TRUE(WaitForFight());
    StunAll();
    Manager().enemyFighterList.back()->BeenSeckill();
    ASSERT_TRUE(WaitFor([&] { return Manager().enemyFighterList.size() == 2; }, 3));
    // Compares the ambusher with a fresh record of the same type and level, which no aura has
    // touched. He joined last, so he is at the end of the list.
    EXPECT_LT(Manager().enemyFighterList.back()->attribute->armor_magical, Monster(206, 60)->armor_magical);
}

TEST_F(BattleFlowTest, AutoPlayIsUnlockedByChapterProgressAndFinishesTheBattle) {
    Enter({.stages = {{201}, {201}, {201}}});
    EXPECT_TRUE(Tap("autoPlayBtn"));
    EXPECT_EQ(toasts.back(), "通关第一章第5关后开启自动战斗");
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, 0);
    EXPECT_TRUE(Tap("autoPlayBtn"));
    // Doesn't use FightToTheEnd, because that taps on to the next stage by itself. Here automatic
    // play has to do this within 100 seconds.
    for (int i = 0; i < 200 && !result; ++i) Seconds(0.5f);
    EXPECT_EQ(result, BattleResult::Win);
    EXPECT_EQ(Manager().curStageIndex(), 3);
}

TEST_F(BattleFlowTest, NextStageWaitsIfAutoPlayIsSwitchedOffAfterAStage) {
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, 0);
    Enter({.stages = {{201}, {201}}});
    ASSERT_TRUE(WaitForFight() && Tap("autoPlayBtn"));
    KillAll(BattleSide::Enemy);
    Seconds(0.5f);
    // Switched off half a second after the victory, before automatic play has moved on. A move
    // that it had already planned must not happen in the next three seconds.
    ASSERT_TRUE(Tap("autoPlayBtn"));
    Seconds(3);
    EXPECT_EQ(Manager().curStageIndex(), 1);
    // Going on by hand still works and leads to the next stage at once.
    EXPECT_TRUE(Tap("changeStageBtn"));
    EXPECT_EQ(Manager().curStageIndex(), 2);
}

// The hero's skill needs a target in range. Mana is full, so the button's light depends on the target alone.
TEST_F(BattleFlowTest, SkillButtonLightsUpWhenATargetIsInRange) {
    Enter({.heroes = {142}, .stages = {{212}}, .enemyLevel = 60});
    Manager().userMagicManager->Recovery(8);
    ASSERT_TRUE(WaitForFight());
    // The button is looked up once, when the lambda is created, and not again at each call.
    const auto isLit = [button = FindComponent<SkillUI>()] { return button->canCastObj->IsActive(); };
    // At the start of the fight the enemy is still out of range. Without this check, a button that
    // is lit all the time would pass.
    EXPECT_FALSE(isLit());
    EXPECT_TRUE(WaitFor(isLit, 10));
}

TEST_F(BattleFlowTest, NothingCanBeCastAfterTheLastEnemyHasFallen) {
    Enter({.stages = {{201}}, .beast = 12});
    ASSERT_TRUE(WaitForFight());
    Seconds(0.5f);
    const Lord* lord = Manager().userLord;
    const std::vector<SkillUI*> buttons = FindComponents<SkillUI>();
    const auto isLit = [](const SkillUI* button) { return button->canCastObj->IsActive(); };
    // Something can be cast before the end, both by a button and by the lord. Otherwise the checks
    // after the victory would hold without proving anything.
    ASSERT_TRUE(std::ranges::any_of(buttons, isLit));
    ASSERT_TRUE(lord->canTransform());
    KillAll(BattleSide::Enemy);
    // Looks every tenth of a second for two seconds, so that a button that lights up again for a
    // short time is noticed too.
    for (int i = 0; i < 20; ++i) {
        Seconds(0.1f);
        ASSERT_EQ(result, BattleResult::Win);
        EXPECT_TRUE(std::ranges::none_of(buttons, isLit)) << i;
        EXPECT_FALSE(lord->canTransform()) << i;
    }
}

// He taps five times a second where 进军 will appear, and goes on until it works.
TEST_F(BattleFlowTest, HammeringPlayerMarchesOn) {
    Enter({.stages = {{201}, {202}}});
    ASSERT_TRUE(WaitForFight());
    const GameObject* button = Manager().bUI->changeStageBtn->gameObject;
    // The button's place is known while it is still hidden, so the tapping can begin before it
    // appears.
    const glm::vec2 position = Ui::PositionOf(button);
    bool wasShown = false;
    // Ends when the button has been shown and has gone again, which means that a tap has worked,
    // or after 600 frames.
    for (int frame = 0; frame < 600 && !(wasShown && !button->IsActive()); ++frame) {
        // The enemies fall after one second, so the button appears in the middle of a series of
        // taps.
        if (frame == 60) KillAll(BattleSide::Enemy);
        if (frame % 12 == 0) Input::Press(position, Time::RealNow());
        if (frame % 12 == 4) Input::Release(position);
        Frames();
        // Reports the widgets that this frame has drawn, so it has to come after Frames. The taps
        // are judged by what the player could see.
        ImpatientTaps::OnDrawn(Time::RealNow(), Ui::VisibleWidgets());
        wasShown |= button->IsActive();
    }
    EXPECT_TRUE(wasShown);
    // A button that is still visible means that all of the taps were ignored.
    EXPECT_FALSE(button->IsActive());
}
