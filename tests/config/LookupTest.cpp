/*
 * Loads small JSON tables into ConfigManager and checks what the lookups return for known ids,
 * missing rows, rank ranges and malformed cells. A typical test calls LoadText first and then
 * reads the parsed row through a pointer, which is null when nothing matches. Many cells hold
 * lists in text form, and the expected values show which broken entries are dropped, replaced by 0
 * or make the whole list empty. The tables, the log and UserInfo::lordInfo are static state, so
 * what one test loads can still be there in the next.
 */
#include <gtest/gtest.h>

#include <limits>

#include "config/ConfigManager.h"
#include "config/activities/ActivityConfig.h"
#include "config/battle/BattleConfig.h"
#include "config/battle/ChapterConfig.h"
#include "config/battle/SpecialBattleConfig.h"
#include "config/city/TaskConfig.h"
#include "config/economy/ChestConfig.h"
#include "config/economy/DiceConfig.h"
#include "config/economy/SighInConfig.h"
#include "config/economy/VipConfig.h"
#include "config/fighters/ZhenFaConfig.h"
#include "config/items/CompoundFomularConfig.h"
#include "config/items/FighterEquipConfig.h"
#include "config/lords/BeastConfig.h"
#include "config/lords/LordConfig.h"
#include "config/lords/LordEquipConfig.h"
#include "config/modes/ArenaAwardConfig.h"
#include "config/modes/QunXiongConfig.h"
#include "config/social/GangConfig.h"
#include "config/texts/DiasbleWord.h"
#include "config/texts/NickName.h"
#include "platform/base/Log.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

TEST(LookupTest, ForbiddenWordsAreFoundAnywhereInAText) {
    auto& words = ConfigManager::DiasbleWord;
    // The empty word and the row without a word must be skipped, because an empty string is found
    // in any text. The repeated word does no harm.
    words.LoadText(R"([{"word": "ab"}, {"word": "坏蛋"}, {"word": ""}, {}, {"word": "ab"}])");
    for (const char* text : {"ab", "xab", "abx", "xaby", "你这坏蛋啊"})
        EXPECT_TRUE(words.ContainsDiableWord(text)) << text;
    // The search is exact: it respects upper and lower case and doesn't skip spaces, and part of a
    // forbidden word isn't enough.
    for (const char* text : {"", "a b", "AB", "坏", "好蛋"}) EXPECT_FALSE(words.ContainsDiableWord(text)) << text;
}

// Colour tags in names and chat messages can't hide a forbidden word.
TEST(LookupTest, ColorTagsDoNotHideForbiddenWords) {
    auto& words = ConfigManager::DiasbleWord;
    words.LoadText(R"([{"word": "官方"}])");
    // A colour tag is refused by itself, even around harmless words. Tags are [-] or six or eight
    // hex digits in brackets. The last text has no tag and is refused for its word.
    for (const char* text : {"官方", "[FF0000]官[-]方客[-]服", "[FFFFFF00]", "来[-]", "[888888]你好", "官方[活动]"})
        EXPECT_FALSE(words.Allows(text)) << text;
    // Brackets are fine as long as they don't form a complete tag: [FF] has too few digits, "[-"
    // isn't closed, and 888888 has no brackets.
    for (const char* text : {"关羽", "888888", "[虎牢关]求组队", "[FF]", "a [b", "[-", "10:30 见 :]"})
        EXPECT_TRUE(words.Allows(text)) << text;
}

TEST(LookupTest, RandomNamePartsAreReadFromTheNameTable) {
    auto& names = ConfigManager::nickNameConfig;
    names.LoadText(R"([{"firstName": "赵"}, {"firstName": "钱", "oneSecondNameMan": "云", "twoSecondNameMan": "子龙",
                       "oneSecondNameWoman": "婉", "twoSecondNameWoman": ""}])");
    EXPECT_EQ(names.fistNameList, (std::vector<std::string>{"赵", "钱"}));
    // Within a row, the name from twoSecondNameMan comes before the one from oneSecondNameMan.
    // Missing and empty cells add no entry, which is why the first row gives just a first name.
    EXPECT_EQ(names.SecondNameManList, (std::vector<std::string>{"子龙", "云"}));
    EXPECT_EQ(names.SecondNameWomanList, std::vector<std::string>{"婉"});
}

