#pragma once
#include "platform/ui/Ui.h"

class FullScreenWindow;
class TagMenu;

// The sheet on the right side of detail windows: tabs and a close button above several pages, one of which is visible.
struct SideSheet {
    static constexpr float Width = 412, Height = 560;  // size of a page

    static TagMenu* Build(Layout& ui, FullScreenWindow& window, const std::vector<std::string>& tabs,
                          const Layout::Build& pages);
};
