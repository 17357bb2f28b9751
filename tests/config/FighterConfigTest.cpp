/*
 * Checks how the hero tables become hero records, battle attributes, bond texts, levels and skill
 * texts. The tables are static members of ConfigManager that parse JSON with LoadText, so the
 * tests share them. The fixture loads the same two heroes before each of its tests, and a test
 * adds further tables, such as stars or bonds, before it reads values that depend on them. The
 * tests without the fixture load their own table or work on a plain record.
 */
#include <gtest/gtest.h>

#include <limits>

#include "battle/FighterBattleAttribute.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/FighterGrowth.h"
#include "config/fighters/JiBanConfig.h"
#include "config/items/SuitConfig.h"
#include "config/parameters/GameConfig.h"
#include "config/skills/SkillConfig.h"
#include "skills/SkillInfo.h"

using enum FighterAttrEnum;

class FighterTables : public testing::Test {
protected:
    FighterTables() {
        ConfigManager::fighterViewConfig.LoadText(R"([{"prefabName": "GuanYu", "iconName": "seen"}])");
        // Skill 501 is both the special skill and normal skill 2 of hero 1, and id 0 marks an
        // empty slot. Set 99 of stage 2 has no row in the set table that a later test loads.
        ConfigManager::fighterConfig.LoadText(R"({
            "1": {"typeId": 1, "name": "关羽", "prefabName": "GuanYu", "iconName": "own", "profession": 1,
                  "init_Hp": 100, "grow_Hp": 2.5, "init_power_physical": 10, "hpRecovery_changeStage": 7,
                  "suck_blood": 3, "specialSkillID": 501, "normalSkill1ID": 0, "normalSkill2ID": 501,
                  "normalSkill3ID": 10000, "jiBanList": "1,2", "stage1_Suit": 71, "stage2_Suit": 99},
            "105": {"typeId": 2, "name": "张飞", "prefabName": "ZhangFei", "iconName": "own", "profession": 7}})");
    }

    const FighterConfig* GuanYu() { return ConfigManager::fighterConfig.GetConfigByID(1); }
};

TEST_F(FighterTables, HeroIconFromTheViewTableReplacesTheHeroTablesIcon) {
    const FighterConfig* zhangFei = ConfigManager::fighterConfig.GetConfigByID(2);
    // The view row is matched by prefabName. ZhangFei has no view row, so he keeps the icon of his
    // own row.
    EXPECT_EQ(GuanYu()->iconName, "seen");
    EXPECT_EQ(GuanYu()->position, FighterPosition::Front);
    EXPECT_EQ(zhangFei->iconName, "own");
    EXPECT_EQ(zhangFei->position, FighterPosition::All);
    // 张飞 is found by his typeId, which is 2, and also by the key of his row in the JSON table, which is 105.
    EXPECT_EQ(ConfigManager::fighterConfig.GetConfigByID(105), zhangFei);
    EXPECT_FALSE(ConfigManager::fighterConfig.GetConfigByID(3));
}

TEST_F(FighterTables, LocallyComputedHeroAttributesGrowWithTheLevel) {
    const auto record = ConfigManager::fighterConfig.GetLocalAttribute(1, 3);
    // Growth counts the full level here: 100 + 2.5 * 3 = 107.5.
    // FighterBattleAttribute::GetLocalAttr counts level - 1 instead.
    EXPECT_EQ(record->maxHp, 108);  // 107.5, rounded to the even number
    EXPECT_EQ(record->curHp, 108);
    EXPECT_EQ(record->suck_blood, 3);
    EXPECT_EQ(record->hpRecovery_changeStage, 7);
    EXPECT_EQ(record->iconName, "seen");
    EXPECT_EQ(record->specialSkillInfo->typeId, 501);
    ASSERT_EQ(record->normalSkillList.size(), 1u);  // the empty slot and the passive skill aren't in the list
    // The slot type follows the column, not the place in the list: normalSkill2ID is the first
    // entry and still has slot 2.
    EXPECT_EQ(record->normalSkillList[0]->slotType, SkillSlotType::NormalSkill_2);
    EXPECT_FALSE(ConfigManager::fighterConfig.GetLocalAttribute(3, 3));
}

TEST_F(FighterTables, MonsterHealthIncludesStarAndEquipmentSetBonuses) {
    ConfigManager::starData.LoadText(R"([{"starlvl": 2, "growRate": 1.5}])");
    ConfigManager::suitData.LoadText(R"([{"typeId": 71, "hp": 50, "power_physical": 4}])");
    const auto hp = [&](int level, int star, int stage) {
        return FighterBattleAttribute::GetLocalAttr(*GuanYu(), level, star, stage, 1)->maxHp;
    };
    // Level 1 has no growth, so the star has nothing to multiply. The set of stage 1 doesn't count
    // yet at stage 1 itself.
    EXPECT_EQ(hp(1, 2, 1), 100);
    EXPECT_EQ(hp(5, 9, 1), 110);  // star 9 has no row, so it adds nothing
    // The star rate multiplies the growth but not the initial value: 100 + 2.5 * 4 * 1.5 = 115.
    EXPECT_EQ(hp(5, 2, 1), 115);
    // A monster of stage 50 has the bonuses of the equipment sets of all earlier stages. Only the set of stage 1 is in
    // the table; it adds 50 HP.
    EXPECT_EQ(hp(1, 2, 50), 150);
    EXPECT_TRUE(FighterBattleAttribute::GetLocalAttr(*GuanYu(), 1, 1, 1, 1)->normalSkillList.empty());
}

