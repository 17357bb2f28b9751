#pragma once
#include <optional>
#include <string>
#include <string_view>

// The player's choices, kept from run to run. What was never set is absent, which differs from empty or 0.
namespace Preferences {

std::optional<std::string> Text(std::string_view key);  // a number reads as its text
std::optional<int> Int(std::string_view key);           // absent when it is no whole number
bool Has(std::string_view key);

void Set(std::string_view key, std::string_view text);
void Set(std::string_view key, int number);
void Delete(std::string_view key);

}  // namespace Preferences
