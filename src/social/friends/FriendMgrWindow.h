#pragma once
#include "app/ui/FullScreenWindow.h"
#include "app/ui/TagMenu.h"

// A house from whose porch one sees friends, strangers, those who ask to come in, and one's slaves.
class FriendMgrWindow : public FullScreenWindow {
public:
    TagMenu* selectMenu = nullptr;
    std::vector<MenuContentView*> viewList;  // one for each tab

    void Init() override;
    void Show() override;
    void Hide() override;

private:
    void OnTagMenu(int curIndex, int preIndex);
};
