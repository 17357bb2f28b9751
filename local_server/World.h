#pragma once

#include <list>
#include <random>
#include <string>

#include "Role.h"
#include "Tables.h"

namespace local_server {

// All that the server knows, guarded by the server's mutex. What belongs to nobody alone, such as a feature's ranks, is
// kept as `Of<T>()`.
class World : public FeatureRecords {
public:
    explicit World(const std::string& assetsFolder) : tables(assetsFolder) {}

    const Tables tables;
    std::list<Account> accounts;
    std::list<Role> neighbours;  // lords whom nobody plays; see Lords.h
    std::mt19937 random{std::random_device()()};
    int64_t skippedSeconds = 0;

    int64_t Now() const;       // seconds since 1970
    int Today() const;         // counts local days
    int64_t Midnight() const;  // when today began
    int Month() const;         // counts local months
    int NewId() { return ++lastId; }

    Account* FindAccount(const std::string& name);
    Account* FindSession(const std::string& sessionId);
    Role* FindRole(const std::string& nickname);

private:
    int lastId = 10000;
};

}  // namespace local_server
