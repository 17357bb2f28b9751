/*
 * Compares formatted text with exact expectations, covering number formats, padding, escaped
 * braces and malformed placeholders. A second test feeds random patterns with extreme numbers to
 * Format(), and a third checks the shortest text for floating-point values.
 */
#include "platform/base/Format.h"

#include <gtest/gtest.h>

#include <limits>

#include "platform/base/Random.h"

TEST(Format, FormatFillsValidPlaceholdersAndKeepsInvalidPlaceholders) {
    // Some rules the rows fix: D cuts off decimals, so -7.5 as D3 is "-007" with the sign outside
    // the three digits, while F0 rounds 2.5 up to "3". Width counts characters, not bytes: "武将" in
    // width 5 gets three spaces. Values that round to zero lose their minus sign. An unknown
    // format after a valid index still prints the value.
    const struct {
        std::string result, expected;
    } cases[] = {
        {Format("{0}级解锁{1}", 12, "神兽"), "12级解锁神兽"},
        {Format("{0:D2}:{1:D2}:{2:D2}", 1, 100, -5), "01:100:-05"},
        {Format("是否花费{0:g}钻石 {0:D} {0:d}", 50), "是否花费50钻石 50 50"},
        {Format("{0:g} {1:X}", "文字", 2.5f), "文字 2.5"},
        {Format("{0:D} {1:D3} {2:D}", 2.9f, -7.5, -0.5f), "2 -007 0"},
        {Format("{0:g} {1:g} {2:g} {3:g3}", 18.400002f, 0.1 + 0.2, 16777216.0f, 1.2345f), "18.4 0.3 16777216 1.23"},
        {Format("{0:F1}% {1:F1} {2:F1} {3:F0}", 0.15f, 9.96, -0.04f, 2.5f), "0.2% 10.0 0.0 3"},
        {Format("{0:N0} {1:N0} {2:N2} {0:N}", 1234567, -999, 1234.5f), "1,234,567 -999 1,234.50 1,234,567.00"},
        {Format("{0:0.00} {1:#,##0} {2:00}级 {3:0.##} {3:#}", 0.5f, 1234567, 7, 0.0f), "0.50 1,234,567 07级 0 "},
        {Format("{0:X2}{1:X2}{2:x2}", 255, 10, 171), "FF0Aab"},
        {Format("{0:X} {1:x}", -1, uint64_t(0xFFFFFFFFFFFFFFFF)), "FFFFFFFF ffffffffffffffff"},
        {Format("[{0,5}][{0,-5}][{1,4:D2}]", "武将", 7), "[   武将][武将   ][  07]"},
        {Format("{{0}} {{{0}}}", 1), "{0} {1}"},
        {Format("{0}{1}{2}", true, 'c', static_cast<const char*>(nullptr)), "Truec"},
        // Invalid placeholders stay in the text.
        {Format("{1} {x} {} {0 {0", 1), "{1} {x} {} {0 {0"},
        {Format("{-1} {0;D2} {0,} {0,99999999} }", 1), "{-1} {0;D2} {0,} {0,99999999} }"},
        {Format("{99999999999999999999999}", 1), "{99999999999999999999999}"},
        {Format("{0:Q7} {0:D999} {0:?}", 3), "3 3 3"},
    };
    for (const auto& [result, expected] : cases) EXPECT_EQ(result, expected);
}

TEST(Format, FormatAcceptsRandomPatternsWithoutCrashing) {
    // A fixed seed repeats the same patterns, so a crash can be reproduced.
    Random::Seed(1);
    static constexpr std::string_view parts = "{{{}}}01:,,--DNFXg9#0.% ";
    for (int round = 0; round < 20000; ++round) {
        std::string pattern;
        // The upper end of Range() is left out, which keeps the index within parts and the
        // patterns at 0 to 13 characters.
        for (int i = Random::Range(0, 14); i > 0; --i)
            pattern += parts[static_cast<size_t>(Random::Range(0, static_cast<int>(parts.size())))];
        // The smallest int64_t has no positive counterpart in its type, and the largest float has
        // 39 digits before the point.
        Format(pattern, std::numeric_limits<int64_t>::min(), std::numeric_limits<float>::max());
        Format(pattern, std::numeric_limits<double>::denorm_min(), std::numeric_limits<float>::infinity());
    }
}

TEST(Format, FloatsAreWrittenWithTheFewestDigitsThatKeepTheirValue) {
    EXPECT_EQ(ToText(0.1f), "0.1");
    EXPECT_EQ(ToText(100000.0f), "100000");
    EXPECT_EQ(ToText(-16777216.0f), "-16777216");
    // Eight digits are needed here: 0.3333333 would be read back as a neighbouring float.
    EXPECT_EQ(ToText(1.0f / 3), "0.33333334");
    EXPECT_EQ(ToText(-0.0f), "0");
    EXPECT_EQ(ToText(0.1), "0.1");
}
