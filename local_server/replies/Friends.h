#pragma once

#include <string>
#include <vector>

#include "Reply.h"

namespace local_server {

// A report about two lords: the id of a text template and its arguments.
struct FriendReport {
    int id = 0;
    int textId = 0;
    std::vector<std::string> textArguments;
    std::string icon;
    bool won = false;
};

// A sent friend request. A lord never refuses it: he accepts it or doesn't answer. After a day it can be sent again.
struct SentFriendRequest {
    int id = 0;
    int64_t sendTime = 0;
    int64_t acceptTime = 0;
};

struct Friends {
    std::vector<int> friendIds;   // role ids, as in all lists of this file
    std::vector<int> applicants;  // received friend requests
    std::vector<SentFriendRequest> sentRequests;
    std::vector<int> staminaSenders;  // senders of stamina that wasn't accepted yet
    std::vector<FriendReport> reports;
    bool hasInitialRequests = false;  // true once NPC lords have sent the first two friend requests
};

struct DailyFriendData {
    std::vector<int> staminaReceivers;   // friends who got stamina from this role today
    std::vector<int> npcStaminaSenders;  // NPC lords who have sent stamina today
    int squeezeCount = 0;                // how often the role has squeezed gold out of its slaves today, in total
};

bool AreFriends(Role& role, int id);
void AddFriendReport(World& world, Role& role, int textId, const Role& other, bool won);

}  // namespace local_server
