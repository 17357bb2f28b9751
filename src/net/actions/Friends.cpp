// Messages 1801 to 1807, 1810 to 1813 and 1824: friends.
#include "app/EventManager.h"
#include "net/PlayerTexts.h"
#include "net/actions/FriendActions.h"
#include "platform/services/TextStore.h"
#include "player/StrengthInfo.h"

// Decodes the id, name and portrait of a friend or of another player.
static Friend DecodePlayer(NetReader& reader) {
    // The name comes before the portrait here; DecodeFriendRequest has them the other way round,
    // so the two can't share this code.
    Friend player;
    player.lordId = reader.getInt();
    player.nickName = PlayerTexts::ReadName(reader);
    player.icon = reader.readString();
    return player;
}

// A friend's record begins like that of any other player and adds two states, so DecodePlayer has
// to read its part first.
static Friend DecodeFriend(NetReader& reader) {
    Friend player = DecodePlayer(reader);
    player.powerState = static_cast<FriendPowerState>(reader.getInt());
    player.interactionState = static_cast<FriendInteractionState>(reader.getInt());
    // The owner's id is in the record just for the Rescue state. Reading it for other states would
    // take the first field of the next friend.
    if (player.interactionState == FriendInteractionState::Rescue) player.ownerId = reader.getInt();
    return player;
}

static Friend DecodeFriendRequest(NetReader& reader) {
    Friend player;
    reader.getInt();  // skips the id of the friend request
    player.lordId = reader.getInt();
    player.icon = reader.readString();
    player.nickName = PlayerTexts::ReadName(reader);
    return player;
}

static WarReport DecodeWarReport(NetReader& reader) {
    WarReport report;
    report.id = reader.getInt();
    report.typeId = reader.getInt();
    // All arguments arrive in one text, which is split here. Each part goes through CleanName, and
    // their order is kept, since paramArr has no other link to the report's wording.
    for (const std::string& argument : ParseTextList(reader.readString()))
        report.paramArr.push_back(PlayerTexts::CleanName(argument));
    report.otherSideIcon = reader.readString();
    report.mySideResult = reader.getInt();
    return report;
}

static void RemovePlayerFrom(std::vector<Friend>& playerList, int lordId) {
    // Removes every entry with this id and leaves the list as it is if there is none, so callers
    // needn't check first.
    std::erase_if(playerList, [lordId](const Friend& player) { return player.lordId == lordId; });
}

class Action1801 : public GameAction {
    void DecodePackage() override { friends = reader->RecordList(DecodeFriend); }
    // Replaces the whole list, so a friend missing from the reply disappears, and an empty reply
    // empties the list.
    void Apply() override { CurrentFriendManager().friendListModel.friendList = friends; }
    std::vector<Friend> friends;
};
static const Registered<Action1801> friendList(ActionType::FriendList);

class Action1802 : public FriendAction {  // asks whether the player is another player's slave
    // The result here is a state and not a success code, so it's stored whatever its value.
    void Apply() override { CurrentFriendManager().amICarriedModel = {actionResult->Get<AmICarriedState>("result")}; }
};
static const Registered<Action1802> amICarried(ActionType::AmICarried);

class Action1803 : public GameAction {
    void DecodePackage() override { reports = reader->RecordList(DecodeWarReport); }
    void Apply() override { CurrentFriendManager().warReportModel.warReportList = reports; }
    std::vector<WarReport> reports;
};
static const Registered<Action1803> warReport(ActionType::WarReport);

class Action1804 : public GameAction {  // gets suggested players, or the results of a search by name
    void SendParameter() override {
        constexpr int searchByName = 2;
        SendInt("type");
        // The name is sent just for a search: type 2 writes the type and the name, any other type
        // writes the type alone.
        if (param.Int("type") == searchByName) SendText("nickName");
    }
    void DecodePackage() override { players = reader->RecordList(DecodePlayer); }
    // Replaces the earlier suggestions or results. From here on the model has a value, which
    // Action1805 checks before it removes players.
    void Apply() override { CurrentFriendManager().addFriendInfoModel = {players}; }
    std::vector<Friend> players;
};
static const Registered<Action1804> addFriendInfo(ActionType::AddFriendInfo);

class Action1805 : public FriendAction {  // sends a friend request to each id in a list
    void SendParameter() override {
        // Writes one field per id, all under the same key: the ids 7 and 9 give lordId twice. An
        // empty list writes nothing.
        for (const int lordId : lordIds()) NetWriter::writeInt32("lordId", lordId);
    }
    void Apply() override {
        // HaveAdded: none of these players can be added any more, so they leave the list as well.
        const auto result = actionResult->Get<AddFriendState>("result");
        if (result != AddFriendState::Success && result != AddFriendState::HaveAdded) return;
        // There may be no list of suggested players yet, if the request was sent from elsewhere.
        // Then there is nothing to remove, and the model must not be accessed.
        if (!CurrentFriendManager().addFriendInfoModel) return;
        for (const int lordId : lordIds())
            RemovePlayerFrom(CurrentFriendManager().addFriendInfoModel->addFriendList, lordId);
    }
    // The request's parameter is the vector itself, not a set of keyed values. Both sending and
    // applying read it, so the ids removed are the ones that were sent.
    const std::vector<int>& lordIds() const { return param.GetValue<std::vector<int>>(); }
};
static const Registered<Action1805> addFriend(ActionType::AddFriend, Command);

