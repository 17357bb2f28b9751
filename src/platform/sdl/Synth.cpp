/*
 * Synthesises each sound effect and piece of music as float samples, without any recordings. Sound
 * maps a name to a kind and mixes a few instruments into a Score at chosen times, while Music has
 * a MusicRenderer turn notation into notes, accompaniment and drums on a Score of fixed length.
 * The instruments all go through Score::Add, which calls a wave function sample by sample and sums
 * the result into the buffer. TakeNormalized comes last: it sets the loudness and moves the buffer
 * out, so a Score is finished after it. Noise generators have fixed seeds, so the same name gives
 * the same samples.
 */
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

constexpr float TwoPi = 2 * Pi;

// A separate noise generator, so that sounds are the same in every run and don't change the game's random numbers.
class Noise {
public:
    // The state must not be 0, because the shifts and XORs would then return 0 forever. The factor
    // is odd, so only one 32-bit seed leads to 0, and the + 1 makes even seed 0 usable.
    explicit Noise(uint32_t seed) : m_state(seed * 2654435761u + 1) {}
    uint32_t NextBits() {
        m_state ^= m_state << 13;
        m_state ^= m_state >> 17;
        m_state ^= m_state << 5;
        return m_state;
    }
    // Uses the upper 24 bits, which a float holds exactly: 0 becomes -1, and the largest value
    // stays just below 1.
    float NextValue() { return static_cast<float>(NextBits() >> 8) / (1 << 23) - 1; }
    // The shift leaves 24 bits, so the conversion to int can't become negative and the result is
    // from 0 to count - 1. The count must be positive.
    int NextBelow(int count) { return static_cast<int>(NextBits() >> 8) % count; }

private:
    uint32_t m_state;
};

// Adds instruments to a buffer at a given time. For music with a fixed length, sounds that exceed the end continue at
// the beginning.
class Score {
public:
    // With a length, the buffer has its final size from the start and wraps around. Without one it
    // starts empty, and Add lengthens it as needed.
    explicit Score(float musicSeconds = 0) : m_samples(SampleCount(musicSeconds)), m_isLoop(musicSeconds > 0) {}

    // Calls waveAt once per sample in ascending order, with the seconds since the start of this
    // sound, not of the buffer. The wave functions rely on this order, since many keep a phase or
    // filter state between calls. Add finishes before it returns, so they may capture local
    // variables by reference.
    template <class WaveFunction>
    void Add(float start, float seconds, WaveFunction waveAt) {
        const size_t first = SampleCount(start), count = SampleCount(seconds);
        if (!m_isLoop) m_samples.resize(std::max(m_samples.size(), first + count));
        for (size_t i = 0, sampleIndex = first; i < count; ++i, ++sampleIndex) {
            // Only a loop gets here, as other buffers were enlarged above. One subtraction must be
            // enough, so a sound has to start before twice the length of the loop.
            if (sampleIndex >= m_samples.size()) sampleIndex -= m_samples.size();
            // The fade-in takes 34 samples, about 1 ms, and the fade-out the last 1000, about 31
            // ms. A drum of 0.04 s has about 1280 samples and is therefore mostly fade-out.
            const float fadeFactor =
                std::min({1.0f, i * 0.03f, (count - i) * 0.001f});  // fades in and out, to avoid clicks
            m_samples[sampleIndex] += fadeFactor * waveAt(static_cast<float>(i) / Synth::Rate);
        }
    }

