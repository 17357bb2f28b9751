// Some texts contain numbers that are defined by the server's rules. Both must be changed together.

#include <gtest/gtest.h>

#include "ShippedAssets.h"
#include "World.h"
#include "replies/Arena.h"
#include "replies/Chapters.h"
#include "replies/Mails.h"
#include "replies/SpecialBattles.h"
#include "replies/Stamina.h"
#include "replies/Survival.h"

using namespace local_server;

namespace {

// Compares numbers in the texts that players read with the tables, or with what the server's
// functions do when they are called.
class TextNumbersTest : public testing::Test {
protected:
    // Returns the number that follows the given words in a text of the game.
    int NumberInText(int textId, const std::string& words) {
        const std::string text = world.tables.Find("TextConfig", "typeId", textId).Text("textContent");
        const size_t at = text.find(words);
        EXPECT_NE(at, std::string::npos) << textId << " says no more: " << words;
        // Reads digits directly after the words and stops at the first other character. If none
        // follow, the result is 0, so the comparison in the test fails.
        return at == std::string::npos ? 0 : std::atoi(text.c_str() + at + words.size());
    }
    // These tables keep their rules in the columns of the row with id 1.
    int Rule(const char* table, const char* name) { return world.tables.Find(table, "id", 1).Int(name); }
    // Number of bosses that can be beaten the given number of times today.
    int CountOpenBosses(int times) {
        // A battle that isn't allowed throws a Refusal, so the bosses that pass the check are
        // counted.
        int open = 0;
        for (const auto& [id, boss] : world.tables.Get("bossBattleConfig", "typeId")) {
            try {
                const int battle = boss.Int("battleConfigId1");
                CheckSpecialBattle(request, world.tables.Find("battleConfig", "typeID", battle), times);
                ++open;
            } catch (const Refusal&) {
            }
        }
        return open;
    }

    World world{ShippedAssets()};
    Role role;
    Parameters parameters;
    std::string address;
    // Comes last because it is built from the members above.
    Request request{.world = world, .parameters = parameters, .address = address, .role = &role};
};

}  // namespace

TEST_F(TextNumbersTest, FriendAndGangTextsStateTheServersLimits) {
    EXPECT_EQ(NumberInText(54, "最多送"), Rule("FriendConfig", "givePowerTimes"));
    // The text speaks of hours and the table of seconds: 8 in the text needs 28800 in the table.
    EXPECT_EQ(NumberInText(54, "效力") * 3600, Rule("FriendSlaveConfig", "slaveTime"));
    EXPECT_EQ(NumberInText(62, "主公"), Rule("GangBaseConfig", "createGangUserLevel"));
    EXPECT_EQ(NumberInText(62, "帮主连续"), Rule("GangBaseConfig", "autoTransferDays"));
}

TEST_F(TextNumbersTest, LotteryTextStatesHowManyHeroesGoldBrings) {
    constexpr int RarityB = 3;
    // Heroes count if they have a soul stone and this rarity.
    const auto& heroes = world.tables.Get("newFighterConfig", "typeId");
    EXPECT_EQ(NumberInText(52, "金币招募仅有"), std::ranges::count_if(heroes, [](const auto& hero) {
                  return hero.second.Int("soulStoneID") > 0 && hero.second.Int("rare") == RarityB;
              }));
}

TEST_F(TextNumbersTest, StaminaTextStatesTheServersRegenerationTime) {
    PayStamina(request, 100);
    const int seconds = 60 * NumberInText(70, "体力每");
    // The offset is set, not added, so both checks count from the payment. A text that says 5
    // minutes leads to checks at 290 and 310 seconds; the margin of ten covers the running time of
    // the test.
    world.clockOffsetSeconds = seconds - 10;
    EXPECT_EQ(CurrentStamina(request), 20);
    world.clockOffsetSeconds = seconds + 10;
    EXPECT_EQ(CurrentStamina(request), 21);
}

TEST_F(TextNumbersTest, ArenaTextStatesWhenTheServerSendsRewards) {
    role.level = 30;
    role.Of<Chapters>().common = {.chapter = 2, .index = 0};  // unlocks the arena
    // One minute before the hour in the text. If it says 21, this is 20:59, and the step of 120
    // seconds below leads to 21:01.
    world.clockOffsetSeconds = world.Midnight() + 3600 * NumberInText(64, "每晚") - 60 - world.Now();
    const auto countRewards = [&] {  // another lord may also have taken the player's rank, which is mailed too
        constexpr int ArenaRewardMailType = 11;
        return std::ranges::count(role.Of<Mails>().mails, ArenaRewardMailType, &Mail::typeId);
    };
    // Called for its effect: it brings the arena up to date, which sends the rewards that are due.
    ArenaRank(request);
    EXPECT_EQ(countRewards(), 0);
    world.clockOffsetSeconds += 120;
    ArenaRank(request);
    EXPECT_EQ(countRewards(), 1);
}

TEST_F(TextNumbersTest, BossBattleTextStatesTheServersDailyLimit) {
    const int wins = NumberInText(55, "每天共可获胜");
    // The stated number of wins must be possible, and one more must be refused for every boss.
    EXPECT_GE(CountOpenBosses(wins), 2);
    EXPECT_EQ(CountOpenBosses(wins + 1), 0);
}

TEST_F(TextNumbersTest, VipTextsStateTheServersPurchasesAndResets) {
    for (const auto& [level, vip] : world.tables.Get("VipInfoConfig", "VipID")) {
        role.vipLevel = level;
        const int text = vip.Int("descId");
        // The role has bought and reset nothing today, so what is left equals the daily limit of
        // his VIP level.
        EXPECT_EQ(NumberInText(text, "每天可购买"), StaminaPurchasesLeft(request));
        EXPECT_EQ(NumberInText(text, "护送"), SurvivalResetsLeft(request));
    }
}
