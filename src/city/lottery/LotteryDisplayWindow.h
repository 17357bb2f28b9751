#pragma once
#include <deque>

#include "app/fx/BaseEffect.h"
#include "app/ui/FullScreenWindow.h"
#include "city/lottery/LotteryAward.h"

class EffectController;
class GetHeroDisplay;
class HallGate;
class StarObj;
enum class CurrencyType;

// Lets what stands on it leap out of the gate to its place.
class LeapOut : public BaseEffect {
public:
    GameObject* leaper = nullptr;

    void StartShow() override;
};

// One thing that was drawn: an item with its number, or a hero's piece.
class LotterAwardItem : public Component {
public:
    EffectController* tweenEffect = nullptr;  // the place that it leaps to
    Sprite* iconItem = nullptr;
    Carving* iconFighter = nullptr;
    Widget* border = nullptr;
    Label* nameLb = nullptr;
    EdgedText* numLb = nullptr;
    StarObj* fighterStar = nullptr;

    void Show(const LotteryAward& award);
    const LotteryAward& info() const { return _info; }

private:
    void UpdateDisplay();
    LotteryAward _info;
};

// The gate of the hall opens for whoever and whatever was drawn, one after the other. Each hero has a moment of his
// own.
class LotteryDisplayWindow : public FullScreenWindow {
public:
    HallGate* gate = nullptr;
    std::vector<EffectController*> tenTimeTweenGroup;  // a place for each thing of many
    EffectController* singleTween = nullptr;
    std::vector<LotterAwardItem*> itemGroup;
    GetHeroDisplay* getHeroDisplay = nullptr;
    TweenAlpha* endUITween = nullptr;
    GameObject* againBtn = nullptr;
    GameObject* returnBtn = nullptr;
    GameObject* iconObj = nullptr;
    GameObject* lotteryEffect = nullptr;
    Amount* cost = nullptr;  // of the next draw

    void Init() override;
    void Hide() override;
    void ShowDraw(bool backToLottery);  // the controller's last draw; the way back may lead to the lottery
    void ShowSoulStoneSummon(int summonTypeId);
    void ShowSoulSummon();  // of the hero who was summoned last

    static void Build(LotteryDisplayWindow& window, Layout& ui);

protected:
    virtual void OnReturn() { Hide(); }  // the way back, also from a summoned hero
    float firstAfter = 0;                // seconds until the first thing leaps out, at least

private:
    void ShowLotteryDraw();
    void ShowNextAward();
    void ShowHero(LotterAwardItem& item);
    void LetLeap(LotterAwardItem& item);
    void SetNextDrawInfo();
    void ShowEndUI();
    void HideEndUI();
    void ResetAllTween();
    void OnAgainBtn(GameObject*);
    void OnAgainDraw();
    void OnLotteryReturnBtn(GameObject*);

    std::deque<LotterAwardItem*> showQueue;
    RoutineHandle m_start;
    LotteryDrawType nextDrawType = LotteryDrawType::GoldOne;
    CurrencyType nextDrawCostType{};
    int nextDrawCost = 0;
    bool _backToLottery = false;
};
