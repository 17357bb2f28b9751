#pragma once
#include "app/ui/FullScreenWindow.h"
#include "social/friends/Friend.h"

class Painting;

// One battle report, drawn on a bamboo slip.
class WarReportItem : public Component {
public:
    Sprite* resultIcon = nullptr;
    Sprite* headIcon = nullptr;
    VerticalText* descLb = nullptr;

    void Show(const WarReport& report);
};

// Reports about battles for slaves, on bamboo slips that are read from the right.
class WarReportView : public FullScreenWindow {
public:
    List<WarReportItem>* table = nullptr;
    Painting* light = nullptr;  // behind the slips
    GameObject* noReportsNote = nullptr;

    void UpdateDisplay() override;
};
