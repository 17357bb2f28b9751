#pragma once
#include <functional>
#include <optional>

#include "platform/scene/Component.h"

// Moves its object straight ahead for a while, reports trigger overlaps on the way, and then returns it to its start.
class MoveInLine : public Component {
public:
    using HitHandler = std::function<void(GameObject*)>;

    float MoveSpeed = 10;  // metres per second at game speed 1

    void StartLanuch(float duration, HitHandler OnHitObj, float gameSpeed);
    void ResetToBeginning();

private:
    void OnOverlap(GameObject* other) override;
    void OnDisable() override { ResetToBeginning(); }
    Routine MoveFoward();

    HitHandler m_hitHandler;
    glm::vec3 m_direction{0, 0, 1};        // direction of the movement in local space
    std::optional<glm::vec3> m_initPoint;  // start position; empty until the first launch
    float m_flightSeconds = 0;
    float elapsedTime = 0;
    float m_gameSpeed = 1;
    RoutineHandle m_moveRoutine;
};