TEST(LookupTest, ItemLookupAlsoFindsEquipment) {
    // Id 502 is in both tables to show that the item table is asked first. The equipment table is
    // used for ids that the item table lacks, such as 501.
    ConfigManager::itemData.LoadText(R"([{"typeID": 300, "icon": "stone"}, {"typeID": 502, "type": 2}])");
    ConfigManager::fighterEquipData.LoadText(R"([{"typeId": 501, "hp": 30, "dodge": 1.5}, {"typeId": 502}])");
    EXPECT_EQ(ConfigManager::itemData.GetConfigByID(300)->icon, "stone");
    EXPECT_EQ(ConfigManager::itemData.GetConfigByID(502)->type, ItemType::CompoundMat);
    EXPECT_FALSE(ConfigManager::itemData.GetConfigByID(503));
    const ItemConfig* equip = ConfigManager::itemData.GetConfigByID(501);
    EXPECT_EQ(equip->type, ItemType::Equip);
    // Equipment has no icon column here, so its id as text serves as the icon name.
    EXPECT_EQ(equip->icon, "501");
    const FighterAttrMap& attributes = ConfigManager::fighterEquipData.GetConfigByID(501)->attrValueMap;
    // The map has an entry for each of the 15 equipment attributes, even if the row has no cell
    // for them.
    EXPECT_EQ(attributes.size(), 15u);
    EXPECT_EQ(attributes.Get(FighterAttrEnum::Hp), 30);
    EXPECT_EQ(attributes.Get(FighterAttrEnum::Dodge), 0);  // the table's value isn't an integer, so it is ignored

    EXPECT_FALSE(ConfigManager::lordEquipData.GetConfigByID(77));
    // A failed lookup in this table returns null and also leaves a message in the log.
    EXPECT_TRUE(Log::Contains("no such lord equip config id:77"));
    // 1004 is the last currency id; 999 and 1005 lie just outside the range.
    EXPECT_FALSE(ItemConfig::IsCurrencyType(999));
    EXPECT_TRUE(ItemConfig::IsCurrencyType(1004));
    EXPECT_FALSE(ItemConfig::IsCurrencyType(1005));
}

TEST(LookupTest, InvalidMaterialCountsInForgingFormulasAreClamped) {
    const auto& formulas = ConfigManager::compoundFomularData;
    ConfigManager::compoundFomularData.LoadText(R"([
        {"typeID": 1, "needTypeCount": 2, "mat1Type": 1, "mat1ID": 501, "mat1Count": 1, "mat2Type": 2, "mat2ID": 311},
        {"typeID": 2, "needTypeCount": -4}, {"typeID": 3, "needTypeCount": 2000000000, "mat1ID": 5}])");
    // needTypeCount decides how many materials are read. The second one has no mat2Count, so it
    // stays in the list with a count of 0.
    ASSERT_EQ(formulas.GetConfigByID(1)->matInfoList.size(), 2u);
    EXPECT_EQ(formulas.GetConfigByID(1)->matInfoList[1].matType, CompoundMatType::Other);
    EXPECT_EQ(formulas.GetConfigByID(1)->matInfoList[1].matCount, 0);
    // A negative count gives an empty list, and a huge one is cut down, so a bad cell can't make
    // the loader build a list of two billion entries. The test leaves the exact limit open.
    EXPECT_TRUE(formulas.GetConfigByID(2)->matInfoList.empty());
    EXPECT_LT(formulas.GetConfigByID(3)->matInfoList.size(), 10u);
}

TEST(LookupTest, FormationBonusesAreListedInAttributeOrder) {
    ConfigManager::ZhenFaConfig.LoadText(R"([{"lv": 1, "suck_blood": 3, "dodge": 5, "hp": 100, "isLast": 2}])");
    const ZhenFaConfig* level = ConfigManager::ZhenFaConfig.GetConfigByID(1);
    using enum FighterAttrEnum;
    // The row names the attributes in another order. Unlike the equipment map, this one has no
    // entries for attributes without a cell.
    EXPECT_EQ(level->AttrMap, (FighterAttrMap{{Hp, 100.0f}, {Dodge, 5.0f}, {Suck_blood, 3.0f}}));
    // The value 2 isn't taken as true for this flag.
    EXPECT_FALSE(level->LastLv);
}

