#pragma once

#include "Reply.h"

namespace local_server {

// The battle of three troops that a role fights against a friend, until its end is reported.
struct FriendBattle {
    enum Type { Slave = 1, Rescue = 2, FightBack = 3 } type = Slave;
    int target = 0;  // the friend's id; 0 when there is none
};

}  // namespace local_server