    // A plucked string such as a zither's: a delay line with damping.
    void AddPluckedString(float start, float pitch, float volume, float seconds = 2.2f) {
        // One trip around the delay line has to last exactly one period. The averaging below
        // delays by half a sample, the all-pass filter by fractionalDelay, and the line by its
        // whole number of samples. For 180 Hz the period is 177.78 samples: 177 in the line, 0.5
        // from averaging and 0.28 from the filter. Subtracting 0.6 rather than 0.5 keeps
        // fractionalDelay at 0.1 or more, where the coefficient stays well below 1.
        const float period = Synth::Rate / pitch;
        std::vector<float> delayLine(static_cast<size_t>(period - 0.6f));
        // A pulse over the first fifth of the line. The two levels nearly cancel out on average,
        // because averaging neighbours doesn't weaken a constant offset, which would linger in the
        // string.
        for (size_t i = 0; i < delayLine.size(); ++i) delayLine[i] = i * 5 < delayLine.size() ? 0.8f : -0.2f;
        // An all-pass filter for the fractional part of the period: otherwise high notes would be out of tune.
        const float fractionalDelay = period - 0.5f - static_cast<float>(delayLine.size()),
                    filterCoefficient = (1 - fractionalDelay) / (1 + fractionalDelay);
        // Damping per trip. A note makes seconds * Rate / period trips, so at its end the level
        // has dropped to exp(-2.2), about 11 %, whatever its pitch. The averaging dampens high
        // overtones faster.
        const float damping = std::exp(-2.2f * period / Synth::Rate / seconds);
        size_t index = 0;
        float previousValue = 0, previousMean = 0, filtered = 0;
        Add(start, seconds, [&](float t) {
            const float value = delayLine[index], dampedMean = damping * 0.5f * (value + previousValue);
            // On the right, filtered and previousMean are still the values of the previous sample,
            // so they must be updated in this order.
            filtered = filterCoefficient * (dampedMean - filtered) + previousMean;
            previousValue = value;
            previousMean = dampedMean;
            delayLine[index] = filtered;
            if (++index == delayLine.size()) index = 0;
            // Fades out during the last quarter of a second, since the string still sounds at that
            // point. A note of 0.3 s starts to fade after 0.05 s.
            return value * volume * std::min(1.0f, (seconds - t) * 4);
        });
    }

    // A bamboo flute, with breath noise at the start and vibrato on long notes.
    void AddFlute(float start, float pitch, float volume, float seconds) {
        Noise noise(91);
        float phase = 0, breathNoise = 0;
        Add(start, seconds, [&](float t) {
            // Vibrato sets in after 0.25 s and is at full strength after 0.75 s, so short notes
            // stay straight.
            const float vibratoStrength = std::clamp((t - 0.25f) * 2, 0.0f, 1.0f);
            const float vibrato = vibratoStrength * std::sin(TwoPi * 5.2f * t);
            // Summing up the phase lets the pitch change without a jump in the wave. Keeping it
            // below 1 preserves float precision, and can't be heard because the overtones are
            // whole multiples of it.
            phase += pitch * (1 + 0.004f * vibrato) / Synth::Rate;
            phase -= std::floor(phase);
            breathNoise += 0.25f * (noise.NextValue() - breathNoise);
            const float tone =
                std::sin(TwoPi * phase) + 0.3f * std::sin(2 * TwoPi * phase) + 0.12f * std::sin(3 * TwoPi * phase);
            const float envelope = std::min({1.0f, t * 14, (seconds - t) * 9});
            // The share of breath noise falls from 0.6 at the start to 0.1 within a fraction of a
            // second.
            return volume * envelope * (tone * (1 + 0.1f * vibrato) + breathNoise * (0.1f + 0.5f * std::exp(-t * 25)));
        });
    }

    // Metal: inharmonic partials that fade out.
    void AddMetalSound(float start, float pitch, float volume, float seconds) {
        constexpr std::array PartialFrequencies = {1.0f, 1.48f, 2.09f, 2.76f, 3.91f, 5.43f};
        Add(start, seconds, [&](float t) {
            float value = 0;
            // Higher partials are quieter and fade sooner: over the given seconds the first drops
            // by a factor of exp(-5), the sixth by exp(-20).
            for (size_t i = 0; i < PartialFrequencies.size(); ++i)
                value += std::sin(TwoPi * pitch * PartialFrequencies[i] * t) * std::exp(-t * (5 + 3 * i) / seconds) /
                         (i + 1.5f);
            return value * volume;
        });
    }

