// Messages 1801 to 1807, 1810 to 1813 and 1824: friends.
#include "app/EventManager.h"
#include "net/actions/FriendActions.h"
#include "platform/services/TextStore.h"
#include "player/StrengthInfo.h"

// Decodes the id, name and portrait of a friend or of another player.
static Friend DecodePerson(NetReader& reader) {
    Friend person;
    person.lordId = reader.getInt();
    person.nickName = reader.readString();
    person.icon = reader.readString();
    return person;
}

static Friend DecodeFriend(NetReader& reader) {
    Friend person = DecodePerson(reader);
    person.powerState = static_cast<FriendPowerState>(reader.getInt());
    person.interactionState = static_cast<FriendInteractionState>(reader.getInt());
    if (person.interactionState == FriendInteractionState::Rescue) person.ownerId = reader.getInt();
    return person;
}

static Friend DecodeApplicant(NetReader& reader) {
    Friend person;
    reader.getInt();  // skips the id of the friend request
    person.lordId = reader.getInt();
    person.icon = reader.readString();
    person.nickName = reader.readString();
    return person;
}

static WarReport DecodeWarReport(NetReader& reader) {
    WarReport report;
    report.id = reader.getInt();
    report.typeId = reader.getInt();
    report.paramArr = ParseTextList(reader.readString());
    report.otherSideIcon = reader.readString();
    report.mySideResult = reader.getInt();
    return report;
}

static void Leave(std::vector<Friend>& people, int lordId) {
    std::erase_if(people, [lordId](const Friend& person) { return person.lordId == lordId; });
}

class Action1801 : public GameAction {
    void DecodePackage() override { friends = reader->RecordList(DecodeFriend); }
    void Apply() override { Friends().friendListModel.friendList = friends; }
    std::vector<Friend> friends;
};
static const Registered<Action1801> action1801(ActionType::FriendList);

class Action1802 : public FriendAction {  // asks whether the player is another player's slave
    void Apply() override { Friends().amICarriedModel = {actionResult->Get<AmICarriedState>("result")}; }
};
static const Registered<Action1802> action1802(ActionType::AmICarried);

class Action1803 : public GameAction {
    void DecodePackage() override { reports = reader->RecordList(DecodeWarReport); }
    void Apply() override { Friends().warReportModel.warReportList = reports; }
    std::vector<WarReport> reports;
};
static const Registered<Action1803> action1803(ActionType::WarReport);

class Action1804 : public GameAction {  // gets suggested players, or the results of a search by name
    void SendParameter() override {
        constexpr int byName = 2;
        SendInt("type");
        if (param->Int("type") == byName) SendText("nickName");
    }
    void DecodePackage() override { players = reader->RecordList(DecodePerson); }
    void Apply() override { Friends().addFriendInfoModel = {players}; }
    std::vector<Friend> players;
};
static const Registered<Action1804> action1804(ActionType::AddFriendInfo);

class Action1805 : public FriendAction {  // sends a friend request to each id in a list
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
static const Registered<Action1805> action1805(ActionType::AddFriend, Command);

class Action1806 : public GameAction {  // gets the received friend requests
    void DecodePackage() override { applicants = reader->RecordList(DecodeApplicant); }
    void Apply() override {
        Friends().applyListModel.applyList = applicants;
        Friends().hasOtherPlayerApplyUModel = {static_cast<int>(applicants.size())};
    }
    std::vector<Friend> applicants;
};
static const Registered<Action1806> action1806(ActionType::FriendApplyList);

class Action1807 : public PersonAction<LordId> {
    void Apply() override {
        if (actionResult->Get<DelFriendState>("result") == DelFriendState::Success)
            Leave(Friends().friendListModel.friendList, lordId);
    }
};
static const Registered<Action1807> action1807(ActionType::DelFriend, Command);

class PowerAction : public PersonAction<FriendId> {
    void DecodePackage() override {
        ReadInt("result");
        ReadInt("myCurPower");
        ReadInt("powerState");
    }
    void Apply() override {
        if (actionResult->Get<StandardStatus>("result") != StandardStatus::Success) return;
        Friends().ApplyPower(lordId, actionResult->Int("myCurPower"),
                             actionResult->Get<FriendPowerState>("powerState"));
    }
};

class Action1810 : public PowerAction {};  // accepts stamina from a friend
static const Registered<Action1810> action1810(ActionType::ReceivePower, Command);

class Action1811 : public PowerAction {  // gives stamina to a friend
    void SendParameter() override {
        PowerAction::SendParameter();
        SendInt("power");
    }
};
static const Registered<Action1811> action1811(ActionType::GivePower, Command);

// Removes an answered friend request from the list.
static void AnswerApplicant(int lordId) {
    Leave(Friends().applyListModel.applyList, lordId);
    if (auto& waiting = Friends().hasOtherPlayerApplyUModel; waiting && waiting->result > 0) --waiting->result;
}

class Action1812 : public PersonAction<LordId> {
    void Apply() override {
        if (actionResult->Get<AgreeAddFriendState>("result") == AgreeAddFriendState::Success) AnswerApplicant(lordId);
    }
};
static const Registered<Action1812> action1812(ActionType::AgreeAddFriend, Command);

class Action1813 : public PersonAction<ApplyerId> {
    void Apply() override {
        if (actionResult->Get<StandardStatus>("result") == StandardStatus::Success) AnswerApplicant(lordId);
    }
};
static const Registered<Action1813> action1813(ActionType::RefuseAddFriend, Command);

class Action1824 : public FriendAction {  // gets the number of received friend requests
    void Apply() override {
        Friends().hasOtherPlayerApplyUModel = {actionResult->Int("result")};
        EventManager::DispatchSimpleEvent(CustomEventType::HasOtherPlayerApplyU);
    }
};
static const Registered<Action1824> action1824(ActionType::HasOtherPlayerApplyU);
