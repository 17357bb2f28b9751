#include "platform/ui/Brush.h"

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "platform/scene/Time.h"

std::optional<bool> Brush::IsDarkAt(glm::vec2) const {
    if (size == glm::vec2(0)) return {};
    return color.r * 0.3f + color.g * 0.59f + color.b * 0.11f < 0.5f;
}

void Brush::Draw(Painter& painter) {
    if (!m_isMade || m_made != size) {
        m_isMade = true;
        m_made = size;
        m_around = {};
        if (isArrow && way.size() > 1) {
            m_mesh = Ink::PaintArrow(way.front(), way.back(), bend, stroke.width);
        } else if (way.empty()) {
            Ink::Stroke broad = stroke;
            broad.width = size.y;
            m_mesh = Ink::Paint(std::array{glm::vec2(-size.x / 2, 0), glm::vec2(size.x / 2, 0)}, broad);
        } else {
            const std::vector<glm::vec2> curve = Ink::Curve(way);
            m_mesh = Ink::Paint(curve, stroke);
            Ink::Stroke around = stroke;
            around.width += std::max(6.0f, stroke.width * 0.7f);
            if (edge.a > 0) m_around = Ink::Paint(curve, around);
        }
    }
    const bool isGrowing = way.empty() && part < 1;
    if (isGrowing) {  // clips a straight stroke, so that it appears from its beginning
        const float shown = size.x * std::max(part, 0.0f), middle = (shown - size.x) / 2;
        painter.PushClip({mirrored ? -middle : middle, 0}, {shown, size.y * 1.3f});
    }
    if (mirrored) painter.Push({0, 0}, 0, {-1, 1});
    if (!m_around.IsEmpty()) painter.Draw(m_around, edge, part);
    painter.Draw(m_mesh, Tint(), isGrowing ? 1 : part);
    if (mirrored) painter.Pop();
    if (isGrowing) painter.PopClip();
}

float InkCircle::AngleOf(int arc) {
    constexpr float Angles[] = {130, 50, 0, -50, -130, -180, -230};
    return Angles[std::clamp(arc, 0, Arcs)];
}

glm::vec2 InkCircle::Seat(int arc) const {
    const float angle = glm::radians(AngleOf(arc));
    return glm::vec2(std::cos(angle), std::sin(angle)) * (std::min(size.x, size.y) / 2 * 1.17f);
}

void InkCircle::Set(int arc, bool isPainted) {
    if (arc < 0 || arc >= Arcs || m_arcs[arc].isPainted == isPainted) return;
    m_arcs[arc].isPainted = isPainted;
    m_arcs[arc].since = Time::RealNow();
}

bool InkCircle::IsClosed() const {
    return std::all_of(m_arcs.begin(), m_arcs.end(), [](const Arc& arc) { return arc.isPainted; });
}

void InkCircle::Draw(Painter& painter) {
    const float radius = std::min(size.x, size.y) / 2, width = radius * 0.21f;
    if (m_made != radius) {
        m_made = radius;
        for (int i = 0; i < Arcs; ++i) {
            m_arcs[i].mesh = Ink::PaintArc({0, 0}, radius - width / 2, AngleOf(i) - 4, AngleOf(i + 1) + 3,
                                           {.width = width, .wet = 0.42f, .seed = i + 1});
        }
    }
    constexpr double Seconds = 0.5;
    for (const Arc& arc : m_arcs) {
        const float part = static_cast<float>(std::min((Time::RealNow() - arc.since) / Seconds, 1.0));
        if (!arc.isPainted || part < 1) painter.Draw(arc.mesh, Ink::Black.Faded(0.12f));
        if (arc.isPainted) painter.Draw(arc.mesh, Tint(), part);
    }
}

void Glow::Draw(Painter& painter) {
    const float breath = 0.86f + 0.14f * std::sin(Time::RealIdleTime() * 3);
    Ink::DrawGlow(painter, size, isRound ? std::min(size.x, size.y) / 2 : radius, reach, Tint().Faded(breath));
}
