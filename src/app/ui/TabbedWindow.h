#pragma once
#include "app/ui/FullScreenWindow.h"
#include "app/ui/TagMenu.h"

// A window whose tabs lead to a page each. Opened, it begins with the first one; shown anew, it stays on its page.
class TabbedWindow : public FullScreenWindow {
public:
    TagMenu* selectMenu = nullptr;
    std::vector<MenuContentView*> viewList;  // one for each tab

    void Init() override;
    void Show() override;
    void Hide() override;

private:
    void OnTagMenu(int curIndex, int preIndex);
};
