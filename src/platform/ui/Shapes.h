#pragma once

#include <functional>
#include <initializer_list>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/ui/Ink.h"

// More building blocks for pictures: outlines, gradients, and objects that several pictures need. Functions that return
// a Mesh are for building it once; Draw functions are animated.
namespace Ink {

using Polyline = std::vector<glm::vec2>;

inline Color Darker(Color color, float part) {
    return Color::Mix(color, Black.WithAlpha(color.a), part);
}
inline Color Lighter(Color color, float part) {
    return Color::Mix(color, Color{1, 1, 1, color.a}, part);
}

// An ellipse or a part of it; angles in degrees: 0 is right, 90 is up.
Polyline Oval(glm::vec2 middle, glm::vec2 radii, int steps = 32, float from = 0, float to = 360);

Mesh Moved(Mesh mesh, glm::vec2 by, float scale = 1);
Mesh Tinted(Mesh mesh, Color color);  // replaces the colours and keeps their alpha
// A filled polygon with a vertical gradient.
Mesh Gradient(const Polyline& outline, Color above, Color below, float soft = 1);
// A polyline of constant width, with sharp corners; from and to are the relative widths at its ends.
Mesh Line(const Polyline& way, float width, Color color, float from = 1, float to = 1);
// Lines with fewer vertices than Line, for large backgrounds: a straight one, and one for wood grain.
Mesh Straight(glm::vec2 from, glm::vec2 to, float width, Color color);
Mesh Grain(const Polyline& way, float width, Color color);
// A full-screen vertical gradient, given by heights and colours from top to bottom. The colours at 360 and -360
// continue on screens that are higher.
Mesh Bands(std::initializer_list<std::pair<float, Color>> bands);
// A gradient for walls and floors that are drawn anew in each frame, given like Painter::Box. The width can be
// Screen::Full, and the colours at 360 and -360 continue as in Bands.
void DrawWall(Painter& painter, glm::vec2 middle, glm::vec2 size, Color above, Color below);
// A range of hills as wide as the largest screen; `ridge` returns the height at x, from which the colour fades to the
// foot colour. Slopes that reach below a 16:9 screen continue on screens that are higher.
Mesh Range(const std::function<float(float)>& ridge, float depth, Color above, Color foot);
// A filled polygon with a radial gradient from a point inside to its edge.
Mesh Bulge(const Polyline& outline, glm::vec2 from, Color middle, Color edge, float soft = 1.2f);
// Adds a soft spot of mist or light to a mesh.
void AddMist(Mesh& mesh, glm::vec2 place, glm::vec2 radii, Color color);

// A curved roof; `eaves` is the centre of its lower edge.
Mesh Roof(glm::vec2 eaves, float half, float height, Color tiles, Color edge);
Mesh Crystal(glm::vec2 foot, float height, float half, float degrees, Color pale, Color middle, Color deep);

// A large animated fire.
void DrawFire(Painter& painter, glm::vec2 foot, float height, int seed, float time);
// Sparks that rise within a box, repeated endlessly.
void DrawSparks(Painter& painter, glm::vec2 middle, glm::vec2 size, int count, Color core, Color shine, int seed,
                float time);
// A place name on a black sign with a golden border.
void DrawBoard(Painter& painter, glm::vec2 place, std::string_view text, float size);

}  // namespace Ink
