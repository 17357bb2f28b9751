#pragma once

#include <string>
#include <vector>

#include "platform/ui/Widget.h"

// Lines of text; new ones are added at the bottom and move older ones up. Colour tags work as in labels. A line longer
// than the whole widget is shown from its beginning.
class TextList : public Widget {
public:
    int fontSize = 18;
    int maxLines = 50;

    TextList() { color = Ink::Black; }
    void Add(std::string line);
    void Clear();
    const std::vector<std::string>& Lines() const { return m_lines; }

    void Draw(Painter& painter) override;

private:
    std::vector<std::string> m_lines;
};
