#pragma once
#include <string_view>

// True for a name that reads as if the game's operators spoke, such as "系统提示" or "GM", however it is written.
// Players and gangs may not have it; the table of forbidden words also guards the chat, where these words are needed.
bool IsOfficialName(std::string_view name);
