#include "platform/sdl/Synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

namespace {

constexpr float Turn = 6.2831853f;

// Noise of its own, so that the game's chance isn't touched and every run sounds alike.
class Noise {
public:
    explicit Noise(uint32_t seed) : m_state(seed * 2654435761u + 1) {}
    uint32_t Next() {
        m_state ^= m_state << 13;
        m_state ^= m_state >> 17;
        m_state ^= m_state << 5;
        return m_state;
    }
    float Value() { return static_cast<float>(Next() >> 8) / (1 << 23) - 1; }
    int Below(int count) { return static_cast<int>(Next() >> 8) % count; }

private:
    uint32_t m_state;
};

// Adds to a piece of sound, from a moment on. In music what leaves the end comes in again at the start.
class Score {
public:
    Score(float seconds, bool isLoop) : m_values(static_cast<size_t>(seconds * Synth::Rate)), m_isLoop(isLoop) {}

    template <class Wave>
    void Add(float start, float seconds, Wave wave) {
        const size_t first = static_cast<size_t>(start * Synth::Rate);
        const size_t count = static_cast<size_t>(seconds * Synth::Rate);
        for (size_t i = 0; i < count; ++i) {
            const size_t place = first + i;
            if (place >= m_values.size() && !m_isLoop) return;
            m_values[place % m_values.size()] += wave(static_cast<float>(i) / Synth::Rate);
        }
    }

    // A plucked string, as of a zither: noise that runs around a short way and loses its edge.
    void Pluck(float start, float pitch, float volume, float seconds = 2.2f) {
        Noise noise(static_cast<uint32_t>(pitch * 10));
        std::vector<float> string(static_cast<size_t>(Synth::Rate / pitch));
        for (float& value : string) value = noise.Value();
        for (size_t i = 1; i < string.size(); ++i) string[i] = 0.5f * (string[i] + string[i - 1]);
        size_t at = 0;
        Add(start, seconds, [&](float t) {
            const size_t next = (at + 1) % string.size();
            const float value = string[at];
            string[at] = 0.4985f * (value + string[next]);
            at = next;
            return value * volume * std::min(1.0f, (seconds - t) * 4);
        });
    }

    // Metal: tones that don't fit together, dying away.
    void Ring(float start, float pitch, float volume, float seconds) {
        constexpr std::array Parts = {1.0f, 1.48f, 2.09f, 2.76f, 3.91f, 5.43f};
        Add(start, seconds, [&](float t) {
            float value = 0;
            for (size_t i = 0; i < Parts.size(); ++i)
                value += std::sin(Turn * pitch * Parts[i] * t) * std::exp(-t * (4 + 3 * i) / seconds) / (i + 1.5f);
            return value * volume;
        });
    }

    void Drum(float start, float pitch, float volume, float seconds = 0.35f) {
        Add(start, seconds, [&](float t) {
            return volume * std::sin(Turn * pitch * (t + 0.03f * (1 - std::exp(-t * 30)))) * std::exp(-t * 6 / seconds);
        });
    }

    void Whoosh(float start, float volume, float seconds) {
        Noise noise(77);
        float smooth = 0;
        Add(start, seconds, [&](float t) {
            const float swell = std::sin(Turn / 2 * t / seconds);
            smooth += (0.08f + 0.3f * swell) * (noise.Value() - smooth);
            return smooth * swell * swell * volume;
        });
    }

    std::vector<float> Take(float volume) {
        float loudest = 0.001f;
        for (float value : m_values) loudest = std::max(loudest, std::abs(value));
        for (float& value : m_values) value *= volume / loudest;
        return std::move(m_values);
    }

private:
    std::vector<float> m_values;
    bool m_isLoop;
};

// The five tones of the scale, from a low D on.
float Tone(int step) {
    constexpr std::array Scale = {0, 2, 4, 7, 9};
    const int octave = step >= 0 ? step / 5 : -((4 - step) / 5);
    return 146.83f * std::exp2(octave + Scale[step - octave * 5] / 12.0f);
}

}  // namespace

