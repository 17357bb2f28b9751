/*
 * Drives hero draws and soul stone summons through the city's windows against a local server, then
 * compares what the client shows with what the server stored. Most tests follow one path: Begin
 * prepares the role, a window opens, buttons are tapped by name or text, and WaitFor runs until
 * the reply has reached the screen. Client state is read from UserInfo and the window manager,
 * while server state is changed with server.EditWorld, so a test that edits only one side makes
 * the two disagree on purpose. Expected toasts and request counts cover a whole test, not just its
 * last step.
 */
#include <gmock/gmock.h>

#include <limits>

#include "ReplaceReply.h"
#include "app/NotifyManager.h"
#include "app/texts/TextManger.h"
#include "city/City.h"
#include "city/lottery/LotteryController.h"
#include "city/lottery/LotteryScene.h"
#include "city/lottery/SoulStoneWindow.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/items/ItemConfig.h"
#include "game/GameManager.h"
#include "instruct_net/replies/Heroes.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "player/FighterInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/fighters/FighterListWindow.h"
#include "replies/Chapters.h"
#include "replies/Lottery.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class LotteryTest : public City {
protected:
    using Role = local_server::Role;

    // A failed ASSERT_TRUE leaves only this helper, so the calling test still runs on to its next
    // step.
    void OpenHall() {
        Manager().Open(UIType::Lottery);
        ASSERT_TRUE(WaitFor("SingleDiamondBtn"));
    }
    // Confirms each new hero until the draw is over. Returns the number of heroes.
    int ConfirmAllHeroes() {
        int heroes = 0;
        // The condition does the tapping itself: each poll confirms at most one hero and then
        // looks for the return button. Draws without a hero end here too, with 0.
        EXPECT_TRUE(WaitFor(
            [&] {
                if (UiDriver::Tap("HeroConfirmBtn")) ++heroes;
                return Sees("LotteryReturnBtn");
            },
            60));
        return heroes;
    }
    // A new role has 2, one for diamonds and one for gold. A draw that is used or still cooling
    // down no longer counts.
    static int FreeDraws() { return NotifyManager::Instance().GetNotifyNum(NotifyType::FreeLottery); }
    // Expects the same items and number of heroes in client and server.
    void ExpectTheServersBagAndHeroes() {
        ExpectTheServersBag();
        server.EditWorld(UserInfo::nickname,
                         [](const Role& role) { EXPECT_EQ(UserInfo::enableFighterList.size(), role.heroes.size()); });
    }
};

}  // namespace

TEST_F(LotteryTest, FirstHeroDrawIsFreeAndGivesANewHero) {
    Begin();
    EXPECT_EQ(FreeDraws(), 2);
    OpenHall();
    SavePicture("hall");
    // Taken before the draw, so that the free draw can be checked for no change and the paid one
    // for exactly 280 less.
    const int diamonds = UserInfo::diamondNum();
    EXPECT_TRUE(Tap("SingleDiamondBtn"));
    EXPECT_TRUE(WaitFor("收入麾下"));
    EXPECT_FALSE(Sees("LotteryAgainBtn"));
    Seconds(0.5f);
    SavePicture("guest");
    // Gives the notice time to appear, as its absence would prove nothing right after the draw.
    Seconds(3);
    EXPECT_FALSE(Sees("的效忠"));  // the notice waits, since others would name the heroes still to come
    EXPECT_EQ(ConfirmAllHeroes(), 1);
    EXPECT_TRUE(WaitFor("的效忠"));
    EXPECT_TRUE(UserInfo::GetFighterDetail(126)->enable);
    EXPECT_EQ(UserInfo::diamondNum(), diamonds);
    EXPECT_EQ(FreeDraws(), 1);

    // Only the first draw is free.
    EXPECT_TRUE(Sees("280"));
    EXPECT_TRUE(Tap("LotteryAgainBtn"));
    // The changed balance also shows that the server's reply has arrived, so the heroes of the
    // second draw can be confirmed next.
    EXPECT_TRUE(WaitFor([&] { return UserInfo::diamondNum() == diamonds - 280; }));
    ConfirmAllHeroes();
    EXPECT_TRUE(Tap("LotteryAgainBtn"));
    EXPECT_TRUE(WaitFor("钻石不足"));
    // The free and the paid draw were sent. The third tap was refused in the client for lack of
    // diamonds, without a request.
    EXPECT_EQ(CountRequests(ActionType::LotteryStart), 2);
    ExpectTheServersBagAndHeroes();
}

