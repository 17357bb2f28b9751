#include "platform/services/Sound.h"

#include <deque>
#include <map>
#include <set>

#include "platform/services/SoundKind.h"

namespace {

constexpr size_t KeptNames = 200;

SoundDevice* device = nullptr;
std::string music;
bool musicMuted = false;
float interfaceVolume = 1;
std::map<std::string, std::set<std::string>> groups;
std::deque<std::string> played;

void Remember(const std::string& name) {
    played.push_back(name);
    if (played.size() > KeptNames) played.pop_front();
}

bool Holds(const std::string& group, const std::string& name) {
    const auto found = groups.find(group);
    return found != groups.end() && found->second.contains(name);
}

}  // namespace

bool Sound::Exists(std::string_view name) {
    return SoundKindOf(name).has_value();
}

void Sound::PlayMusic(const std::string& name) {
    if (name == music || !Exists(name)) return;
    music = name;
    Remember(name);
    if (device) device->PlayMusic(name);
}

void Sound::StopMusic() {
    music.clear();
    if (device) device->StopMusic();
}

void Sound::MuteMusic(bool mute) {
    musicMuted = mute;
    if (device) device->MuteMusic(mute);
}

const std::string& Sound::Music() {
    return music;
}
bool Sound::IsMusicMuted() {
    return musicMuted;
}

bool Sound::Add(const std::string& group, const std::string& name) {
    if (!Exists(name)) return false;
    groups[group].insert(name);
    return true;
}

void Sound::Play(const std::string& group, const std::string& name, float volume, std::optional<float> pitch,
                 float delay) {
    if (!Holds(group, name)) return;
    Remember(name);
    if (device) device->Play(name, volume, pitch.value_or(1), delay);
}

void Sound::Stop(const std::string& group, const std::string& name) {
    if (device && Holds(group, name)) device->Stop(name);
}

void Sound::RemoveGroup(const std::string& group) {
    const auto found = groups.find(group);
    if (found == groups.end()) return;
    for (const std::string& name : found->second) Stop(group, name);
    groups.erase(found);
}

void Sound::PlayInterface(const std::string& name) {
    if (interfaceVolume <= 0 || !Exists(name)) return;
    Remember(name);
    if (device) device->Play(name, interfaceVolume, 1, 0);
}

void Sound::SetInterfaceVolume(float volume) {
    interfaceVolume = volume;
}
float Sound::InterfaceVolume() {
    return interfaceVolume;
}
std::vector<std::string> Sound::Played() {
    return {played.begin(), played.end()};
}

void Sound::ForgetPlayed() {
    played.clear();
}

void Sound::SetDevice(SoundDevice* newDevice) {
    device = newDevice;
    if (!device) return;
    device->MuteMusic(musicMuted);
    if (!music.empty()) device->PlayMusic(music);
}
