#pragma once

#include <string>

#include "platform/field/Renderer.h"
#include "platform/scene/Animator.h"

// A round chess piece with its character: a fighter, a lord, a beast, a horse. It moves as the animator above it says:
// hops when it strikes, tilts when it is hit, falls when it dies.
class Piece : public Renderer {
public:
    std::string text;
    Color color = Ink::Black;
    float size = 2.4f;  // across, in metres
    Ref<Animator> animator;

    float Height() const { return size * 1.05f; }  // where what belongs above its head may begin

    void OnCreate() override;
    void Paint(Painter& painter) override;
    void PaintSeen(Painter& painter, const Camera& camera) override;

private:
    struct Pose {
        glm::vec2 move{0};
        float degrees = 0;
        glm::vec2 scale{1};
        float alpha = 1;
    };
    Pose Now() const;

    float m_facing = 1;  // to the right of who looks, or to the left
};
