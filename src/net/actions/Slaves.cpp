// Messages 1808 and 1814 to 1823: slaves.
#include "config/fighters/FighterConfig.h"
#include "net/PlayerTexts.h"
#include "net/actions/FriendActions.h"
#include "platform/base/Random.h"
#include "player/FighterInfo.h"

// Handles the messages about slaves: their list and details, their work and treatment, paid
// shortcuts, release, and the results of fights. Replies about a single slave start with a code
// that decides which fields follow, so the decoders stop or branch on it. Those replies don't name
// the slave; Apply takes the ID from the request through lordId(). The client's state is in
// CurrentFriendManager(), where list entries are changed through UpdateSlave and
// slaveFriendInfoModel holds the details of one slave. Gold and diamonds are set to the totals in
// the reply, not calculated.
static Slaver DecodeSlave(NetReader& reader) {
    Slaver slave;
    slave.slaveId = reader.getInt();
    slave.nickName = PlayerTexts::ReadName(reader);
    slave.prefabName = reader.readString();
    slave.icon = reader.readString();
    slave.remainCompressTimes = reader.getInt();
    slave.remainCompressCDTime = reader.getInt();
    slave.isSpeedup = reader.getByte() != 0;
    slave.level = reader.getInt();
    slave.speed = reader.getInt();
    slave.compressTotalTimes = reader.getInt();
    slave.isBuyCompressCD = reader.getByte() != 0;
    slave.slaveTime = reader.getInt();
    slave.output = reader.getInt();
    return slave;
}

// Reads a reply that can end at three points: after the state if the request failed, after the
// output if the target isn't the player's slave, or after all fields. Whatever wasn't read keeps
// the model's initial value, so callers must check the state and the result first.
static ShowSlaveFriendInfoModel DecodeSlaveDetails(NetReader& reader) {
    ShowSlaveFriendInfoModel slave;
    slave.state = static_cast<StandardStatus>(reader.getInt());
    if (slave.state == StandardStatus::Failed) return slave;
    slave.result = static_cast<ShowSlaveFriendInfoState>(reader.getInt());
    slave.slaveTime = reader.getInt();
    slave.output = reader.getInt();
    // The fields below exist only for a slave of the player.
    if (!slave.IsPlayersSlave()) return slave;
    slave.icon = reader.readString();
    slave.nickName = PlayerTexts::ReadName(reader);
    slave.remainCompressTimes = reader.getInt();
    slave.remainCompressCDTime = reader.getInt();
    slave.isSpeedup = reader.getByte() != 0;
    slave.remainPlacateBullyTimes = reader.getInt();
    slave.remainPlacateBullyCDTime = reader.getInt();
    slave.level = reader.getInt();
    slave.speed = reader.getInt();
    slave.compressTotalTimes = reader.getInt();
    slave.placateBullyTotalTimes = reader.getInt();
    slave.isBuyCompressCD = reader.getByte() != 0;
    slave.isBuyPlacateBullyCD = reader.getByte() != 0;
    return slave;
}

class Action1808 : public TargetPlayerAction<LordId> {  // gets a slave's current state
    void DecodePackage() override { slave = DecodeSlaveDetails(*reader); }
    void Apply() override {
        // The decoder can't fill in the ID, which isn't in the reply. 1818 and 1819 compare it
        // with their own target to see whether these details are of the same slave.
        slave.slaveId = lordId();
        CurrentFriendManager().slaveFriendInfoModel = slave;
    }
    bool IsRepeatable() const override { return true; }
    ShowSlaveFriendInfoModel slave;
};
static const Registered<Action1808> showSlaveFriendInfo(ActionType::ShowSlaveFriendInfo);

// Reads the fields that belong to the result code: balances and counters on success, the output if
// the slave was saved or its time is up, and the waiting time if it's still running. Any other
// code has no fields that are read here.
static CompressModel DecodeCompress(NetReader& reader) {
    using enum CompressState;
    CompressModel reply{.result = static_cast<CompressState>(reader.getInt())};
    if (reply.IsSuccess()) {
        reply.gainGold = reader.getInt();
        reply.curGold = reader.getInt();
        // The two diamond fields sit between the gold and the counters, and only if diamonds were
        // paid. Reading them for an ordinary success would take the counters for diamonds.
        if (reply.result == SuccessByDiamond) {
            reader.getInt();  // skips the price that was paid, which the client doesn't use
            reply.curDiamond = reader.getInt();
        }
        reply.remainCompressTimes = reader.getInt();
        reply.remainCompressCDTime = reader.getInt();
        reply.compressTotalTimes = reader.getInt();
        reply.compressTotalTimesToday = reader.getInt();
    } else if (reply.result == Saved || reply.result == SlaveTimesUp) {
        reply.output = reader.getInt();
        reader.getInt();  // skips the slave's time served, which the client doesn't use
    } else if (reply.result == CDTiming) {
        reply.remainCompressCDTime = reader.getInt();
    }
    return reply;
}

