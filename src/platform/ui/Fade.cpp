#include "platform/ui/Fade.h"

#include <algorithm>
#include <utility>

#include "platform/scene/Time.h"
#include "platform/ui/Panel.h"

namespace {

CrossFade s_fade;
float s_seconds = 0;

// A change during a running fade starts another one, which also includes the layers of the first.
void FadeLayers(int from, int to, float seconds) {
    const bool isRunning = s_fade.former > 0;
    s_seconds = isRunning ? std::max(s_seconds, seconds) : seconds;
    s_fade = {.number = s_fade.number + 1,
              .from = isRunning ? std::min(s_fade.from, from) : from,
              .to = isRunning ? std::max(s_fade.to, to) : to,
              .former = 1};
}

void FadeLayersOf(const GameObject* changed, float seconds) {
    int from = 0;
    for (const GameObject* object = changed; object; object = object->Parent())
        if (const auto* panel = object->Get<Panel>()) from = std::max(from, panel->depth);
    int to = from;
    for (const Panel* panel : changed->GetAllBelow<Panel>(true)) to = std::max(to, panel->depth);
    FadeLayers(from, to, seconds);
}

}  // namespace

void Fade::Begin() const {
    FadeLayersOf(gameObject, seconds);
}

void Fade::Soften(const GameObject* changed, float seconds) {
    if (changed->IsActive()) FadeLayersOf(changed, seconds);
}

void Fade::SoftenAll(float seconds) {
    FadeLayers(CrossFade::Lowest, CrossFade::Highest, seconds);
}

const CrossFade* Fade::Advance() {
    constexpr float Longest =
        0.04f;  // a longer frame, in which a window was created for example, doesn't skip the fade
    static int64_t frame = 0;
    if (s_fade.former > 0 && std::exchange(frame, Time::Frame()) != Time::Frame())
        s_fade.former -= std::min(Time::UnscaledDelta(), Longest) / s_seconds;
    return s_fade.former > 0 ? &s_fade : nullptr;
}
