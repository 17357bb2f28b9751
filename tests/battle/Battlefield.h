#pragma once
#include "Game.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/fighter/FighterView.h"
#include "battle/flow/BattleManager.h"

// A field without any scene or rule of a mode: squads of heroes that fight until one side is gone.
//
//     Fighter* hero = Place(BattleSide::User, 111);
//     Place(BattleSide::Enemy, 112);
//     EXPECT_TRUE(FightToTheEnd());
class Battlefield : public Game {
protected:
    Battlefield() { StartEmpty(); }
    void SetUp() override { Clear(); }
    void Clear();  // an empty field

    // A hero of the tables as a monster of that level, on its side's next place.
    Fighter* Place(BattleSide side, int heroId, int level = 10);
    // The same from a record. Without one of a test's own, it is a plain melee fighter of level 20 with 1000 health.
    Fighter* Place(BattleSide side, std::shared_ptr<FighterBattleAttribute> record = Plain());
    static std::shared_ptr<FighterBattleAttribute> Plain();

    void StartFight();
    bool FightToTheEnd(float seconds = 300);

    static StateEnum StateOf(const Fighter* fighter) { return fighter->stateMachine->CurrentState()->stateFlag; }

    BattleManager* field = nullptr;
};
