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

inline Color Darkened(Color color, float factor) {
    return Color::Mix(color, Black.WithAlpha(color.a), factor);
}
inline Color Lightened(Color color, float factor) {
    return Color::Mix(color, Color{1, 1, 1, color.a}, factor);
}

// An ellipse or a part of it; angles in degrees: 0 is right, 90 is up.
Polyline EllipsePoints(glm::vec2 center, glm::vec2 radii, int steps = 32, float startAngle = 0, float endAngle = 360);

Mesh Translated(Mesh mesh, glm::vec2 offset, float scale = 1);
Mesh Recolored(Mesh mesh, Color color);  // replaces the colours and keeps their alpha
// A filled polygon with a vertical gradient.
Mesh Gradient(const Polyline& outline, Color topColor, Color bottomColor, float softEdge = 1);
// A polyline of constant width, with sharp corners. The scales are the relative widths at its ends.
Mesh Line(const Polyline& path, float width, Color color, float startScale = 1, float endScale = 1);
// Lines with fewer vertices than Line, for large backgrounds: a straight one, and one for wood grain.
Mesh StraightLine(glm::vec2 from, glm::vec2 to, float width, Color color);
Mesh WoodGrainLine(const Polyline& path, float width, Color color);
// A full-screen vertical gradient, given by heights and colours from top to bottom. The colours at 360 and -360
// continue on screens that are higher.
Mesh FullScreenGradient(std::initializer_list<std::pair<float, Color>> colorStops);
// A gradient for walls and floors that are drawn anew in each frame, given like Painter::Box. The width can be
// Screen::Full, and the colours at 360 and -360 continue as in FullScreenGradient.
void DrawWallGradient(Painter& painter, glm::vec2 center, glm::vec2 size, Color topColor, Color bottomColor);
// A range of hills as wide as the largest screen; ridgeHeight returns the height at x, from which the colour fades to
// footColor. Slopes that reach below a 16:9 screen continue on screens that are higher.
Mesh PaintHillRange(const std::function<float(float)>& ridgeHeight, float depth, Color topColor, Color footColor);
// A filled polygon with a radial gradient from a point inside to its edge.
Mesh RadialGradient(const Polyline& outline, glm::vec2 origin, Color centerColor, Color edgeColor,
                    float softEdge = 1.2f);
// Adds a soft spot of mist or light to a mesh.
void AddMist(Mesh& mesh, glm::vec2 position, glm::vec2 radii, Color color);

// A curved roof; eavesCenter is the centre of its lower edge.
Mesh PaintRoof(glm::vec2 eavesCenter, float halfWidth, float height, Color tileColor, Color edgeColor);
Mesh PaintCrystal(glm::vec2 basePoint, float height, float halfWidth, float degrees, Color lightColor,
                  Color middleColor, Color darkColor);

// A large animated fire.
void DrawFire(Painter& painter, glm::vec2 basePoint, float height, int seed, float time);
// Sparks that rise within a box, repeated endlessly.
void DrawSparks(Painter& painter, glm::vec2 center, glm::vec2 size, int count, Color coreColor, Color glowColor,
                int seed, float time);
// A place name on a black sign with a golden border.
void DrawNameBoard(Painter& painter, glm::vec2 position, std::string_view text, float size);

}  // namespace Ink
