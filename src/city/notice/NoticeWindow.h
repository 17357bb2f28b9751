#pragma once

#include "app/ui/FullScreenWindow.h"

// The player community's group.
struct QQGroup {
    std::string Id, Name, GroupNum, AndroidUrl, IOSUrl;
};

// The game's announcement, and the way to the player community.
class NoticeWindow : public FullScreenWindow {
public:
    UprightText* noticeTitleLb = nullptr;
    UprightText* contentLb = nullptr;
    Label* qqNumLabel = nullptr;
    GameObject* joinQQGroupBtn = nullptr;

    void Show() override;
    void Hide() override;  // the login may go on after it

private:
    void OnCreate() override;
    void ClickOnJoin(GameObject*);

    QQGroup _qqConfig;
};
