#pragma once
#include <functional>

#include "app/EngineUtils.h"
#include "platform/scene/Touching.h"

// Hands the touches of an effect's trigger to the skill that shows it.
class ColliderObj : public Component {
public:
    using HitHandler = std::function<void(GameObject*)>;

    HitHandler m_hitHandler;  // stays until it is replaced

    void StartAct(HitHandler handler) { m_hitHandler = std::move(handler); }
    // Whatever is still inside counts as touched anew.
    void Restart() {
        m_collider->SetEnabled(false);
        StartRoutine(EngineUtils::UntilNextFrameDo([this] { m_collider->SetEnabled(true); }));
    }

private:
    void OnCreate() override { m_collider = Get<Collider>(); }
    void OnEnable() override { m_collider->SetEnabled(true); }  // its effect may have ended within a restart
    void OnTouch(GameObject* other) override {
        if (m_hitHandler) m_hitHandler(other);
    }

    Collider* m_collider = nullptr;
};
