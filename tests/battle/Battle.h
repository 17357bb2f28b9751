#pragma once
#include <optional>

#include "Game.h"
#include "battle/BattleInfo.h"
#include "battle/BattleResult.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"

// Battles in their real scene, fought by a player of level 60 with his three first heroes.
//
//     Enter({.stages = {{201, 202}, {203}}});  // against these, in two stages
//     EXPECT_EQ(FightToTheEnd(), BattleResult::Win);
class Battle : public Game {
protected:
    struct Setup {
        std::vector<int> heroes = {121, 122, 123, 125};
        std::vector<std::vector<int>> stages = {{201}};
        std::vector<int> ambush;  // in the first of them
        int level = 40, enemyLevel = 1;
        int beast = 11;
        int time = 120;
        int battle = 1002;
    };

    void SetUp() override;
    void Enter(const Setup& setup);  // one that the server knows nothing of
    void Enter(const std::shared_ptr<BattleInfo>& info, int battle);
    bool Begin(int battle);  // one that the server allows

    static BattleManager& Manager() { return *BattleManager::instance(); }
    static std::shared_ptr<FighterBattleAttribute> Monster(int typeId, int level);

    // What a player does by hand: listens to the end of what is said, and marches on after each stage.
    void Continue();
    bool WaitForFight();
    std::optional<BattleResult> FightToTheEnd(float seconds = 400);
    void KillAll(BattleSide side);

    std::optional<BattleResult> result;  // once it is over

private:
    struct Ending : Tracked {
        std::optional<BattleResult>& result;
        explicit Ending(std::optional<BattleResult>& target);
    };
    std::optional<Ending> m_ending;
};
