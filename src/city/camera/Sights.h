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

    glm::quat m_rest{1, 0, 0, 0};
};

// Keeps its object turned towards another one.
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

// Sets the fog of a scene while the scene exists.
class SceneRenderSetting : public Component {
public:
    Fog fog;

private:
    void OnCreate() override { Fog::Now() = fog; }
    void OnDestroy() override { Fog::Now() = {}; }
};
