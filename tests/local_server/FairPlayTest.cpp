/*
 * Checks that players of the local server gain nothing by repeating, reordering or delaying
 * requests for battles, rewards, mails, gangs and the like. Send runs a request's handler on the
 * one world, account and role of the test, and the test then looks at the reply or directly at the
 * role. Time is moved by adding to world.skippedSeconds, and what is due by then shows up when a
 * later call looks at the world. Handlers turn a request down in two ways: they throw a Refusal,
 * whose text RefusalOf returns, or they write a nonzero first byte, which ResultOf returns.
 */
#include <gmock/gmock.h>

#include "Lords.h"
#include "Records.h"
#include "ShippedAssets.h"
#include "modes/league/QunXiongRecords.h"
#include "net/ActionFactory.h"
#include "net/GameAction.h"
#include "replies/Charge.h"
#include "replies/Gangs.h"
#include "replies/Mails.h"
#include "replies/Mines.h"
#include "replies/Roles.h"
#include "replies/Slaves.h"

using namespace local_server;

namespace {

// Attempts to exploit the rules of the game. Calls the handlers of requests directly, with the shipped tables.
class FairPlay : public testing::Test {
protected:
    using Pairs = std::vector<std::pair<std::string, std::string>>;
    using Items = std::vector<std::pair<int, int>>;
    // The values of battleResult in the requests that end a battle.
    enum { Won = 0, Lost = 1 };
    static constexpr int Day = 86400;

    // Every test begins at noon, so that short skips stay within the day and a skip of one Day
    // crosses exactly one midnight. If the real time is 15:00, the offset is -10800 seconds.
    FairPlay() {
        constexpr int64_t noon = 12 * 3600;
        world.skippedSeconds = world.Midnight() + noon - world.Now();
        role.bag[Diamond] = 1000;
    }

    // Looks up the handler by the number of the action and returns the bytes it wrote. A Refusal
    // isn't caught here, so a test that calls Send directly fails if the request is refused.
    std::string Send(ActionType action, const Pairs& pairs = {}) {
        const Parameters parameters{pairs};
        Request request{
            .world = world, .parameters = parameters, .address = address, .account = &account, .role = &role};
        Body body;
        Reply::Find(static_cast<int>(action))->handler(request, body);
        return body.bytes;
    }
    // Returns an empty string if the request was accepted. In that case it has been carried out,
    // with all its effects on the role and the world.
    std::string RefusalOf(ActionType action, const Pairs& pairs = {}) {
        try {
            Send(action, pairs);
        } catch (const Refusal& refusal) {
            return refusal.text;
        }
        return "";
    }
    // Adds a lineup with a single fighter, the role's first hero, to the parameters that start a
    // battle.
    Pairs WithLineup(Pairs pairs) const {
        pairs.insert(pairs.end(), {{"fCnt", "1"}, {"fId0", std::to_string(role.heroes[0].id)}, {"bId", "0"}});
        return pairs;
    }
    // Measures the change of the balance, so gold spent during the action would lower the result.
    int GoldGainedBy(const std::function<void()>& action) {
        const int before = role.Count(Gold);
        action();
        return role.Count(Gold) - before;
    }
    void StartSurvivalBattle() { Send(ActionType::SurviveBattleStart, WithLineup({})); }
    void WinSurvivalBattle() {
        Send(ActionType::SurviveBattleResult,
             {{"battleResult", "0"}, {"lordCurHpPercent", "90"}, {"curMana", "1"}, {"fighterCnt", "0"}});
    }
    // Fetches the player's mails and returns those of a type.
    std::vector<Mail> MailsOf(int type) {
        // This request isn't just for show: mails that have become due since the last one are
        // added to the list when it is handled. Reading the list without it would miss them.
        Send(ActionType::MailInfo);
        std::vector<Mail> mails;
        std::ranges::copy_if(role.Of<Mails>().list, std::back_inserter(mails),
                             [&](const Mail& mail) { return mail.typeId == type; });
        return mails;
    }
    size_t CountSurvivalRewardMails() { return MailsOf(20).size(); }
    // Plays one whole fight: draws new targets, attacks the first with one team of one hero, and
    // reports a victory. The target's id must come from the list just drawn.
    void WinLeagueFight() {
        const int target =
            Read(ActionType::QunXiongRefreshTarget).List<QunXiongTargetInfo>("targetList").front().TargetUserId;
        Send(ActionType::QunXiongStartBattle, {{"tUId", std::to_string(target)},
                                               {"tCnt", "1"},
                                               {"tIdx0", "1"},
                                               {"tbId0", "0"},
                                               {"tfCnt0", "1"},
                                               {"t0fId0", std::to_string(role.heroes[0].id)}});
        Send(ActionType::QunXiongBattleResult, {{"result", "0"}});
    }
    // Sends a request and decodes the reply as the client does. The result is valid until the next call.
    const ActionResult& Read(ActionType action) {
        // The message is kept in a member because the returned result belongs to it. The next call
        // replaces the message and leaves earlier references dangling.
        message = ActionFactory::Create(static_cast<int>(action));
        NetReader reader;
        reader.SetBuffer(Send(action));
        EXPECT_TRUE(message->TryDecodePackage(reader));
        return *message->GetResponseData();
    }
    // Sends a request and returns the first byte of the reply, which is its result.
    int ResultOf(ActionType action, const Pairs& pairs) { return Send(action, pairs)[0]; }

