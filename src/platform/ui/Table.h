#pragma once

#include <functional>

#include "platform/ui/Widget.h"

enum class Align { Start, Middle, End, Stretch, Between };

// Arranges its children in rows from the upper left corner, skipping hidden ones.
class Table : public Widget {
public:
    int columns = 1;             // 0: a single row
    glm::vec2 gap{12};           // space between columns and between rows
    glm::vec2 cellSize{0};       // fixed size of each cell; 0: columns and rows fit their largest child
    Align align = Align::Start;  // alignment of rows that are narrower than the table

    // Sorts the children: negative if the first comes before the second. Without it they keep their order.
    std::function<int(GameObject*, GameObject*)> compare;

    std::vector<GameObject*> Rows() const;               // visible children in order
    virtual bool GrowsWithRows() const { return true; }  // whether the layout depends on the sizes of the rows
    uint64_t ContentHash() const override;

protected:
    // Returns the required size; moves the children only if movesRows is set. topY: upper edge of the first row.
    virtual glm::vec2 LayOutRows(bool movesRows) const;
    glm::vec2 LayOutRows(bool movesRows, float topY) const;

private:
    friend class Layout;
    friend struct Arranger;
};
