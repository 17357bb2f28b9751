/*
 * Checks names of players and gangs and shortens them for display. The character check and the
 * word check are independent: the first looks at the raw characters, the second at a normalized
 * copy in which anything but letters, digits and Chinese characters is a blank. Neither changes
 * the name itself.
 */
#include "app/util/PlayerNames.h"

#include <algorithm>

#include "platform/base/Text.h"

namespace {

// Expects normalized text, where capitals are already lower case.
bool IsLetter(char32_t character) {
    return character >= U'a' && character <= U'z';
}

bool IsChineseCharacter(char32_t character) {  // the font has all of these
    // "〇" lies outside the main block of Chinese characters, so it needs its own test.
    return (character >= 0x4E00 && character <= 0x9FFF) || character == U'〇';
}

// "|" looks like a letter.
bool IsAllowedCharacter(char32_t character) {
    constexpr std::u32string_view chinesePunctuation = U"·，。！？：；～（）《》【】「」“”‘’";
    return IsChineseCharacter(character) || (character >= U' ' && character <= U'~' && character != U'|') ||
           chinesePunctuation.find(character) != chinesePunctuation.npos;
}

// Normalizes a character for the search: lower case and simplified; punctuation becomes a blank.
char32_t NormalizeCharacter(char32_t character) {
    // Characters at the same index belong together, so both strings must grow in step.
    constexpr std::u32string_view traditional = U"統員遊戲師", simplified = U"统员游戏师";
    if (character >= U'A' && character <= U'Z') return character + (U'a' - U'A');
    if (const size_t index = traditional.find(character); index != traditional.npos) return simplified[index];
    const bool isDigit = character >= U'0' && character <= U'9';
    return IsLetter(character) || isDigit || IsChineseCharacter(character) ? character : U' ';
}

// True if a normalized name has "gm" as a word of its own, also with blanks between its letters: "g m ", but not
// "sigma" or "big man".
bool ContainsGm(std::u32string_view name) {
    for (size_t g = name.find(U'g'); g != name.npos; g = name.find(U'g', g + 1)) {
        const size_t m = name.find_first_not_of(U' ', g + 1);
        // If only blanks follow this "g", there can't be another "g" later, so the search can end.
        if (m == name.npos) return false;
        // The tests for the first and last position also keep the index within the name. In "g m
        // ", g is 0 and m is 2, followed by a blank, so it matches; in "big man" the "i" before
        // the "g" prevents it.
        const bool isWord = (g == 0 || !IsLetter(name[g - 1])) && (m + 1 == name.size() || !IsLetter(name[m + 1]));
        if (name[m] == U'm' && isWord) return true;
    }
    return false;
}

}  // namespace

bool PlayerNames::HasOnlyAllowedCharacters(std::string_view name) {
    return std::ranges::all_of(Text::Characters(name), IsAllowedCharacter);
}

bool PlayerNames::IsForbidden(std::string_view name) {
    constexpr std::u32string_view forbiddenWords[] = {U"系统提示", U"系统消息", U"系统公告", U"管理员",
                                                      U"游戏大师", U"官方",     U"客服",     U"代练",
                                                      U"代充",     U"外挂",     U"约炮",     U"畜生"};
    std::u32string normalizedName = Text::Characters(name);
    std::ranges::transform(normalizedName, normalizedName.begin(), NormalizeCharacter);
    if (ContainsGm(normalizedName)) return true;
    // Blanks go only now, because ContainsGm needs them as word limits. Afterwards "管.理.员" is
    // found as "管理员".
    std::erase(normalizedName, U' ');
    // "系统" is forbidden just at the start, so "操作系统" passes; "公告" is forbidden just as the whole
    // name.
    return normalizedName.starts_with(U"系统") || normalizedName == U"公告" ||
           std::ranges::any_of(forbiddenWords, [&](std::u32string_view part) {
               return normalizedName.find(part) != normalizedName.npos;
           });
}

std::string PlayerNames::Shorten(const std::string& name) {
    constexpr int MaxLength = 12;
    // A name of 12 characters stays whole; one of 13 keeps its first 11 plus the ellipsis.
    return Text::Length(name) <= MaxLength ? name : Text::Substring(name, 0, MaxLength - 1) + "…";
}
