#pragma once
#include "app/ui/FullScreenWindow.h"
#include "app/ui/TagMenu.h"

// A window with one page for each tab. It opens on the first one.
class TabbedWindow : public FullScreenWindow {
public:
    TagMenu* selectMenu = nullptr;
    std::vector<MenuContentView*> viewList;  // pages, in the order of the tabs

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;  // redraws the open page
    void RequestData() override;
    void Hide() override;

private:
    void OnTagMenu(int curIndex, int preIndex);
};
