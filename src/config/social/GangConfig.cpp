/*
 * Defines the gang tables, fills their rows and derives values from them: the highest and the next
 * level, sprite names for donations, and the awards of a party. The party awards also depend on
 * the current lord's level, so the same row can give another amount later in the game. A lookup
 * that finds no row ends in 0 or an empty string, so callers of these derived values need no null
 * check.
 */
#include "config/social/GangConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"
#include "config/items/ItemConfig.h"
#include "platform/base/Numbers.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

GangBaseDataBase ConfigManager::gangBaseConfig("Configs/GangBaseConfig.json");
GangDataBase ConfigManager::gangConfig("Configs/GangConfig.json");
GangDonateDataBase ConfigManager::gangDonateConfig("Configs/GangDonateConfig.json");
GangPartyDataBase ConfigManager::gangPartyConfig("Configs/GangPartyConfig.json");

void GangBaseConfig::Read(const Row& row) {
    id = row["id"];
    createGangCost = row["createGangCost"];
    applyGangTopLimit = row["applyGangTopLimit"];
    donate2ExpRatio = row["donate2ExpRatio"];
    createGangUserLevel = row["createGangUserLevel"];
    deputyMgrCount = row["deputyMgrCount"];
    autoTransferDays = row["autoTransferDays"];
}

void GangConfig::Read(const Row& row) {
    level = row["level"];
    exp = row["exp"];
    maxMember = row["maxMember"];
    diceTimes = row["diceTimes"];
    diceChangeTimes = row["diceChangeTimes"];
}

// The level is the key of the table, so comparing the keys is enough and their order doesn't
// matter. An empty table gives 0.
int GangDataBase::GetMaxLevel() const {
    int maxLevel = 0;
    for (const auto& [level, gang] : configMap) maxLevel = std::max(maxLevel, level);
    return maxLevel;
}

// Adds 1 instead of looking for the next key, so the levels in the table must have no gaps. With a
// top level of 10, 9 gives 10, and 10 stays 10.
int GangDataBase::GetNextLevel(int curLevel) const {
    return curLevel == GetMaxLevel() ? curLevel : curLevel + 1;
}

void GangDonateConfig::Read(const Row& row) {
    level = row["level"];
    consumeType = row["consumeType"];
    consumeCount = row["consumeCount"];
    awardList = row["awards"].List<GangDonateAwardItem>("itemId", "count");
}

// The names are fixed here and not read from the table: a new donation level needs its own case,
// or it gets no icon.
std::string GangDonateDataBase::GetIconByLevel(int level) const {
    switch (level) {
        case 1: return "gangMgr_jb";
        case 2: return "gangMgr_zs1";
        case 3: return "gangMgr_zs2";
        default: return "";
    }
}

std::string GangDonateDataBase::GetConsumeIconByLevel(int level) const {
    const GangDonateConfig* config = GetConfigByLevel(level);
    // A missing row counts as type 0, which leads to the empty name.
    switch (config ? config->consumeType : 0) {
        case ItemConfig::Gold: return "gangMgr_jb1";
        case ItemConfig::Diamond: return "gangMgr_zs3";
        default: return "";
    }
}

void GangPartyConfig::Read(const Row& row) {
    // The key of the table. The JSON holds the enum's number, 1 for Power or 2 for Gold;
    // PartyAward gives 0 for other values.
    type = row["type"];
    diamondCost = row["diamondCost"];
    continueTime = row["continueTime"];
    times = row["times"];
    openGainCount = row["openGainCount"];
    returnCount = row["returnCount"];
    joinGainCount = row["joinGainCount"];
}

// Turns a count from the table into the amount that the player gets. Power is taken as it is; gold
// is multiplied by the lord's level, so a count of 500 gives 6000 at level 12.
static int PartyAward(GangPartyType type, int count) {
    switch (type) {
        case GangPartyType::Power: return count;
        // The 1.0 makes this a multiplication of doubles, so the product can't overflow an int
        // before Truncate gets it. Without a lord there is no level, and the award is 0.
        case GangPartyType::Gold: return UserInfo::lordInfo ? Truncate(1.0 * count * UserInfo::lordInfo->level) : 0;
        default: return 0;
    }
}

int GangPartyDataBase::GetOpenAwardByType(GangPartyType type) const {
    const GangPartyConfig* party = GetConfigByType(type);
    return party ? PartyAward(type, party->openGainCount) : 0;
}

int GangPartyDataBase::GetJoinAwardByType(GangPartyType type) const {
    const GangPartyConfig* party = GetConfigByType(type);
    return party ? PartyAward(type, party->joinGainCount) : 0;
}
