#pragma once

#include <functional>

#include "platform/scene/Component.h"
#include "platform/ui/CrossFade.h"

// Lets its object appear and disappear gradually: whenever the object is shown, hidden or destroyed, the last picture
// of its panel fades out over the new one. This only affects the drawing: taps reach the new state at once, and the
// object can be reset or destroyed while its last picture is still visible.
class Fade : public Component {
public:
    static constexpr float DefaultSeconds = 0.2f;

    float seconds = DefaultSeconds;

    // Shows another change of an object gradually, such as a different hero in the same place. Call it before or after
    // the change, in the same frame. Does nothing if the object is hidden.
    static void FadeChange(const GameObject* changedObject);
    // Makes a change that moves instead of fading, such as rows that are pushed down. It starts no fade.
    static void ChangeWithoutFade(const std::function<void()>& change);
    static void FadeWholeScreen(float seconds = DefaultSeconds);  // for a change of the whole picture

    // Continues the running fade, once per frame. Returns null if there is none.
    static const CrossFade* Advance();

    void OnEnable() override { BeginFade(); }
    void OnDisable() override { BeginFade(); }

private:
    void BeginFade() const;
};
