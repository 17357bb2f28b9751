#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <utility>

#include "platform/ui/Layout.h"

// The part of a repeater that doesn't depend on the type of its rows.
class RepeaterBase : public Table {
public:
    std::string rowPath;  // template of the rows; cellSize, if set, overrides their width

    int Count() const { return m_rowCount; }
    void SetAvailableSize(glm::vec2 availableSize);  // changes the available size; takes effect at the next Show
    void ScrollTo(int index);                        // centres the row in the surrounding scroll view
    GameObject* RowObject(int index) const;          // null if the index is out of range

protected:
    void ShowRows(int count, const std::function<void(GameObject& row, int index)>& fill);
    glm::vec2 LayOutRows(bool movesRows) const override;
    void OnDisable() override { m_isFirstShow = true; }

private:
    glm::vec2 AvailableSize() const;  // available size; 0 if the repeater is as large as its rows
    void ShrinkToFit();

    std::vector<GameObject*> m_rows;  // all rows, including hidden ones, which are reused
    int m_rowCount = 0;
    bool m_isFirstShow = true;  // true until the first Show after it became visible, which scrolls to the start
};

// Shows a row for each element of a range, created from a template. If the repeater has a size, the rows are scaled
// down and broken into lines until they fit. Without a size, it is as large as its rows; put it into a scroll view.
// Rows may differ in size and draw outside their bounds. For hundreds of elements, use a List.
//
//     item.awards = Repeater<AwardObj>::Make(ui, "Prefabs/UI/AwardObj", {.width = 330, .height = 74});
//
//     awards->Show(rewards, &AwardObj::Show);
template <class T>
class Repeater : public RepeaterBase {
public:
    static Repeater* Make(Layout& ui, std::string rowPath, const Flow& flow = {}) {
        auto* repeater = ui.Add<Repeater>(flow.width, flow.height);
        repeater->rowPath = std::move(rowPath);
        repeater->columns = 0;
        repeater->gap = glm::vec2(flow.gap);
        repeater->align = flow.align;
        return repeater;
    }

    // `fill` gets the row and the element, and optionally the index.
    template <class Items, class Fill>
    void Show(const Items& items, Fill fill) {
        auto item = std::begin(items);
        ShowRows(static_cast<int>(std::size(items)), [&](GameObject& object, int index) {
            T& row = *object.Get<T>();
            if constexpr (std::is_invocable_v<Fill, T&, decltype(*item), int>) {
                std::invoke(fill, row, *item++, index);
            } else {
                std::invoke(fill, row, *item++);
            }
        });
    }
    T* Row(int index) const {
        GameObject* object = RowObject(index);
        return object ? object->Get<T>() : nullptr;
    }
};
