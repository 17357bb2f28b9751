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
    bool cutsLastRow = false;

    int Count() const { return m_count; }
    void Refresh();                    // updates all visible rows with the same data
    void ScrollTo(int index);          // scrolls the row to the centre of the view if possible
    GameObject* RowObject(int index);  // null if the row isn't visible
    void ShowSamples();                // adds some empty rows, to check the template
    bool FollowsRows() const override { return false; }
    uint64_t ContentKey() const override;

protected:
    using FillRow = std::function<void(GameObject& row, int index)>;
    void ShowRows(int count, int things, FillRow fill);  // rows from index `things` on are empty
    glm::vec2 Lay(bool moves) const override;
    void OnDisable() override { m_isNew = true; }

private:
    struct Span {
        int first = 0, end = 0;
    };
    Span InSight() const;
    int PerLine() const;
    float Side() const;
    glm::vec2 Gap() const;
    glm::vec2 PlaceOf(int index) const;
    void Update();
    GameObject* MakeRow();

    FillRow m_fill;
    int m_count = 0, m_things = 0;
    glm::vec2 m_cell{0};
    ScrollView* m_view = nullptr;  // the scroll view that contains the list, or null
    std::map<int, GameObject*> m_rows;
    std::vector<GameObject*> m_idle;
    bool m_isNew = true;  // true until the list is filled for the first time after its activation
};

// A list with one row per item. In a scroll view only visible rows exist, and they are reused while scrolling, so the
// length of the list doesn't affect the speed. A row must therefore reset everything in its Show function.
//
//     window.heroes = ui.List<FighterInfoItem>("Prefabs/UI/FighterInfoItem", 5);
//
//     heroes->Show(fighters, &FighterInfoItem::Show);
//     heroes->Show(fighters, [this](FighterInfoItem& row, const FighterInfo::Ptr& fighter) { ... });
//
//     heroes->Show(fighters, &FighterInfoItem::Show, 8);  // at least 8 rows; empty ones get a FighterInfo::Ptr{}
//
// A newly opened list starts at its beginning; updating it keeps the scroll position.
template <class T>
class List : public ListBase {
public:
    // fill gets the row and the item, and optionally the index.
    template <class Things, class Fill>
    void Show(const Things& things, Fill fill, size_t places = 0) {
        using Thing = std::remove_cvref_t<decltype(*std::begin(things))>;
        std::vector<Thing> kept(std::begin(things), std::end(things));
        const int count = static_cast<int>(kept.size());
        if constexpr (std::is_default_constructible_v<Thing>) kept.resize(std::max(kept.size(), places));
        const int rows = static_cast<int>(kept.size());
        ShowRows(rows, count, [kept = std::move(kept), fill](GameObject& object, int index) {
            T* row = object.Get<T>();
            if (!row) return;
            const Thing& thing = kept[static_cast<size_t>(index)];
            if constexpr (std::is_invocable_v<Fill, T&, const Thing&, int>) {
                std::invoke(fill, *row, thing, index);
            } else {
                std::invoke(fill, *row, thing);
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
template <class T, class Things, class Fill>
void ShowRows(const std::vector<T*>& rows, const Things& things, Fill fill) {
    auto thing = std::begin(things);
    for (T* row : rows) {
        if (!row) continue;
        const bool isUsed = thing != std::end(things);
        row->gameObject->SetActive(isUsed);
        if (isUsed) std::invoke(fill, *row, *thing++);
    }
}
