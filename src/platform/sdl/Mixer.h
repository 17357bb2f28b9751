#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// Mixes all sounds. A limiter reduces the volume of moments that are too loud, so that nothing is clipped.
class Mixer {
public:
    using Clip = std::shared_ptr<const std::vector<int16_t>>;
    static Clip ToClip(const std::vector<float>& samples);  // converts to 16 bits, which halves the memory

    void PlayMusic(Clip clip);  // plays the clip in a loop
    void StopMusic();
    void MuteMusic(bool mute);
    void Play(const std::string& name, const Clip& clip, float volume, float pitch, float delay);
    void Stop(const std::string& name);
    void Fill(float* samples, int count);

private:
    struct Voice {
        std::string name;  // name of the sound; empty for music
        Clip clip;
        float volume = 1;
        float pitch = 1;
        double position = 0;   // position in the clip in samples; negative while delayed
        float fadeFactor = 1;  // fade factor, so that start and end don't click
        bool isEnding = false;
    };
    using Slice = std::array<float, 128>;  // 4 ms at 32 kHz

    void MixVoice(Voice& voice);
    void MixNextSlice();

    std::vector<Voice> m_voices;
    bool m_isMusicMuted = false;
    Slice m_currentSlice{}, m_nextSlice{};
    size_t m_nextSample = m_currentSlice.size();  // index of the next sample to play in m_currentSlice
    float m_gain = 1;
};
