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

// Effect that moves a drawn item out of the gate to its position.
class MoveOutOfGate : public BaseEffect {
public:
    GameObject* movingObj = nullptr;

    void StartShow() override;
};

// One result of a draw: an item with its count, or a hero.
class LotterAwardItem : public Component {
public:
    EffectController* tweenEffect = nullptr;  // effect that moves the item to its position
    Sprite* iconItem = nullptr;
    PieceWidget* iconFighter = nullptr;
    Widget* border = nullptr;
    Label* nameLb = nullptr;
    OutlinedText* numLb = nullptr;
    StarObj* fighterStar = nullptr;
    GameObject* starBackground = nullptr;

    void Show(const LotteryAward& award);
    const LotteryAward& info() const { return _info; }

private:
    void UpdateDisplay();
    LotteryAward _info;
};

// Shows the results of a draw one after the other in front of the gate. Each hero gets an animation of his own.
class LotteryDisplayWindow : public FullScreenWindow {
public:
    HallGate* gate = nullptr;
    std::vector<EffectController*> tenTimeTweenGroup;  // effects that move the results of a draw of ten
    EffectController* singleTween = nullptr;
    std::vector<LotterAwardItem*> itemGroup;
    GetHeroDisplay* getHeroDisplay = nullptr;
    TweenAlpha* endUITween = nullptr;
    GameObject* againBtn = nullptr;
    GameObject* returnBtn = nullptr;
    GameObject* iconObj = nullptr;
    GameObject* lotteryEffect = nullptr;
    Amount* cost = nullptr;  // price of another draw

    void Init() override;
    void Hide() override;
    void ShowDraw(bool backToLottery);  // shows the last draw; backToLottery: closing returns to the lottery
    void ShowSoulStoneSummon(int summonTypeId);
    void ShowSoulSummon();  // shows the last summoned hero
    bool IsRevealing() const { return IsShown() && !endUITween->gameObject->ActiveSelf(); }  // not all are shown yet

    static void Build(LotteryDisplayWindow& window, Layout& ui);

protected:
    virtual void OnReturn() { Hide(); }  // called when the player closes the results of a draw or summon
    float firstResultDelay = 0;          // minimum number of seconds until the first result appears

private:
    void ShowLotteryDraw();
    void ShowNextAward();
    void ShowHero(LotterAwardItem& item);
    void MoveAwardOutOfGate(LotterAwardItem& item);
    void SetNextDrawInfo();
    void ShowEndUI();
    void HideEndUI();
    void ResetAllTween();
    void OnAgainBtn();
    void OnAgainDraw();
    void OnLotteryReturnBtn();

    std::deque<LotterAwardItem*> showQueue;
    RoutineHandle m_nextAwardRoutine;
    LotteryDrawType nextDrawType = LotteryDrawType::GoldOne;
    CurrencyType nextDrawCostType{};
    int nextDrawCost = 0;
    bool _backToLottery = false;
};