    void AddDrum(float start, float pitch, float volume, float seconds = 0.35f) {
        Add(start, seconds, [&](float t) {
            // The added term bends the pitch: the frequency is pitch * (1 + 0.9 * exp(-30 * t)),
            // so a drum of 74 Hz starts near 141 Hz and quickly sinks to 74 Hz.
            return volume * std::sin(TwoPi * pitch * (t + 0.03f * (1 - std::exp(-t * 30)))) *
                   std::exp(-t * 6 / seconds);
        });
    }

    void AddWhoosh(float start, float volume, float seconds) {
        Noise noise(77);
        float filteredNoise = 0;
        Add(start, seconds, [&](float t) {
            // Half a sine wave, from 0 to 1 and back. It also opens the low-pass filter below,
            // from 0.08 to 0.38, so that the noise is brightest when it is loudest.
            const float envelope = std::sin(TwoPi / 2 * t / seconds);
            filteredNoise += (0.08f + 0.3f * envelope) * (noise.NextValue() - filteredNoise);
            return filteredNoise * envelope * envelope * volume;
        });
    }

    // Normalises the loudness as perceived on a phone's speaker, which has no bass, in decibels: for a sound its
    // loudest moment, for music the average.
    std::vector<float> TakeNormalized(float loudness) {
        // Power is collected in windows of 0.1 s, and the loudest moment is the highest mean of
        // four neighbouring windows, that is 0.4 s. The four additional entries hold the
        // incomplete last window and zeros, so even a sound of 0.09 s has one full group.
        constexpr size_t WindowSamples = Synth::Rate / 10;
        constexpr float LowPassFactor = TwoPi * 400 / Synth::Rate;
        std::vector<float> power(m_samples.size() / WindowSamples + 4);
        float lowPass = 0, secondLowPass = 0;
        for (size_t i = 0; i < m_samples.size(); ++i) {
            // Two low-pass filters at about 400 Hz in a row, each subtracted from its input, leave
            // only what is above the bass. This serves just for measuring: the gain is applied to
            // the samples with their bass.
            lowPass += LowPassFactor * (m_samples[i] - lowPass);
            secondLowPass += LowPassFactor * (m_samples[i] - lowPass - secondLowPass);
            const float audibleValue = m_samples[i] - lowPass - secondLowPass;
            power[i / WindowSamples] += audibleValue * audibleValue;
        }
        float maxPower = 0, totalPower = 0;
        for (size_t i = 0; i + 4 <= power.size(); ++i) {
            maxPower =
                std::max(maxPower, (power[i] + power[i + 1] + power[i + 2] + power[i + 3]) / (4 * WindowSamples));
            totalPower += power[i];
        }
        const float averagePower = m_isLoop ? totalPower / static_cast<float>(m_samples.size()) : maxPower;
        // Converts decibels to an effective value: -26 gives about 0.05. The tiny summand avoids a
        // division by zero for silence.
        const float gain = std::pow(10.0f, loudness / 20) / std::sqrt(averagePower + 1e-12f);
        // Comes before the trimming, so that the threshold for silence refers to the final level.
        // Music is not trimmed, since a shorter buffer would break the rhythm where it repeats.
        for (float& value : m_samples) value *= gain;
        while (!m_isLoop && !m_samples.empty() && std::abs(m_samples.back()) < 0.0005f) m_samples.pop_back();
        // A member is not moved implicitly on return, so without std::move the whole buffer would
        // be copied.
        return std::move(m_samples);
    }

private:
    // Rounds down. The time must not be negative, as it is converted to an unsigned number.
    static size_t SampleCount(float seconds) { return static_cast<size_t>(seconds * Synth::Rate); }

    std::vector<float> m_samples;
    bool m_isLoop;
};

constexpr std::array Scale = {0, 2, 4, 7, 9};  // the pentatonic scale in semitones