    std::unique_ptr<GameAction> message;
    const std::string address;
    // Members are initialized in the order of their declaration. The account lives in the world
    // and the role in the account, so these three must stay in this order, and all of them are
    // ready when the constructor's body sets the clock and the diamonds.
    World world{ShippedAssets()};
    Account& account = world.accounts.emplace_back();
    Role& role = [this]() -> Role& {
        AddConqueror(world, account);
        return account.roles.back();
    }();
};

}  // namespace

TEST_F(FairPlay, SurvivalRunCanOnlyBeResetAfterItHasStarted) {
    // The refused reset must not cost anything; the accepted one below costs 100 diamonds.
    EXPECT_EQ(RefusalOf(ActionType::SurviveBattleResetProgress), "护送还没有开始，不用重置");
    EXPECT_EQ(role.Count(Diamond), 1000);
    StartSurvivalBattle();
    WinSurvivalBattle();
    Send(ActionType::SurviveBattleResetProgress);
    EXPECT_EQ(role.Count(Diamond), 900);
}

TEST_F(FairPlay, UnclaimedSurvivalRewardIsMailedAfterMidnight) {
    for (int level = 0; level < 3; ++level) StartSurvivalBattle(), WinSurvivalBattle();
    EXPECT_EQ(CountSurvivalRewardMails(), 0u);
    world.skippedSeconds += Day;
    // After midnight the reward can no longer be claimed by hand, so the mail is the only way to
    // get it and it can't be collected twice.
    EXPECT_NE(RefusalOf(ActionType::SurviveBattleGetReward), "");
    EXPECT_EQ(CountSurvivalRewardMails(), 1u);

    // An unclaimed reward is also mailed if the battle began before midnight and was won after it.
    StartSurvivalBattle(), WinSurvivalBattle();
    StartSurvivalBattle(), WinSurvivalBattle();
    // The third battle starts on the same day as the two wins above but is won on the next. It
    // still completes the earlier day's run, whose reward arrives as the second mail.
    StartSurvivalBattle();
    world.skippedSeconds += Day;
    WinSurvivalBattle();
    EXPECT_EQ(CountSurvivalRewardMails(), 2u);
    EXPECT_FALSE(role.Of<Mails>().list.back().attachments.empty());
    // Another midnight must not mail the same reward again.
    world.skippedSeconds += Day;
    EXPECT_EQ(CountSurvivalRewardMails(), 2u);
}

