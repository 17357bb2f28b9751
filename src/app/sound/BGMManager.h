#pragma once

#include <string>

#include "platform/scene/Component.h"

// Plays the background music, which continues across scene changes.
class BGMManager : public Component {
public:
    static BGMManager* Instance() { return s_instance.Get(); }

    void PlayBGM(const std::string& bgm);  // does nothing if this track is already playing
    void Stop();
    void Mute(bool value);

private:
    void OnCreate() override;

    static Ref<BGMManager> s_instance;
};
