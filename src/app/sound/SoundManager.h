#pragma once

#include <optional>
#include <string>

// Plays sounds by name from the sound group of the current battle scene.
struct SoundManager {
    static std::string SceneSoundGroup;
    static bool Mute;

    static bool AddSound(const std::string& name);
    static void PlaySound(const std::string& name, float volumePercentage = 1, std::optional<float> pitch = {},
                          float delaySoundTime = 0);
    static void StopSound(const std::string& name);
};
