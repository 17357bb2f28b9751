#pragma once
#include "app/ui/TabbedWindow.h"
#include "app/ui/UIType.h"

// The window to manage a gang, with pages for members, applications and donations. Each page loads its own data.
class GangPage : public MenuContentView {
public:
    void Show() override;
    void FetchAnew() override = 0;
};

class GangMgrWindow : public TabbedWindow {
public:
    static constexpr int AboveTabs = static_cast<int>(WindowLayer::TopPanel_13);  // depth of the pages' dialogs

    void ShowDonations();
};
