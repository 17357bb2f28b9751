/*
 * Paints the ground of the formation window and the marks below its places. A sign with its own
 * painting gets a red animal, either a snake built here from one brush stroke or a recoloured
 * battle beast; any other sign is written as large text. AnimalOf paints an animal once and hands
 * out the same mesh on later draws, while PlaceOf gives the outer ends of the lines.
 */
#include "player/formation/FormationPlan.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <map>

#include "battle/lord/beasts/Beast.h"
#include "platform/base/Numbers.h"
#include "platform/ui/Shapes.h"

namespace {

// The big ring and PlaceOf share these radii, so the lines end exactly on the ring.
constexpr glm::vec2 Radii(276, 182);

// --- The formation's animal, in red ink

Mesh PaintSnake() {
    const Ink::Polyline way = Ink::Curve(Ink::Polyline{{112, 88},
                                                       {10, 84},
                                                       {-66, 74},
                                                       {-112, 40},
                                                       {-72, -2},
                                                       {14, -18},
                                                       {86, -36},
                                                       {108, -68},
                                                       {70, -98},
                                                       {0, -108},
                                                       {-98, -92}});
    // Half the width of the stroke: widest in the middle, thin at the ends, with some dry hairs of the brush.
    const auto halfAt = [&](size_t step) {
        const float part = static_cast<float>(step) / static_cast<float>(way.size() - 1);
        // Both formulas give 20 at 0.4, so the edge has no step there. The stroke starts at 13,
        // where the head hides its blunt end, and runs out to 0.
        return part < 0.4f ? 13 + 7 * part / 0.4f : 20 * std::sqrt(1 - (part - 0.4f) / 0.6f);
    };
    Ink::Polyline upper, lower, hairs[2];
    for (size_t i = 0; i < way.size(); ++i) {
        const glm::vec2 ahead = way[std::min(i + 1, way.size() - 1)] - way[i > 0 ? i - 1 : 0];
        // The direction turned by a quarter and scaled to the half width. Without the division by
        // its length, the stroke would get wider where the points are further apart.
        const glm::vec2 aside = glm::vec2(-ahead.y, ahead.x) / glm::length(ahead) * halfAt(i);
        upper.push_back(way[i] + aside);
        lower.push_back(way[i] - aside);
        hairs[0].push_back(way[i] + aside * 0.35f);
        hairs[1].push_back(way[i] - aside * 0.2f);
    }
    upper.insert(upper.end(), lower.rbegin(), lower.rend());
    Mesh snake = Ink::Shape(upper, Ink::Red);
    for (const Ink::Polyline& hair : hairs) snake.Add(Ink::Line(hair, 2.2f, Ink::Paper.Faded(0.4f), 1, 0.2f));
    // The two tips of the tongue share their first two points and part to y 81 and 95.
    for (const float side : {-7.0f, 7.0f}) {
        snake.Add(Beast::Stroke({{134, 88}, {152, 88}, {166, 88 + side}}, Ink::Red, 3.5f, 1, 0.5f));
    }
    // Comes after the body and the tongue to cover where they start; the eye in turn has to follow
    // the head.
    snake.Add(Beast::Body({{86, 88}, {106, 105}, {134, 98}, {146, 88}, {134, 78}, {106, 72}}, Ink::Red, Ink::Red));
    snake.Add(Beast::Dot({122, 93}, {4.5f, 4}, Ink::Paper));
    return snake;
}

// The beast as drawn in battle, but in shades of one colour.
Mesh PaintBeast(const char* model, float scale) {
    Beast beast;
    if (const BeastPicture::Paint paint = BeastPicture::Find(model)) paint(beast);
    Mesh whole;
    for (const Beast::Part& part : beast.parts) whole.Add(Ink::Moved(part.mesh, part.joint));
    // The offset is given at the beast's full size and shrinks with it: at a scale of 0.44 it
    // becomes (-4.4, -35.2).
    whole = Ink::Moved(std::move(whole), glm::vec2(-10, -80) * scale, scale);
    const Color deep = Ink::Darker(Ink::Red, 0.7f), light = Ink::Lighter(Ink::Red, 0.12f);
    for (Color& color : whole.colors) {
        // Weighs green most and blue least, much as the eye does, so light and dark parts stay
        // distinct in red.
        const float shine = color.r * 0.3f + color.g * 0.59f + color.b * 0.11f;
        color = Color::Mix(deep, light, std::min(1.0f, shine * 1.3f)).WithAlpha(color.a);
    }
    return whole;
}

const Mesh* AnimalOf(const std::string& sign) {
    static const std::map<std::string, Mesh (*)()> paintings = {{"蛇", PaintSnake},
                                                                {"龙", [] { return PaintBeast("QingLong", 0.44f); }},
                                                                {"虎", [] { return PaintBeast("BaiHu", 0.42f); }}};
    static std::map<std::string, Mesh> painted;
    const auto painting = paintings.find(sign);
    if (painting == paintings.end()) return nullptr;
    if (!painted.contains(sign)) painted[sign] = painting->second();
    return &painted[sign];
}

}  // namespace

glm::vec2 FormationPlan::PlaceOf(int index) {
    // The cast keeps the division in floating point; whole numbers would put several places on the
    // same spot. Index 4 gives (0, -182) and index 6 gives (-276, 0).
    const float angle = Pi * (0.5f - 2 * static_cast<float>(index) / Places);
    return glm::vec2(std::cos(angle), std::sin(angle)) * Radii;
}

void FormationPlan::Draw(Painter& painter) {
    const Color ink = Ink::Black.Faded(0.22f);
    painter.Ring({0, 0}, Radii, 2, ink);
    for (int i = 0; i < Places; ++i) painter.Line({0, 0}, PlaceOf(i), 1.2f, 1.8f, ink);
    if (const Mesh* animal = AnimalOf(sign)) {
        painter.Draw(*animal);
    } else {
        painter.Push({0, 0}, 0, {1, 0.8f});  // the text is flattened, as if it was written on the ground
        painter.Text({0, 0}, sign, 210, Ink::Red);
        painter.Pop();
    }
}

void FormationSpot::Draw(Painter& painter) {
    const glm::vec2 radii = size / 2.0f;
    // The glow has to be drawn first, so that the ground and the ring lie over it.
    for (int i = 0; isChosen && i < 2; ++i) Ink::DrawLight(painter, {0, 0}, radii * 2.0f, Ink::Light);
    const Color ground = isOpen ? Ink::Light.Faded(0.4f) : Ink::Black.Faded(0.16f);
    painter.Ellipse({0, 0}, radii, ground, ground);
    painter.Ring({0, 0}, radii, isOpen ? 3.5f : 1.5f, isOpen ? Color::Bytes(222, 166, 54) : Ink::Black.Faded(0.35f));
}
