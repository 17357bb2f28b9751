/*
 * Paints the room behind the chest window: the chests, the light from the open one, and the
 * matching key icon. Each chest is built once as a mesh one unit wide, cached by kind and by open
 * or closed, and then scaled and tinted for each frame. SelectChest only records the old kind, the
 * new kind and the time; Draw works out from these where each chest is on its way. Rays and dust
 * appear once the move has ended. RayEndPosition is the shared geometry that keeps the rays and
 * the window's prizes together.
 */
#include "city/chests/scenery/ChestRoom.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "platform/scene/Time.h"
#include "platform/ui/Shapes.h"

namespace {

// The open chest stands at y -214 and is 350 wide, so its gap reaches from -214 + 0.39 * 350 =
// -77.5 to -214 + 0.52 * 350 = -32. The light starts between the two; moving or resizing the chest
// means moving this point too.
constexpr glm::vec2 LidGapPosition{0, -52}, RayRadii{486, 320};
constexpr float MoveSeconds = 0.35f;

// A rectangle with a vertical colour gradient.
Mesh PaintBoard(glm::vec2 bottomLeft, glm::vec2 topRight, Color topColor, Color bottomColor, float edgeWidth) {
    return Ink::Gradient({bottomLeft, {topRight.x, bottomLeft.y}, topRight, {bottomLeft.x, topRight.y}}, topColor,
                         bottomColor, edgeWidth);
}

// Builds the mesh of a chest, one unit wide, with its bottom at the origin.
class Chest {
public:
    Chest(const ChestStyle& chestStyle, bool isOpen) : style(chestStyle), lidRaise(isOpen ? 1.0f : 0.0f) {
        // Parts added later cover earlier ones: first the lid, then the light, then the body and
        // the lock. The light reaches 0.02 below the body's top edge, where the body hides its
        // lower border.
        AddLid();
        if (isOpen) {  // light that shines out of the open chest
            mesh.Add(Ink::Gradient({{-0.48f, BodyTopY - 0.02f},
                                    {0.48f, BodyTopY - 0.02f},
                                    {0.5f, lidBottomY + 0.004f},
                                    {-0.5f, lidBottomY + 0.004f}},
                                   Color::Bytes(255, 206, 104), Color::Bytes(255, 252, 226), SoftEdge));
        }
        AddBody();
        if (isOpen) {
            // Only the lower half of the plate stays on the body; AddLid has already drawn the
            // upper half at the raised lid. A closed chest gets the whole plate and the lock in
            // front of it.
            AddLockPlate(BodyTopY, 180, 360);
        } else {
            AddLockPlate(BodyTopY, 0, 360);
            AddLock();
        }
    }
    Mesh mesh;

private:
    static constexpr float SoftEdge = 0.006f, BodyBottomY = 0.07f, BodyTopY = 0.39f;

