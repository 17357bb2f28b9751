/*
 * Loads tables of a few rows and sets up a new player, so that tests of the player's state can use
 * numbers that are easy to check by hand. The constructor runs before each test: it replaces the
 * user's data, empties the event queue, loads the tables and initialises the user last. Tests
 * depend on these numbers and also on rows that are absent, such as the one for lord level 3.
 */
#include "player/PlayerFixture.h"

#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/FighterGrowth.h"
#include "config/items/CompoundFomularConfig.h"
#include "config/items/FighterEquipConfig.h"
#include "config/items/SuitConfig.h"
#include "config/lords/BeastConfig.h"
#include "config/lords/LordConfig.h"
#include "config/parameters/GameConfig.h"

// Heroes 1 and 2 can be owned, 3 can't. Equipment 501 needs level 5 and is made of 2 x 601 and 1 x 602; 601 is made of
// 3 x 603.
PlayerFixture::PlayerFixture() {
    UserInfo::Make();
    EventManager::Update(0);  // delivers events that earlier tests have left in the queue
    // The suits of hero 1 differ by stage, and their health bonuses of 7 and 70 can't be confused
    // in a sum.
    ConfigManager::fighterConfig.LoadText(R"([
        {"typeId": 1, "soulStoneID": 901, "soul2Fighter": 10, "init_Hp": 2200, "grow_Hp": 2.5, "stage1_Suit": 71,
         "stage2_Suit": 72, "jiBanList": "1,2"},
        {"typeId": 2, "soulStoneID": 902, "soul2Fighter": 20, "jiBanList": "2"},
        {"typeId": 3, "soulStoneID": -1}])");
    ConfigManager::starData.LoadText(R"([{"starlvl": 1, "growRate": 1, "fighter2NextStar": 5},
                                         {"starlvl": 2, "growRate": 2, "fighter2NextStar": 9}])");
    ConfigManager::fighterExpData.LoadText(R"([{"level": 1, "exp_toNextLv": 10}])");
    ConfigManager::suitData.LoadText(R"([{"typeId": 71, "hp": 7}, {"typeId": 72, "hp": 70}])");
    ConfigManager::itemData.LoadText(R"([{"typeID": 300}, {"typeID": 602}, {"typeID": 603}, {"typeID": 901},
                                         {"typeID": 601, "compoundFomularID": 601}])");
    ConfigManager::fighterEquipData.LoadText(
        R"([{"typeId": 501, "requireLevel": 5, "hp": 44, "compoundFomularID": 501, "relatedItem": "601,602,603"}])");
    // The recipes are nested: starting from 603 alone, one piece of 501 takes 2 * 3 = 6 of 603 and
    // one 602.
    ConfigManager::compoundFomularData.LoadText(R"([
        {"typeID": 501, "needTypeCount": 2, "mat1ID": 601, "mat1Count": 2, "mat2ID": 602, "mat2Count": 1},
        {"typeID": 601, "needTypeCount": 1, "mat1ID": 603, "mat1Count": 3}])");
    // The beast list holds pairs of lord level and beast type: level 1 unlocks 11, level 10
    // unlocks 21 and level 11 unlocks 31.
    ConfigManager::lordData.LoadText(R"([{"typeId": 1, "init_Hp": 220, "init_power_physical": 10,
        "init_armor_physical": 5, "grow_Hp": 2.5, "initBeastActiveList": "1,11;10,21;11,31"}])");
    ConfigManager::lordExpData.LoadText(R"([{"level": 1, "exp_toNextLv": 10}, {"level": 2, "exp_toNextLv": 20}])");
    // Only beast 11 can evolve.
    ConfigManager::beastConfig.LoadText(R"([
        {"typeId": 11, "type": 1, "stage": 1, "nextStageTypeId": 12, "upStageFormular": "1000,50;603,2",
         "activeSkill": 5, "lockActiveSkillList": "6,2"},
        {"typeId": 12, "type": 1, "stage": 2}, {"typeId": 21, "type": 2, "stage": 1},
        {"typeId": 31, "type": 3, "stage": 3}])");
    ConfigManager::gameConfig.LoadText(R"([{"typeID": 32, "datanum": "100"}])");
    // Comes after the tables, so that whatever it looks up is this test data.
    UserInfo::Init();
}
