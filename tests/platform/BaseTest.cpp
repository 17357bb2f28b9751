/*
 * Checks the base helpers at the edges of their input: numbers out of range, broken UTF-8, an
 * inconsistent comparison, handlers that throw. The tests build on no results of each other, but
 * Random and Log are used through static calls, so the order of calls within their tests matters.
 */
#include <gtest/gtest-spi.h>
#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/Random.h"
#include "platform/base/ReportBug.h"
#include "platform/base/StableSort.h"
#include "platform/base/Text.h"
#include "platform/base/Tracked.h"

TEST(Numbers, FloatToIntConversionsRoundAndClamp) {
    constexpr int most = std::numeric_limits<int>::max();
    constexpr int least = std::numeric_limits<int>::min();
    EXPECT_EQ(Truncate(-2.9), -2);
    // Halves go to the even neighbour: 2.5 down to 2, 3.5 up to 4.
    EXPECT_EQ(RoundHalfEven(2.5), 2);
    EXPECT_EQ(RoundHalfEven(3.5), 4);
    EXPECT_EQ(RoundHalfEven(-2.5), -2);
    EXPECT_EQ(Ceil(2.1), 3);
    EXPECT_EQ(Floor(-2.1), -3);
    // Whatever their rounding, all four must agree outside int's range: NaN gives 0, and too large
    // or infinite values stop at the nearest limit.
    for (const auto convert : {Truncate, RoundHalfEven, Ceil, Floor}) {
        EXPECT_EQ(convert(std::nan("")), 0);
        EXPECT_EQ(convert(1e20), most);
        EXPECT_EQ(convert(-1.0 / 0.0), least);
        EXPECT_EQ(convert(most), most);
    }
}

TEST(Numbers, TextWithOtherCharactersIsNotParsedAsANumber) {
    EXPECT_EQ(ParseInt(" -12 "), -12);
    EXPECT_EQ(ParseInt("+7"), 7);
    // 2147483648 is one more than the largest int. It must be refused, not clamped as in the
    // conversions above; ParseInt64 accepts it.
    for (const char* text : {"", " ", "-", "+-7", "2.5", "12a", "0x10", "1,000", "2147483648", "１"})
        EXPECT_EQ(ParseInt(text), std::nullopt) << text;
    EXPECT_EQ(ParseInt64("2147483648"), 2147483648);
    EXPECT_EQ(ParseUInt64("18446744073709551615"), 18446744073709551615u);
    EXPECT_EQ(ParseUInt64("-1"), std::nullopt);
    EXPECT_EQ(ParseFloat("0.1"), 0.1f);
    EXPECT_EQ(ParseFloat(".5"), 0.5f);
    // Too small for a float becomes 0, but too large, as below, is no number at all.
    EXPECT_EQ(ParseFloat("1e-60"), 0.0f);
    for (const char* text : {"1e60", "1e999", "nan", "inf", "1,5", "."})
        EXPECT_EQ(ParseFloat(text), std::nullopt) << text;
}

TEST(OrderedMap, OrderedMapKeepsInsertionOrderAndPointersToValues) {
    OrderedMap<std::string, int> map;
    EXPECT_TRUE(map.Add("b", 1));
    EXPECT_TRUE(map.Add("a", 2));
    EXPECT_FALSE(map.Add("b", 3));
    const int* kept = map.Find("b");
    // A thousand more entries would make a plain growing array move its values; the pointer to the
    // value of "b" must survive that and the removals.
    for (int i = 0; i < 1000; ++i) map[std::to_string(i)] = i;
    EXPECT_EQ(kept, map.Find(std::string_view("b")));
    for (int i = 0; i < 1000; ++i) EXPECT_TRUE(map.Remove(std::to_string(i)));
    map.Set("b", 4);
    EXPECT_EQ(*kept, 4);

    // A copy is independent, and a moved map keeps all entries.
    OrderedMap<std::string, int> copy = map;
    // Removing and setting "b" again moves it behind "a", while the copy made before keeps the old
    // order and value.
    map.Remove("b");
    map.Set("b", 5);
    const OrderedMap<std::string, int> moved = std::move(map);
    const auto keys = [](const auto& entries) {
        std::string all;
        for (const auto& [key, value] : entries) all += key + std::to_string(value);
        return all;
    };
    EXPECT_EQ(keys(copy), "b4a2");
    EXPECT_EQ(keys(moved), "a2b5");
    copy = moved;
    EXPECT_EQ(*copy.Find("b"), 5);
    EXPECT_EQ(copy.Find("c"), nullptr);
}

TEST(StableSort, StableSortTerminatesWithAnInconsistentComparison) {
    std::vector<float> values{1.0f, 0.95f, 0.9f, 0.2f, 0.85f};
    // "Equal" isn't transitive here: 1.0 equals 0.95 and 0.95 equals 0.9, yet 0.9 is less than
    // 1.0. std::stable_sort has undefined behaviour with such a comparison. Only 0.2 is less than
    // its left neighbour, so only it moves.
    StableSort(values, [](float a, float b) { return a < b - 0.07f; });
    EXPECT_EQ(values, (std::vector<float>{0.2f, 1.0f, 0.95f, 0.9f, 0.85f}));
}

