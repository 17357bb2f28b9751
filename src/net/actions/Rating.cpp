// Messages 1270 and 1271: the player's rating of the game.
#include "city/evaluate/EvaluateLogic.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/records/NetChangeItemInfo.h"
#include "player/UserInfo.h"

using namespace ActionGeneralTranslate;

// Keeps the Evaluated flag of EvaluateLogic in step with the server. Message 1270 copies the flag
// from the reply, while 1271 fetches the awards for rating and passes them to UserInfo.
class Action1270 : public GameAction {  // asks whether the player has rated the game
    void DecodePackage() override { ReadShortFlag("evaluated"); }
    void Apply() override { UserInfo::EvaluateLogic->Evaluated = actionResult->Bool("evaluated"); }
};
static const Registered<Action1270> evaluateInfo(ActionType::EvaluateInfo);

class Action1271 : public GameAction {
    void DecodePackage() override { StoreValue("awards", DecodeNetChangeItemInfos(*reader)); }
    void Apply() override {
        // The reply has only awards and no flag, so the flag is set here without waiting for
        // another 1270.
        UserInfo::EvaluateLogic->Evaluated = true;
        UserInfo::ProcessNetChangeItems(actionResult->List<NetChangeItemInfo>("awards"));
    }
};
static const Registered<Action1271> getEvaluateAward(ActionType::GetEvaluateAward, Command);
