#include "replies/Lord.h"

#include <algorithm>

namespace local_server {

static int ExpToNextLevel(const World& world, const Role& role) {
    return world.tables.Find("lordExpConfig", "level", role.level).Int("exp_toNextLv");
}

bool HasTopLevel(const World& world, const Role& role) {
    return ExpToNextLevel(world, role) <= 0;
}

void GainLordExp(const World& world, Role& role, int exp) {
    role.exp += exp;
    while (!HasTopLevel(world, role)) {
        const int needed = ExpToNextLevel(world, role);
        if (role.exp < needed) break;
        role.exp -= needed;
        ++role.level;
    }
    AddMissingBeasts(world, role);
}

void AddMissingBeasts(const World& world, Role& role) {
    auto joining = world.tables.Find("lordConfig", "typeId", role.lordTypeId).Pairs("initBeastActiveList");
    for (const auto& [typeId, row] : world.tables.Get("beastConfig", "typeId")) {
        if (row.Int("stage") != 1) continue;
        // A beast is identified by its kind, since its type id changes with the stage.
        auto known = std::find_if(role.beasts.begin(), role.beasts.end(), [&](const Beast& beast) {
            return world.tables.Find("beastConfig", "typeId", beast.typeId).Int("type") == row.Int("type");
        });
        if (known == role.beasts.end()) known = role.beasts.insert(known, {.typeId = typeId});
        bool joined = std::any_of(joining.begin(), joining.end(), [&, typeId = typeId](const auto& pair) {
            return pair.first <= role.level && pair.second == typeId;
        });
        if (joined && known->level == 0) known->level = 1;
    }
}

}  // namespace local_server
