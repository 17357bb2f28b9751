#pragma once
#include "app/ui/FullScreenWindow.h"

class AttrChangeView;
class ItemAwardSlot;

// Studies the next formation: the present one and the next side by side, and what a lesson costs.
class ZhenFaUpLvWindow : public FullScreenWindow {
public:
    Label* CurNameLb = nullptr;
    Label* NextNameLb = nullptr;
    std::vector<AttrChangeView*> AttrChangeViews;
    ProgressBar* ExpProgressBar = nullptr;
    std::vector<ItemAwardSlot*> CostObjs;
    std::vector<Label*> LeftLbs;  // how many of each the player has
    GameObject* UpLvBtn = nullptr;

    static bool IsAtLastLevel();  // nothing is left to study

    using FullScreenWindow::Init;
    void Init(Handler<> onLvUp);
    void Show() override;
    void UpdateDisplay() override;

private:
    void OnUpLvBtn(GameObject*);
    void OnResult(bool isLvUp);

    Handler<> m_onLvUp;
};
