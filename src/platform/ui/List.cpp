#include "platform/ui/List.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/scene/Template.h"
#include "platform/ui/Arrangement.h"
#include "platform/ui/Fade.h"
#include "platform/ui/ScrollView.h"

GameObject* ListBase::MakeRow() {
    GameObject* row = Templates::Create(rowPath, gameObject);
    if (row && m_rowSize.x == 0) {
        const auto* widget = row->Get<Widget>();
        m_rowSize = widget ? glm::max(widget->size, glm::vec2(1)) : glm::vec2(1);
    }
    return row;
}

int ListBase::RowsPerLine() const {
    return columns > 0 ? columns : std::max(1, m_rowCount);
}

// The horizontal order of the items: 1 from left to right, -1 from right to left.
float ListBase::HorizontalDirection() const {
    return m_view && m_view->startsAtRight ? -1.0f : 1.0f;
}

// The space between the rows. With `cutsLastVisibleRow`, it is changed so that the view's edge cuts through a row.
glm::vec2 ListBase::AdjustedGap() const {
    if (!cutsLastVisibleRow || !m_view || !m_view->isHorizontal || columns > 0) return gap;
    constexpr float MinVisible = 0.25f, MaxVisible = 0.8f, PreferredVisible = 0.4f;  // visible fractions of the cut row
    const float viewWidth = m_view->size.x, step = m_rowSize.x + gap.x, completeRowCount = std::floor(viewWidth / step);
    const float cutFraction = (viewWidth - completeRowCount * step) / m_rowSize.x;
    const bool fits = static_cast<float>(m_rowCount) * step - gap.x <= viewWidth;
    if (fits || completeRowCount < 2 || (cutFraction >= MinVisible && cutFraction <= MaxVisible)) return gap;
    const float rows = cutFraction > MaxVisible ? completeRowCount + 1 : completeRowCount;
    const float widerStep = (viewWidth - MaxVisible * m_rowSize.x) / (rows - 1),
                narrowerStep = (viewWidth - PreferredVisible * m_rowSize.x) / rows;
    return {(widerStep - step < step - narrowerStep ? widerStep : narrowerStep) - m_rowSize.x, gap.y};
}

// The centre of a row, relative to the list.
glm::vec2 ListBase::RowPositionOf(int index) const {
    const int rowsPerLine = RowsPerLine();
    const glm::vec2 rowGap = AdjustedGap(), step = m_rowSize + rowGap;
    const int firstLineCount = std::min(rowsPerLine, m_rowCount);
    const float width = step.x * static_cast<float>(firstLineCount) - rowGap.x;
    float left = -size.x / 2;
    if (align == Align::Middle) left = -width / 2;
    if (align == Align::End) left = size.x / 2 - width;
    const int line = index / rowsPerLine, column = index % rowsPerLine;
    return {HorizontalDirection() * (left + m_rowSize.x / 2 + step.x * static_cast<float>(column)),
            size.y / 2 - m_rowSize.y / 2 - step.y * static_cast<float>(line)};
}

glm::vec2 ListBase::LayOutRows(bool movesRows) const {
    if (movesRows) {
        for (const auto& [index, row] : m_rowsByIndex) {
            Arrangement::SetPosition(row, RowPositionOf(index));
        }
    }
    if (m_rowCount == 0) return glm::vec2(0);
    const int rowsPerLine = RowsPerLine(), lines = (m_rowCount + rowsPerLine - 1) / rowsPerLine;
    const glm::vec2 rowGap = AdjustedGap();
    return (m_rowSize + rowGap) * glm::vec2(std::min(rowsPerLine, m_rowCount), lines) - rowGap;
}

uint64_t ListBase::ContentHash() const {
    return static_cast<uint64_t>(m_rowCount);
}

ListBase::IndexRange ListBase::VisibleRange() const {
    if (!m_view || (m_view->isHorizontal && columns > 0)) return {0, m_rowCount};
    glm::vec2 listCenter(0);  // centre of the list, relative to the view
    for (const GameObject* object = gameObject; object != m_view->gameObject; object = object->Parent()) {
        listCenter += glm::vec2(object->localPosition);
    }
    const int axis = m_view->isHorizontal ? 0 : 1;
    // Length of the list that is scrolled out of the view.
    const float hiddenLength = axis == 0 ? -m_view->size.x / 2 - (HorizontalDirection() * listCenter.x - size.x / 2)
                                         : listCenter.y + size.y / 2 - m_view->size.y / 2;
    const float step = m_rowSize[axis] + AdjustedGap()[axis];
    const auto lineIndexAt = [&](float distance) {
        return static_cast<int>(std::floor(std::clamp(distance / step, -1e6f, 1e6f)));
    };
    const int rowsPerLine = axis == 0 ? 1 : RowsPerLine();
    const int first = std::max(0, lineIndexAt(hiddenLength)) * rowsPerLine;
    const int end = std::max(0, lineIndexAt(hiddenLength + m_view->size[axis]) + 1) * rowsPerLine;
    return {std::min(first, m_rowCount), std::min(end, m_rowCount)};
}

