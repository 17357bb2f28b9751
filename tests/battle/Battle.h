#pragma once
#include <optional>

#include "Game.h"
#include "battle/BattleInfo.h"
#include "battle/BattleResult.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"

// Fixture for battles in their real scene. The player has level 60, and so have his three first heroes.
//
//     Enter({.stages = {{201, 202}, {203}}});  // two stages with these enemies
//     EXPECT_EQ(FightToTheEnd(), BattleResult::Win);
class Battle : public Game {
protected:
    struct Setup {
        std::vector<int> heroes = {121, 122, 123, 125};
        std::vector<std::vector<int>> stages = {{201}};
        std::vector<int> ambush;  // enemies that ambush in the first stage
        int level = 40, enemyLevel = 1;
        int beast = 11;
        int time = 120;
        int battle = 1002;
    };

    void SetUp() override;
    void Enter(const Setup& setup);  // starts a battle that the server doesn't know
    void Enter(const std::shared_ptr<BattleInfo>& info, int battle);
    bool Begin(int battle);  // starts a battle on the server; false if it refuses

    static BattleManager& Manager() { return *BattleManager::instance(); }
    static std::shared_ptr<FighterBattleAttribute> Monster(int typeId, int level);

    // Does what the player does by hand: taps through dialogues, and on to the next stage.
    void Continue();
    bool WaitForFight();
    std::optional<BattleResult> FightToTheEnd(float seconds = 400);
    void KillAll(BattleSide side);

    std::optional<BattleResult> result;  // empty until the battle is over

private:
    struct Ending : Tracked {
        std::optional<BattleResult>& result;
        explicit Ending(std::optional<BattleResult>& target);
    };
    std::optional<Ending> m_ending;
};
