/*
 * Plays the campaign screens like a user would: the tests tap widgets by name or label, wait in
 * game time and compare what is visible with the client's own state. Play seeds a role on the
 * local server, OpenMap and OpenBattle then walk from the city to the chapter map and a battle's
 * window, so the helpers build on each other in that order. Where a real fight would take too
 * long, tests set the fields of GameManager and the progress objects in UserInfo by hand and enter
 * the city again. Sweeps, resets and rewards go through the server, and the tests follow the
 * balances they leave. The last test is separate and needs no fixture, as it checks how monster
 * ids split into numbers.
 */
#include <gmock/gmock.h>

#include <glm/geometric.hpp>

#include "app/GameFactory.h"
#include "battle/BattleResult.h"
#include "battle/MonsterInfo.h"
#include "city/City.h"
#include "city/guide/GuideManager.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/battle/ChapterConfig.h"
#include "game/GameManager.h"
#include "modes/chapters/BattleChooseWindow.h"
#include "modes/chapters/BattleInfoWindow.h"
#include "modes/chapters/BattleItem.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/chapters/BattleRecordInfo.h"
#include "modes/chapters/ChapterUI.h"
#include "modes/chapters/FighterBriefSlot.h"
#include "net/ActionGeneralTranslate.h"
#include "net/Net.h"
#include "platform/ui/Input.h"
#include "platform/ui/UIRoot.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "replies/Chapters.h"
#include "replies/Stamina.h"

using testing::ElementsAre;

namespace {

// Item id under which sweep tickets lie in the server's bag and in the client's item counts.
constexpr int Ticket = 311;

class ChaptersTest : public City {
protected:
    // Logs in a player of level 20 with this campaign progress.
    void Play(const local_server::Chapters& chapters, const std::function<void(local_server::Role&)>& change = {}) {
        // The change runs after the defaults, so a test can add items or replace the diamonds and
        // the level set here.
        Begin([&](local_server::Role& role) {
            role.Of<local_server::Chapters>() = chapters;
            role.bag[local_server::Diamond] = 1000;
            role.level = 20;
            if (change) change(role);
        });
    }
    // Needs the city on screen. A failing ASSERT leaves just this helper, not the calling test,
    // which goes on to its next line.
    void OpenMap() {
        ASSERT_TRUE(Tap("pveArea"));
        ASSERT_TRUE(WaitFor([&] { return Manager().Window<BattleChooseWindow>()->IsShown(); }));
        Seconds(0.5f);
    }
    // The map must already be on the page and tab that show this battle, because the item is
    // tapped by its object name.
    void OpenBattle(int id) {
        ASSERT_TRUE(Tap("BattleItem" + std::to_string(id)));
        ASSERT_TRUE(WaitFor([&] { return Manager().Window<BattleInfoWindow>()->IsShown(); }));
        Seconds(0.5f);
    }
    // Gives null for an item that does not exist and for one on a hidden page, so
    // EXPECT_FALSE(Item(id)) checks that a battle is not shown. Dereference the result only where
    // the battle must be visible.
    static BattleItem* Item(int id) {
        GameObject* object = GameObject::Find("BattleItem" + std::to_string(id));
        return object && object->IsActive() ? object->Get<BattleItem>() : nullptr;
    }
    // Builds ids of common battles: Stars(1, 10, 3) maps 1001 to 1010 to three stars each. Elite
    // ids are 100 higher, such as 1101, and have to be added separately.
    static std::map<int, int> Stars(int chapter, int count, int stars) {
        std::map<int, int> all;
        for (int i = 1; i <= count; ++i) all[chapter * 1000 + i] = stars;
        return all;
    }
    int Tickets() { return UserInfo::GetItemNum(Ticket); }
};

}  // namespace

