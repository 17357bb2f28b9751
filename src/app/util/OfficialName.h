#pragma once
#include <string_view>

// True for a name that could be mistaken for the game's operators, such as "系统提示" or "GM", in any spelling. Players
// and gangs can't take such a name. These words aren't in the table of forbidden words because that also filters the
// chat, where they are allowed.
bool IsOfficialName(std::string_view name);
