#pragma once
#include "app/ui/FullScreenWindow.h"
#include "app/ui/TagMenu.h"

// A window whose tabs lead to a page each. It begins with the first one.
class TabbedWindow : public FullScreenWindow {
public:
    TagMenu* selectMenu = nullptr;
    std::vector<MenuContentView*> viewList;  // one for each tab

    void Init() override;
    void Show() override;
    void FetchAnew() override;
    void Hide() override;

private:
    void OnTagMenu(int curIndex, int preIndex);
};