TEST_F(ChaptersTest, ChapterMapShowsWonNextAndLockedBattles) {
    // Progress is a chapter and the number of battles won in it. {2, 3} means that 2001 to 2003
    // are won and 2004 is next; elite {1, 2} makes 1103 next.
    local_server::Chapters chapters{.common = {2, 3}, .elite = {1, 2}, .starsByBattle = Stars(1, 10, 3)};
    chapters.starsByBattle[2001] = 3, chapters.starsByBattle[2002] = 2, chapters.starsByBattle[2003] = 1;
    chapters.starsByBattle[1101] = chapters.starsByBattle[1102] = 3;
    Play(chapters);
    OpenMap();
    EXPECT_TRUE(Sees("虎牢关"));
    SavePicture("chapter");
    EXPECT_EQ(Item(2003)->state(), BattleItemState::Completed);
    EXPECT_EQ(Item(2004)->state(), BattleItemState::PrepareTo);
    EXPECT_EQ(Item(2005)->state(), BattleItemState::Lock);
    // The tap itself succeeds on a locked battle, but its effect is a toast instead of the battle
    // window.
    EXPECT_TRUE(Tap("BattleItem2005"));
    EXPECT_THAT(toasts, ElementsAre("该关卡还未解锁!"));

    EXPECT_TRUE(Tap("preChapterBtn"));
    Seconds(0.5f);
    EXPECT_TRUE(Sees("黄巾之乱"));
    EXPECT_FALSE(Item(2004));
    EXPECT_EQ(Item(1010)->state(), BattleItemState::Completed);
    SavePicture("chapter won");

    // The elite tab opens at its own chapter. Switching back shows only common battles again.
    EXPECT_TRUE(Tap("精英"));
    Seconds(0.5f);
    SavePicture("chapter elite");
    EXPECT_EQ(Item(1103)->state(), BattleItemState::PrepareTo);
    EXPECT_FALSE(Item(1010));
    EXPECT_FALSE(Sees("满星奖励"));
    EXPECT_TRUE(Tap("普通"));
    // The common tab comes back at chapter 2, the current one, so a step back is needed before
    // 1010 is visible again.
    EXPECT_TRUE(Tap("preChapterBtn"));
    EXPECT_TRUE(Item(1010));
    EXPECT_FALSE(Item(1103));
}

// The slip with the next battle's name and tag hardly covers another battle on any of the maps.
TEST_F(ChaptersTest, LabelOfTheNextBattleCoversNoOtherBattleOnTheMap) {
    Play({.common = {1, 0}});
    OpenMap();
    BattleProgressInfo progress;
    for (int page = 0; page < 8; ++page) {
        // Pages 0 to 7 alternate between common and elite maps of chapters 1 to 4: page 5 gives
        // chapter 5 / 2 + 1 = 3 and, being odd, its elite map.
        const int chapter = page / 2 + 1;
        const bool isElite = page % 2;
        ChapterUI& map = *GameFactory::CreateChapterUI(chapter);
        // The page is made by hand, so it is hung under the window's own parent for pages to be
        // laid out where players see it.
        map.gameObject->SetParent(Manager().Window<BattleChooseWindow>()->pageParent);
        for (int next = 0; next < (isElite ? 5 : 10); ++next) {
            // Must come before Show, which takes the chapter's config from the same progress
            // object. The value next counts battles won, so 0 marks the first battle as the next
            // one.
            progress.UpdateProgress(chapter, next);
            map.Show(progress.config, isElite, progress);
            const std::string name = std::to_string(chapter) + "-" + std::to_string(next) + (isElite ? " elite" : "");
            SavePicture("next battle " + name);
            // Taken anew for each position, after Show, because the slip moves along with the next
            // battle.
            const std::vector<Ui::VisibleWidget> all = Ui::VisibleWidgets();
            // Works for objects that are visible at this moment, since it looks the object up in
            // the list just taken.
            const auto areaOf = [&](const GameObject* object) {
                const auto widget = [](const Ui::VisibleWidget& shown) { return shown.widget->gameObject; };
                return std::ranges::find(all, object, widget)->VisibleArea();
            };
            const Ui::VisibleWidget::Area slip = areaOf(map.nameSlipObj->Children().front());
            float covered = 0;
            for (const BattleItem* item : isElite ? map.eliteItemList : map.commonItemList) {
                // The slip belongs to this battle and may cover it.
                if (item->state() == BattleItemState::PrepareTo) continue;
                const Ui::VisibleWidget::Area its = areaOf(item->gameObject);
                const glm::vec2 shared = glm::min(slip.max, its.max) - glm::max(slip.min, its.min);
                // Both sides have to be positive: for areas apart in x and in y, two negative
                // sides would multiply to a positive overlap.
                if (shared.x > 0 && shared.y > 0) covered += shared.x * shared.y;
            }
            // The limit applies to the sum over all other battles, and 400 equals a patch of 20 by
            // 20. Slight contact at the edges is therefore accepted.
            EXPECT_LT(covered, 400) << name;
        }
        // Hides the finished page so that its widgets do not show up among those of the next one.
        map.Hide();
    }
}

