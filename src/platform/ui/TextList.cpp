#include "platform/ui/TextList.h"

#include <algorithm>

#include "platform/ui/Label.h"
#include "platform/ui/Painter.h"

void TextList::Add(std::string line) {
    m_lines.push_back(std::move(line));
    if (std::ssize(m_lines) > maxLines) m_lines.erase(m_lines.begin());
}

void TextList::Clear() {
    m_lines.clear();
}

void TextList::Draw(Painter& painter) {
    const float lineHeight = static_cast<float>(fontSize) * Label::LineHeight;
    const auto visibleLines = std::max<size_t>(1, static_cast<size_t>((size.y + 1) / lineHeight));
    float y = -size.y / 2 + lineHeight / 2;
    const bool isOnDark = Label::IsOnDarkBackground(*this);
    for (auto line = m_lines.rbegin(); line != m_lines.rend(); ++line) {
        std::vector<Label::Line> wrapped = Label::WrapText(*line, fontSize, size.x, Tint());
        if (wrapped.size() > visibleLines) {
            wrapped.resize(visibleLines);
            Label::Line& lastLine = wrapped.back();
            lastLine.segments.push_back({"…", Tint(), lastLine.width});
        }
        for (auto wrappedLine = wrapped.rbegin(); wrappedLine != wrapped.rend(); ++wrappedLine) {
            if (y + lineHeight / 2 > size.y / 2 + 1) return;
            Label::DrawLine(painter, *wrappedLine, {-size.x / 2, y}, static_cast<float>(fontSize), isOnDark);
            y += lineHeight;
        }
    }
}
