// Message 1140: sweeps, which win a battle again without a fight.
#include "battle/flow/BattleManager.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "modes/guard/GuardBattleLogicManager.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/records/NetAwards.h"
#include "player/UserInfo.h"

using namespace ActionGeneralTranslate;

class Action1140 : public GameAction {  // sweeps a battle several times
    void SendParameter() override {
        SendShort("battleConfigId");
        SendShort("swipeCnt");
    }
    void DecodePackage() override {
        StoreRecord("swipeAward", DecodeBattleAwardInfo(*reader));
        // The record follows in the reply only if the flag is set, and newBattleRecord exists only
        // then.
        if (ReadShortFlag("IsUpdateBattleRecord")) StoreValue("newBattleRecord", DecodeBattleRecord(*reader));
    }
    void Apply() override {
        // The caller adds cost to the request parameters only when there is something to subtract;
        // SendParameter doesn't send it.
        if (param.Has("cost")) {  // the sweep tickets used, which the reply doesn't mention
            const auto& cost = param.Get<NetItemInfo>("cost");
            // ChangeItemNum takes a difference, hence the minus sign: a cost of 3 is passed as -3.
            UserInfo::ChangeItemNum(cost.typeID, -cost.num);
        }
        // The reply doesn't name the battle, so its type is looked up by the id from the request.
        // An id without a config just skips the guard battle step.
        const BattleConfig* battle = ConfigManager::battleConfig.GetConfigByID(param.Short("battleConfigId"));
        if (battle && battle->battleType == BattleType::GuardBattle) GuardBattleLogicManager::MinusJuan(1);
        BattleManager::ProcessAwardInfo(actionResult->Record<NetBattleAward>("swipeAward").get());
        // Without this check, the next line would ask for a record that was never stored.
        if (!actionResult->Bool("IsUpdateBattleRecord")) return;
        const auto& record = actionResult->Get<NetBattleRecord>("newBattleRecord");
        UserInfo::UpdateBattleRecord(record.typeId, record.star, record.leftCnt);
    }
};
static const Registered<Action1140> pveBattleSwipe(ActionType::PveBattleSwipe, Command);
