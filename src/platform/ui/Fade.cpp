#include "platform/ui/Fade.h"

#include <algorithm>
#include <utility>

#include "platform/scene/Time.h"
#include "platform/ui/Panel.h"

namespace {

CrossFade s_fade;
float s_fadeSeconds = 0;
bool s_isSuppressed = false;
int s_shownFrames = 0;  // frames that have shown the running fade

// A change during a running fade starts another one, which also includes the layers of the first.
void FadeLayers(int minDepth, int maxDepth, float seconds) {
    if (s_isSuppressed) return;
    const bool isRunning = s_fade.previousOpacity > 0;
    s_fadeSeconds = isRunning ? std::max(s_fadeSeconds, seconds) : seconds;
    s_fade = {.id = s_fade.id + 1,
              .minDepth = isRunning ? std::min(s_fade.minDepth, minDepth) : minDepth,
              .maxDepth = isRunning ? std::max(s_fade.maxDepth, maxDepth) : maxDepth,
              .previousOpacity = 1};
    s_shownFrames = 0;
}

void FadeLayersOf(const GameObject* changedObject, float seconds) {
    int minDepth = 0;
    for (const GameObject* object = changedObject; object; object = object->Parent())
        if (const auto* panel = object->Get<Panel>()) minDepth = std::max(minDepth, panel->depth);
    int maxDepth = minDepth;
    for (const Panel* panel : changedObject->FindAllInSubtree<Panel>(true)) maxDepth = std::max(maxDepth, panel->depth);
    FadeLayers(minDepth, maxDepth, seconds);
}

}  // namespace

void Fade::BeginFade() const {
    FadeLayersOf(gameObject, seconds);
}

void Fade::FadeChange(const GameObject* changedObject) {
    if (changedObject->IsActive()) FadeLayersOf(changedObject, DefaultSeconds);
}

void Fade::ChangeWithoutFade(const std::function<void()>& change) {
    const bool wasSuppressed = std::exchange(s_isSuppressed, true);
    change();
    s_isSuppressed = wasSuppressed;
}

void Fade::FadeWholeScreen(float seconds) {
    FadeLayers(CrossFade::MinDepth, CrossFade::MaxDepth, seconds);
}

const CrossFade* Fade::Advance() {
    // A slow frame doesn't skip a part of the fade. The one in which it starts is often slow, since it creates textures
    // or a window; its length is the delta of the second frame.
    constexpr float MaxFrameSeconds = 0.04f, MaxFirstFrameSeconds = 1 / 60.0f;
    // Not the delta of the last update, since several updates can belong to one drawn frame.
    static double lastTime = 0;
    const auto frameSeconds = static_cast<float>(Time::RealNow() - std::exchange(lastTime, Time::RealNow()));
    if (s_fade.previousOpacity > 0 && frameSeconds > 0) {
        const float maxSeconds = s_shownFrames++ < 2 ? MaxFirstFrameSeconds : MaxFrameSeconds;
        s_fade.previousOpacity -= std::min(frameSeconds, maxSeconds) / s_fadeSeconds;
    }
    return s_fade.previousOpacity > 0 ? &s_fade : nullptr;
}
