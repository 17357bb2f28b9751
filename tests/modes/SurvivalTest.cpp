/*
 * Plays the survival mode, in which the health, deaths and mana of one fight carry over to the
 * next until a revival, a reset or a new day. SetUp opens the survival window for a prepared role,
 * and the tests go on from there. OpenLineup, Fight and BackHome take the way through the real
 * windows and the battle scene, in this order. WinLevel and WinIsland only exchange messages with
 * the server, which makes long runs quick but leaves the client's state to be fetched by
 * RequestRun or by reopening the window. Run and Battle give access to the client's state of the
 * run and of the current fight.
 */
#include "app/texts/TextManger.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "battle/lord/Lord.h"
#include "battle/lord/MagicManager.h"
#include "battle/ui/BattleUI.h"
#include "battle/ui/HPBar.h"
#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/modes/SurviveStageConfig.h"
#include "game/GameManager.h"
#include "modes/survival/SurviveBattleWindow.h"
#include "modes/survival/SurviveLogicManager.h"
#include "modes/survival/SurviveZhenRongView.h"
#include "modes/survival/scenery/Wayside.h"
#include "net/ActionGeneralTranslate.h"
#include "platform/scene/Time.h"
#include "platform/ui/Controls.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "player/ZhenRongInfo.h"
#include "replies/Chapters.h"
#include "social/mail/MailManager.h"

// The survival mode, for a player who has won two chapters.
class SurvivalTest : public City {
protected:
    void SetUp() override {
        Begin([](local_server::Role& role) {
            role.level = 40;
            for (local_server::Hero& hero : role.heroes) hero.level = 40;
            role.Of<local_server::Chapters>().common = {.chapter = 3, .index = 0};
            role.GainItem(312, 1);
            role.GainItem(320, 100);
        });
        MainCityManager::Open<SurviveBattleWindow>();
        ASSERT_TRUE(WaitFor("护送主公"));
        Seconds(0.5f);
    }
    static SurviveLogicManager& Run() { return *UserInfo::surviveManager; }
    static BattleManager& Battle() { return *BattleManager::instance(); }
    // The hero must have a record in the current run, since the entry found is dereferenced
    // directly.
    static const SurviveFighterInfo& StateOf(int hero) {
        return *Run().curSurviveZhenRong.surviveFighterMap.Find(hero);
    }

