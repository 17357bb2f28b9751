/*
 * Draws an incense bowl with a burning stick whose height follows remainingFraction, with smoke
 * and a glowing tip. Bowl and smoke are meshes built once, while stick and glow are drawn
 * directly, since they change from frame to frame. Everything is placed relative to the bowl's
 * base near the widget's lower edge.
 */
#include "modes/arena/scenery/IncenseTimer.h"

#include <cmath>

#include "platform/scene/Time.h"
#include "platform/ui/Shapes.h"

static constexpr float BowlRimY = 34, MaxStickLength = 96;

static Mesh PaintBowl() {
    Mesh mesh = Ink::Gradient({{-46, BowlRimY}, {46, BowlRimY}, {36, 4}, {-36, 4}}, Color::Bytes(150, 118, 66),
                              Color::Bytes(76, 56, 36));
    for (const float side : {-1.0f, 1.0f}) {
        mesh.Add(Ink::Gradient({{side * 30, 6}, {side * 18, 6}, {side * 24, -7}, {side * 30, -7}},
                               Color::Bytes(98, 74, 44), Color::Bytes(62, 46, 32)));
        mesh.Add(Ink::Line({{side * 44, 26}, {side * 58, 32}, {side * 56, 48}}, 5, Color::Bytes(128, 98, 54)));
    }
    mesh.Add(Ink::Line({{-48, BowlRimY}, {48, BowlRimY}}, 6, Color::Bytes(186, 150, 86)));
    return mesh;
}

static Mesh PaintSmoke() {
    Ink::Polyline path;
    for (int i = 0; i <= 14; ++i) {
        const auto height = static_cast<float>(i);
        // The smoke sways more the higher it gets: the factor grows from 0.3 at the bottom to 1.3
        // at a height of 126.
        path.emplace_back(11 * std::sin(height * 0.62f) * (0.3f + height / 14), 9 * height);
    }
    return Ink::Recolored(Ink::PaintStroke(path, {.width = 9, .wetFraction = 0.4f, .startWidthScale = 0.2f, .seed = 3}),
                          Color::Bytes(140, 128, 112, 120));
}

void IncenseTimer::Draw(Painter& painter) {
    // Both meshes are built together, so checking one is enough.
    if (m_bowl.IsEmpty()) {
        m_bowl = PaintBowl();
        m_smoke = PaintSmoke();
    }
    const glm::vec2 bowlBase(0, -size.y / 2 + 10),
        stickTip = bowlBase + glm::vec2(0, BowlRimY + MaxStickLength * remainingFraction);
    const float time = Time::RealIdleAnimationTime();
    painter.Ellipse(bowlBase, {62, 9}, Ink::Black.WithAlpha(0.3f), Ink::Black.WithAlpha(0));
    painter.Push(bowlBase);
    painter.Draw(m_bowl);
    painter.Pop();
    painter.Line(bowlBase + glm::vec2(0, BowlRimY), stickTip, 4.5f, 4.5f, Color::Bytes(126, 62, 46));
    // The origin moves to the tip, so the smoke sinks with the stick. Its width swings between 0.7
    // and 1.3 of the painted one.
    painter.Push(stickTip + glm::vec2(0, 3), 0, {1 + 0.3f * std::sin(time), 1});
    painter.Draw(m_smoke);
    painter.Pop();
    // Pulses between 12 and 16, three times as fast as the smoke sways.
    const float glowRadius = 14 + 2 * std::sin(time * 3);
    painter.Ellipse(stickTip, glm::vec2(glowRadius), Color::Bytes(255, 140, 60, 200), Color::Bytes(255, 140, 60, 0));
    painter.Ellipse(stickTip, glm::vec2(3.4f), Color::Bytes(255, 214, 140), Color::Bytes(240, 90, 40));
}
