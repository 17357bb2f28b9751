#pragma once
#include "app/ui/TabbedWindow.h"
#include "app/ui/UIType.h"

// How a gang is run: its members, those who want to come in, and what is given. Each page asks for what it shows.
class GangPage : public MenuContentView {
public:
    void Show() override;
    void FetchAnew() override = 0;
};

class GangMgrWindow : public TabbedWindow {
public:
    static constexpr int AboveTabs = static_cast<int>(WindowLayer::TopPanel_13);  // where its dialogs lie

    void ShowDonations();
};