TEST_F(ChaptersTest, ChapterRewardNeedsAllStarsAndIsGivenOnce) {
    Play({.common = {2, 0}, .starsByBattle = Stars(1, 10, 3)});
    OpenMap();
    // The map opens at chapter 2, where no star has been won yet, so the first tap is refused.
    // Chapter 1 has 10 battles with 3 stars each, which gives the 30/30 below.
    EXPECT_TRUE(Tap("chapterAward"));
    EXPECT_THAT(toasts, ElementsAre("还不能领取章节奖励"));
    EXPECT_TRUE(Tap("preChapterBtn"));
    EXPECT_TRUE(Sees("30/30"));
    EXPECT_TRUE(Tap("chapterAward"));
    EXPECT_TRUE(WaitFor("收下"));
    EXPECT_EQ(UserInfo::diamondNum(), 1100);
    EXPECT_TRUE(Tap("收下"));
    EXPECT_TRUE(Tap("chapterAward"));
    EXPECT_THAT(toasts, ElementsAre("还不能领取章节奖励", "章节奖励已经领取过了"));
    // Three taps lead to one request: the client itself refuses the tap without enough stars and
    // the tap after the reward was taken.
    EXPECT_EQ(CountRequests(ActionType::ChapterAward), 1);
    SavePicture("chapter award taken");
}

TEST_F(ChaptersTest, ChapterMapShowsTheNextBattleAfterAVictory) {
    Play({.common = {1, 2}, .elite = {1, 1}, .starsByBattle = Stars(1, 2, 3)});
    OpenMap();
    // Imitates the return from a won fight: the manager's fields have to be set before Enter,
    // which reads them to open the map in place of the plain city. Progress is not touched here,
    // so callers update it first.
    const auto comeBack = [&](int battle) {
        GameManager::m_instance->leaveFromPVEBattle = true;
        GameManager::m_instance->curBattleConfig = ConfigManager::battleConfig.GetConfigByID(battle);
        GameManager::m_instance->curBattleResult = BattleResult::Win;
        Enter();
        ASSERT_THAT(OpenWindows(), ElementsAre(UIType::BattleChoose));
    };
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(1, 3);
    comeBack(1003);
    EXPECT_EQ(Item(1004)->state(), BattleItemState::PrepareTo);
    const auto* page = Item(1004)->gameObject->FindInAncestors<ChapterUI>();
    // The route to the new battle is drawn gradually. Right after the return it is still
    // incomplete, and 1.5 seconds later it has reached its full length.
    EXPECT_LT(page->completedRoute->drawnFraction, 1);
    SavePicture("chapter going on");
    Seconds(1.5f);
    EXPECT_EQ(page->completedRoute->drawnFraction, 1);

    GuideManager::instance().Init({});  // a tutorial that leads elsewhere would replace the map
    UserInfo::curEliteBattleProgressInfo->UpdateProgress(1, 2);
    comeBack(1102);
    EXPECT_EQ(Item(1103)->state(), BattleItemState::PrepareTo);
    UserInfo::curEliteBattleProgressInfo->UpdateProgress(1, -1);  // completes the whole elite chapter
    comeBack(1105);
    // Stops the test if the map has moved away from the finished elite chapter, since the next
    // line dereferences the item.
    ASSERT_TRUE(Item(1105));
    EXPECT_EQ(Item(1105)->state(), BattleItemState::Completed);
}

