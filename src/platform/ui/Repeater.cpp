#include "platform/ui/Repeater.h"

#include <algorithm>

#include "platform/base/Tracked.h"
#include "platform/ui/Arrangement.h"

GameObject* RepeaterBase::RowObject(int index) const {
    return index >= 0 && index < m_count ? m_rows[static_cast<size_t>(index)] : nullptr;
}

void RepeaterBase::ShowRows(int count, const std::function<void(GameObject&, int)>& fill) {
    while (std::ssize(m_rows) < count) {
        GameObject* row = Templates::Create(rowPath, gameObject);
        if (!row) break;
        m_rows.push_back(row);
    }
    m_count = std::min(count, static_cast<int>(m_rows.size()));
    for (int index = 0; index < std::ssize(m_rows); ++index) {
        GameObject* row = m_rows[static_cast<size_t>(index)];
        row->SetActive(index < m_count);
        if (index >= m_count) continue;
        if (auto* widget = row->Get<Widget>(); cell.x > 0 && widget && widget->arrangement) {
            widget->size.x = widget->arrangement->wanted.x = cell.x;
        }
        Guarded("row", [&] { fill(*row, index); });
        Arrangement::Arrange(row);
    }
    if (Room().x > 0) {
        Shrink();
        Lay(true);
    } else if (auto* view = gameObject->GetAbove<ScrollView>()) {
        if (m_isNew) view->ResetPosition();
        Arrangement::Arrange(view->gameObject);
        view->Scroll(0);  // corrects the scroll position if the content has become shorter
    }
    m_isNew = false;
}

void RepeaterBase::SetRoom(glm::vec2 room) {
    arrangement->wanted = size = room;
}

glm::vec2 RepeaterBase::Room() const {
    return arrangement ? arrangement->wanted : glm::vec2(0);
}

// Distributes the rows over the number of lines that allows the largest scale, and scales the rows to fit.
void RepeaterBase::Shrink() {
    glm::vec2 largest(1);
    for (int index = 0; index < m_count; ++index) {
        if (const auto* row = RowObject(index)->Get<Widget>()) largest = glm::max(largest, row->size);
    }
    float scale = 0;
    for (int lines = 1; lines <= m_count; ++lines) {
        const int perLine = (m_count + lines - 1) / lines;
        const glm::vec2 cells(perLine, lines);
        const glm::vec2 part = (Room() - gap * (cells - 1.0f)) / (largest * cells);
        const float possible = std::min({1.0f, part.x, part.y});
        if (possible <= scale) continue;
        scale = possible;
        columns = perLine;
    }
    for (int index = 0; index < m_count; ++index) RowObject(index)->localScale = {scale, scale, 1};
}

// Centres the rows vertically.
glm::vec2 RepeaterBase::Lay(bool moves) const {
    const glm::vec2 extent = Table::Lay(false, 0);
    if (moves) Table::Lay(true, extent.y / 2);
    return extent;
}

void RepeaterBase::ScrollTo(int index) {
    auto* view = gameObject->GetAbove<ScrollView>();
    if (GameObject* row = RowObject(index); row && view) view->CenterOn(row);
}