// Converts a step of the scale to semitones above the lowest D; negative steps are allowed.
int SemitonesAt(int step) {
    // Rounds towards negative infinity, which plain division doesn't, so that the index into Scale
    // stays from 0 to 4. Step -1 gives octave -1 and Scale[4], so -12 + 9 = -3 semitones.
    const int octave = step >= 0 ? step / 5 : -((4 - step) / 5);
    return 12 * octave + Scale[step - octave * 5];
}
float FrequencyOfScaleStep(int step) {
    return 146.83f * std::exp2(SemitonesAt(step) / 12.0f);
}

// Whether two notes are dissonant: one or two semitones apart in any octave.
bool AreDissonant(int step, int other) {
    // Distances of 10 and 11 are two and one semitones short of an octave, so they clash in the
    // same way.
    const int semitoneDistance = std::abs(SemitonesAt(step) - SemitonesAt(other)) % 12;
    return semitoneDistance == 1 || semitoneDistance == 2 || semitoneDistance >= 10;
}

int ScaleStepOf(char digit) {
    // Gives 0 to 4, so '5' becomes 3 and '6' becomes 4. The character must be one of these five
    // digits.
    return static_cast<int>(std::string_view("12356").find(digit));
}

// The step counts from the lowest D, as in SemitonesAt, and the start counts from the beginning of
// the section.
struct Note {
    int step;
    int start, length;  // in beats
};

// Every character except spaces, line breaks and octave marks takes one beat. "5-356-1'-" gives
// the steps 8, 7, 8, 9 and 10 at the beats 0, 2, 3, 4 and 6, with the lengths 2, 1, 1, 2 and 2. An
// empty notation gives no notes.
std::vector<Note> ParseNotes(std::string_view notation) {
    std::vector<Note> notes;
    int beatIndex = 0;
    // Starts as true so that a leading - passes as a rest instead of lengthening a note that
    // doesn't exist.
    bool isResting = true;
    for (const char character : notation) {
        if (character == ' ' || character == '\n') continue;
        if (character == '\'' || character == ',') {
            // Changes the note before it, so an octave mark must follow a digit. Five steps are
            // one octave.
            notes.back().step += character == ',' ? -5 : 5;
            continue;
        }
        if (character == '.') isResting = true;
        if (character == '-' && !isResting) ++notes.back().length;
        if (character != '-' && character != '.') {
            notes.push_back({5 + ScaleStepOf(character), beatIndex, 1});
            isResting = false;
        }
        ++beatIndex;
    }
    return notes;
}

// Plays the sections of a piece one after the other.
class MusicRenderer {
public:
    // Renders the whole piece on construction. The length makes the score a loop: five sections of
    // 64 beats at 0.3 s are 96 s. The piece is kept by reference and must outlive the renderer.
    explicit MusicRenderer(const Tunes::Piece& piece)
        : m_piece(piece), m_score(piece.sections.size() * BeatsPerSection * piece.beatSeconds) {
        for (const Tunes::Section& section : piece.sections) {
            m_sectionVolume = section.volume;
            // Beats are counted from the start of the section, so notes of the previous section
            // would be mistaken for the current melody.
            m_melodyByBeat = {};
            // Both melodies must be added before the bass, because AddAccompaniment looks up in
            // m_melodyByBeat where they pause and which notes would clash.
            for (const Note& note : ParseNotes(section.zitherNotes)) AddNote(note, false);
            for (const Note& note : ParseNotes(section.fluteNotes)) AddNote(note, true);
            int bar = 0;
            for (const char bassNote : section.bassNotes)
                if (bassNote != ' ') AddAccompaniment(bar++, bassNote);
            m_sectionStart += BeatsPerSection * piece.beatSeconds;
        }
    }

    std::vector<float> TakeNormalized() { return m_score.TakeNormalized(m_piece.hasDrums ? -28 : -26); }

private:
    static constexpr int BeatsPerBar = 8, BeatsPerPhrase = 4 * BeatsPerBar,
                         BeatsPerSection = 2 * BeatsPerPhrase;  // lengths in beats

