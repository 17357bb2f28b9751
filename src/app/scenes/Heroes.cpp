/*
 * Draws heroes as round game pieces with a waving flag behind each. DrawHero paints from back to
 * front: shadow, flag, disc, and a veil for distant heroes. The wave isn't computed in each frame:
 * DrawBackFlag picks one of 16 phases, and PaintBackFlag builds its mesh when a cloth colour first
 * needs it, after which the mesh is kept.
 */
#include "app/scenes/Heroes.h"

#include <array>
#include <cmath>
#include <map>
#include <tuple>

#include "platform/base/Numbers.h"
#include "platform/ui/Screen.h"

using Ink::Polyline;

// Builds the mesh of the flag on a hero's back. Dry brush strokes need a size of many units, so the mesh is built 40
// times as large and scaled down at the end.
static Mesh PaintBackFlag(Color clothColor, float phase) {
    constexpr float FlagUnitsPerRadius = 40, FlagLength = 66;
    const glm::vec2 poleBase = FlagUnitsPerRadius * glm::vec2(0.1f, 0.2f),
                    poleTop = FlagUnitsPerRadius * glm::vec2(0.16f, 2.55f);
    // The factor t holds the cloth still at the pole, where t is 0, and lets it swing by up to 5.5
    // units at the free end.
    const auto waveOffset = [&](float t, float phaseShift) {
        return 5.5f * std::sin(t * 5.2f - phase + phaseShift) * t;
    };
    Polyline upperEdge, lowerEdge;
    constexpr int StepCount = 9;
    for (int i = 0; i <= StepCount; ++i) {
        const float t = static_cast<float>(i) / StepCount;
        // At the pole the edges are 39 units apart, from -3 to -42. At the free end both reach
        // -23, so the flag narrows to a tip, opened only by the different phases of the two waves.
        upperEdge.push_back(poleTop + glm::vec2(2 + FlagLength * t, -3 - 20 * t + waveOffset(t, 0)));
        lowerEdge.push_back(poleTop + glm::vec2(2 + FlagLength * t, -42 + 19 * t + waveOffset(t, 0.5f)));
    }
    Polyline outline = upperEdge;
    // The lower edge is added backwards, so that the outline runs out along the top and back along
    // the bottom without crossing itself.
    outline.insert(outline.end(), lowerEdge.rbegin(), lowerEdge.rend());
    std::vector<Color> colors;
    for (const glm::vec2 point : outline) {
        // Uses the wave's 5.2 and phase, so that the shaded folds travel with the cloth.
        const float foldShade = 0.5f - 0.5f * std::cos((point.x - poleTop.x) / FlagLength * 5.2f - phase + 0.6f);
        colors.push_back(Color::Mix(Ink::Lightened(clothColor, 0.1f), Ink::Darkened(clothColor, 0.4f), foldShade));
    }
    Mesh mesh = Ink::Shape(outline, colors);
    mesh.Add(Ink::Line(outline, 2.6f, Color::Bytes(232, 188, 98)));
    mesh.Add(Ink::StraightLine(poleBase, poleTop, 3, Color::Bytes(64, 42, 32)));
    mesh.Add(Ink::Shape(Polyline{poleTop + glm::vec2(0, 13), poleTop + glm::vec2(3.4f, 2), poleTop + glm::vec2(0, -2),
                                 poleTop + glm::vec2(-3.4f, 2)},
                        Color::Bytes(238, 200, 114)));
    for (glm::vec2& point : mesh.points) point /= FlagUnitsPerRadius;
    return mesh;
}

void DrawBackFlag(Painter& painter, Color clothColor, float time, Color tint) {
    constexpr int PhaseCount = 16;
    static std::map<std::tuple<float, float, float>, std::array<Mesh, PhaseCount>> flagMeshes;
    // Nine phases a second, so a wave repeats after 16 / 9, about 1.8 seconds. abs keeps the index
    // from being negative.
    const int phase = static_cast<int>(std::fmod(std::abs(time) * 9, PhaseCount));
    Mesh& mesh = flagMeshes[{clothColor.r, clothColor.g, clothColor.b}][static_cast<size_t>(phase)];
    if (mesh.IsEmpty()) mesh = PaintBackFlag(clothColor, 2 * Pi * static_cast<float>(phase) / PhaseCount);
    painter.Draw(mesh, tint);
}

void DrawHero(Painter& painter, glm::vec2 basePoint, float radius, const GatheredHero& hero, float time, float shade,
              bool hasShadow) {
    // The flag reaches about 1.86 radii to the side, so a margin of 2 skips only heroes that are
    // out of view.
    if (std::abs(basePoint.x) - 2 * radius > Screen::HalfSize().x) return;
    constexpr Color ShadeColor = Color::Bytes(70, 62, 56);
    if (hasShadow) {
        painter.Ellipse(basePoint + glm::vec2(0, 1), glm::vec2(radius * 1.3f, radius * 0.36f),
                        Ink::Black.WithAlpha(0.45f), Ink::Black.WithAlpha(0));
    }
    painter.Push(basePoint + glm::vec2(0, radius * 0.97f));
    painter.Push({0, 0}, 0, glm::vec2(radius));
    // The offset by position keeps neighbouring flags from waving in step.
    DrawBackFlag(painter, hero.flagColor, time + basePoint.x * 0.013f,
                 Color::Mix({}, Color::Bytes(120, 112, 104), shade));
    painter.Pop();
    Ink::Disc disc{.signColor = hero.sealColor};
    // Mirrors the disc's side for heroes right of the centre.
    if (basePoint.x > 0) disc.sideOffset.x = -disc.sideOffset.x;
    Ink::DrawDisc(painter, disc, radius, hero.name);
    if (shade > 0)
        painter.Ellipse({0, 0}, glm::vec2(radius * 1.02f), ShadeColor.WithAlpha(shade), ShadeColor.WithAlpha(shade));
    painter.Pop();
}
