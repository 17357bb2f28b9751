#include "platform/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "platform/scene/Time.h"
#include "platform/services/Device.h"
#include "platform/ui/Arrangement.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Theme.h"
#include "platform/ui/UIRoot.h"

// Finds how far an object's children reach in the scroll direction, measured from the centre of the scrolled content.
// `place` is the object's own distance from that centre.
float ScrollView::Reach(const GameObject* object, float place) const {
    float reach = 0;
    for (const GameObject* child : object->Children()) {
        if (!child->ActiveSelf()) continue;
        const float own = place + Along(child->localPosition);
        const Widget* widget = child->Get<Widget>();
        if (widget) reach = std::max(reach, own + widget->size[horizontal ? 0 : 1] / 2);
        if (!widget || !dynamic_cast<const ScrollView*>(widget)) reach = std::max(reach, Reach(child, own));
    }
    return reach;
}

void ScrollView::OnCreate() {
    ClickListener::Of(gameObject);  // lets the player also drag the gaps between the contents
}

float ScrollView::Position() const {
    return m_position;
}

float ScrollView::Range() const {
    if (!Exists(content)) return 0;
    const int axis = horizontal ? 0 : 1;
    const Widget* widget = content->Get<Widget>();
    const float start = widget ? widget->size[axis] / 2 : 0;
    return std::max(0.0f, start + Reach(content, 0) - size[axis]);
}

void ScrollView::MoveTo(float position) {
    m_position = std::clamp(position, 0.0f, Range());
    if (!Exists(content)) return;
    const Widget* widget = content->Get<Widget>();
    const glm::vec2 own = widget ? widget->size : glm::vec2(0);
    // Scrolls by whole pixels, so that texts stay sharp.
    const float moved = std::round(m_position / Screen::UnitsPerPixel()) * Screen::UnitsPerPixel();
    if (horizontal) {
        content->localPosition.x = ((own.x - size.x) / 2 - moved) * (fromRight ? -1.0f : 1.0f);
    } else {
        content->localPosition.y = (size.y - own.y) / 2 + moved;
    }
    onMoved.Call();
}

void ScrollView::ResetPosition() {
    m_speed = 0;
    Arrangement::Arrange(gameObject);  // the size of the contents may have changed
    MoveTo(0);
}

void ScrollView::Scroll(float step) {
    m_speed = 0;
    MoveTo(m_position + step);
}

void ScrollView::CenterOn(GameObject* child) {
    if (!Exists(child) || !Exists(content) || !child->IsBelow(content)) return;
    m_speed = 0;
    MoveTo(m_position + Along(gameObject->ToLocal(child->Position())));
}

void ScrollView::MoveByPlayer(float step) {
    m_movedByPlayer = Time::Frame();
    MoveTo(m_position + step);
}

// Input arrives before the frame in which its effect is drawn.
bool ScrollView::IsMovedByPlayer() const {
    return Time::Frame() - m_movedByPlayer <= 1;
}

bool ScrollView::IsGliding() const {
    return !m_dragging && std::abs(m_speed) > 100;
}

void ScrollView::Turn(float notches) {
    m_speed = 0;
    MoveByPlayer(-notches * 60);
}

void ScrollView::DragStart() {
    m_dragging = true;
    onDragStarted.Call();
}

void ScrollView::Drag(glm::vec2 step) {
    const float way = -Along(step);
    MoveByPlayer(way);
    const float frame = std::max(Time::UnscaledDelta(), 0.008f);
    m_speed = m_speed * 0.5f + way / frame * 0.5f;
}

void ScrollView::DragEnd() {
    m_dragging = false;
    onDragEnded.Call();
}

void ScrollView::OnFrame() {
    if (m_speed == 0) return;
    const float frame = Time::UnscaledDelta();
    if (m_dragging) {
        m_speed *= std::exp(-10 * frame);  // no inertia if the finger rests before the release
        return;
    }
    const float before = m_position;
    MoveByPlayer(m_speed * frame);
    m_speed *= std::exp(-4 * frame);
    if (std::abs(m_speed) < 10 || m_position == before) m_speed = 0;
}

void ScrollView::Draw(Painter& painter) {
    const float range = Range();
    if (range < 1) return;
    const int axis = horizontal ? 0 : 1;
    const float length = std::max(24.0f, size[axis] * size[axis] / (size[axis] + range));
    const float along = (size[axis] - length) * (0.5f - m_position / range);
    const glm::vec2 place =
        horizontal ? glm::vec2(fromRight ? along : -along, -size.y / 2 + 3) : glm::vec2(size.x / 2 - 3, along);
    painter.Box(place, horizontal ? glm::vec2(length, 4) : glm::vec2(4, length), 2, Theme::Soft.Faded(0.35f));
}
