#pragma once

#include "platform/scene/Component.h"

class DisplayFighter;

enum class TourAction { Think = 0, Attack = 1, Run = 2, ShowSlaverInfo = 3 };

// Somebody who walks in the city: runs from place to place, tries a blow or just stands there, as chance has it.
// Tapped, he turns to whoever did so.
class MainCityTourist : public Component {
public:
    int slaveId = 0;
    std::vector<glm::vec3> movePath;  // the places between which he walks
    float moveSpeed = 4;              // metres a second
    DisplayFighter* figure = nullptr;

    Handler<int> onTurned;  // his id, once he has turned

    void ShowSlaverInfoAni();
    TourAction CurState() const { return curState; }

private:
    static constexpr int runProb = 50, attackProb = 30;  // in 100, and he thinks otherwise

    void OnFrame() override;
    void Begin(Routine action);
    Routine Think();
    Routine Attack();
    Routine MoveToPoint(glm::vec3 point);
    Routine ShowSlaverInfo();

    TourAction curState = TourAction::Think;
    bool actionEnd = true;
    RoutineHandle curCoroutine;
};