TEST(Text, TextLengthAndSubstringCountCharactersNotBytes) {
    EXPECT_EQ(Text::Length("主公a😀"), 4);
    EXPECT_EQ(Text::Substring("主公无双", 1, 2), "公无");
    EXPECT_EQ(Text::Substring("主公", 1), "公");
    EXPECT_EQ(Text::Substring("主公", 5, 2), "");
    // Each byte of a broken sequence counts as one character, so that length and position stay
    // defined for any input.
    EXPECT_EQ(Text::Length("\xE4\xB8\xFF\x80"), 4);
    EXPECT_EQ(Text::Length("\xE4\xB8"), 2);
    EXPECT_EQ(Text::Characters("a\xC0\x80"), U"a\uFFFD\uFFFD");
    EXPECT_EQ(Text::ToUtf16("主😀"), u"主😀");
    EXPECT_EQ(Text::FromUtf16(u"aé主😀"), "aé主😀");
}

TEST(Text, TextIsSplitTrimmedReplacedAndUrlEscaped) {
    EXPECT_EQ(Text::Split("1,,2,", ","), (std::vector<std::string>{"1", "", "2", ""}));
    EXPECT_EQ(Text::Split("", ","), std::vector<std::string>{""});
    // Replaces from left to right without searching the result again: the first two letters become
    // "b", the third remains.
    EXPECT_EQ(Text::Replace("aaa", "aa", "b"), "ba");
    EXPECT_EQ(Text::Trim(" \r\n "), "");
    EXPECT_EQ(Text::Trim("\t a b "), "a b");
    // Full-width spaces are trimmed at the ends too, but kept between the characters.
    EXPECT_EQ(Text::Trim(" 　 刘　备　 　"), "刘　备");
    EXPECT_EQ(Text::Trim("　"), "");
    EXPECT_EQ(Text::UrlEscape("MsgId=7&a b-._~*()"), "MsgId%3d7%26a+b-._~*()");
    EXPECT_EQ(Text::UrlEscape("主\n`\x7F%"), "%e4%b8%bb%0a%60%7f%25");
}

TEST(Random, ScriptedRandomNumbersAreClampedToTheRequestedRange) {
    // Each draw takes the next number of this list. Range excludes its upper bound, so 99 becomes
    // 9; Fraction includes it, so 7 becomes 2.
    Random::SetNextResults({1, 99, -3, 0.5, 7, 0, 1, 0});
    EXPECT_EQ(Random::Range(0, 10), 1);
    EXPECT_EQ(Random::Range(0, 10), 9);
    EXPECT_EQ(Random::Range(0, 10), 0);
    EXPECT_EQ(Random::Fraction(), 0.5f);
    EXPECT_EQ(Random::Fraction(1, 2), 2.0f);
    EXPECT_EQ(Random::Permutation(3), (std::vector<int>{0, 1, 2}));
    EXPECT_EQ(Random::Range(5, 5), 5);
    for (int i = 0; i < 1000; ++i) {
        const int drawn = Random::Range(-1, 2);
        EXPECT_TRUE(drawn >= -1 && drawn <= 1);
    }
    EXPECT_EQ(Random::Identifier().size(), 36u);
    EXPECT_NE(Random::Identifier(), Random::Identifier());
}

TEST(Log, LogHandlerReceivesEachErrorOnce) {
    std::vector<LogLine> heard;
    Log::SetLineHandler([&](const LogLine& line) {
        heard.push_back(line);
        // Logging inside the handler must not call it again, or it would recurse without end; the
        // exception must not leave Log::Error.
        Log::Line("from the handler");
        throw std::runtime_error("a handler's fault stays its own");
    });
    Log::Error("Data error");
    // The handler refers to the local `heard`, so it must be removed before the test ends.
    Log::SetLineHandler(nullptr);
    Log::Warning("unheard");
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].type, LogType::Error);
    EXPECT_NE(heard[0].location.find("BaseTest.cpp:"), std::string::npos);
    EXPECT_TRUE(Log::Contains("from the handler"));
    EXPECT_TRUE(Log::Contains("unheard"));
}

TEST(ReportBug, ReportedBugFailsTheRunningTest) {
    // The macro passes only if the statement causes exactly one nonfatal failure with this text.
    EXPECT_NONFATAL_FAILURE(ReportBug("a state that can't be"), "a state that can't be");
    EXPECT_NONFATAL_FAILURE(CallSafely("handler", [] { (void)std::vector<int>().at(3); }), "handler: ");
    // Outside the macro, so a reported bug would fail this test: CallSafely must swallow a
    // runtime_error quietly, unlike the out_of_range above.
    CallSafely("handler", [] { throw std::runtime_error("wrong data is none"); });
}
