#pragma once

#include <algorithm>
#include <cctype>
#include <optional>
#include <string_view>

// The kinds of sounds. The name of a sound selects its kind by containing this word in any letter case: "skillFire"
// sounds like fire. If it contains several, the first one in this list counts.
// clang-format off
#define SOUND_KINDS(KIND) \
    KIND(BGM)  /* music */ \
    KIND(Special) KIND(Dead) \
    KIND(Sword) KIND(Blade) KIND(Spear) KIND(Staff) KIND(Bow)  /* weapons */ \
    KIND(Fire) KIND(Thunder) KIND(Frost) KIND(Heal) KIND(Earth) KIND(Wind) KIND(Dark)  /* effects of skills */ \
    KIND(Beast) KIND(Horse) KIND(Win) KIND(Lose) KIND(Button)
// clang-format on

enum class SoundKind {
#define MEMBER(name) name,
    SOUND_KINDS(MEMBER)
#undef MEMBER
};

// Null if there is no sound with this name.
inline std::optional<SoundKind> SoundKindOf(std::string_view name) {
    const auto contains = [name](std::string_view word) {
        const auto lower = [](unsigned char c) { return std::tolower(c); };
        return !std::ranges::search(name, word, {}, lower, lower).empty();
    };
#define FIND(kind) \
    if (contains(#kind)) return SoundKind::kind;
    SOUND_KINDS(FIND)
#undef FIND
    return {};
}
