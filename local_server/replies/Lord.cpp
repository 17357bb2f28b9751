/*
 * Raises a lord's level from gained experience and keeps his beasts in step with it. `GainLordExp`
 * calls `AddMissingBeasts` after the level is final, because the level decides which beasts are
 * unlocked.
 */
#include "replies/Lord.h"

#include <algorithm>
#include <utility>

namespace local_server {

static int ExpToNextLevel(const World& world, const Role& role) {
    return world.tables.Find("lordExpConfig", "level", role.level).Int("exp_toNextLv");
}

// The last level is the one whose row asks for no further experience.
bool HasMaxLevel(const World& world, const Role& role) {
    return ExpToNextLevel(world, role) <= 0;
}

int GainLordExp(const World& world, Role& role, int exp) {
    role.exp += exp;
    // One gain can raise several levels: with 300 experience and steps of 100 and 150, two levels
    // are gained and 50 remain. The cost is subtracted before the level changes, since it depends
    // on the level.
    while (!HasMaxLevel(world, role) && role.exp >= ExpToNextLevel(world, role)) {
        role.exp -= ExpToNextLevel(world, role);
        ++role.level;
    }
    AddMissingBeasts(world, role);
    // At the maximum level the rest is dropped: a gain of 500 that leaves 120 counts as 380.
    return HasMaxLevel(world, role) ? std::max(0, exp - std::exchange(role.exp, 0)) : exp;
}

void AddMissingBeasts(const World& world, Role& role) {
    auto unlockedBeasts = world.tables.Find("lordConfig", "typeId", role.lordTypeId).Pairs("initBeastActiveList");
    for (const auto& [typeId, row] : world.tables.Get("beastConfig", "typeId")) {
        if (row.Int("stage") != 1) continue;
        // A beast is identified by its kind, since its type id changes with the stage.
        auto ownedBeast = std::find_if(role.beasts.begin(), role.beasts.end(), [&](const Beast& beast) {
            return world.tables.Find("beastConfig", "typeId", beast.typeId).Int("type") == row.Int("type");
        });
        if (ownedBeast == role.beasts.end()) ownedBeast = role.beasts.insert(ownedBeast, {.typeId = typeId});
        bool isUnlocked = std::any_of(
            unlockedBeasts.begin(), unlockedBeasts.end(),
            [&, typeId = typeId](const auto& pair) { return pair.first <= role.level && pair.second == typeId; });
        // Only level 0 is raised, so a trained beast keeps its level.
        if (isUnlocked && ownedBeast->level == 0) ownedBeast->level = 1;
    }
}

}  // namespace local_server
