#include "World.h"

#include <ctime>

namespace local_server {

int64_t World::Now() const {
    return std::time(nullptr) + skippedSeconds;
}

int World::DayOf(int64_t time) {
    time_t seconds = time;
    tm local{};
    localtime_r(&seconds, &local);
    return static_cast<int>((seconds + local.tm_gmtoff) / 86400);
}

Account* World::FindAccount(const std::string& name) {
    for (Account& account : accounts) {
        if (account.name == name) return &account;
    }
    return nullptr;
}

Account* World::FindSession(const std::string& sessionId) {
    for (Account& account : accounts) {
        if (!sessionId.empty() && account.sessionId == sessionId) return &account;
    }
    return nullptr;
}

Role* World::FindRole(int id) {
    for (Account& account : accounts) {
        for (Role& role : account.roles) {
            if (role.id == id) return &role;
        }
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
