#pragma once
#include "net/GameAction.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"

// The manager that all messages about friends and slaves update.
inline FriendManager& CurrentFriendManager() {
    return *UserInfo::friendManager;
}

// Base for requests whose reply is only a result code.
class FriendAction : public GameAction {
    void DecodePackage() override { ReadInt("result"); }
};

// Base for requests with another player's id.
template <const char* Key>
class TargetPlayerAction : public FriendAction {
protected:
    void SendParameter() override { SendInt(Key); }
    int lordId() const { return param.Int(Key); }
};
inline constexpr char LordId[] = "lordId", FriendId[] = "friendId", ApplyerId[] = "applyerId",
                      FreindId[] = "freindId";  // misspelled in the protocol
