#pragma once
#include "app/ui/FullScreenWindow.h"

class AwardRoleItem;

// The daily salary of each office, highest first.
class QunXiongStageRuleWindow : public FullScreenWindow {
public:
    List<AwardRoleItem>* awardList = nullptr;
    Label* descLb = nullptr;
    AwardRoleItem* MyAwardItem = nullptr;

    using FullScreenWindow::Show;
    void Show(int curStage);
};
