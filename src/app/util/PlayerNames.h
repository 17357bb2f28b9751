#pragma once
#include <string>
#include <string_view>

// Rules for the names of lords and gangs, in addition to the table of forbidden words. That also filters the chat,
// where "官方" or a face of foreign letters is allowed.
namespace PlayerNames {

constexpr const char* InvalidCharactersMessage = "名字只能用汉字、字母、数字和常用标点";

// False if the name has anything but Chinese characters, Latin letters, digits and common punctuation: other scripts
// have letters that look exactly like these.
bool HasOnlyAllowedCharacters(std::string_view name);

// True for a name that could be mistaken for the game's operators, such as "系统提示" or "G.M.", or that insults or
// advertises.
bool IsForbidden(std::string_view name);

// The name for a place in a single line: at most 12 characters, the last one an ellipsis if the name is longer.
std::string Shorten(const std::string& name);

}  // namespace PlayerNames
