#pragma once
#include "platform/ui/Ui.h"

class DisplayFighter;

// The touch area over a fighter's model in a window. A tap makes the model react, and a drag turns it until it is
// released.
class UIDisplayFighterControl : public Component {
public:
    GameObject* targetTrans = nullptr;  // the object that a drag turns

    void SetCurDisplayFighter(DisplayFighter* fighter);

private:
    void OnCreate() override;
    void ClickOn();
    void DragObj(GameObject*, glm::vec2 delta);
    void DragEnd();
    Routine BackToNormal();

    Ref<DisplayFighter> curFighter;
    glm::quat initRot{1, 0, 0, 0};
    RoutineHandle m_turnBackRoutine;
};
