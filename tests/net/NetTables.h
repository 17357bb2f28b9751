/*
 * Constructing a NetTables loads small JSON texts into the shared tables of ConfigManager and then
 * sets up the player in UserInfo. The object has no members of its own, so a test just has to hold
 * one, or inherit a fixture that does, before it reads replies that look up heroes, items or
 * activities.
 */
#pragma once
#include "config/ConfigManager.h"
#include "config/activities/ActivityConfig.h"
#include "config/fighters/FighterConfig.h"
#include "config/items/ItemConfig.h"
#include "config/lords/LordConfig.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"

// Minimal tables for the replies in these tests: hero types 111 and 112 (the player owns a 111 with the id 21), lord 1,
// a few items, and an activity 5 of each kind.
struct NetTables {
    NetTables() {
        ConfigManager::fighterConfig.LoadText(R"([
            {"typeId": 111, "name": "典韦", "specialSkillID": 163, "attackRange": 3, "inFrontLineParam": 70},
            {"typeId": 112, "name": "许褚", "specialSkillID": 164, "attackRange": 9, "inFrontLineParam": 60}])");
        ConfigManager::lordData.LoadText(R"([{"typeId": 1, "name": "主公", "attackRange": 5}])");
        ConfigManager::itemData.LoadText(
            R"([{"typeID": 314, "type": 6}, {"typeID": 317, "type": 7}, {"typeID": 331, "icon": "ore"}])");
        // Three activity tables share this text with the tasks 71, 72 and 73; the reset table
        // names its task in DailyTaskId instead.
        const char* targets = R"([{"Id": 5, "TaskQueue": "71,72,73", "DailyTargetList": "71,72,73",
                                   "BackTargetList": "71,72,73"}])";
        ConfigManager::ActivityFoundation.LoadText(targets);
        ConfigManager::ActivityChainTarget.LoadText(targets);
        ConfigManager::ActivityDailyContinueTarget.LoadText(targets);
        ConfigManager::ActivityDailyResetTarget.LoadText(R"([{"Id": 5, "DailyTaskId": 71}])");

        UserInfo::Make();
        UserInfo::InitFighterInfo();
        // The entry for type 111 is dereferenced at once, so InitFighterInfo has to run first.
        UserInfo::GetFighterDetail(111)->SetInfo(21, 1, 1, 1, 0, {}, {});
        UserInfo::AddEnableFighter(UserInfo::GetFighterDetail(111));
    }
};
