// The player's rating of the game: 1270, 1271.
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"

using namespace ActionGeneralTranslate;

class Action1270 : public GameAction {  // whether the player has rated the game
    void DecodePackage() override { ReadShortFlag("evaluated"); }
};
static const Registered<Action1270> action1270(ActionType::EvaluateInfo);

class Action1271 : public GameAction {
    void DecodePackage() override { Keep("awards", DecodeNetChangeItemInfos(*reader)); }
};
static const Registered<Action1271> action1271(ActionType::GetEvaluateAward);
