#pragma once

#include <string_view>

#include "platform/ui/Layout.h"

// A speaking character: his piece at the beginning of a broad brush stroke that carries his name and his text.
class Speech : public Component {
public:
    enum class Side { Left, Right };  // position of the piece; enemies have a lacquered piece on the right

    PieceWidget* speaker = nullptr;
    Label* nameLb = nullptr;
    Label* contentLb = nullptr;
    Brush* stroke = nullptr;
    Widget* words = nullptr;  // text on the stroke

    // width is that of the stroke; the piece overlaps its beginning.
    static Speech* Make(Layout& ui, float width, float height, int fontSize, Side side = Side::Left);

    // Paints the stroke again and fades in the new text.
    void Say(std::string_view icon, std::string_view name, std::string_view text);

    void OnFrame() override;

private:
    void Paint(float part);
};
