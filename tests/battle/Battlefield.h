#pragma once
#include "Game.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/fighter/FighterView.h"
#include "battle/flow/BattleManager.h"

// Fixture for fights without a scene or game mode: two squads fight until one of them is dead.
//
//     Fighter* hero = Place(BattleSide::User, 111);
//     Place(BattleSide::Enemy, 112);
//     EXPECT_TRUE(FightToTheEnd());
class Battlefield : public Game {
protected:
    Battlefield() { StartEmpty(); }
    void SetUp() override { Clear(); }
    void Clear();  // removes all fighters

    // Places a hero from the tables, with the attributes of a monster of that level, at the side's next position.
    Fighter* Place(BattleSide side, int heroId, int level = 10);
    // Places a fighter with these attributes; by default a melee fighter of level 20 with 1000 health.
    Fighter* Place(BattleSide side, std::shared_ptr<FighterBattleAttribute> record = Plain());
    static std::shared_ptr<FighterBattleAttribute> Plain();

    void StartFight();
    bool FightToTheEnd(float seconds = 300);

    static StateEnum StateOf(const Fighter* fighter) { return fighter->stateMachine->CurrentState()->stateFlag; }

    BattleManager* field = nullptr;
};
