#pragma once

#include <list>
#include <random>
#include <string>

#include "Role.h"
#include "Tables.h"

namespace local_server {

// The complete state of the server, guarded by the server's mutex. Data of a feature that doesn't belong to a single
// role, such as ranks, is stored with `Of<T>()`.
class World : public FeatureRecords {
public:
    explicit World(const std::string& assetsFolder) : tables(assetsFolder) {}

    const Tables tables;
    std::list<Account> accounts;
    std::list<Role> npcLords;  // NPC lords; see Lords.h
    std::mt19937 random{std::random_device()()};
    int64_t clockOffsetSeconds = 0;

    int64_t Now() const;       // Unix time
    int Today() const;         // days since 1970, in local time
    int64_t Midnight() const;  // start of the local day
    int Month() const;         // months since January 1900, in local time
    int NewId() { return ++lastAssignedId; }

    Account* FindAccount(const std::string& name);
    Account* FindSession(const std::string& sessionId);
    Role* FindRole(const std::string& nickname);

private:
    int lastAssignedId = 10000;
};

}  // namespace local_server
