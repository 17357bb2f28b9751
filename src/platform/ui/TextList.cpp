#include "platform/ui/TextList.h"

#include <algorithm>

#include "platform/ui/Label.h"
#include "platform/ui/Painter.h"

void TextList::Add(std::string line) {
    m_lines.push_back(std::move(line));
    if (std::ssize(m_lines) > limit) m_lines.erase(m_lines.begin());
}

void TextList::Clear() {
    m_lines.clear();
}

void TextList::Draw(Painter& painter) {
    const float height = static_cast<float>(fontSize) * Label::LineHeight;
    const auto room = std::max<size_t>(1, static_cast<size_t>((size.y + 1) / height));
    float y = -size.y / 2 + height / 2;
    const bool onDark = Label::LiesOnDark(*this);
    for (auto line = m_lines.rbegin(); line != m_lines.rend(); ++line) {
        std::vector<Label::Line> broken = Label::Break(*line, fontSize, size.x, Tint());
        if (broken.size() > room) {
            broken.resize(room);
            Label::Line& last = broken.back();
            last.pieces.push_back({"…", Tint(), last.width});
        }
        for (auto part = broken.rbegin(); part != broken.rend(); ++part) {
            if (y + height / 2 > size.y / 2 + 1) return;
            Label::DrawLine(painter, *part, {-size.x / 2, y}, static_cast<float>(fontSize), onDark);
            y += height;
        }
    }
}
