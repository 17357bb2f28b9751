#pragma once

#include <string>
#include <vector>

#include "platform/scene/Component.h"

class EffectController;
class FighterUI;

// Components to try things out with: they are put on an object by hand, and nothing in the game knows them.

// Shows every effect of the scene where it stands, after a while.
class EffectTest : public Component {
public:
    float delay = 0;
    std::vector<EffectController*> allEffect;

private:
    void OnStart() override;
};

// Lets the display over a fighter's head show one of everything, again and again.
class HudTest : public Component {
public:
    FighterUI* ui = nullptr;
    GameObject* target = nullptr;
    float interval = 1;
    float elapese = 0;

private:
    void OnFrame() override;
};

// Keeps its object turned to a point.
class lookTest : public Component {
public:
    glm::vec3 target{0};

private:
    void OnFrame() override { gameObject->LookAt(target); }
};
