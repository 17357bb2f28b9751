// Messages 1501 to 1503: guard battles (tower defence).
#include "battle/BattleResult.h"
#include "config/battle/BattleConfig.h"
#include "modes/chapters/BattleRecordInfo.h"
#include "modes/guard/GuardBattleLogicManager.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "player/UserInfo.h"

using namespace ActionGeneralTranslate;

// Loads the state of the guard battles, starts one and reports how it ended. The list reply
// becomes shared battle objects for the guard battle manager. A start stores the decoded battle in
// the result, and a finish applies the awards and then the battle record. The finish relies on the
// manager's curConfig to know which battle was fought.
static GuardBattleLogicManager::Info DecodeGuardBattle(NetReader& reader) {
    const int typeId = reader.getWORD(), battleConfigId = reader.getWORD(), status = reader.getWORD();
    return std::make_shared<GuardBattleInfo>(typeId, battleConfigId, status);
}

class Action1501 : public GameAction {  // gets today's state of the guard battles
    void DecodePackage() override { battles = reader->RecordList(DecodeGuardBattle); }
    // The list is moved out, so battles must not be used after this call.
    void Apply() override { UserInfo::guardBattleManager->ApplyBattles(std::move(battles)); }
    std::vector<GuardBattleLogicManager::Info> battles;
};
static const Registered<Action1501> guardBattleInfo(ActionType::GuardBattleInfo);

class Action1502 : public GameAction {
    void SendParameter() override {
        SendShort("battleConfigId");
        // The line-up is written straight after the battle's id, so these two writes must keep
        // their order.
        WriteZhenRongInfoInPacket(param);
    }
    void DecodePackage() override { StoreValue("newBattle", DecodeNewBattle(*reader)); }
    void Apply() override { GuardBattleLogicManager::MinusJuan(1); }
};
static const Registered<Action1502> guardBattleStart(ActionType::GuardBattleStart, Command);

class Action1503 : public GameAction {
    void SendParameter() override {
        SendShort("battleResult");
        SendShort("completeWaves");
    }
    void DecodePackage() override {
        ReadShort("battleResult");
        StoreValue("awardList", DecodeNetChangeItemInfos(*reader));
    }
    void Apply() override {
        // Awards are applied for each outcome; the check for a win below concerns the battle
        // record alone.
        UserInfo::ProcessNetChangeItems(actionResult->List<NetChangeItemInfo>("awardList"));
        const BattleConfig* battle = UserInfo::guardBattleManager->curConfig;
        const auto result = static_cast<BattleResult>(actionResult->Short("battleResult"));
        // Without a current configuration there is no type to record the win under, so the record
        // is left alone.
        if (battle && result == BattleResult::Win)
            UserInfo::UpdateBattleRecord(battle->typeID, 0, BattleRecordInfo::InfiniteCntFlag);
    }
};
static const Registered<Action1503> guardBattleResult(ActionType::GuardBattleResult, Command);
