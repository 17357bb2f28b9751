#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <span>
#include <string_view>

#include "platform/ui/Color.h"
#include "platform/ui/Mesh.h"

struct CrossFade;

// The interface for all drawing. Positions are in interface units (origin in the centre, y upwards; see Screen),
// relative to the current transform.
class Painter {
public:
    virtual ~Painter() = default;

    // Adds a transform until the matching Pop: translation, rotation in degrees counter-clockwise, scale and opacity.
    virtual void Push(glm::vec2 offset, float degrees = 0, glm::vec2 scale = glm::vec2(1), float alpha = 1) = 0;
    virtual void Pop() = 0;
    virtual void PushClip(glm::vec2 center, glm::vec2 size) = 0;  // intersects with the current clip
    virtual void PopClip() = 0;

    virtual void Box(glm::vec2 center, glm::vec2 size, float radius, Color top, Color bottom) = 0;
    void Box(glm::vec2 center, glm::vec2 size, float radius, Color color) { Box(center, size, radius, color, color); }
    virtual void Frame(glm::vec2 center, glm::vec2 size, float radius, float width, Color color) = 0;
    virtual void Shadow(glm::vec2 center, glm::vec2 size, float radius, float blur, Color color) = 0;
    virtual void Ellipse(glm::vec2 center, glm::vec2 radii, Color inner, Color outer) = 0;
    virtual void Ring(glm::vec2 center, glm::vec2 radii, float width, Color color) = 0;
    virtual void Line(glm::vec2 from, glm::vec2 to, float fromWidth, float toWidth, Color color) = 0;
    // A triangle fan around the first point, with one colour per point.
    virtual void Fan(std::span<const glm::vec2> points, std::span<const Color> colors) = 0;
    // Draws a mesh. drawnFraction < 1 draws only the first part of its triangles, for growing strokes.
    virtual void Draw(const Mesh& mesh, Color tint = {}, float drawnFraction = 1) = 0;
    // Draws the content of a widget or scene object. A painter with a cache shows unchanged parts of it from textures:
    // it compares the calls that draw makes with those of the last frames. owner identifies the content between frames.
    virtual void DrawCached(const void* /*owner*/, const std::function<void()>& draw) { draw(); }
    // Starts a layer: everything drawn from now on lies at this depth. Depths only increase within a frame.
    virtual void BeginLayer(int /*depth*/) {}
    // The layers that this painter mixes with their former look in this frame, or null.
    virtual const CrossFade* CurrentFade() const { return nullptr; }
    virtual float UnitsPerPixel() const = 0;  // interface units per pixel at the current scale

    // Draws one line of text; anchor (0, 0) centres it at the position, (-1, 0) aligns its left end, (1, 0) its right
    // end.
    virtual void Text(glm::vec2 position, std::string_view text, float size, Color color,
                      glm::vec2 anchor = {0, 0}) = 0;
    // The size of one line of text. Independent of the display.
    static glm::vec2 Measure(std::string_view text, float size);
};
