// Friends and slaves: 1801 to 1824.
#include <algorithm>

#include "config/fighters/FighterConfig.h"
#include "net/GameAction.h"
#include "platform/base/Random.h"
#include "platform/services/TextStore.h"
#include "player/FighterInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"

// What all of them change.
static FriendManager& Friends() {
    return *UserInfo::friendManager;
}

// Somebody who is a friend, or may become one.
static Friend PersonOf(const ActionResult& record) {
    return {.lordId = record.Int("lordId"), .nickName = record.Text("nickName"), .icon = record.Text("icon")};
}

static std::vector<Friend> PeopleOf(const std::vector<ActionResult>& records) {
    std::vector<Friend> people;
    std::ranges::transform(records, std::back_inserter(people), PersonOf);
    return people;
}

static void Leave(std::vector<Friend>& people, int lordId) {
    std::erase_if(people, [lordId](const Friend& person) { return person.lordId == lordId; });
}

class Action1801 : public GameAction {
    void DecodePackage() override {
        ReadList("friendList", [&] {
            ReadInt("lordId");
            ReadText("nickName");
            ReadText("icon");
            ReadInt("powerState");
            if (ReadIntAs<FriendInteractionState>("interactionState") == FriendInteractionState::Rescue) {
                ReadInt("ownerId");
            }
        });
    }
    void Apply() override {
        auto& friends = Friends().friendListModel.friendList;
        friends.clear();
        for (const ActionResult& record : actionResult->List("friendList")) {
            Friend& person = friends.emplace_back(PersonOf(record));
            person.powerState = record.Get<FriendPowerState>("powerState");
            person.interactionState = record.Get<FriendInteractionState>("interactionState");
            if (record.Has("ownerId")) person.ownerId = record.Int("ownerId");
        }
    }
};
static const Registered<Action1801> action1801(ActionType::FriendList);

// Many wishes are answered by one number.
class FriendAction : public GameAction {
    void DecodePackage() override { ReadInt("result"); }
};

class Action1802 : public FriendAction {  // whether the player is somebody's slave
    void Apply() override { Friends().amICarriedModel = {actionResult->Get<AmICarriedState>("result")}; }
};
static const Registered<Action1802> action1802(ActionType::AmICarried);

class Action1803 : public GameAction {
    void DecodePackage() override {
        ReadList("warReportList", [&] {
            ReadInt("id");
            ReadInt("typeId");
            ReadText("paramsStr");
            ReadText("otherSideIcon");
            ReadInt("mySideResult");
        });
    }
    void Apply() override {
        auto& reports = Friends().warReportModel.warReportList;
        reports.clear();
        for (const ActionResult& record : actionResult->List("warReportList")) {
            reports.push_back({.id = record.Int("id"),
                               .typeId = record.Int("typeId"),
                               .paramArr = ParseTextList(record.Text("paramsStr")),
                               .otherSideIcon = record.Text("otherSideIcon"),
                               .mySideResult = record.Int("mySideResult")});
        }
    }
};
static const Registered<Action1803> action1803(ActionType::WarReport);

class Action1804 : public GameAction {  // players to choose from, or those with a name
    void SendParameter() override {
        constexpr int byName = 2;
        SendInt("type");
        if (param->Int("type") == byName) SendText("nickName");
    }
    void DecodePackage() override {
        ReadList("players", [&] {
            ReadInt("lordId");
            ReadText("nickName");
            ReadText("icon");
        });
    }
    void Apply() override { Friends().addFriendInfoModel = {PeopleOf(actionResult->List("players"))}; }
};
static const Registered<Action1804> action1804(ActionType::AddFriendInfo);

class Action1805 : public FriendAction {  // asks any number of players at once; the bag is their list of ids
    void SendParameter() override {
        lordIds = param->GetValue<std::vector<int>>();
        for (const int lordId : lordIds) NetWriter::writeInt32("lordId", lordId);
    }
    void Apply() override {
        if (actionResult->Get<AddFriendState>("result") != AddFriendState::Success) return;
        if (!Friends().addFriendInfoModel) return;
        for (const int lordId : lordIds) Leave(Friends().addFriendInfoModel->addFriendList, lordId);
    }
    std::vector<int> lordIds;
};
static const Registered<Action1805> action1805(ActionType::AddFriend);

