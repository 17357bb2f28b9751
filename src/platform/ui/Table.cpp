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
        StableSort(rows, [this](GameObject* one, GameObject* other) { return compare(one, other) < 0; });
    }
    return rows;
}

glm::vec2 Table::Lay(bool moves) const {
    return Lay(moves, size.y / 2);
}

glm::vec2 Table::Lay(bool moves, float top) const {
    const std::vector<GameObject*> rows = Rows();
    const size_t perRow = columns > 0 ? static_cast<size_t>(columns) : std::max<size_t>(1, rows.size());
    const auto sizeOf = [&](const GameObject* row) {
        const Widget* widget = row->Get<Widget>();
        const glm::vec2 own = widget ? widget->size * glm::vec2(row->localScale) : glm::vec2(0);
        return glm::vec2(cell.x > 0 ? cell.x : own.x, cell.y > 0 ? cell.y : own.y);
    };
    std::vector<float> widths(std::min(perRow, rows.size()), 0.0f);
    for (size_t i = 0; i < rows.size(); ++i) widths[i % perRow] = std::max(widths[i % perRow], sizeOf(rows[i]).x);

    glm::vec2 extent(0);
    for (size_t first = 0; first < rows.size(); first += perRow) {
        const size_t end = std::min(first + perRow, rows.size());
        float height = 0, width = -gap.x;
        for (size_t i = first; i < end; ++i) {
            height = std::max(height, sizeOf(rows[i]).y);
            width += widths[i - first] + gap.x;
        }
        extent = {std::max(extent.x, width), extent.y + height + (first > 0 ? gap.y : 0)};
        float left = -size.x / 2;
        if (align == Align::Middle) left = -width / 2;
        if (align == Align::End) left = size.x / 2 - width;
        for (size_t i = first; i < end && moves; ++i) {
            GameObject* row = rows[i];
            Arrangement::SetPlace(row, {left + widths[i - first] / 2, top - height / 2});
            left += widths[i - first] + gap.x;
        }
        top -= height + gap.y;
    }
    return extent;
}

uint64_t Table::ContentKey() const {
    return MixBits(MixBytes(Widget::ContentKey(), &cell, sizeof cell), static_cast<uint64_t>(columns));
}
