#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Interface of the audio output, set by the window if there is a device.
class SoundDevice {
public:
    virtual ~SoundDevice() = default;
    virtual void PlayMusic(const std::string& name) = 0;  // plays the track in a loop
    virtual void StopMusic() = 0;
    virtual void MuteMusic(bool mute) = 0;
    virtual void Play(const std::string& name, float volume, float pitch, float delay) = 0;
    virtual void Stop(const std::string& name) = 0;
};

// Music and sounds by name. Works without a device as well; then nothing is heard.
namespace Sound {

// Whether the name contains the word of a SoundKind.
bool Exists(std::string_view name);

// The single music track. Playing the same name again continues it; an unknown name is ignored. Muted music continues
// silently.
void PlayMusic(const std::string& name);
void StopMusic();
void MuteMusic(bool mute);
const std::string& Music();  // name of the current track, or empty
bool IsMusicMuted();

// Groups of sounds. A group only plays sounds that were added to it.
bool Add(const std::string& group, const std::string& name);  // false if there is no such sound
void Play(const std::string& group, const std::string& name, float volume = 1, std::optional<float> pitch = {},
          float delay = 0);
void Stop(const std::string& group, const std::string& name);
void RemoveGroup(const std::string& group);

void PlayInterfaceSound(const std::string& name);  // for buttons and other interface sounds
void SetInterfaceVolume(float volume);
float InterfaceVolume();

std::vector<std::string> PlayedNames();  // names of the last 200 sounds and tracks, oldest first
void ClearPlayedNames();
void SetDevice(SoundDevice* device);

}  // namespace Sound
