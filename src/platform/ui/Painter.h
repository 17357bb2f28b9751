#pragma once

#include <glm/vec2.hpp>
#include <span>
#include <string_view>

#include "platform/ui/Color.h"
#include "platform/ui/Mesh.h"

// Everything that is seen is drawn through this: ink, paper, text. Places are in the interface's units (1280 x 720,
// the origin in the middle of the screen, y upward), relative to the transforms pushed before.
class Painter {
public:
    virtual ~Painter() = default;

    // Moves, turns (degrees, counter-clockwise), scales and fades all that is drawn until the matching Pop.
    virtual void Push(glm::vec2 move, float degrees = 0, glm::vec2 scale = glm::vec2(1), float alpha = 1) = 0;
    virtual void Pop() = 0;
    virtual void PushClip(glm::vec2 center, glm::vec2 size) = 0;  // narrows the clip in force
    virtual void PopClip() = 0;

    virtual void Box(glm::vec2 center, glm::vec2 size, float radius, Color top, Color bottom) = 0;
    void Box(glm::vec2 center, glm::vec2 size, float radius, Color color) { Box(center, size, radius, color, color); }
    virtual void Frame(glm::vec2 center, glm::vec2 size, float radius, float width, Color color) = 0;
    virtual void Shadow(glm::vec2 center, glm::vec2 size, float radius, float blur, Color color) = 0;
    virtual void Ellipse(glm::vec2 center, glm::vec2 radii, Color inner, Color outer) = 0;
    virtual void Ring(glm::vec2 center, glm::vec2 radii, float width, Color color) = 0;
    virtual void Line(glm::vec2 from, glm::vec2 to, float fromWidth, float toWidth, Color color) = 0;
    // A fan around the first point; one colour a point.
    virtual void Fan(std::span<const glm::vec2> points, std::span<const Color> colors) = 0;
    // What was worked out before; of a stroke also just the first part of its way.
    virtual void Draw(const Mesh& mesh, Color tint = {}, float part = 1) = 0;
    virtual float Pixel() const = 0;  // the units that a pixel takes here

    // One line of text; anchor (0, 0) puts its middle at the place, (-1, 0) its left end, (1, 0) its right end.
    virtual void Text(glm::vec2 place, std::string_view text, float size, Color color, glm::vec2 anchor = {0, 0}) = 0;
    // The size that a line of text takes. Works without any display and is the same everywhere.
    static glm::vec2 Measure(std::string_view text, float size);
};