TEST(LookupTest, LordUnlocksBeastsAtTheLevelsInHisTable) {
    ConfigManager::lordData.LoadText(
        R"([{"typeId": 1, "stage2ActiveSkillList": "5,6", "initBeastActiveList": "1,10;5;20,30;20,40"}])");
    const LordConfig* lord = ConfigManager::lordData.GetConfigByID(1);
    int beast = 7;
    // The old level is excluded and the new one is compared with the pairs of level and beast.
    // From 1 to 25, the pair 1,10 is already past, the entry 5 has no beast, and 20,30 matches.
    // The second pair for level 20 loses to the first.
    EXPECT_TRUE(lord->AnyNewBeast(1, 25, beast));
    EXPECT_EQ(beast, 30);
    // Level 20 was already reached, so nothing is new, and the output argument is reset to 0
    // instead of keeping 30.
    EXPECT_FALSE(lord->AnyNewBeast(20, 25, beast));
    EXPECT_EQ(beast, 0);
    // There is an entry for each of six stages, though just stage 2 has skills in this row.
    EXPECT_EQ(lord->stageSkillMap.size(), 6u);
    EXPECT_EQ(lord->stageSkillMap.Find(2)->activeSkillId_List, (std::vector{5, 6}));

    ConfigManager::beastConfig.LoadText(R"([{"typeId": 1, "upStageFormular": "301,5;302"}])");
    // The entry 302 has no count and is dropped.
    EXPECT_EQ(ConfigManager::beastConfig.GetConfigByID(1)->upStageNeedMap.size(), 1u);
}

TEST(LookupTest, BattleTableParsesSweepCostsAndDroppedItems) {
    ConfigManager::battleConfig.LoadText(
        R"([{"typeID": 1, "canRepeat": 1, "canSaoDang": 1, "saoDangItemCost": "310,2", "dropItem": "501,3;x;502"},
            {"typeID": 2, "canRepeat": 1, "canSaoDang": 2, "saoDangItemCost": "310"}, {"typeID": 3}])");
    const auto battle = [](int id) { return ConfigManager::battleConfig.GetConfigByID(id); };
    EXPECT_TRUE(battle(1)->CanSaoDang);
    EXPECT_EQ(battle(1)->SaoDangCostItem->typeID, 310);
    EXPECT_EQ(battle(1)->SaoDangCostItem->num, 2);
    // Just the id before the comma is kept. The unreadable entry x becomes 0 and keeps its place,
    // so the list has as many entries as the cell.
    EXPECT_EQ(battle(1)->dropItemList, (std::vector{501, 0, 502}));
    EXPECT_FALSE(battle(2)->CanSaoDang);
    // A cost without a count still creates an item, but with id 0. The pointer is null when the
    // cell is missing, as in row 3, so callers have to tell the two cases apart.
    EXPECT_EQ(battle(2)->SaoDangCostItem->typeID, 0);
    EXPECT_FALSE(battle(3)->SaoDangCostItem);

    ConfigManager::chapterInfoConfig.LoadText(R"([{"chapterID": 1, "commonBattleSequence": "1,2,3,99"}])");
    // Battle 99 has no row in the battle table, and the chapter can still compute its total.
    EXPECT_EQ(ConfigManager::chapterInfoConfig.GetConfigByID(1)->RewardNeedStar(), 6);

    ConfigManager::stageConfig.LoadText(R"([{"stageID": 1, "dialogueSequence": "3,4"}, {"stageID": 2}])");
    EXPECT_EQ(ConfigManager::stageConfig.GetDialogueSeqByID(1), (std::vector{3, 4}));
    EXPECT_TRUE(ConfigManager::stageConfig.GetDialogueSeqByID(2).empty());

    ConfigManager::weaponBattleConfig.LoadText("{}");
    ConfigManager::bossBattleConfig.LoadText(R"([{"typeId": 1, "battleConfigId1": 7}])");
    // The map has an entry for each of five difficulties, although the row sets just the first.
    EXPECT_EQ(ConfigManager::bossBattleConfig.GetConfigByID(1)->difficultyIdMap.size(), 5u);
    EXPECT_FALSE(ConfigManager::weaponBattleConfig.GetConfigByID(1));  // not found: row 1 is a boss battle

    ConfigManager::battleGlobalConfig.LoadText("{}");
    EXPECT_FALSE(ConfigManager::battleGlobalConfig.GetConfigByType(BattleType::GuardBattle));
    // The message gives the battle type by its name, not by its number.
    EXPECT_TRUE(Log::Contains("no such BattleGlobalConfig config type:GuardBattle"));
}

