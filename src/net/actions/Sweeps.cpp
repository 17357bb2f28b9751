// Battles won without fighting: 1140.
#include "battle/flow/BattleManager.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/records/NetAwards.h"
#include "player/UserInfo.h"

using namespace ActionGeneralTranslate;

class Action1140 : public GameAction {  // battles won without fighting
    void SendParameter() override {
        SendShort("battleConfigId");
        SendShort("swipeCnt");
        if (param->Has("cost")) cost = param->Get<NetItemInfo>("cost");
    }
    void DecodePackage() override {
        KeepRecord("swipeAward", DecodeBattleAwardInfo(*reader));
        if (ReadShortFlag("IsUpdateBattleRecord")) Keep("newBattleRecord", DecodeBattleRecord(*reader));
    }
    void Apply() override {
        if (cost.num > 0) UserInfo::UpdateBagInfo(cost.typeID, UserInfo::GetItemNum(cost.typeID) - cost.num);
        BattleManager::ProcessAwardInfo(actionResult->Record<NetBattleAward>("swipeAward").get());
        if (!actionResult->Bool("IsUpdateBattleRecord")) return;
        const auto& record = actionResult->Get<NetBattleRecord>("newBattleRecord");
        UserInfo::UpdateBattleRecord(record.typeId, record.star, record.leftCnt);
    }
    NetItemInfo cost;  // the tickets; the reply doesn't count them
};
static const Registered<Action1140> action1140(ActionType::PveBattleSwipe, Deed);
