#include "battle/MonsterInfo.h"

#include <algorithm>
#include <unordered_map>

// The id consists of the hero's type id, two digits for the level and one for the stars. Skill level and upgrade stage
// are derived from the level.
static MonsterInfo Decode(int id) {
    constexpr int MinMonsterId = 1000;
    if (id <= MinMonsterId) return {.id = id};
    const int level = id / 10 % 100;
    return {.id = id,
            .typeID = id / 1000,
            .star = id % 10,
            .level = level,
            .skillLv = std::max(1, level - 10),
            .stage = std::max(1, level / 8) + 1};
}

const MonsterInfo& MonsterInfo::GetMonsterInfo(int monsterId) {
    static std::unordered_map<int, MonsterInfo> decodedMonsters;
    return decodedMonsters.try_emplace(monsterId, Decode(monsterId)).first->second;
}
