/*
 * Opens the boss and weapon battles from the main city and checks what they list and reward, and
 * how the player's level, the daily limit and a change of day restrict them. Tests call Play to
 * prepare the role, then Open to show the list, and ChooseFirst where they need the difficulty
 * window as well. Conditions are set up mostly through the server's role or world, while the
 * results are read from the client's windows, toasts and UserInfo. The windows are looked up again
 * at each use, so no reference to an earlier one is kept between steps.
 */
#include <gmock/gmock.h>

#include "battle/BattleResult.h"
#include "battle/flow/BattleManager.h"
#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "modes/chapters/FighterBriefSlot.h"
#include "modes/special/DiffcultyChooseWindow.h"
#include "modes/special/SpecialBattleWindow.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "replies/Chapters.h"

using testing::Each;
using testing::ElementsAre;

namespace {

// Item id of the sweep tickets in the role's bag. A sweep uses one up, and diamonds are asked for
// only when none is left.
constexpr int Ticket = 311;

class SpecialBattleTest : public City {
protected:
    // The optional change runs last, so it can add to or override the chapter and level set here.
    // An empty function is skipped, because calling it would throw.
    void Play(int level, const std::function<void(local_server::Role&)>& change = {}) {
        Begin([&](local_server::Role& role) {
            role.Of<local_server::Chapters>().common = {.chapter = 4, .index = 0};
            role.level = level;
            if (change) change(role);
        });
    }
    SpecialBattleWindow& Window() { return *Manager().Window<SpecialBattleWindow>(); }
    DiffcultyChooseWindow& Difficulties() { return *Manager().Window<DiffcultyChooseWindow>(); }
    // A failed ASSERT ends only this helper, not the test that called it. The same window class
    // serves both kinds, so a shown window doesn't tell which kind is open.
    void Open(UIType kind) {
        MainCityManager::Open(kind);
        ASSERT_TRUE(WaitFor([&] { return Window().IsShown(); }));
        Seconds(0.3f);
    }
    // The characters on the visible battles' icons.
    std::vector<std::string> IconTexts() {
        std::vector<std::string> seals;
        for (int i = 0; i < Window().itemList->Count(); ++i)
            seals.push_back(Window().itemList->Row(i)->descLb->sealText);
        return seals;
    }
    // Taps the row by its object's name, so it works with whichever battle is listed first today.
    void ChooseFirst() {
        ASSERT_TRUE(Tap(Window().itemList->Row(0)->gameObject->name));
        ASSERT_TRUE(WaitFor([&] { return Difficulties().IsShown(); }));
        Seconds(0.3f);
    }
};

}  // namespace

TEST_F(SpecialBattleTest, BossAndWeaponBattlesAreListedSeparately) {
    Play(40);
    Open(UIType::WeaponBattle);
    SavePicture("weapon");
    // Each also accepts an empty list, so the number of battles is checked before their texts.
    EXPECT_GE(IconTexts().size(), 2u);
    EXPECT_THAT(IconTexts(), Each("武器战"));
    EXPECT_TRUE(Sees("tieJiangPuBtn"));
    EXPECT_TRUE(Tap("close"));
    Open(UIType::BossBattle);
    SavePicture("boss");
    EXPECT_THAT(IconTexts(), Each("群雄战"));
    EXPECT_FALSE(Sees("tieJiangPuBtn"));
}

TEST_F(SpecialBattleTest, WeaponBattleShowsTheRewardsOfTheHardestUnlockedDifficulty) {
    // The cases lie on both sides of a limit: level 27 still gives materials from 430, level 28
    // already those from 440.
    const struct { int level, firstMaterialId; } cases[] = {{7, 420}, {27, 430}, {28, 440}, {60, 450}};
    Play(7);
    for (const auto& [level, firstMaterialId] : cases) {
        // Only the client's level changes. Opening the list again is enough to have the rewards
        // chosen anew, without another login.
        UserInfo::lordInfo->level = level;
        Open(UIType::WeaponBattle);
        const SpecialBattleItem& battle = *Window().itemList->Row(0);
        std::vector<std::string> rewardIcons;
        for (int i = 0; i < battle.awardList->Count(); ++i) rewardIcons.push_back(battle.awardList->Row(i)->icon->name);
        // Checks number and order too. At level 27, a battle with typeId 2 must show 432, 434 and
        // 322.
        EXPECT_THAT(rewardIcons, ElementsAre(std::to_string(firstMaterialId + battle.config()->typeId),
                                             std::to_string(firstMaterialId + 4), "322"));
    }
}

TEST_F(SpecialBattleTest, DifficultyAboveThePlayersLevelIsRefusedBeforeTheLineupOpens) {
    Play(40);
    Open(UIType::WeaponBattle);
    ChooseFirst();
    EXPECT_TRUE(Tap("DiffcultyChooseItem5"));
    EXPECT_THAT(toasts, ElementsAre("主公等级不足,需要:52"));
    // Leaves time for a lineup that would open late; otherwise its absence would prove nothing.
    Seconds(0.5f);
    EXPECT_FALSE(Sees("出 战"));
}

