#pragma once
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/fx/BaseEffect.h"

class TweenPosition;

// Moves the camera with the squad to the next stage.
class BattleCamerMove : public BaseGameEntity {
public:
    std::vector<float> zOffsetList;  // z coordinate of the camera for each stage
    TweenPosition* move = nullptr;
    float speed = 10;  // metres per second

private:
    void Init() override;
    void OnStageStart();

    size_t index = 0;
};

// Shakes the camera or another object, also while the game is paused.
class CameraShakeEffect : public BaseEffect {
public:
    GameObject* target = nullptr;  // object to shake; null: the main camera
    glm::vec3 shakeAmount{0};      // degrees around each axis
    float shakeTime = 0;

    void StartShow() override;

private:
    void Shake();
};

// Shakes the camera at each critical hit.
class CritShake : public BaseGameEntity {
public:
    CameraShakeEffect* shakeEffect = nullptr;

private:
    void Init() override;
    void OnCrit() { shakeEffect->StartShow(); }
};

// An invisible trigger that registers fighters when they walk onto the field.
class AirWall : public Component {
    void OnOverlap(GameObject* other) override;
};
