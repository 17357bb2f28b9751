/*
 * Draws a gate whose doors swing in perspective, and gold flakes in its light. Open, Close and
 * Shut only record a swing through Swing; Opening works out from the clock how far it has got, so
 * nothing has to be updated between frames. Draw stores that value in m_open, from which the view
 * outside, the doors and the light are all derived. GoldFlakes likewise computes each flake from
 * the time alone.
 */
#include "city/lottery/HallGate.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "platform/base/Numbers.h"
#include "platform/scene/Time.h"

namespace {

constexpr float Half = 188, Top = 330, Foot = -150;  // half width, upper and lower edge of the gateway
constexpr float Widest = 2.05f;                      // maximum angle of the doors in radians
constexpr Color Sky = Color::Bytes(255, 248, 226), Haze = Color::Bytes(236, 224, 190);
constexpr Color Lit = Color::Bytes(136, 114, 88), Dim = Color::Bytes(58, 48, 42), Edge = Color::Bytes(44, 36, 32);
constexpr Color Stud = Color::Bytes(232, 196, 112), StudShade = Color::Bytes(112, 82, 36);

}  // namespace

void HallGate::Swing(float to, float seconds) {
    // Has to be read before the other fields change, since it depends on them. Starting from the
    // present opening lets a swing be reversed halfway without a jump.
    m_from = Opening();
    m_to = to;
    m_since = Time::RealNow();
    m_seconds = seconds;
}

float HallGate::Close() {
    // The time shrinks with the opening: fully open doors take 0.4 s, half open ones 0.2 s.
    const float seconds = 0.4f * Opening();
    if (seconds > 0) Swing(0, seconds);
    return seconds;
}

float HallGate::Opening() const {
    // A swing without duration counts as finished, which is how Shut takes effect at once.
    const float gone = m_seconds > 0 ? static_cast<float>(Time::RealNow() - m_since) / m_seconds : 1;
    // The square slows the doors towards the end: halfway through an opening from 0 to 1, they are
    // already 0.75 open.
    return std::lerp(m_to, m_from, std::pow(1 - std::clamp(gone, 0.0f, 1.0f), 2.0f));
}

std::optional<bool> HallGate::IsDarkAt(glm::vec2 place) const {
    // Uses the opening drawn last, so the answer matches what is on the screen. Beside or below
    // the gateway it is dark however far the doors are open.
    return m_open < 0.5f || std::abs(place.x) > Half || place.y < Foot;
}

void HallGate::Draw(Painter& painter) {
    // Read once per frame, so that all parts agree even though the clock runs on. The parts are
    // painted from back to front.
    m_open = Opening();
    painter.Box({0, 0}, size, 0, Color::Bytes(40, 34, 31), Color::Bytes(26, 23, 21));
    DrawOutside(painter);
    for (const float side : {-1.0f, 1.0f}) DrawDoor(painter, side);
    DrawLightWithin(painter);
}

void HallGate::DrawOutside(Painter& painter) const {
    if (m_open <= 0) return;
    const glm::vec2 middle(0, (Top + Foot) / 2), all(Half * 2, Top - Foot);
    painter.Box(middle, all, 0, Sky, Haze);
    painter.Ellipse({0, 150}, {122, 122}, Color::Bytes(255, 226, 146), Color::Bytes(252, 232, 178));
    // Three mountain ranges in the mist.
    constexpr int Steps = 14;
    for (int range = 0; range < 3; ++range) {
        // The ranges lie at 70, 8 and -54. Each is lower and darker than the one before and is
        // painted over it, so it looks nearer.
        const float height = 70 - 62 * static_cast<float>(range), swing = 44 - 6 * static_cast<float>(range);
        const Color near =
            Color::Mix(Color::Bytes(206, 208, 178), Color::Bytes(112, 140, 126), static_cast<float>(range) / 2);
        float before = 0;
        for (int i = 0; i <= Steps; ++i) {
            const float x = -Half + 2 * Half * static_cast<float>(i) / Steps;
            const float y = height + swing * Ink::Wave(31 + range, static_cast<float>(i) * 0.34f);
            if (i > 0) {
                // Each strip joins two neighbouring points, so the first point draws nothing. It
                // fades out 90 below its range, at the lowest at -144, just above the foot of the
                // gateway.
                const float last = x - 2 * Half / Steps, low = height - 90;
                painter.Fan(
                    std::array{glm::vec2(last, before), glm::vec2(x, y), glm::vec2(x, low), glm::vec2(last, low)},
                    std::array{near, near, near.WithAlpha(0), near.WithAlpha(0)});
            }
            before = y;
        }
    }
}