    void AddBox(float x0, float y0, float x1, float y1, Color topColor, Color bottomColor) {
        mesh.Add(PaintBoard({x0, y0}, {x1, y1}, topColor, bottomColor, SoftEdge));
    }
    // Adds a brush stroke. It is computed in interface units, then scaled down to the mesh's units.
    void AddStroke(Ink::Polyline path, float width, Color color) {
        // A width of 0.006 goes to Ink::Line as 2.4 and comes back to 0.006 after the scaling. The
        // path is a copy, so its points can be changed in place.
        constexpr float UnitsPerChestWidth = 400;
        for (glm::vec2& point : path) point *= UnitsPerChestWidth;
        mesh.Add(Ink::Translated(Ink::Line(path, width * UnitsPerChestWidth, color), {0, 0}, 1 / UnitsPerChestWidth));
    }
    void AddCornerFitting(glm::vec2 cornerPosition, glm::vec2 direction) {
        // The outline is given for a corner at the origin that opens to the right and up, and the
        // signs of direction mirror it. At a bottom right corner, {-1, 1} makes it spread to the
        // left and up.
        constexpr float FittingSize = 0.1f;
        Ink::Polyline outline;
        for (const glm::vec2 point : {glm::vec2(0, 0),
                                      {1, 0},
                                      {0.98f, 0.2f},
                                      {0.8f, 0.32f},
                                      {0.62f, 0.26f},
                                      {0.5f, 0.5f},
                                      {0.26f, 0.62f},
                                      {0.32f, 0.8f},
                                      {0.2f, 0.98f},
                                      {0, 1}})
            outline.push_back(cornerPosition + direction * point * FittingSize);
        mesh.Add(Ink::Gradient(outline, style.lightMetalColor, style.metalColor, SoftEdge));
    }
    // The round lock plate, which splits when the lid opens.
    void AddLockPlate(float y, float startDegrees, float endDegrees) {
        struct PlateLayer {
            float radius;
            Color topColor, bottomColor;
        };
        // Drawn from large to small, so that each layer leaves a rim of the one beneath it.
        for (const PlateLayer& layer : {PlateLayer{0.112f, style.darkMetalColor, style.darkMetalColor},
                                        PlateLayer{0.104f, style.lightMetalColor, style.metalColor},
                                        PlateLayer{0.08f, style.metalColor, Ink::Lightened(style.metalColor, 0.25f)}}) {
            Ink::Polyline outline = Ink::EllipsePoints({0, 0}, {1, 1}, 40, startDegrees, endDegrees);
            for (glm::vec2& point : outline) {
                // The absolute sine of four times the angle gives eight lobes around the full
                // circle. They raise the radius by up to 5 percent, from 0.112 to 0.1176 at 22.5
                // degrees. The layer of radius 0.08 stays round. The angle is taken from each
                // point, so the lobes of two half plates fit one circle.
                const float lobeHeight = std::abs(std::sin(std::atan2(point.y, point.x) * 4));
                point = glm::vec2(0, y) + layer.radius * (layer.radius > 0.1f ? 1 + 0.05f * lobeHeight : 1) * point;
            }
            mesh.Add(Ink::Gradient(outline, layer.topColor, layer.bottomColor, SoftEdge));
        }
    }

