/*
 * Draws a gateway whose two doors swing open onto a misty landscape, and flakes of gold for its
 * light. A movement of the doors is stored only as start time, duration and two end positions; the
 * current position is computed from the clock, so nothing has to be updated between frames. Draw
 * takes this position once per frame, and the landscape, the doors, the light and the darkness
 * test all use that value. The flakes keep no state: clock and index determine each of them.
 */
#include "city/lottery/scenery/HallGate.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "platform/base/Numbers.h"
#include "platform/scene/Time.h"

namespace {

constexpr float GateHalfWidth = 188, GateTopY = 330,
                GateBottomY = -150;    // half width, upper and lower edge of the gateway
// More than a right angle, about 117 degrees. The cosine is then about -0.46, so the free edge of
// a fully open door lies outside the gateway, at about x = 345.
constexpr float MaxDoorAngle = 2.05f;  // maximum angle of the doors in radians
constexpr Color SkyColor = Color::Bytes(255, 248, 226), HazeColor = Color::Bytes(236, 224, 190);
constexpr Color LitDoorColor = Color::Bytes(136, 114, 88), DimDoorColor = Color::Bytes(58, 48, 42),
                DoorEdgeColor = Color::Bytes(44, 36, 32);
constexpr Color StudColor = Color::Bytes(232, 196, 112), StudShadowColor = Color::Bytes(112, 82, 36);

// Three ranges of hills in the mist, as wide as the gateway.
Mesh PaintHills() {
    constexpr int Columns = 94;
    constexpr float HillWidth = 79, Depth = 90, SoftEdge = 1.2f;
    Mesh mesh;
    // From far to near, so that nearer hills cover farther ones: the middle heights are 70, 8 and
    // -54, the amplitudes 44, 38 and 32.
    for (int range = 0; range < 3; ++range) {
        const float nearness = static_cast<float>(range) / 2, middleY = 70 - 124 * nearness,
                    amplitude = 44 - 12 * nearness;
        const Color color = Color::Mix(Color::Bytes(206, 208, 178), Color::Bytes(112, 140, 126), nearness);
        for (int column = 0; column <= Columns; ++column) {
            const float x = GateHalfWidth * (2 * static_cast<float>(column) / Columns - 1);
            const float ridgeY = middleY + amplitude * Ink::Wave(31 + range, (x + GateHalfWidth) / HillWidth);
            // Each column adds three vertices: a transparent one just above the ridge, the ridge,
            // and a transparent one at the foot. So vertex - 3 to vertex - 1 belong to the
            // previous column; the first quad softens the ridge, the second fades into the mist.
            const int vertex = mesh.Add({x, ridgeY + SoftEdge}, color.WithAlpha(0));
            mesh.Add({x, ridgeY}, color);
            mesh.Add({x, middleY - Depth}, color.WithAlpha(0));
            if (column == 0) continue;
            mesh.AddQuad(vertex - 3, vertex, vertex + 1, vertex - 2);
            mesh.AddQuad(vertex - 2, vertex + 1, vertex + 2, vertex - 1);
        }
    }
    return mesh;
}

}  // namespace

void HallGate::MoveDoors(float targetOpenFraction, float seconds, float delay) {
    // Must come first, since it is computed from the fields that the next lines overwrite. Doors
    // that are still moving continue from where they are instead of jumping.
    m_startOpenFraction = GetDoorOpenFraction();
    m_endOpenFraction = targetOpenFraction;
    m_moveStartTime = Time::RealNow() + delay;
    m_moveSeconds = seconds;
}

float HallGate::Close() {
    // Proportional to the way that is left: 0.4 seconds from fully open, 0.2 from half open.
    const float seconds = 0.4f * GetDoorOpenFraction();
    if (seconds > 0) MoveDoors(0, seconds);
    return seconds;
}

float HallGate::GetDoorOpenFraction() const {
    const float progress =
        m_moveSeconds > 0 ? static_cast<float>(Time::RealNow() - m_moveStartTime) / m_moveSeconds : 1;
    return std::lerp(m_endOpenFraction, m_startOpenFraction, std::pow(1 - std::clamp(progress, 0.0f, 1.0f), 2.0f));
}