TEST_F(FairPlay, ResettingASurvivalRunMailsItsUnclaimedReward) {
    for (int level = 0; level < 3; ++level) StartSurvivalBattle(), WinSurvivalBattle();
    Send(ActionType::SurviveBattleResetProgress);
    // The mail arrives at once, without waiting for midnight. The claim and the next day's fetch
    // below show that the reward isn't paid a second time.
    EXPECT_EQ(CountSurvivalRewardMails(), 1u);
    EXPECT_NE(RefusalOf(ActionType::SurviveBattleGetReward), "");
    world.skippedSeconds += Day;
    EXPECT_EQ(CountSurvivalRewardMails(), 1u);
}

// The descriptions of the boss battles promise food for beasts.
TEST_F(FairPlay, EveryBossVictoryDropsBeastFood) {
    constexpr int food = 301, weeks = 100;
    // The fixed seed makes the drops the same in each run. The loop below finds a Sunday by the
    // remainder 3, since day 0, 1 January 1970, was a Thursday.
    world.random.seed(1);
    while (world.Today() % 7 != 3) world.skippedSeconds += Day;  // on Sundays, all bosses can be fought
    const int before = role.Count(food);
    // Steps of seven days keep the weekday, so the boss can be fought in every round.
    for (int week = 0; week < weeks; ++week, world.skippedSeconds += 7 * Day) {
        const int count = role.Count(food);
        Send(ActionType::BossBattle, WithLineup({{"battleConfigId", "7011"}, {"battleType", "4"}}));
        Send(ActionType::BossBattleResult, {{"battleResult", "0"}});
        ASSERT_GT(role.Count(food), count);
    }
    // The expected total is 150, so 130 to 170 pieces pass. The check in the loop only rules out
    // victories without food; this one also catches drops that are too generous.
    EXPECT_NEAR(role.Count(food) - before, 3 * weeks / 2, 20);  // half of the three pieces in the table
}

TEST_F(FairPlay, LostGuardBattlesPayForEachWaveOncePerDay) {
    // Fights one battle and returns the gold it brought. The seconds pass between the start and
    // the result, which lets a battle run past midnight.
    const auto fight = [&](int result, int waves, int seconds = 0) {
        return GoldGainedBy([&] {
            role.Gain(313, 1);
            Send(ActionType::GuardBattleStart, WithLineup({{"battleConfigId", "8001"}}));
            world.skippedSeconds += seconds;
            Send(ActionType::GuardBattleResult,
                 {{"battleResult", std::to_string(result)}, {"completeWaves", std::to_string(waves)}});
        });
    };
    // Each of the four waves is worth 2800 / 4 = 700. Two waves pay 1400, and repeating them or
    // completing fewer pays nothing. Three waves then pay only for the third.
    EXPECT_EQ(fight(Lost, 2), 2800 / 2);
    EXPECT_EQ(fight(Lost, 2), 0);
    EXPECT_EQ(fight(Lost, 1), 0);
    EXPECT_EQ(fight(Lost, 3), 2800 / 4);
    EXPECT_EQ(fight(Lost, 3, Day), 0);  // a battle that ends after midnight counts for the day before
    // On the new day the first wave pays again. The victory after it pays the full 2800, without
    // deducting the 700 already received for that wave.
    EXPECT_EQ(fight(Lost, 1), 2800 / 4);
    EXPECT_EQ(fight(Won, 4), 2800);
}

TEST_F(FairPlay, ArenaChallengeRepeatedWithin30SecondsCostsNoAttempt) {
    const auto challenge = [&] { Send(ActionType::ArenaBattle, WithLineup({{"targetUserId", "100001"}})); };
    const auto left = [&] { return Read(ActionType::ArenaInfo).Short("leftBattleCnt"); };
    const int before = left();
    challenge();
    // The challenges take place at 0, 20 and 40 seconds. The second is free, but the third costs
    // an attempt: it comes 20 seconds after the second, yet 40 after the first. A free repetition
    // therefore doesn't extend the 30 seconds, and two attempts are used in all.
    for (const int seconds : {20, 20}) {
        world.skippedSeconds += seconds;
        challenge();
    }
    world.skippedSeconds += 40;
    EXPECT_EQ(left(), before - 2);
}

