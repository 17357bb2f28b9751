#pragma once

#include "platform/field/Renderer.h"
#include "platform/ui/Gestures.h"

// A figure in a scene that the finger turns; let go, it turns back.
class DragToRotate : public Component {
private:
    void OnStart() override;
    void OnDrag(const Gesture& gesture);
    void OnDragEnd(const Gesture& gesture);
    Routine TurnBack();

    glm::quat m_rest{1, 0, 0, 0};
};

// Keeps its object, such as a camera, turned to another one.
class TargetCamera : public Component {
public:
    GameObject* target = nullptr;
    bool followTarget = true;

private:
    void OnFrame() override;
};

// Turns its object to whoever looks at the scene.
class BillBoardRotation : public Component {
public:
    Ref<Camera> cameraToLookAt;  // the main one unless it is set

private:
    void OnFrame() override;
};

// The air of a scene.
class SceneRenderSetting : public Component {
public:
    Fog fog;

private:
    void OnCreate() override { Fog::Now() = fog; }
    void OnDestroy() override { Fog::Now() = {}; }
};
