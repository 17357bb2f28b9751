#pragma once

class BaseResponse;
struct BattleConfig;

// Starts a chosen battle: loads the campaign lineup from the server, opens the editor, and sends the lineup into the
// battle.
struct ZhenRongWindow {
    static void Show(const BattleConfig* chooseBattle);
    // Handles the reply that starts a battle in the second protocol, which no server supports yet.
    static void OnStartBattle(const BattleConfig* config, BaseResponse* response);
};
