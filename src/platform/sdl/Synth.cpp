#include "platform/sdl/Synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <optional>
#include <utility>

#include "platform/base/Numbers.h"
#include "platform/sdl/Tunes.h"
#include "platform/services/SoundKind.h"

namespace {

constexpr float Turn = 2 * Pi;

// A separate noise generator, so that sounds are the same in every run and don't change the game's random numbers.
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

// Adds instruments to a buffer at a given time. For music with a fixed length, sounds that exceed the end continue at
// the beginning.
class Score {
public:
    explicit Score(float musicSeconds = 0) : m_values(Count(musicSeconds)), m_isLoop(musicSeconds > 0) {}

    template <class Wave>
    void Add(float start, float seconds, Wave wave) {
        const size_t first = Count(start), count = Count(seconds);
        if (!m_isLoop) m_values.resize(std::max(m_values.size(), first + count));
        for (size_t i = 0, place = first; i < count; ++i, ++place) {
            if (place >= m_values.size()) place -= m_values.size();
            const float edge = std::min({1.0f, i * 0.03f, (count - i) * 0.001f});  // fades in and out, to avoid clicks
            m_values[place] += edge * wave(static_cast<float>(i) / Synth::Rate);
        }
    }

    // A plucked string such as a zither's: a delay line with damping.
    void Pluck(float start, float pitch, float volume, float seconds = 2.2f) {
        const float period = Synth::Rate / pitch;
        std::vector<float> string(static_cast<size_t>(period - 0.6f));
        for (size_t i = 0; i < string.size(); ++i) string[i] = i * 5 < string.size() ? 0.8f : -0.2f;
        // An all-pass filter for the fractional part of the period: otherwise high notes would be out of tune.
        const float rest = period - 0.5f - static_cast<float>(string.size()), share = (1 - rest) / (1 + rest);
        const float kept = std::exp(-2.2f * period / Synth::Rate / seconds);
        size_t at = 0;
        float last = 0, lastMean = 0, turned = 0;
        Add(start, seconds, [&](float t) {
            const float value = string[at], mean = kept * 0.5f * (value + last);
            turned = share * (mean - turned) + lastMean;
            last = value;
            lastMean = mean;
            string[at] = turned;
            if (++at == string.size()) at = 0;
            return value * volume * std::min(1.0f, (seconds - t) * 4);
        });
    }

    // A bamboo flute, with breath noise at the start and vibrato on long notes.
    void Blow(float start, float pitch, float volume, float seconds) {
        Noise noise(91);
        float phase = 0, breath = 0;
        Add(start, seconds, [&](float t) {
            const float held = std::clamp((t - 0.25f) * 2, 0.0f, 1.0f);
            const float tremble = held * std::sin(Turn * 5.2f * t);
            phase += pitch * (1 + 0.004f * tremble) / Synth::Rate;
            phase -= std::floor(phase);
            breath += 0.25f * (noise.Value() - breath);
            const float tone =
                std::sin(Turn * phase) + 0.3f * std::sin(2 * Turn * phase) + 0.12f * std::sin(3 * Turn * phase);
            const float swell = std::min({1.0f, t * 14, (seconds - t) * 9});
            return volume * swell * (tone * (1 + 0.1f * tremble) + breath * (0.1f + 0.5f * std::exp(-t * 25)));
        });
    }

