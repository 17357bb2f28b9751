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
    static Clip Keep(const std::vector<float>& values);  // converts to 16 bits, which halves the memory

    void PlayMusic(Clip clip);  // plays the clip in a loop
    void StopMusic();
    void MuteMusic(bool mute);
    void Play(const std::string& name, const Clip& clip, float volume, float pitch, float delay);
    void Stop(const std::string& name);
    void Fill(float* values, int count);

private:
    struct Voice {
        std::string name;  // name of the sound; empty for music
        Clip clip;
        float volume = 1;
        float pitch = 1;
        double at = 0;    // position in the clip in samples; negative while delayed
        float share = 1;  // fade factor, so that start and end don't click
        bool ends = false;
    };
    using Slice = std::array<float, 128>;  // 4 ms at 32 kHz

    void Add(Voice& voice);
    void NextSlice();

    std::vector<Voice> m_voices;
    bool m_musicMuted = false;
    Slice m_now{}, m_next{};
    size_t m_heard = m_now.size();  // index of the next sample to play in m_now
    float m_strength = 1;
};
