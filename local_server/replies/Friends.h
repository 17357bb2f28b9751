#pragma once

#include <string>
#include <vector>

#include "Reply.h"

namespace local_server {

// What happened between two lords: a text of the table and the words that fill it.
struct FriendReport {
    int id = 0;
    int textId = 0;
    std::vector<std::string> words;
    std::string icon;  // of the other one
    bool won = false;
};

// Somebody whom the role has asked to be a friend. Nobody says no: whoever doesn't want to never answers.
struct AskedLord {
    int id = 0;
    int64_t agreesAt = 0;
};

struct Friends {
    std::vector<int> list;        // role ids, as everywhere here
    std::vector<int> applicants;  // ask to be friends
    std::vector<AskedLord> asked;
    std::vector<int> gifts;  // who has sent stamina that waits to be taken
    std::vector<FriendReport> reports;
    bool wasVisited = false;  // by the first two who ask
};

struct FriendsDay {
    std::vector<int> given;  // who got stamina today
    std::vector<int> gave;   // which of the lords whom nobody plays has sent some
    int squeezed = 0;        // all slaves together
};

bool AreFriends(Role& role, int id);
void Report(World& world, Role& role, int textId, const Role& other, bool won);

}  // namespace local_server
