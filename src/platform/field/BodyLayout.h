#pragma once

#include "platform/scene/Camera.h"
#include "platform/scene/Component.h"

// Draws the bodies of a battle in a line, so that none covers another one's face or health bar. Melee attackers stand
// beside their targets where possible. Bodies that have to pass others do so in front of them, below their faces in the
// picture: the space above belongs to health bars and numbers. Logical positions don't change.
//
// Create it before the fighters and their health bars, so that all of them are placed by the positions of the same
// frame.
class BodyLayout : public Component {
public:
    void OnAnimate() override;

private:
    Ref<Camera> m_camera;  // the battle's, also while a cut-in has switched it off
};