TEST_F(ChaptersTest, PlayerReturnsToTheChapterOfTheBattleUnlessItHasOpenedTheNextOne) {
    Play({.common = {3, 9}, .starsByBattle = Stars(1, 10, 3)});
    GuideManager::instance().Init({});
    // GoToPveBattle sets up the battle, but the fight is not played: the result is written
    // directly. The callback runs before Enter, so progress it changes is already in place when
    // the map picks its chapter.
    const auto fight = [&](
                           int battle, BattleResult result, const std::function<void()>& onResult = [] {}) {
        Manager().GoToPveBattle(ConfigManager::battleConfig.GetConfigByID(battle));
        GameManager::m_instance->leaveFromPVEBattle = true;
        GameManager::m_instance->curBattleResult = result;
        onResult();
        Enter();
        ASSERT_THAT(OpenWindows(), ElementsAre(UIType::BattleChoose));
    };
    // The player has reached chapter 3, yet an old battle of chapter 1 brings him back to chapter
    // 1, because this win opened nothing.
    fight(1010, BattleResult::Win);
    EXPECT_TRUE(Item(1010));
    fight(3010, BattleResult::Lose);
    EXPECT_TRUE(Item(3010));
    // This win moves progress from (3, 9) to (4, 0), so the map opens at chapter 4. The same win
    // below leaves progress alone, and the map stays at chapter 3.
    fight(3010, BattleResult::Win, [] { UserInfo::curCommonBattleProgressInfo->UpdateProgress(4, 0); });
    EXPECT_TRUE(Item(4001));
    fight(3010, BattleResult::Win);  // once more, for the third star
    EXPECT_TRUE(Item(3010));
}

// An update of the server can add a chapter before the client has its tables.
TEST_F(ChaptersTest, LastKnownChapterOpensIfTheTablesLackTheCurrentOne) {
    Play({.common = {2, 0}, .starsByBattle = Stars(1, 10, 3)});
    // Uses the size of the table as the number of its last chapter, which holds as long as
    // chapters are numbered from 1 without gaps.
    const int last = static_cast<int>(ConfigManager::chapterInfoConfig.ConfigMap().size());
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(last + 1, 0);
    OpenMap();
    const int battle = ConfigManager::chapterInfoConfig.GetConfigByID(last)->commonBattleSequence.back();
    ASSERT_TRUE(Item(battle));
    // The battle counts as won because progress lies beyond its chapter, although no stars were
    // seeded for it.
    EXPECT_EQ(Item(battle)->state(), BattleItemState::Completed);
    EXPECT_FALSE(Sees("nextChapterBtn"));
    EXPECT_TRUE(Tap("preChapterBtn"));
}

TEST_F(ChaptersTest, BattleWindowShowsEnemiesAndRefusesALowLevel) {
    Play({.common = {2, 0}, .elite = {1, 1}, .starsByBattle = Stars(1, 10, 2)});
    OpenMap();
    OpenBattle(2001);
    EXPECT_FALSE(Sees("扫荡卷:"));  // only battles that were won can be swept
    SavePicture("stage");
    const auto* enemy =
        Manager().Window<BattleInfoWindow>()->enemyLordSlot;  // pressing this icon shows the enemy's level
    // The tooltip lives as long as the press, so press and release are separate steps with the
    // checks between them.
    Input::Press(Ui::PositionOf(enemy->gameObject));
    Seconds(0.5f);
    EXPECT_TRUE(Sees("LV:"));
    EXPECT_LT(glm::distance(Ui::PositionOf(enemy->toolTip->gameObject), Ui::PositionOf(enemy->gameObject)), 200);
    SavePicture("stage enemy");
    Input::Release(Ui::PositionOf(enemy->gameObject));
    Seconds(0.5f);
    EXPECT_FALSE(Sees("LV:"));
    EXPECT_TRUE(Tap("BattleInfoGoBtn"));
    // The list is compared as a whole: the battle window must have closed, and the lineup window
    // lies directly on the map. Closing it therefore leads back to the map.
    EXPECT_TRUE(WaitFor([&] { return OpenWindows() == std::vector{UIType::BattleChoose, UIType::ZhenRong}; }));
    Seconds(0.5f);
    EXPECT_TRUE(Tap("close"));
    EXPECT_TRUE(Tap("精英"));
    OpenBattle(1102);
    EXPECT_TRUE(Sees("3/3"));
    SavePicture("stage elite");

    // The player is told that his level is too low before he is offered stamina.
    UserInfo::lordInfo->level = 1;
    UserInfo::strength->UpdateCurStrength(0);
    EXPECT_TRUE(Tap("BattleInfoGoBtn"));
    // The numbers are the player's level, 1, and the level this battle needs, 2. Stamina is 0 too,
    // so seeing this text shows which check comes first.
    EXPECT_TRUE(WaitFor("主公等级不足！(1/2)"));
}

