/*
 * Derives the server's calendar from one adjustable clock and finds accounts and roles by walking
 * through lists. Now() adds clockOffsetSeconds to the system time, and day, midnight and month
 * build on it, so they shift together. The searches return pointers to the stored objects, or null
 * without a match.
 */
#include "World.h"

#include <ctime>

namespace local_server {

int64_t World::Now() const {
    return std::time(nullptr) + clockOffsetSeconds;
}

static tm LocalTime(time_t time) {
    tm localTime{};
    localtime_r(&time, &localTime);
    return localTime;
}

int World::Today() const {
    int64_t now = Now();
    // At UTC+8, 20:00 UTC on day 0 gives 72000 + 28800 = 100800, thus day 1.
    return static_cast<int>((now + LocalTime(now).tm_gmtoff) / 86400);
}

int64_t World::Midnight() const {
    int64_t now = Now();
    return now - (now + LocalTime(now).tm_gmtoff) % 86400;
}

int World::Month() const {
    tm localTime = LocalTime(Now());
    return localTime.tm_year * 12 + localTime.tm_mon;
}

Account* World::FindAccount(const std::string& name) {
    for (Account& account : accounts) {
        if (account.name == name) return &account;
    }
    return nullptr;
}

Account* World::FindSession(const std::string& sessionId) {
    for (Account& account : accounts) {
        // An empty id matches no account, even one whose own sessionId is empty.
        if (!sessionId.empty() && account.sessionId == sessionId) return &account;
    }
    return nullptr;
}

Role* World::FindRole(const std::string& nickname) {
    for (Account& account : accounts) {
        for (Role& role : account.roles) {
            if (role.nickname == nickname) return &role;
        }
    }
    return nullptr;
}

}  // namespace local_server
