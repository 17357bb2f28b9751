/*
 * Forwards requests to Sound for the group in SceneSoundGroup, and drops them if the name is empty
 * or Mute is set.
 */
#include "app/sound/SoundManager.h"

#include "platform/services/Sound.h"

std::string SoundManager::SceneSoundGroup;
bool SoundManager::Mute = false;

// Returns false without calling Sound::Add for an empty name or while Mute is set.
bool SoundManager::AddSound(const std::string& name) {
    return !name.empty() && !Mute && Sound::Add(SceneSoundGroup, name);
}

void SoundManager::PlaySound(const std::string& name, float volumePercentage, std::optional<float> pitch,
                             float delaySoundTime) {
    if (!name.empty() && !Mute) Sound::Play(SceneSoundGroup, name, volumePercentage, pitch, delaySoundTime);
}

void SoundManager::StopSound(const std::string& name) {
    if (!name.empty() && !Mute) Sound::Stop(SceneSoundGroup, name);
}
