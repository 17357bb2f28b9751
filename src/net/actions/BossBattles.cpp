// The day's weapon and boss battles: 1141 to 1143.
#include "battle/BattleResult.h"
#include "battle/flow/BattleManager.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"

using namespace ActionGeneralTranslate;

// Lists the day's weapon or boss battles, starts one and reports its end. Each request is written
// from the caller's parameters, and the decoded parts of the reply are kept under keys in the
// result. Only the end of a battle has an Apply, which hands the award to BattleManager.
class Action1141 : public GameAction {  // the weapon or boss battles of today
    void SendParameter() override { SendShort("battleType"); }
    void DecodePackage() override {
        // The count precedes the list in the reply, so it has to be read first.
        ReadShort("leftCnt");
        ReadList("Children_1", [&] { ReadShort("specialBattleTypeId"); });
    }
};
static const Registered<Action1141> action1141(ActionType::BossBattleInfo);

class Action1142 : public GameAction {  // starts one of them
    void SendParameter() override {
        SendShort("battleType");
        SendShort("battleConfigId");
        WriteZhenRongInfoInPacket(*param);
    }
    void DecodePackage() override { Keep("newBattle", DecodeNewBattle(*reader)); }
};
static const Registered<Action1142> action1142(ActionType::BossBattle);

class Action1143 : public GameAction {  // ends it
    void SendParameter() override { SendShort("battleResult"); }
    void DecodePackage() override {
        // The award follows only a win. After any other outcome the reading stops and no
        // "awardInfo" is kept.
        if (ReadShortAs<BattleResult>("battleResult") != BattleResult::Win) return;
        KeepRecord("awardInfo", DecodeBattleAwardInfo(*reader));
    }
    void Apply() override { BattleManager::ProcessAwardInfo(actionResult->Record<NetBattleAward>("awardInfo").get()); }
};
static const Registered<Action1143> action1143(ActionType::BossBattleResult);
