#pragma once
#include <string>
#include <string_view>
#include <vector>

// Functions for UTF-8 texts; positions and lengths are in characters. Each invalid byte counts as one character.
namespace Text {

int Length(std::string_view text);
std::string Substring(std::string_view text, int start, int count = -1);  // positions outside the text are ignored
std::u32string Characters(std::string_view text);
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);
void Append(std::string& text, char32_t character);
bool IsClosingPunctuation(char32_t character);  // it can't begin a line or column

std::vector<std::string> Split(std::string_view text, std::string_view separator);  // keeps empty parts
std::string Replace(std::string_view text, std::string_view oldText, std::string_view newText);
std::string_view Trim(std::string_view text);                  // removes surrounding blanks and line breaks
bool IsBlank(std::string_view text);                           // also true for full-width blanks
std::string_view WithoutByteOrderMark(std::string_view text);  // removes a byte-order mark at the beginning

// The escaping of the action protocol: a blank becomes "+", other special or non-ASCII bytes "%" and two lower-case hex
// digits.
std::string UrlEscape(std::string_view text);

}  // namespace Text