TEST_F(LotteryTest, TenfoldDrawTurnsDuplicateHeroesIntoSoulStones) {
    Begin([](Role& role) {
        // Owning these 24 heroes beforehand makes the draw return one as a repeat, and the
        // diamonds below pay for ten draws.
        GiveHeroes(role, {111, 112, 113, 114, 115, 116, 121, 122, 123, 124, 125, 126,
                          131, 132, 133, 134, 135, 136, 141, 142, 143, 144, 145, 146});
        role.GainItem(local_server::Diamond, 5000);
    });
    OpenHall();
    EXPECT_TRUE(Tap("TenDiamondBtn"));
    EXPECT_TRUE(WaitFor("收入麾下", 30));
    EXPECT_TRUE(Sees("转换为魂石"));
    // The number of heroes among the ten rewards isn't fixed here, so only a lower bound is
    // checked.
    EXPECT_GE(ConfirmAllHeroes(), 1);
    Seconds(0.5f);
    SavePicture("ten guests");
    const auto& awards = UserInfo::lotteryController->lastDrawAwardList;
    EXPECT_EQ(awards.size(), 10u);
    EXPECT_NEAR(Ui::PositionOf(UiDriver::Find("LotteryReturnBtn")).x, 0, 1) << "where all rewards are closed";
    EXPECT_TRUE(awards.back().repeatFighter);
    ExpectTheServersBagAndHeroes();
    EXPECT_TRUE(Tap("LotteryReturnBtn"));
    EXPECT_TRUE(WaitFor([&] { return OpenWindows() == std::vector{UIType::Lottery}; }));
}

TEST_F(LotteryTest, RefusedFreeDrawUpdatesTheCooldownsInTheLotteryWindow) {
    Begin();
    OpenHall();
    const auto& lottery = *UserInfo::lotteryController;
    // Changes the server alone, as if the player had drawn on another device; the client learns of
    // it from a later reply. With (1, 300) both free draws are 300 seconds away and one gold draw
    // is used up for today.
    const auto drawnElsewhere = [&](int taken, int cooldown) {
        server.EditWorld([&](local_server::World& world) {
            Role& role = *world.FindRole(UserInfo::nickname);
            role.Of<local_server::Lottery>() = {world.Now() + cooldown, world.Now() + cooldown};
            role.Daily<local_server::DailyLotteryData>(world.Today()).usedFreeGoldDraws = taken;
        });
    };
    // This reply holds a failed status and no cooldowns, so the client shows the general error and
    // keeps offering the free draw. That lets the next tap reach the server.
    ReplaceNextReply(ActionType::LotteryStart, local_server::Body().Short(static_cast<int>(DrawResultStatus::Fail)));
    EXPECT_TRUE(Tap("SingleDiamondBtn"));
    EXPECT_TRUE(WaitFor(TextManger::DataError));
    drawnElsewhere(1, 300);
    EXPECT_TRUE(Tap("SingleDiamondBtn"));
    EXPECT_TRUE(WaitFor([&] { return lottery.lastDrawStatus == DrawResultStatus::DiamondFreeInCd; }));
    EXPECT_TRUE(Sees("280"));
    EXPECT_TRUE(WaitFor("后免费"));
    EXPECT_TRUE(Tap("SingleGoldBtn"));
    EXPECT_TRUE(WaitFor([&] { return lottery.lastDrawStatus == DrawResultStatus::GoldFreeInCd; }));
    // The tolerance covers the seconds that pass between the edit on the server and this check.
    EXPECT_NEAR(lottery.FreeGoldLeftCd(), 300, 3);
    EXPECT_EQ(lottery.GetNotifyNum(), 0);
    EXPECT_THAT(lottery.lastDrawAwardList, IsEmpty());
    // A refused draw must not leave for the lottery scene or open another window.
    EXPECT_THAT(OpenWindows(), ElementsAre(UIType::Lottery));
    SavePicture("hall later");

    // When the waiting time is over, the open window shows the free draws by itself.
    drawnElsewhere(1, 0);
    // One second more than the cooldown of 300. Nothing is tapped meanwhile, so the client has to
    // count down by itself.
    Seconds(301);
    EXPECT_TRUE(WaitFor([&] { return lottery.GetNotifyNum() == 2; }));
    EXPECT_FALSE(Sees("后免费"));
    // With no waiting time left, the five used draws are the only ground for a refusal, which
    // gives a different status and toast.
    drawnElsewhere(5, 0);
    EXPECT_TRUE(Tap("SingleGoldBtn"));
    EXPECT_TRUE(WaitFor([&] { return lottery.lastDrawStatus == DrawResultStatus::NoGoldFreeTimes; }));
    EXPECT_TRUE(Sees("今日免费次数:0"));
    EXPECT_THAT(toasts, ElementsAre(TextManger::DataError, "免费招募的时间还没到", "免费招募的时间还没到",
                                    "今日免费次数已用完"));
}