    // Metal: inharmonic partials that fade out.
    void Ring(float start, float pitch, float volume, float seconds) {
        constexpr std::array Parts = {1.0f, 1.48f, 2.09f, 2.76f, 3.91f, 5.43f};
        Add(start, seconds, [&](float t) {
            float value = 0;
            for (size_t i = 0; i < Parts.size(); ++i)
                value += std::sin(Turn * pitch * Parts[i] * t) * std::exp(-t * (5 + 3 * i) / seconds) / (i + 1.5f);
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

    // Normalises the loudness as perceived on a phone's speaker, which has no bass, in decibels: for a sound its
    // loudest moment, for music the average.
    std::vector<float> Take(float loudness) {
        constexpr size_t Moment = Synth::Rate / 10;
        constexpr float Lows = Turn * 400 / Synth::Rate;
        std::vector<float> power(m_values.size() / Moment + 4);
        float low = 0, lower = 0;
        for (size_t i = 0; i < m_values.size(); ++i) {
            low += Lows * (m_values[i] - low);
            lower += Lows * (m_values[i] - low - lower);
            const float heard = m_values[i] - low - lower;
            power[i / Moment] += heard * heard;
        }
        float most = 0, sum = 0;
        for (size_t i = 0; i + 4 <= power.size(); ++i) {
            most = std::max(most, (power[i] + power[i + 1] + power[i + 2] + power[i + 3]) / (4 * Moment));
            sum += power[i];
        }
        const float level = m_isLoop ? sum / static_cast<float>(m_values.size()) : most;
        const float strength = std::pow(10.0f, loudness / 20) / std::sqrt(level + 1e-12f);
        for (float& value : m_values) value *= strength;
        while (!m_isLoop && !m_values.empty() && std::abs(m_values.back()) < 0.0005f) m_values.pop_back();
        return std::move(m_values);
    }

private:
    static size_t Count(float seconds) { return static_cast<size_t>(seconds * Synth::Rate); }

    std::vector<float> m_values;
    bool m_isLoop;
};

constexpr std::array Scale = {0, 2, 4, 7, 9};  // the pentatonic scale in semitones

// Converts a step of the scale to semitones above the lowest D; negative steps are allowed.
int Height(int step) {
    const int octave = step >= 0 ? step / 5 : -((4 - step) / 5);
    return 12 * octave + Scale[step - octave * 5];
}
float Tone(int step) {
    return 146.83f * std::exp2(Height(step) / 12.0f);
}

// Whether two notes are dissonant: one or two semitones apart in any octave.
bool Rub(int step, int other) {
    const int apart = std::abs(Height(step) - Height(other)) % 12;
    return apart == 1 || apart == 2 || apart >= 10;
}

int StepOf(char number) {
    return static_cast<int>(std::string_view("12356").find(number));
}

struct Note {
    int step;
    int start, length;  // in beats
};

std::vector<Note> Read(std::string_view line) {
    std::vector<Note> notes;
    int beats = 0;
    bool rests = true;
    for (const char sign : line) {
        if (sign == ' ' || sign == '\n') continue;
        if (sign == '\'' || sign == ',') {
            notes.back().step += sign == ',' ? -5 : 5;
            continue;
        }
        if (sign == '.') rests = true;
        if (sign == '-' && !rests) ++notes.back().length;
        if (sign != '-' && sign != '.') {
            notes.push_back({5 + StepOf(sign), beats, 1});
            rests = false;
        }
        ++beats;
    }
    return notes;
}

// Plays the sections of a piece one after the other.
class Band {
public:
    explicit Band(const Tunes::Piece& piece) : m_piece(piece), m_score(piece.sections.size() * Beats * piece.beat) {
        for (const Tunes::Section& section : piece.sections) {
            m_strength = section.strength;
            m_sounding = {};
            for (const Note& note : Read(section.zither)) Play(note, false);
            for (const Note& note : Read(section.flute)) Play(note, true);
            int bar = 0;
            for (const char ground : section.ground)
                if (ground != ' ') Accompany(bar++, ground);
            m_start += Beats * piece.beat;
        }
    }

    std::vector<float> Take() { return m_score.Take(m_piece.hasDrums ? -28 : -26); }

private:
    static constexpr int Bar = 8, Phrase = 4 * Bar, Beats = 2 * Phrase;  // lengths in beats

    float At(int beat) const { return m_start + beat * m_piece.beat; }

    // Dynamics: each phrase swells and fades, the first beat of a bar is stressed, and each note varies slightly.
    float Strength(int beat) {
        const float breath = std::sin(Turn / 2 * (beat % Phrase + 1) / Phrase);
        return m_strength * (0.7f + 0.3f * breath) * (beat % Bar ? 0.85f : 1) * (1 + 0.06f * m_chance.Value());
    }

    void Play(const Note& note, bool isFlute) {
        const float start = At(note.start) + 0.006f * (1 + m_chance.Value()), strength = Strength(note.start);
        if (isFlute) {
            m_score.Blow(start, Tone(note.step), 0.3f * strength, note.length * m_piece.beat + 0.05f);
        } else {
            m_score.Pluck(start, Tone(note.step), strength, m_barLength);
        }
        for (int i = 0; i < note.length; ++i) m_sounding[note.start + i].push_back(note.step);
    }

    // Plays the bar's bass note with fifth and octave, and more notes while the melody pauses. Notes that would be
    // dissonant with the melody are moved to the next step of the scale.
    void Accompany(int bar, char ground) {
        const int low = StepOf(ground) - (ground >= '5' ? 5 : 0);
        for (const auto& [beat, above] : {std::pair{0, 0}, {2, 3}, {4, 5}, {6, 3}}) {
            const int place = bar * Bar + beat;
            if (beat % 4 && m_sounding[place] != m_sounding[place - 1]) continue;
            const auto rubs = [&](int step) {
                return std::ranges::any_of(m_sounding[place], [&](int other) { return Rub(step, other); });
            };
            int step = low + above;
            while (beat && rubs(step)) ++step;
            m_score.Pluck(At(place), Tone(step), (beat ? 0.4f : 0.7f) * Strength(place),
                          (beat ? 1 : 1.5f) * m_barLength);
        }
        if (!m_piece.hasDrums) return;
        const bool endsPhrase = bar % 4 == 3;
        for (const int beat : {0, 3}) m_score.Drum(At(bar * Bar + beat), 74, beat ? 0.6f : 0.9f);
        for (const int beat : {4, 6, 7})
            if (beat == 4 || endsPhrase) m_score.Drum(At(bar * Bar + beat), 190, 0.6f, 0.2f);
    }

    const Tunes::Piece& m_piece;
    Score m_score;
    Noise m_chance{7};
    const float m_barLength = Bar * m_piece.beat;
    float m_start = 0, m_strength = 1;               // start time and volume of the music's current section
    std::array<std::vector<int>, Beats> m_sounding;  // notes of the melody in each beat
};

}  // namespace

std::vector<float> Synth::Sound(std::string_view name) {
    // Loudness in decibels. Ultimates and deaths are slightly louder than normal hits.
    constexpr float Blow = -27, Skill = -26, Command = -24, Result = -23;
    const std::optional<SoundKind> kind = SoundKindOf(name);
    if (!kind) return {};
    Score score;
    switch (*kind) {
        case SoundKind::BGM: return Music(name);
        case SoundKind::Button: score.Drum(0, 820, 0.8f, 0.09f); return score.Take(-27);
        case SoundKind::Special:  // a large gong, for special skills
            score.Drum(0, 70, 0.4f, 0.9f);
            score.Ring(0.02f, 190, 0.5f, 1.9f);
            score.Ring(0.02f, 520, 0.8f, 1.5f);
            return score.Take(Command);
        case SoundKind::Dead: {  // a fighter in armour falls to the ground
            score.Drum(0, 95, 0.4f, 0.5f);
            score.Drum(0.2f, 62, 0.4f, 0.5f);
            float phase = 0;
            score.Add(0, 0.5f, [&](float t) {
                phase += (620 - 640 * t) / Rate;
                return 0.5f * (std::sin(Turn * phase) + 0.5f * std::sin(2 * Turn * phase)) * std::exp(-t * 5) *
                       std::min(1.0f, t * 60);
            });
            score.Ring(0.2f, 410, 0.5f, 0.5f);
            return score.Take(Command);
        }
        case SoundKind::Win:
            for (int i = 0; i < 6; ++i) score.Pluck(0.13f * i, Tone(5 + i), 0.7f);
            score.Ring(0.78f, 330, 0.4f, 1.2f);
            return score.Take(Result);
        case SoundKind::Lose:
            for (int i = 0; i < 4; ++i) score.Pluck(0.3f * i, Tone(10 - 2 * i), 0.7f);
            score.Drum(1.1f, 60, 0.3f, 0.8f);
            return score.Take(Result);
        case SoundKind::Bow:
            score.Pluck(0, 180, 0.8f, 0.3f);
            score.Whoosh(0.04f, 1.2f, 0.35f);
            break;
        case SoundKind::Staff:
            score.Whoosh(0, 1, 0.2f);
            score.Drum(0.14f, 240, 0.9f, 0.16f);
            break;
        case SoundKind::Fire: {  // a flame that flares up and crackles
            score.Whoosh(0, 1.6f, 0.65f);
            Noise noise(11);
            for (int i = 0; i < 9; ++i) score.Drum(0.12f + 0.055f * i, 300 + 60 * noise.Below(8), 0.3f, 0.04f);
            return score.Take(Skill);
        }
        case SoundKind::Thunder: {  // a crack, followed by a rumble
            Noise noise(23);
            float low = 0;
            score.Add(0, 1.9f, [&](float t) {
                const float sharp = noise.Value();
                low += 0.035f * (sharp - low);
                return sharp * std::exp(-t * 26) +
                       low * 5 * std::exp(-t * 2.4f) * (0.7f + 0.3f * std::sin(Turn * 5 * t));
            });
            return score.Take(Skill);
        }
        case SoundKind::Frost:  // growing ice
            for (int i = 0; i < 5; ++i) score.Ring(0.07f * i, 1900 + 330 * i, 0.35f, 0.5f);
            score.Whoosh(0, 0.4f, 0.5f);
            return score.Take(Skill);
        case SoundKind::Heal:
            for (int i = 0; i < 4; ++i) score.Pluck(0.09f * i, Tone(8 + 2 * i), 0.5f, 0.8f);
            return score.Take(Skill);
        case SoundKind::Beast: {
            Noise noise(5);
            score.Add(0, 0.65f, [&](float t) {
                const float growl = std::fmod(t * (85 - 40 * t), 1.0f) * 2 - 1;
                return (growl * 0.7f + noise.Value() * 0.25f) * std::sin(Turn / 2 * t / 0.65f) *
                       (0.7f + 0.3f * std::sin(Turn * 27 * t));
            });
            break;
        }
        case SoundKind::Horse: {  // a horse: neighing, a snort, and hooves
            Noise noise(31);
            float phase = 0, breath = 0;
            score.Add(0, 1.0f, [&](float t) {
                const float tremble = std::sin(Turn * 11 * t) * std::min(1.0f, t * 3);
                const float pitch = (t < 0.15f ? 520 + 2600 * t : 910 - 560 * (t - 0.15f)) * (1 + 0.06f * tremble);
                phase += pitch / Rate;
                phase -= std::floor(phase);
                float voice = 0;  // overtones, stressed at the formants of a horse's voice
                for (int i = 1; i <= 6; ++i) {
                    const float nasal = (pitch * i - 1300) / 500, high = (pitch * i - 2900) / 700;
                    voice += std::sin(Turn * phase * i) *
                             (0.12f / i + std::exp(-nasal * nasal) + 0.5f * std::exp(-high * high));
                }
                breath += 0.5f * (noise.Value() - breath);
                return (voice + 0.5f * breath) * (0.65f + 0.35f * tremble) * std::min({1.0f, t * 16, (1 - t) * 2.5f});
            });
            score.Add(0.95f, 0.3f, [&](float t) {
                breath += 0.3f * (noise.Value() - breath);
                return 2.5f * breath * (0.6f + 0.4f * std::sin(Turn * 24 * t)) * std::sin(Turn / 2 * t / 0.3f);
            });
            for (int i = 0; i < 4; ++i) score.Drum(0.95f + 0.13f * i, i % 2 ? 420 : 520, 0.5f, 0.08f);
            return score.Take(Skill);
        }
        case SoundKind::Sword:
        case SoundKind::Blade:
        case SoundKind::Spear:
            score.Whoosh(0, 1.2f, 0.22f);
            score.Ring(0.15f, kind == SoundKind::Spear ? 1500 : kind == SoundKind::Blade ? 880 : 1180, 0.5f, 0.5f);
            break;
    }
    return score.Take(Blow);
}

std::vector<float> Synth::Music(std::string_view name) {
    const auto found = std::ranges::find(Tunes::Pieces, name, &Tunes::Piece::name);
    return Band(found == std::end(Tunes::Pieces) ? Tunes::Pieces[0] : *found).Take();
}
