// Message 1141: today's weapon battles (for forging materials) or boss battles.
#include "net/GameAction.h"

class Action1141 : public GameAction {
    void SendParameter() override { SendShort("battleType"); }
    void DecodePackage() override {
        ReadShort("leftCnt");
        ReadList("Children_1", [&] { ReadShort("specialBattleTypeId"); });
    }
};
static const Registered<Action1141> bossBattleInfo(ActionType::BossBattleInfo);
