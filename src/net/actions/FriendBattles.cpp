// Messages 1825 to 1828: battles among friends, with three troops (lineups) on each side.
#include "net/ActionGeneralTranslate.h"
#include "net/actions/FriendActions.h"
#include "net/records/StandardStatus.h"

using namespace ActionGeneralTranslate;

// Loads and saves the player's lineups for friend battles, fetches an opponent's, and starts a
// battle. The player's own lineups live in the troops of the shared FriendManager, which the first
// two actions update. The other two leave what they decode as records in the result, and just when
// the status reports success. Lineups are written to a request by WriteFriendZhenRongInPacket both
// when saving and when attacking.
class Action1825 : public GameAction {
    void DecodePackage() override {
        troops = std::make_shared<FriendBattleZhenRong>(DecodeFriendBattleZhenRong(*reader));
    }
    void Apply() override { CurrentFriendManager().troops.ApplyZhenRong(troops); }
    FriendManager::Lineup troops;
};
static const Registered<Action1825> getFriendBattleZhenRong(ActionType::GetFriendBattleZhenRong);

class Action1826 : public GameAction {
    // param keeps ownership of the lineup; the writer borrows the pointer for this call.
    void SendParameter() override { WriteFriendZhenRongInPacket(param.Record<FriendBattleZhenRong>("zhenRong").get()); }
    void DecodePackage() override { ReadIntAs<StandardStatus>("status"); }
    void Apply() override {
        // The status is passed on whether or not saving succeeded, so it's up to the troops to
        // tell the cases apart.
        CurrentFriendManager().troops.ApplySaveStatus(actionResult->Get<StandardStatus>("status"));
    }
};
static const Registered<Action1826> changeFriendBattleZhenRong(ActionType::ChangeFriendBattleZhenRong);

class Action1827 : public GameAction {  // gets the opponent's three troops (lineups)
    void SendParameter() override {
        SendShort("type");
        SendInt("tUId");
    }
    void DecodePackage() override {
        // Any status but 0 ends the reply, and the result then has no targetFriendBattleZhenRong.
        if (ReadShort("status") != 0) return;
        StoreRecord("targetFriendBattleZhenRong", DecodeFriendTargetZhenRong(*reader));
    }
};
static const Registered<Action1827> prepareFriendBattle(ActionType::PrepareFriendBattle);

class Action1828 : public GameAction {
    void SendParameter() override {
        SendShort("type");
        SendInt("tUId");
        // The attacker's lineup is sent along with the request, after the type of battle and the
        // opponent's id.
        WriteFriendZhenRongInPacket(param.Record<FriendBattleZhenRong>("myAttackZhenRong").get());
    }
    void DecodePackage() override {
        // Without success there is no newBattle in the result, so a caller must check the status
        // before fetching it.
        if (ReadShortAs<StandardStatus>("status") != StandardStatus::Success) return;
        FriendBattleInfo battle;
        battle.CurBattleType = static_cast<FriendBattleInfo::BattleTypes>(reader->getWORD());
        battle.TargetUserId = reader->getInt();
        // Continues from the reader's position after the type and opponent, and adds the fights to
        // the same battle object.
        DecodeFriendBattleQueue(*reader, battle);
        StoreRecord("newBattle", std::move(battle));
    }
};
static const Registered<Action1828> startFriendBattle(ActionType::StartFriendBattle, Command);
