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

// What all lists share, whatever their rows are.
class ListBase : public Table {
public:
    std::string rowPath;  // the template of its rows, which are all of one size

    int Count() const { return m_count; }
    void Refresh();                    // fills the rows anew from the same things
    void ScrollTo(int index);          // into the middle, as far as the list reaches
    GameObject* RowObject(int index);  // null while it is out of sight
    void ShowSamples();                // a few empty rows, to look at a template alone

protected:
    using FillRow = std::function<void(GameObject& row, int index)>;
    void ShowRows(int count, int things, FillRow fill);  // the rows after the things are empty
    glm::vec2 Lay(bool moves) const override;
    void OnDisable() override { m_isNew = true; }

private:
    struct Span {
        int first = 0, end = 0;
    };
    Span InSight() const;
    int PerLine() const;
    float Side() const;
    glm::vec2 PlaceOf(int index) const;
    void Update();
    GameObject* MakeRow();

    FillRow m_fill;
    int m_count = 0, m_things = 0;
    glm::vec2 m_cell{0};
    ScrollView* m_view = nullptr;  // the one that it is moved in
    std::map<int, GameObject*> m_rows;
    std::vector<GameObject*> m_idle;
    bool m_isNew = true;  // nothing was shown since it appeared
};

// Rows of one template, one for each thing to show. In a scroll view only those in sight exist, and they are used again
// while it moves: a thousand things open as fast as twenty. A row therefore shows nothing but what it is filled with.
//
//     window.heroes = ui.List<FighterInfoItem>("Prefabs/UI/FighterInfoItem", 5);
//
//     heroes->Show(fighters, &FighterInfoItem::Show);
//     heroes->Show(fighters, [this](FighterInfoItem& row, const FighterInfo::Ptr& fighter) { ... });
//
//     heroes->Show(fighters, &FighterInfoItem::Show, 8);  // with empty places; their rows get a FighterInfo::Ptr{}
//
// A list that appears begins at its start; one that is shown again stays where it was moved to.
template <class T>
class List : public ListBase {
public:
    // The filler gets the row and the thing, and its index if it takes one.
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

// The same for places that a template has made: as many as there are things are filled, the rest is hidden.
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
