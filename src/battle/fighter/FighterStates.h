#pragma once
#include "battle/fighter/BaseStateMachine.h"

class Fighter;

using FighterState = BaseState<Fighter>;

class FighterStateMachine : public BaseStateMachine<Fighter> {};

// The states of a fighter: one object each, for all fighters and the whole run.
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
FighterState* FighterBattleEnd();  // final
FighterState* FighterDodge();      // a step aside; nothing sends anybody there yet, nor to the next one
FighterState* FighterPause();      // stands still in his motion
FighterState* FighterGlobal();     // hears what the present state leaves
