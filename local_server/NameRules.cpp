#include "NameRules.h"

#include <rapidjson/encodings.h>
#include <rapidjson/stream.h>

#include <algorithm>
#include <regex>

#include "Lords.h"
#include "Protocol.h"
#include "replies/Gangs.h"

namespace local_server {

namespace {

constexpr const char* InvalidNameMessage = "名字只能用汉字、字母、数字和常用标点";

std::u32string DecodeUtf8(const std::string& name) {
    std::u32string characters;
    rapidjson::StringStream stream(name.c_str());
    while (stream.Tell() < name.size()) {
        unsigned character = 0;
        if (!rapidjson::UTF8<>::Decode(stream, &character)) Refuse(InvalidNameMessage);
        characters += static_cast<char32_t>(character);
    }
    return characters;
}

bool IsChineseCharacter(char32_t character) {
    return (character >= 0x4E00 && character <= 0x9FFF) || character == U'〇';
}

bool IsLatinLetter(char32_t character) {
    return character >= U'a' && character <= U'z';
}

// A name consists of Chinese characters, Latin letters, digits and common punctuation. Other scripts have letters that
// look exactly like these, as "|" does.
bool IsAllowedCharacter(char32_t character) {
    constexpr std::u32string_view chineseMarks = U"·，。！？：；～（）《》【】「」“”‘’";
    const bool isAscii = character >= 0x20 && character < 0x7F;
    return IsChineseCharacter(character) || (isAscii && character != U'|') ||
           chineseMarks.find(character) != chineseMarks.npos;
}

// Normalizes a character for the search: lower case and simplified; punctuation becomes a blank.
char32_t NormalizeCharacter(char32_t character) {
    constexpr std::u32string_view traditional = U"統員遊戲師", simplified = U"统员游戏师";
    if (character >= U'A' && character <= U'Z') return character + 0x20;
    if (const size_t position = traditional.find(character); position != traditional.npos) return simplified[position];
    const bool isDigit = character >= U'0' && character <= U'9';
    return IsChineseCharacter(character) || IsLatinLetter(character) || isDigit ? character : U' ';
}

// True if the letters G and M, with nothing but blanks between them, are a word of a normalized name.
bool ContainsGm(std::u32string_view name) {
    for (size_t start = 0; start < name.size(); ++start) {
        if (name[start] != U'g' || (start > 0 && IsLatinLetter(name[start - 1]))) continue;
        const size_t next = name.find_first_not_of(U' ', start + 1);
        if (next == name.npos || name[next] != U'm') continue;
        if (next + 1 == name.size() || !IsLatinLetter(name[next + 1])) return true;
    }
    return false;
}

// True for a name that could be mistaken for the game's operators, and for insults and advertisements.
bool HasForbiddenWord(std::u32string name) {
    constexpr std::u32string_view forbiddenParts[] = {U"系统提示", U"系统消息", U"系统公告", U"管理员",
                                                      U"游戏大师", U"官方",     U"客服",     U"代练",
                                                      U"代充",     U"外挂",     U"约炮",     U"畜生"};
    std::ranges::transform(name, name.begin(), NormalizeCharacter);
    if (ContainsGm(name)) return true;
    std::erase(name, U' ');
    return name.starts_with(U"系统") || name == U"公告" ||
           std::ranges::any_of(forbiddenParts, [&](std::u32string_view part) { return name.find(part) != name.npos; });
}

// The client doesn't draw colour tags, so a name with one looks like the name without it.
bool HasColorTag(const std::string& name) {
    static const std::regex tag(R"(\[(-|[0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})\])");
    return std::regex_search(name, tag);
}

// The name as it looks: without surrounding blanks, and with narrow punctuation instead of the wide one.
std::string NameAsSeen(std::string_view name) {
    constexpr std::pair<std::string_view, char> wideMarks[] = {{"，", ','}, {"！", '!'}, {"？", '?'}, {"：", ':'},
                                                               {"；", ';'}, {"～", '~'}, {"（", '('}, {"）", ')'}};
    std::string result(TrimName(name));
    for (const auto& [wide, narrow] : wideMarks) {
        for (size_t position; (position = result.find(wide)) != result.npos;)
            result.replace(position, wide.size(), 1, narrow);
    }
    return result;
}

}  // namespace

void CheckName(const std::string& name) {
    const std::u32string characters = DecodeUtf8(name);
    if (!std::ranges::all_of(characters, IsAllowedCharacter)) Refuse(InvalidNameMessage);
    if (HasForbiddenWord(characters) || HasColorTag(name)) Refuse("名字包含敏感词汇，请重新输入");
}

bool IsNameTaken(World& world, const std::string& name) {
    const auto hasSameName = [seen = NameAsSeen(name)](const std::string& other) { return NameAsSeen(other) == seen; };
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
