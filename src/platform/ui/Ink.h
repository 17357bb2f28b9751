#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "platform/ui/Painter.h"

// What the look is made of: a dry brush, carved wooden pieces, light, edged texts. Fields and interface draw with the
// same. Strokes and outlines are meshes: make them once, keep them, draw them with a colour in every frame. Pieces are
// kept here by themselves.
namespace Ink {

constexpr Color Light = Color::Bytes(255, 214, 122);  // of what can be done now
constexpr Color Night = Color::Bytes(30, 27, 24);     // lacquer, and the ground that speech stands on

// --- The brush.

struct Stroke {
    float width = 40;
    float wet = 0.45f;  // so much of its way it is full of ink, then it runs dry; 1: never
    float from = 1;     // its width at the beginning and at the end, as a part of the whole
    float to = 1;
    bool isRound = true;   // begins as the brush is set down, else cut off: where something covers its beginning
    bool isSharp = false;  // ends in points instead of fading streaks
    int seed = 1;          // another hand
};
Mesh Paint(std::span<const glm::vec2> way, const Stroke& stroke);
// Around a middle, in degrees: 0 is to the right, 90 above.
Mesh PaintArc(glm::vec2 middle, float radius, float from, float to, const Stroke& stroke);
// From its thin tail to its point, bent aside by a part of its length.
Mesh PaintArrow(glm::vec2 from, glm::vec2 to, float bend, float width);
// A smooth way through points.
std::vector<glm::vec2> Curve(std::span<const glm::vec2> points);

// A filled shape with soft edges, one colour a corner or one for all. Its corners go around it.
Mesh Shape(std::span<const glm::vec2> outline, std::span<const Color> colors, float soft = 1);
Mesh Shape(std::span<const glm::vec2> outline, Color color, float soft = 1);

// --- Wood.

enum class Wood { Ivory, Lacquer };
struct Disc {
    Wood wood = Wood::Ivory;
    Color sign = Red;                // of the carved character and, without another, of the ring
    Color ring = Color{0, 0, 0, 0};  // none: as the sign
    Color rim = Color{0, 0, 0, 0};   // none: the wood's own
    glm::vec2 edge{-0.13f, -0.07f};  // how far its thickness is seen, and on which side; in radii
    bool isFlat = false;             // lies on the ground
};
// A round piece with its character, around (0, 0).
void DrawDisc(Painter& painter, const Disc& disc, float radius, std::string_view text);
// The place that a piece was taken from.
void DrawHollow(Painter& painter, float radius);

// --- Light and texts.

// Light around a box with round corners, or around something round; what lies within stays as it is.
void DrawGlow(Painter& painter, glm::vec2 size, float radius, float reach, Color color = Light);
// Light that fades from its middle.
void DrawLight(Painter& painter, glm::vec2 place, glm::vec2 radii, Color color);
// A text that can be read on anything.
void DrawEdged(Painter& painter, glm::vec2 place, std::string_view text, float size, Color color, Color edge,
               float width = 2, glm::vec2 anchor = {0, 0});

// Always the same for the same numbers, from 0 to 1.
float Chance(int seed, int number);
// A wave that never repeats, from -1 to 1.
float Wave(int seed, float place);

}  // namespace Ink
