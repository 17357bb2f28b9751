#pragma once
#include "app/ui/FullScreenWindow.h"
#include "app/ui/StarObj.h"

class EquipRing;
class FighterInfo;
class NotifyView;
class SoulStoneProgressBar;
class TagMenu;
enum class FighterPosition;

// A hero in the list. The ring around his picture shows his equipment, or the number of soul stones for a hero who
// isn't owned.
class FighterInfoItem : public Component {
public:
    using Fighter = std::shared_ptr<FighterInfo>;

    Label* nameLb = nullptr;
    Label* lvLb = nullptr;
    PieceWidget* icon = nullptr;
    GameObject* EliteBorder = nullptr;
    Sprite* jobTag = nullptr;
    Sprite* RareIcon = nullptr;
    EquipRing* equipRing = nullptr;
    SoulStoneProgressBar* soulStoneProgressBar = nullptr;
    Glow* canSummonGlow = nullptr;
    StarObj* starObj = nullptr;
    NotifyView* notify = nullptr;

    void Show(const Fighter& fighter);
    const Fighter& info() const { return m_info; }

private:
    void OnCreate() override;
    void Click();

    Fighter m_info;
};

// The list of all heroes: first those who can be summoned, then the owned ones, then the rest.
class FighterListWindow : public FullScreenWindow {
public:
    using Fighter = std::shared_ptr<FighterInfo>;

    TagMenu* tagMenu = nullptr;  // tabs that filter the heroes by position in battle
    List<FighterInfoItem>* fighters = nullptr;

    void Init() override;
    void Show() override;
    void Reopen();  // like Show, but on the tab and at the scroll position where the player left the list
    void UpdateDisplay() override;
    void UpdateAllItem();  // updates all rows without changing their order

private:
    void OnChooseTag(int curIndex, int preIndex);
    void OnChange();
    void OnAddNewFighter();
    void ShowHeroes();

    FighterPosition curChoosePosition{};
    bool m_isUpdateScheduled = false;
};