TEST_F(FairPlay, EachVipLevelUpMailsAHigherReward) {
    const int before = role.vipLevel;
    role.Of<Mails>().list.clear();
    // This is enough for several levels at once, and each of them must send its own mail. The
    // first mail names the level right after the old one.
    GainVipExp(world, role, 100000);
    const std::vector<Mail>& mails = role.Of<Mails>().list;
    ASSERT_EQ(mails.size(), static_cast<size_t>(role.vipLevel - before));
    ASSERT_GT(mails.size(), 1u);
    EXPECT_EQ(mails[0].words.front(), std::to_string(before + 1));
    EXPECT_LT(mails[0].attachments.front().second, mails[1].attachments.front().second);
}

// A day's run of the survival mode starts when the player opens its window, not when he looks at his mails or pays
// before that.
TEST_F(FairPlay, DailySurvivalRunStartsWhenItsWindowIsOpened) {
    Send(ActionType::SurviveBattleInfo);
    world.skippedSeconds += Day;
    Send(ActionType::MailInfo);
    Send(ActionType::UseChargeCard, {{"itemId", "371"}, {"itemNum", "1"}});
    // The lineup changes after the mails and the payment but before the window is opened. Had
    // either of them started the day's run, the run would still hold the old lineup and the
    // comparison below would fail.
    role.lineup.heroes = {role.heroes[5].id};
    Send(ActionType::SurviveBattleInfo);
    Body lineup;
    WriteLineup(lineup, role.lineup);
    // Only the beginning of the reply is compared, because more data may follow the lineup.
    EXPECT_TRUE(Send(ActionType::SurviveBattleZhenAndHp).starts_with(lineup.bytes));
}

TEST_F(FairPlay, UnclaimedLeagueRewardsAreMailedAtTheEndOfTheSeason) {
    for (int star = 0; star < 3; ++star) WinLeagueFight();
    // The first stage is claimed by hand, so the mail at the end of the season is for what is
    // left. Once that is mailed, claiming the second stage gives result 1.
    ASSERT_EQ(ResultOf(ActionType::QunXiongGetStageReward, {{"requireStage", "1"}}), 0);
    EXPECT_TRUE(MailsOf(18).empty());
    world.skippedSeconds += 31 * Day;
    ASSERT_EQ(MailsOf(18).size(), 1u);
    EXPECT_EQ(MailsOf(18).front().attachments, (Items{{300, 2}, {320, 10}, {Diamond, 100}}));
    EXPECT_EQ(ResultOf(ActionType::QunXiongGetStageReward, {{"requireStage", "2"}}), 1);
}

TEST_F(FairPlay, ArenaRewardsAreMailedForTheLastSevenDaysAtMost) {
    Send(ActionType::ArenaInfo);
    // Pairs of days away and mails expected. The list is cleared before each absence, so every
    // case counts only its own mails.
    for (const auto& [days, awards] : {std::pair{1, 1u}, {7, 7u}, {8, 7u}, {40, 7u}}) {
        role.Of<Mails>().list.clear();
        world.skippedSeconds += days * Day;
        const std::vector<Mail> mails = MailsOf(11);
        ASSERT_EQ(mails.size(), awards) << days;
        // The newest mail is dated 21:00 of the previous evening. The loop runs from the end of
        // the list to its start and expects each mail to be exactly a day older than the one after
        // it, so after a long absence the latest seven evenings are the ones kept.
        int64_t evening = world.Midnight() - 3 * 3600;
        for (size_t i = mails.size(); i-- > 0; evening -= Day) EXPECT_EQ(mails[i].time, evening) << days;
    }
}

