#pragma once

#include <functional>

#include "platform/ui/Widget.h"

enum class Align { Start, Middle, End, Stretch, Between };

// Lays out the objects below it in rows, from its upper left corner. Hidden ones take no place. It lays out when it is
// told to, never by itself.
class Table : public Widget {
public:
    int columns = 1;             // 0: all in one row
    glm::vec2 gap{12};           // between columns and rows
    glm::vec2 cell{0};           // of each row object; 0: each takes its own size, a column that of its widest
    Align align = Align::Start;  // how a row that is narrower than the table stands in it

    // The order of the rows: below 0 when the first comes before the second. Without one they keep their own.
    std::function<int(GameObject*, GameObject*)> compare;

    void Reposition();
    std::vector<GameObject*> Rows() const;  // those shown, in order

protected:
    virtual glm::vec2 Lay(bool moves) const;  // what the rows take

private:
    friend class Layout;
    friend struct Arranger;
};

// A table whose cells are all of one size.
using Grid = Table;
