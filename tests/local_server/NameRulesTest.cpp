// Client and server refuse the same names.

#include "NameRules.h"

#include <gtest/gtest.h>

#include "Protocol.h"
#include "app/util/OfficialName.h"
#include "platform/base/Text.h"
#include "platform/ui/TextInput.h"

static bool IsRefused(const std::string& name) {
    try {
        local_server::CheckName(name);
    } catch (const local_server::Refusal&) {
        return true;
    }
    return false;
}

TEST(NameRules, NamesThatResembleOfficialAccountsAreRefused) {
    for (const char* name : {"系统", "系統", "【系 统】", "公告", "系统提示", "系统公告1", "管理员", "管理員小美", "GM",
                             "ＧＭ", "gm", "Gm01", "Lord GM", "★ｇｍ★", "gm军团", "官方", "客服007"}) {
        EXPECT_TRUE(IsRefused(name)) << name;
        EXPECT_TRUE(IsOfficialName(name)) << name;
    }
    for (const char* name : {"sigma", "SIGMA", "Big Man", "操作系统", "公告栏", "关羽"}) {
        EXPECT_FALSE(IsRefused(name)) << name;
        EXPECT_FALSE(IsOfficialName(name)) << name;
    }
}

TEST(NameRules, NamesWithCharactersThatCannotBeTypedAreRefused) {
    for (const char* name : {"张⻜", "张\u200B飞", "\uF9D1", "\U0002F800", "㇀", "张\xE9", "张\xC0\x80"})
        EXPECT_TRUE(IsRefused(name)) << name;
    TextInput input;
    for (char32_t character = 1; character < 0x30000; ++character) {
        if (character >= 0xD800 && character < 0xE000) continue;
        std::string name;
        Text::Append(name, character);
        input.text.clear();
        input.Type(name);
        ASSERT_EQ(input.text.empty(), IsRefused(name)) << std::hex << static_cast<uint32_t>(character);
    }
}
