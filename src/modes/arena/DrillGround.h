#pragma once

#include "platform/ui/Backcloth.h"
#include "platform/ui/Ink.h"

// A post of the drill ground, lit from the left, whose foot is lost in the mist. Its end is the upper edge of its size.
class Post : public Widget {
public:
    Color wood = Color::Bytes(100, 72, 54);
    Color band = Color::Bytes(40, 34, 32);  // cloth bound around it; none without alpha
    float fade = 0.7f;                      // from this part of its length on it fades
    int seed = 1;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

    static void Paint(Mesh& mesh, const Post& post, glm::vec2 top);

private:
    Mesh m_mesh;
    float m_length = 0;  // that it was painted for
};

// The ground in the morning: a pale sun, ranges of hills, and the posts of all the others.
class DrillGround : public Backcloth {
public:
    glm::vec2 sun{392, 176};
    float sunRadius = 142;
    float rise = 230;  // how much higher the posts stand on the right
    int seed = 1;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    void Paint();
    Mesh m_sky, m_far;
};