    float TimeOfBeat(int beat) const { return m_sectionStart + beat * m_piece.beatSeconds; }

    // Dynamics: each phrase swells and fades, the first beat of a bar is stressed, and each note varies slightly.
    float VolumeAt(int beat) {
        // Rises from almost 0 at the first beat of a phrase to 1 at its 16th and back to 0 at its
        // 32nd, which moves the volume between 70 % and 100 %.
        const float phraseDynamics = std::sin(TwoPi / 2 * (beat % BeatsPerPhrase + 1) / BeatsPerPhrase);
        return m_sectionVolume * (0.7f + 0.3f * phraseDynamics) * (beat % BeatsPerBar ? 0.85f : 1) *
               (1 + 0.06f * m_noise.NextValue());
    }

    void AddNote(const Note& note, bool isFlute) {
        // Delays notes by up to 12 ms, like a human player. The noise is never below -1, so the
        // start can't become negative.
        const float start = TimeOfBeat(note.start) + 0.006f * (1 + m_noise.NextValue()), volume = VolumeAt(note.start);
        if (isFlute) {
            m_score.AddFlute(start, FrequencyOfScaleStep(note.step), 0.3f * volume,
                             note.length * m_piece.beatSeconds + 0.05f);
        } else {
            // A string rings for a whole bar however short its note is. The written length only
            // matters for m_melodyByBeat.
            m_score.AddPluckedString(start, FrequencyOfScaleStep(note.step), volume, m_barLength);
        }
        // Enters the note at each beat it is held. The notation must not exceed 64 beats, or the
        // index would leave the array.
        for (int i = 0; i < note.length; ++i) m_melodyByBeat[note.start + i].push_back(note.step);
    }

    // Plays the bar's bass note with fifth and octave, and more notes while the melody pauses. Notes that would be
    // dissonant with the melody are moved to the next step of the scale.
    void AddAccompaniment(int bar, char bassNote) {
        // Moves 5 and 6 an octave down, so the bass lies between the steps -2 and 2: '5' becomes
        // -2, which is 110 Hz.
        const int bassStep = ScaleStepOf(bassNote) - (bassNote >= '5' ? 5 : 0);
        // Beat within the bar and steps above the bass. Five steps are an octave and three are a
        // fifth, except above a 3, where they are eight semitones.
        for (const auto& [beat, stepsAbove] : {std::pair{0, 0}, {2, 3}, {4, 5}, {6, 3}}) {
            const int beatIndex = bar * BeatsPerBar + beat;
            // Beats 2 and 6 are filled only if the melody has the same steps as one beat earlier,
            // or is silent at both. Beats 0 and 4 are always played, so beatIndex - 1 is never
            // negative here.
            if (beat % 4 && m_melodyByBeat[beatIndex] != m_melodyByBeat[beatIndex - 1]) continue;
            const auto isDissonant = [&](int step) {
                return std::ranges::any_of(m_melodyByBeat[beatIndex],
                                           [&](int other) { return AreDissonant(step, other); });
            };
            // The bass on beat 0 is never moved. Other notes climb until they fit: an octave above
            // bass 1 is step 5, which clashes with a melody at step 6 and moves there. The search
            // ends because zither and flute have at most one note each per beat, and some step
            // fits any two notes.
            int step = bassStep + stepsAbove;
            while (beat && isDissonant(step)) ++step;
            m_score.AddPluckedString(TimeOfBeat(beatIndex), FrequencyOfScaleStep(step),
                                     (beat ? 0.4f : 0.7f) * VolumeAt(beatIndex), (beat ? 1 : 1.5f) * m_barLength);
        }
        if (!m_piece.hasDrums) return;
        const bool isLastBarOfPhrase = bar % 4 == 3;
        // Low drums on beats 0 and 3, a higher one on beat 4, and in the last bar of a phrase also
        // on beats 6 and 7 to lead into the next one.
        for (const int beat : {0, 3}) m_score.AddDrum(TimeOfBeat(bar * BeatsPerBar + beat), 74, beat ? 0.6f : 0.9f);
        for (const int beat : {4, 6, 7})
            if (beat == 4 || isLastBarOfPhrase) m_score.AddDrum(TimeOfBeat(bar * BeatsPerBar + beat), 190, 0.6f, 0.2f);
    }

