#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The machine's side of sound; the window sets it where a device exists.
class SoundDevice {
public:
    virtual ~SoundDevice() = default;
    virtual void PlayMusic(const std::string& name) = 0;  // from the start, again and again
    virtual void StopMusic() = 0;
    virtual void MuteMusic(bool mute) = 0;
    virtual void Play(const std::string& name, float volume, float pitch, float delay) = 0;
    virtual void Stop(const std::string& name) = 0;
};

// Music and sounds by name. Everything works the same without a device; only nobody hears it.
namespace Sound {

// A clip's name tells what is heard: it contains "BGM", "special", "dead", a weapon ("sword", "blade", "spear",
// "staff", "bow"), what a skill calls up ("fire", "thunder", "frost", "heal"), "beast", "horse", "win", "lose" or
// "button", in any case. There is no clip with another name.
std::string_view Kind(std::string_view name);  // that word as it stands here, or empty
bool Exists(std::string_view name);

// One music source. The same name goes on playing, a missing clip changes nothing; muted, it runs on silently.
void PlayMusic(const std::string& name);
void StopMusic();
void MuteMusic(bool mute);
const std::string& Music();  // what plays, or empty
bool IsMusicMuted();

// Named groups of sounds. A group plays only what was added to it; a scene takes its group away when it goes.
bool Add(const std::string& group, const std::string& name);  // false when there is no such clip
void Play(const std::string& group, const std::string& name, float volume = 1, std::optional<float> pitch = {},
          float delay = 0);
void Stop(const std::string& group, const std::string& name);
void RemoveGroup(const std::string& group);

void PlayInterface(const std::string& name);  // the sound of a button and its like
void SetInterfaceVolume(float volume);
float InterfaceVolume();

std::vector<std::string> Played();  // the last 200 sounds and pieces of music, oldest first
void SetDevice(SoundDevice* device);

}  // namespace Sound
