#pragma once
#include <string>
#include <vector>

enum class FriendPowerState {
    Bread = 0,  // has sent stamina that can be received
    Heart = 1,  // can be sent some
    None = 2,
};

enum class FriendInteractionState {
    Arrest = 0,       // can be fought for and caught
    Rescue = 1,       // works for somebody else
    Fight = 2,        // holds the player as a slave
    Interaction = 3,  // nothing of the kind
};

enum class AmICarriedState { Carried = 0, UnCarried = 1 };
enum class AddFriendState { Success = 0, Enough = 1, HaveAdded = 2 };
enum class AgreeAddFriendState { Success = 0, ApplyerFriendsEnough = 1, MyFriendsEnough = 2 };
enum class DelFriendState { Success = 0, DataError = 1, FriendIsMySlaver = 2 };

// A friend, or somebody who may become one: of him only the first three are known.
struct Friend {
    int lordId = 0;
    std::string nickName;
    std::string icon;
    FriendPowerState powerState = FriendPowerState::None;
    FriendInteractionState interactionState = FriendInteractionState::Interaction;
    int ownerId = 0;  // for whom he works
};

// What happened in the game of slaves.
struct WarReport {
    int id = 0;
    int typeId = 0;  // of the text that the words fill
    std::vector<std::string> paramArr;
    std::string otherSideIcon;
    int mySideResult = 0;  // 0: won
};
