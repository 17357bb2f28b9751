#pragma once

#include <string>
#include <vector>

#include "Reply.h"

namespace local_server {

// A friend whom the role holds as a slave.
struct Slave {
    int roleId = 0;
    std::string nickname;
    std::string model;  // what walks in the owner's city
    std::string icon;
    int level = 1;
    int goldPerHour = 0;
    bool fasterPaid = false;
    int64_t caughtAt = 0;
    int squeezed = 0;  // times in all
    int64_t nextSqueeze = 0;
    bool waitPaidOff = false;  // the present wait was ended with diamonds
};

struct Friends {
    std::vector<int> applicants;  // role ids
    std::vector<Slave> slaves;
};

struct FriendsDay {
    int squeezed = 0;  // all slaves together
};

}  // namespace local_server
