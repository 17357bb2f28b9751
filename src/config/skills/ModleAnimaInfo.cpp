#include "config/skills/ModleAnimaInfo.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

ModleAnimaInfoDataBase ConfigManager::animaInfoConfig("Configs/animaInfo.json", BaseConfigData::LoadedAt::FirstUse);

FighterAnimaInfo ModleAnimaInfoDataBase::GetInfoById(int id) {
    LoadDataFromStreamAssets();
    const FighterAnimaInfo* info = m_infos.Find(id);
    return info ? *info : FighterAnimaInfo();
}

void ModleAnimaInfoDataBase::AddNewConfig(const Row& row) {
    const int id = row["id"];
    FighterAnimaInfo& info = m_infos[id];  // a model may have several rows, whose clips are all added
    info.id = id;
    const auto add = [&](const char* name, const std::string& key, bool isLoop) {
        info.animaInfoList.push_back({name, row[key + "_start"], row[key + "_end"], isLoop});
    };
    const auto addIfGiven = [&](const char* name, const std::string& key, bool isLoop) {
        if (row.Has(key + "_start")) add(name, key, isLoop);
    };
    add("Idle", "idle", true);
    add("Dead", "dead", false);
    add("Attack", "attack", false);
    add("Run", "run", true);
    addIfGiven("SpecialSkill", "special", row["special_loop"]);
    add("UnderAttack", "underAttack", false);
    add("Stun", "stun", true);
    addIfGiven("NormalSkill1", "normalSkill", row["normalSkill_loop"]);
    addIfGiven("Win", "win", true);
    addIfGiven("Display", "display", true);
    addIfGiven("NormalSkill2", "normalSkill2", false);
    addIfGiven("FlyDead", "dead2", false);
    addIfGiven("NpcIdle", "npcIdle", true);
}
