/*
 * Shows a changing number of rows by keeping the created objects and switching the surplus ones
 * off. After filling, the rows are either shrunk into a fixed area, if one was set, or left at
 * their size for the surrounding scroll view to arrange.
 */
#include "platform/ui/Repeater.h"

#include <algorithm>

#include "platform/base/Tracked.h"
#include "platform/ui/Arrangement.h"

GameObject* RepeaterBase::RowObject(int index) const {
    return index >= 0 && index < m_rowCount ? m_rows[static_cast<size_t>(index)] : nullptr;
}

void RepeaterBase::ShowRows(int count, const std::function<void(GameObject&, int)>& fill) {
    // The pool only grows. If a row can't be created, the count below is capped to the rows that
    // exist.
    while (std::ssize(m_rows) < count) {
        GameObject* row = Templates::Create(rowPath, gameObject);
        if (!row) break;
        m_rows.push_back(row);
    }
    m_rowCount = std::min(count, static_cast<int>(m_rows.size()));
    for (int index = 0; index < std::ssize(m_rows); ++index) {
        GameObject* row = m_rows[static_cast<size_t>(index)];
        row->SetActive(index < m_rowCount);
        if (index >= m_rowCount) continue;
        // The width is set before the row is filled and arranged, so both already work with the
        // final cell width.
        if (auto* widget = row->Get<Widget>(); cellSize.x > 0 && widget && widget->arrangement) {
            widget->size.x = widget->arrangement->requestedSize.x = cellSize.x;
        }
        CallSafely("row", [&] { fill(*row, index); });
        Arrangement::Arrange(row);
    }
    if (AvailableSize().x > 0) {
        ShrinkToFit();
        LayOutRows(true);
    } else if (auto* view = gameObject->FindInAncestors<ScrollView>()) {
        if (m_isFirstShow) view->ResetPosition();
        Arrangement::Arrange(view->gameObject);
        view->Scroll(0);  // corrects the scroll position if the content has become shorter
    }
    m_isFirstShow = false;
}

void RepeaterBase::SetAvailableSize(glm::vec2 availableSize) {
    arrangement->requestedSize = size = availableSize;
}

glm::vec2 RepeaterBase::AvailableSize() const {
    return arrangement ? arrangement->requestedSize : glm::vec2(0);
}

// Distributes the rows over the number of lines that allows the largest scale, and scales the rows to fit.
void RepeaterBase::ShrinkToFit() {
    // Starting at 1 keeps the divisions below valid even if no row has a widget or a size.
    glm::vec2 largestRow(1);
    for (int index = 0; index < m_rowCount; ++index) {
        if (const auto* row = RowObject(index)->Get<Widget>()) largestRow = glm::max(largestRow, row->size);
    }
    float scale = 0;
    for (int lines = 1; lines <= m_rowCount; ++lines) {
        const int rowsPerLine = (m_rowCount + lines - 1) / lines;
        const glm::vec2 cells(rowsPerLine, lines);
        // Gaps aren't scaled, so they are subtracted first. Five rows of 100 x 100 without gaps in
        // 300 x 200 get 0.6 in one line, 1 in two lines of up to three, and 0.67 in three lines;
        // two lines win.
        const glm::vec2 fittingScale = (AvailableSize() - gap * (cells - 1.0f)) / (largestRow * cells);
        const float possibleScale = std::min({1.0f, fittingScale.x, fittingScale.y});
        // On a tie the earlier result stays, so fewer lines are preferred.
        if (possibleScale <= scale) continue;
        scale = possibleScale;
        columns = rowsPerLine;
    }
    for (int index = 0; index < m_rowCount; ++index) RowObject(index)->localScale = {scale, scale, 1};
}

// Centres the rows vertically.
glm::vec2 RepeaterBase::LayOutRows(bool movesRows) const {
    // The first call only measures; half of that height is then the upper edge from which the rows
    // are placed.
    const glm::vec2 contentSize = Table::LayOutRows(false, 0);
    if (movesRows) Table::LayOutRows(true, contentSize.y / 2);
    return contentSize;
}

void RepeaterBase::ScrollTo(int index) {
    auto* view = gameObject->FindInAncestors<ScrollView>();
    // Nothing happens if the index isn't shown or no scroll view contains the rows.
    if (GameObject* row = RowObject(index); row && view) view->CenterOn(row);
}
