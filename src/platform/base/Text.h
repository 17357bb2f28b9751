#pragma once
#include <string>
#include <string_view>
#include <vector>

// Texts are UTF-8; positions and lengths count characters. Broken bytes count as one character each.
namespace Text {

int Length(std::string_view text);
std::string Substring(std::string_view text, int start, int count = -1);  // what lies outside the text is left out
std::u32string Characters(std::string_view text);
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);
void Append(std::string& text, char32_t character);

std::vector<std::string> Split(std::string_view text, std::string_view separator);  // empty parts are kept
std::string Replace(std::string_view text, std::string_view what, std::string_view by);
std::string_view Trim(std::string_view text);         // without blanks and line ends around it
bool IsBlank(std::string_view text);                  // nothing can be read there, also with the wide blank
std::string_view WithoutMark(std::string_view text);  // without a byte-order mark before it

// As the action protocol escapes: blank as "+", other special or non-ASCII bytes as "%" and two lower-case digits.
std::string UrlEscape(std::string_view text);

}  // namespace Text