class Action1806 : public GameAction {  // who wants to be a friend
    void DecodePackage() override {
        ReadList("applyers", [&] {
            ReadInt("id");
            ReadInt("lordId");
            ReadText("icon");
            ReadText("nickName");
        });
    }
    void Apply() override {
        auto& applicants = Friends().applyListModel.applyList;
        applicants = PeopleOf(actionResult->List("applyers"));
        Friends().hasOtherPlayerApplyUModel = {static_cast<int>(applicants.size())};
    }
};
static const Registered<Action1806> action1806(ActionType::FriendApplyList);

// A wish about one person.
template <const char* Key>
class PersonAction : public FriendAction {
protected:
    void SendParameter() override {
        lordId = param->Int(Key);
        SendInt(Key);
    }
    int lordId = 0;
};
static constexpr char LordId[] = "lordId", FriendId[] = "friendId", ApplyerId[] = "applyerId",
                      FreindId[] = "freindId";  // the server expects this one as it is spelled

class Action1807 : public PersonAction<LordId> {
    void Apply() override {
        if (actionResult->Get<DelFriendState>("result") == DelFriendState::Success)
            Leave(Friends().friendListModel.friendList, lordId);
    }
};
static const Registered<Action1807> action1807(ActionType::DelFriend);

static void TakeSlave(Slaver& slave, const ActionResult& record) {
    slave.nickName = record.Text("nickName");
    slave.icon = record.Text("icon");
    slave.remainCompressTimes = record.Int("remainCompressTimes");
    slave.remainCompressCDTime = record.Int("remainCompressCDTime");
    slave.isSpeedup = record.Bool("isSpeedup");
    slave.level = record.Int("level");
    slave.speed = record.Int("speed");
    slave.compressTotalTimes = record.Int("compressTotalTimes");
    slave.isBuyCompressCD = record.Bool("isBuyCompressCD");
    slave.slaveTime = record.Int("slaveTime");
    slave.output = record.Int("output");
}

class Action1808 : public PersonAction<LordId> {  // how a slave fares
    void DecodePackage() override {
        if (ReadIntAs<StandardStatus>("state") == StandardStatus::Failed) return;
        const auto result = ReadIntAs<ShowSlaveFriendInfoState>("result");
        ReadInt("slaveTime");
        ReadInt("output");
        if (result != ShowSlaveFriendInfoState::Slaving) return;
        ReadText("icon");
        ReadText("nickName");
        ReadInt("remainCompressTimes");
        ReadInt("remainCompressCDTime");
        ReadByteFlag("isSpeedup");
        ReadInt("remainPlacateBullyTimes");
        ReadInt("remainPlacateBullyCDTime");
        ReadInt("level");
        ReadInt("speed");
        ReadInt("compressTotalTimes");
        ReadInt("placateBullyTotalTimes");
        ReadByteFlag("isBuyCompressCD");
        ReadByteFlag("isBuyPlacateBullyCD");
    }
    void Apply() override {
        ShowSlaveFriendInfoModel& slave = Friends().slaveFriendInfoModel = {};
        slave.slaveId = lordId;
        slave.state = actionResult->Get<StandardStatus>("state");
        if (slave.state == StandardStatus::Failed) return;
        slave.result = actionResult->Get<ShowSlaveFriendInfoState>("result");
        slave.output = actionResult->Int("output");
        if (!slave.IsSlave()) return;
        TakeSlave(slave, *actionResult);
        slave.remainPlacateBullyTimes = actionResult->Int("remainPlacateBullyTimes");
        slave.remainPlacateBullyCDTime = actionResult->Int("remainPlacateBullyCDTime");
        slave.placateBullyTotalTimes = actionResult->Int("placateBullyTotalTimes");
        slave.isBuyPlacateBullyCD = actionResult->Bool("isBuyPlacateBullyCD");
    }
};
static const Registered<Action1808> action1808(ActionType::ShowSlaveFriendInfo);

