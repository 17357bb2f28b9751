#pragma once

class BaseResponse;
struct BattleConfig;

// The way into a chosen battle: it opens the campaign's lineup as the server has it, and sends it into the battle.
struct ZhenRongWindow {
    static void Show(const BattleConfig* chooseBattle);
    static void OnStartBattle(const BattleConfig* config, BaseResponse* response);  // over the second protocol
};