// The player enslaves and frees the same friend 500 times, once every half hour. In between, he uses both treatments of
// slaves, tending and squeezing. Without diamonds, each is allowed three times a day.
TEST_F(FairPlay, RecapturingASlaveDoesNotResetTheDailyActionLimit) {
    Role& lord = NpcLords(world).front();
    const std::string id = std::to_string(lord.id);
    std::map<int, int> tended, squeezed;
    for (int round = 0; round < 500; ++round) {
        role.bag[Diamond] = 0;
        // Puts the role into the state of a fight for this lord whose result hasn't been reported
        // yet, so that every round can capture him without a real fight.
        role.Of<Slaves>().fight = SlaveFight::Catch;
        role.Of<Slaves>().opponentId = lord.id;
        role.Of<Slaves>().isReported = false;
        ASSERT_EQ(ResultOf(ActionType::ArrestFriendEnd, {{"friendId", id}, {"result", "0"}, {"prefabName", ""}}), 0);
        // Each action is tried twice; the second attempt fails because of the waiting time.
        for (int time = 0; time < 2; ++time) {
            // Set to zero before each attempt too, so that diamonds gained on the way can't pay
            // for extra actions.
            role.bag[Diamond] = 0;
            // Adds 1 for success and 0 for failure. Even a failure creates the day's entry, so a
            // day without any success is found by the check below.
            tended[world.Today()] += ResultOf(ActionType::PlacateBully, {{"friendId", id}, {"type", "44"}}) == 0;
            squeezed[world.Today()] += ResultOf(ActionType::CompressFriend, {{"freindId", id}}) == 0;
        }
        ASSERT_EQ(ResultOf(ActionType::ReleaseFriend, {{"friendId", id}}), 0);
        world.skippedSeconds += 1800;
    }
    for (const auto& turns : {tended, squeezed}) {
        // 500 rounds of 1800 seconds take about 10.4 days. Starting at noon, they touch 11 dates,
        // and even the first, with only half a day, has room for three actions.
        ASSERT_GE(turns.size(), 10u);
        for (const auto& [day, times] : turns) EXPECT_EQ(times, 3) << day;
    }
}

TEST_F(FairPlay, DisbandingAGangCountsAsLeavingTheGang) {
    const auto createGang = [&](const char* name) {
        return ResultOf(ActionType::CreateGang, {{"gangName", name}, {"logo", "badge1"}});
    };
    // The result of a donation on the day on which the player left a gang.
    enum { LeftToday = 4 };
    ASSERT_EQ(createGang("白马义从"), 0);
    ASSERT_EQ(ResultOf(ActionType::DissolveGang, {}), 0);
    // Refilled so that the second founding can't fail for lack of diamonds. It also shows that a
    // disbanded gang's name is free again.
    role.bag[Diamond] = 1000;
    ASSERT_EQ(createGang("白马义从"), 0);
    EXPECT_EQ(ResultOf(ActionType::GangDonate, {{"level", "1"}}), LeftToday);
    world.skippedSeconds += Day;
    EXPECT_EQ(ResultOf(ActionType::GangDonate, {{"level", "1"}}), 0);
}

TEST_F(FairPlay, ExperienceItemsAreNotConsumedAtTheMaximumLevel) {
    role.level = 99;
    role.vipLevel = 16;
    const auto before = role.bag;
    EXPECT_EQ(RefusalOf(ActionType::UseExpItemToLord, {{"itemId", "353"}, {"itemNum", "1"}}), "主公已达到最高等级");
    EXPECT_EQ(RefusalOf(ActionType::UseVipExpItem, {{"itemId", "363"}, {"itemNum", "1"}}), "VIP已达到最高等级");
    EXPECT_EQ(role.bag, before);
    // One level below the maximum, both items must still work. Send would let a Refusal through
    // and fail the test, so no further check is needed.
    role.level = 98;
    role.vipLevel = 15;
    Send(ActionType::UseExpItemToLord, {{"itemId", "353"}, {"itemNum", "1"}});
    Send(ActionType::UseVipExpItem, {{"itemId", "363"}, {"itemNum", "1"}});
}

