#pragma once
#include "app/ui/TabbedWindow.h"

// A house from whose porch one sees friends, strangers, those who ask to come in, and one's slaves.
class FriendMgrWindow : public TabbedWindow {
public:
    void Init() override;
    void Show() override;
};
