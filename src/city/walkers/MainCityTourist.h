#pragma once

#include "platform/scene/Component.h"

class DisplayFighter;

enum class TourAction { Think = 0, Attack = 1, Run = 2, ShowSlaverInfo = 3 };

// A slave in the city: he randomly runs between points, strikes a blow or stands still. When tapped, he turns towards
// the camera.
class MainCityTourist : public Component {
public:
    int slaveId = 0;
    std::vector<glm::vec3> movePath;  // points between which the slave walks
    float moveSpeed = 4;              // metres per second
    DisplayFighter* figure = nullptr;

    Handler<int> onTurnedToCamera;  // called with slaveId after the slave has turned

    void ShowSlaverInfoAni();

private:
    static constexpr int runProb = 50, attackProb = 30;  // percent; otherwise the slave stands still

    void OnFrame() override;
    void StartAction(Routine action);
    Routine Think();
    Routine Attack();
    Routine MoveToPoint(glm::vec3 point);
    Routine ShowSlaverInfo();

    TourAction curState = TourAction::Think;
    bool actionEnd = true;
    RoutineHandle curCoroutine;
};
