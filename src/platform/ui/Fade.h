#pragma once

#include "platform/scene/Component.h"

// Fades its object in when it is shown, and out after it, or an ancestor, was hidden. Only the picture fades: taps
// reach the object, or what is behind it, at once.
class Fade : public Component {
public:
    float seconds = 0.2f;

    // Hides the fading part of an object at once, and destroys the object after that has faded out.
    static void OutAndDestroy(GameObject* object);

    // Opacity at which an object has to be drawn now: 0 if it is hidden, unless it still fades out.
    static float OpacityOf(const GameObject* object);
    static bool Advance();  // continues all running fades, once per frame; returns false if there are none
    static void Finish();   // ends all running fades at once, for pictures of a finished screen

    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    float m_opacity = 0;                   // only valid while the fade is running
    const GameObject* m_hidden = nullptr;  // the object that was hidden: the fade's own or an ancestor
};
