#pragma once

#include <functional>
#include <initializer_list>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/ui/Ink.h"

// What pictures are composed of, beside the brush: outlines, shapes whose colour changes from top to bottom, and the
// things that several pictures show. Meshes are made once and kept; what is drawn moves with time.
namespace Ink {

using Way = std::vector<glm::vec2>;

inline Color Darker(Color color, float part) {
    return Color::Mix(color, Black.WithAlpha(color.a), part);
}
inline Color Lighter(Color color, float part) {
    return Color::Mix(color, Color{1, 1, 1, color.a}, part);
}

// Around a middle, in degrees: 0 is to the right, 90 above.
Way Oval(glm::vec2 middle, glm::vec2 radii, int steps = 32, float from = 0, float to = 360);

Mesh Moved(Mesh mesh, glm::vec2 by, float scale = 1);
Mesh Tinted(Mesh mesh, Color color);  // its own colours keep only how much they cover
// A filled shape with one colour above and another below.
Mesh Fade(const Way& outline, Color above, Color below, float soft = 1);
// An even line that turns where its way does; `from` and `to` are its width at both ends, as parts of the whole.
Mesh Line(const Way& way, float width, Color color, float from = 1, float to = 1);
// The same with few corners, for large grounds: a straight one, and one that runs across as the grain of wood does.
Mesh Straight(glm::vec2 from, glm::vec2 to, float width, Color color);
Mesh Grain(const Way& way, float width, Color color);
// Bands of colour across the whole picture, each from its height to the next; from the top down.
Mesh Bands(std::initializer_list<std::pair<float, Color>> bands);
// Hills across the whole picture: `ridge` is their height at a place, from which their colour fades into their foot.
Mesh Range(const std::function<float(float)>& ridge, float depth, Color above, Color foot);
// A filled shape with one colour at a place in it and another at its edge.
Mesh Bulge(const Way& outline, glm::vec2 from, Color middle, Color edge, float soft = 1.2f);
// Mist or light that fades from its middle, as a part of a mesh.
void AddMist(Mesh& mesh, glm::vec2 place, glm::vec2 radii, Color color);

// A roof that turns up at both ends; `eaves` is the middle of its lower edge.
Mesh Roof(glm::vec2 eaves, float half, float height, Color tiles, Color edge);
Mesh Crystal(glm::vec2 foot, float height, float half, float degrees, Color pale, Color middle, Color deep);

// A great fire of many tongues; `time` lets it burn.
void DrawFire(Painter& painter, glm::vec2 foot, float height, int seed, float time);
// Sparks that rise within a box; each its own way, again and again.
void DrawSparks(Painter& painter, glm::vec2 middle, glm::vec2 size, int count, Color core, Color shine, int seed,
                float time);
// The name of a place on a black board, hemmed with gold.
void DrawBoard(Painter& painter, glm::vec2 place, std::string_view text, float size);

}  // namespace Ink
