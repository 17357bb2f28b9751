/*
 * Loads the chapters, each with its ordered battle ids, and works out the stars for a chapter's
 * reward by looking those ids up in the battle table.
 */
#include "config/battle/ChapterConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"
#include "config/battle/BattleConfig.h"

ChapterDataBase ConfigManager::chapterInfoConfig("Configs/chapterConfig.json");

void ChapterConfig::Read(const Row& row) {
    id = row["chapterID"];
    mapName = row["mapName"];
    commonBattleSequence = row["commonBattleSequence"];
    eliteBattleSequence = row["eliteBattleSequence"];
    AnyChapterReward = row["anyChapterReward"];
    ChapterAwardDesc = row["rewardDesc"];
}

// Depends on battleConfig being filled first: an id without a row there adds nothing. With five
// ids, one unknown and one not repeatable, the result is 3 * 3 = 9.
int ChapterConfig::RewardNeedStar() const {
    int stars = 0;
    for (const int battleId : commonBattleSequence) {
        const BattleConfig* battle = ConfigManager::battleConfig.GetConfigByID(battleId);
        if (battle && battle->canRepeat) stars += PerBattleMaxStar;
    }
    return stars;
}
