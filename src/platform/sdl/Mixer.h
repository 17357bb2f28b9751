#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// Adds up all that is heard at a time. What is too loud together is turned down for a moment and never cut off.
class Mixer {
public:
    using Clip = std::shared_ptr<const std::vector<int16_t>>;
    static Clip Keep(const std::vector<float>& values);  // in half the memory

    void PlayMusic(Clip clip);  // from its start, again and again
    void StopMusic();
    void MuteMusic(bool mute);
    void Play(const std::string& name, const Clip& clip, float volume, float pitch, float delay);
    void Stop(const std::string& name);
    void Fill(float* values, int count);

private:
    struct Voice {
        std::string name;  // empty for music
        Clip clip;
        float volume = 1;
        float pitch = 1;
        double at = 0;    // within the clip; below 0 while it is delayed
        float share = 1;  // of its volume: it comes and goes without a crack
        bool ends = false;
    };
    using Slice = std::array<float, 128>;  // 4 ms

    void Add(Voice& voice);
    void NextSlice();

    std::vector<Voice> m_voices;
    bool m_musicMuted = false;
    Slice m_now{}, m_next{};
    size_t m_heard = m_now.size();  // of this slice
    float m_strength = 1;
};