class Action1806 : public GameAction {  // gets the received friend requests
    void DecodePackage() override { applicants = reader->RecordList(DecodeFriendRequest); }
    void Apply() override {
        CurrentFriendManager().applyListModel.applyList = applicants;
        // Sets the number of requests from the list itself, so the two agree even if an earlier
        // count from Action1824 was out of date.
        CurrentFriendManager().hasOtherPlayerApplyUModel = {static_cast<int>(applicants.size())};
    }
    std::vector<Friend> applicants;
};
static const Registered<Action1806> friendApplyList(ActionType::FriendApplyList);

// The reply doesn't repeat the id, so lordId() takes it from the request. The friend leaves the
// local list just when the server reports success.
class Action1807 : public TargetPlayerAction<LordId> {
    void Apply() override {
        if (actionResult->Get<DelFriendState>("result") == DelFriendState::Success)
            RemovePlayerFrom(CurrentFriendManager().friendListModel.friendList, lordId());
    }
};
static const Registered<Action1807> delFriend(ActionType::DelFriend, Command);

// Giving and accepting stamina have the same reply and the same effect on the friend's entry, so
// both use this decoding and Apply.
class StaminaAction : public TargetPlayerAction<FriendId> {
    void DecodePackage() override {
        // All three fields are read whatever the result is; Apply decides whether they count.
        ReadInt("result");
        ReadInt("myCurPower");
        ReadInt("powerState");
    }
    void Apply() override {
        if (actionResult->Get<StandardStatus>("result") != StandardStatus::Success) return;
        // Uses the server's new stamina value and state for the friend instead of calculating them
        // here.
        CurrentFriendManager().ApplyStaminaGift(lordId(), actionResult->Int("myCurPower"),
                                                actionResult->Get<FriendPowerState>("powerState"));
    }
};

class Action1810 : public StaminaAction {};  // accepts stamina from a friend
static const Registered<Action1810> receivePower(ActionType::ReceivePower, Command);

class Action1811 : public StaminaAction {  // gives stamina to a friend
    void SendParameter() override {
        // The base writes friendId, and the amount has to come after it.
        StaminaAction::SendParameter();
        SendInt("power");
    }
};
static const Registered<Action1811> givePower(ActionType::GivePower, Command);

// Removes an answered friend request from the list.
static void RemoveApplicant(int lordId) {
    // Takes the request off the list and lowers the separate count with it, so the two stay in
    // step without asking the server again.
    RemovePlayerFrom(CurrentFriendManager().applyListModel.applyList, lordId);
    // The count has no value until Action1806 or Action1824 has set it. The test for more than 0
    // keeps it from going negative: 3 becomes 2, but 0 stays 0.
    if (auto& requestCount = CurrentFriendManager().hasOtherPlayerApplyUModel; requestCount && requestCount->result > 0)
        --requestCount->result;
}

class Action1812 : public TargetPlayerAction<LordId> {
    void Apply() override {
        // Accepting has its own result type. After any result but Success the request stays on the
        // list and can be answered again.
        if (actionResult->Get<AgreeAddFriendState>("result") == AgreeAddFriendState::Success) RemoveApplicant(lordId());
    }
};
static const Registered<Action1812> agreeAddFriend(ActionType::AgreeAddFriend, Command);

// Refusing cleans up just like accepting, but this request names the player's id applyerId, hence
// the other template argument.
class Action1813 : public TargetPlayerAction<ApplyerId> {
    void Apply() override {
        if (actionResult->Get<StandardStatus>("result") == StandardStatus::Success) RemoveApplicant(lordId());
    }
};
static const Registered<Action1813> refuseAddFriend(ActionType::RefuseAddFriend, Command);

class Action1824 : public FriendAction {  // gets the number of received friend requests
    void Apply() override {
        // For this message the result field holds the number of requests, not a code. It's stored
        // before the event goes out, so listeners see the new count.
        CurrentFriendManager().hasOtherPlayerApplyUModel = {actionResult->Int("result")};
        EventManager::DispatchSimpleEvent(CustomEventType::HasOtherPlayerApplyU);
    }
};
static const Registered<Action1824> hasOtherPlayerApplyU(ActionType::HasOtherPlayerApplyU);