class Action1814 : public TargetPlayerAction<FreindId> {  // makes a slave work
    // Stored under "result" for other code, and kept as a member for Apply.
    void DecodePackage() override { reply = StoreValue("result", DecodeCompress(*reader)); }
    void Apply() override {
        if (reply.IsSuccess()) {
            UserInfo::SetGoldNum(reply.curGold);
            CurrentFriendManager().slaverListModel.compressTotalTimesToday = reply.compressTotalTimesToday;
        }
        if (reply.result == CompressState::SuccessByDiamond) UserInfo::SetDiamondNum(reply.curDiamond);
        // CDTiming goes on although the work was refused, because that reply has the true waiting
        // time, which corrects the one in the list. Other failures leave the slave as it is.
        if (!reply.IsSuccess() && reply.result != CompressState::CDTiming) return;
        CurrentFriendManager().UpdateSlave(lordId(), [this](Slaver& slave) {
            slave.remainCompressCDTime = reply.remainCompressCDTime;
            // A new waiting time is running, so an earlier purchase that skipped one no longer
            // counts.
            slave.isBuyCompressCD = false;
            // A CDTiming reply has no counters. Copying them would overwrite the slave's counters
            // with values that were never read.
            if (!reply.IsSuccess()) return;
            slave.remainCompressTimes = reply.remainCompressTimes;
            slave.compressTotalTimes = reply.compressTotalTimes;
        });
    }
    CompressModel reply;
};
static const Registered<Action1814> compressFriend(ActionType::CompressFriend, Command);

// Base for requests that pay diamonds to skip one of a slave's waiting times.
class BuyTimeAction : public TargetPlayerAction<FriendId> {
    void DecodePackage() override {
        // Any result but 0 is a failure, with no cost or balance behind it.
        if (ReadInt("result") != 0) return;
        ReadInt("diamondCost");
        ReadInt("curDiamond");
    }
    void Apply() override {
        // "curDiamond" is read only on success, so its presence serves as the test for success.
        if (!actionResult->Has("curDiamond")) return;
        UserInfo::SetDiamondNum(actionResult->Int("curDiamond"));
        ClearCooldown();
    }
    // Called only after a successful purchase. Each subclass resets the waiting time it stands
    // for, in the place where that time is kept.
    virtual void ClearCooldown() = 0;
};

// Ends the wait before a slave can work again, which is kept in the slave list. The flag set here
// is cleared by the next 1814 reply that brings a waiting time.
class Action1815 : public BuyTimeAction {
    void ClearCooldown() override {
        CurrentFriendManager().UpdateSlave(lordId(), [](Slaver& slave) {
            slave.isBuyCompressCD = true;
            slave.remainCompressCDTime = 0;
        });
    }
};
static const Registered<Action1815> buyCompressCDTime(ActionType::BuyCompressCDTime, Command);

// Pays diamonds to speed up a slave. It can't share the decoder of BuyTimeAction, because the new
// speed and output come before the cost.
class Action1816 : public TargetPlayerAction<FriendId> {
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("speed");
        ReadInt("output");
        ReadInt("diamondCost");
        ReadInt("curDiamond");
    }
    void Apply() override {
        if (!actionResult->Has("curDiamond")) return;
        UserInfo::SetDiamondNum(actionResult->Int("curDiamond"));
        CurrentFriendManager().UpdateSlave(lordId(), [this](Slaver& slave) {
            slave.speed = actionResult->Int("speed");
            slave.output = actionResult->Int("output");
            // The reply doesn't mention this flag; it follows from the success.
            slave.isSpeedup = true;
        });
    }
};
static const Registered<Action1816> speedUp(ActionType::SpeedUp, Command);

