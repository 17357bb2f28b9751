/*
 * Recognizes names that imitate the operators. The name is decoded into characters and each is
 * normalized, so one spelling per word is enough in the lists. The search for "gm" then runs on
 * the text with blanks, the search for Chinese words on the text without them.
 */
#include "app/util/OfficialName.h"

#include <algorithm>

#include "platform/base/Text.h"

namespace {

bool IsLetter(char32_t character) {
    return character >= U'a' && character <= U'z';
}

// Normalizes a character for the search: lower case, half width and simplified; punctuation becomes a blank.
char32_t NormalizeCharacter(char32_t character) {
    constexpr std::u32string_view traditional = U"統員遊戲師", simplified = U"统员游戏师";
    // The width must change before the case: "Ｇ" first becomes "G", then "g".
    if (character >= U'！' && character <= U'～') character -= U'！' - U'!';
    if (character >= U'A' && character <= U'Z') character += U'a' - U'A';
    // Both strings must keep the same order and length, since the index in one selects the
    // replacement in the other.
    if (const size_t index = traditional.find(character); index != traditional.npos) return simplified[index];
    if (IsLetter(character) || (character >= U'0' && character <= U'9')) return character;
    const bool isSymbol = character < 0xC0 || (character >= 0x2000 && character <= 0x303F) || character == U'・';
    return isSymbol ? U' ' : character;
}

// True if the text contains the word with no letter directly before or after it: "gm" isn't found in "sigma".
bool ContainsWord(std::u32string_view text, std::u32string_view word) {
    // The search goes on after a rejected match, as a later one can still stand alone. Digits
    // don't count as letters, so "gm01" matches.
    for (size_t index = text.find(word); index != text.npos; index = text.find(word, index + 1)) {
        const size_t end = index + word.size();
        if ((index == 0 || !IsLetter(text[index - 1])) && (end == text.size() || !IsLetter(text[end]))) return true;
    }
    return false;
}

}  // namespace

bool IsOfficialName(std::string_view name) {
    constexpr std::u32string_view reservedNames[] = {U"系统", U"公告"};
    constexpr std::u32string_view reservedWords[] = {U"系统提示", U"系统消息", U"系统公告", U"管理员",
                                                     U"游戏大师", U"官方",     U"客服"};
    std::u32string normalizedName = Text::Characters(name);
    std::ranges::transform(normalizedName, normalizedName.begin(), NormalizeCharacter);
    if (ContainsWord(normalizedName, U"gm")) return true;
    // This has to follow the search for "gm", which needs the blanks as word limits: "a gm" would
    // turn into "agm" and be missed.
    std::erase(normalizedName, U' ');
    // Reserved names must match the whole name, so "公告栏" passes, while reserved words match
    // anywhere in it.
    return std::ranges::count(reservedNames, normalizedName) > 0 ||
           std::ranges::any_of(reservedWords, [&](std::u32string_view part) {
               return normalizedName.find(part) != normalizedName.npos;
           });
}
