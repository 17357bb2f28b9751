#include "NameRules.h"

#include <rapidjson/encodings.h>
#include <rapidjson/stream.h>

#include <algorithm>

#include "Lords.h"
#include "Protocol.h"
#include "replies/Gangs.h"

namespace local_server {

namespace {

constexpr const char* InvalidNameMessage = "名字包含无法显示的字符，请重新输入";

std::u32string DecodeUtf8(const std::string& name) {
    std::u32string characters;
    rapidjson::StringStream stream(name.c_str());
    while (stream.Tell() < name.size()) {
        unsigned character = 0;
        if (!rapidjson::UTF8<>::Decode(stream, &character)) Refuse(InvalidNameMessage);
        characters += character;
    }
    return characters;
}

// False for control, invisible and combining characters, and for those that look exactly like an ordinary one. The
// client's text inputs accept the same characters.
bool IsAllowedCharacter(char32_t character) {
    struct Range {
        char32_t first, last;
    };
    static constexpr Range refusedRanges[] = {
        {0, 0x1F},          {0x7F, 0xA0},       {0xAD, 0xAD},       {0x300, 0x36F},     {0x61C, 0x61C},
        {0x115F, 0x1160},   {0x1680, 0x1680},   {0x17B4, 0x17B5},   {0x180B, 0x180F},   {0x1AB0, 0x1AFF},
        {0x1DC0, 0x1DFF},   {0x2000, 0x200F},   {0x2028, 0x202F},   {0x205F, 0x206F},   {0x20D0, 0x20FF},
        {0x2800, 0x2800},   {0x2E80, 0x2FDF},   {0x3164, 0x3164},   {0x31C0, 0x31EF},   {0xF900, 0xFAFF},
        {0xFE00, 0xFE0F},   {0xFE20, 0xFE2F},   {0xFEFF, 0xFEFF},   {0xFFA0, 0xFFA0},   {0xFFF0, 0xFFFB},
        {0x1BCA0, 0x1BCA3}, {0x1D173, 0x1D17A}, {0x2F800, 0x2FA1F}, {0xE0000, 0xE0FFF},
    };
    return std::ranges::none_of(
        refusedRanges, [&](const Range& range) { return character >= range.first && character <= range.last; });
}

bool IsLatinLetter(char32_t character) {
    return character >= U'a' && character <= U'z';
}

// Normalizes a character for the search: lower case, half width and simplified; punctuation becomes a blank.
char32_t NormalizeCharacter(char32_t character) {
    constexpr std::u32string_view traditional = U"統員遊戲師", simplified = U"统员游戏师";
    if (character >= U'！' && character <= U'～') character -= U'！' - U'!';
    if (character >= U'A' && character <= U'Z') character += U'a' - U'A';
    if (const size_t position = traditional.find(character); position != traditional.npos) return simplified[position];
    if (IsLatinLetter(character) || (character >= U'0' && character <= U'9')) return character;
    const bool isPunctuation = character < 0xC0 || (character >= 0x2000 && character <= 0x303F) || character == U'・';
    return isPunctuation ? U' ' : character;
}

// True if the text contains the word with no letter directly before or after it: "gm" isn't found in "sigma".
bool ContainsWholeWord(std::u32string_view text, std::u32string_view word) {
    for (size_t position = text.find(word); position != text.npos; position = text.find(word, position + 1)) {
        const size_t end = position + word.size();
        if ((position == 0 || !IsLatinLetter(text[position - 1])) && (end == text.size() || !IsLatinLetter(text[end])))
            return true;
    }
    return false;
}

// True for a name that could be mistaken for the game's operators.
bool LooksLikeOperator(std::u32string name) {
    constexpr std::u32string_view forbiddenNames[] = {U"系统", U"公告"};
    constexpr std::u32string_view forbiddenParts[] = {U"系统提示", U"系统消息", U"系统公告", U"管理员",
                                                      U"游戏大师", U"官方",     U"客服"};
    std::ranges::transform(name, name.begin(), NormalizeCharacter);
    if (ContainsWholeWord(name, U"gm")) return true;
    std::erase(name, U' ');
    return std::ranges::count(forbiddenNames, name) > 0 ||
           std::ranges::any_of(forbiddenParts, [&](std::u32string_view part) { return name.find(part) != name.npos; });
}

}  // namespace

void CheckName(const std::string& name) {
    const std::u32string characters = DecodeUtf8(name);
    if (!std::ranges::all_of(characters, IsAllowedCharacter)) Refuse(InvalidNameMessage);
    if (LooksLikeOperator(characters)) Refuse("不能使用官方的名字，请重新输入");
}

bool IsNameTaken(World& world, const std::string& name) {
    const auto hasSameName = [&](const std::string& other) { return TrimName(other) == TrimName(name); };
    for (const Account& account : world.accounts) {
        if (std::ranges::any_of(account.roles, hasSameName, &Role::nickname)) return true;
    }
    return std::ranges::any_of(NpcLords(world), hasSameName, &Role::nickname) ||
           std::ranges::any_of(GangNames(world), hasSameName);
}

std::string_view TrimName(std::string_view name) {
    constexpr std::string_view blanks[] = {" ", "　"};
    for (size_t length = 0; length != name.size();) {
        length = name.size();
        for (const std::string_view blank : blanks) {
            if (name.starts_with(blank)) name.remove_prefix(blank.size());
            if (name.ends_with(blank)) name.remove_suffix(blank.size());
        }
    }
    return name;
}

}  // namespace local_server