TEST_F(LotteryTest, RedDotAppearsWhenTheCooldownOfAFreeDrawEnds) {
    constexpr int64_t Afternoon = 13 * 3600;
    SetClocks(Afternoon);
    // The diamond draw is put out of reach, so the red dot counts the gold draw alone and goes
    // from 1 to 0 and back.
    Begin(
        [](Role& role) { role.Of<local_server::Lottery>().nextFreeDiamondDrawTime = std::numeric_limits<int>::max(); });
    ASSERT_EQ(FreeDraws(), 1);
    server.EditWorld([](local_server::World& world) {
        world.FindRole(UserInfo::nickname)->Of<local_server::Lottery>().nextFreeGoldDrawTime = world.Now() + 600;
    });
    OpenHall();
    // The client still had the old time. The count drops only once the opened window has brought
    // the new one from the server.
    ASSERT_TRUE(WaitFor([] { return FreeDraws() == 0; }));
    EXPECT_TRUE(Tap("close"));
    // The 600 seconds began slightly after the clocks were set, so the jump of 601 and the 31
    // seconds that follow together pass their end.
    SetClocks(Afternoon + 601);
    Seconds(31);
    EXPECT_EQ(FreeDraws(), 1);
}

TEST_F(LotteryTest, UsingATicketFromTheBagStartsADraw) {
    Begin([](Role& role) { role.GainItem(ItemConfig::DiamondLotteryItemTypeID, 1); });
    Manager().Open(UIType::Bag);
    EXPECT_TRUE(Tap("求贤令"));
    EXPECT_TRUE(Tap("使 用"));
    // The number of heroes doesn't matter; the call waits until the draw is over, when the ticket
    // must be gone.
    ConfirmAllHeroes();
    EXPECT_EQ(UserInfo::GetItemNum(ItemConfig::DiamondLotteryItemTypeID), 0);
    EXPECT_TRUE(Tap("LotteryAgainBtn"));
    EXPECT_TRUE(WaitFor("求贤令用完了"));
    EXPECT_EQ(CountRequests(ActionType::LotteryStart), 1);
    ExpectTheServersBagAndHeroes();
}

