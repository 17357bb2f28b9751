// Client and server refuse the same names.

#include "NameRules.h"

#include <gtest/gtest.h>

#include "Protocol.h"
#include "app/util/PlayerNames.h"
#include "platform/base/Text.h"
#include "platform/ui/TextInput.h"

// Only a Refusal counts as refused. Any other exception leaves the function and fails the test
// instead of being taken for a refusal.
static bool IsRefusedByServer(const std::string& name) {
    try {
        local_server::CheckName(name);
    } catch (const local_server::Refusal&) {
        return true;
    }
    return false;
}

// Either check is enough to refuse. The second one only runs on names whose characters passed the
// first.
static bool IsRefusedByClient(const std::string& name) {
    return !PlayerNames::HasOnlyAllowedCharacters(name) || PlayerNames::IsForbidden(name);
}

TEST(NameRules, NamesThatResembleOfficialAccountsAreRefused) {
    for (const char* name : {"系统",       "系統", "【系 统】", "系统通知", "公告", "我是系统提示", "管理员",
                             "管理員小美", "GM",   "ＧＭ",      "gm",       "Gm01", "G M",          "G.M.",
                             "_g-m_",      "ꓖꓟ",   "Lord GM",   "gm军团",   "官方", "客服007",      "代练小王"}) {
        EXPECT_TRUE(IsRefusedByServer(name)) << name;
        EXPECT_TRUE(IsRefusedByClient(name)) << name;
    }
    // A plain search would hit some of these: "sigma" contains "gm", and "操作系统" contains "系统".
    // They must still be accepted.
    for (const char* name : {"sigma", "SIGMA", "Big Man", "Mr. G. Miller", "操作系统", "公告栏", "关羽", "张飞！"}) {
        EXPECT_FALSE(IsRefusedByServer(name)) << name;
        EXPECT_FALSE(IsRefusedByClient(name)) << name;
    }
}

// The client refuses them with the same rule as in the chat.
TEST(NameRules, ServerRefusesNamesWithColorTags) {
    for (const char* name : {"[888888]李广", "李广[-]", "李[ff000080]广"}) EXPECT_TRUE(IsRefusedByServer(name)) << name;
    // Brackets or digits alone don't make a tag: [12] has two digits where the refused tags have
    // six or eight, and 888888 has no brackets.
    for (const char* name : {"[虎牢关]李广", "李广[12]", "888888"}) EXPECT_FALSE(IsRefusedByServer(name)) << name;
}

TEST(NameRules, NamesWithCharactersThatLookLikeOthersAreRefused) {
    // Besides lookalikes, the list has malformed UTF-8: \xE9 starts a sequence that is never
    // completed, and \xC0\x80 is an overlong form of the null character.
    for (const char* name :
         {"李ㄬ", "张⻜", "张\u200B飞", "\uF9D1", "\U0002F800", "㇀", "张\xE9", "张\xC0\x80", "😀", "Аnna", "a|"}) {
        EXPECT_TRUE(IsRefusedByServer(name)) << name;
        EXPECT_TRUE(IsRefusedByClient(name)) << name;
    }
    TextInput input;
    for (char32_t character = 1; character < 0x30000; ++character) {
        // Surrogates aren't characters and have no valid UTF-8 form.
        if (character >= 0xD800 && character < 0xE000) continue;
        std::string name;
        Text::Append(name, character);
        const bool isRefused = IsRefusedByServer(name);
        // Stops at the first difference, because the loop could otherwise report nearly 200,000 of
        // them.
        ASSERT_EQ(IsRefusedByClient(name), isRefused) << std::hex << static_cast<uint32_t>(character);
        if (isRefused) continue;
        // Emptied so that the comparison sees this character alone. Whatever the server accepts
        // must also be possible to type.
        input.text.clear();
        input.Type(name);
        ASSERT_EQ(input.text, name) << std::hex << static_cast<uint32_t>(character);
    }
}
