#pragma once

#include <memory>

class BaseResponse;
class BattleInfo;
struct BattleConfig;

// Starts a chosen battle: loads the campaign lineup from the server, opens the editor, and sends the lineup into the
// battle.
struct ZhenRongWindow {
    static void Show(const BattleConfig* chooseBattle);
    // Enters a battle with the server's set-up. Does nothing outside the city, where another battle may be running.
    static void GoToBattle(const BattleConfig* config, const std::shared_ptr<BattleInfo>& battle);
    // Handles the reply that starts a battle in the second protocol, which no server supports yet.
    static void OnStartBattle(const BattleConfig* config, BaseResponse* response);
};
