/*
 * Holds the choice of heroes, skills and beast for a battle and converts it to and from the
 * server's record. The Up methods share one helper that enforces the size limits and keeps out
 * duplicates, while UpdateFromNet fills the hero list directly. Heroes are looked up among the
 * player's owned ones, and the beast in the lord's beastMap, so both must be loaded before
 * UpdateFromNet is called.
 */
#include "player/ZhenRongInfo.h"

#include <algorithm>
#include <utility>

#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/lords/BeastConfig.h"
#include "net/records/NetZhenRongInfo.h"
#include "player/BeastInfo.h"
#include "player/FighterInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "skills/SkillInfo.h"

template <class T>
static void AddToLineup(std::vector<std::shared_ptr<T>>& list, std::shared_ptr<T> entry, size_t maxCount) {
    // Compares pointers, not ids: two objects for the same hero would count as different entries.
    // A rejected entry is dropped silently, such as a fifth hero when the limit is 4.
    if (entry && list.size() < maxCount && std::ranges::count(list, entry) == 0) list.push_back(std::move(entry));
}

void ZhenRongInfo::UpFighter(std::shared_ptr<FighterInfo> fighter) {
    AddToLineup(shangzhenFighterList, std::move(fighter), MaxInZhenFighter);
}

void ZhenRongInfo::DownFighter(const std::shared_ptr<FighterInfo>& fighter) {
    // Does nothing if the hero isn't in the lineup. Otherwise those behind it move up, which
    // changes the order sent to the server.
    std::erase(shangzhenFighterList, fighter);
}

void ZhenRongInfo::UpActiveSkill(std::shared_ptr<SkillInfo> skill) {
    AddToLineup(shangzhenActiveSkillList, std::move(skill), MaxInZhenActiveSkill);
}

void ZhenRongInfo::DownActiveSkill(const std::shared_ptr<SkillInfo>& skill) {
    std::erase(shangzhenActiveSkillList, skill);
}

void ZhenRongInfo::UpPassiveSkill(std::shared_ptr<SkillInfo> skill) {
    AddToLineup(shangzhenPassiveSkillList, std::move(skill), MaxInZhenPassiveSkill);
}

void ZhenRongInfo::DownPassiveSkill(const std::shared_ptr<SkillInfo>& skill) {
    std::erase(shangzhenPassiveSkillList, skill);
}

bool ZhenRongInfo::IsFighterTypeInZhen(int fighterTypeId) const {
    return std::ranges::any_of(shangzhenFighterList,
                               [&](const auto& fighter) { return fighter->configInfo->typeId == fighterTypeId; });
}

int64_t ZhenRongInfo::curPower() const {
    int64_t power = 0;
    for (const auto& fighter : shangzhenFighterList) power += fighter->curPower();
    // Find yields a pointer to the map's entry, or null if the chosen beast isn't owned; it then
    // adds nothing. Heroes with 1000 and 1500 and a beast with 300 give 2800.
    const auto* beast = UserInfo::lordInfo->beastMap.Find(CurChooseBeastTypeId);
    return beast ? power + (*beast)->power : power;
}

void ZhenRongInfo::UpdateFromNet(const NetZhenRongInfo& netInfo) {
    // The skill lists are only cleared; the record's skill ids aren't read here.
    shangzhenFighterList.clear();
    shangzhenActiveSkillList.clear();
    shangzhenPassiveSkillList.clear();
    const auto& ids = netInfo.shangzhengFigherIdList;
    // The limit applies to the ids read, not to the heroes found. Of five ids whose second isn't
    // owned, the first four are read and three heroes join.
    for (size_t i = 0; i < ids.size() && i < MaxInZhenFighter; ++i) {
        if (auto fighter = UserInfo::GetEnableFighter(ids[i])) shangzhenFighterList.push_back(std::move(fighter));
    }
    UpdateBeast(netInfo.inBattleBeastTypeId);
}

// Chooses the lineup's beast. If the type id belongs to an earlier stage, chooses the same beast's current stage, or
// the last beast if the player doesn't have it.
void ZhenRongInfo::UpdateBeast(int typeId) {
    const auto& beasts = UserInfo::lordInfo->beastMap;
    if (beasts.Contains(typeId)) {
        CurChooseBeastTypeId = typeId;
        return;
    }
    const BeastConfig* config = ConfigManager::beastConfig.GetConfigByID(typeId);
    if (!config) return;
    for (const auto& [beastTypeId, beast] : beasts) {
        // Assigned before the comparison, so that the last beast remains if none matches. With
        // beasts 11 of type 1 and 21 of type 2, an old id of type 2 selects 21, and so does one of
        // type 3. Without any beasts, the previous choice stays.
        CurChooseBeastTypeId = beastTypeId;
        if (beast->config && beast->config->type == config->type) return;
    }
}

int ZhenRongInfo::GetSkillIdFromList(int index, const SkillList& list) {
    // std::ssize is signed, which keeps the comparison with an int index free of conversion. The
    // index must not be negative.
    return index < std::ssize(list) ? list[index]->typeId : 0;
}

NetZhenRongInfo ZhenRongInfo::TranslateToNetInfo() const {
    NetZhenRongInfo netInfo;
    for (const auto& fighter : shangzhenFighterList) netInfo.shangzhengFigherIdList.push_back(fighter->id);
    // The record has two fields for each kind of skill, matching the limits of 2; a higher limit
    // would need more fields here. If skill 7 is removed from 7 and 9, then 9 is sent as the first
    // and 0 as the second.
    netInfo.activeSkill1 = GetSkillIdFromList(0, shangzhenActiveSkillList);
    netInfo.activeSkill2 = GetSkillIdFromList(1, shangzhenActiveSkillList);
    netInfo.passiveSkill1 = GetSkillIdFromList(0, shangzhenPassiveSkillList);
    netInfo.passiveSkill2 = GetSkillIdFromList(1, shangzhenPassiveSkillList);
    netInfo.inBattleBeastTypeId = CurChooseBeastTypeId;
    return netInfo;
}