    // The steps are chained, so the first one that fails stops the rest, and the caller's
    // ASSERT_TRUE ends the test. It needs the survival window in front and at least one living
    // hero.
    bool OpenLineup() { return Tap("SurviveFightBtn") && Tap("confirmFightBtn") && WaitFor("ZhenRongConfirmBtn"); }
    bool Fight() {
        return Tap("ZhenRongConfirmBtn") && WaitForScene("SurviveBattle") &&
               WaitFor([] { return Battle().curState == BattleState::Fighting; });
    }
    // Works after a victory as well as after a defeat. It returns once the survival window is
    // shown again in the main scene, so that OpenLineup can follow directly.
    bool BackHome() {
        if (!WaitFor("点击屏幕离开")) return false;
        Seconds(1);
        return Tap("点击屏幕离开") && WaitForScene(GameManager::MainSceneName) && WaitFor("护送主公");
    }
    // Sends the start with a lineup of all enabled heroes, waits for the reply and then reports
    // the result. The lord always keeps his whole health, so the run goes on even if all heroes
    // are reported dead. Heroes who survive are left out of the report. The client's run isn't
    // refreshed here.
    void WinLevel(bool loseAllHeroes = false) {  // without the battle scene
        ZhenRongInfo all;
        for (const auto& hero : UserInfo::enableFighterList) all.UpFighter(hero);
        const ActionParam lineup = ActionGeneralTranslate::PushZhenInfoIntoParam(&all);
        // Counted before sending, so that the wait below recognises this request and not an
        // earlier one of the same type.
        const int asked = CountRequests(ActionType::SurviveBattleResult);
        bool hasBegun = false;
        Net::Send(ActionType::SurviveBattleStart, {&Run(), [&](ActionResult*) { hasBegun = true; }}, lineup);
        // The handler writes to a local variable, so the function must not go on before the reply
        // has arrived.
        ASSERT_TRUE(WaitFor([&] { return hasBegun; }));
        const auto result = std::make_shared<SurviveBattleResult>();
        result->lordCurHpPercent = 100;
        for (const auto& hero : all.shangzhenFighterList)
            if (loseAllHeroes) result->figherInfoMap.Add(hero->id, {.id = hero->id, .isDead = true});
        Net::Send(ActionType::SurviveBattleResult, nullptr,
                  ActionParam().Short("battleResult", 0).Set("surviveResult", result));
        ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::SurviveBattleResult) == asked + 1; }));
    }
    // Fetches the run from the server. No handler is passed, so the request is recognised by its
    // count, and two more frames pass before the caller reads the run.
    void RequestRun() {
        const int asked = CountRequests(ActionType::SurviveBattleInfo);
        Net::Send(ActionType::SurviveBattleInfo, nullptr);
        ASSERT_TRUE(WaitFor([&] { return CountRequests(ActionType::SurviveBattleInfo) == asked + 1; }));
        Frames(2);
    }
    // An island has three levels, and its extra reward is pending after the third. The window is
    // opened again because the victories were won without it.
    void WinIsland() {
        for (int level = 0; level < 3; ++level) WinLevel();
        MainCityManager::Open<SurviveBattleWindow>();
        ASSERT_TRUE(WaitFor([] { return Run().anyExtraReward; }));
        Seconds(0.3f);
    }
    static void KillAll(BattleSide side) {
        // Kept in a variable of its own, so that the deaths can't change the list during the loop.
        const auto all = Battle().GetFriendFighterList(side, FighterAttackType::None);
        for (Fighter* fighter : all) fighter->BeenSeckill();
    }
};

TEST_F(SurvivalTest, TheLastEnemyIsNotCutOffByTheEndOfTheScroll) {
    constexpr int LastLevelId = 73;
    // WinLevel doesn't update the client, so RequestRun must follow it, or curLevelId would never
    // reach the last level. A pending island reward is claimed before the next fight.
    while (Run().curLevelId != LastLevelId) {
        WinLevel();
        RequestRun();
        if (!Run().anyExtraReward) continue;
        Net::Send(ActionType::SurviveBattleGetReward, nullptr);
        ASSERT_TRUE(WaitFor([] { return !Run().anyExtraReward; }));
    }
    MainCityManager::Open<SurviveBattleWindow>();
    Seconds(1);
    SavePicture("survival end");
    const GameObject* button = UiDriver::Find("SurviveFightBtn");
    ASSERT_TRUE(button);
    // The position is the button's centre, so half its width is added to get the right edge. A
    // button 100 wide must therefore have its centre more than 78 left of the scroll's end.
    EXPECT_LT(Ui::PositionOf(button).x + button->Get<Widget>()->size.x / 2, SilkScroll::HalfWidth - 28);
}

// An island's ground overlaps the one before, so all grounds are drawn before the first enemy.
TEST_F(SurvivalTest, SurvivalIslandsAreDrawnBehindAllEnemies) {
    const std::vector<Ui::VisibleWidget> drawn = Ui::VisibleWidgets();
    const auto isGround = [](const Ui::VisibleWidget& shown) { return shown.widget->As<IslandPainting>() != nullptr; };
    const auto isEnemy = [](const Ui::VisibleWidget& shown) { return shown.widget->As<PieceWidget>() != nullptr; };
    // Widgets are listed in the order in which they are drawn, so no ground may follow the first
    // enemy.
    const auto first = std::ranges::find_if(drawn, isEnemy);
    ASSERT_NE(first, drawn.end());
    // With a single ground there would be no overlap, and the check below would prove little.
    EXPECT_GT(std::ranges::count_if(drawn, isGround), 1);
    EXPECT_TRUE(std::none_of(first, drawn.end(), isGround));
}

