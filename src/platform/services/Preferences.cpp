/*
 * Stores every preference as text in one TextStore: integers are written as digits and parsed
 * again on reading, and texts are copied out of the store.
 */
#include "platform/services/Preferences.h"

#include "platform/base/Numbers.h"
#include "platform/services/TextStore.h"

namespace {

TextStore store("preferences.json");

}  // namespace

std::optional<std::string> Preferences::Text(std::string_view key) {
    const std::string* text = store.Find(key);
    return text ? std::optional(*text) : std::nullopt;
}

// With a stored "abc", Has returns true and Text returns it, but Int returns nullopt.
std::optional<int> Preferences::Int(std::string_view key) {
    const std::string* text = store.Find(key);
    return text ? ParseInt(*text) : std::nullopt;
}

bool Preferences::Has(std::string_view key) {
    return store.Find(key);
}
void Preferences::Set(std::string_view key, std::string_view text) {
    store.Set(key, text);
}
void Preferences::Set(std::string_view key, int number) {
    store.Set(key, std::to_string(number));
}
void Preferences::Delete(std::string_view key) {
    store.Delete(key);
}
