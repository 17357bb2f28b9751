#include "platform/sdl/Mixer.h"

#include <algorithm>
#include <cmath>

#include "platform/sdl/Synth.h"

namespace {

constexpr float MaxSample = 32767;

// The highest gain, up to 1, at which this slice of audio isn't clipped.
float MaxGainWithoutClipping(const auto& slice) {
    constexpr float MaxAmplitude = 0.98f;
    float peak = MaxAmplitude;
    for (const float value : slice) peak = std::max(peak, std::abs(value));
    return MaxAmplitude / peak;
}

}  // namespace

Mixer::Clip Mixer::ToClip(const std::vector<float>& samples) {
    std::vector<int16_t> converted(samples.size());
    std::ranges::transform(samples, converted.begin(), [](float value) {
        return static_cast<int16_t>(std::clamp(value, -1.0f, 1.0f) * MaxSample);
    });
    return std::make_shared<const std::vector<int16_t>>(std::move(converted));
}

void Mixer::PlayMusic(Clip clip) {
    StopMusic();
    m_voices.push_back({.clip = std::move(clip), .fadeFactor = m_isMusicMuted ? 0.0f : 1.0f});
}

void Mixer::StopMusic() {
    Stop("");
}

void Mixer::MuteMusic(bool mute) {
    m_isMusicMuted = mute;
}

void Mixer::Play(const std::string& name, const Clip& clip, float volume, float pitch, float delay) {
    constexpr size_t MaxVoices = 64;  // limit for sounds at the same time; a large fight needs 33
    constexpr double MinRepeatSamples =
        0.05 * Synth::Rate;  // samples; the same sound isn't started twice within this time
    const bool hasJustStarted = std::ranges::any_of(m_voices, [&](const Voice& voice) {
        return voice.clip == clip && voice.position >= 0 && voice.position < MinRepeatSamples;
    });
    if (m_voices.size() >= MaxVoices || (hasJustStarted && delay <= 0)) return;
    // A sound that rings on for more than a second, such as a gong, ends when it starts anew.
    if (clip->size() > Synth::Rate)
        for (Voice& voice : m_voices) voice.isEnding |= voice.clip == clip;
    m_voices.push_back({name, clip, volume, pitch, -static_cast<double>(delay) * Synth::Rate});
}

void Mixer::Stop(const std::string& name) {
    for (Voice& voice : m_voices) voice.isEnding |= voice.name == name;
}

void Mixer::Fill(float* samples, int count) {
    for (int i = 0; i < count; ++i) {
        if (m_nextSample == m_currentSlice.size()) MixNextSlice();
        samples[i] = m_currentSlice[m_nextSample++];
    }
}

void Mixer::MixNextSlice() {
    m_currentSlice = m_nextSlice;
    m_nextSlice.fill(0);
    for (Voice& voice : m_voices) MixVoice(voice);
    std::erase_if(m_voices, [](const Voice& voice) {
        return (voice.isEnding && voice.fadeFactor <= 0) || voice.position >= static_cast<double>(voice.clip->size());
    });
    m_nextSample = 0;

    // Also considers the next slice (4 ms), so that the gain is already reduced when a loud moment starts. Afterwards
    // the gain recovers within half a second.
    constexpr float GainRecovery = 2.0f * std::tuple_size_v<Slice> / Synth::Rate;
    const float previousGain = m_gain;
    m_gain = std::min(
        {MaxGainWithoutClipping(m_currentSlice), MaxGainWithoutClipping(m_nextSlice), previousGain + GainRecovery});
    for (size_t i = 0; i < m_currentSlice.size(); ++i)
        m_currentSlice[i] *= std::lerp(previousGain, m_gain, static_cast<float>(i) / m_currentSlice.size());
}

void Mixer::MixVoice(Voice& voice) {
    constexpr float FadeStep = 1 / (0.05f * Synth::Rate);
    const bool isMusic = voice.name.empty();
    const float targetFadeFactor = voice.isEnding || (isMusic && m_isMusicMuted) ? 0 : 1;
    const double length = static_cast<double>(voice.clip->size());
    for (float& value : m_nextSlice) {
        voice.fadeFactor += std::clamp(targetFadeFactor - voice.fadeFactor, -FadeStep, FadeStep);
        if (voice.position >= 0 && voice.position < length)
            value += (*voice.clip)[static_cast<size_t>(voice.position)] / MaxSample * voice.volume * voice.fadeFactor;
        voice.position += voice.position < 0 ? 1 : voice.pitch;
        if (isMusic && voice.position >= length) voice.position -= length;
    }
}
