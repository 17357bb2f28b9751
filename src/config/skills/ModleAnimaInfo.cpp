/*
 * Collects the animation clips of each model from the rows and hands them out by model id. The
 * table is declared with FirstUse, so the lookup itself asks for the load.
 */
#include "config/skills/ModleAnimaInfo.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

ModleAnimaInfoDataBase ConfigManager::animaInfoConfig("Configs/animaInfo.json", BaseConfigData::LoadTime::FirstUse);

FighterAnimaInfo ModleAnimaInfoDataBase::GetInfoById(int id) {
    // Must come before the search, which would otherwise run on a table that is still empty.
    LoadDataFromStreamAssets();
    const FighterAnimaInfo* info = m_infosByModel.Find(id);
    // Returns a copy, which stays valid when the table is cleared. An unknown id gives id 0 and no
    // clips.
    return info ? *info : FighterAnimaInfo();
}

void ModleAnimaInfoDataBase::AddNewConfig(const Row& row) {
    const int id = row["id"];
    FighterAnimaInfo& info = m_infosByModel[id];  // a model may have several rows, whose clips are all added
    info.id = id;
    // The key is the prefix of the cell names: "idle" reads idle_start and idle_end.
    const auto addClip = [&](const char* name, const std::string& key, bool isLoop) {
        info.animaInfoList.push_back({name, row[key + "_start"], row[key + "_end"], isLoop});
    };
    const auto addOptionalClip = [&](const char* name, const std::string& key, bool isLoop) {
        // The start cell alone decides whether the clip exists.
        if (row.HasCell(key + "_start")) addClip(name, key, isLoop);
    };
    addClip("Idle", "idle", true);
    addClip("Dead", "dead", false);
    addClip("Attack", "attack", false);
    addClip("Run", "run", true);
    // SpecialSkill and NormalSkill1 take their loop flag from the row; the other clips have it
    // fixed here.
    addOptionalClip("SpecialSkill", "special", row["special_loop"]);
    addClip("UnderAttack", "underAttack", false);
    addClip("Stun", "stun", true);
    addOptionalClip("NormalSkill1", "normalSkill", row["normalSkill_loop"]);
    addOptionalClip("Win", "win", true);
    addOptionalClip("Display", "display", true);
    addOptionalClip("NormalSkill2", "normalSkill2", false);
    addOptionalClip("FlyDead", "dead2", false);
    addOptionalClip("NpcIdle", "npcIdle", true);
}
