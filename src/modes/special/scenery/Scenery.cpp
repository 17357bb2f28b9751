/*
 * Keeps the register of sceneries and draws what they share: sky, mountains and the eclipses that
 * stand for enemies. Each background file adds itself through the constructor of a static object,
 * and FindScenery later looks the parts up by name. Costly shapes are built once at radius 1 and
 * scaled when drawn.
 */
#include "modes/special/scenery/Scenery.h"

#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <map>

#include "platform/base/Numbers.h"
#include "platform/ui/Land.h"

using Ink::Polyline;

// The map lives inside a function so that it exists before the first registration, whichever
// file's static objects are initialised first. Its keys are views, so names must outlive it, as
// string literals do.
static std::map<std::string_view, Scenery::Parts>& AllSceneries() {
    static std::map<std::string_view, Scenery::Parts> all;
    return all;
}

Scenery::Scenery(std::string_view name, const Parts& parts) {
    // With a duplicate name, emplace keeps the entry that came first.
    AllSceneries().emplace(name, parts);
}

const Scenery::Parts& Scenery::FindScenery(std::string_view name) {
    const auto& all = AllSceneries();
    const auto found = all.find(name);
    // An unknown name gets the entry whose name sorts first. This needs at least one registered
    // scenery, because an empty map has no first entry to return.
    return found == all.end() ? all.begin()->second : found->second;
}

void Scenery::DrawSky(Painter& painter, const View& view, Color topColor, Color horizonColor, Color farGroundColor,
                      Color nearGroundColor) {
    // Sky and ground meet at the horizon and together span y = -360 to 360. With the horizon at
    // -100, the sky is 460 high around y = 130 and the ground 260 high around -230.
    const float skyHeight = 360 - view.horizonY, groundHeight = 360 + view.horizonY;
    Ink::DrawWallGradient(painter, {0, view.horizonY + skyHeight / 2}, {view.width, skyHeight}, topColor, horizonColor);
    Ink::DrawWallGradient(painter, {0, view.horizonY - groundHeight / 2}, {view.width, groundHeight}, farGroundColor,
                          nearGroundColor);
}

Mesh Scenery::PaintMountain(glm::vec2 size, int seed, Color topColor, Color horizonColor) {
    constexpr float SkyHeight = 550;  // roughly that of all windows
    // The higher the peak, the more of the sky's top colour it takes: a height of 230 gives a
    // share of about 0.42.
    return Land::PaintOpaqueMountain(size, seed, 1, true, Color::Mix(horizonColor, topColor, size.y / SkyHeight),
                                     horizonColor);
}

// Thin rays of different lengths around a disc of radius 1.
static Mesh PaintCorona() {
    constexpr int RayCount = 46, Seed = 13;
    Mesh corona;
    for (int i = 0; i < RayCount; ++i) {
        const float angle = 2 * Pi * (static_cast<float>(i) + 0.7f * Ink::SeededRandom(Seed, i)) / RayCount;
        // Squaring makes short rays more common than long ones: a random 0.5 gives 1.41, not the
        // 1.6 of a linear spread.
        const float rayLength = 1.22f + 0.75f * std::pow(Ink::SeededRandom(Seed + 1, i), 2.0f);
        const float halfWidth = 0.05f + 0.07f * Ink::SeededRandom(Seed + 2, i);
        const glm::vec2 direction(std::cos(angle), std::sin(angle)), normal(-direction.y, direction.x);
        // Four points per ray: two transparent corners, a bright middle and a transparent tip, so
        // the ray fades on all sides. The triangles count on from first, so nothing may be added
        // between these points. White lets the colour given to Draw tint the rays.
        const int first = corona.Add(direction * 0.94f - normal * halfWidth, Color{1, 1, 1, 0});
        corona.Add(direction * 0.98f, Color{1, 1, 1, 0.75f});
        corona.Add(direction * 0.94f + normal * halfWidth, Color{1, 1, 1, 0});
        corona.Add(direction * rayLength, Color{1, 1, 1, 0});
        corona.AddTriangle(first, first + 1, first + 3);
        corona.AddTriangle(first + 1, first + 2, first + 3);
    }
    return corona;
}

