#pragma once

#include "app/ui/FullScreenWindow.h"

// A chat group of the player community.
struct QQGroup {
    std::string Id, Name, GroupNum, AndroidUrl, IOSUrl;
};

// The announcement before the login, with a link to the player community.
class NoticeWindow : public FullScreenWindow {
public:
    VerticalText* noticeTitleLb = nullptr;
    VerticalText* contentLb = nullptr;
    Label* qqNumLabel = nullptr;
    GameObject* joinQQGroupBtn = nullptr;

    void Show() override;
    void Hide() override;  // also raises the event that continues the login

private:
    void OnCreate() override;
    void ClickOnJoin();

    QQGroup _qqConfig;
};
