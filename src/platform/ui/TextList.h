#pragma once

#include <string>
#include <vector>

#include "platform/ui/Widget.h"

// Lines that come in at the bottom and push the older ones up; colour tags as in a label. One that is longer than the
// whole place is shown from its beginning.
class TextList : public Widget {
public:
    int fontSize = 18;
    int limit = 50;  // lines that are kept

    TextList() { color = Ink::Black; }
    void Add(std::string line);
    void Clear();
    const std::vector<std::string>& Lines() const { return m_lines; }

    void Draw(Painter& painter) override;

private:
    std::vector<std::string> m_lines;
};
