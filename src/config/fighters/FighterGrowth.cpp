/*
 * Loads the experience and star tables and converts between levels and experience. Each experience
 * row holds the cost of leaving its level, so totals are sums over rows.
 */
#include "config/fighters/FighterGrowth.h"

#include <cstdint>
#include <limits>

#include "config/ConfigManager.h"
#include "config/Row.h"

FighterExpConfigDataBase ConfigManager::fighterExpData("Configs/fighterExpConfig.json");
FighterStarDataBase ConfigManager::starData("Configs/fighterStarParameter.json");

void LevelExpConfig::Read(const Row& row) {
    level = row["level"];
    exp_toNextLv = row["exp_toNextLv"];
}

// A level without a row counts as the last one, as in IsLastLevel; the huge result keeps it from
// looking affordable.
int LevelExpDataBase::GetExpToNextLevel(int curLevel) const {
    const LevelExpConfig* row = GetConfigByID(curLevel);
    return row ? row->exp_toNextLv : std::numeric_limits<int>::max();
}

// With costs 100, 200 and 300 for levels 1 to 3, reaching level 3 takes 300. The sum has 64 bits,
// so it can be capped at INT_MAX instead of overflowing.
int FighterExpConfigDataBase::GetAllExpByFighterLevel(int fighterLevel) const {
    int64_t totalExp = 0;
    for (const auto& [level, row] : configMap)
        if (level < fighterLevel) totalExp += row.exp_toNextLv;
    return static_cast<int>(std::min<int64_t>(totalExp, std::numeric_limits<int>::max()));
}

int FighterExpConfigDataBase::GetFighterLevelByAllExp(int allExp) const {
    int reachedLevels = 0;
    int64_t totalExp = 0;
    for (const auto& [level, row] : configMap) {
        if (totalExp >= allExp) break;
        totalExp += row.exp_toNextLv;
        ++reachedLevels;
    }
    return reachedLevels;
}

void FighterStarConfig::Read(const Row& row) {
    star = row["starlvl"];
    growRate = row["growRate"];
    fighter2SoulStone = row["fighter2SoulStone"];
    soulStone2Fighter = row["soulStone2Fighter"];
    fighter2NextStar = row["fighter2NextStar"];
}