std::optional<bool> HallGate::IsDarkAt(glm::vec2 position) const {
    // Uses the drawn position, so that the answer fits the last picture even if the doors have
    // moved on since.
    return m_drawnOpenFraction < 0.5f || std::abs(position.x) > GateHalfWidth || position.y < GateBottomY;
}

void HallGate::Draw(Painter& painter) {
    m_drawnOpenFraction = GetDoorOpenFraction();
    painter.Box({0, 0}, size, 0, Color::Bytes(40, 34, 31), Color::Bytes(26, 23, 21));
    DrawLandscape(painter);
    for (const float side : {-1.0f, 1.0f}) DrawDoor(painter, side);
    DrawLightInGap(painter);
}

void HallGate::DrawLandscape(Painter& painter) const {
    if (m_drawnOpenFraction <= 0) return;
    const glm::vec2 center(0, (GateTopY + GateBottomY) / 2), gateSize(GateHalfWidth * 2, GateTopY - GateBottomY);
    painter.Box(center, gateSize, 0, SkyColor, HazeColor);
    painter.Ellipse({0, 150}, {122, 122}, Color::Bytes(255, 226, 146), Color::Bytes(252, 232, 178));
    // Painted when the doors first open and then reused, since the hills don't depend on the
    // position of the doors.
    static const Mesh hills = PaintHills();
    painter.Draw(hills);
}

// The door swings towards the viewer, so its free edge is drawn larger.
void HallGate::DrawDoor(Painter& painter, float side) const {
    constexpr float ViewDistance = 820, EyeHeight = 81;
    const float angle = MaxDoorAngle * m_drawnOpenFraction, widthFactor = std::cos(angle),
                depthFactor = std::sin(angle);
    const auto perspectiveScale = [&](float doorFraction) {
        return ViewDistance / (ViewDistance - GateHalfWidth * doorFraction * depthFactor);
    };
    // Fraction 0 is the hinge, 1 the free edge; when closed, both free edges meet at x = 0.
    // Heights are scaled around the eye height: fully open, with a scale of about 1.26, the top of
    // the free edge rises from 330 to about 394 and its foot sinks from -150 to about -209.
    const auto pointOnDoor = [&](float doorFraction, float height) {
        const float scale = perspectiveScale(doorFraction);
        return glm::vec2(side * GateHalfWidth * (1 - doorFraction * widthFactor) * scale,
                         EyeHeight + (height - EyeHeight) * scale);
    };
    const Color hingeColor = Color::Mix(DimDoorColor, LitDoorColor, m_drawnOpenFraction),
                freeEdgeColor = Color::Mix(Color::Bytes(78, 64, 54), DimDoorColor, m_drawnOpenFraction);
    painter.Fan(std::array{pointOnDoor(0, GateBottomY), pointOnDoor(1, GateBottomY), pointOnDoor(1, GateTopY),
                           pointOnDoor(0, GateTopY)},
                std::array{hingeColor, freeEdgeColor, freeEdgeColor, hingeColor});
    painter.Line(pointOnDoor(1, GateBottomY), pointOnDoor(1, GateTopY), 9, 9, DoorEdgeColor);
    painter.Line(pointOnDoor(0, GateBottomY), pointOnDoor(0, GateTopY), 5, 5, DoorEdgeColor);
    constexpr int Rows = 8, Columns = 4;
    for (int row = 0; row < Rows; ++row) {
        for (int column = 0; column < Columns; ++column) {
            const float doorFraction = (static_cast<float>(column) + 0.55f) / Columns;
            const glm::vec2 studCenter = pointOnDoor(doorFraction, GateBottomY + 30 + 60 * static_cast<float>(row));
            const float studRadius = 10 * perspectiveScale(doorFraction);
            // The studs narrow with the door, but the second term keeps them visible when the door
            // is seen edge-on and its cosine is near 0.
            const glm::vec2 studRadii(
                studRadius * std::max(std::abs(widthFactor), 0.3f + 0.5f * depthFactor * m_drawnOpenFraction),
                studRadius);
            const float brightness = 0.35f + 0.45f * m_drawnOpenFraction * (1 - doorFraction * 0.6f);
            painter.Ellipse(studCenter, studRadii, Color::Mix(DimDoorColor, StudColor, brightness),
                            Color::Mix(DimDoorColor, StudShadowColor, brightness));
        }
    }
}

