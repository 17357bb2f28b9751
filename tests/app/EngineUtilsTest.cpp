/*
 * Checks the helpers of EngineUtils with time and chance under control: frames are stepped by
 * hand, the wall clock is frozen and random results are set in advance. These states are global,
 * so a test that freezes the clock unfreezes it before it ends.
 */
#include "app/EngineUtils.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/base/Random.h"
#include "platform/scene/Time.h"

using testing::ElementsAre;
using testing::Pair;

namespace {
struct Owner : Component {};
}  // namespace

TEST(EngineUtilsTest, TimersFollowGameTimeRealTimeOrTheWallClock) {
    auto* owner = GameObject::CreateWith<Owner>("owner");
    std::vector<std::string> calls;
    const auto say = [&](std::string text) { return [&calls, text] { calls.push_back(text); }; };
    const auto count = [&](int number) { calls.push_back(std::to_string(number)); };
    // Given 0, this routine and the next finish inside StartRoutine, while TimeCountDown waits for
    // the next frame.
    owner->StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(0, say("now")));
    owner->StartRoutine(EngineUtils::TimeTickCountDown(0, count, say("no ticks")));
    owner->StartRoutine(EngineUtils::TimeCountDown(0, say("next frame")));
    EXPECT_THAT(calls, ElementsAre("now", "no ticks"));
    World::Frame(0.1f);
    EXPECT_EQ(calls.back(), "next frame");

    calls.clear();
    Time::Pause();
    owner->StartRoutine(EngineUtils::TimeTickCountDown(2, count, say("end")));
    owner->StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(1.5f, say("unscaled")));
    // 4 s of frames pass but no game time, so just the unscaled delay of 1.5 s ends.
    for (int i = 0; i < 40; ++i) World::Frame(0.1f);
    EXPECT_THAT(calls, ElementsAre("unscaled"));
    Time::Resume();
    for (int i = 0; i < 21; ++i) World::Frame(0.1f);
    EXPECT_THAT(calls, ElementsAre("unscaled", "1", "end"));

    calls.clear();
    Clock::Freeze(1000);
    owner->StartRoutine(EngineUtils::TimeTickCountDown(600, count, say("end")));
    const auto sleep = [](int seconds) {  // the device sleeps, then the game runs for 1.1 s
        Clock::Advance(seconds);
        for (int i = 0; i < 11; ++i) World::Frame(0.1f);
    };
    // The count follows the wall clock: after 590 s of sleep it goes from 599 straight to 11,
    // without ticks for the time missed, and 100 s more end it.
    for (const int seconds : {0, 590, 100}) sleep(seconds);
    EXPECT_THAT(calls, ElementsAre("599", "11", "end"));
    Clock::Unfreeze();
    World::Quit();
}

TEST(EngineUtilsTest, RemainingTimeIsNeverNegativeAndWorksAfter2038) {
    Clock::Freeze(1000);
    EXPECT_EQ(EngineUtils::GetTimeNow(), 1000);
    // The server's clock may have counted one second less.
    const std::pair<int, int> secondsLeftByElapsed[] = {{0, 60}, {1, 60}, {2, 59}, {60, 1}, {61, 0}, {100, 0}};
    // The result is 61 - elapsed, held between 0 and 60: 0 s gives 60, 2 s give 59, 61 s give 0.
    for (const auto& [elapsed, left] : secondsLeftByElapsed)
        EXPECT_EQ(EngineUtils::GetLeftTime(60, 1000 - elapsed), left) << elapsed;
    EXPECT_EQ(EngineUtils::GetLeftTime(0, 1000), 0);
    // Larger than 2147483647, the greatest signed 32-bit number.
    constexpr int64_t in2040 = 2208988800;
    Clock::Freeze(in2040);
    EXPECT_EQ(EngineUtils::GetLeftTime(60, EngineUtils::GetTimeNow() - 10), 51);
    EXPECT_EQ(EngineUtils::GetLeftTime(60, EngineUtils::GetTimeNow() - 70), 0);
    EXPECT_EQ(EngineUtils::GetLeftTime(60, 0), 0);
    Clock::Unfreeze();
}

// A guest's password can't be derived from the state of the game's random numbers.
TEST(EngineUtilsTest, AccountsDoNotDependOnTheGamesRandomNumbers) {
    const std::string account = EngineUtils::GetRandomAccount();
    EXPECT_THAT(account, testing::MatchesRegex("[a-y]{5}[0-9]{1,10}"));
    // Equal seeds would give equal accounts if these came from Random.
    Random::Seed(1);
    const std::string other = EngineUtils::GetRandomAccount();
    Random::Seed(1);
    EXPECT_NE(EngineUtils::GetRandomAccount(), other);
}

TEST(EngineUtilsTest, DurationsColorsAndVipLevelsAreFormatted) {
    EXPECT_EQ(EngineUtils::FormatTimeToMinute(6000), "100:00");
    EXPECT_EQ(EngineUtils::FormatTimeToMinute(-5), "00:00");
    EXPECT_EQ(EngineUtils::FormatTimeToHour(3661), "01:01:01");
    // 90061 s are 86400 + 3600 + 60 + 1; the last second isn't shown.
    EXPECT_EQ(EngineUtils::FormatTimeToCHN(90061), "1日1时1分");
    // 0.5 of 255 is 127.5, rounded up to 128, which is 80 in hexadecimal.
    EXPECT_EQ(EngineUtils::ColorSurrondText({1, 0.5f, 0}, "x"), "[FF8000]x[-]");
    EXPECT_EQ(EngineUtils::GetVipLvStr(10), "VIP 10");
    EXPECT_EQ(EngineUtils::GetVipLvStr(11), "SVIP 1");
}

TEST(EngineUtilsTest, RandomCheckSucceedsAtOrBelowTheGivenProbability) {
    // The four checks use up these values in order. An integer argument is a percentage, a float
    // one a fraction of 1.
    Random::SetNextResults({50, 51, 0.5, 0.51});
    EXPECT_TRUE(EngineUtils::ProbabilityHappen(50));
    EXPECT_FALSE(EngineUtils::ProbabilityHappen(50));
    EXPECT_TRUE(EngineUtils::ProbabilityHappen(0.5f));
    EXPECT_FALSE(EngineUtils::ProbabilityHappen(0.5f));
}

TEST(EngineUtilsTest, InvalidNumbersInTableCellsAreReadAsZeroOrSkipped) {
    EXPECT_THAT(*EngineUtils::String_To_IntArray("1,,x,4", ','), ElementsAre(1, 0, 0, 4));
    EXPECT_FALSE(EngineUtils::String_To_IntArray("null", ','));
    OrderedMap<int, int> map;
    // Empty parts and the 3 without a value are skipped, the 6 is ignored, and key 1 keeps its
    // first value 2.
    EngineUtils::StringToIntMap("1,2;;3;4,5,6;1,9", map);
    EXPECT_THAT(map, ElementsAre(Pair(1, 2), Pair(4, 5)));
}
