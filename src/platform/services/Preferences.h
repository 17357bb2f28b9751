#pragma once
#include <optional>
#include <string>
#include <string_view>

// Settings of the player that are kept between runs. A missing value is nullopt, unlike an empty text or 0.
namespace Preferences {

std::optional<std::string> Text(std::string_view key);  // numbers are returned as text
std::optional<int> Int(std::string_view key);           // nullopt if the value isn't an integer
bool Has(std::string_view key);

void Set(std::string_view key, std::string_view text);
void Set(std::string_view key, int number);
void Delete(std::string_view key);

}  // namespace Preferences
