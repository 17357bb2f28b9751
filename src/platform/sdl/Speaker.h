#pragma once

#include <SDL_audio.h>

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "platform/services/Sound.h"
#include "platform/services/Threads.h"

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
    // Hands over the clip of a piece of music or a kind of sound. The first time it is made on a thread of its own,
    // which takes longer than a frame lasts.
    void With(const std::string& name, std::function<void(const Clip&)> use);
    void Fill(float* values, int count);  // on the sound's own thread

    SDL_AudioDeviceID m_device = 0;
    std::vector<Worker> m_makers;
    // All below is shared between the threads and guarded by the audio device's lock.
    std::map<std::string, Clip> m_clips;
    std::vector<Voice> m_voices;
    std::string m_musicName;
    const Clip* m_music = nullptr;
    size_t m_musicAt = 0;
    float m_musicVolume = 1;
    bool m_musicMuted = false;
};
