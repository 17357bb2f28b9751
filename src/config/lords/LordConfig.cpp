/*
 * Loads lords and their experience table, finds beasts unlocked by a level-up, and builds battle
 * records for lords. The attribute scaling is shared with heroes, while mana and beast fields are
 * added here.
 */
#include "config/lords/LordConfig.h"

#include "battle/FighterBattleAttribute.h"
#include "config/ConfigManager.h"
#include "config/Row.h"
#include "config/fighters/Attributes.h"

LordConfigDataBase ConfigManager::lordData("Configs/lordConfig.json");
LordExpDataBase ConfigManager::lordExpData("Configs/lordExpConfig.json");

void LordConfig::Read(const Row& row) {
    // Skips FighterConfig::Read, so the view fields come from the lord's own row and the view
    // table isn't consulted.
    FighterTraits::Read(row);
    typeId = row["typeId"];
    desc = row["desc"];
    initStar = row["initStar"];
    rare = row["rare"];
    transformDuration = row["transformDuration"];
    transformCd = row["transformCd"];
    initAttrValueMap = Attributes::ReadBaseValues(row);
    // The mana entries must follow ReadBaseValues, whose result replaces the whole map.
    initAttrValueMap[FighterAttrEnum::Init_mana] = static_cast<float>(row["init_Mana"].Int());
    initAttrValueMap[FighterAttrEnum::Mana_changeStageRecovery] =
        static_cast<float>(row["mana_recover_changeStage"].Int());
    growAttrValueMap = Attributes::ReadGrowthPerLevel(row);
    for (int stage = 1; stage <= LordMaxStage; ++stage) {
        const std::string name = "stage" + std::to_string(stage);
        stageSkillMap.Add(stage, {row[name + "ActiveSkillList"], row[name + "PassiveSkillList"]});
    }
    // Shorter lists are skipped, and numbers after the second are ignored.
    for (const std::vector<int>& pair : row["initBeastActiveList"].Lists())
        if (pair.size() >= 2) beastList.emplace_back(pair[0], pair[1]);
}

// The highest unlock level above oldLv and up to newLv wins, whatever the order of the list. With
// beasts at levels 5, 10 and 20, going from 4 to 12 yields the one at 10. If two share a level,
// the first listed wins; without a match the id is 0.
bool LordConfig::AnyNewBeast(int oldLv, int newLv, int& newBeastId) const {
    newBeastId = 0;
    int highestUnlockLevel = oldLv;
    for (const auto& [level, beast] : beastList) {
        if (level <= highestUnlockLevel || level > newLv) continue;
        highestUnlockLevel = level;
        newBeastId = beast;
    }
    return highestUnlockLevel > oldLv;
}

// Returns null for an unknown lord. Mana comes from the arguments, not from the config's attribute
// map, and the beast gets the lord's level.
std::shared_ptr<LordBattleAttribute> LordConfigDataBase::GetLocalLordAttr(int typeId, int lv, int beastId, int initMana,
                                                                          int manaIncreas) const {
    const LordConfig* config = GetConfigByID(typeId);
    if (!config) return nullptr;
    auto record = std::make_shared<LordBattleAttribute>();
    FighterDataBase::SetAttributesFromConfig(*record, *config, lv);
    record->curStage = 1;
    record->curBeastTypeId = record->curHorseId = beastId;
    record->curBeastLevel = lv;
    record->init_Mana = initMana;
    record->mana_Increase = static_cast<float>(manaIncreas);
    record->mana_recover_changeStage = 1;
    record->mana_kill_recovery = 1;
    return record;
}
