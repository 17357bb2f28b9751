#include "modes/special/scenery/Scenery.h"

#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <map>

#include "platform/base/Numbers.h"

using Ink::Polyline;

static std::map<std::string_view, Scenery::Parts>& AllSceneries() {
    static std::map<std::string_view, Scenery::Parts> all;
    return all;
}

Scenery::Scenery(std::string_view name, const Parts& parts) {
    AllSceneries().emplace(name, parts);
}

const Scenery::Parts& Scenery::Find(std::string_view name) {
    const auto& all = AllSceneries();
    const auto found = all.find(name);
    return found == all.end() ? all.begin()->second : found->second;
}

void Scenery::DrawSky(Painter& painter, const View& view, Color top, Color low, Color ground, Color near) {
    const float sky = 360 - view.horizon, land = 360 + view.horizon;
    Ink::DrawWall(painter, {0, view.horizon + sky / 2}, {view.width, sky}, top, low);
    Ink::DrawWall(painter, {0, view.horizon - land / 2}, {view.width, land}, ground, near);
}

// Thin rays of different lengths around a disc of radius 1.
static Mesh MakeCrown() {
    constexpr int Rays = 46, Seed = 13;
    Mesh crown;
    for (int i = 0; i < Rays; ++i) {
        const float angle = 2 * Pi * (static_cast<float>(i) + 0.7f * Ink::SeededRandom(Seed, i)) / Rays;
        const float reach = 1.22f + 0.75f * std::pow(Ink::SeededRandom(Seed + 1, i), 2.0f);
        const float wide = 0.05f + 0.07f * Ink::SeededRandom(Seed + 2, i);
        const glm::vec2 way(std::cos(angle), std::sin(angle)), aside(-way.y, way.x);
        const int first = crown.Add(way * 0.94f - aside * wide, Color{1, 1, 1, 0});
        crown.Add(way * 0.98f, Color{1, 1, 1, 0.75f});
        crown.Add(way * 0.94f + aside * wide, Color{1, 1, 1, 0});
        crown.Add(way * reach, Color{1, 1, 1, 0});
        crown.Triangle(first, first + 1, first + 3);
        crown.Triangle(first + 1, first + 2, first + 3);
    }
    return crown;
}

void Scenery::DrawEclipse(Painter& painter, glm::vec2 place, float radius, std::string_view sign, Color fire,
                          float time) {
    static const Mesh crown = MakeCrown();
    const float breath = 1 + 0.04f * std::sin(time * 1.7f + place.x);
    Ink::DrawLight(painter, place, glm::vec2(radius * 2.9f * breath), fire.WithAlpha(0.6f));
    painter.Ellipse(place, glm::vec2(radius * 1.5f * breath), fire.WithAlpha(0.9f), fire.WithAlpha(0));
    // Two sets of rays rotate in opposite directions, so that the rays seem to flicker.
    for (const float turn : {1.0f, -1.0f}) {
        painter.Push(place, turn * time * 1.4f, glm::vec2(radius * (turn > 0 ? breath : 0.93f)));
        painter.Draw(crown, Ink::Lighter(fire, 0.45f).Faded(turn > 0 ? 0.9f : 0.5f));
        painter.Pop();
    }
    const Color edge = Ink::Lighter(fire, 0.75f);
    painter.Ellipse(place, glm::vec2(radius * 1.07f), edge, edge.WithAlpha(0.9f));
    painter.Push(place);
    Ink::DrawDisc(painter, {.wood = Ink::Wood::Lacquer, .sign = Sign, .edge = {0, 0}}, radius, sign);
    painter.Pop();
}

// The visible part of a disc of radius 1 that is partly covered by another one.
static Mesh MakePhase(float covered, Color core, Color fire) {
    constexpr int Steps = 36;
    // away: distance between the centres of both discs; meet: angle at which their edges cross.
    const float away = 2 * (1 - covered), meet = std::acos(away / 2);
    const glm::vec2 ahead = glm::normalize(glm::vec2(1, 0.42f)), up(-ahead.y, ahead.x);
    const auto at = [&](glm::vec2 point) { return ahead * point.x + up * point.y; };
    Polyline left;
    for (int i = 0; i <= Steps; ++i) {  // outline along the edge of the partly covered disc
        const float angle = glm::mix(meet, 2 * Pi - meet, static_cast<float>(i) / Steps);
        left.push_back(at({std::cos(angle), std::sin(angle)}));
    }
    for (int i = 1; i < Steps; ++i) {  // outline back along the edge of the covering disc
        const float angle = glm::mix(Pi + meet, Pi - meet, static_cast<float>(i) / Steps);
        left.push_back(at({away + std::cos(angle), std::sin(angle)}));
    }
    return Ink::Gradient(left, core, fire, 0.018f);
}

void Scenery::DrawPhase(Painter& painter, float radius, float covered, bool isOpen) {
    static std::map<std::pair<float, bool>, Mesh> made;
    Mesh& phase = made[{covered, isOpen}];
    const Color fire = isOpen ? Color::Bytes(255, 138, 50) : Color::Bytes(150, 120, 112);
    if (phase.IsEmpty())
        phase = MakePhase(covered, isOpen ? Color::Bytes(255, 240, 190) : Color::Bytes(196, 178, 166), fire);
    if (isOpen) Ink::DrawLight(painter, {0, 0}, glm::vec2(radius * 2.1f), fire.WithAlpha(0.5f));
    painter.Ellipse({0, 0}, glm::vec2(radius * 1.02f), Color::Bytes(28, 12, 14), Color::Bytes(44, 18, 18));
    painter.Push({0, 0}, 0, glm::vec2(radius));
    painter.Draw(phase);
    painter.Pop();
}