    void AddLid() {
        constexpr float LidInset = 0.05f;
        // The top face is 0.12 high on a closed chest but 0.07 on an open one, as if the raised
        // lid were tipped and showed less of its top.
        const float backEdgeY = lidTopY + 0.12f - lidRaise * 0.05f;
        mesh.Add(Ink::Gradient({{-0.515f, lidTopY - 0.01f},
                                {0.515f, lidTopY - 0.01f},
                                {0.515f - LidInset, backEdgeY},
                                {-0.515f + LidInset, backEdgeY}},
                               Ink::Darkened(style.darkWoodColor, 0.1f), style.woodColor, SoftEdge));
        const Color lineColor = style.metalColor.Faded(0.8f);
        AddStroke({{-0.46f, lidTopY + 0.02f},
                   {-0.46f + LidInset * 0.7f, backEdgeY - 0.02f},
                   {0.46f - LidInset * 0.7f, backEdgeY - 0.02f},
                   {0.46f, lidTopY + 0.02f}},
                  0.006f, lineColor);
        AddBox(-0.52f, lidBottomY, 0.52f, lidTopY, Ink::Lightened(style.woodColor, 0.06f), style.darkWoodColor);
        AddBox(-0.52f, lidTopY - 0.012f, 0.52f, lidTopY, style.lightMetalColor, style.metalColor);
        for (const float side : {-1.0f, 1.0f}) AddCornerFitting({side * 0.52f, lidBottomY}, {-side, 1});
        // The upper half of the plate moves up with the lid; the constructor adds the lower half
        // to the body.
        if (lidRaise > 0) AddLockPlate(lidBottomY, 0, 180);
    }
    void AddBody() {
        const Color shadowColor = Ink::Darkened(style.darkWoodColor, 0.4f), lineColor = style.metalColor.Faded(0.8f);
        // Reaches 0.01 above the bottom of the body, which is added afterwards and covers the
        // seam.
        AddBox(-0.5f, 0.035f, 0.5f, BodyBottomY + 0.01f, style.darkWoodColor, shadowColor);
        for (const float side : {-1.0f, 1.0f}) {
            const Ink::Polyline legOutline{{side * 0.5f, 0},
                                           {side * 0.42f, 0},
                                           {side * 0.4f, 0.022f},
                                           {side * 0.33f, 0.04f},
                                           {side * 0.5f, 0.04f}};
            mesh.Add(Ink::Gradient(legOutline, style.darkWoodColor, shadowColor, SoftEdge));
        }
        AddBox(-0.48f, BodyBottomY, 0.48f, BodyTopY, style.woodColor, style.darkWoodColor);
        constexpr float PanelHalfWidth = 0.445f, PanelBottomY = BodyBottomY + 0.035f, PanelTopY = BodyTopY - 0.035f;
        AddStroke({{-PanelHalfWidth, PanelBottomY},
                   {PanelHalfWidth, PanelBottomY},
                   {PanelHalfWidth, PanelTopY},
                   {-PanelHalfWidth, PanelTopY},
                   {-PanelHalfWidth, PanelBottomY}},
                  0.006f, lineColor);
        for (const float side : {-1.0f, 1.0f}) {
            AddCornerFitting({side * 0.48f, BodyBottomY}, {-side, 1});
            AddCornerFitting({side * 0.48f, BodyTopY}, {-side, -1});
        }
        AddBox(-0.485f, BodyTopY - 0.012f, 0.485f, BodyTopY, style.lightMetalColor, style.metalColor);
    }
    void AddLock() {
        // The bow comes first, so that the bar of the lock covers its two lower ends.
        AddStroke({{-0.07f, BodyTopY - 0.05f},
                   {-0.07f, BodyTopY + 0.012f},
                   {0.07f, BodyTopY + 0.012f},
                   {0.07f, BodyTopY - 0.05f}},
                  0.012f, style.darkMetalColor);
        mesh.Add(Ink::Gradient({{-0.1f, BodyTopY - 0.072f},
                                {0.1f, BodyTopY - 0.072f},
                                {0.09f, BodyTopY - 0.02f},
                                {-0.09f, BodyTopY - 0.02f}},
                               style.lightMetalColor, style.darkMetalColor, SoftEdge));
        // Each groove is 0.008 wide to the right of its x, so these two run from -0.03 to -0.022
        // and from 0.022 to 0.03, the same distance from the centre.
        for (const float x : {-0.03f, 0.022f})
            AddBox(x, BodyTopY - 0.072f, x + 0.008f, BodyTopY - 0.02f, style.darkMetalColor, style.darkMetalColor);
    }