TEST_F(SurvivalTest, SurvivalRunKeepsDamageAndDeathsUntilARevival) {
    SavePicture("survival");
    ASSERT_TRUE(OpenLineup());
    Seconds(0.5f);
    SavePicture("survival camp at the beginning");
    // The setting is static and so outlives a battle. It is switched off by a tap below, and the
    // second fight must start with it off.
    BattleManager::OpenAuto = true;  // as the player has left it in the last chapter battle
    ASSERT_TRUE(Fight());
    EXPECT_TRUE(Battle().bUI->autoPlayObj->IsActive());
    ASSERT_TRUE(Tap("autoPlayBtn"));
    // The lord is in the same list as his heroes, so he is sorted out here.
    std::vector<Fighter*> heroes;
    for (Fighter* fighter : Battle().userFighterList)
        if (!fighter->IsLord()) heroes.push_back(fighter);
    ASSERT_EQ(heroes.size(), 3u);
    const int fallen = heroes[0]->attribute->id, wounded = heroes[1]->attribute->id;
    heroes[0]->BeenSeckill();
    // Three different states are prepared: one hero dead, one at a quarter of his health and one
    // almost dead. The ids are kept, because the fighters themselves belong to this battle only.
    heroes[1]->attribute->curHp = heroes[1]->attribute->maxHp / 4;
    heroes[2]->attribute->curHp = 1;  // less than 1 % of his health, which is saved as 1 %
    const int alive = heroes[2]->attribute->id;
    Battle().userLord->attribute->curHp = Battle().userLord->attribute->maxHp / 2;

    // Each kill recovers half a unit of mana, also the last one. The next fight starts with that mana.
    const int enemies = static_cast<int>(Battle().enemyFighterList.size()), ofVictory = 1;
    MagicManager& mana = *Battle().userMagicManager;
    // Empties the mana, then adds half a unit if the number of enemies is odd, so that the sum is
    // whole. With 5 enemies: 0.5 + 2.5 + 1 for the victory = 4, which is (5 + 1) / 2 + 1. With 4
    // enemies: 0 + 2 + 1 = 3, and (4 + 1) / 2 is rounded down to 2.
    mana.Recovery(-8);
    mana.Recovery(enemies % 2 ? 0.5f : 0);
    server.BreakNextReply(ActionType::SurviveBattleResult);  // the reply is lost, so the client sends the result again
    // The fight ends while the lord is transformed. His saved health must still be half of his
    // normal maximum.
    Battle().userLord->OnTransformCommand();
    ASSERT_TRUE(Battle().userLord->isInTransform());
    KillAll(BattleSide::Enemy);
    ASSERT_TRUE(WaitFor("战斗结果没有送达服务器"));
    ASSERT_TRUE(Tap("确定"));
    ASSERT_TRUE(BackHome());
    EXPECT_EQ(Run().curLevelId, 12);  // level 12 is next: the server has counted the result only once

    ASSERT_TRUE(OpenLineup());
    EXPECT_TRUE(StateOf(fallen).isDead);
    EXPECT_NEAR(StateOf(wounded).hpPercent, 0.25f, 0.02f);
    EXPECT_NEAR(StateOf(alive).hpPercent, 0.01f, 0.001f);
    EXPECT_NEAR(MainCityManager::Window<SurviveBattleWindow>()->zhenRongView->lordHpBar->bar->Value(), 0.5f, 0.02f);
    // Three heroes went into the first fight, and the fallen one is no longer in the lineup.
    EXPECT_EQ(Run().curSurviveZhenRong.normalZhenRongInfo->shangzhenFighterList.size(), 2u);
    Seconds(0.5f);
    SavePicture("survival camp");
    ASSERT_TRUE(Fight());
    EXPECT_FALSE(Battle().bUI->autoPlayObj->IsActive());  // as he has left it in the last fight
    // The lord and the two surviving heroes.
    ASSERT_EQ(Battle().userFighterList.size(), 3u);
    // Compared with a tolerance of 2 % of the maximum: with 1000 health, 480 to 520 are accepted.
    EXPECT_NEAR(Battle().userLord->attribute->curHp, Battle().userLord->attribute->maxHp / 2.0,
                Battle().userLord->attribute->maxHp / 50.0);
    EXPECT_EQ(Battle().userMagicManager->curMana(), (enemies + 1) / 2 + ofVictory);
    for (const Fighter* fighter : Battle().userFighterList) {
        if (fighter->attribute->id == wounded) {
            // He was saved with a quarter of his health. The limit leaves some room above that,
            // but shows that he wasn't healed between the fights.
            EXPECT_LT(fighter->attribute->curHp, fighter->attribute->maxHp * 0.4f);
        }
    }

    // The lord's death loses the run, even if heroes are still alive.
    Battle().userLord->BeenSeckill();
    ASSERT_TRUE(BackHome());
    EXPECT_EQ(Run().curStatus, SurviveLogicManager::Status::Fail);
    EXPECT_TRUE(WaitFor(TextManger::SurviveFail));
    Seconds(0.5f);
    SavePicture("survival failed");
    ASSERT_TRUE(Tap("复 活"));
    ASSERT_TRUE(Tap("确定"));
    ASSERT_TRUE(WaitFor([] { return Run().curStatus == SurviveLogicManager::Status::InProgress; }));
    // The revival has used up the single item that SetUp gave the player.
    EXPECT_EQ(UserInfo::GetItemNum(312), 0);
    Seconds(0.5f);
    ASSERT_TRUE(OpenLineup());
    EXPECT_FALSE(StateOf(fallen).isDead);
    // A revival also heals the wounded: 1 is the whole health.
    EXPECT_EQ(StateOf(wounded).hpPercent, 1);
}