    // Must be declared before m_barLength, whose initialiser reads it.
    const Tunes::Piece& m_piece;
    Score m_score;
    // Shared by all notes, so adding or reordering calls that draw from it changes the timing and
    // volume of the notes after them.
    Noise m_noise{7};
    const float m_barLength = BeatsPerBar * m_piece.beatSeconds;
    float m_sectionStart = 0, m_sectionVolume = 1;  // start time and volume of the music's current section
    // The scale steps that sound at each beat of the current section, from both zither and flute.
    std::array<std::vector<int>, BeatsPerSection> m_melodyByBeat;
};

}  // namespace

// Unknown names give an empty buffer. Cases that end with break get the loudness of a hit; the
// others return with their own.
std::vector<float> Synth::Sound(std::string_view name) {
    // Loudness in decibels. Ultimates and deaths are slightly louder than normal hits.
    constexpr float HitLoudness = -27, SkillLoudness = -26, CommandLoudness = -24, ResultLoudness = -23;
    const std::optional<SoundKind> kind = SoundKindOf(name);
    if (!kind) return {};
    Score score;
    switch (*kind) {
        case SoundKind::BGM: return Music(name);
        case SoundKind::Button: score.AddDrum(0, 820, 0.8f, 0.09f); return score.TakeNormalized(-27);
        case SoundKind::Special:  // a large gong, for special skills
            score.AddDrum(0, 70, 0.4f, 0.9f);
            score.AddMetalSound(0.02f, 190, 0.5f, 1.9f);
            score.AddMetalSound(0.02f, 520, 0.8f, 1.5f);
            return score.TakeNormalized(CommandLoudness);
        case SoundKind::Dead: {  // a fighter in armour falls to the ground
            score.AddDrum(0, 95, 0.4f, 0.5f);
            score.AddDrum(0.2f, 62, 0.4f, 0.5f);
            float phase = 0;
            score.Add(0, 0.5f, [&](float t) {
                // The ringing tone sinks from 620 to 300 Hz in half a second.
                phase += (620 - 640 * t) / Rate;
                return 0.5f * (std::sin(TwoPi * phase) + 0.5f * std::sin(2 * TwoPi * phase)) * std::exp(-t * 5) *
                       std::min(1.0f, t * 60);
            });
            score.AddMetalSound(0.2f, 410, 0.5f, 0.5f);
            return score.TakeNormalized(CommandLoudness);
        }
        case SoundKind::Win:
            // Six rising steps of the scale, 0.13 s apart. The metal sound follows on what would
            // be the seventh.
            for (int i = 0; i < 6; ++i) score.AddPluckedString(0.13f * i, FrequencyOfScaleStep(5 + i), 0.7f);
            score.AddMetalSound(0.78f, 330, 0.4f, 1.2f);
            return score.TakeNormalized(ResultLoudness);
        case SoundKind::Lose:
            for (int i = 0; i < 4; ++i) score.AddPluckedString(0.3f * i, FrequencyOfScaleStep(10 - 2 * i), 0.7f);
            score.AddDrum(1.1f, 60, 0.3f, 0.8f);
            return score.TakeNormalized(ResultLoudness);
        case SoundKind::Bow:
            score.AddPluckedString(0, 180, 0.8f, 0.3f);
            score.AddWhoosh(0.04f, 1.2f, 0.35f);
            break;
        case SoundKind::Staff:
            score.AddWhoosh(0, 1, 0.2f);
            score.AddDrum(0.14f, 240, 0.9f, 0.16f);
            break;
        case SoundKind::Fire: {  // a flame that flares up and crackles
            score.AddWhoosh(0, 1.6f, 0.65f);
            Noise noise(11);
            for (int i = 0; i < 9; ++i) score.AddDrum(0.12f + 0.055f * i, 300 + 60 * noise.NextBelow(8), 0.3f, 0.04f);
            return score.TakeNormalized(SkillLoudness);
        }
        case SoundKind::Thunder: {  // a crack, followed by a rumble
            Noise noise(23);
            float rumble = 0;
            score.Add(0, 1.9f, [&](float t) {
                const float whiteNoise = noise.NextValue();
                // The strong low-pass filter leaves little of the noise, hence the factor 5 below.
                rumble += 0.035f * (whiteNoise - rumble);
                return whiteNoise * std::exp(-t * 26) +
                       rumble * 5 * std::exp(-t * 2.4f) * (0.7f + 0.3f * std::sin(TwoPi * 5 * t));
            });
            return score.TakeNormalized(SkillLoudness);
        }
        case SoundKind::Frost:  // growing ice
            for (int i = 0; i < 5; ++i) score.AddMetalSound(0.07f * i, 1900 + 330 * i, 0.35f, 0.5f);
            score.AddWhoosh(0, 0.4f, 0.5f);
            return score.TakeNormalized(SkillLoudness);
        case SoundKind::Heal:
            for (int i = 0; i < 4; ++i) score.AddPluckedString(0.09f * i, FrequencyOfScaleStep(8 + 2 * i), 0.5f, 0.8f);
            return score.TakeNormalized(SkillLoudness);
        case SoundKind::Earth: {  // a rock breaks, and its pieces roll away
            score.AddDrum(0, 110, 0.8f, 0.4f);
            Noise noise(17);
            float gravel = 0;
            score.Add(0, 0.9f, [&](float t) {
                gravel += 0.22f * (noise.NextValue() - gravel);
                return 2.2f * gravel * (std::exp(-t * 14) + 0.3f * std::exp(-t * 4));
            });
            for (int i = 0; i < 7; ++i)
                score.AddDrum(0.14f + 0.075f * i, 260 + 50 * noise.NextBelow(6), 0.45f - 0.05f * i, 0.06f);
            return score.TakeNormalized(SkillLoudness);
        }
        case SoundKind::Wind: {  // a gust that howls
            score.AddWhoosh(0, 1.4f, 0.9f);
            score.AddWhoosh(0.25f, 0.9f, 0.75f);
            float phase = 0;
            score.Add(0.05f, 0.85f, [&](float t) {
                // The 0.85 must match the length passed to Add, so that the howl starts and ends
                // at zero. The pitch rises from about 430 to 690 Hz and falls again.
                const float swell = std::sin(TwoPi / 2 * t / 0.85f);
                phase += (430 + 260 * swell + 25 * std::sin(TwoPi * 6 * t)) / Rate;
                return 0.1f * swell * swell * std::sin(TwoPi * phase);
            });
            return score.TakeNormalized(SkillLoudness);
        }
        case SoundKind::Dark: {  // two hollow voices that sink, slightly out of tune
            Noise noise(41);
            float phase = 0, breathNoise = 0;
            score.Add(0, 0.9f, [&](float t) {
                // This phase must not be wrapped to stay below 1 as in AddFlute: it is multiplied
                // by 1.06 and 2.12, so each wrap would make the second and third sine jump.
                phase += (520 - 230 * t) / Rate;
                breathNoise += 0.12f * (noise.NextValue() - breathNoise);
                const float voices = std::sin(TwoPi * phase) + 0.8f * std::sin(TwoPi * 1.06f * phase) +
                                     0.3f * std::sin(TwoPi * 2.12f * phase);
                return (0.4f * voices + breathNoise) * std::min(1.0f, t * 9) * std::exp(-t * 2.6f);
            });
            return score.TakeNormalized(SkillLoudness);
        }
        case SoundKind::Beast: {
            Noise noise(5);
            score.Add(0, 0.65f, [&](float t) {
                // The frequency is the derivative of the product, 85 - 80 * t, so the growl sinks
                // from 85 to 33 Hz.
                const float sawtooth = std::fmod(t * (85 - 40 * t), 1.0f) * 2 - 1;
                return (sawtooth * 0.7f + noise.NextValue() * 0.25f) * std::sin(TwoPi / 2 * t / 0.65f) *
                       (0.7f + 0.3f * std::sin(TwoPi * 27 * t));
            });
            break;
        }
        case SoundKind::Horse: {  // a horse: neighing, a snort, and hooves
            Noise noise(31);
            float phase = 0, breathNoise = 0;
            score.Add(0, 1.0f, [&](float t) {
                const float vibrato = std::sin(TwoPi * 11 * t) * std::min(1.0f, t * 3);
                // Rises from 520 to 910 Hz in 0.15 s, then sinks to 434 Hz. Both parts meet at
                // 910, so the pitch doesn't jump.
                const float pitch = (t < 0.15f ? 520 + 2600 * t : 910 - 560 * (t - 0.15f)) * (1 + 0.06f * vibrato);
                phase += pitch / Rate;
                phase -= std::floor(phase);
                float overtones = 0;  // overtones, stressed at the formants of a horse's voice
                for (int i = 1; i <= 6; ++i) {
                    // The distance of the overtone from 1300 and 2900 Hz, in widths of 500 and 700
                    // Hz. Overtones near these frequencies stand out, whichever they are at the
                    // current pitch.
                    const float lowFormantDistance = (pitch * i - 1300) / 500,
                                highFormantDistance = (pitch * i - 2900) / 700;
                    overtones +=
                        std::sin(TwoPi * phase * i) * (0.12f / i + std::exp(-lowFormantDistance * lowFormantDistance) +
                                                       0.5f * std::exp(-highFormantDistance * highFormantDistance));
                }
                breathNoise += 0.5f * (noise.NextValue() - breathNoise);
                return (overtones + 0.5f * breathNoise) * (0.65f + 0.35f * vibrato) *
                       std::min({1.0f, t * 16, (1 - t) * 2.5f});
            });
            // The snort starts just before the neighing ends and continues with the same filter
            // state, which works because the first Add has already finished.
            score.Add(0.95f, 0.3f, [&](float t) {
                breathNoise += 0.3f * (noise.NextValue() - breathNoise);
                return 2.5f * breathNoise * (0.6f + 0.4f * std::sin(TwoPi * 24 * t)) * std::sin(TwoPi / 2 * t / 0.3f);
            });
            for (int i = 0; i < 4; ++i) score.AddDrum(0.95f + 0.13f * i, i % 2 ? 420 : 520, 0.5f, 0.08f);
            return score.TakeNormalized(SkillLoudness);
        }
        case SoundKind::Sword:
        case SoundKind::Blade:
        case SoundKind::Spear:
            // The metal starts at 0.15 s, before the whoosh ends at 0.22 s, so swing and impact
            // blend. Only the pitch of the metal differs between the three weapons.
            score.AddWhoosh(0, 1.2f, 0.22f);
            score.AddMetalSound(0.15f,
                                kind == SoundKind::Spear   ? 1500
                                : kind == SoundKind::Blade ? 880
                                                           : 1180,
                                0.5f, 0.5f);
            break;
    }
    return score.TakeNormalized(HitLoudness);
}

std::vector<float> Synth::Music(std::string_view name) {
    // An unknown name plays the first piece. Both branches below refer to elements of
    // Tunes::Pieces, so the renderer's reference stays valid and no piece is copied.
    const auto found = std::ranges::find(Tunes::Pieces, name, &Tunes::Piece::name);
    return MusicRenderer(found == std::end(Tunes::Pieces) ? Tunes::Pieces[0] : *found).TakeNormalized();
}
