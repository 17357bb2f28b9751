#pragma once
#include "platform/ui/Ui.h"

class DisplayFighter;

// The area over a model in a window: a tap makes the model react, a drag turns it, and when it is let go it turns back.
class UIDisplayFighterControl : public Component {
public:
    GameObject* targetTrans = nullptr;  // what is turned

    void SetCurDisplayFighter(DisplayFighter* fighter) { curFighter = fighter; }

private:
    void OnCreate() override;
    void ClickOn(GameObject*);
    void DragObj(GameObject*, glm::vec2 delta);
    void DragEnd(GameObject*);
    Routine BackToNormal();

    Ref<DisplayFighter> curFighter;
    glm::quat initRot{1, 0, 0, 0};
    RoutineHandle m_turningBack;
};
