#pragma once

#include <string>

#include "platform/scene/Component.h"

// The one music track; it plays on across scene changes.
class BGMManager : public Component {
public:
    static BGMManager* Instance() { return s_instance.Get(); }

    void PlayBGM(const std::string& bgm);  // goes on when it plays already
    void Stop();
    void Mute(bool value);

private:
    void OnCreate() override;

    static Ref<BGMManager> s_instance;
};
