#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/ui/Table.h"

class ScrollView;

// The part of List that doesn't depend on the type of its rows.
class ListBase : public Table {
public:
    std::string rowPath;  // template of the rows, which all have the same size
    // For horizontal lists whose length depends on the screen: if they are longer than their view, their gaps change a
    // little so that the last visible row is clearly cut, which tells the player that the list goes on.
    bool cutsLastVisibleRow = false;

    int Count() const { return m_rowCount; }
    void Refresh();                    // updates all visible rows with the same data
    void ScrollTo(int index);          // scrolls the row to the centre of the view if possible
    GameObject* RowObject(int index);  // null if the row isn't visible
    void ShowSampleRows();             // adds some empty rows, to check the template
    bool GrowsWithRows() const override { return false; }
    uint64_t ContentHash() const override;

protected:
    using FillRow = std::function<void(GameObject& row, int index)>;
    void ShowRows(int count, int filledCount, FillRow fill);
    glm::vec2 LayOutRows(bool movesRows) const override;
    void OnDisable() override { m_isFirstFill = true; }

private:
    struct IndexRange {
        int first = 0, end = 0;
    };
    IndexRange VisibleRange() const;
    int RowsPerLine() const;
    float HorizontalDirection() const;
    glm::vec2 AdjustedGap() const;
    glm::vec2 RowPositionOf(int index) const;
    void Update();
    GameObject* MakeRow();

    FillRow m_fillRow;
    int m_rowCount = 0, m_filledRowCount = 0;
    glm::vec2 m_rowSize{0};
    ScrollView* m_view = nullptr;  // the scroll view that contains the list, or null
    std::map<int, GameObject*> m_rowsByIndex;
    std::vector<GameObject*> m_unusedRows;
    bool m_isFirstFill = true;  // true until the list is filled for the first time after its activation
};

// A list with one row per item. In a scroll view only visible rows exist, and they are reused while scrolling, so the
// length of the list doesn't affect the speed. A row must therefore reset everything in its Show function.
//
//     window.heroes = ui.List<FighterInfoItem>("Prefabs/UI/FighterInfoItem", 5);
//
//     heroes->Show(fighters, &FighterInfoItem::Show);
//     heroes->Show(fighters, [this](FighterInfoItem& row, const auto& fighter) { ... });
//
//     table->Show(applicants, showApplicant, 8);  // at least 8 rows; empty ones get a default-constructed item
//
// A newly opened list starts at its beginning; updating it keeps the scroll position.
template <class T>
class List : public ListBase {
public:
    // fill gets the row and the item, and optionally the index.
    template <class Items, class Fill>
    void Show(const Items& items, Fill fill, size_t minRows = 0) {
        using Item = std::remove_cvref_t<decltype(*std::begin(items))>;
        std::vector<Item> storedItems(std::begin(items), std::end(items));
        const int count = static_cast<int>(storedItems.size());
        if constexpr (std::is_default_constructible_v<Item>) storedItems.resize(std::max(storedItems.size(), minRows));
        const int rows = static_cast<int>(storedItems.size());
        ShowRows(rows, count, [storedItems = std::move(storedItems), fill](GameObject& object, int index) {
            T* row = object.Get<T>();
            if (!row) return;
            const Item& item = storedItems[static_cast<size_t>(index)];
            if constexpr (std::is_invocable_v<Fill, T&, const Item&, int>) {
                std::invoke(fill, *row, item, index);
            } else {
                std::invoke(fill, *row, item);
            }
        });
    }
    void Clear() { ShowRows(0, 0, {}); }
    T* Row(int index) {
        GameObject* object = RowObject(index);
        return object ? object->Get<T>() : nullptr;
    }
};

// Fills existing widgets, such as those of a template, with one item each, and hides the rest.
template <class T, class Items, class Fill>
void ShowRows(const std::vector<T*>& rows, const Items& items, Fill fill) {
    auto item = std::begin(items);
    for (T* row : rows) {
        if (!row) continue;
        const bool isUsed = item != std::end(items);
        row->gameObject->SetActive(isUsed);
        if (isUsed) std::invoke(fill, *row, *item++);
    }
}
