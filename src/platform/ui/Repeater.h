#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <utility>

#include "platform/ui/Layout.h"

// What all repeaters share, whatever their rows are.
class RepeaterBase : public Table {
public:
    std::string rowPath;  // the template of its rows; they are as large as it says, or as wide as `cell`

    int Count() const { return m_count; }
    void SetRoom(glm::vec2 room);            // another size for it, from the next Show on
    void ScrollTo(int index);                // into the middle of the scroll view around it
    GameObject* RowObject(int index) const;  // null beyond the last one shown

protected:
    void ShowRows(int count, const std::function<void(GameObject& row, int index)>& fill);
    glm::vec2 Lay(bool moves) const override;
    void OnDisable() override { m_isNew = true; }

private:
    glm::vec2 Room() const;  // 0: as large as its rows
    void Shrink();

    std::vector<GameObject*> m_rows;  // also those hidden at the moment
    int m_count = 0;
    bool m_isNew = true;  // nothing was shown since it appeared: the scroll view begins at its start
};

// One row of a template for each thing, however many there are. With a size, all rows are within it: they shrink, and
// break into lines, as far as their number asks for it. Without one, the repeater is as large as its rows and stands in
// a scroll view. Rows may differ in size and reach beyond it. For hundreds of things, take a List.
//
//     item.fighters = Repeater<JiBanFighter>::Make(ui, "Prefabs/UI/JiBanFighter", {.width = 330, .height = 74});
//
//     fighters->Show(required, &JiBanFighter::Show);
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

    // The filler gets the row and the thing, and its index if it takes one.
    template <class Things, class Fill>
    void Show(const Things& things, Fill fill) {
        auto thing = std::begin(things);
        ShowRows(static_cast<int>(std::size(things)), [&](GameObject& object, int index) {
            T& row = *object.Get<T>();
            if constexpr (std::is_invocable_v<Fill, T&, decltype(*thing), int>) {
                std::invoke(fill, row, *thing++, index);
            } else {
                std::invoke(fill, row, *thing++);
            }
        });
    }
    T* Row(int index) const {
        GameObject* object = RowObject(index);
        return object ? object->Get<T>() : nullptr;
    }
};
