/*
 * Declares the window in which the player chooses a draw; its widgets are filled in by the
 * template, and its prices and cooldowns stay in LotteryController.
 */
#pragma once
#include "app/ui/FullScreenWindow.h"

class HallGate;
class LotteryController;
class NotifyView;
enum class LotteryDrawType;

// The lottery: draws once or ten times for gold or diamonds, and sometimes for free.
class LotteryWindow : public FullScreenWindow {
public:
    HallGate* gate = nullptr;
    GameObject* singleGoldBtn = nullptr;
    GameObject* tenGoldBtn = nullptr;
    GameObject* singleDiamondBtn = nullptr;
    GameObject* tenDiamondBtn = nullptr;
    Amount* singleGold = nullptr;  // price of one draw for gold
    Amount* tenGoldDrawsPrice = nullptr;
    Amount* singleDiamond = nullptr;
    Amount* tenDiamondDrawsPrice = nullptr;
    // Glows only while the single gold draw is free.
    Glow* freeGoldDrawGlow = nullptr;
    Glow* freeDiamondDrawGlow = nullptr;
    // Time until the next free draw; empty when there is nothing to wait for.
    Label* goldCdLb = nullptr;
    Label* diamondCdLb = nullptr;
    Label* goldLeftCntLb = nullptr;
    NotifyView* goldNotify = nullptr;
    NotifyView* diamondNotify = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;
    void Hide() override;

private:
    // Opens the window, as Show itself only sends the request.
    void OnGetInfo();
    void OnCdEnd();
    void OnSingleGold();
    void OnTenGold();
    void OnSingleDiamond();
    void OnTenDiamond();
    void StartDraw(LotteryDrawType type);
    void OnDrawEnd();

    // One running countdown for each currency, replaced whenever the display is updated.
    RoutineHandle goldCdCo, diamondCdCo;
};