TEST(LookupTest, RankRewardsAreFoundByRankRange) {
    // A low of 0 means that the range has no lower end. Rank 10 is in both 2 to 10 and the open
    // range from 5, and the first matching row wins, so the order of the rows matters. Rank 0 is
    // in no range.
    ConfigManager::arenaAwardConfig.LoadText(
        R"([{"high": 1, "low": 1, "rewardItem": "1001,50;1000"}, {"high": 2, "low": 10}, {"high": 5, "low": 0}])");
    struct Case {
        int rank, high;
    };
    const Case cases[] = {{0, 0}, {1, 1}, {2, 2}, {10, 2}, {5000, 5}};
    for (const Case& each : cases) {
        const ArenaAwardConfig* band = ConfigManager::arenaAwardConfig.GetConfigByRank(each.rank);
        EXPECT_EQ(band ? band->highRank : 0, each.high) << each.rank;
    }
    const auto& awards = ConfigManager::arenaAwardConfig.GetConfigByRank(1)->awardList;
    // The entry 1000 has no count and is dropped.
    ASSERT_EQ(awards.size(), 1u);
    EXPECT_EQ(awards[0].typeIconName, "1001");

    // In the league, the last rank range that contains the rank counts. An upper end of 0 means that there is no limit.
    auto& league = ConfigManager::QunXiongRankReward;
    league.LoadText(R"([{"high": 10, "low": 1, "title": "a"}, {"high": 0, "low": 5, "title": "b"}])");
    EXPECT_EQ(league.GetConfigByRank(3)->title, "a");
    EXPECT_EQ(league.GetConfigByRank(7)->title, "b");
    // The 0 in the table is replaced by the largest int on loading, so a plain range comparison
    // works for the open range too.
    EXPECT_EQ(league.GetConfigByRank(7)->high, std::numeric_limits<int>::max());
    EXPECT_FALSE(league.GetConfigByRank(0));
}

TEST(LookupTest, ActivityTaskListSkipsInvalidIds) {
    ConfigManager::ActivityChainTarget.LoadText(R"([{"Id": 1, "TaskQueue": "5,x,7"}])");
    // The unreadable entry is left out here, while the dropped items of a battle keep a 0 in its
    // place.
    EXPECT_EQ(ConfigManager::ActivityChainTarget.GetConfigByID(1)->TargetIdList, (std::vector{5, 7}));
}

TEST(LookupTest, MalformedListInATableCellKeepsTheRestOfTheRow) {
    // The list is JSON inside a JSON string, so it is parsed separately from the row. In row 3 the
    // inner text breaks off, which empties the whole list, including its complete first item, but
    // leaves chestKeyId intact. Row 2 has no list at all.
    ConfigManager::chestConfig.LoadText(
        R"([{"chestId": 1, "chestKeyId": 9, "items": "[{\"itemId\": 5, \"count\": \"2\"}, {\"itemId\": 6}]"},
            {"chestId": 2, "chestKeyId": 9}, {"chestId": 3, "chestKeyId": 9, "items": "[{\"itemId\": 5}, {"}])");
    for (int id = 1; id <= 3; ++id) {
        const ChestConfig* chest = ConfigManager::chestConfig.GetConfigByID(id);
        ASSERT_TRUE(chest) << id;
        EXPECT_EQ(chest->itemList.size(), id == 1 ? 2u : 0u) << id;
        EXPECT_EQ(chest->chestKeyId, 9) << id;
    }
    // The count is written as text in the cell and is still read as a number.
    EXPECT_EQ(ConfigManager::chestConfig.GetConfigByID(1)->itemList[0].count, 2);

    ConfigManager::ChestKeyConfig.LoadText(
        R"([{"chestKeyId": 1, "diamondCost": "{\"1\": {\"Cost\": 10}, \"x\": {\"Cost\": 1}, \"2\": {\"Cost\": 20}}"}])");
    const auto& costs = ConfigManager::ChestKeyConfig.GetConfigByID(1)->costDic;
    // The key x isn't a number, so its cost is skipped, and the entry after it is still read.
    EXPECT_EQ(costs.size(), 2u);
    EXPECT_EQ(costs.Find(2)->cost, 20);

    ConfigManager::sighInGiftConfig.LoadText(R"([{"index": 1, "awardList": "300;301,5;301,9"}])");
    // Item 300 has no count and is dropped. Item 301 appears twice, and the first count, 5, is
    // kept.
    EXPECT_EQ(ConfigManager::sighInGiftConfig.GetConfigByID(1)->awardMap.size(), 1u);
    EXPECT_EQ(*ConfigManager::sighInGiftConfig.GetConfigByID(1)->awardMap.Find(301), 5);

    ConfigManager::diceAwardConfig.LoadText(R"([{"sixCount": 0}, {"sixCount": 3, "awards": "[{\"itemId\": 1}]"}])");
    // The row is chosen by the number of sixes, wherever they are: this throw has three. A throw
    // without a six gets null, although the table has a row for 0.
    EXPECT_EQ(ConfigManager::diceAwardConfig.GetConfigByNumArr({6, 2, 6, 6, 1})->sixCount, 3);
    EXPECT_FALSE(ConfigManager::diceAwardConfig.GetConfigByNumArr({1, 2, 3}));

    EXPECT_EQ(VipConfig::GetVipChatColor(-1), Color{});
    // Levels above 10 don't run past the colours: 16 has the same one as 10.
    EXPECT_EQ(VipConfig::GetVipChatColor(16), VipConfig::GetVipChatColor(10));
}

