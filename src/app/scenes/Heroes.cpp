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
static Mesh BackFlag(Color cloth, float phase) {
    constexpr float Unit = 40, Length = 66;
    const glm::vec2 foot = Unit * glm::vec2(0.1f, 0.2f), top = Unit * glm::vec2(0.16f, 2.55f);
    const auto wave = [&](float t, float later) { return 5.5f * std::sin(t * 5.2f - phase + later) * t; };
    Polyline upper, lower;
    constexpr int Steps = 9;
    for (int i = 0; i <= Steps; ++i) {
        const float t = static_cast<float>(i) / Steps;
        upper.push_back(top + glm::vec2(2 + Length * t, -3 - 20 * t + wave(t, 0)));
        lower.push_back(top + glm::vec2(2 + Length * t, -42 + 19 * t + wave(t, 0.5f)));
    }
    Polyline outline = upper;
    outline.insert(outline.end(), lower.rbegin(), lower.rend());
    std::vector<Color> colors;
    for (const glm::vec2 point : outline) {
        const float fold = 0.5f - 0.5f * std::cos((point.x - top.x) / Length * 5.2f - phase + 0.6f);
        colors.push_back(Color::Mix(Ink::Lighter(cloth, 0.1f), Ink::Darker(cloth, 0.4f), fold));
    }
    Mesh mesh = Ink::Shape(outline, colors);
    mesh.Add(Ink::Line(outline, 2.6f, Color::Bytes(232, 188, 98)));
    mesh.Add(Ink::Straight(foot, top, 3, Color::Bytes(64, 42, 32)));
    mesh.Add(Ink::Shape(
        Polyline{top + glm::vec2(0, 13), top + glm::vec2(3.4f, 2), top + glm::vec2(0, -2), top + glm::vec2(-3.4f, 2)},
        Color::Bytes(238, 200, 114)));
    for (glm::vec2& point : mesh.points) point /= Unit;
    return mesh;
}

void DrawBackFlag(Painter& painter, Color cloth, float time, Color tint) {
    constexpr int Phases = 16;
    static std::map<std::tuple<float, float, float>, std::array<Mesh, Phases>> flags;
    const int phase = static_cast<int>(std::fmod(std::abs(time) * 9, Phases));
    Mesh& mesh = flags[{cloth.r, cloth.g, cloth.b}][static_cast<size_t>(phase)];
    if (mesh.IsEmpty()) mesh = BackFlag(cloth, 2 * Pi * static_cast<float>(phase) / Phases);
    painter.Draw(mesh, tint);
}

void DrawHero(Painter& painter, glm::vec2 foot, float radius, const GatheredHero& hero, float time, float shade,
              bool hasShadow) {
    if (std::abs(foot.x) - 2 * radius > Screen::Half().x) return;
    constexpr Color Dusk = Color::Bytes(70, 62, 56);
    if (hasShadow) {
        painter.Ellipse(foot + glm::vec2(0, 1), glm::vec2(radius * 1.3f, radius * 0.36f), Ink::Black.WithAlpha(0.45f),
                        Ink::Black.WithAlpha(0));
    }
    painter.Push(foot + glm::vec2(0, radius * 0.97f));
    painter.Push({0, 0}, 0, glm::vec2(radius));
    DrawBackFlag(painter, hero.flag, time + foot.x * 0.013f, Color::Mix({}, Color::Bytes(120, 112, 104), shade));
    painter.Pop();
    Ink::Disc disc{.sign = hero.sign};
    if (foot.x > 0) disc.edge.x = -disc.edge.x;
    Ink::DrawDisc(painter, disc, radius, hero.name);
    if (shade > 0) painter.Ellipse({0, 0}, glm::vec2(radius * 1.02f), Dusk.WithAlpha(shade), Dusk.WithAlpha(shade));
    painter.Pop();
}