// The door swings towards the viewer, so its free edge is drawn larger.
void HallGate::DrawDoor(Painter& painter, float side) const {
    constexpr float Distance = 820, EyeHeight = 81;
    const float angle = Widest * m_open, across = std::cos(angle), deep = std::sin(angle);
    // Scale by perspective, with along running from 0 at the hinge to 1 at the free edge. The
    // hinge keeps scale 1; the free edge of a fully open door gets about 820 / 653 = 1.26.
    const auto nearer = [&](float along) { return Distance / (Distance - Half * along * deep); };
    const auto place = [&](float along, float height) {
        const float scale = nearer(along);
        // Shut doors have across = 1, so their free edges meet at x = 0. Fully open, across is
        // about -0.46 and the edge lies some 345 from the middle, beyond the hinge at 188. Points
        // at eye height keep their height.
        return glm::vec2(side * Half * (1 - along * across) * scale, EyeHeight + (height - EyeHeight) * scale);
    };
    const Color hinge = Color::Mix(Dim, Lit, m_open), end = Color::Mix(Color::Bytes(78, 64, 54), Dim, m_open);
    painter.Fan(std::array{place(0, Foot), place(1, Foot), place(1, Top), place(0, Top)},
                std::array{hinge, end, end, hinge});
    painter.Line(place(1, Foot), place(1, Top), 9, 9, Edge);
    painter.Line(place(0, Foot), place(0, Top), 5, 5, Edge);
    constexpr int Rows = 8, Columns = 4;
    for (int row = 0; row < Rows; ++row) {
        for (int column = 0; column < Columns; ++column) {
            const float along = (static_cast<float>(column) + 0.55f) / Columns;
            const glm::vec2 stud = place(along, Foot + 30 + 60 * static_cast<float>(row));
            const float radius = 10 * nearer(along);
            // Studs get narrower as the door turns, but the lower limit keeps them visible when it
            // is seen edge-on and the cosine is 0.
            const glm::vec2 radii(radius * std::max(std::abs(across), 0.3f + 0.5f * deep * m_open), radius);
            const float light = 0.35f + 0.45f * m_open * (1 - along * 0.6f);
            painter.Ellipse(stud, radii, Color::Mix(Dim, Stud, light), Color::Mix(Dim, StudShade, light));
        }
    }
}

// Light on the floor and in the air, through the gap between the doors.
void HallGate::DrawLightWithin(Painter& painter) const {
    // Half the width of the gap. Past a right angle the cosine is negative, so the limit keeps the
    // light within the gateway.
    const float gap = Half * std::min(1.0f, 1 - std::cos(Widest * m_open));
    const float breath = 0.85f + 0.15f * std::sin(Time::RealIdleTime() * 2);
    // Even shut doors let a strip of 3 to either side through, which widens to about 40 at the
    // lower edge of the screen.
    const float low = -size.y / 2, beside = std::max(gap, 3.0f), reach = beside * 2.1f + 34;
    const Color near = Color::Bytes(255, 232, 176).WithAlpha(0.5f + 0.35f * m_open);
    const Color far = Color::Bytes(206, 160, 92).WithAlpha(0.1f);
    painter.Fan(
        std::array{glm::vec2(-beside, Foot), glm::vec2(beside, Foot), glm::vec2(reach, low), glm::vec2(-reach, low)},
        std::array{near, near, far, far});
    if (m_open > 0) {
        Ink::DrawLight(painter, {0, 90}, {620 * m_open, 430 * m_open}, Ink::Light.WithAlpha(0.16f));
    } else {
        painter.Line({0, Foot}, {0, Top}, 4, 4, Color::Bytes(255, 236, 180).WithAlpha(breath));
        Ink::DrawLight(painter, {0, 60}, {90, 330}, Ink::Light.WithAlpha(0.5f * breath));
    }
}

void GoldFlakes::Draw(Painter& painter) {
    const float now = Time::RealIdleTime();
    constexpr int Count = 30;
    for (int i = 0; i < Count; ++i) {
        const float speed = 0.1f + 0.12f * Ink::SeededRandom(51, i);
        // Runs from 0 to 1 and starts over; a speed of 0.1 makes that 10 s. The seeded offset
        // keeps the flakes from all starting together.
        const float gone = std::fmod(now * speed + Ink::SeededRandom(52, i), 1.0f);
        const float aside = (Ink::SeededRandom(53, i) - 0.5f) * 2;
        const glm::vec2 place(aside * (120 + 320 * gone) + 18 * std::sin(now + static_cast<float>(i)),
                              -140 + 420 * gone * (0.4f + 0.6f * Ink::SeededRandom(54, i)));
        const float turn = std::sin(now * 3 + static_cast<float>(i) * 2);
        // Zero at both ends of the path, which hides the jump back to the start.
        const float shown = std::sin(Pi * gone);
        // Squeezing the width down to 0.3 and back makes a flat flake seem to tumble.
        painter.Push(place, 50 * turn + 90 * Ink::SeededRandom(55, i), {0.3f + 0.7f * std::abs(turn), 1}, shown);
        painter.Fan(std::array{glm::vec2(-11, 0), glm::vec2(0, 5), glm::vec2(11, 0), glm::vec2(0, -5)},
                    std::array{Ink::Gold, Color::Bytes(255, 240, 190), Ink::Light, Ink::Gold});
        painter.Pop();
    }
}
