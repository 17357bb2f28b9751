#include "platform/sdl/Speaker.h"

#include <SDL.h>

#include "platform/sdl/Synth.h"

namespace {

// Blocks the audio callback as long as the instance exists.
class AudioLock {
public:
    explicit AudioLock(SDL_AudioDeviceID device) : m_device(device) { SDL_LockAudioDevice(device); }
    ~AudioLock() { SDL_UnlockAudioDevice(m_device); }

private:
    SDL_AudioDeviceID m_device;
};

}  // namespace

Speaker::Speaker() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
    SDL_AudioSpec audioSpec{};
    audioSpec.freq = Synth::Rate;
    audioSpec.format = AUDIO_F32SYS;
    audioSpec.channels = 1;
    audioSpec.samples = 1024;
    audioSpec.userdata = this;
    audioSpec.callback = [](void* self, Uint8* bytes, int length) {
        static_cast<Speaker*>(self)->m_mixer.Fill(reinterpret_cast<float*>(bytes),
                                                  length / static_cast<int>(sizeof(float)));
    };
    m_device = SDL_OpenAudioDevice(nullptr, 0, &audioSpec, nullptr, 0);
    if (!m_device) return;
    SDL_PauseAudioDevice(m_device, 0);
    Sound::SetDevice(this);
}

Speaker::~Speaker() {
    if (!m_device) return;
    Sound::SetDevice(nullptr);
    m_workers.clear();
    SDL_CloseAudioDevice(m_device);
}

void Speaker::RunInBackground(std::function<void()> task) {
    std::erase_if(m_workers, [](const Worker& worker) { return !worker.IsRunning(); });
    m_workers.emplace_back([make = std::move(task)](std::stop_token) { make(); });
}

void Speaker::PlayMusic(const std::string& name) {
    {
        const AudioLock lock(m_device);
        m_mixer.StopMusic();
        m_musicName = name;
    }
    RunInBackground([this, name] {
        Mixer::Clip clip = Mixer::ToClip(Synth::Music(name));
        const AudioLock lock(m_device);
        if (m_musicName == name) m_mixer.PlayMusic(std::move(clip));  // the track may have changed by now
    });
}

void Speaker::StopMusic() {
    const AudioLock lock(m_device);
    m_mixer.StopMusic();
    m_musicName.clear();
}

void Speaker::MuteMusic(bool mute) {
    const AudioLock lock(m_device);
    m_mixer.MuteMusic(mute);
}

void Speaker::Play(const std::string& name, float volume, float pitch, float delay) {
    const std::optional<SoundKind> kind = SoundKindOf(name);
    if (!kind) return;
    {
        const AudioLock lock(m_device);
        if (const auto found = m_clipsByKind.find(*kind); found != m_clipsByKind.end())
            return m_mixer.Play(name, found->second, volume, pitch, delay);
    }
    RunInBackground([=, this] {
        const Mixer::Clip clip = Mixer::ToClip(Synth::Sound(name));
        const AudioLock lock(m_device);
        m_mixer.Play(name, m_clipsByKind.try_emplace(*kind, clip).first->second, volume, pitch, delay);
    });
}

void Speaker::Stop(const std::string& name) {
    const AudioLock lock(m_device);
    m_mixer.Stop(name);
}
