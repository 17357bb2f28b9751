/*
 * Draws the formation window's background and the rings of its slots. FormationPicture::Draw lays
 * down the large ring and its spokes first, then the animal on top, or the symbol itself as text
 * if there is no animal for it. Animals are built as meshes in shades of red on first use and kept
 * in a cache shared by all pictures. SlotPosition lies on the same ellipse as the ring, so slots
 * placed with it stay in line with the drawing.
 */
#include "player/formation/FormationPicture.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <map>

#include "battle/lord/beasts/Beast.h"
#include "platform/base/Numbers.h"
#include "platform/ui/Shapes.h"

namespace {

constexpr glm::vec2 RingRadii(276, 182);

// --- The formation's animal, in red ink

Mesh PaintSnake() {
    const Ink::Polyline path = Ink::Curve(Ink::Polyline{{112, 88},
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
    const auto halfWidthAt = [&](size_t step) {
        // Runs from 0 at the head to 1 at the tail. The half width grows from 13 to 20 at 0.4,
        // then falls along a square root to 0: it is about 14 at 0.7.
        const float pathFraction = static_cast<float>(step) / static_cast<float>(path.size() - 1);
        return pathFraction < 0.4f ? 13 + 7 * pathFraction / 0.4f : 20 * std::sqrt(1 - (pathFraction - 0.4f) / 0.6f);
    };
    Ink::Polyline upperEdge, lowerEdge, stripes[2];
    for (size_t i = 0; i < path.size(); ++i) {
        // Direction between the two neighbours; at both ends the point itself stands in for the
        // missing one, so the index stays within the path. Neighbours must not coincide, since the
        // next line divides by the length.
        const glm::vec2 tangent = path[std::min(i + 1, path.size() - 1)] - path[i > 0 ? i - 1 : 0];
        const glm::vec2 offset = glm::vec2(-tangent.y, tangent.x) / glm::length(tangent) * halfWidthAt(i);
        upperEdge.push_back(path[i] + offset);
        lowerEdge.push_back(path[i] - offset);
        stripes[0].push_back(path[i] + offset * 0.35f);
        stripes[1].push_back(path[i] - offset * 0.2f);
    }
    // The second edge is added backwards, so the outline runs along one side and returns along the
    // other instead of crossing itself.
    upperEdge.insert(upperEdge.end(), lowerEdge.rbegin(), lowerEdge.rend());
    Mesh snake = Ink::Shape(upperEdge, Ink::Red);
    for (const Ink::Polyline& stripe : stripes) snake.Add(Ink::Line(stripe, 2.2f, Ink::Paper.Faded(0.4f), 1, 0.2f));
    for (const float tongueTipY : {-7.0f, 7.0f}) {
        snake.Add(Beast::PaintStroke({{134, 88}, {152, 88}, {166, 88 + tongueTipY}}, Ink::Red, 3.5f, 1, 0.5f));
    }
    snake.Add(Beast::PaintRoundedShape({{86, 88}, {106, 105}, {134, 98}, {146, 88}, {134, 78}, {106, 72}}, Ink::Red,
                                       Ink::Red));
    snake.Add(Beast::PaintDot({122, 93}, {4.5f, 4}, Ink::Paper));
    return snake;
}

// The beast as drawn in battle, but in shades of one colour.
Mesh PaintBeast(const char* model, float scale) {
    Beast beast;
    if (const BeastPicture::PaintFunction paint = BeastPicture::FindPainter(model)) paint(beast);
    Mesh beastMesh;
    // A part's mesh is relative to its joint, so it has to be moved there before the parts are
    // joined.
    for (const Beast::Part& part : beast.parts) beastMesh.Add(Ink::Translated(part.mesh, part.jointPosition));
    beastMesh = Ink::Translated(std::move(beastMesh), glm::vec2(-10, -80) * scale, scale);
    const Color darkRed = Ink::Darkened(Ink::Red, 0.7f), lightRed = Ink::Lightened(Ink::Red, 0.12f);
    for (Color& color : beastMesh.colors) {
        const float brightness = color.r * 0.3f + color.g * 0.59f + color.b * 0.11f;
        // The factor 1.3 gives the lightest red from a brightness of about 0.77 on; 0.5 lands at
        // 0.65 between the two reds. Alpha is kept, so transparent parts stay transparent.
        color = Color::Mix(darkRed, lightRed, std::min(1.0f, brightness * 1.3f)).WithAlpha(color.a);
    }
    return beastMesh;
}

const Mesh* AnimalMesh(const std::string& symbol) {
    static const std::map<std::string, Mesh (*)()> painters = {{"蛇", PaintSnake},
                                                               {"龙", [] { return PaintBeast("QingLong", 0.44f); }},
                                                               {"虎", [] { return PaintBeast("BaiHu", 0.42f); }}};
    static std::map<std::string, Mesh> meshes;
    const auto painter = painters.find(symbol);
    // Symbols without a painter must return here, since meshes[symbol] below would add an empty
    // mesh for them. The pointer returned at the end stays valid because a std::map doesn't move
    // its entries.
    if (painter == painters.end()) return nullptr;
    if (!meshes.contains(symbol)) meshes[symbol] = painter->second();
    return &meshes[symbol];
}

}  // namespace

glm::vec2 FormationPicture::SlotPosition(int index) {
    // Starts at a quarter turn and goes back by an eighth of a circle per slot: index 0 gives (0,
    // 182), 1 about (195, 129) and 2 (276, 0).
    const float angle = Pi * (0.5f - 2 * static_cast<float>(index) / SlotCount);
    return glm::vec2(std::cos(angle), std::sin(angle)) * RingRadii;
}

void FormationPicture::Draw(Painter& painter) {
    const Color lineColor = Ink::Black.Faded(0.22f);
    painter.Ring({0, 0}, RingRadii, 2, lineColor);
    for (int i = 0; i < SlotCount; ++i) painter.Line({0, 0}, SlotPosition(i), 1.2f, 1.8f, lineColor);
    if (const Mesh* animalMesh = AnimalMesh(animalSymbol)) {
        painter.Draw(*animalMesh);
    } else {
        painter.Push({0, 0}, 0, {1, 0.8f});  // the text is flattened, as if it was written on the ground
        painter.Text({0, 0}, animalSymbol, 210, Ink::Red);
        painter.Pop();
    }
}

void FormationSlotRing::Draw(Painter& painter) {
    const glm::vec2 radii = size / 2.0f;
    // A selected slot gets the light twice for a stronger glow; otherwise the condition ends the
    // loop at once.
    for (int i = 0; isSelected && i < 2; ++i) Ink::DrawLight(painter, {0, 0}, radii * 2.0f, Ink::Light);
    const Color fillColor = isUnlocked ? Ink::Light.Faded(0.4f) : Ink::Black.Faded(0.16f);
    painter.Ellipse({0, 0}, radii, fillColor, fillColor);
    painter.Ring({0, 0}, radii, isUnlocked ? 3.5f : 1.5f,
                 isUnlocked ? Color::Bytes(222, 166, 54) : Ink::Black.Faded(0.35f));
}
