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
    if (row && m_cell.x == 0) {
        const auto* widget = row->Get<Widget>();
        m_cell = widget ? glm::max(widget->size, glm::vec2(1)) : glm::vec2(1);
    }
    return row;
}

int ListBase::PerLine() const {
    return columns > 0 ? columns : std::max(1, m_count);
}

// The horizontal order of the items: 1 from left to right, -1 from right to left.
float ListBase::Side() const {
    return m_view && m_view->fromRight ? -1.0f : 1.0f;
}

// The space between the rows, adjusted for `cutsLastRow`.
glm::vec2 ListBase::Gap() const {
    if (!cutsLastRow || !m_view || !m_view->horizontal || columns > 0) return gap;
    constexpr float Least = 0.25f, Most = 0.8f, Clear = 0.4f;  // visible part of the last row
    const float room = m_view->size.x, step = m_cell.x + gap.x, complete = std::floor(room / step);
    const float part = (room - complete * step) / m_cell.x;
    const bool fits = static_cast<float>(m_count) * step - gap.x <= room;
    if (fits || complete < 2 || (part >= Least && part <= Most)) return gap;
    const float rows = part > Most ? complete + 1 : complete;
    const float wider = (room - Most * m_cell.x) / (rows - 1), narrower = (room - Clear * m_cell.x) / rows;
    return {(wider - step < step - narrower ? wider : narrower) - m_cell.x, gap.y};
}

// The centre of a row, relative to the list.
glm::vec2 ListBase::PlaceOf(int index) const {
    const int perLine = PerLine();
    const glm::vec2 between = Gap(), step = m_cell + between;
    const int inFirst = std::min(perLine, m_count);
    const float width = step.x * static_cast<float>(inFirst) - between.x;
    float left = -size.x / 2;
    if (align == Align::Middle) left = -width / 2;
    if (align == Align::End) left = size.x / 2 - width;
    const int line = index / perLine, place = index % perLine;
    return {Side() * (left + m_cell.x / 2 + step.x * static_cast<float>(place)),
            size.y / 2 - m_cell.y / 2 - step.y * static_cast<float>(line)};
}

glm::vec2 ListBase::Lay(bool moves) const {
    if (moves) {
        for (const auto& [index, row] : m_rows) {
            Arrangement::SetPlace(row, PlaceOf(index));
        }
    }
    if (m_count == 0) return glm::vec2(0);
    const int perLine = PerLine(), lines = (m_count + perLine - 1) / perLine;
    const glm::vec2 between = Gap();
    return (m_cell + between) * glm::vec2(std::min(perLine, m_count), lines) - between;
}

uint64_t ListBase::ContentKey() const {
    return static_cast<uint64_t>(m_count);
}

ListBase::Span ListBase::InSight() const {
    if (!m_view || (m_view->horizontal && columns > 0)) return {0, m_count};
    glm::vec2 place(0);  // centre of the list, relative to the view
    for (const GameObject* object = gameObject; object != m_view->gameObject; object = object->Parent()) {
        place += glm::vec2(object->localPosition);
    }
    const int axis = m_view->horizontal ? 0 : 1;
    // Length of the list that is scrolled out of the view.
    const float start =
        axis == 0 ? -m_view->size.x / 2 - (Side() * place.x - size.x / 2) : place.y + size.y / 2 - m_view->size.y / 2;
    const float step = m_cell[axis] + Gap()[axis];
    const auto lineAt = [&](float way) { return static_cast<int>(std::floor(std::clamp(way / step, -1e6f, 1e6f))); };
    const int perLine = axis == 0 ? 1 : PerLine();
    const int first = std::max(0, lineAt(start)) * perLine;
    const int end = std::max(0, lineAt(start + m_view->size[axis]) + 1) * perLine;
    return {std::min(first, m_count), std::min(end, m_count)};
}

// Reuses the rows that have left the view for those that enter it.
void ListBase::Update() {
    const Span span = InSight();
    for (auto row = m_rows.begin(); row != m_rows.end();) {
        const bool stays = row->first >= span.first && row->first < span.end;
        if (!stays) m_idle.push_back(row->second);
        row = stays ? std::next(row) : m_rows.erase(row);
    }
    for (int index = span.first; index < span.end; ++index) {
        if (m_rows.contains(index)) continue;
        GameObject* row = nullptr;
        if (m_idle.empty()) {
            row = MakeRow();
        } else {
            row = m_idle.back();
            m_idle.pop_back();
        }
        if (!row) return;
        m_rows[index] = row;
        row->SetActive(true);
        if (m_fill) Guarded("row", [&] { m_fill(*row, index); });
        Arrangement::Arrange(row);
        Arrangement::SetPlace(row, PlaceOf(index));
    }
    for (GameObject* row : m_idle) row->SetActive(false);
}

void ListBase::ShowRows(int count, int things, FillRow fill) {
    if (!m_view) {
        m_view = gameObject->GetAbove<ScrollView>();
        if (m_view) m_view->onMoved.Add({this, &ListBase::Update});
    }
    if (m_cell.x == 0) {
        GameObject* row = MakeRow();
        if (!row) return;
        m_idle.push_back(row);
    }
    if (std::exchange(m_count, count) != count) Fade::Soften(gameObject);
    const bool isShorter = things < std::exchange(m_things, things);
    m_fill = std::move(fill);
    // Marks all rows as unused, in reverse order. They are reused from the end, so each item gets the same row object
    // again, and a running animation continues on it.
    for (auto row = m_rows.rbegin(); row != m_rows.rend(); ++row) m_idle.push_back(row->second);
    m_rows.clear();
    // If items were removed, uses different row objects: a second tap meant for a removed item must not hit the next
    // one.
    if (isShorter && !m_idle.empty()) std::rotate(m_idle.begin(), m_idle.end() - 1, m_idle.end());
    // Resets the positions of unused rows, which would otherwise extend the scroll range.
    for (GameObject* row : m_idle) Arrangement::SetPlace(row, {0, 0});
    if (m_view && std::exchange(m_isNew, false)) {
        m_view->ResetPosition();
    } else if (m_view) {
        Arrangement::Arrange(m_view->gameObject);
        m_view->Scroll(0);
    }
    Update();
}

void ListBase::Refresh() {
    for (const auto& [index, row] : m_rows) {
        if (m_fill) Guarded("row", [&, at = index, object = row] { m_fill(*object, at); });
        Arrangement::Arrange(row);
    }
}

void ListBase::ScrollTo(int index) {
    if (!m_view || m_count == 0) return;
    index = std::clamp(index, 0, m_count - 1);
    const int axis = m_view->horizontal ? 0 : 1;
    const glm::vec2 place = PlaceOf(index);
    const float way = axis == 0 ? Side() * place.x + size.x / 2 : size.y / 2 - place.y;
    m_view->Scroll(way - m_view->size[axis] / 2 - m_view->Position());
}

GameObject* ListBase::RowObject(int index) {
    const auto found = m_rows.find(index);
    return found == m_rows.end() ? nullptr : found->second;
}

void ListBase::ShowSamples() {
    constexpr int Lines = 3;
    ShowRows(std::max(1, columns) * Lines, 0, {});
}