TEST_F(ChaptersTest, SweepsGiveBattleRewardsForTicketsOrDiamonds) {
    local_server::Chapters chapters{.common = {1, 3}, .starsByBattle = Stars(1, 3, 3)};
    // Two stars instead of three make this battle won but not open to sweeps, unlike 1001.
    chapters.starsByBattle[1002] = 2;
    Play(chapters, [](local_server::Role& role) { role.bag[Ticket] = 12; });
    OpenMap();
    OpenBattle(1002);
    EXPECT_FALSE(Sees("扫荡1次"));  // only battles won with three stars can be swept
    EXPECT_TRUE(Tap("close"));
    OpenBattle(1001);
    EXPECT_TRUE(Sees("扫荡10次"));
    const int gold = UserInfo::goldNum();
    EXPECT_TRUE(Tap("扫荡10次"));
    EXPECT_TRUE(WaitFor("扫荡所得"));
    Seconds(0.5f);
    SavePicture("sweep");
    // Ten sweeps at 750 gold each add 7500 and use 10 of the 12 tickets.
    EXPECT_EQ(UserInfo::goldNum(), gold + 10 * 750);
    EXPECT_EQ(Tickets(), 2);
    EXPECT_TRUE(Tap("close"));

    // With fewer tickets than sweeps, diamonds pay for all sweeps, and the player keeps his tickets.
    EXPECT_TRUE(Tap(Sees("扫荡10次") ? "扫荡10次" : "扫荡9次"));
    EXPECT_TRUE(WaitFor("没有足够的扫荡卷"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor("扫荡所得"));
    EXPECT_LT(UserInfo::diamondNum(), 1000);
    EXPECT_EQ(Tickets(), 2);
    ExpectTheServersBag();
    // Used here just to read: experience and level that the client worked out after the sweeps
    // must equal those the server stored.
    server.EditWorld(UserInfo::nickname, [](const local_server::Role& role) {
        EXPECT_EQ(role.exp, UserInfo::lordInfo->curExp);
        EXPECT_EQ(role.level, UserInfo::lordInfo->level);
    });
}

TEST_F(ChaptersTest, EliteBattleAttemptsCanBeResetWithDiamonds) {
    Play({.common = {2, 0}, .elite = {1, 1}, .starsByBattle = {{1101, 3}}}, [](local_server::Role& role) {
        // Enough for both rounds of three sweeps, one before the first reset and one after it, so
        // no diamonds go to sweeps and the balance shows the price of resets alone.
        role.bag[Ticket] = 6;
        role.vipLevel = 2;  // allows two resets
    });
    OpenMap();
    EXPECT_TRUE(Tap("精英"));
    OpenBattle(1101);
    EXPECT_TRUE(Tap("扫荡3次"));
    EXPECT_TRUE(WaitFor("扫荡所得"));
    EXPECT_TRUE(Tap("close"));
    EXPECT_TRUE(Sees("0/3"));
    EXPECT_TRUE(Sees("扫荡0次"));
    SavePicture("stage used up");
    // A sweep of zero battles does nothing at all, not even a toast. The fight button and the
    // single sweep each explain the refusal, hence two equal toasts below.
    EXPECT_TRUE(Tap("扫荡0次"));
    EXPECT_THAT(toasts, testing::IsEmpty());
    EXPECT_TRUE(Tap("BattleInfoGoBtn"));
    EXPECT_TRUE(Tap("扫荡1次"));
    EXPECT_THAT(toasts, ElementsAre("该战役今天攻打的次数已经用完了!", "该战役今天攻打的次数已经用完了!"));
    // Without stamina, a reset would only cost diamonds.
    const int strength = UserInfo::strength->curStrength();
    UserInfo::strength->UpdateCurStrength(0);
    EXPECT_TRUE(Tap("重置"));
    EXPECT_TRUE(WaitFor("您的体力不足了"));
    EXPECT_FALSE(Sees("是否花费50钻石"));
    EXPECT_TRUE(Tap("确定"));
    UserInfo::strength->UpdateCurStrength(strength);
    EXPECT_TRUE(Tap("重置"));
    EXPECT_TRUE(WaitFor("是否花费50钻石重置精英次数"));
    server.BreakNextReply(ActionType::PveBattleBuyCnt);  // the server resets the attempts, but its reply is lost
    EXPECT_TRUE(Tap("确定"));
    // The client has to recover the new attempts without the reply. A balance of 1000 - 50 = 950
    // shows that the reset was charged once, and the stars of the battle survive it.
    EXPECT_TRUE(WaitFor("3/3"));
    EXPECT_EQ(UserInfo::diamondNum(), 950);
    EXPECT_EQ(UserInfo::GetBattleRecordInfo(1101)->curStar, 3);

    // The reply to the second reset arrives.
    EXPECT_TRUE(Tap("扫荡3次") && WaitFor("扫荡所得") && Tap("close"));
    // The second reset of the day costs 100 instead of 50.
    EXPECT_TRUE(Tap("重置") && WaitFor("是否花费100钻石重置精英次数") && Tap("确定"));
    EXPECT_TRUE(WaitFor("3/3"));
    ExpectTheServersBag();
}

TEST_F(ChaptersTest, EliteBattleCountsForTheDayOnWhichItStarted) {
    Play({.common = {2, 0}, .elite = {1, 1}, .starsByBattle = {{1101, 3}}});
    // Sends the start and the result of a fight directly, without its scene, and moves the
    // server's clock in between. Each wait lets the reply arrive before the next step depends on
    // it.
    const auto fight = [&](int daysInFight) {
        ActionParam lineup = ActionGeneralTranslate::PushZhenInfoIntoParam(UserInfo::pveZhenRong.get());
        Net::Send(ActionType::PveBattle, nullptr, lineup.Short("battleTypeId", 1101));
        ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }));
        server.EditWorld([&](local_server::World& world) { world.clockOffsetSeconds += 86400 * daysInFight; });
        Net::Send(ActionType::PveBattleResult, nullptr, ActionParam().Short("battleResult", 0).Short("getStar", 3));
        ASSERT_TRUE(WaitFor([] { return !Net::Instance()->IsWaitingForReply(); }));
    };
    fight(0);
    EXPECT_EQ(UserInfo::GetBattleRecordInfo(1101)->leftCnt, 2);
    // The second fight starts on the first day and ends on the next. It is charged to the first
    // day, so the new day still has all 3 attempts; charging it to the day of the result would
    // leave 2.
    fight(1);
    EXPECT_EQ(UserInfo::GetBattleRecordInfo(1101)->leftCnt, 3);
}

TEST(MonsterInfo, MonsterIdContainsTypeLevelStarSkillAndStage) {
    // Read from the right, 1234567 is star 7, level 56 and type 1234. Skill level and stage are
    // derived values and not digits of the id: level 56 gives skill level 46, while level 5 below
    // gives 1.
    const MonsterInfo& known = MonsterInfo::GetMonsterInfo(1234567);
    EXPECT_THAT((std::vector{known.typeID, known.level, known.star, known.skillLv, known.stage}),
                ElementsAre(1234, 56, 7, 46, 8));
    const MonsterInfo& early = MonsterInfo::GetMonsterInfo(30052);
    EXPECT_THAT((std::vector{early.typeID, early.level, early.star, early.skillLv, early.stage}),
                ElementsAre(30, 5, 2, 1, 2));
    // The shortest form: three zeros for level and star still leave type 1.
    EXPECT_EQ(MonsterInfo::GetMonsterInfo(1000).typeID, 1);
}
