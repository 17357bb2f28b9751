/*
 * Tests the window in which experience pills are given to a hero. Open prepares the bag and the
 * levels on the test server, logs in and shows the window for the first hero. Expected values come
 * from UseExpLogic and the experience table, so the tests hold for other table contents too. The
 * main rule is that a hero can't pass the lord's level: at that level experience stops one short
 * of maxExp.
 */
#include <gmock/gmock.h>

#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterGrowth.h"
#include "config/items/ItemConfig.h"
#include "platform/base/Format.h"
#include "player/FighterInfo.h"
#include "player/ItemInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/items/UseExpView.h"

using testing::ElementsAre;

namespace {

constexpr int Pill = 331, BigPill = 335;  // item ids of the pills that give 60 and 20000 experience

class UseExpTest : public City {
protected:
    void Open(std::map<int, int> bag, int lordLevel, int heroLevel, int exp = 0) {
        Begin([&](local_server::Role& role) {
            // Moved out of the parameter, so the role can be prepared only once for each call of
            // Open.
            role.bag = std::move(bag);
            role.level = lordLevel;
            role.heroes.front().level = heroLevel;
            role.heroes.front().exp = exp;
        });
        hero = UserInfo::enableFighterList.front();
        MainCityManager::Open<UseExpView>(hero);
        Seconds(0.5f);
    }
    std::shared_ptr<FighterInfo> hero;
};

}  // namespace

TEST_F(UseExpTest, ExperiencePillsRaiseAHeroUpToTheLordsLevel) {
    Open({{Pill, 2147483647}, {BigPill, 3}}, 10, 3);
    EXPECT_TRUE(Sees("等级:3"));
    SavePicture("pills");
    EXPECT_TRUE(Tap("UseBtn331"));
    EXPECT_TRUE(WaitFor([&] { return UserInfo::GetItemNum(Pill) == 2147483646; }));
    // Has to be worked out before the tap, because the batch changes the hero's experience.
    const int count = UseExpLogic::GetBatchCount(*hero, *UserInfo::bagInfo.at(Pill));
    EXPECT_TRUE(Tap("BatchUseBtn331"));
    EXPECT_TRUE(WaitFor([&] { return UserInfo::GetItemNum(Pill) == 2147483646 - count; }));
    EXPECT_EQ(hero->level, 10);
    // The hero stops at maxExp - 1, and fewer than 60 points are missing to it.
    EXPECT_GT(hero->curExp, hero->maxExp - 1 - 60);  // one more pill would exceed the level limit
    EXPECT_TRUE(Sees("等级:10"));
    Seconds(0.5f);
    SavePicture("pills used");

    EXPECT_TRUE(Tap("BatchUseBtn331"));
    EXPECT_THAT(toasts, ElementsAre("一颗就会超出等级上限，多出的经验会浪费"));
    EXPECT_TRUE(Tap("UseBtn335"));
    // If 40 points were missing, for example, 19960 of the big pill's 20000 would be lost, and the
    // question must name both numbers.
    const int missingExp = hero->maxExp - 1 - hero->curExp;
    EXPECT_TRUE(Sees(Format("离等级上限只差{0}经验，多出的{1}会浪费，仍要使用？", missingExp, 20000 - missingExp)));
    SavePicture("surplus");
    // Nothing may be used before the player confirms.
    EXPECT_EQ(UserInfo::GetItemNum(BigPill), 3);
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor([&] { return UserInfo::GetItemNum(BigPill) == 2; }));
    EXPECT_EQ(hero->curExp, hero->maxExp - 1);
    EXPECT_TRUE(Tap("UseBtn331"));
    EXPECT_EQ(toasts.back(), "武将等级不能超过主公等级");
    // The single pill, the batch and the confirmed big pill. The refused taps sent no request.
    EXPECT_EQ(CountRequests(ActionType::UseExpItemToFighter), 3);
}

TEST_F(UseExpTest, UsingTheLastPillShowsAnEmptyList) {
    Open({{Pill, 1}}, 10, 3);
    EXPECT_FALSE(Sees("没有经验丹"));
    EXPECT_TRUE(Tap("UseBtn331"));
    EXPECT_TRUE(WaitFor("没有经验丹"));
    SavePicture("no pills");
}

TEST_F(UseExpTest, RepeatedTapsUseUpOnlyTheChosenKindOfPill) {
    Open({{Pill, 3}, {BigPill, 5}}, 60, 3);
    // One tap more than there are pills. The last one must not fall on the other kind, and the
    // lord's level of 60 leaves room for the experience.
    TapRepeatedly("UseBtn331", 4);
    EXPECT_EQ(UserInfo::GetItemNum(Pill), 0);
    EXPECT_EQ(UserInfo::GetItemNum(BigPill), 5);
}

TEST_F(UseExpTest, HeroAtTheMaximumLevelNeedsNoExperience) {
    // Becomes the first level without a row in the table: with rows for 1 to 99 it would be 100.
    // The hero starts one level below it, and the lord's level is no obstacle.
    int last = 1;
    Begin([&](local_server::Role& role) {
        while (ConfigManager::fighterExpData.GetConfigByID(last)) ++last;
        role.bag = {{Pill, 2147483647}};
        role.level = last;
        role.heroes.front().level = last - 1;
    });
    hero = UserInfo::enableFighterList.front();
    const int needed = ConfigManager::fighterExpData.GetConfigByID(last - 1)->exp_toNextLv;
    EXPECT_EQ(UseExpLogic::GetExpToLimit(*hero), needed);  // all of it, since no level follows the last one
    // Changes only the client's hero, which is enough for what the window shows.
    hero->UpdateLevel(last);
    EXPECT_TRUE(UseExpLogic::IsFighterReachMaxLv(*hero));
    MainCityManager::Open<UseExpView>(hero);
    Frames(2);
    EXPECT_TRUE(Sees("已满级"));
    // A level without a row has no real amount to reach, so the limit of int must not appear as
    // one.
    EXPECT_FALSE(Sees("2147483647/"));
}
