#pragma once

#include <memory>

#include "app/ui/FullScreenWindow.h"

class FighterInfo;
struct ItemConfig;
struct ItemInfo;

// Heroes learn from pills, but never more than their lord.
struct UseExpLogic {
    // Tells the player why when it can't be done.
    static void OnUseExpCommond(int fighterId, int typeId, int useCount);
    static bool IsPill(const ItemConfig& config);
    static bool IsFighterReachMaxLv(const FighterInfo& fighter);
    // So many of the pill bring him as near to the level after his lord's as whole pills do.
    static int GetBatchCount(const FighterInfo& fighter, const ItemInfo& pill);
};

// A kind of pill, to be used one by one or as many as fit; or the hollow that it has left.
class UseExpItem : public Component {
public:
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Label* descLb = nullptr;
    Label* numLb = nullptr;
    GameObject* useBtn = nullptr;
    GameObject* batchUseBtn = nullptr;
    GameObject* all = nullptr;  // of these

    void Show(const std::shared_ptr<ItemInfo>& item, const std::shared_ptr<FighterInfo>& target);

private:
    void OnCreate() override;
    void ClickOnUse(GameObject*);
    void ClickOnBatchUse(GameObject*);

    std::shared_ptr<ItemInfo> curItem;
    std::shared_ptr<FighterInfo> targetFighter;
};

// His experience as a stroke of the brush around his piece: the closed ring is the next level.
class ExpRing : public ProgressBar {
public:
    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    Mesh m_way, m_stroke;
    float m_size = 0;
    float m_painted = 0;  // so much of it by now
    float m_made = -1;
};

// The pills that the player has, for one hero:
//
//     MainCityManager::Open<UseExpView>(fighter);
class UseExpView : public FullScreenWindow {
public:
    Carving* piece = nullptr;
    UprightText* nameLb = nullptr;
    Label* levelLb = nullptr;
    Label* lordLvLb = nullptr;
    ExpRing* expBar = nullptr;
    Label* expLb = nullptr;
    TweenScale* levelTween = nullptr;
    List<UseExpItem>* itemList = nullptr;
    GameObject* emptyObj = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<FighterInfo>& targetFighter);
    void UpdateDisplay() override;

private:
    void OnFighterChange(BaseEventBody& info);
    void OnItemChange(BaseEventBody& info);
    void ShowLevel();
    void ShowItems();

    std::shared_ptr<FighterInfo> curFighter;
    int m_shownLevel = 0;
};