TEST_F(SpecialBattleTest, BossAndWeaponBattlesAllowThreeWinsADayEach) {
    // Two tickets for three sweeps, so that the last one has to be paid with diamonds.
    Play(40, [](local_server::Role& role) { role.bag[Ticket] = 2; });
    Open(UIType::BossBattle);
    ChooseFirst();
    SavePicture("boss difficulty");
    const int diamonds = UserInfo::diamondNum();
    // Counts the attempts that remain after each sweep: the window must show 2, then 1, then 0.
    for (int left = 2; left >= 0; --left) {
        EXPECT_TRUE(Tap("diffcultySwipeBtn1"));
        if (left == 0) {  // no tickets are left, so the game asks for diamonds
            EXPECT_TRUE(Tap("确定"));
        }
        EXPECT_TRUE(WaitFor("扫荡所得"));
        EXPECT_TRUE(Tap("close"));
        EXPECT_TRUE(Sees(std::to_string(left) + "次"));
    }
    EXPECT_EQ(UserInfo::GetItemNum(Ticket), 0);
    EXPECT_LT(UserInfo::diamondNum(), diamonds);
    SavePicture("no attempts left");
    EXPECT_TRUE(Tap("DiffcultyChooseItem3"));
    EXPECT_THAT(toasts, ElementsAre("该战役今天攻打的次数已经用完了!"));
    EXPECT_TRUE(Tap("diffcultySwipeBtn1"));  // refused before the game asks for diamonds
    // The second refusal must add exactly one more toast with the same text, and no other.
    EXPECT_THAT(toasts, ElementsAre(toasts[0], toasts[0]));

    // The three attempts at weapon battles are counted apart from those at boss battles.
    EXPECT_TRUE(Tap("close"));
    Open(UIType::WeaponBattle);
    ChooseFirst();
    EXPECT_TRUE(Sees("3次"));

    // A sweep counts although its reply is lost.
    server.BreakNextReply(ActionType::PveBattleSwipe);
    EXPECT_TRUE(Tap("diffcultySwipeBtn1"));
    // The tickets were used up in the boss battles, so this sweep asks for diamonds at once.
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor("2次"));
}

TEST_F(SpecialBattleTest, WeaponBattleCountsForTheDayOnWhichItStarted) {
    Play(40);
    Open(UIType::WeaponBattle);
    ChooseFirst();
    // The first round stays within the day, so its victory leaves 2 of 3 attempts. In the second,
    // the day changes during the fight: the victory belongs to yesterday, and the new day shows 3
    // again.
    for (const int daysInFight : {0, 1}) {
        EXPECT_TRUE(Tap("DiffcultyChooseItem1"));
        EXPECT_TRUE(Tap("出 战"));
        EXPECT_TRUE(WaitForScene("Battle"));
        EXPECT_TRUE(WaitFor([] { return BattleManager::instance()->curState == BattleState::Fighting; }, 60));
        server.EditWorld([&](local_server::World& world) { world.clockOffsetSeconds += 86400 * daysInFight; });
        // Reports the victory directly instead of fighting it out, after the clock has been moved.
        BattleManager::instance()->SendBattleResult(BattleResult::Win);
        EXPECT_TRUE(WaitFor("点击屏幕离开"));
        EXPECT_TRUE(Tap("result"));
        EXPECT_TRUE(WaitForScene("MainCity"));
        EXPECT_TRUE(WaitFor([&] { return Window().IsShown(); }));
        EXPECT_THAT(IconTexts(), Each("武器战"));
        Seconds(daysInFight ? 3 : 0);  // the player's state is reloaded on a new day
        ChooseFirst();
        EXPECT_TRUE(Sees(daysInFight ? "3次" : "2次"));
    }
}

// The phone wakes up on another day, on which the chosen battle isn't open.
TEST_F(SpecialBattleTest, ChosenBattleIsClosedWithItsDay) {
    constexpr int64_t Day = 24 * 3600;
    Play(40);
    Open(UIType::BossBattle);
    ChooseFirst();
    ASSERT_TRUE(Tap("DiffcultyChooseItem1") && WaitFor("出 战"));
    // Remembered by type, because the first row may hold another battle once the day has changed.
    const int chosen = Window().itemList->Row(0)->config()->typeId;
    const auto isOpen = [&] {
        for (int i = 0; i < Window().itemList->Count(); ++i)
            if (Window().itemList->Row(i)->config()->typeId == chosen) return true;
        return false;
    };
    // Moves on one day at a time, to the middle of each: 1.5 days, then 2.5 and so on. The battle
    // must have left the list after four days at the latest.
    for (int day = 1; isOpen(); ++day) {
        ASSERT_LT(day, 5);
        EXPECT_TRUE(Difficulties().IsShown());
        SetClocks(day * Day + Day / 2);
        // The result is ignored on purpose: the battle may be open on the next day too, and then
        // the loop tries the following one.
        WaitFor([&] { return !isOpen(); }, 15);
    }
    // Gives the windows above the list two frames to close after the list has changed.
    Frames(2);
    EXPECT_FALSE(Sees("出 战"));
    EXPECT_FALSE(Difficulties().IsShown());
    EXPECT_TRUE(Window().IsShown());
}

// The tables may name a battle that doesn't exist: it is shown as not open yet.
TEST_F(SpecialBattleTest, DifficultyWithoutABattleIsShownAsUnavailable) {
    Play(40);
    Open(UIType::BossBattle);
    SpecialBattleConfig config = *Window().itemList->Row(0)->config();
    // An id of 0 stands for a difficulty without a battle.
    config.difficultyIdMap.Set(BattleDiffculty::Normal, 0);
    std::vector<int> chosen;
    Tracked owner;
    MainCityManager::Open<DiffcultyChooseWindow>(
        config, 3,
        Handler<BattleDiffculty>{&owner, [&](BattleDiffculty one) { chosen.push_back(static_cast<int>(one)); }},
        Handler<const BattleConfig*>{});
    EXPECT_TRUE(Sees("暂未开放"));
    EXPECT_TRUE(Tap("DiffcultyChooseItem2"));
    EXPECT_TRUE(Tap("DiffcultyChooseItem5"));  // the window that opened this one checks the player's level
    // Only the second tap is reported: the unavailable difficulty must not reach the handler.
    EXPECT_THAT(chosen, ElementsAre(5));
}
