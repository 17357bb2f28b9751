#pragma once
#include <string>
#include <vector>

enum class FriendPowerState {
    Bread = 0,  // the friend has sent stamina that can be accepted
    Heart = 1,  // stamina can be sent to the friend
    None = 2,
};

enum class FriendInteractionState {
    Arrest = 0,       // the friend can be attacked and caught
    Rescue = 1,       // the friend is another player's slave and can be freed
    Fight = 2,        // the friend is the player's own master and can be attacked
    Interaction = 3,  // the friend can neither be attacked nor freed
};

enum class AmICarriedState { Carried = 0, UnCarried = 1 };
enum class AddFriendState { Success = 0, Enough = 1, HaveAdded = 2 };
enum class AgreeAddFriendState { Success = 0, ApplyerFriendsEnough = 1, MyFriendsEnough = 2 };
enum class DelFriendState { Success = 0, DataError = 1, FriendIsMySlaver = 2 };

// A friend, or a player who can become one; then only the first three fields are set.
struct Friend {
    int lordId = 0;
    std::string nickName;
    std::string icon;
    FriendPowerState powerState = FriendPowerState::None;
    FriendInteractionState interactionState = FriendInteractionState::Interaction;
    int ownerId = 0;  // id of the friend's master, if he is a slave
};

// A report about a battle for a slave.
struct WarReport {
    int id = 0;
    int typeId = 0;  // id of the text template
    std::vector<std::string> paramArr;
    std::string otherSideIcon;
    int mySideResult = 0;  // 0 if the player's side won
};
