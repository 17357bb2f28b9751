#pragma once

#include <vector>

#include "platform/scene/Component.h"

// Fades its object in when it is shown, and out after it, or an ancestor, was hidden. Only the picture fades: taps
// reach the object, or what is behind it, at once.
//
// While an object fades out, it is drawn as it was before: parts of it that were shown or hidden just before in the
// same frame, such as the pages of a window that hides them when it closes, don't change.
class Fade : public Component {
public:
    float seconds = 0.2f;

    // Closes an object for good: hides the topmost part with a Fade, and destroys the whole object as soon as that part
    // has faded out. Without a visible Fade, the object is destroyed at once.
    static void OutAndDestroy(GameObject* object);

    // Opacity at which an object has to be drawn now: 0 if it is hidden, unless it still fades out.
    static float OpacityOf(const GameObject* object);
    static std::vector<const GameObject*> FadingOut();  // may include objects below each other
    static bool Advance();  // continues all running fades, once per frame; returns false if there are none
    static void Finish();   // ends all running fades at once, for pictures of a finished screen

    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    void DestroyAfterwards(GameObject* object);

    float m_opacity = 0;                        // only valid while the fade is running
    const GameObject* m_hidden = nullptr;       // the object that was hidden: the fade's own or an ancestor
    std::vector<const GameObject*> m_switched;  // parts that were shown or hidden just before, once for each change
};