// A run starts with the lineup of the last one, not with that of the campaign. Heroes who have died since are part of
// it.
TEST_F(SurvivalTest, SurvivalLineupIsRememberedForTheNextDay) {
    // Nobody has been hurt yet, so the revival is refused with a toast and doesn't ask for
    // confirmation.
    ASSERT_TRUE(Tap("复 活"));
    ASSERT_TRUE(WaitFor([this] { return !toasts.empty(); }));
    EXPECT_EQ(toasts, std::vector<std::string>{"主公和武将都安然无恙"});
    EXPECT_FALSE(Sees("确定"));

    // Cuts the campaign's lineup to one hero on the server. If the new run took its lineup from
    // there, the count at the end would be 1.
    server.EditWorld(UserInfo::nickname, [](local_server::Role& role) { role.lineup.heroes.resize(1); });
    constexpr bool LoseAllHeroes = true;
    WinLevel(LoseAllHeroes);
    // OpenLineup can't be used here: it waits for the lineup's button, which must not appear while
    // all heroes are dead.
    ASSERT_TRUE(Tap("SurviveFightBtn") && Tap("confirmFightBtn"));
    ASSERT_TRUE(WaitFor([this] { return toasts.size() == 2; }));
    EXPECT_EQ(toasts.back(), "武将均已阵亡，请先复活");
    EXPECT_FALSE(Sees("ZhenRongConfirmBtn"));
    ASSERT_TRUE(Tap("复 活"));
    // The question is declined, so the heroes are still dead when the day changes.
    EXPECT_TRUE(WaitFor("确定") && Tap("取消"));

    server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 86400; });
    // The new day's run has to be fetched before the lineup is opened, or the client would still
    // show yesterday's dead.
    RequestRun();
    ASSERT_TRUE(OpenLineup());
    EXPECT_EQ(Run().curSurviveZhenRong.normalZhenRongInfo->shangzhenFighterList.size(),
              UserInfo::enableFighterList.size());
}

