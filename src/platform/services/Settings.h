#pragma once
#include <string>
#include <string_view>

// What differs from one deployment to the next: addresses, keys, client identifiers, switches. They stand in
// assets/settings.json; a start argument or a test can set one for this run.
namespace Settings {

std::string Text(std::string_view key, std::string_view otherwise = "");
int Int(std::string_view key, int otherwise = 0);
float Float(std::string_view key, float otherwise = 0);
bool Switch(std::string_view key, bool otherwise = false);

void Set(std::string_view key, std::string_view value);
// Takes "--key=value"; false when the argument is none of these.
bool SetFromArgument(std::string_view argument);

}  // namespace Settings
