#include "platform/services/Settings.h"

#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/services/Files.h"
#include "platform/services/TextStore.h"

namespace {

TextMap forThisRun;

const std::string* Find(std::string_view key) {
    static std::string folder;
    static TextMap deployed;
    if (folder != Files::AssetsFolder()) {
        folder = Files::AssetsFolder();
        auto texts = ParseTexts(Files::ReadAsset("settings.json").Text());
        if (!texts) Log::Error("settings.json is missing or damaged");
        deployed = std::move(texts).value_or(TextMap());
    }
    const std::string* text = forThisRun.Find(key);
    return text ? text : deployed.Find(key);
}

}  // namespace

std::string Settings::Text(std::string_view key, std::string_view otherwise) {
    const std::string* text = Find(key);
    return text ? *text : std::string(otherwise);
}

int Settings::Int(std::string_view key, int otherwise) {
    const std::string* text = Find(key);
    return text ? ParseInt(*text).value_or(otherwise) : otherwise;
}

float Settings::Float(std::string_view key, float otherwise) {
    const std::string* text = Find(key);
    return text ? ParseFloat(*text).value_or(otherwise) : otherwise;
}

bool Settings::Switch(std::string_view key, bool otherwise) {
    const std::string* text = Find(key);
    return text ? *text == "true" || *text == "1" : otherwise;
}

void Settings::Set(std::string_view key, std::string_view value) {
    forThisRun.Set(std::string(key), std::string(value));
}

void Settings::Reset() {
    forThisRun.Clear();
}

bool Settings::SetFromArgument(std::string_view argument) {
    const size_t equals = argument.find('=');
    if (!argument.starts_with("--") || equals == std::string_view::npos) return false;
    Set(argument.substr(2, equals - 2), argument.substr(equals + 1));
    return true;
}