// Only a successful release has more fields than the result code.
static ReleaseFriendModel DecodeRelease(NetReader& reader) {
    ReleaseFriendModel reply{.result = static_cast<ReleaseFriendState>(reader.getInt())};
    if (reply.result != ReleaseFriendState::Success) return reply;
    reply.output = reader.getInt();
    reader.getInt();  // skips the slave's time served, which the client doesn't use
    reply.curGold = reader.getInt();
    return reply;
}

class Action1817 : public TargetPlayerAction<FriendId> {
    void DecodePackage() override { reply = StoreValue("result", DecodeRelease(*reader)); }
    void Apply() override {
        if (reply.result != ReleaseFriendState::Success) return;
        UserInfo::SetGoldNum(reply.curGold);
        // Has to come before the removal, after which the list has no entry to mark.
        CurrentFriendManager().UpdateSlave(lordId(), [](Slaver& slave) { slave.isEndHandled = true; });
        CurrentFriendManager().RemoveSlave(lordId());
    }
    ReleaseFriendModel reply;
};
static const Registered<Action1817> releaseFriend(ActionType::ReleaseFriend, Command);

// Reads the fields for the result code: the item, balances and counters on success, only the
// waiting time for CDTiming, and only the diamonds for DiamondNotEnough.
static PlacateBullyModel DecodePlacateBully(NetReader& reader) {
    using enum PlacateBullyState;
    PlacateBullyModel reply{.result = static_cast<PlacateBullyState>(reader.getInt())};
    if (reply.result == Success) {
        reply.itemId = reader.getInt();
        reply.curCount = reader.getInt();
        reply.changeCOunt = reader.getInt();
        reply.diamondCost = reader.getInt();
        reply.curDiamond = reader.getInt();
        reply.remainPlacateBullyCDTime = reader.getInt();
        reply.remainPlacateBullyTimes = reader.getInt();
        reply.placateBullyTotalTimes = reader.getInt();
        reply.isCrit = reader.getByte() == 0;  // 0 means true in this field
    } else if (reply.result == CDTiming) {
        reply.remainPlacateBullyCDTime = reader.getInt();
    } else if (reply.result == DiamondNotEnough) {
        reply.curDiamond = reader.getInt();
    }
    return reply;
}

class Action1818 : public TargetPlayerAction<FriendId> {  // placates or bullies a slave
    void SendParameter() override {
        // This override replaces the inherited one, so the target has to be sent explicitly, ahead
        // of the type.
        TargetPlayerAction::SendParameter();
        SendInt("type");
    }
    void DecodePackage() override { reply = StoreValue("result", DecodePlacateBully(*reader)); }
    void Apply() override {
        const bool isSuccess = reply.result == PlacateBullyState::Success;
        ShowSlaveFriendInfoModel& slave = CurrentFriendManager().slaveFriendInfoModel;
        // The details may be of another slave than the one treated here, or of none yet. They're
        // changed only if the IDs match.
        const bool isSlaveDisplayed = slave.slaveId == lordId();
        // Both results bring a waiting time, so the details are corrected even if the treatment
        // was refused because the slave isn't ready.
        if (isSlaveDisplayed && (isSuccess || reply.result == PlacateBullyState::CDTiming)) {
            slave.remainPlacateBullyCDTime = reply.remainPlacateBullyCDTime;
            slave.isBuyPlacateBullyCD = false;
        }
        if (!isSuccess) return;
        if (isSlaveDisplayed) {
            slave.remainPlacateBullyTimes = reply.remainPlacateBullyTimes;
            slave.placateBullyTotalTimes = reply.placateBullyTotalTimes;
        }
        // If nothing was paid, for example with a cost of 0, the balance is left alone.
        if (reply.diamondCost > 0) UserInfo::SetDiamondNum(reply.curDiamond);
        // curCount is the new total in the bag, while changeCOunt, used in the record below, is
        // the amount gained.
        UserInfo::UpdateBagInfo(reply.itemId, reply.curCount);
        const Friend* friendInfo = CurrentFriendManager().GetFriend(lordId());
        // The name comes from the displayed details if they are of this slave, otherwise from the
        // friend list. GetFriend can return null, and then the record gets an empty name.
        CurrentFriendManager().AddTreatmentRecord({.slaverId = lordId(),
                                                   .type = param.Get<TextConfigType>("type"),
                                                   .friendName = isSlaveDisplayed ? slave.nickName
                                                                 : friendInfo     ? friendInfo->nickName
                                                                                  : "",
                                                   .awardItemId = reply.itemId,
                                                   .count = reply.changeCOunt});
    }
    PlacateBullyModel reply;
};
static const Registered<Action1818> placateBully(ActionType::PlacateBully, Command);

