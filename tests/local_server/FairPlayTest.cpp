#include <gmock/gmock.h>

#include "Reply.h"
#include "ShippedAssets.h"
#include "replies/Charge.h"
#include "replies/Mails.h"
#include "replies/Roles.h"

using namespace local_server;

namespace {

// What a player could try who knows the rules: the replies alone, with the tables of the game.
class FairPlay : public testing::Test {
protected:
    using Pairs = std::vector<std::pair<std::string, std::string>>;
    enum { Won = 0, Lost = 1 };

    FairPlay() {
        constexpr int64_t noon = 12 * 3600;
        world.skippedSeconds = world.Midnight() + noon - world.Now();
        role.bag[Diamond] = 1000;
    }

    std::string Ask(int action, const Pairs& pairs = {}) {
        const Parameters parameters{pairs};
        Request request{
            .world = world, .parameters = parameters, .address = address, .account = &account, .role = &role};
        Body body;
        Reply::Find(action)->handler(request, body);
        return body.bytes;
    }
    std::string RefusalOf(int action, const Pairs& pairs = {}) {
        try {
            Ask(action, pairs);
        } catch (const Refusal& refusal) {
            return refusal.text;
        }
        return "";
    }
    Pairs WithLineup(Pairs pairs) const {
        pairs.insert(pairs.end(), {{"fCnt", "1"}, {"fId0", std::to_string(role.heroes[0].id)}, {"bId", "0"}});
        return pairs;
    }
    int GoldOf(const std::function<void()>& deed) {
        const int before = role.Count(Gold);
        deed();
        return role.Count(Gold) - before;
    }
    void BeginFlight() { Ask(1405, WithLineup({})); }
    void WinFlight() {
        Ask(1406, {{"battleResult", "0"}, {"lordCurHpPercent", "90"}, {"curMana", "1"}, {"fighterCnt", "0"}});
    }
    int Treasures() {
        Ask(1301);
        return static_cast<int>(std::ranges::count(role.Of<Mails>().list, 20, &Mail::typeId));
    }

    const std::string address;
    World world{ShippedAssets()};
    Account& account = world.accounts.emplace_back();
    Role& role = [this]() -> Role& {
        AddConqueror(world, account);
        return account.roles.back();
    }();
};

}  // namespace

TEST_F(FairPlay, OnlyAFlightThatHasBegunIsReset) {
    EXPECT_EQ(RefusalOf(1407), "护送还没有开始，不用重置");
    EXPECT_EQ(role.Count(Diamond), 1000);
    BeginFlight();
    WinFlight();
    Ask(1407);
    EXPECT_EQ(role.Count(Diamond), 900);
}

TEST_F(FairPlay, ATreasureOfYesterdayComesByMail) {
    constexpr int day = 86400;
    for (int level = 0; level < 3; ++level) BeginFlight(), WinFlight();
    EXPECT_EQ(Treasures(), 0);
    world.skippedSeconds += day;
    EXPECT_NE(RefusalOf(1402), "");
    EXPECT_EQ(Treasures(), 1);

    // Also when the level was won after midnight.
    BeginFlight(), WinFlight();
    BeginFlight(), WinFlight();
    BeginFlight();
    world.skippedSeconds += day;
    WinFlight();
    EXPECT_EQ(Treasures(), 2);
    EXPECT_FALSE(role.Of<Mails>().list.back().attachments.empty());
    world.skippedSeconds += day;
    EXPECT_EQ(Treasures(), 2);
}

TEST_F(FairPlay, ALostCityPaysForEachWaveOnce) {
    const auto fight = [&](int result, int waves) {
        return GoldOf([&] {
            role.Gain(313, 1);
            Ask(1502, WithLineup({{"battleConfigId", "8001"}}));
            Ask(1503, {{"battleResult", std::to_string(result)}, {"completeWaves", std::to_string(waves)}});
        });
    };
    EXPECT_EQ(fight(Lost, 2), 2800 / 2);
    EXPECT_EQ(fight(Lost, 2), 0);
    EXPECT_EQ(fight(Lost, 1), 0);
    EXPECT_EQ(fight(Lost, 3), 2800 / 4);
    EXPECT_EQ(fight(Won, 4), 2800);
}

TEST_F(FairPlay, ALostBeginningIsForgivenForHalfAMinute) {
    const auto challenge = [&] { Ask(1127, WithLineup({{"targetUserId", "100001"}})); };
    const auto left = [&] { return static_cast<int>(Ask(1132)[8]); };
    const int before = left();
    challenge();
    for (const int seconds : {20, 20}) {
        world.skippedSeconds += seconds;
        challenge();
    }
    world.skippedSeconds += 40;
    EXPECT_EQ(left(), before - 2);
}

TEST_F(FairPlay, EachVipLevelBringsMoreGold) {
    const int before = role.vipLevel;
    role.Of<Mails>().list.clear();
    GainVipExp(world, role, 100000);
    const std::vector<Mail>& mails = role.Of<Mails>().list;
    ASSERT_EQ(mails.size(), static_cast<size_t>(role.vipLevel - before));
    ASSERT_GT(mails.size(), 1u);
    EXPECT_EQ(mails[0].words.front(), std::to_string(before + 1));
    EXPECT_LT(mails[0].attachments.front().second, mails[1].attachments.front().second);
}

TEST_F(FairPlay, NamesThatCouldBeTakenForAnothers) {
    const auto create = [&](const std::string& name) {
        return RefusalOf(1107, {{"nickName", name}, {"roleTypeId", "1"}});
    };
    role.nickname = "关羽";
    role.Of<Presence>().hasEntered = true;
    std::string longest;
    for (int i = 0; i < 31; ++i) longest += "武";
    for (const char* name : {"关羽", " 关羽", "关羽　", "关\n羽", "关羽\x7F", "", " 　"})
        EXPECT_NE(create(name), "") << name;
    EXPECT_NE(create(longest + "武"), "");
    for (const std::string& name : {longest, std::string("关 羽"), std::string("888888")})
        EXPECT_EQ(create(name), "") << name;
}
