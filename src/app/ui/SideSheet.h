#pragma once
#include "platform/ui/Ui.h"

class FullScreenWindow;
class TagMenu;

// The sheet on the right of a screen that is about somebody: its tabs and the close button above the pages, of which
// one is shown at a time.
struct SideSheet {
    static constexpr float Width = 412, Height = 560;  // of a page

    static TagMenu* Build(Layout& ui, FullScreenWindow& window, const std::vector<std::string>& tabs,
                          const Layout::Build& pages);
};