class PowerAction : public PersonAction<FriendId> {
    void DecodePackage() override {
        ReadInt("result");
        ReadInt("myCurPower");
        ReadInt("powerState");
    }
    void Apply() override {
        if (actionResult->Get<StandardStatus>("result") != StandardStatus::Success) return;
        UserInfo::strength->UpdateCurStrength(actionResult->Int("myCurPower"));
        if (Friend* him = Friends().GetFriend(lordId))
            him->powerState = actionResult->Get<FriendPowerState>("powerState");
    }
};

class Action1810 : public PowerAction {};  // takes a friend's gift of stamina
static const Registered<Action1810> action1810(ActionType::ReceivePower, Deed);

class Action1811 : public PowerAction {  // makes one
    void SendParameter() override {
        PowerAction::SendParameter();
        SendInt("power");
    }
};
static const Registered<Action1811> action1811(ActionType::GivePower, Deed);

// Whoever has got his answer waits no longer.
static void AnswerApplicant(int lordId) {
    Leave(Friends().applyListModel.applyList, lordId);
    if (auto& waiting = Friends().hasOtherPlayerApplyUModel; waiting && waiting->result > 0) --waiting->result;
}

class Action1812 : public PersonAction<LordId> {
    void Apply() override {
        if (actionResult->Get<AgreeAddFriendState>("result") == AgreeAddFriendState::Success) AnswerApplicant(lordId);
    }
};
static const Registered<Action1812> action1812(ActionType::AgreeAddFriend);

class Action1813 : public PersonAction<ApplyerId> {
    void Apply() override {
        if (actionResult->Get<StandardStatus>("result") == StandardStatus::Success) AnswerApplicant(lordId);
    }
};
static const Registered<Action1813> action1813(ActionType::RefuseAddFriend);

class Action1814 : public PersonAction<FreindId> {  // makes a slave work
    void DecodePackage() override {
        using enum CompressState;
        const auto result = ReadIntAs<CompressState>("result");
        switch (result) {
            case Success:
            case SuccessByDiamond:
                ReadInt("gainGold");
                ReadInt("curGold");
                if (result == SuccessByDiamond) {
                    ReadInt("costDiamond");
                    ReadInt("curDiamond");
                }
                ReadInt("remainCompressTimes");
                ReadInt("remainCompressCDTime");
                ReadInt("compressTotalTimes");
                ReadInt("compressTotalTimesToday");
                break;
            case Saved:
            case SlaveTimesUp:
                ReadInt("output");
                ReadInt("slaveTime");
                break;
            case CDTiming: ReadInt("remainCompressCDTime"); break;
            default: break;
        }
    }
    void Apply() override {
        if (actionResult->Has("curGold")) UserInfo::SetGoldNum(actionResult->Int("curGold"));
        if (actionResult->Has("curDiamond")) UserInfo::SetDiamondNum(actionResult->Int("curDiamond"));
        if (actionResult->Has("compressTotalTimesToday")) {
            Friends().slaverListModel.compressTotalTimesToday = actionResult->Int("compressTotalTimesToday");
        }
        if (!actionResult->Has("remainCompressCDTime")) return;
        Friends().ChangeSlave(lordId, [this](Slaver& slave) {
            slave.remainCompressCDTime = actionResult->Int("remainCompressCDTime");
            slave.isBuyCompressCD = false;
            if (!actionResult->Has("compressTotalTimes")) return;
            slave.remainCompressTimes = actionResult->Int("remainCompressTimes");
            slave.compressTotalTimes = actionResult->Int("compressTotalTimes");
        });
    }
};
static const Registered<Action1814> action1814(ActionType::CompressFriend, Deed);

// Diamonds for a slave's time.
class BuyTimeAction : public PersonAction<FriendId> {
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("diamondCost");
        ReadInt("curDiamond");
    }
    void Apply() override {
        if (!actionResult->Has("curDiamond")) return;
        UserInfo::SetDiamondNum(actionResult->Int("curDiamond"));
        TakeTime();
    }
    virtual void TakeTime() = 0;
};

