#pragma once
#include <functional>
#include <optional>

#include "platform/scene/Component.h"

// Moves its object straight on for a while, reports what it touches, and then stands at its start again.
class MoveInLine : public Component {
public:
    using HitHandler = std::function<void(GameObject*)>;

    float MoveSpeed = 10;  // metres a second, at game speed 1

    void StartLanuch(float duration, HitHandler OnHitObj, float gameSpeed);
    void ResetToBeginning();

private:
    void OnTouch(GameObject* other) override;
    void OnDisable() override { ResetToBeginning(); }
    Routine MoveFoward();

    HitHandler m_hitHandler;
    glm::vec3 m_direction{0, 0, 1};        // in its own space
    std::optional<glm::vec3> m_initPoint;  // none until it was launched
    float m_duration = 0;
    float elapsedTime = 0;
    float m_gameSpeed = 1;
    RoutineHandle m_moving;
};