std::vector<float> Synth::Sound(std::string_view kind) {
    const bool isLong = kind == "special" || kind == "win" || kind == "lose" || kind == "thunder";
    Score score(isLong ? 2.0f : kind == "horse" || kind == "frost" || kind == "heal" ? 1.1f : 0.7f, false);
    if (kind == "button") {
        score.Drum(0, 820, 0.8f, 0.09f);
        return score.Take(0.35f);
    } else if (kind == "special") {
        score.Drum(0, 70, 1, 0.9f);
        score.Ring(0.02f, 190, 0.9f, 1.9f);
    } else if (kind == "dead") {
        score.Drum(0, 95, 1, 0.5f);
        score.Drum(0.16f, 62, 1, 0.5f);
    } else if (kind == "win") {
        for (int i = 0; i < 6; ++i) score.Pluck(0.13f * i, Tone(5 + i), 0.7f);
        score.Ring(0.78f, 330, 0.4f, 1.2f);
    } else if (kind == "lose") {
        for (int i = 0; i < 4; ++i) score.Pluck(0.3f * i, Tone(5 - 2 * i), 0.7f);
        score.Drum(1.1f, 60, 0.6f, 0.8f);
    } else if (kind == "bow") {
        score.Pluck(0, 180, 0.8f, 0.3f);
        score.Whoosh(0.04f, 1.2f, 0.35f);
    } else if (kind == "staff") {
        score.Whoosh(0, 1, 0.2f);
        score.Drum(0.14f, 240, 0.9f, 0.16f);
    } else if (kind == "fire") {  // a gust that flares up, and crackles
        score.Whoosh(0, 1.6f, 0.65f);
        Noise noise(11);
        for (int i = 0; i < 9; ++i) score.Drum(0.12f + 0.055f * i, 300 + 60 * noise.Below(8), 0.3f, 0.04f);
    } else if (kind == "thunder") {  // a crack, and what rolls away from it
        Noise noise(23);
        float low = 0;
        score.Add(0, 1.9f, [&](float t) {
            const float sharp = noise.Value();
            low += 0.035f * (sharp - low);
            return sharp * std::exp(-t * 26) + low * 5 * std::exp(-t * 2.4f) * (0.7f + 0.3f * std::sin(Turn * 5 * t));
        });
    } else if (kind == "frost") {  // ice that grows
        for (int i = 0; i < 5; ++i) score.Ring(0.07f * i, 1900 + 330 * i, 0.35f, 0.5f);
        score.Whoosh(0, 0.4f, 0.5f);
    } else if (kind == "heal") {
        for (int i = 0; i < 4; ++i) score.Pluck(0.09f * i, Tone(8 + 2 * i), 0.5f, 0.8f);
    } else if (kind == "beast") {
        Noise noise(5);
        score.Add(0, 0.65f, [&](float t) {
            const float growl = std::fmod(t * (85 - 40 * t), 1.0f) * 2 - 1;
            return (growl * 0.7f + noise.Value() * 0.25f) * std::sin(Turn / 2 * t / 0.65f) *
                   (0.7f + 0.3f * std::sin(Turn * 27 * t));
        });
    } else if (kind == "horse") {
        for (int i = 0; i < 4; ++i) score.Drum(0.55f + 0.12f * i, i % 2 ? 420 : 520, 0.5f, 0.08f);
        float phase = 0;
        score.Add(0, 0.6f, [&](float t) {
            phase += (950 - 550 * t + 70 * std::sin(Turn * 13 * t)) / Rate;
            return 0.4f * (std::fmod(phase, 1.0f) * 2 - 1) * std::sin(Turn / 2 * t / 0.6f);
        });
    } else {  // blades: sword, blade, spear
        score.Whoosh(0, 1.2f, 0.22f);
        score.Ring(0.15f, kind == "spear" ? 1500 : kind == "blade" ? 880 : 1180, 0.5f, 0.5f);
    }
    return score.Take(0.5f);
}

std::vector<float> Synth::Music(std::string_view name) {
    const auto contains = [&](std::string_view word) { return name.find(word) != std::string_view::npos; };
    const bool battle = contains("attle");
    const float beat = battle ? 0.3f : contains("login") ? 0.62f : 0.5f;
    constexpr int Beats = 64;

    uint32_t seed = 7;
    for (char c : name) seed = seed * 31 + static_cast<unsigned char>(c);
    Noise chance(seed);
    Score score(Beats * beat, true);
    // Four phrases of sixteen beats: the third answers freely, the others share their beginning. A tune walks in small
    // steps and comes home at the end of each phrase.
    std::array<int, 8> theme{};
    int step = 7;
    for (int& tone : theme) tone = step = std::clamp(step + chance.Below(5) - 2, 4, 12);
    for (int beats = 0; beats < Beats; ++beats) {
        const int inPhrase = beats % 16, phrase = beats / 16;
        const float start = beats * beat;
        if (inPhrase < 8 && phrase != 2)
            step = theme[inPhrase];
        else
            step = std::clamp(step + chance.Below(5) - 2, 3, 13);
        if (inPhrase == 14) step = phrase % 2 ? 5 : 8;
        const bool rests = inPhrase == 15 || (inPhrase % 2 && chance.Below(battle ? 4 : 2) == 0);
        if (!rests) score.Pluck(start, Tone(step), inPhrase % 4 ? 0.5f : 0.65f, battle ? 1.2f : 2.6f);
        if (!rests && chance.Below(6) == 0) score.Pluck(start + beat / 2, Tone(step + 1), 0.35f);
        if (beats % 8 == 0) score.Pluck(start, Tone(phrase % 2 ? -2 : -5), 0.7f, 4);
        if (beats % 8 == 4) score.Pluck(start, Tone(0), 0.45f, 3);
        if (battle && (beats % 4 == 0 || beats % 8 == 3)) score.Drum(start, 74, 0.8f);
        if (battle && beats % 4 == 2) score.Drum(start, 128, 0.4f, 0.2f);
    }
    return score.Take(0.4f);
}
