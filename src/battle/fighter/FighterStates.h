#pragma once
#include "battle/fighter/BaseStateMachine.h"

class Fighter;

using FighterState = BaseState<Fighter>;

class FighterStateMachine : public BaseStateMachine<Fighter> {};

// The states of a fighter. Each is a single object that all fighters share:
//
//     fighter->stateMachine->ChangeToState(FighterSearchTarget());
FighterState* FighterIdle();
FighterState* FighterSearchTarget();
FighterState* FighterRunToTarget();
FighterState* FighterNormalAttack();
FighterState* FighterCastNormalSkill();
FighterState* FighterCastSpecialSkill();
FighterState* FighterStun();
FighterState* FighterFrozen();
FighterState* FighterBeatBack();
FighterState* FighterRunToNextStage();
FighterState* FighterDead();
FighterState* FighterBattleEnd();  // no other state can follow
FighterState* FighterDodge();      // unused
FighterState* FighterPause();      // unused; would pause the fighter and his animation
FighterState* FighterGlobal();     // handles the events that the current state ignores
