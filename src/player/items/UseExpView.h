#pragma once

#include <memory>

#include "app/ui/FullScreenWindow.h"

class FighterInfo;
struct ItemConfig;
struct ItemInfo;

// Experience pills raise a hero's level, up to the lord's level.
struct UseExpLogic {
    // Uses pills on a hero, or tells the player why that isn't possible.
    static void OnUseExpCommond(int fighterId, int typeId, int useCount);
    static bool IsPill(const ItemConfig& config);
    static bool IsFighterReachMaxLv(const FighterInfo& fighter);
    // The experience that the hero can still gain before he reaches the limit.
    static int64_t GetExpToLimit(const FighterInfo& fighter);
    // The largest number of owned pills that doesn't raise the hero above the lord's level.
    static int GetBatchCount(const FighterInfo& fighter, const ItemInfo& pill);
};

// One type of pill, with buttons to use one, or as many as the hero can take. Stays as an empty place when the pills
// are used up.
class UseExpItem : public Component {
public:
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Label* descLb = nullptr;
    Label* numLb = nullptr;
    GameObject* useBtn = nullptr;
    GameObject* batchUseBtn = nullptr;  // uses as many pills as the hero can take
    GameObject* itemRowObj = nullptr;

    void Show(const std::shared_ptr<ItemInfo>& item, const std::shared_ptr<FighterInfo>& target);

private:
    void OnCreate() override;
    void ClickOnUse();
    void ClickOnBatchUse();

    std::shared_ptr<ItemInfo> curItem;
    std::shared_ptr<FighterInfo> targetFighter;
};

// The hero's experience as a brush stroke around his picture. When the ring is full, he reaches a new level.
class ExpRing : public ProgressBar {
public:
    void FillForLevelUp() { m_isFilling = true; }
    void OnDisable() override { m_isFilling = false; }
    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    Mesh m_trackMesh, m_strokeMesh;
    float m_paintedSize = 0;
    float m_animatedValue = 0;  // animated experience value, which follows the real one
    bool m_isFilling = false;   // the ring must be full once before it shows the experience of the new level
    float m_paintedValue = -1;
};

// Uses experience pills on one hero:
//
//     MainCityManager::Open<UseExpView>(fighter);
class UseExpView : public FullScreenWindow {
public:
    PieceWidget* piece = nullptr;
    VerticalText* nameLb = nullptr;
    Label* heroLevelLb = nullptr;
    Label* lordLvLb = nullptr;
    ExpRing* expBar = nullptr;
    Label* expLb = nullptr;
    TweenScale* levelTween = nullptr;
    List<UseExpItem>* itemList = nullptr;
    GameObject* noPillsObj = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::shared_ptr<FighterInfo>& targetFighter);
    void UpdateDisplay() override;

private:
    void OnFighterChange(BaseEventBody& info);
    void ShowLevel();
    void ShowItems();

    std::shared_ptr<FighterInfo> curFighter;
    int m_shownLevel = 0;
};
