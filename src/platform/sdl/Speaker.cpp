/*
 * Plays synthesised music and sounds through an SDL audio device. A detached thread opens the
 * device, StartOpenedDevice polls for it, and only then is this object registered with Sound. Play
 * and PlayMusic generate missing clips on workers and hand them to the mixer, from which the audio
 * callback fills its buffer. Clips are generated outside the device lock, since holding it that
 * long would stall the callback.
 */
#include "platform/sdl/Speaker.h"

#include <SDL.h>

#include <chrono>
#include <thread>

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

void IgnoreAlsaError(const char*, int, const char*, int, const char*, ...) {}

// Without a sound card, ALSA would print eight errors.
void SilenceAlsa() {
    void* library = SDL_LoadObject("libasound.so.2");
    void* setHandler = library ? SDL_LoadFunction(library, "snd_lib_error_set_handler") : nullptr;
    // The library isn't unloaded, so the handler stays installed for the whole process. If the
    // library or the function is missing, nothing is changed.
    if (setHandler) reinterpret_cast<int (*)(decltype(&IgnoreAlsaError))>(setHandler)(IgnoreAlsaError);
}

// Returns a paused device, or 0 if there is none. The mixer isn't used before the device is started.
SDL_AudioDeviceID OpenDevice(Mixer* mixer) {
    SilenceAlsa();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return 0;
    SDL_AudioSpec audioSpec{};
    audioSpec.freq = Synth::Rate;
    audioSpec.format = AUDIO_F32SYS;
    audioSpec.channels = 1;
    audioSpec.samples = 1024;
    audioSpec.userdata = mixer;
    audioSpec.callback = [](void* userdata, Uint8* bytes, int length) {
        static_cast<Mixer*>(userdata)->Fill(reinterpret_cast<float*>(bytes), length / static_cast<int>(sizeof(float)));
    };
    // As no changes to the format are allowed, SDL converts where necessary and the callback gets
    // what was requested: 4096 bytes are 1024 mono floats.
    return SDL_OpenAudioDevice(nullptr, 0, &audioSpec, nullptr, 0);
}

}  // namespace

// Opening a device can't be cancelled, so the thread is detached. It only uses SDL, and may outlive the speaker.
Speaker::Speaker() {
    std::packaged_task<SDL_AudioDeviceID()> openDevice([mixer = &m_mixer] { return OpenDevice(mixer); });
    m_openedDevice = openDevice.get_future();
    std::thread(std::move(openDevice)).detach();
}

void Speaker::StartOpenedDevice() {
    // valid() must come first, since waiting on a future that was already read is undefined.
    // Waiting for zero seconds only polls, so the frame isn't held up.
    if (!m_openedDevice.valid() || m_openedDevice.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return;
    m_device = m_openedDevice.get();
    if (!m_device) return;
    SDL_PauseAudioDevice(m_device, 0);
    Sound::SetDevice(this);
}

Speaker::~Speaker() {
    if (!m_device) return;
    Sound::SetDevice(nullptr);
    // The workers go before the device is closed, since their tasks lock it.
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
    // Makes a track that is still being generated fail the name check in PlayMusic.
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
        // If two tasks generated the same kind at once, try_emplace keeps the first clip and both
        // play that one.
        m_mixer.Play(name, m_clipsByKind.try_emplace(*kind, clip).first->second, volume, pitch, delay);
    });
}

void Speaker::Stop(const std::string& name) {
    const AudioLock lock(m_device);
    m_mixer.Stop(name);
}
