#pragma once
#include "app/ui/TabbedWindow.h"

// The window for friends, suggested players, friend requests and slaves, drawn as the view from a porch.
class FriendMgrWindow : public TabbedWindow {
public:
    void Init() override;
    void Show() override;
    void Reopen();  // like Show, but at the scroll position where the player left the list of friends
};
