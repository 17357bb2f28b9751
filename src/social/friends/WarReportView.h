#pragma once
#include "app/ui/FullScreenWindow.h"
#include "social/friends/Friend.h"

// One report on its bamboo slip.
class WarReportItem : public Component {
public:
    Sprite* resultIcon = nullptr;
    Sprite* headIcon = nullptr;
    UprightText* descLb = nullptr;

    void Show(const WarReport& report);
};

// What happened in the game of slaves, on bamboo, read from the right.
class WarReportView : public FullScreenWindow {
public:
    List<WarReportItem>* table = nullptr;
    GameObject* noReports = nullptr;

    void UpdateDisplay() override;
};
