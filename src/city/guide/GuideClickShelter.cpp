/*
 * Blocks taps around a target and draws the darkness and the glow that point to it. Four blocker
 * widgets surround the target's rectangle, or the first one covers everything; Open and Close only
 * move their bounds. The highlighted area is kept apart from the tap area, and the separate
 * darkness widget reads it to draw a soft-edged patch of light. A half size of 0 stands for no
 * highlight in both Draw methods.
 */
#include "city/guide/GuideClickShelter.h"

#include <cmath>
#include <vector>

#include "platform/base/Numbers.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Ink.h"
#include "platform/ui/UIRoot.h"

// The upper right corner of the blocked area, outside of every screen.
static constexpr glm::vec2 BlockedTopRight = Screen::MinSize;

void GuideClickShelter::OnCreate() {
    for (Widget*& widget : m_tapBlockers) {
        widget = GameObject::CreateWith<Widget>(&widget == m_tapBlockers.data() ? "shelter" : "side", gameObject);
        ClickListener::Of(widget->gameObject);
    }
    m_tapArea = GameObject::CreateWith<Widget>("guideLight", gameObject);
    Close();
}

// A reversed rectangle is cut to size 0 instead of a negative one: from (10, 0) to (4, 8) gives
// the size (0, 8).
static void SetBounds(Widget& widget, glm::vec2 from, glm::vec2 to) {
    widget.size = glm::max(to - from, glm::vec2(0));
    widget.gameObject->localPosition = glm::vec3((from + to) * 0.5f, 0);
}

void GuideClickShelter::Close() {
    m_highlightedArea = {};
    for (Widget* widget : m_tapBlockers) SetBounds(*widget, {}, {});
    SetBounds(*m_tapBlockers[0], -BlockedTopRight, BlockedTopRight);
    SetBounds(*m_tapArea, -BlockedTopRight, BlockedTopRight);
}

void GuideClickShelter::Open(const Ui::VisibleWidget::Area& highlightedArea,
                             const std::optional<Ui::VisibleWidget::Area>& tapArea) {
    // Leaves the first blocker over the whole area, which is already the wanted result if there is
    // no tapArea.
    Close();
    m_highlightedArea = {(highlightedArea.min + highlightedArea.max) * 0.5f,
                         (highlightedArea.max - highlightedArea.min) * 0.5f};
    if (!tapArea) return;
    constexpr float Inset = 1;  // so that a tap on the target's edge can't hit a widget that touches the target
    const glm::vec2 from = tapArea->min + Inset, to = tapArea->max - Inset;
    SetBounds(*m_tapArea, from, to);
    // The first two blockers take the full width above and below the target, the other two only
    // the height between them, so they don't overlap. For a tapArea from (0, 0) to (100, 50), the
    // gap runs from (1, 1) to (99, 49).
    SetBounds(*m_tapBlockers[0], {-BlockedTopRight.x, to.y}, BlockedTopRight);
    SetBounds(*m_tapBlockers[1], -BlockedTopRight, {BlockedTopRight.x, from.y});
    SetBounds(*m_tapBlockers[2], {-BlockedTopRight.x, from.y}, {from.x, to.y});
    SetBounds(*m_tapBlockers[3], {to.x, from.y}, {BlockedTopRight.x, to.y});
}

static constexpr float CornerRadius = 12,
                       HighlightPadding = 4;  // rounded corners of the highlighted area, and the space inside them

void GuideClickShelter::Draw(Painter& painter) {
    if (m_highlightedArea.halfSize == glm::vec2(0)) return;
    painter.Push(m_highlightedArea.center);
    Ink::DrawGlow(painter, (m_highlightedArea.halfSize + HighlightPadding) * 2.0f, CornerRadius, 16);
    painter.Pop();
}

void GuideDarkness::Draw(Painter& painter) {
    // While this widget is inactive, the last copy is kept, since the shelter may be closed by
    // then and its own area empty.
    if (IsActive()) m_highlightedArea = shelter->GetHighlightedArea();
    const Color darkColor = Ink::Night.Faded(0.62f);
    if (m_highlightedArea.halfSize == glm::vec2(0)) {
        painter.Box({0, 0}, BlockedTopRight * 2.0f, 0, darkColor);
        return;
    }
    constexpr float FadeWidth = 84;
    const glm::vec2 center = m_highlightedArea.center, halfSize = m_highlightedArea.halfSize + HighlightPadding;

    // Gradient from the light to the dark area around the target.
    constexpr int SegmentsPerCorner = 8;
    // Offset of the corner arcs' centres from the target's centre. A half size of 44 gives 32, so
    // the light ends at 32 + 12 = 44 and the fade at 128. Below 12 the offset is 0, and the light
    // still reaches 12.
    const glm::vec2 arcCenterOffset = glm::max(halfSize - CornerRadius, glm::vec2(0));
    std::vector<glm::vec2> innerOutline, outerOutline;
    for (int quadrant = 0; quadrant < 4; ++quadrant) {
        const glm::vec2 signs(quadrant == 0 || quadrant == 3 ? 1 : -1, quadrant < 2 ? 1 : -1);
        for (int i = 0; i <= SegmentsPerCorner; ++i) {
            const float angle = Pi / 2 * (static_cast<float>(quadrant) + static_cast<float>(i) / SegmentsPerCorner);
            const glm::vec2 direction(std::cos(angle), std::sin(angle));
            innerOutline.push_back(center + signs * arcCenterOffset + direction * CornerRadius);
            outerOutline.push_back(center + signs * arcCenterOffset + direction * (CornerRadius + FadeWidth));
        }
    }
    const Color lightColor = Ink::Light.Faded(0.3f);
    const size_t count = innerOutline.size();
    for (size_t i = 0; i < count; ++i) {
        const size_t next = (i + 1) % count;
        painter.Fan(std::array{innerOutline[i], innerOutline[next], outerOutline[next], outerOutline[i]},
                    std::array{lightColor, lightColor, darkColor, darkColor});
    }
    const glm::vec2 outerHalfSize = arcCenterOffset + CornerRadius + FadeWidth;
    // Fills the gap between each rounded outer corner and the corner of the bounding rectangle, as
    // a fan from the latter over the 9 outline points of that quadrant.
    for (int quadrant = 0; quadrant < 4; ++quadrant) {
        const glm::vec2 signs(quadrant == 0 || quadrant == 3 ? 1 : -1, quadrant < 2 ? 1 : -1);
        std::vector<glm::vec2> fanPoints{center + signs * outerHalfSize};
        for (int i = 0; i <= SegmentsPerCorner; ++i)
            fanPoints.push_back(outerOutline[static_cast<size_t>(quadrant) * (SegmentsPerCorner + 1) + i]);
        painter.Fan(fanPoints, std::vector(fanPoints.size(), darkColor));
    }
    const auto fillRect = [&](glm::vec2 from, glm::vec2 to) {
        const std::array vertices{from, glm::vec2(to.x, from.y), to, glm::vec2(from.x, to.y)};
        // A strip is reversed or empty when the fade reaches past the blocked area, and is then
        // left out.
        if (from.x < to.x && from.y < to.y)
            painter.Fan(vertices, std::array{darkColor, darkColor, darkColor, darkColor});
    };
    const glm::vec2 from = center - outerHalfSize, to = center + outerHalfSize;
    fillRect({-BlockedTopRight.x, to.y}, BlockedTopRight);
    fillRect(-BlockedTopRight, {BlockedTopRight.x, from.y});
    fillRect({-BlockedTopRight.x, from.y}, {from.x, to.y});
    fillRect({to.x, from.y}, {BlockedTopRight.x, to.y});
}