    // A reference is enough because OfKind returns an element of a static table.
    const ChestStyle& style;
    // Members are initialised in this order, and each height needs the one before it. The lid runs
    // from 0.39 to 0.52 when closed and from 0.52 to 0.65 when open.
    const float lidRaise, lidBottomY = BodyTopY + lidRaise * 0.13f, lidTopY = lidBottomY + 0.13f;
};

// Builds a mesh the first time it is asked for and keeps it, so the styles must not change at run
// time. The kind has to be 0 to 2, as it indexes the array directly.
const Mesh& ChestMesh(int kind, bool isOpen) {
    static std::array<std::array<Mesh, 2>, ChestRoom::KindCount> chestMeshes;
    Mesh& mesh = chestMeshes[static_cast<size_t>(kind)][isOpen];
    if (mesh.IsEmpty()) mesh = Chest(ChestStyle::OfKind(kind), isOpen).mesh;
    return mesh;
}

// The base point is the middle of the chest's bottom edge. The characters are not part of the
// cached mesh, so they are placed in fractions of the width: on a chest 350 wide they are 92.75 to
// each side, 77.7 up and 70 in size. Their colour is multiplied by the same tint, so that they dim
// together with the wood.
void DrawChest(Painter& painter, int kind, glm::vec2 basePoint, float width, bool isOpen, float brightness) {
    const ChestStyle& style = ChestStyle::OfKind(kind);
    const Color tint = Color::Mix(Color::Bytes(186, 176, 170), Color{}, brightness);
    painter.Ellipse(basePoint, {width * 0.66f, width * 0.07f}, Color::Bytes(0, 0, 0, 190), Color::Bytes(0, 0, 0, 0));
    painter.Push(basePoint, 0, glm::vec2(width));
    painter.Draw(ChestMesh(kind, isOpen), tint);
    painter.Pop();
    for (const float side : {-1.0f, 1.0f}) {
        const glm::vec2 textPosition = basePoint + glm::vec2(side * 0.265f, 0.222f) * width;
        const char* text = side < 0 ? style.leftCharacter : style.rightCharacter;
        painter.Text(textPosition + glm::vec2(1.4f, -1.4f), text, width * 0.2f, Color::Bytes(0, 0, 0, 120));
        painter.Text(textPosition, text, width * 0.2f, style.textColor * tint);
    }
}

// A ray of light from the gap below the lid to a point, with soft edges.
void DrawRay(Painter& painter, glm::vec2 end, float width, float strength, float lengthFactor) {
    // The rays start spread along the gap instead of at one point. The outermost end is about 475
    // to the side, so its ray starts at about 143, still within the half width of 0.48 * 350 =
    // 168. A length factor above 1 carries the ray past its end point, so that the prize does not
    // sit at the faded tip: with 1.2 it lies at 1 / 1.2 = 0.83 of the length.
    const glm::vec2 start(LidGapPosition + glm::vec2((end.x - LidGapPosition.x) * 0.3f, 0)),
        rayVector = (end - start) * lengthFactor;
    const glm::vec2 normal = glm::normalize(glm::vec2(-rayVector.y, rayVector.x));
    const Color innerColor = Color::Bytes(255, 226, 150).WithAlpha(strength), transparent = innerColor.WithAlpha(0);
    Mesh ray;
    const auto addCrossSection = [&](float rayFraction, Color color) {
        // Each cross section adds three vertices: a clear edge, the coloured centre and the other
        // clear edge, which makes the sides soft. With a width of 50 the half width grows from 14
        // at the lid to 64 at the tip.
        const float halfWidth = 14 + width * rayFraction;
        const int firstVertex = ray.Add(start + rayVector * rayFraction - normal * halfWidth, transparent);
        ray.Add(start + rayVector * rayFraction, color);
        ray.Add(start + rayVector * rayFraction + normal * halfWidth, transparent);
        // The first section has nothing to connect to. The second starts at vertex 3 and makes the
        // quads 0, 1, 4, 3 and 1, 2, 5, 4.
        if (firstVertex == 0) return;
        ray.AddQuad(firstVertex - 3, firstVertex - 2, firstVertex + 1, firstVertex);
        ray.AddQuad(firstVertex - 2, firstVertex - 1, firstVertex + 2, firstVertex + 1);
    };
    addCrossSection(0, innerColor);
    addCrossSection(0.72f, innerColor.Faded(0.3f));
    addCrossSection(1, transparent);
    painter.Draw(ray);
}

}  // namespace

