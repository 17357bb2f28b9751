#include "platform/ui/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/scene/Time.h"
#include "platform/services/Device.h"
#include "platform/ui/Arrangement.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Table.h"
#include "platform/ui/Theme.h"
#include "platform/ui/UIRoot.h"

// Finds how far an object's children reach in the scroll direction, measured from the centre of the scrolled content.
// offset is the object's own distance from that centre.
float ScrollView::ExtentOf(const GameObject* object, float offset) const {
    float extent = 0;
    for (const GameObject* child : object->Children()) {
        if (!child->ActiveSelf()) continue;
        const float childOffset = offset + AlongScrollDirection(child->localPosition);
        const Widget* widget = child->Get<Widget>();
        if (widget) extent = std::max(extent, childOffset + widget->size[isHorizontal ? 0 : 1] / 2);
        if (!widget || !dynamic_cast<const ScrollView*>(widget))
            extent = std::max(extent, ExtentOf(child, childOffset));
    }
    return extent;
}

void ScrollView::OnCreate() {
    ClickListener::Of(gameObject);  // lets the player also drag the gaps between the contents
}

float ScrollView::Position() const {
    return m_position;
}

// The length of the view's end that cameras and round corners of a long phone may cover. The last row can be scrolled
// out of it. Contents of a view that fills the screen are paintings, which reach to its edge.
static float CoveredLength(const ScrollView& view) {
    if (!view.isHorizontal || view.size.x >= Screen::Size().x) return 0;
    const float end = view.size.x / 2 + (view.startsAtRight ? -1.0f : 1.0f) * view.gameObject->Position().x;
    return std::max(0.0f, end - Screen::MinSize.x / 2 - Screen::ExtraEdgeDistance().x);
}

// Finds how far the rows of an object's tables reach, measured as in ExtentOf. The tables themselves can be longer.
static float FindEndOfRows(const ScrollView& view, const GameObject* object, float offset) {
    float end = std::numeric_limits<float>::lowest();
    for (const GameObject* child : object->Children()) {
        if (!child->ActiveSelf()) continue;
        const float childOffset = offset + view.AlongScrollDirection(child->localPosition);
        const Widget* row = object->Get<Table>() ? child->Get<Widget>() : nullptr;
        end = std::max(end, row ? childOffset + row->size.x / 2 : FindEndOfRows(view, child, childOffset));
    }
    return end;
}

float ScrollView::Range() const {
    if (!Exists(content)) return 0;
    const int axis = isHorizontal ? 0 : 1;
    const Widget* widget = content->Get<Widget>();
    const float start = widget ? widget->size[axis] / 2 : 0;
    const float range = std::max(0.0f, start + ExtentOf(content, 0) - size[axis]), coveredLength = CoveredLength(*this);
    if (range > 0 || coveredLength == 0) return range + coveredLength;
    return std::max(0.0f, start + FindEndOfRows(*this, content, 0) - size[axis] + coveredLength);
}

void ScrollView::MoveTo(float position) {
    m_position = std::clamp(position, 0.0f, Range());
    if (m_position != position) StopInertia();  // at an end, which has moved if the contents have become shorter
    if (!Exists(content)) return;
    const Widget* widget = content->Get<Widget>();
    const glm::vec2 contentSize = widget ? widget->size : glm::vec2(0);
    // Scrolls by whole pixels, so that texts stay sharp.
    const float roundedPosition = std::round(m_position / Screen::UnitsPerPixel()) * Screen::UnitsPerPixel();
    if (isHorizontal) {
        content->localPosition.x = ((contentSize.x - size.x) / 2 - roundedPosition) * (startsAtRight ? -1.0f : 1.0f);
    } else {
        content->localPosition.y = (size.y - contentSize.y) / 2 + roundedPosition;
    }
    onMoved.Call();
}

void ScrollView::ResetPosition() {
    Arrangement::Arrange(gameObject);  // the size of the contents may have changed
    ScrollTo(0);
}

void ScrollView::ScrollTo(float position) {
    StopInertia();
    MoveTo(position);
}

void ScrollView::Scroll(float distance) {
    MoveTo(m_position + distance);
}

void ScrollView::CenterOn(GameObject* child) {
    if (!Exists(child) || !Exists(content) || !child->IsInSubtreeOf(content)) return;
    ScrollTo(m_position + AlongScrollDirection(gameObject->ToLocal(child->Position())));
}

void ScrollView::MoveByPlayer(float distance) {
    m_lastPlayerMoveFrame = Time::Frame();
    MoveTo(m_position + distance);
}

// Input arrives before the frame in which its effect is drawn.
bool ScrollView::IsMovedByPlayer() const {
    return Time::Frame() - m_lastPlayerMoveFrame <= 1;
}

bool ScrollView::IsMovingFast() const {
    return !m_isDragging && std::abs(m_inertiaSpeed) > 100;
}

void ScrollView::TurnWheel(float notches) {
    StopInertia();
    MoveByPlayer(-notches * 60);
}

void ScrollView::DragStart() {
    m_isDragging = true;
    onDragStarted.Call();
}

void ScrollView::Drag(glm::vec2 movement) {
    const float distance = -AlongScrollDirection(movement);
    MoveByPlayer(distance);
    const float deltaTime = std::max(Time::UnscaledDelta(), 0.008f);
    m_inertiaSpeed = m_inertiaSpeed * 0.5f + distance / deltaTime * 0.5f;
}

void ScrollView::DragEnd() {
    m_isDragging = false;
    onDragEnded.Call();
}

void ScrollView::OnFrame() {
    if (m_inertiaSpeed == 0) return;
    const float deltaTime = Time::UnscaledDelta();
    if (m_isDragging) {
        m_inertiaSpeed *= std::exp(-10 * deltaTime);  // no inertia if the finger rests before the release
        return;
    }
    MoveByPlayer(m_inertiaSpeed * deltaTime);
    m_inertiaSpeed *= std::exp(-4 * deltaTime);
    if (std::abs(m_inertiaSpeed) < 10) StopInertia();
}

void ScrollView::Draw(Painter& painter) {
    const float range = Range();
    if (range < 1) return;
    const int axis = isHorizontal ? 0 : 1;
    const float barLength = std::max(24.0f, size[axis] * size[axis] / (size[axis] + range));
    const float barOffset = (size[axis] - barLength) * (0.5f - m_position / range);
    const glm::vec2 barPosition = isHorizontal ? glm::vec2(startsAtRight ? barOffset : -barOffset, -size.y / 2 + 3)
                                               : glm::vec2(size.x / 2 - 3, barOffset);
    painter.Box(barPosition, isHorizontal ? glm::vec2(barLength, 4) : glm::vec2(4, barLength), 2,
                Theme::SecondaryText.Faded(0.35f));
}
