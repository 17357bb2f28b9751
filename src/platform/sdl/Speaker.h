#pragma once

#include <SDL_audio.h>

#include <map>
#include <string>
#include <vector>

#include "platform/services/Sound.h"

// The machine's loudspeaker. Without one there is nobody to hear, and nothing fails.
class Speaker : public SoundDevice {
public:
    Speaker();
    ~Speaker() override;

    void PlayMusic(const std::string& name) override;
    void StopMusic() override;
    void MuteMusic(bool mute) override;
    void Play(const std::string& name, float volume, float pitch, float delay) override;
    void Stop(const std::string& name) override;

private:
    using Clip = std::vector<float>;
    struct Voice {
        std::string name;
        const Clip* clip;
        float volume;
        float pitch;
        double at;  // within the clip; below 0 while it is delayed
    };
    void Fill(float* values, int count);  // on the sound's own thread

    SDL_AudioDeviceID m_device = 0;
    std::map<std::string, Clip, std::less<>> m_clips;  // by name
    std::vector<Voice> m_voices;
    const Clip* m_music = nullptr;
    size_t m_musicAt = 0;
    float m_musicVolume = 1;
    bool m_musicMuted = false;
};
