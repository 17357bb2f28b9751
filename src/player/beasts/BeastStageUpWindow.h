#pragma once
#include "app/ui/FullScreenWindow.h"

class AttrGrowthView;
class BaseSkillItem;
class BeastBuyWindow;
class BeastEvolveWindow;
class BeastInfo;
class BuyTipOpt;
class ItemTipDisplay;
class Requirements;

// Feeds a beast until it reaches its next stage. Shows that stage's growth per level and its new skill.
class BeastStageUpWindow : public FullScreenWindow {
public:
    PieceWidget* curBeastIcon = nullptr;
    PieceWidget* nextBeastIcon = nullptr;
    std::vector<AttrGrowthView*> attrViewList;
    GameObject* unLockSkillObj = nullptr;
    BaseSkillItem* unLockSkillItem = nullptr;
    Label* unLockSkillName = nullptr;
    ProgressBar* luckyValueBar = nullptr;
    Label* luckyValueLb = nullptr;
    Amount* beastFoodCost = nullptr;  // owned and needed number of the beast's food
    ItemTipDisplay* tipDisplay = nullptr;
    Amount* otherItemCost = nullptr;
    GameObject* buyBtn = nullptr;
    GameObject* upStageBtn = nullptr;
    // Dialogs on top of the window.
    BeastBuyWindow* BuyWindow = nullptr;
    BuyTipOpt* buyTipMenu = nullptr;
    BeastEvolveWindow* evolveWindow = nullptr;

    static BeastStageUpWindow* Make(Layout& ui);

    using FullScreenWindow::Show;
    void Init() override;
    void Show(const std::shared_ptr<BeastInfo>& beast);
    void UpdateDisplay() override;
    void Hide() override;

private:
    void UpdateLuckyValue();
    void UpdateCostDisplay();
    Requirements FeedingRequirements() const;
    void OnUpStageBtn();
    void OnBuyBtn();

    std::shared_ptr<BeastInfo> curInfo;
};

// Sells food for beasts in four quantities.
class BeastBuyWindow : public FullScreenWindow {
public:
    std::vector<Sprite*> BuyItemIcons;
    std::vector<Label*> BuyNumLbs;
    std::vector<Amount*> CostNumLbs;
    std::vector<GameObject*> BuyBtns;

    using FullScreenWindow::Show;
    void Init() override;
    void Show(const std::shared_ptr<BeastInfo>& beast);

private:
    static int OfferedItemCount(size_t offerIndex);
    void BuyItem(int num);
    void OnBuyResult();

    std::shared_ptr<BeastInfo> info;
};