// Light on the floor and in the air, through the gap between the doors.
void HallGate::DrawLightInGap(Painter& painter) const {
    // Past a right angle the cosine is negative; the limit keeps the gap from becoming wider than
    // the gateway.
    const float gapHalfWidth = GateHalfWidth * std::min(1.0f, 1 - std::cos(MaxDoorAngle * m_drawnOpenFraction));
    const float pulse = 0.85f + 0.15f * std::sin(Time::RealIdleAnimationTime() * 2);
    const float bottomY = -size.y / 2, nearHalfWidth = std::max(gapHalfWidth, 3.0f),
                farHalfWidth = nearHalfWidth * 2.1f + 34;
    const Color nearColor = Color::Bytes(255, 232, 176).WithAlpha(0.5f + 0.35f * m_drawnOpenFraction);
    const Color farColor = Color::Bytes(206, 160, 92).WithAlpha(0.1f);
    painter.Fan(std::array{glm::vec2(-nearHalfWidth, GateBottomY), glm::vec2(nearHalfWidth, GateBottomY),
                           glm::vec2(farHalfWidth, bottomY), glm::vec2(-farHalfWidth, bottomY)},
                std::array{nearColor, nearColor, farColor, farColor});
    if (m_drawnOpenFraction > 0) {
        Ink::DrawLight(painter, {0, 90}, {620 * m_drawnOpenFraction, 430 * m_drawnOpenFraction},
                       Ink::Light.WithAlpha(0.16f));
    }
    // The light through the closed doors fades out while the landscape between them becomes visible.
    constexpr float LandscapeVisibleFraction = 0.25f;
    // Equals the pulse at 0, three quarters of it at 0.125, and nothing at 0.25. Beyond that it is
    // negative, hence the test below.
    const float closedLight = pulse * (1 - std::pow(m_drawnOpenFraction / LandscapeVisibleFraction, 2.0f));
    if (closedLight > 0) {
        painter.Line({0, GateBottomY}, {0, GateTopY}, 4, 4, Color::Bytes(255, 236, 180).WithAlpha(closedLight));
        Ink::DrawLight(painter, {0, 60}, {90, 330}, Ink::Light.WithAlpha(0.5f * closedLight));
    }
}

void GoldFlakes::Draw(Painter& painter) {
    const float now = Time::RealIdleAnimationTime();
    constexpr int FlakeCount = 30;
    for (int i = 0; i < FlakeCount; ++i) {
        const float speed = 0.1f + 0.12f * Ink::SeededRandom(51, i);
        // On reaching 1 the progress wraps to 0 and the flake jumps back to its start. The opacity
        // is 0 at both ends, which hides the jump.
        const float progress = std::fmod(now * speed + Ink::SeededRandom(52, i), 1.0f);
        const float unitX = (Ink::SeededRandom(53, i) - 0.5f) * 2;
        const glm::vec2 position(unitX * (120 + 320 * progress) + 18 * std::sin(now + static_cast<float>(i)),
                                 -140 + 420 * progress * (0.4f + 0.6f * Ink::SeededRandom(54, i)));
        const float tumble = std::sin(now * 3 + static_cast<float>(i) * 2);
        const float opacity = std::sin(Pi * progress);
        painter.Push(position, 50 * tumble + 90 * Ink::SeededRandom(55, i), {0.3f + 0.7f * std::abs(tumble), 1},
                     opacity);
        painter.Fan(std::array{glm::vec2(-11, 0), glm::vec2(0, 5), glm::vec2(11, 0), glm::vec2(0, -5)},
                    std::array{Ink::Gold, Color::Bytes(255, 240, 190), Ink::Light, Ink::Gold});
        painter.Pop();
    }
}