// The kind is not checked and has to be 0 to 2. The order of the entries has to follow the chest
// ids, because the window passes the id minus NormalChestId.
const ChestStyle& ChestStyle::OfKind(int kind) {
    static constexpr ChestStyle Styles[] = {
        {"普", "通", Color::Bytes(128, 84, 52), Color::Bytes(74, 46, 30), Color::Bytes(108, 104, 100),
         Color::Bytes(176, 172, 164), Color::Bytes(56, 54, 54), Color::Bytes(214, 186, 146)},
        {"黄", "金", Color::Bytes(168, 44, 36), Color::Bytes(92, 20, 20), Color::Bytes(218, 164, 66),
         Color::Bytes(255, 230, 158), Color::Bytes(134, 86, 26), Color::Bytes(252, 214, 122)},
        {"钻", "石", Color::Bytes(48, 120, 108), Color::Bytes(20, 60, 60), Color::Bytes(206, 214, 206),
         Color::Bytes(250, 255, 248), Color::Bytes(112, 130, 126), Color::Bytes(226, 236, 226)}};
    return Styles[kind];
}

glm::vec2 ChestRoom::RayEndPosition(int ray, int count) {
    // Spreads the rays evenly in angle from 168 degrees on the left to 12 on the right; five rays
    // get 168, 129, 90, 51 and 12. A single ray takes the middle, which also avoids dividing by
    // zero, and ends at {0, 290}.
    const float arcFraction = count > 1 ? static_cast<float>(ray) / static_cast<float>(count - 1) : 0.5f;
    const float angle = glm::radians(168 - 156 * arcFraction);
    return LidGapPosition + RayRadii * glm::vec2(std::cos(angle), std::sin(angle)) + glm::vec2(0, 22);
}

void ChestRoom::SelectChest(int kind) {
    // Selecting the same chest again must not restart the move, or the chest would close and its
    // rays vanish for a moment when the reply to an opening calls InitUI.
    if (kind == m_selectedKind) return;
    m_previousKind = m_selectedKind;
    m_selectedKind = kind;
    m_selectionTime = Time::RealNow();
}

void ChestRoom::Draw(Painter& painter) {
    // The two colours at -150 make a hard edge there between wall and floor.
    static const Mesh background = Ink::FullScreenGradient({{360, Color::Bytes(30, 26, 25)},
                                                            {-150, Color::Bytes(46, 38, 34)},
                                                            {-150, Color::Bytes(58, 46, 38)},
                                                            {-360, Color::Bytes(24, 20, 18)}});
    painter.Draw(background);
    painter.Ellipse({0, -216}, {500, 90}, Color::Bytes(255, 190, 96, 120), Color::Bytes(255, 190, 96, 0));

    // Subtracted as doubles before the conversion to float, so that a large clock value does not
    // cost precision.
    const float progress = std::clamp(static_cast<float>(Time::RealNow() - m_selectionTime) / MoveSeconds, 0.0f, 1.0f);
    const float easedProgress = glm::smoothstep(0.0f, 1.0f, progress);
    const auto drawChest = [&](int kind) {  // draws a chest, which may still be moving from its previous position
        // The formula of GetChestSide applied to the previous selection. When the selection goes
        // from kind 0 to kind 1, kind 0 moves from 0 to -1, kind 1 from 1 to 0, and kind 2 crosses
        // the whole room from -1 to 1.
        const int previousSide = (kind - m_previousKind + 4) % KindCount - 1, newSide = GetChestSide(kind);
        const float currentSide =
            static_cast<float>(previousSide) + static_cast<float>(newSide - previousSide) * easedProgress;
        // This one value drives size, height and brightness: the width goes from 214 at the sides
        // to 350 in the middle, and the base from -206 to -214.
        const float closenessToMiddle = 1 - std::min(std::abs(currentSide), 1.0f);
        const bool isOpen = newSide == 0 && progress >= 1;
        if (isOpen) Ink::DrawLight(painter, LidGapPosition, {430, 250}, Color::Bytes(255, 196, 100, 150));
        DrawChest(painter, kind, {440 * currentSide, -206 - 8 * closenessToMiddle}, 214 + 136 * closenessToMiddle,
                  isOpen, closenessToMiddle);
    };
    // The selected chest is drawn last, because the chest that crosses the room passes through the
    // middle during the move and has to stay behind it.
    for (int kind = 0; kind < KindCount; ++kind) {
        if (kind != m_selectedKind) drawChest(kind);
    }
    drawChest(m_selectedKind);
    if (progress >= 1) DrawRays(painter);
}

