#pragma once
#include "app/ui/FullScreenWindow.h"
#include "social/gang/GangRecords.h"
#include "social/gang/scenery/Dice.h"

class AwardObj;

// The NPC who runs the dice game. He shakes the cup until the reply arrives, and then raises an animation event.
class DiceKeeper : public Widget {
public:
    void SetCupShaking(bool isShaking);  // starts or stops the animation of the keeper shaking the cup
    bool IsCupShaking() const { return m_isCupShaking; }

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    void OnDiceAniComplete();
    bool m_isCupShaking = false;
    float m_cupShakeSeconds = 0;
    float m_cupLiftProgress = 0;  // 0: the cup is on the table, 1: in the air
};

// The gang's dice game: the player throws six dice, can throw those without a six again, and claims the reward.
class DiceWindow : public FullScreenWindow {
public:
    GameObject* throwDiceBtn = nullptr;
    GameObject* okBtn = nullptr;
    GameObject* freeChangeBtn = nullptr;
    Label* rethrowPriceLb = nullptr;
    Glow* freeRethrowGlow = nullptr;
    Label* awardLb = nullptr;
    Label* remainTimesLb = nullptr;
    Label* throwTimesLb = nullptr;
    Label* todayBestLb = nullptr;
    Label* todayBestCountLb = nullptr;
    GameObject* todayBest = nullptr;
    GameObject* awardBg = nullptr;
    std::vector<AwardObj*> awardList;
    DiceKeeper* keeper = nullptr;
    std::vector<Dice*> dices;
    GameObject* table = nullptr;               // the table with the bowl; moves closer to the viewer during a throw
    GameObject* surroundingWidgets = nullptr;  // parent of the widgets around the table; hidden during a throw
    Widget* darkCorners = nullptr;

    void Init() override;
    void Show() override;
    void RequestData() override { RequestDiceInfo(); }
    void Hide() override;

private:
    void RequestDiceInfo();
    void OnShowDone();
    void ShowButtons(bool canThrow, bool isGameRunning);
    void ShowDice(bool isGameRunning);
    void ZoomToTable(bool isZoomed);

    void OnThrowDiceBtnClick();
    void ThrowDiceDone(GangStartDiceState result);
    void OnFreeChangeBtnClick();
    void PreChangeThrow();
    void ChangeThrowDone(GangDiceChangeThrowState result, std::vector<int> newNums);
    void OnOkBtnClick();
    void DiceOkDone(GangDiceCompleteState result);

    void StartThrowAnimation(std::vector<int> numbers);
    void OnDiceAniComplete();

    std::vector<int> m_thrownDiceNumbers;  // numbers of the dice that are about to fall
};