class Action1815 : public BuyTimeAction {
    void TakeTime() override {
        Friends().ChangeSlave(lordId, [](Slaver& slave) {
            slave.isBuyCompressCD = true;
            slave.remainCompressCDTime = 0;
        });
    }
};
static const Registered<Action1815> action1815(ActionType::BuyCompressCDTime, Deed);

class Action1816 : public PersonAction<FriendId> {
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
        Friends().ChangeSlave(lordId, [this](Slaver& slave) {
            slave.speed = actionResult->Int("speed");
            slave.output = actionResult->Int("output");
            slave.isSpeedup = true;
        });
    }
};
static const Registered<Action1816> action1816(ActionType::SpeedUp, Deed);

class Action1817 : public PersonAction<FriendId> {
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("output");
        ReadInt("slaveTime");
        ReadInt("curGold");
    }
    void Apply() override {
        if (!actionResult->Has("curGold")) return;
        UserInfo::SetGoldNum(actionResult->Int("curGold"));
        Friends().RemoveSlave(lordId);
    }
};
static const Registered<Action1817> action1817(ActionType::ReleaseFriend, Deed);

class Action1818 : public PersonAction<FriendId> {  // is kind to a slave, or isn't
    void SendParameter() override {
        PersonAction::SendParameter();
        type = param->Get<TextConfigType>("type");
        SendInt("type");
    }
    void DecodePackage() override {
        using enum PlacateBullyState;
        switch (ReadIntAs<PlacateBullyState>("result")) {
            case Success:
                ReadInt("itemId");
                ReadInt("curCount");
                ReadInt("changeCOunt");
                ReadInt("diamondCost");
                ReadInt("curDiamond");
                ReadInt("remainPlacateBullyCDTime");
                ReadInt("remainPlacateBullyTimes");
                ReadInt("placateBullyTotalTimes");
                Keep("isCrit", reader->getByte() == 0);  // the server says it this way round
                break;
            case CDTiming: ReadInt("remainPlacateBullyCDTime"); break;
            case DiamondNotEnough: ReadInt("curDiamond"); break;
            default: break;
        }
    }
    void Apply() override {
        const bool hasWorked = actionResult->Has("itemId");
        ShowSlaveFriendInfoModel& slave = Friends().slaveFriendInfoModel;
        if (slave.slaveId == lordId && actionResult->Has("remainPlacateBullyCDTime")) {
            slave.remainPlacateBullyCDTime = actionResult->Int("remainPlacateBullyCDTime");
            slave.isBuyPlacateBullyCD = false;
            if (hasWorked) {
                slave.remainPlacateBullyTimes = actionResult->Int("remainPlacateBullyTimes");
                slave.placateBullyTotalTimes = actionResult->Int("placateBullyTotalTimes");
            }
        }
        if (!hasWorked) return;
        const int itemId = actionResult->Int("itemId");
        if (actionResult->Int("diamondCost") > 0) UserInfo::SetDiamondNum(actionResult->Int("curDiamond"));
        UserInfo::UpdateBagInfo(itemId, actionResult->Int("curCount"));
        const Friend* him = Friends().GetFriend(lordId);
        Friends().AddRecord({.slaverId = lordId,
                             .type = type,
                             .friendName = slave.slaveId == lordId ? slave.nickName
                                           : him                   ? him->nickName
                                                                   : "",
                             .awardItemId = itemId,
                             .count = actionResult->Int("changeCOunt")});
    }
    TextConfigType type{};
};
static const Registered<Action1818> action1818(ActionType::PlacateBully, Deed);

class Action1819 : public BuyTimeAction {
    void TakeTime() override {
        ShowSlaveFriendInfoModel& slave = Friends().slaveFriendInfoModel;
        if (slave.slaveId != lordId) return;
        slave.isBuyPlacateBullyCD = true;
        slave.remainPlacateBullyCDTime = 0;
    }
};
static const Registered<Action1819> action1819(ActionType::BuyPlacateBullyCDTime, Deed);

