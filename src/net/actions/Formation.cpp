// Messages 1260 to 1263: the formation, whose slots hold heroes that strengthen the lineup.
#include "modes/league/QunXiongManager.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/records/NetChangeItemInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "social/friends/FriendManager.h"

using namespace ActionGeneralTranslate;

// Reads the formation's level, experience and slots, and sends the requests that change them.
// Replies carry either the whole slot list or a single slot, and both go through
// DecodeZhenFaSlotInfo, so the two share one layout. Apply then writes to UserInfo::ZhenFaManager,
// which holds the state: ApplyZhenFa replaces the level and, if present, all slots, while the
// single-slot actions update one slot. Items spent are settled through
// UserInfo::ProcessNetChangeItems.
static ZhenFaSlotInfo DecodeZhenFaSlotInfo(NetReader& reader) {
    ZhenFaSlotInfo slot;
    slot.Index = reader.getInt();
    slot.CurStage = reader.getWORD();
    slot.RequireFighterTypeId = reader.getWORD();
    slot.AddAttrType = static_cast<FighterAttrEnum>(reader.getWORD());
    slot.AddAttrNum = reader.getInt();
    slot.Empty = reader.getWORD() != 0;
    // The hero's two ids are in the reply just for a filled slot. For an empty one they keep their
    // initial values, so check Empty before using them.
    if (!slot.Empty) {
        slot.CurFighterId = reader.getInt();
        slot.CurFighterTypeId = reader.getWORD();
    }
    return slot;
}

static std::vector<ZhenFaSlotInfo> DecodeZhenFaSlotList(NetReader& reader) {
    return reader.RecordList(DecodeZhenFaSlotInfo);
}

// Shared by the first load and by the gain of experience. includesSlots must be true just when the
// reply holds slotList; when it's false, the current slots stay as they are.
static void ApplyZhenFa(const ActionResult& result, bool includesSlots) {
    ZhenFaManager& formation = *UserInfo::ZhenFaManager;
    formation.CurLv = result.Int("curLv");
    formation.CurExp = result.Int("curExp");
    if (!includesSlots) return;
    // The list is complete, so the old slots go first; otherwise a slot that is no longer listed
    // would remain.
    formation.CurZhenFa.Clear();
    for (const ZhenFaSlotInfo& slot : result.List<ZhenFaSlotInfo>("slotList")) formation.UpdateSlotInfo(slot);
}

class Action1260 : public GameAction {  // gets the formation's level and slots
    void DecodePackage() override {
        ReadInt("curLv");
        ReadInt("curExp");
        StoreValue("slotList", DecodeZhenFaSlotList(*reader));
    }
    void Apply() override { ApplyZhenFa(*actionResult, true); }
};
static const Registered<Action1260> zhenFaGetInfo(ActionType::ZhenFa_GetInfo);

class Action1261 : public GameAction {  // changes the hero in a slot of the formation
    void SendParameter() override {
        SendInt("slotIndex");
        SendInt("fighterId");
        SendShort("empty");
    }
    void DecodePackage() override { StoreRecord("slotInfo", DecodeZhenFaSlotInfo(*reader)); }
    void Apply() override {
        // The slot must be updated before the two calls below, which tell the friends' troops and
        // those of QunXiongManager that the formation has changed.
        UserInfo::ZhenFaManager->UpdateSlotInfo(*actionResult->Record<ZhenFaSlotInfo>("slotInfo"));
        UserInfo::friendManager->troops.OnFormationChange();
        UserInfo::QunXiongManager->troops.OnFormationChange();
    }
};
static const Registered<Action1261> zhenFaChangeFighter(ActionType::ZhenFa_ChangeFighter, Command);

class Action1262 : public GameAction {  // rerolls the random bonus of a slot of the formation
    void SendParameter() override { SendInt("slotIndex"); }
    void DecodePackage() override {
        // The slot comes back complete with its new bonus, so it can replace the old one as it is.
        // The cost follows it in the reply.
        StoreRecord("slotInfo", DecodeZhenFaSlotInfo(*reader));
        StoreValue("costItems", DecodeNetChangeItemInfos(*reader));
    }
    void Apply() override {
        UserInfo::ZhenFaManager->UpdateSlotInfo(*actionResult->Record<ZhenFaSlotInfo>("slotInfo"));
        UserInfo::ProcessNetChangeItems(actionResult->List<NetChangeItemInfo>("costItems"));
    }
};
static const Registered<Action1262> zhenFaRefreshSlot(ActionType::ZhenFa_RefreshSlot, Command);

class Action1263 : public GameAction {  // adds experience to the formation
    void SendParameter() override { SendInt("upCnt"); }
    void DecodePackage() override {
        ReadInt("curLv");
        ReadInt("curExp");
        // The slots are sent just when the level rose. Experience that leaves the level at 3
        // brings curLv, curExp, the flag and the cost; reaching level 4 puts the slot list between
        // the flag and the cost.
        if (ReadShortFlag("IsLvUp")) StoreValue("slotList", DecodeZhenFaSlotList(*reader));
        StoreValue("costItems", DecodeNetChangeItemInfos(*reader));
    }
    void Apply() override {
        // Passes the same flag that governed decoding, so slotList is looked up just when it was
        // read.
        ApplyZhenFa(*actionResult, actionResult->Bool("IsLvUp"));
        // The cost is settled with or without a new level, since both forms of the reply contain
        // it.
        UserInfo::ProcessNetChangeItems(actionResult->List<NetChangeItemInfo>("costItems"));
    }
};
static const Registered<Action1263> zhenFaUpLv(ActionType::ZhenFa_UpLv, Command);