TEST_F(LotteryTest, SummoningAHeroNeedsEnoughSoulStones) {
    static constexpr int Hero = 125, Stone = 4125, StoneOfAnotherHero = 4116;
    Begin([](Role& role) {
        // Together with the 4 universal stones this makes 29, one fewer than the 30 needed.
        role.bag[Stone] = 25;
        role.bag[StoneOfAnotherHero] = 22;
        role.bag[ItemConfig::GeneralStoneId] = 4;
    });
    const auto open = [&] {
        Manager().Open(UIType::FighterList);
        EXPECT_TRUE(Tap("FighterInfoItem125"));
        EXPECT_TRUE(WaitFor("RecruitBtn"));
    };
    open();
    EXPECT_TRUE(Sees("(25/30)"));
    // The visible numbers stay the same later, so the raw text with its colour is kept for
    // comparison.
    const std::string tooFewStones = Manager().Window<SoulStoneWindow>()->numLb->text;
    Seconds(0.5f);
    SavePicture("too few soul stones");
    EXPECT_TRUE(Tap("RecruitBtn"));
    EXPECT_EQ(toasts.size(), 1u);  // a toast says that 29 soul stones aren't enough
    // Both sides need the new number: the client decides whether to offer the summon, and the
    // server keeps its own bag.
    UserInfo::UpdateBagInfo(ItemConfig::GeneralStoneId, 10);
    server.EditWorld(UserInfo::nickname, [](Role& role) { role.bag[ItemConfig::GeneralStoneId] = 10; });
    EXPECT_TRUE(Sees("(25/30)"));
    EXPECT_NE(Manager().Window<SoulStoneWindow>()->numLb->text, tooFewStones) << "it has another colour";
    SavePicture("enough soul stones");
    EXPECT_TRUE(Tap("RecruitBtn"));
    // Own stones are spent first, so 30 - 25 = 5 universal stones are needed and 5 of the 10
    // remain. For the other hero that leaves 22 + 5 = 27 in reach, where it was 32 before.
    EXPECT_TRUE(WaitFor("使用5个万能魂石"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor("收入麾下"));
    EXPECT_TRUE(UserInfo::GetFighterDetail(Hero)->enable);
    EXPECT_EQ(UserInfo::GetItemNum(Stone), 0);
    EXPECT_EQ(UserInfo::GetGeneralStoneNum(), 5);
    EXPECT_TRUE(Tap("HeroConfirmBtn"));
    EXPECT_THAT(OpenWindows(), ElementsAre(UIType::FighterList));
    // The remaining universal stones aren't enough for the other hero any more, so the player's own heroes come first.
    EXPECT_TRUE(Manager().Window<FighterListWindow>()->fighters->Row(0)->info()->enable);
    ExpectTheServersBagAndHeroes();
}

TEST_F(LotteryTest, SourcesOfAHeroNameMoreThanHisBattleUnlessItIsOpen) {
    constexpr const char* OtherSources = "精英关卡、招募与珍宝阁";
    Begin([](Role& role) {
        role.level = 5;
        role.Of<local_server::Chapters>() = {.common = {2, 0}, .elite = {1, 0}};
    });
    const auto tapBattle = [&] {
        Manager().Open(UIType::FighterList);
        EXPECT_TRUE(Tap("FighterInfoItem126"));
        ASSERT_TRUE(WaitFor("第1章  精英"));
        Seconds(0.5f);
        SavePicture("sources of a hero");
        EXPECT_TRUE(Sees(OtherSources));
        EXPECT_TRUE(Tap("ProduceFromItem"));
        Manager().Window<SoulStoneWindow>()->Hide();
    };
    tapBattle();
    // Changing the client is enough, because the tap is refused there before a battle starts.
    UserInfo::curEliteBattleProgressInfo->UpdateProgress(2, 0);  // only the lord's level is missing now
    tapBattle();
    // Read from the configuration, so that the expected toast and the level set below follow the
    // battle's real requirement.
    const int level = ConfigManager::battleConfig.GetConfigByID(1105)->lvRequire;
    EXPECT_THAT(toasts, ElementsAre("关卡未解锁，无法进入！", "主公等级不足,需要:" + std::to_string(level)));
    UserInfo::lordInfo->level = level;
    Manager().Open(UIType::FighterList);
    EXPECT_TRUE(Tap("FighterInfoItem126"));
    ASSERT_TRUE(WaitFor("第1章  精英"));
    EXPECT_FALSE(Sees(OtherSources));
}

TEST_F(LotteryTest, ClosingABattleThatDropsSoulStonesReturnsToTheHero) {
    Begin([](Role& role) {
        role.level = 60;
        role.Of<local_server::Chapters>() = {.common = {5, 9}, .elite = {5, 3}};
    });
    Manager().Open(UIType::FighterList);
    EXPECT_TRUE(Tap("FighterInfoItem125"));
    ASSERT_TRUE(WaitFor("RecruitBtn"));
    EXPECT_TRUE(Tap("ProduceFromItem"));
    ASSERT_TRUE(WaitFor("布阵出战"));
    // The flag lasts while the battle window is open and tells its close button to bring back the
    // hero's window. Closing that window clears it.
    EXPECT_TRUE(GameManager::m_instance->JumpFromSoulStone);
    EXPECT_TRUE(Tap("close"));
    EXPECT_THAT(OpenWindows(), ElementsAre(UIType::FighterList, UIType::SoulStoneWindow));
    EXPECT_TRUE(Tap("close"));
    EXPECT_THAT(OpenWindows(), ElementsAre(UIType::FighterList));
    EXPECT_FALSE(GameManager::m_instance->JumpFromSoulStone);
}

TEST_F(LotteryTest, SummonedHeroIsShownInALotterySceneThatReturnsToTheCity) {
    Begin();
    // The replies are handed to the window directly, so the server never learns of this hero and
    // its bag and heroes aren't compared.
    Rp_SoulStoneSummon summon;
    summon.status = StandardStatus::Failed;
    auto& window = *Manager().Window<SoulStoneWindow>();
    window.OnSummonResult(&summon);
    EXPECT_TRUE(WaitFor([&] { return !toasts.empty(); }));
    EXPECT_THAT(toasts, ElementsAre("召唤失败"));
    summon.status = StandardStatus::Success;
    summon.newFighter.typeId = 125;
    window.OnSummonResult(&summon);
    EXPECT_TRUE(WaitFor("收入麾下"));
    EXPECT_EQ(GameManager::m_instance->currentScene, LotteryScene::SceneName);
    SavePicture("summoned");
    EXPECT_TRUE(Tap("HeroConfirmBtn"));
    // There is no city instance while the lottery scene runs, and the window may open later than
    // the city, so both are awaited.
    EXPECT_TRUE(WaitFor([&] { return MainCityManager::Instance() && !OpenWindows().empty(); }));
    EXPECT_THAT(OpenWindows(), ElementsAre(UIType::FighterList));
}