// Reuses the rows that have left the view for those that enter it.
void ListBase::Update() {
    const IndexRange visibleRange = VisibleRange();
    for (auto row = m_rowsByIndex.begin(); row != m_rowsByIndex.end();) {
        const bool isVisible = row->first >= visibleRange.first && row->first < visibleRange.end;
        if (!isVisible) m_unusedRows.push_back(row->second);
        row = isVisible ? std::next(row) : m_rowsByIndex.erase(row);
    }
    for (int index = visibleRange.first; index < visibleRange.end; ++index) {
        if (m_rowsByIndex.contains(index)) continue;
        GameObject* row = nullptr;
        if (m_unusedRows.empty()) {
            row = MakeRow();
        } else {
            row = m_unusedRows.back();
            m_unusedRows.pop_back();
        }
        if (!row) return;
        m_rowsByIndex[index] = row;
        row->SetActive(true);
        if (m_fillRow) CallSafely("row", [&] { m_fillRow(*row, index); });
        Arrangement::Arrange(row);
        Arrangement::SetPosition(row, RowPositionOf(index));
    }
    for (GameObject* row : m_unusedRows) row->SetActive(false);
}

void ListBase::ShowRows(int count, int filledCount, FillRow fill) {
    if (!m_view) {
        m_view = gameObject->FindInAncestors<ScrollView>();
        if (m_view) m_view->onMoved.Add({this, &ListBase::Update});
    }
    if (m_rowSize.x == 0) {
        GameObject* row = MakeRow();
        if (!row) return;
        m_unusedRows.push_back(row);
    }
    if (std::exchange(m_rowCount, count) != count) Fade::FadeChange(gameObject);
    const bool wasShortened = filledCount < std::exchange(m_filledRowCount, filledCount);
    m_fillRow = std::move(fill);
    // Marks all rows as unused, in reverse order. They are reused from the end, so each item gets the same row object
    // again, and a running animation continues on it.
    for (auto row = m_rowsByIndex.rbegin(); row != m_rowsByIndex.rend(); ++row) m_unusedRows.push_back(row->second);
    m_rowsByIndex.clear();
    // If items were removed, uses different row objects: a second tap meant for a removed item must not hit the next
    // one.
    if (wasShortened && !m_unusedRows.empty())
        std::rotate(m_unusedRows.begin(), m_unusedRows.end() - 1, m_unusedRows.end());
    // Resets the positions of unused rows, which would otherwise extend the scroll range.
    for (GameObject* row : m_unusedRows) Arrangement::SetPosition(row, {0, 0});
    if (m_view && std::exchange(m_isFirstFill, false)) {
        m_view->ResetPosition();
    } else if (m_view) {
        Arrangement::Arrange(m_view->gameObject);
        m_view->Scroll(0);
    }
    Update();
}

void ListBase::Refresh() {
    for (const auto& [index, row] : m_rowsByIndex) {
        if (m_fillRow) CallSafely("row", [&, at = index, object = row] { m_fillRow(*object, at); });
        Arrangement::Arrange(row);
    }
}

void ListBase::ScrollTo(int index) {
    if (!m_view || m_rowCount == 0) return;
    index = std::clamp(index, 0, m_rowCount - 1);
    const int axis = m_view->isHorizontal ? 0 : 1;
    const glm::vec2 rowPosition = RowPositionOf(index);
    const float rowOffset = axis == 0 ? HorizontalDirection() * rowPosition.x + size.x / 2 : size.y / 2 - rowPosition.y;
    m_view->ScrollTo(rowOffset - m_view->size[axis] / 2);
}

GameObject* ListBase::RowObject(int index) {
    const auto found = m_rowsByIndex.find(index);
    return found == m_rowsByIndex.end() ? nullptr : found->second;
}

void ListBase::ShowSampleRows() {
    constexpr int SampleLines = 3;
    ShowRows(std::max(1, columns) * SampleLines, 0, {});
}
