/*
 * Draws brush strokes, a circle of six strokes, and a pulsing glow. Brush and InkCircle keep their
 * strokes as meshes, since painting them is separate from drawing: colour and visible fraction are
 * passed along with the finished mesh on each draw. Brush repaints after InvalidateMesh or a
 * change of size, InkCircle when its radius changes. InkCircle and Glow take their animation from
 * the clock, so they need no update call.
 */
#include "platform/ui/Brush.h"

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "platform/scene/Time.h"
#include "platform/ui/Skin.h"
#include "platform/ui/Sprite.h"

// Green weighs most in this brightness: pure green gives 0.59 and counts as light, pure red gives
// 0.3 and counts as dark. A brush without a size gives no answer.
std::optional<bool> Brush::IsDarkAt(glm::vec2) const {
    if (size == glm::vec2(0)) return {};
    return color.r * 0.3f + color.g * 0.59f + color.b * 0.11f < 0.5f;
}

void Brush::Draw(Painter& painter) {
    if (!m_isMeshValid || m_meshSize != size) {
        m_isMeshValid = true;
        m_meshSize = size;
        m_outlineMesh = {};
        // An arrow needs two points and uses just the first and last. With fewer, isArrow has no
        // effect and one of the branches below applies.
        if (isArrow && path.size() > 1) {
            m_mesh = Ink::PaintArrow(path.front(), path.back(), arrowBend, stroke.width);
        } else if (path.empty()) {
            // A copy, so that the width taken from the widget doesn't overwrite the public stroke.
            Ink::Stroke fullWidthStroke = stroke;
            fullWidthStroke.width = size.y;
            m_mesh = Ink::PaintStroke(std::array{glm::vec2(-size.x / 2, 0), glm::vec2(size.x / 2, 0)}, fullWidthStroke);
        } else {
            const std::vector<glm::vec2> curve = Ink::Curve(path);
            m_mesh = Ink::PaintStroke(curve, stroke);
            Ink::Stroke outline = stroke;
            // A stroke of width 10 gets an outline of width 17; one of width 5 gets 11, because at
            // least 6 are added.
            outline.width += std::max(6.0f, stroke.width * 0.7f);
            if (outlineColor.a > 0) m_outlineMesh = Ink::PaintStroke(curve, outline);
        }
    }
    const bool isGrowing = path.empty() && drawnFraction < 1;
    if (isGrowing) {  // clips a straight stroke, so that it appears from its beginning
        // At size.x = 200 and a fraction of 0.25, the clip is 50 wide and centred at -75, so it
        // covers -100 to -50. A negative fraction gives width 0.
        const float visibleWidth = size.x * std::max(drawnFraction, 0.0f), clipCenterX = (visibleWidth - size.x) / 2;
        // The clip is set before the mirroring below and isn't affected by it, so its centre has
        // to be negated here.
        painter.PushClip({isMirrored ? -clipCenterX : clipCenterX, 0}, {visibleWidth, size.y * 1.3f});
    }
    if (isMirrored) painter.Push({0, 0}, 0, {-1, 1});
    if (!m_outlineMesh.IsEmpty()) painter.Draw(m_outlineMesh, outlineColor, drawnFraction);
    painter.Draw(m_mesh, Tint(), isGrowing ? 1 : drawnFraction);
    if (isMirrored) painter.Pop();
    if (isGrowing) painter.PopClip();
}

// Seven angles bound six strokes: stroke i runs clockwise from entry i to entry i + 1. The last
// entry, -230, is the same direction as 130 and closes the circle.
float InkCircle::AngleOf(int arc) {
    constexpr float Angles[] = {130, 50, 0, -50, -130, -180, -230};
    return Angles[std::clamp(arc, 0, ArcCount)];
}

glm::vec2 InkCircle::PositionBeside(int arc) const {
    const float angle = glm::radians(AngleOf(arc));
    return glm::vec2(std::cos(angle), std::sin(angle)) * (std::min(size.x, size.y) / 2 * 1.17f);
}

void InkCircle::SetPainted(int arc, bool isPainted) {
    // Ignoring an unchanged state keeps changeTime, so a caller may repeat the call in each frame
    // without restarting the animation.
    if (arc < 0 || arc >= ArcCount || m_arcs[arc].isPainted == isPainted) return;
    m_arcs[arc].isPainted = isPainted;
    m_arcs[arc].changeTime = Time::RealNow();
}

bool InkCircle::IsComplete() const {
    return std::all_of(m_arcs.begin(), m_arcs.end(), [](const Arc& arc) { return arc.isPainted; });
}

void InkCircle::Draw(Painter& painter) {
    const float radius = std::min(size.x, size.y) / 2, width = radius * 0.21f;
    if (m_meshRadius != radius) {
        m_meshRadius = radius;
        for (int i = 0; i < ArcCount; ++i) {
            // The stroke's centre line lies half a width inside, so its outer edge is at the
            // radius. The first stroke runs from 126 to 53 degrees and the next starts at 46,
            // which leaves a gap of 7.
            m_arcs[i].mesh = Ink::PaintArc({0, 0}, radius - width / 2, AngleOf(i) - 4, AngleOf(i + 1) + 3,
                                           {.width = width, .wetFraction = 0.42f, .seed = i + 1});
        }
    }
    constexpr double Seconds = 0.5;
    for (const Arc& arc : m_arcs) {
        const float fraction = static_cast<float>(std::min((Time::RealNow() - arc.changeTime) / Seconds, 1.0));
        // The faint trace stays under a stroke until it is fully painted, half a second after the
        // change.
        if (!arc.isPainted || fraction < 1) painter.Draw(arc.mesh, Ink::Black.Faded(0.12f));
        if (arc.isPainted) painter.Draw(arc.mesh, Tint(), fraction);
    }
}

void Glow::Draw(Painter& painter) {
    const float pulse = 0.86f + 0.14f * std::sin(Time::RealIdleAnimationTime() * 3);
    const float side = std::min(size.x, size.y);
    // The shape of the icon comes first, then isRound, and radius applies if neither is set.
    const float cornerRadius = icon ? Skin::SealOf(icon->name).CornerRadius(side) : isRound ? side / 2 : radius;
    Ink::DrawGlow(painter, size, cornerRadius, glowWidth, Tint().Faded(pulse));
    if (icon) Skin::Draw(painter, icon->name, size, icon->Tint());  // hides the part of the glow that lies on the icon
}