TEST_F(FairPlay, ActivityRewardsMustBeClaimedInOrder) {
    const auto take = [&](int goal) {
        return RefusalOf(ActionType::ActvityReward, {{"actId", "5"}, {"tIndex", std::to_string(goal)}});
    };
    role.level = 12;  // high enough for the first two goals (0 and 1) only
    // Goal 1 is reached but goal 0 is still unclaimed. For goals 2 and 8 the message is about the
    // goal itself, although earlier rewards are unclaimed there as well: an unreached goal is
    // reported first.
    EXPECT_EQ(take(1), "请先领取前面的奖励");
    EXPECT_EQ(take(2), "尚未达成目标");
    EXPECT_EQ(take(8), "尚未达成目标");
    EXPECT_EQ(take(0), "");
    EXPECT_EQ(take(0), "奖励已经领取过了");
    EXPECT_EQ(take(1), "");
}

// NPC lords fight for the mines during an absence. Only their recent fights are simulated, but the player keeps his
// full yield.
TEST_F(FairPlay, OnlyRecentMineFightsAreSimulatedAfterALongAbsence) {
    auto& mines = Mines(world);
    Mine& own = mines.begin()->second;
    TakeMine(world, own, role, world.Now());
    // Keeps the NPC lords away from the player's mine for the whole test, which lasts 3 + 40 days,
    // so that its yield isn't cut short.
    own.nextVisit = world.Now() + 50 * Day;
    const auto idsUsedIn = [&](int days) {  // returns the number of captured mines: each capture uses one id
        // Reading the counter uses an id itself, so the result is one higher than the number of
        // captures.
        const int before = world.NewId();
        world.skippedSeconds += days * Day;
        Mines(world);
        return world.NewId() - before;
    };
    const int inShortTime = idsUsedIn(3);
    // In three days there are at least as many captures as mines. If all 40 days were simulated,
    // there would be about 13 times as many as in three, so staying below twice the number shows
    // that older fights are skipped.
    EXPECT_GT(inShortTime, std::ssize(mines));
    EXPECT_LT(idsUsedIn(40), 2 * inShortTime);
    EXPECT_THAT(role.Of<MineRecords>().yields, testing::Contains(testing::Field(&Yield::hours, 24)));
}

TEST_F(FairPlay, DuplicateAndMisleadingNamesAreRefused) {
    const auto create = [&](const std::string& name) {
        return RefusalOf(ActionType::CreateRole, {{"nickName", name}, {"roleTypeId", "1"}});
    };
    role.nickname = "关羽";
    role.Of<Presence>().hasEntered = true;
    std::string longest;
    // 31 characters, or 93 bytes in UTF-8, are the longest name accepted; one more is refused
    // below.
    for (int i = 0; i < 31; ++i) longest += "武";
    const std::string neighbour = NpcLords(world).front().nickname;
    // Besides the exact duplicate, these are names that would look the same on the screen, with
    // ordinary or full-width blanks around them or control characters inside, and names that are
    // empty or blank.
    for (const char* name : {"关羽", " 关羽", "关羽　", "关\n羽", "关羽\x7F", "", " 　", "桃园结义"})
        EXPECT_NE(create(name), "") << name;
    EXPECT_NE(create(neighbour + " "), "");
    EXPECT_NE(create(longest + "武"), "");
    // A blank between two characters is allowed, although it only sets the name apart from the
    // player's by a space, and so are names made of digits.
    for (const std::string& name : {longest, std::string("关 羽"), std::string("888888")})
        EXPECT_EQ(create(name), "") << name;
    // Gang names are checked against the names of players too, and blanks around a name don't help
    // here either.
    for (const char* name : {"桃园结义", "桃园结义 ", "　桃园结义", "关羽", "系统"})
        EXPECT_NE(RefusalOf(ActionType::CreateGang, {{"gangName", name}, {"logo", "badge1"}}), "") << name;
}
