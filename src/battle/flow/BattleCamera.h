#pragma once
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"
#include "app/fx/BaseEffect.h"

class TweenPosition;

// The rig that carries the camera: runs forward with the squad at the start of each stage.
class BattleCamerMove : public BaseGameEntity {
public:
    std::vector<float> zOffsetList;  // where it stands in each stage
    TweenPosition* move = nullptr;
    float speed = 10;  // metres a second

private:
    void Init() override;
    void OnStageStart(BaseEventBody&);

    size_t index = 0;
};

// Shakes the camera, or another object, also while the game stands still.
class CameraShakeEffect : public BaseEffect {
public:
    GameObject* target = nullptr;  // none: the main camera
    glm::vec3 shakeAmount{0};      // degrees around each axis
    float shakeTime = 0;

    void StartShow() override;

private:
    void Shake();
};

// Lets every critical hit be felt.
class CritShake : public BaseGameEntity {
public:
    CameraShakeEffect* shakeEffect = nullptr;

private:
    void Init() override;
    void OnCrit(BaseEventBody&) { shakeEffect->StartShow(); }
};

// An unseen wall that reports fighters who walk onto the field without being registered yet.
class AirWall : public Component {
    void OnTouch(GameObject* other) override;
};
