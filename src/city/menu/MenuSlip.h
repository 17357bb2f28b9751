#pragma once

#include <string_view>

#include "platform/ui/Ui.h"

// A menu button as a slip of paper with vertical text.
class MenuSlip : public Widget {
public:
    bool isRed = false;

    static MenuSlip* Make(Layout& ui, std::string_view name, std::string_view caption);
    std::optional<bool> IsDarkAt(glm::vec2) const override { return isRed; }
    void Draw(Painter& painter) override;
};