void ChestRoom::DrawRays(Painter& painter) const {
    const bool isRayHighlighted = highlightedRayIndex >= 0;
    for (int i = 0; i < rayCount; ++i)
        DrawRay(painter, RayEndPosition(i, rayCount), 50, isRayHighlighted ? 0.14f : 0.42f, 1.2f);
    // Other rays drop from 0.42 to 0.14, and the chosen one is drawn over them as a wide beam with
    // a narrower core. The index has to be below rayCount, since it is not checked here.
    if (isRayHighlighted) {
        DrawRay(painter, RayEndPosition(highlightedRayIndex, rayCount), 118, 0.95f, 1.5f);
        DrawRay(painter, RayEndPosition(highlightedRayIndex, rayCount), 60, 0.6f, 1.4f);
    }
    Ink::DrawLight(painter, LidGapPosition + glm::vec2(0, 6), {260, 34}, Color::Bytes(255, 244, 200, 200));
    const float now = Time::RealIdleAnimationTime();
    for (int i = 0; i < 46; ++i) {  // dust in the light
        // Nothing is stored per grain: angle, start, speed and size come from its index with a
        // different seed for each. The angles cover the same 12 to 168 degrees as the rays.
        const float angle = glm::radians(12 + 156 * Ink::SeededRandom(71, i));
        // Keeping only the fractional part sends a grain back to the start after each trip; 2.3
        // becomes 0.3.
        const float travelledFraction = Ink::SeededRandom(72, i) + now * (0.02f + 0.03f * Ink::SeededRandom(74, i)),
                    rayFraction = travelledFraction - std::floor(travelledFraction);
        const glm::vec2 dustPosition =
            LidGapPosition + RayRadii * (0.35f + 0.8f * rayFraction) * glm::vec2(std::cos(angle), std::sin(angle));
        // Fades in over the first fifth of the way and out over the last, so that the jump back is
        // not seen. At 0.1 the opacity is 0.5.
        const float opacity = std::min({1.0f, rayFraction * 5, (1 - rayFraction) * 5});
        const Color dustColor = Color::Bytes(255, 232, 170);
        painter.Ellipse(dustPosition, glm::vec2(1.2f + 1.8f * Ink::SeededRandom(73, i)),
                        dustColor.Faded(0.75f * opacity), dustColor.Faded(0.15f * opacity));
    }
    for (int i = 0; i < rayCount; ++i) {
        const bool isHighlighted = i == highlightedRayIndex;
        Ink::DrawLight(painter, RayEndPosition(i, rayCount), glm::vec2(isHighlighted ? 170 : 78),
                       Color::Bytes(255, 214, 122, isHighlighted ? 230 : 100));
    }
}

void ChestKeyIcon::Draw(Painter& painter) {
    const ChestStyle& style = ChestStyle::OfKind(kind);
    // The key is drawn in units of the shorter side, so it keeps its proportions in a widget that
    // is not square. Shaft and ring are drawn dark first and then narrower in the light colour,
    // which leaves a dark outline.
    painter.Push({0, 0}, -38, glm::vec2(std::min(size.x, size.y)));
    painter.Line({-0.2f, 0}, {0.56f, 0}, 0.13f, 0.13f, style.darkMetalColor);
    painter.Line({-0.2f, 0.015f}, {0.55f, 0.015f}, 0.08f, 0.08f, style.lightMetalColor);
    for (const float x : {0.34f, 0.5f}) painter.Line({x, 0}, {x, -0.2f}, 0.09f, 0.09f, style.metalColor);
    painter.Ring({-0.38f, 0}, {0.22f, 0.2f}, 0.15f, style.darkMetalColor);
    painter.Ring({-0.38f, 0.01f}, {0.2f, 0.18f}, 0.1f, style.lightMetalColor);
    painter.Pop();
}
