#pragma once

#include <string>

#include "platform/field/Renderer.h"
#include "platform/scene/Animator.h"

// A round chess piece with its character: a fighter, a lord, a beast, a horse. It moves as the animator above it says:
// hops when it strikes, tilts when it is hit, falls when it dies. Bodies never block each other, so where several stand
// in one place their pictures step aside.
class Piece : public Renderer {
public:
    std::string text;
    Color color = Ink::Black;
    float size = 2.4f;  // across, in metres
    Ref<Animator> animator;

    float Height() const { return size * 1.05f; }  // where what belongs above its head may begin

    const glm::vec3& Aside() const { return m_aside; }  // how far it is drawn from its place

    void OnCreate() override;
    void OnAnimate() override;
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

    glm::vec3 m_aside{0};
    float m_facing = 1;  // to the right of who looks, or to the left
};
