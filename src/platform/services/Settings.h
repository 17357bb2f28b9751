#pragma once
#include <string>
#include <string_view>

// Settings of a deployment: addresses, keys, client ids, switches. They are read from assets/settings.json;
// command-line arguments and tests can override them for one run.
namespace Settings {

std::string Text(std::string_view key, std::string_view defaultValue = "");
int Int(std::string_view key, int defaultValue = 0);
float Float(std::string_view key, float defaultValue = 0);
bool Bool(std::string_view key);  // false if unset

void Set(std::string_view key, std::string_view value);
// Parses "--key=value"; returns false if the argument has another form.
bool SetFromArgument(std::string_view argument);
void Reset();  // removes the overrides

}  // namespace Settings
