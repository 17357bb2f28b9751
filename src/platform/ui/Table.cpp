/*
 * Measures and places the active children as a grid. One pass finds the width of each column over
 * all rows; a second goes down row by row, adds up the size and, if asked, moves the children.
 * Measuring and moving share this code, so their results agree.
 */
#include "platform/ui/Table.h"

#include <algorithm>

#include "platform/base/Hash.h"
#include "platform/base/StableSort.h"
#include "platform/ui/Arrangement.h"

std::vector<GameObject*> Table::Rows() const {
    std::vector<GameObject*> rows;
    for (GameObject* child : gameObject->Children()) {
        if (child->ActiveSelf()) rows.push_back(child);
    }
    if (compare) {
        // Children that compare as equal keep their order.
        StableSort(rows, [this](GameObject* one, GameObject* other) { return compare(one, other) < 0; });
    }
    return rows;
}

glm::vec2 Table::LayOutRows(bool movesRows) const {
    return LayOutRows(movesRows, size.y / 2);
}

glm::vec2 Table::LayOutRows(bool movesRows, float topY) const {
    const std::vector<GameObject*> rows = Rows();
    // At least 1 even without children, because it is a divisor and the step of the loop over the
    // rows.
    const size_t columnCount = columns > 0 ? static_cast<size_t>(columns) : std::max<size_t>(1, rows.size());
    const auto sizeOf = [&](const GameObject* row) {
        const Widget* widget = row->Get<Widget>();
        // A child without a widget has no size but still takes up a cell and its gaps.
        const glm::vec2 rowSize = widget ? widget->size * glm::vec2(row->localScale) : glm::vec2(0);
        return glm::vec2(cellSize.x > 0 ? cellSize.x : rowSize.x, cellSize.y > 0 ? cellSize.y : rowSize.y);
    };
    std::vector<float> widths(std::min(columnCount, rows.size()), 0.0f);
    for (size_t i = 0; i < rows.size(); ++i)
        widths[i % columnCount] = std::max(widths[i % columnCount], sizeOf(rows[i]).x);

    glm::vec2 contentSize(0);
    for (size_t first = 0; first < rows.size(); first += columnCount) {
        const size_t end = std::min(first + columnCount, rows.size());
        // Starts at minus one gap because each column adds one: widths 40 and 60 with gap 12 give
        // 112.
        float height = 0, width = -gap.x;
        for (size_t i = first; i < end; ++i) {
            height = std::max(height, sizeOf(rows[i]).y);
            width += widths[i - first] + gap.x;
        }
        contentSize = {std::max(contentSize.x, width), contentSize.y + height + (first > 0 ? gap.y : 0)};
        // Each row is aligned by its own width, so a shorter last row can be centred. Stretch and
        // Between start at the left here.
        float left = -size.x / 2;
        if (align == Align::Middle) left = -width / 2;
        if (align == Align::End) left = size.x / 2 - width;
        for (size_t i = first; i < end && movesRows; ++i) {
            GameObject* row = rows[i];
            Arrangement::SetPosition(row, {left + widths[i - first] / 2, topY - height / 2});
            left += widths[i - first] + gap.x;
        }
        topY -= height + gap.y;
    }
    return contentSize;
}

uint64_t Table::ContentHash() const {
    return MixBits(MixBytes(Widget::ContentHash(), &cellSize, sizeof cellSize), static_cast<uint64_t>(columns));
}
