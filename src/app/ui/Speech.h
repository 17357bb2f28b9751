#pragma once

#include <string_view>

#include "platform/ui/Layout.h"

// Who speaks, speaks in ink: his piece stands at the beginning of a broad stroke that carries his name and his words.
class Speech : public Component {
public:
    enum class Side { Left, Right };  // where he stands; an enemy, of lacquer, to the right

    Carving* speaker = nullptr;
    Label* nameLb = nullptr;
    Label* contentLb = nullptr;
    Brush* stroke = nullptr;
    Widget* words = nullptr;  // on the stroke

    // As wide as the stroke; the piece reaches over its beginning.
    static Speech* Make(Layout& ui, float width, float height, int fontSize, Side side = Side::Left);

    // The stroke is painted anew, quickly, and the words come with it.
    void Say(std::string_view icon, std::string_view name, std::string_view text);

    void OnFrame() override;

private:
    void Paint(float part);
};