TEST(LookupTest, GangTablesReturnLevelsDonationIconsAndFeastRewards) {
    auto& gangs = ConfigManager::gangConfig;
    gangs.LoadText("{}");
    EXPECT_EQ(gangs.GetMaxLevel(), 0);
    gangs.LoadText(R"([{"level": 1}, {"level": 5}, {"level": 2}])");
    // The next level is the current one plus 1, whether or not it has a row. Just the highest
    // level in the table, 5, returns itself, and it is found although its row isn't the last.
    EXPECT_EQ(gangs.GetNextLevel(3), 4);
    EXPECT_EQ(gangs.GetNextLevel(5), 5);
    EXPECT_EQ(gangs.GetNextLevel(7), 8);

    auto& donations = ConfigManager::gangDonateConfig;
    donations.LoadText(R"([{"level": 1, "consumeType": 1000}, {"level": 2, "consumeType": 1001},
                           {"level": 3, "consumeType": 1002}])");
    struct Donation {
        int level;
        std::string icon, consumeIcon;
    };
    // Levels 0 and 4 have no row and give empty names. Level 3 has an icon of its own but none for
    // its cost, because consumeType 1002 has no icon.
    const Donation expected[] = {{0, "", ""},
                                 {1, "gangMgr_jb", "gangMgr_jb1"},
                                 {2, "gangMgr_zs1", "gangMgr_zs3"},
                                 {3, "gangMgr_zs2", ""},
                                 {4, "", ""}};
    for (const Donation& each : expected) {
        EXPECT_EQ(donations.GetIconByLevel(each.level), each.icon) << each.level;
        EXPECT_EQ(donations.GetConsumeIconByLevel(each.level), each.consumeIcon) << each.level;
    }

    auto& parties = ConfigManager::gangPartyConfig;
    parties.LoadText(R"([{"type": 1, "openGainCount": 100}, {"type": 2, "openGainCount": 100, "joinGainCount": 7}])");
    // The gold rewards depend on the lord's level, so the lord must exist before they are read.
    UserInfo::lordInfo = std::make_shared<LordInfo>();
    UserInfo::lordInfo->level = 30;
    EXPECT_EQ(parties.GetOpenAwardByType(GangPartyType::Power), 100);
    // The gold feast multiplies the table's value by the lord's level: 100 * 30 = 3000 for opening
    // and 7 * 30 = 210 for joining. The other feast pays the plain value.
    EXPECT_EQ(parties.GetOpenAwardByType(GangPartyType::Gold), 3000);
    EXPECT_EQ(parties.GetJoinAwardByType(GangPartyType::Gold), 210);
    EXPECT_EQ(parties.GetOpenAwardByType(GangPartyType(9)), 0);
}

TEST(LookupTest, MalformedTaskRewardsAreIgnored) {
    // A reward needs exactly an id and a count. 301 has three parts and 302 has one, so just 300
    // remains, and the gold of the row is still read.
    ConfigManager::mainTaskConfig.LoadText(R"([{"taskId": 1, "gold": 5, "rewardItem": "300,2;301,1,1;302"}])");
    // Both tables use task id 1, which shows that main and daily tasks are stored apart.
    ConfigManager::dailyTaskConfig.LoadText(R"([{"taskId": 1, "gold": 6}])");
    const TaskConfig* task = ConfigManager::mainTaskConfig.GetConfigByID(1);
    ASSERT_EQ(task->rewardItemList.size(), 1u);
    EXPECT_EQ(task->rewardItemList[0].rewardNum, 2);
    EXPECT_EQ(task->gold_reward, 5);
    EXPECT_EQ(ConfigManager::dailyTaskConfig.GetConfigByID(1)->gold_reward, 6);
}
