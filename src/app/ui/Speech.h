#pragma once

#include <string_view>

#include "platform/ui/Layout.h"

// A speech bubble: the speaker's portrait as a round game piece, and beside it his name and text on a broad brush
// stroke.
class Speech : public Component {
public:
    enum class Side { Left, Right };  // side of the portrait; enemies are on the right, on a lacquered game piece

    PieceWidget* speakerPortrait = nullptr;
    Label* nameLb = nullptr;
    Label* contentLb = nullptr;
    Brush* backgroundStroke = nullptr;
    Widget* textContainer = nullptr;
    GameObject* continueMark = nullptr;  // visible if any tap continues

    // width is the width of the brush stroke; the speaker's portrait overlaps its beginning.
    static Speech* Make(Layout& ui, float width, float height, int fontSize, Side side = Side::Left);

    // Shows a new text: paints the brush stroke behind it again, then fades in the text.
    void Say(std::string_view icon, std::string_view name, std::string_view text);

    void OnFrame() override;

private:
    void SetPaintedFraction(float fraction);
};
