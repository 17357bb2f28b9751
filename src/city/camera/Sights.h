#pragma once

#include "platform/field/Renderer.h"
#include "platform/ui/Gestures.h"

// A model that the player can turn by dragging. It turns back when released.
class DragToRotate : public Component {
private:
    void OnStart() override;
    void OnDrag(const Gesture& gesture);
    void OnDragEnd(const Gesture& gesture);
    Routine TurnBack();

    glm::quat m_restRotation{1, 0, 0, 0};
};

// Keeps its object turned towards the target object.
class TargetCamera : public Component {
public:
    GameObject* target = nullptr;
    bool followTarget = true;

private:
    void OnFrame() override;
};

// Turns its object towards the camera.
class BillBoardRotation : public Component {
public:
    Ref<Camera> cameraToLookAt;  // the main camera if null

private:
    void OnFrame() override;
};

// Applies a scene's fog settings when the scene is created, and resets them when it is destroyed.
class SceneRenderSetting : public Component {
public:
    Fog fog;

private:
    void OnCreate() override { Fog::Current() = fog; }
    void OnDestroy() override { Fog::Current() = {}; }
};
