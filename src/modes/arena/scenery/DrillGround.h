#pragma once

#include "platform/ui/Ink.h"
#include "platform/ui/OpaqueBackground.h"

// A wooden post that fades into the mist at the bottom. Its upper end is the upper edge of the widget.
class WoodenPost : public Widget {
public:
    Color woodColor = Color::Bytes(100, 72, 54);
    Color band = Color::Bytes(40, 34, 32);  // colour of the cloth around the post; alpha 0: none
    float fade = 0.7f;                      // fraction of the length, from the top, where fading begins
    int seed = 1;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

    static void Paint(Mesh& mesh, const WoodenPost& post, glm::vec2 top);

private:
    Mesh m_mesh;
    float m_meshPostLength = 0;
};

// The background of the arena: a pale sun, hills, and the posts of other players.
class DrillGround : public OpaqueBackground {
public:
    glm::vec2 sunPosition{392, 176};
    float sunRadius = 142;
    float rise = 230;  // how much higher the posts at the right are than those at the left
    int seed = 1;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    void Paint();
    Mesh m_sky, m_hillsAndPosts;
};
