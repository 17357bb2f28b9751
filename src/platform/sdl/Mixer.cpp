#include "platform/sdl/Mixer.h"

#include <algorithm>
#include <cmath>

#include "platform/sdl/Synth.h"

namespace {

constexpr float Full = 32767;

// The highest gain, up to 1, at which this slice of audio isn't clipped.
float Bearable(const auto& slice) {
    constexpr float Most = 0.98f;
    float peak = Most;
    for (const float value : slice) peak = std::max(peak, std::abs(value));
    return Most / peak;
}

}  // namespace

Mixer::Clip Mixer::Keep(const std::vector<float>& values) {
    std::vector<int16_t> kept(values.size());
    std::ranges::transform(values, kept.begin(),
                           [](float value) { return static_cast<int16_t>(std::clamp(value, -1.0f, 1.0f) * Full); });
    return std::make_shared<const std::vector<int16_t>>(std::move(kept));
}

void Mixer::PlayMusic(Clip clip) {
    StopMusic();
    m_voices.push_back({.clip = std::move(clip), .share = m_musicMuted ? 0.0f : 1.0f});
}

void Mixer::StopMusic() {
    Stop("");
}

void Mixer::MuteMusic(bool mute) {
    m_musicMuted = mute;
}

void Mixer::Play(const std::string& name, const Clip& clip, float volume, float pitch, float delay) {
    constexpr size_t MostVoices = 64;                // limit for sounds at the same time; a large fight needs 33
    constexpr double Together = 0.05 * Synth::Rate;  // samples; the same sound isn't started twice within this time
    const bool isHeard = std::ranges::any_of(
        m_voices, [&](const Voice& voice) { return voice.clip == clip && voice.at >= 0 && voice.at < Together; });
    if (m_voices.size() < MostVoices && (!isHeard || delay > 0))
        m_voices.push_back({name, clip, volume, pitch, -static_cast<double>(delay) * Synth::Rate});
}

void Mixer::Stop(const std::string& name) {
    for (Voice& voice : m_voices) voice.ends |= voice.name == name;
}

void Mixer::Fill(float* values, int count) {
    for (int i = 0; i < count; ++i) {
        if (m_heard == m_now.size()) NextSlice();
        values[i] = m_now[m_heard++];
    }
}

void Mixer::NextSlice() {
    m_now = m_next;
    m_next.fill(0);
    for (Voice& voice : m_voices) Add(voice);
    std::erase_if(m_voices, [](const Voice& voice) {
        return (voice.ends && voice.share <= 0) || voice.at >= static_cast<double>(voice.clip->size());
    });
    m_heard = 0;

    // Also considers the next slice (4 ms), so that the gain is already reduced when a loud moment starts. Afterwards
    // the gain recovers within half a second.
    constexpr float Recovery = 2.0f * std::tuple_size_v<Slice> / Synth::Rate;
    const float before = m_strength;
    m_strength = std::min({Bearable(m_now), Bearable(m_next), before + Recovery});
    for (size_t i = 0; i < m_now.size(); ++i)
        m_now[i] *= std::lerp(before, m_strength, static_cast<float>(i) / m_now.size());
}

void Mixer::Add(Voice& voice) {
    constexpr float Fading = 1 / (0.05f * Synth::Rate);
    const bool isMusic = voice.name.empty();
    const float share = voice.ends || (isMusic && m_musicMuted) ? 0 : 1;
    const double length = static_cast<double>(voice.clip->size());
    for (float& value : m_next) {
        voice.share += std::clamp(share - voice.share, -Fading, Fading);
        if (voice.at >= 0 && voice.at < length)
            value += (*voice.clip)[static_cast<size_t>(voice.at)] / Full * voice.volume * voice.share;
        voice.at += voice.at < 0 ? 1 : voice.pitch;
        if (isMusic && voice.at >= length) voice.at -= length;
    }
}