// The end of a fight for a slave.
class SlaveFightEndAction : public PersonAction<FriendId> {
protected:
    void SendParameter() override {
        PersonAction::SendParameter();
        SendInt("result");
    }
    void DecodePackage() override {
        if (ReadIntAs<SlaveFightEndState>("state") == SlaveFightEndState::Success) ReadInt("nextSlaveState");
    }
    void Apply() override {
        if (!actionResult->Has("nextSlaveState")) return;
        if (Friend* him = Friends().GetFriend(lordId)) {
            him->interactionState = actionResult->Get<FriendInteractionState>("nextSlaveState");
        }
        OnSuccess();
    }
    virtual void OnSuccess() {}
};

class Action1820 : public SlaveFightEndAction {  // a new slave also gets the figure that walks in the city
    void SendParameter() override {
        SlaveFightEndAction::SendParameter();
        slave.slaveId = lordId;
        slave.nickName = param->Text("nickName");
        slave.prefabName = param->Text("prefabName");
        if (param->Int("result") == 0) SendText("prefabName");
    }
    void OnSuccess() override {
        if (!Friends().GetSlaverBySlaverId(lordId)) Friends().slaverListModel.slavers.push_back(slave);
    }
    Slaver slave;
};
static const Registered<Action1820> action1820(ActionType::ArrestFriendEnd, Deed);

class Action1821 : public SlaveFightEndAction {};
static const Registered<Action1821> action1821(ActionType::SaveFriendEnd, Deed);

class Action1822 : public SlaveFightEndAction {
    void OnSuccess() override { Friends().amICarriedModel = {AmICarriedState::UnCarried}; }
};
static const Registered<Action1822> action1822(ActionType::FightFriendEnd, Deed);

class Action1823 : public GameAction {
    void DecodePackage() override {
        ReadList("Slavers", [&] {
            ReadInt("slaveId");
            ReadText("nickName");
            ReadText("prefabName");
            ReadText("icon");
            ReadInt("remainCompressTimes");
            ReadInt("remainCompressCDTime");
            ReadByteFlag("isSpeedup");
            ReadInt("level");
            ReadInt("speed");
            ReadInt("compressTotalTimes");
            ReadByteFlag("isBuyCompressCD");
            ReadInt("slaveTime");
            ReadInt("output");
        });
        ReadInt("compressTotalTimesToday");
    }
    // A friend for whom the server has no model walks as one of the heroes, each as another.
    void Apply() override {
        std::vector<std::string> models;
        for (const auto& [typeId, fighter] : UserInfo::allFighterMap) models.push_back(fighter->configInfo->prefabName);
        const std::vector<int> order = Random::Permutation(static_cast<int>(models.size()));

        SlaverListModel& model = Friends().slaverListModel;
        const std::vector<Slaver> before = std::exchange(model.slavers, {});
        for (const ActionResult& record : actionResult->List("Slavers")) {
            const size_t index = model.slavers.size();
            Slaver& slave = model.slavers.emplace_back();
            slave.slaveId = record.Int("slaveId");
            slave.prefabName = record.Text("prefabName");
            if (slave.prefabName.empty() && index < order.size()) slave.prefabName = models[order[index]];
            TakeSlave(slave, record);
            ShowSlaveFriendInfoModel& shown = Friends().slaveFriendInfoModel;
            if (shown.slaveId == slave.slaveId) TakeSlave(shown, record);
        }
        model.compressTotalTimesToday = actionResult->Int("compressTotalTimesToday");
        for (const Slaver& slave : before) {
            if (!Friends().GetSlaverBySlaverId(slave.slaveId)) Friends().RemoveSlave(slave.slaveId);
        }
    }
};
static const Registered<Action1823> action1823(ActionType::SlaverList);

class Action1824 : public FriendAction {  // how many wait to be friends
    void Apply() override { Friends().hasOtherPlayerApplyUModel = {actionResult->Int("result")}; }
};
static const Registered<Action1824> action1824(ActionType::HasOtherPlayerApplyU);
