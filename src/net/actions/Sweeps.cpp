// Battles won without fighting: 1140.
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"

using namespace ActionGeneralTranslate;

class Action1140 : public GameAction {  // battles won without fighting
    void SendParameter() override {
        SendShort("battleConfigId");
        SendShort("swipeCnt");
    }
    void DecodePackage() override {
        KeepRecord("swipeAward", DecodeBattleAwardInfo(*reader));
        if (ReadShortFlag("IsUpdateBattleRecord")) Keep("newBattleRecord", DecodeBattleRecord(*reader));
    }
};
static const Registered<Action1140> action1140(ActionType::PveBattleSwipe);
