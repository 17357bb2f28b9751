#pragma once
#include "app/ui/FullScreenWindow.h"

class AttrGrowthView;
class BeastInfo;
class Requirements;

// Raises a beast's level for gold, up to the lord's level. Shows the current and the next level side by side.
class BeastLvUpWindow : public FullScreenWindow {
public:
    AttrGrowthView* lvChangeView = nullptr;
    AttrGrowthView* powerChangeView = nullptr;
    AttrGrowthView* skillLvChangeView = nullptr;
    std::vector<AttrGrowthView*> attrChangeViewList;
    GameObject* oneUpBtn = nullptr;
    GameObject* maxUpBtn = nullptr;
    Amount* oneCostLb = nullptr;
    Amount* maxCostLb = nullptr;
    GameObject* buttonsObj = nullptr;
    GameObject* maxLevelObj = nullptr;  // text instead of the buttons at the last level

    static BeastLvUpWindow* Make(Layout& ui);

    using FullScreenWindow::Show;
    void Init() override;
    void Show(const std::shared_ptr<BeastInfo>& beast);
    void UpdateDisplay() override;

private:
    void UpdateCost();
    Requirements TrainingRequirements(int targetLv) const;
    void UpLvRequest(bool upToMax);

    std::shared_ptr<BeastInfo> info;
};
