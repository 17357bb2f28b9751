#pragma once

#include <SDL_audio.h>

#include <functional>
#include <future>
#include <map>
#include <string>
#include <vector>

#include "platform/sdl/Mixer.h"
#include "platform/services/Sound.h"
#include "platform/services/SoundKind.h"
#include "platform/services/Threads.h"

// The audio output. Its device is opened on another thread, since a sound server may take half a minute to answer.
class Speaker : public SoundDevice {
public:
    Speaker();
    ~Speaker() override;

    void StartOpenedDevice();  // called once per frame
    void PlayMusic(const std::string& name) override;
    void StopMusic() override;
    void MuteMusic(bool mute) override;
    void Play(const std::string& name, float volume, float pitch, float delay) override;
    void Stop(const std::string& name) override;

private:
    // Generates sounds on worker threads, since a sound takes longer than a frame and a piece of music much longer.
    void RunInBackground(std::function<void()> task);

    std::future<SDL_AudioDeviceID> m_openedDevice;  // 0 if there is none; invalid once it was read
    SDL_AudioDeviceID m_device = 0;
    std::vector<Worker> m_workers;
    // The following members are shared with the audio thread and guarded by the device's lock.
    Mixer m_mixer;
    // Cache by kind of sound. Of the music, only the current track is kept.
    std::map<SoundKind, Mixer::Clip> m_clipsByKind;
    std::string m_musicName;
};
