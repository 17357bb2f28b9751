#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "platform/ui/Painter.h"

// The basic elements of the visual style: dry brush strokes, carved wooden pieces, glows, outlined texts. Used for
// scenes and for the interface. Strokes and shapes are meshes: create them once, keep them and draw them in each frame.
// The meshes of wooden pieces are cached by DrawDisc.
namespace Ink {

constexpr Color Light = Color::Bytes(255, 214, 122);  // marks available actions
constexpr Color Night = Color::Bytes(30, 27, 24);     // nearly black, for lacquered wood and behind dialogue texts

// --- Brush strokes

struct Stroke {
    float width = 40;
    float wetFraction = 0.45f;  // fraction of the stroke's length after which it runs dry; 1: never
    float startWidthScale = 1;  // relative width of the stroke at its start
    float endWidthScale = 1;
    bool hasRoundStart = true;    // round start; false: cut off, for a start that is covered by something
    bool hasPointedEnds = false;  // pointed ends instead of dry streaks
    int seed = 1;                 // varies the shape
    float extension = 0;          // length added in front of the start, which leaves the rest of the stroke as it is
};
Mesh PaintStroke(std::span<const glm::vec2> path, const Stroke& stroke);
// An arc; angles in degrees: 0 is right, 90 is up.
Mesh PaintArc(glm::vec2 center, float radius, float startAngle, float endAngle, const Stroke& stroke);
// An arrow from its thin tail to its tip; bend is the curvature relative to the length.
Mesh PaintArrow(glm::vec2 from, glm::vec2 to, float bend, float width);
// Catmull-Rom interpolation between b and c.
template <class T>
T CatmullRom(const T& a, const T& b, const T& c, const T& d, float t) {
    return 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                   (3.0f * b - a - 3.0f * c + d) * t * t * t);
}
// A smooth curve through the points.
std::vector<glm::vec2> Curve(std::span<const glm::vec2> points);

// A filled polygon with soft edges, with one colour per corner or a single one.
Mesh Shape(std::span<const glm::vec2> outline, std::span<const Color> colors, float softEdge = 1);
Mesh Shape(std::span<const glm::vec2> outline, Color color, float softEdge = 1);

// --- Round wooden pieces, each with a written character

enum class DiscMaterial { Ivory, Lacquer };
struct Disc {
    DiscMaterial material = DiscMaterial::Ivory;
    Color signColor = Red;                 // colour of the character, and of the ring by default
    Color ringColor = Color{0, 0, 0, 0};   // colour of the engraved ring; alpha 0: colour of the character
    Color rimColor = Color{0, 0, 0, 0};    // colour of the rim; alpha 0: colour of the wood
    glm::vec2 sideOffset{-0.13f, -0.07f};  // offset of the visible side of the disc, relative to the radius
    bool isFlat = false;                   // drawn flat, as if lying on the ground
};
// Draws a round piece with its character around the origin.
void DrawDisc(Painter& painter, const Disc& disc, float radius, std::string_view text);
// Draws an empty round slot, into which a wooden piece can be put.
void DrawRoundSlot(Painter& painter, float radius);

// --- Light and texts

// A glow around a rounded box or a circle; the area inside isn't changed.
void DrawGlow(Painter& painter, glm::vec2 size, float radius, float glowWidth, Color color = Light);
// A soft light that fades out from its centre.
void DrawLight(Painter& painter, glm::vec2 position, glm::vec2 radii, Color color);
// A text with an outline, which is readable on any background.
void DrawOutlined(Painter& painter, glm::vec2 position, std::string_view text, float size, Color color,
                  Color outlineColor, float width = 2, glm::vec2 anchor = {0, 0});

// A repeatable pseudo-random number from 0 to 1.
float SeededRandom(int seed, int index);
// A non-periodic wave from -1 to 1.
float Wave(int seed, float x);
// Rises from 0 to 1 while the fraction goes from 0 to 0.5, then falls back to 0.
float RiseAndFall(float fraction);

}  // namespace Ink
