#pragma once
#include <functional>

#include "app/EngineUtils.h"
#include "platform/scene/Collisions.h"

// Forwards the trigger overlaps of an effect to the skill that shows it.
class ColliderObj : public Component {
public:
    using HitHandler = std::function<void(GameObject*)>;

    HitHandler m_hitHandler;  // receives each overlapping object until the next StartAct

    void StartAct(HitHandler handler) { m_hitHandler = std::move(handler); }
    // Reports all fighters inside the effect again.
    void Restart() {
        m_collider->SetEnabled(false);
        StartRoutine(EngineUtils::UntilNextFrameDo([this] { m_collider->SetEnabled(true); }));
    }

private:
    void OnCreate() override { m_collider = Get<Collider>(); }
    void OnEnable() override { m_collider->SetEnabled(true); }  // an interrupted Restart leaves the collider disabled
    void OnOverlap(GameObject* other) override {
        if (m_hitHandler) m_hitHandler(other);
    }

    Collider* m_collider = nullptr;
};
