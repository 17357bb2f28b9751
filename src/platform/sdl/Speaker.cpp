#include "platform/sdl/Speaker.h"

#include <SDL.h>

#include <algorithm>

#include "platform/sdl/Synth.h"

namespace {

// The sound's own thread stands still while this exists.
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
        static_cast<Speaker*>(self)->Fill(reinterpret_cast<float*>(bytes), length / static_cast<int>(sizeof(float)));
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

void Speaker::With(const std::string& name, std::function<void(const Clip&)> use) {
    {
        const Held held(m_device);
        if (auto found = m_clips.find(name); found != m_clips.end()) {
            use(found->second);
            return;
        }
    }
    std::erase_if(m_makers, [](const Worker& maker) { return !maker.IsRunning(); });
    m_makers.emplace_back([this, name, use = std::move(use)](std::stop_token) {
        Clip clip = Sound::Kind(name) == "BGM" ? Synth::Music(name) : Synth::Sound(name);
        const Held held(m_device);
        use(m_clips.try_emplace(name, std::move(clip)).first->second);
    });
}

void Speaker::PlayMusic(const std::string& name) {
    StopMusic();
    {
        const Held held(m_device);
        m_musicName = name;
    }
    With(name, [this, name](const Clip& clip) {
        if (m_musicName != name) return;  // another piece was asked for meanwhile
        m_music = &clip;
        m_musicAt = 0;
    });
}

void Speaker::StopMusic() {
    const Held held(m_device);
    m_music = nullptr;
    m_musicName.clear();
}

void Speaker::MuteMusic(bool mute) {
    const Held held(m_device);
    m_musicMuted = mute;
}

void Speaker::Play(const std::string& name, float volume, float pitch, float delay) {
    constexpr size_t MostVoices = 24;
    constexpr double Together = 0.05 * Synth::Rate;  // what strikes several at once is heard once, not louder
    With(std::string(Sound::Kind(name)), [=, this](const Clip& clip) {
        const bool isHeard = std::ranges::any_of(
            m_voices, [&](const Voice& voice) { return voice.clip == &clip && voice.at >= 0 && voice.at < Together; });
        if (m_voices.size() < MostVoices && (!isHeard || delay > 0))
            m_voices.push_back({name, &clip, volume, pitch, -static_cast<double>(delay) * Synth::Rate});
    });
}

void Speaker::Stop(const std::string& name) {
    const Held held(m_device);
    std::erase_if(m_voices, [&](const Voice& voice) { return voice.name == name; });
}

void Speaker::Fill(float* values, int count) {
    std::fill(values, values + count, 0.0f);
    for (int i = 0; i < count && m_music; ++i) {
        // Muted and heard again without a crack.
        m_musicVolume += ((m_musicMuted ? 0.0f : 1.0f) - m_musicVolume) * 0.0005f;
        values[i] += (*m_music)[m_musicAt] * m_musicVolume;
        m_musicAt = (m_musicAt + 1) % m_music->size();
    }
    for (Voice& voice : m_voices) {
        for (int i = 0; i < count; ++i) {
            if (voice.at >= 0 && voice.at < voice.clip->size())
                values[i] += (*voice.clip)[static_cast<size_t>(voice.at)] * voice.volume;
            voice.at += voice.at < 0 ? 1 : voice.pitch;
        }
    }
    std::erase_if(m_voices, [](const Voice& voice) { return voice.at >= static_cast<double>(voice.clip->size()); });
    for (int i = 0; i < count; ++i) values[i] = std::clamp(values[i], -1.0f, 1.0f);
}
