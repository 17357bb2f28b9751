#pragma once

#include <SDL_audio.h>

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "platform/sdl/Mixer.h"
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
    // On a thread of its own: a sound takes longer to make than a frame lasts, and a piece of music much longer.
    void Make(std::function<void()> make);

    SDL_AudioDeviceID m_device = 0;
    std::vector<Worker> m_makers;
    // All below is shared between the threads and guarded by the audio device's lock.
    Mixer m_mixer;
    std::map<std::string, Mixer::Clip> m_sounds;  // by their kind. Of the music only what plays is kept
    std::string m_musicName;
};
