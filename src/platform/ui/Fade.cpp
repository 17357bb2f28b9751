#include "platform/ui/Fade.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "platform/scene/SwitchedObjects.h"
#include "platform/scene/Time.h"

static std::vector<Fade*>& Running() {
    static std::vector<Fade*> running;
    return running;
}

static bool IsRunning(const Fade* fade) {
    return std::ranges::find(Running(), fade) != Running().end();
}

float Fade::OpacityOf(const GameObject* object) {
    const bool isShown = object->ActiveSelf();
    for (const Fade* fade : Running()) {
        const bool wasSwitched = std::ranges::count(fade->m_switched, object) % 2 == 1;
        if (wasSwitched && object->IsBelow(fade->m_hidden)) return isShown ? 0 : 1;
    }
    for (const Fade* fade : Running()) {
        if (isShown ? !fade->m_hidden && fade->gameObject == object : fade->m_hidden == object) return fade->m_opacity;
    }
    return isShown ? 1 : 0;
}

std::vector<const GameObject*> Fade::FadingOut() {
    std::vector<const GameObject*> objects;
    for (const Fade* fade : Running())
        if (fade->m_hidden) objects.push_back(fade->gameObject);
    return objects;
}

bool Fade::Advance() {
    // A longer frame, in which a window was created for example, doesn't skip the fade.
    constexpr float Longest = 0.05f;
    static int64_t frame = 0;
    if (std::exchange(frame, Time::Frame()) != Time::Frame()) {
        std::erase_if(Running(), [&](Fade* fade) {
            const float step = std::min(Time::UnscaledDelta(), Longest) / fade->seconds;
            fade->m_opacity = std::clamp(fade->m_opacity + (fade->m_hidden ? -step : step), 0.0f, 1.0f);
            return fade->m_opacity == (fade->m_hidden ? 0.0f : 1.0f);
        });
    }
    return !Running().empty();
}

void Fade::Finish() {
    Running().clear();
}

void Fade::OutAndDestroy(GameObject* object) {
    auto* fade = object->GetBelow<Fade>();
    if (!fade) return Destroy(object);
    fade->gameObject->SetActive(false);
    fade->DestroyAfterwards(object);
}

void Fade::DestroyAfterwards(GameObject* object) {
    After(0, [this, object] {
        Advance();  // does nothing if the frame was drawn already; without a window no frame is drawn
        IsRunning(this) ? DestroyAfterwards(object) : Destroy(object);
    });
}

void Fade::OnEnable() {
    m_hidden = nullptr;
    m_switched.clear();
    if (IsRunning(this)) return;  // continues with the current opacity
    m_opacity = 0;
    Running().push_back(this);
}

void Fade::OnDisable() {
    if (IsRunning(this) && m_opacity == 0) {  // it was never drawn
        std::erase(Running(), this);
        return;
    }
    const GameObject* hidden = gameObject;
    while (const GameObject* above = hidden->Parent()) {
        if (above->IsActive()) break;
        if (above->Get<Fade>()) return;  // fades out with that object
        hidden = above;
    }
    m_hidden = hidden;
    m_switched = SwitchedObjects();
    std::erase_if(m_switched, [&](const GameObject* each) { return each == m_hidden || !each->IsBelow(m_hidden); });
    if (IsRunning(this)) return;
    m_opacity = 1;
    Running().push_back(this);
}

void Fade::OnDestroy() {
    std::erase(Running(), this);
}
