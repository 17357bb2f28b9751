#pragma once

#include <string>
#include <vector>

#include "platform/scene/Component.h"

class EffectController;
class FighterUI;

// Test components for developers, to be added to an object by hand. The game doesn't use them.

// Shows all effects of the scene at their positions after a delay.
class EffectTest : public Component {
public:
    float delay = 0;
    std::vector<EffectController*> allEffect;

private:
    void OnStart() override;
};

// Repeatedly shows every kind of text and bar over a fighter's head.
class HudTest : public Component {
public:
    FighterUI* ui = nullptr;
    GameObject* target = nullptr;
    float interval = 1;
    float elapese = 0;

private:
    void OnFrame() override;
};

// Keeps its object turned towards a point.
class lookTest : public Component {
public:
    glm::vec3 target{0};

private:
    void OnFrame() override { gameObject->LookAt(target); }
};
