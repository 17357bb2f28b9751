#pragma once
#include "net/GameAction.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"

// What all messages about friends and slaves change.
inline FriendManager& Friends() {
    return *UserInfo::friendManager;
}

// Many wishes are answered by one number.
class FriendAction : public GameAction {
    void DecodePackage() override { ReadInt("result"); }
};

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
inline constexpr char LordId[] = "lordId", FriendId[] = "friendId", ApplyerId[] = "applyerId",
                      FreindId[] = "freindId";  // the server expects this one as it is spelled
