// Messages 1726 to 1728: feasts of a gang.
#include "net/GameAction.h"
#include "net/Net.h"
#include "net/PlayerTexts.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "social/gang/GangManager.h"

// Requests the feasts of a gang, opens one and joins one. The list reply goes through DecodeParty
// record by record into a model that is handed to the gang manager. Opening and joining share a
// base that credits the reward as stamina or gold, chosen by the "type" in the request's own
// parameters. Reply fields are read in the order in which they were sent, so the reads can't be
// reordered or dropped, even where a value isn't used afterwards.
static GangParty DecodeParty(NetReader& reader) {
    GangParty party;
    party.state = static_cast<GangPartyState>(reader.getInt());
    // The four fields below are in the record just for an opened feast, while the type follows in
    // both cases. A record in another state is therefore two integers long: state, then type.
    if (party.state == GangPartyState::Opened) {
        party.lordId = reader.getInt();
        party.time = reader.getInt();
        party.nickName = PlayerTexts::ReadName(reader);
        party.partyId = reader.getInt();
    }
    party.type = static_cast<GangPartyType>(reader.getInt());
    return party;
}

class Action1726 : public GameAction {
    void SendParameter() override { SendInt("gangId"); }
    void DecodePackage() override {
        feasts.result = ReadIntAs<GangPartyInfoState>("result");
        // The list follows the result code on success alone; otherwise the model goes to the
        // manager with the code and no newly read feasts.
        if (feasts.result == GangPartyInfoState::Success) feasts.gangPartyList = reader->RecordList(DecodeParty);
    }
    void Apply() override { UserInfo::gangManger->OnGangPartyInfoResp(feasts); }
    bool IsRepeatable() const override { return true; }
    GangPartyInfoModel feasts;
};
static const Registered<Action1726> gangPartyInfo(ActionType::GangPartyInfo);

// Base for requests whose reply contains the reward of a feast: stamina or gold.
class GangPartyAction : public GameAction {
protected:
    void ApplyAward() {
        // This is the new total, not the gain: with 500 for a gold feast, the player's gold is set
        // to 500.
        const int count = actionResult->Int("curAwardCount");
        if (type() == GangPartyType::Power) UserInfo::strength->UpdateCurStrength(count);
        if (type() == GangPartyType::Gold) UserInfo::SetGoldNum(count);
    }
    // Joining doesn't send "type", yet the caller must still put it into the parameters, because
    // the reward and the feast time depend on it.
    GangPartyType type() const { return param.Get<GangPartyType>("type"); }
};

class Action1727 : public GangPartyAction {
    void SendParameter() override {
        SendInt("gangId");
        SendInt("type");
    }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("diamondCost");
        ReadInt("curDiamond");
        ReadInt("awardCount");
        ReadInt("curAwardCount");
    }
    void Apply() override {
        if (actionResult->Int("result") != 0) return;
        UserInfo::SetDiamondNum(actionResult->Int("curDiamond"));
        ApplyAward();
    }
};
static const Registered<Action1727> openGangParty(ActionType::OpenGangParty, Command);

class Action1728 : public GangPartyAction {
    void SendParameter() override {
        SendInt("gangId");
        SendInt("partyId");
    }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("joinAwardCount");
        ReadInt("curAwardCount");
    }
    void Apply() override {
        const auto result = static_cast<JoinGangPartyState>(actionResult->Int("result"));
        if (result == JoinGangPartyState::Success) ApplyAward();
        // The time is also stored when the player has used up his joins, although no reward is
        // applied then.
        if (result == JoinGangPartyState::Success || result == JoinGangPartyState::PlayerJoinTimesEnough)
            UserInfo::gangManger->lastFeastTimes[type()] = Net::ServerTime();
    }
};
static const Registered<Action1728> joinGangParty(ActionType::JoinGangParty, Command);