// Ends the wait before a slave can be placated or bullied again. Unlike the wait for work in 1815,
// it's kept only in the displayed details.
class Action1819 : public BuyTimeAction {
    void ClearCooldown() override {
        ShowSlaveFriendInfoModel& slave = CurrentFriendManager().slaveFriendInfoModel;
        // The diamonds have already been updated by the base class, so stopping here skips only
        // the change to the details of another slave.
        if (slave.slaveId != lordId()) return;
        slave.isBuyPlacateBullyCD = true;
        slave.remainPlacateBullyCDTime = 0;
    }
};
static const Registered<Action1819> buyPlacateBullyCDTime(ActionType::BuyPlacateBullyCDTime, Command);

// Base for requests that report the result of a battle for a slave.
class SlaveFightEndAction : public TargetPlayerAction<FriendId> {
protected:
    void SendParameter() override {
        TargetPlayerAction::SendParameter();
        SendInt("result");
    }
    void DecodePackage() override {
        // The friend's next state is sent only if the server accepted the report. Apply uses its
        // presence as the sign of success.
        if (ReadIntAs<SlaveFightEndState>("state") == SlaveFightEndState::Success) ReadInt("nextSlaveState");
    }
    void Apply() override {
        if (!actionResult->Has("nextSlaveState")) return;
        // The target may be missing from the friend list. OnSuccess still runs then, because its
        // effects don't depend on that entry.
        if (Friend* friendInfo = CurrentFriendManager().GetFriend(lordId())) {
            friendInfo->interactionState = actionResult->Get<FriendInteractionState>("nextSlaveState");
        }
        OnSuccess();
    }
    // Does nothing by default, for messages such as 1821 that only change the friend's state.
    virtual void OnSuccess() {}
};

class Action1820 : public SlaveFightEndAction {  // reports the result of a fight to enslave a friend
    void SendParameter() override {
        SlaveFightEndAction::SendParameter();
        // The prefab name is sent only with a result of 0; for any other result the request ends
        // with the result itself.
        if (param.Int("result") == 0) SendText("prefabName");
    }
    // Builds the list entry from the request's parameters, since the reply has no details of the
    // slave. The caller must therefore supply "nickName" too, although it's never sent. Fields not
    // set here keep their initial values.
    void OnSuccess() override {
        Slaver slave;
        slave.slaveId = lordId();
        slave.nickName = param.Text("nickName");
        slave.prefabName = param.Text("prefabName");
        slave.slaveTime = 0;  // a new slave hasn't served any time yet
        // Overwrites an existing entry, so that the same ID isn't in the list twice.
        if (Slaver* former = CurrentFriendManager().GetSlaverBySlaverId(lordId()))
            *former = slave;  // caught again
        else
            CurrentFriendManager().slaverListModel.slavers.push_back(slave);
    }
};
static const Registered<Action1820> arrestFriendEnd(ActionType::ArrestFriendEnd, Command);

class Action1821 : public SlaveFightEndAction {};
static const Registered<Action1821> saveFriendEnd(ActionType::SaveFriendEnd, Command);

class Action1822 : public SlaveFightEndAction {
    // Replaces the whole model, so nothing of the former state is left in it.
    void OnSuccess() override { CurrentFriendManager().amICarriedModel = {AmICarriedState::UnCarried}; }
};
static const Registered<Action1822> fightFriendEnd(ActionType::FightFriendEnd, Command);

class Action1823 : public GameAction {
    void DecodePackage() override {
        // The slaves come before the daily counter, so they must be read first. They're kept in a
        // member and not in the result.
        slaves = reader->RecordList(DecodeSlave);
        ReadInt("compressTotalTimesToday");
    }
    void Apply() override {
        // The counter covers all slaves together, so it belongs to the list model and is set apart
        // from the entries.
        CurrentFriendManager().slaverListModel.compressTotalTimesToday = actionResult->Int("compressTotalTimesToday");
        CurrentFriendManager().ApplySlaves(slaves);
    }
    std::vector<Slaver> slaves;
};
static const Registered<Action1823> slaverList(ActionType::SlaverList);
