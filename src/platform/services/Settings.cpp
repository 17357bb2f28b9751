/*
 * Looks up settings in two maps: the overrides of this run first, then the texts of settings.json,
 * which Find reads on first use. The number getters parse the text at each call and return the
 * default if it is missing or isn't a number.
 */
#include "platform/services/Settings.h"

#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/services/Files.h"
#include "platform/services/TextStore.h"

namespace {

TextMap overrides;

const std::string* Find(std::string_view key) {
    static std::string folder;
    static TextMap installedSettings;
    if (folder != Files::AssetsFolder()) {
        // Stored before reading, so that a damaged file is logged once per folder and not at each
        // lookup.
        folder = Files::AssetsFolder();
        auto texts = ParseTexts(Files::ReadAsset("settings.json").Text());
        if (!texts) Log::Error("settings.json is missing or damaged");
        installedSettings = std::move(texts).value_or(TextMap());
    }
    const std::string* text = overrides.Find(key);
    return text ? text : installedSettings.Find(key);
}

}  // namespace

std::string Settings::Text(std::string_view key, std::string_view defaultValue) {
    const std::string* text = Find(key);
    return text ? *text : std::string(defaultValue);
}

int Settings::Int(std::string_view key, int defaultValue) {
    const std::string* text = Find(key);
    return text ? ParseInt(*text).value_or(defaultValue) : defaultValue;
}

float Settings::Float(std::string_view key, float defaultValue) {
    const std::string* text = Find(key);
    return text ? ParseFloat(*text).value_or(defaultValue) : defaultValue;
}

bool Settings::Bool(std::string_view key) {
    const std::string* text = Find(key);
    return text && (*text == "true" || *text == "1");
}

void Settings::Set(std::string_view key, std::string_view value) {
    overrides.Set(std::string(key), std::string(value));
}

void Settings::Reset() {
    overrides.Clear();
}

bool Settings::SetFromArgument(std::string_view argument) {
    const size_t equals = argument.find('=');
    if (!argument.starts_with("--") || equals == std::string_view::npos) return false;
    // In "--port=80" the '=' is at 6, so the key is the 4 characters from 2 and the value is "80".
    // Later '=' characters belong to the value.
    Set(argument.substr(2, equals - 2), argument.substr(equals + 1));
    return true;
}