TEST_F(SurvivalTest, RevivalItemsBoughtInTheShopAreShownInTheWindow) {
    const auto& window = *Manager().Window<SurviveBattleWindow>();
    // The one item comes from SetUp.
    EXPECT_EQ(window.revivalItemCntLb->text, "1");
    // The number passed is the new total, not an increase: 1 becomes 3, not 4. The open window
    // must follow without being opened again.
    UserInfo::UpdateBagInfo(312, 3);
    EXPECT_EQ(window.revivalItemCntLb->text, "3");
}

// The formation's health is part of the fighters' values from the beginning. If it raised only their maximum, untouched
// heroes would lose a share of their health in each fight.
TEST_F(SurvivalTest, FightersStartWithTheWholeHealthOfTheFormation) {
    constexpr int HealthOfSecondFormation = 60, StageRecovery = 10;
    // Trains the formation until it leaves level 1. Each step waits until the experience has
    // changed, so that the next request isn't sent before the last one has taken effect.
    while (UserInfo::ZhenFaManager->CurLv == 1) {
        const int learnt = UserInfo::ZhenFaManager->CurExp;
        UserInfo::ZhenFaManager->UpZhenFaExp(nullptr, 1);
        ASSERT_TRUE(WaitFor([&] { return UserInfo::ZhenFaManager->CurExp != learnt; }));
    }
    ASSERT_TRUE(OpenLineup() && Fight());
    for (const Fighter* fighter : Battle().userFighterList) {
        const FighterBattleAttribute& record = *fighter->attribute;
        EXPECT_EQ(record.curHp, record.maxHp) << record.typeID;
        // The lord has no entry among the heroes to compare with, so only his full health is
        // checked.
        if (fighter->IsLord()) continue;
        const FighterInfo& hero = *UserInfo::GetEnableFighter(record.id);
        // A hero with 500 health of his own must enter with 560 of 560.
        EXPECT_EQ(record.maxHp, hero.GetCurAttr(FighterAttrEnum::Hp) + HealthOfSecondFormation);
        EXPECT_EQ(record.hpRecovery_changeStage,
                  hero.GetCurAttr(FighterAttrEnum::HpRecovery_changeStage) + StageRecovery);
    }
}

// A fight that began yesterday is rewarded, but doesn't advance today's run.
TEST_F(SurvivalTest, SurvivalBattleWonAfterMidnightDoesNotAdvanceTheNewRun) {
    ASSERT_TRUE(OpenLineup() && Fight());
    // The day changes after the fight has begun and before its result is sent, and this order is
    // what makes the fight one of yesterday.
    server.EditWorld([](local_server::World& world) { world.clockOffsetSeconds += 86400; });
    const int gold = UserInfo::goldNum();
    KillAll(BattleSide::Enemy);
    ASSERT_TRUE(BackHome());
    EXPECT_GT(UserInfo::goldNum(), gold);
    // Still the first level. On the same day, this victory would have led to level 12.
    EXPECT_EQ(Run().curLevelId, 11);
}

TEST_F(SurvivalTest, RetreatEndsTheSurvivalRunAfterConfirmation) {
    ASSERT_TRUE(OpenLineup() && Fight());
    ASSERT_TRUE(Tap("pauseBtn") && Tap("鸣金收兵"));
    EXPECT_TRUE(Sees("今天的护送到此为止"));
    Seconds(0.5f);
    SavePicture("survival retreat");
    // Declining only returns to the pause menu, so the fight has to be resumed by a second tap.
    ASSERT_TRUE(Tap("取消") && Tap("继续战斗"));
    EXPECT_EQ(Battle().curState, BattleState::Fighting);
    // The pause must not leave the time stopped or slowed down.
    EXPECT_EQ(Time::Scale(), 1);
    ASSERT_TRUE(Tap("pauseBtn") && Tap("鸣金收兵") && Tap("确定"));
    ASSERT_TRUE(BackHome());
    EXPECT_EQ(Run().curStatus, SurviveLogicManager::Status::Fail);
}