void Scenery::DrawEclipse(Painter& painter, glm::vec2 position, float radius, std::string_view sign, Color fire,
                          float time) {
    static const Mesh corona = PaintCorona();
    // The position shifts the phase, so that eclipses side by side don't pulse together.
    const float pulse = 1 + 0.04f * std::sin(time * 1.7f + position.x);
    Ink::DrawLight(painter, position, glm::vec2(radius * 2.9f * pulse), fire.WithAlpha(0.6f));
    painter.Ellipse(position, glm::vec2(radius * 1.5f * pulse), fire.WithAlpha(0.9f), fire.WithAlpha(0));
    // Two sets of rays rotate in opposite directions, so that the rays seem to flicker.
    for (const float turn : {1.0f, -1.0f}) {
        painter.Push(position, turn * time * 1.4f, glm::vec2(radius * (turn > 0 ? pulse : 0.93f)));
        painter.Draw(corona, Ink::Lightened(fire, 0.45f).Faded(turn > 0 ? 0.9f : 0.5f));
        painter.Pop();
    }
    const Color edge = Ink::Lightened(fire, 0.75f);
    // Slightly larger than the disc drawn over it, so that a bright rim of 7% of the radius
    // remains.
    painter.Ellipse(position, glm::vec2(radius * 1.07f), edge, edge.WithAlpha(0.9f));
    painter.Push(position);
    Ink::DrawDisc(painter, {.material = Ink::DiscMaterial::Lacquer, .signColor = Sign, .sideOffset = {0, 0}}, radius,
                  sign);
    painter.Pop();
}

// The visible part of a disc of radius 1 that is partly covered by another one.
static Mesh PaintEclipsePhase(float coveredFraction, Color core, Color fire) {
    constexpr int Steps = 36;
    // The fraction is measured along the diameter: 0.6 puts the centres 0.8 apart, and the edges
    // cross at acos(0.4), about 66 degrees from the axis. At 0 the discs just touch and at 1 they
    // coincide. Values outside 0 to 2 would make acos fail.
    const float discDistance = 2 * (1 - coveredFraction), intersectionAngle = std::acos(discDistance / 2);
    const glm::vec2 direction = glm::normalize(glm::vec2(1, 0.42f)), up(-direction.y, direction.x);
    const auto at = [&](glm::vec2 point) { return direction * point.x + up * point.y; };
    Polyline outline;
    for (int i = 0; i <= Steps; ++i) {  // outline along the edge of the partly covered disc
        const float angle = glm::mix(intersectionAngle, 2 * Pi - intersectionAngle, static_cast<float>(i) / Steps);
        outline.push_back(at({std::cos(angle), std::sin(angle)}));
    }
    // Starts at 1 and stops before Steps, because both crossing points are already in the outline
    // from the first loop.
    for (int i = 1; i < Steps; ++i) {  // outline back along the edge of the covering disc
        const float angle = glm::mix(Pi + intersectionAngle, Pi - intersectionAngle, static_cast<float>(i) / Steps);
        outline.push_back(at({discDistance + std::cos(angle), std::sin(angle)}));
    }
    return Ink::Gradient(outline, core, fire, 0.018f);
}

void Scenery::DrawPartialEclipse(Painter& painter, float radius, float coveredFraction, bool isOpen) {
    static std::map<std::pair<float, bool>, Mesh> phaseMeshes;
    // One mesh is kept for each pair of fraction and state, so this suits a few fixed fractions
    // better than one that changes smoothly.
    Mesh& phase = phaseMeshes[{coveredFraction, isOpen}];
    const Color fire = isOpen ? Color::Bytes(255, 138, 50) : Color::Bytes(150, 120, 112);
    if (phase.IsEmpty())
        phase = PaintEclipsePhase(coveredFraction, isOpen ? Color::Bytes(255, 240, 190) : Color::Bytes(196, 178, 166),
                                  fire);
    if (isOpen) Ink::DrawLight(painter, {0, 0}, glm::vec2(radius * 2.1f), fire.WithAlpha(0.5f));
    // The dark disc shows wherever the phase mesh leaves it uncovered, and so forms the covered
    // part of the sun.
    painter.Ellipse({0, 0}, glm::vec2(radius * 1.02f), Color::Bytes(28, 12, 14), Color::Bytes(44, 18, 18));
    painter.Push({0, 0}, 0, glm::vec2(radius));
    painter.Draw(phase);
    painter.Pop();
}
