#pragma once
#include "app/ui/FullScreenWindow.h"

class AttrGrowthView;
class ItemAwardSlot;

// Raises the formation's level. Shows the current and the next level side by side, and the cost.
class ZhenFaUpLvWindow : public FullScreenWindow {
public:
    Label* CurNameLb = nullptr;
    Label* NextNameLb = nullptr;
    std::vector<AttrGrowthView*> AttrChangeViews;
    ProgressBar* ExpProgressBar = nullptr;
    std::vector<ItemAwardSlot*> CostObjs;
    std::vector<Label*> LeftLbs;  // owned amounts of the cost items
    GameObject* UpLvBtn = nullptr;

    static bool IsAtLastLevel();  // true if the formation can't be upgraded further

    using FullScreenWindow::Init;
    void Init(Handler<> onLvUp);
    void Show() override;
    void UpdateDisplay() override;

private:
    void OnUpLvBtn();
    void OnUpgradeResult(bool isLvUp);

    Handler<> m_onLvUp;
};