TEST_F(SurvivalTest, ResetOfASurvivalRunMailsTheUnclaimedReward) {
    ASSERT_TRUE(Tap("重 置"));  // refused before the first fight, without a question about diamonds
    EXPECT_EQ(toasts, std::vector<std::string>{"护送还没有开始，不用重置"});
    EXPECT_FALSE(Sees("确定"));
    // Leaves the island's reward unclaimed, so that the reset has something to send by mail.
    WinIsland();
    const int before = UserInfo::mailManger->GetNotifyNum();
    // The price is read before the reset, together with the balance from which it is taken.
    const int diamonds = UserInfo::diamondNum(), price = Run().resetDiamondNeed;
    ASSERT_TRUE(Tap("重 置") && Tap("确定"));
    EXPECT_TRUE(WaitFor([&] { return UserInfo::mailManger->GetNotifyNum() == before + 1; }));
    EXPECT_EQ(Run().curLevelId, 11);
    EXPECT_FALSE(Run().anyExtraReward);
    // With a price of 0, the comparison of the diamonds would hold even if nothing was charged.
    EXPECT_GT(price, 0);
    EXPECT_EQ(UserInfo::diamondNum(), diamonds - price);
}

TEST_F(SurvivalTest, SurvivalRunIsCompleteAfterTheLastVictory) {
    // The listener counts into a local variable and is registered with this owner, which lives as
    // long as the test.
    Tracked owner;
    int complete = 0;
    EventManager::AddEventListener(CustomEventType::SurrviewBattleComplete,
                                   {&owner, [&](BaseEventBody&) { ++complete; }});
    const int islands = static_cast<int>(ConfigManager::surviveConfig.ConfigMap().size());
    for (int island = 1; island <= islands; ++island) {
        EXPECT_EQ(Run().curStageId, island);
        WinIsland();
        if (island == 2) SavePicture("survival treasure");
        // Compares two conditions, so the run must be complete after the last island and must not
        // be after an earlier one.
        EXPECT_EQ(Run().curStatus == SurviveLogicManager::Status::Complete, island == islands);
        const int coins = UserInfo::GetCurrencyNum(CurrencyType::SurviveCurrency);
        // While a reward is pending, the fight button opens the treasure instead of the next
        // fight.
        ASSERT_TRUE(Tap("SurviveFightBtn"));
        ASSERT_TRUE(WaitFor("收下"));
        // The coins are already booked when the treasure is shown. The button tapped next only
        // closes it.
        EXPECT_GT(UserInfo::GetCurrencyNum(CurrencyType::SurviveCurrency), coins);
        ASSERT_TRUE(Tap("收下"));
    }
    ASSERT_TRUE(Tap("复 活"));  // refused without a price, since no enemy is left
    EXPECT_EQ(toasts.back(), TextManger::SurviveComplete);
    EXPECT_EQ(Run().curStatus, SurviveLogicManager::Status::Complete);
    // The event must come once in the whole run, not once for each island or each time the state
    // is loaded.
    EXPECT_EQ(complete, 1);
    Seconds(0.5f);
    SavePicture("survival complete");

    // The run can be reset once a day.
    ASSERT_TRUE(Tap("重 置"));
    ASSERT_TRUE(Tap("确定"));
    ASSERT_TRUE(WaitFor([] { return Run().curStageId == 1; }));
    // The second reset of the day is refused at once, so no confirmation is tapped.
    ASSERT_TRUE(Tap("重 置"));
    EXPECT_TRUE(WaitFor(TextManger::NotEnoughResetTimes));
}
