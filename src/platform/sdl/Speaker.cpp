#include "platform/sdl/Speaker.h"

#include <SDL.h>

#include "platform/sdl/Synth.h"

namespace {

// Blocks the audio callback as long as the instance exists.
class Held {
public:
    explicit Held(SDL_AudioDeviceID device) : m_device(device) { SDL_LockAudioDevice(device); }
    ~Held() { SDL_UnlockAudioDevice(m_device); }

private:
    SDL_AudioDeviceID m_device;
};

}  // namespace

Speaker::Speaker() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
    SDL_AudioSpec wanted{};
    wanted.freq = Synth::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 1;
    wanted.samples = 1024;
    wanted.userdata = this;
    wanted.callback = [](void* self, Uint8* bytes, int length) {
        static_cast<Speaker*>(self)->m_mixer.Fill(reinterpret_cast<float*>(bytes),
                                                  length / static_cast<int>(sizeof(float)));
    };
    m_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!m_device) return;
    SDL_PauseAudioDevice(m_device, 0);
    Sound::SetDevice(this);
}

Speaker::~Speaker() {
    if (!m_device) return;
    Sound::SetDevice(nullptr);
    m_makers.clear();
    SDL_CloseAudioDevice(m_device);
}

void Speaker::Make(std::function<void()> make) {
    std::erase_if(m_makers, [](const Worker& maker) { return !maker.IsRunning(); });
    m_makers.emplace_back([make = std::move(make)](std::stop_token) { make(); });
}

void Speaker::PlayMusic(const std::string& name) {
    {
        const Held held(m_device);
        m_mixer.StopMusic();
        m_musicName = name;
    }
    Make([this, name] {
        Mixer::Clip clip = Mixer::Keep(Synth::Music(name));
        const Held held(m_device);
        if (m_musicName == name) m_mixer.PlayMusic(std::move(clip));  // the track may have changed by now
    });
}

void Speaker::StopMusic() {
    const Held held(m_device);
    m_mixer.StopMusic();
    m_musicName.clear();
}

void Speaker::MuteMusic(bool mute) {
    const Held held(m_device);
    m_mixer.MuteMusic(mute);
}

void Speaker::Play(const std::string& name, float volume, float pitch, float delay) {
    const std::optional<SoundKind> kind = SoundKindOf(name);
    if (!kind) return;
    {
        const Held held(m_device);
        if (const auto found = m_sounds.find(*kind); found != m_sounds.end())
            return m_mixer.Play(name, found->second, volume, pitch, delay);
    }
    Make([=, this] {
        const Mixer::Clip clip = Mixer::Keep(Synth::Sound(name));
        const Held held(m_device);
        m_mixer.Play(name, m_sounds.try_emplace(*kind, clip).first->second, volume, pitch, delay);
    });
}

void Speaker::Stop(const std::string& name) {
    const Held held(m_device);
    m_mixer.Stop(name);
}
