#pragma once
#include "app/ui/TabbedWindow.h"
#include "app/ui/UIType.h"

// A page of the window that manages a gang: members, applications or donations. Each page loads its own data.
class GangPage : public MenuContentView {
public:
    void Show() override;
    void RequestData() override = 0;
};

class GangMgrWindow : public TabbedWindow {
public:
    static constexpr int DialogDepth =
        static_cast<int>(WindowLayer::TopPanel_13);  // drawing depth of the pages' dialogs

    void ShowDonations();
};
