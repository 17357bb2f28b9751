#pragma once

#include <array>

#include "Protocol.h"
#include "Role.h"
#include "Tables.h"

namespace local_server {

// A fighter's battle attributes, indexed by the client's attribute numbers.
struct FighterValues {
    std::array<float, 16> valuesByAttribute{};

    void AddBaseAndGrowth(const Row& row, int level,
                          float growRate = 1);  // adds a hero's or lord's values at this level
    void AddBonus(const Row& row);              // adds a bonus, as of equipment or a beast
    void Add(const FighterValues& other);
    void Write(Body& body) const;

    static FighterValues OfHero(const Tables& tables, const Hero& hero);
    static FighterValues OfLord(const Tables& tables, const Role& role);
};

}  // namespace local_server
