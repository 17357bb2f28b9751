/*
 * Keeps the state of music, groups and interface volume itself and passes requests on to a
 * SoundDevice if one is set. A request to play is first checked by name or group, then recorded in
 * playedNames, then passed on, so the record is the same with and without a device. SetDevice
 * brings a new device up to the current music state.
 */
#include "platform/services/Sound.h"

#include <deque>
#include <map>
#include <set>

#include "platform/services/SoundKind.h"

namespace {

constexpr size_t MaxPlayedNames = 200;

// Not owned: nothing here deletes it, so SetDevice has to replace it before it is destroyed.
SoundDevice* device = nullptr;
std::string currentMusic;
bool isMusicMuted = false;
float interfaceVolume = 1;
std::map<std::string, std::set<std::string>> groups;
std::deque<std::string> playedNames;

void RecordPlayedName(const std::string& name) {
    playedNames.push_back(name);
    // The 201st name pushes out the oldest.
    if (playedNames.size() > MaxPlayedNames) playedNames.pop_front();
}

bool GroupContains(const std::string& group, const std::string& name) {
    const auto found = groups.find(group);
    return found != groups.end() && found->second.contains(name);
}

}  // namespace

bool Sound::Exists(std::string_view name) {
    return SoundKindOf(name).has_value();
}

void Sound::PlayMusic(const std::string& name) {
    if (name == currentMusic || !Exists(name)) return;
    currentMusic = name;
    RecordPlayedName(name);
    if (device) device->PlayMusic(name);
}

void Sound::StopMusic() {
    // Without the cleared name, PlayMusic would ignore a request to start the same track again.
    currentMusic.clear();
    if (device) device->StopMusic();
}

void Sound::MuteMusic(bool mute) {
    isMusicMuted = mute;
    if (device) device->MuteMusic(mute);
}

const std::string& Sound::Music() {
    return currentMusic;
}
bool Sound::IsMusicMuted() {
    return isMusicMuted;
}

bool Sound::Add(const std::string& group, const std::string& name) {
    if (!Exists(name)) return false;
    groups[group].insert(name);
    return true;
}

void Sound::Play(const std::string& group, const std::string& name, float volume, std::optional<float> pitch,
                 float delay) {
    if (!GroupContains(group, name)) return;
    RecordPlayedName(name);
    if (device) device->Play(name, volume, pitch.value_or(1), delay);
}

void Sound::Stop(const std::string& group, const std::string& name) {
    if (device && GroupContains(group, name)) device->Stop(name);
}

void Sound::RemoveGroup(const std::string& group) {
    const auto found = groups.find(group);
    if (found == groups.end()) return;
    // Stop only acts on members of the group, so the group must still exist during this loop.
    for (const std::string& name : found->second) Stop(group, name);
    groups.erase(found);
}

void Sound::PlayInterfaceSound(const std::string& name) {
    // At volume 0 the sound isn't recorded either.
    if (interfaceVolume <= 0 || !Exists(name)) return;
    RecordPlayedName(name);
    if (device) device->Play(name, interfaceVolume, 1, 0);
}

void Sound::SetInterfaceVolume(float volume) {
    interfaceVolume = volume;
}
float Sound::InterfaceVolume() {
    return interfaceVolume;
}
std::vector<std::string> Sound::PlayedNames() {
    return {playedNames.begin(), playedNames.end()};
}

void Sound::ClearPlayedNames() {
    playedNames.clear();
}

void Sound::SetDevice(SoundDevice* newDevice) {
    device = newDevice;
    if (!device) return;
    // Muting comes first, so that muted music isn't heard for a moment when the track starts.
    device->MuteMusic(isMusicMuted);
    if (!currentMusic.empty()) device->PlayMusic(currentMusic);
}