TEST_F(FighterTables, BondDescriptionNamesTheRequiredHeroes) {
    ConfigManager::JiBanConfig.LoadText(
        R"([{"TypeId": 1, "Name": "桃园", "RequireFighterList": "1,2,9", "Desc": "攻击提升"},
            {"TypeId": 2, "Name": "神驹", "RequireFighterList": "null", "Desc": "速度提升"}])");
    // A default Color is white. The first colour is for the bond's name and heroes, the second for
    // its effect. Hero 9 has no row, so he is left out of the names, and the text "null" stands
    // for no required heroes.
    const Color white, black{0, 0, 0};
    EXPECT_EQ(GuanYu()->GetAllJiBanDesc(white, black),
              "[FFFFFF]桃园:当关羽,张飞同时参战或在阵法中时,[-][000000]攻击提升。[-]\n\n"
              "[FFFFFF]神驹:[-][000000]速度提升。[-]");
    EXPECT_EQ(FighterConfig().GetAllJiBanDesc(white, black), "[FFFFFF]该武将无羁绊[-]");
    EXPECT_EQ(FighterConfig::GetSingleJiBanDesc(7, white, black), "");
}

TEST(FighterExperience, HeroLevelIsComputedFromTotalExperience) {
    auto& table = ConfigManager::fighterExpData;
    table.LoadText(R"([{"level": 1, "exp_toNextLv": 100}, {"level": 2, "exp_toNextLv": 200}])");
    EXPECT_EQ(table.GetExpToNextLevel(2), 200);
    // A level without a row gets the largest int, a threshold that is practically out of reach.
    EXPECT_EQ(table.GetExpToNextLevel(3), std::numeric_limits<int>::max());
    EXPECT_EQ(table.GetAllExpByFighterLevel(2), 100);
    struct Case {
        int exp, level;
    };
    // A level includes its upper limit: 100 is still level 1, and level 2 starts above that. Zero
    // or less gives level 0, and experience beyond the table's total of 300 stays at the last
    // level.
    const Case cases[] = {{-5, 0}, {0, 0}, {50, 1}, {100, 1}, {150, 2}, {300, 2}, {1000, 2}};
    for (const Case& each : cases) EXPECT_EQ(table.GetFighterLevelByAllExp(each.exp), each.level) << each.exp;
}

TEST(FighterRecord, AttributeChangesAreRoundedAndClamped) {
    struct Case {
        FighterAttrEnum type;
        ValueChangeMethod method;
        float value;
        int curHp, maxHp, power;
        float interval;
    };
    using enum ValueChangeMethod;
    // The change is cut toward zero before it is added: -2.9 becomes -2, so 10 turns into 8, not
    // 7. Lowering maxHp pulls curHp down with it, but raising maxHp doesn't heal, and an Hp
    // increase may go past maxHp. The attack interval stops at 0.1, and Suck_blood isn't changed
    // by this method.
    const Case cases[] = {
        {Power_physical, Increase, 2.9f, 800, 1000, 12, 2},
        {Power_physical, Increase, -2.9f, 800, 1000, 8, 2},
        {MaxHp, Set, 500, 500, 500, 10, 2},
        {MaxHp, Increase, 200, 800, 1200, 10, 2},
        {Hp, Increase, 250, 1050, 1000, 10, 2},
        {AttackInterval, Decrease, 5, 800, 1000, 10, 0.1f},
        {Suck_blood, Set, 5, 800, 1000, 10, 2},
    };
    for (const Case& each : cases) {
        // A new record for each case keeps the changes from adding up.
        FighterBattleAttribute record;
        record.curHp = 800;
        record.maxHp = 1000;
        record.power_physical = 10;
        record.curAttackInterval = 2;
        record.ChangeAttrByType(each.type, each.method, each.value);
        EXPECT_EQ(record.curHp, each.curHp);
        EXPECT_EQ(record.maxHp, each.maxHp);
        EXPECT_EQ(record.power_physical, each.power);
        EXPECT_EQ(record.curAttackInterval, each.interval);
        EXPECT_EQ(record.suck_blood, 0);
    }
}

TEST(SkillDescription, SkillDescriptionContainsTheValuesOfItsLevel) {
    struct Case {
        std::string cells, text;
    };
    // The parts after the text fill the placeholders in order. A number picks a formula and a name
    // picks a column. Formula 1 at level 3 gives 100 + 20 * 3 = 160. The missing column C counts
    // as 0, an unknown name such as x gives an empty string, and a formula without cells gives 0.
    // With no parts at all, the placeholder stays in the text.
    const Case cases[] = {
        {R"("computeDesc": "{0}点,1", "formular1Type": 1, "formular1Value_1": "A", "formular1Value_2": "B")", "160点"},
        {R"("computeDesc": "{0}秒,2", "formular2Type": 2, "formular2Value_1": "A", "formular2Value_2": "C")", "100秒"},
        {R"("computeDesc": "{0}/{1}/{2},B,x,3")", "20//0"},
        {R"("computeDesc": "{0}")", "{0}"},
        {R"("computeDesc": "")", ""},
    };
    for (const Case& each : cases) {
        ConfigManager::skillData.LoadText(R"([{"id": 501, "A": 100, "B": 20, )" + each.cells + "}]");
        EXPECT_EQ(SkillInfo(501, SkillSlotType::SpecialSkill, 3).GetComputedDesc(), each.text);
    }
}
