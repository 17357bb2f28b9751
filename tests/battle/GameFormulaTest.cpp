/*
 * Checks the battle formulas with fixed attributes and fixed random numbers, so that each result
 * is one exact value. The fixture fills an attacker and a target of level 20, and the tests change
 * single attributes from there. Random results are queued right before the call that uses them, in
 * the order in which the formula draws them.
 */
#include "battle/GameFormula.h"

#include "battle/FighterBattleAttribute.h"
#include "config/ConfigManager.h"
#include "config/parameters/GameConfig.h"
#include "platform/base/Random.h"

class GameFormulaTest : public testing::Test {
protected:
    GameFormulaTest() {
        // The only table row that these formulas get here. Its 30 is the upper limit for
        // percentages in the first test.
        ConfigManager::gameConfig.LoadText(R"({"86": {"typeID": 86, "datanum": "30"}})");
        from.level = to.level = 20;
        from.power_physical = from.power_magical = 100;
        from.chuantou_physical = from.chuantou_magical = 80;
        to.armor_physical = to.armor_magical = 40;
        to.resisitance_physical = to.resisitance_magical = 40;
    }

    FighterBattleAttribute from, to;
    // Filled in by the formulas; they keep their last value between calls, so a formula has to
    // reset them too.
    bool isCrit = false, isDodge = false;
};

TEST_F(GameFormulaTest, AttributeValuesConvertToClampedPercentages) {
    // At level 20, 40 points make 40 / 20 = 2 %. 900 points would make 45 % and stop at 30,
    // negative points count as 0, and level 0 gives 0 instead of a division by zero.
    const struct {
        int level;
        float attribute, percent;
    } cases[] = {{20, 40, 2}, {20, 900, 30}, {20, -5, 0}, {0, 500, 0}};
    for (const auto& each : cases) {
        EXPECT_FLOAT_EQ(GameFormula::AttrLv_2_PercentDisplay(each.level, each.attribute), each.percent);
        EXPECT_FLOAT_EQ(GameFormula::AttrLv_2_Percent(each.level, each.attribute), each.percent / 100);
    }
}

TEST_F(GameFormulaTest, CriticalHitChanceFollowsAttributeAndImmunity) {
    // At level 20, 10 points are worth one number: 30 gives 3, and 25 is rounded down to 2. The
    // chance stops at 99, also for two billion points, where doubling the value would overflow an
    // int.
    const struct {
        int level, crit;
        bool isImmune;
        int highest;  // highest random number that is a critical hit
    } cases[] = {{20, 30, false, 3}, {20, 25, false, 2}, {20, -30, false, 0},       {20, 5000, false, 99},
                 {0, 500, false, 0}, {20, 500, true, 0}, {1, 2000000000, false, 99}};
    for (const auto& each : cases) {
        // The lowest number drawn is 1, so a highest value of 0 means that no hit is critical.
        for (const int drawn : {1, 2, 3, 4, 99}) {
            Random::SetNextResults({static_cast<double>(drawn)});
            EXPECT_EQ(GameFormula::IsCrit(each.level, each.crit, each.isImmune), drawn <= each.highest)
                << each.level << " " << each.crit << " " << drawn;
        }
    }
}

TEST_F(GameFormulaTest, DamageAndHealingFollowTheFormulas) {
    from.crit_physical = from.crit_magical = 10;  // a critical chance of 1 in 99
    const auto normal = [&](double dodge, double crit) {
        // A normal attack draws for the dodge first and for the critical hit second; swapped, the
        // two would test the wrong thing.
        Random::SetNextResults({dodge, crit});
        return GameFormula::CaculteNormalAttackHurt(from, to, isCrit, isDodge);
    };
    const auto physical = [&](int skillHurt, double crit) {
        // Skills draw only one number, since they can't be dodged.
        Random::SetNextResults({crit});
        return GameFormula::CaculatePhysicalSkillHurt(from, skillHurt, to, isCrit);
    };
    const auto magical = [&](int skillHurt, double crit) {
        Random::SetNextResults({crit});
        return GameFormula::CaculateMagicalSkillHurt(from, skillHurt, to, isCrit);
    };
    const auto heal = [&](double crit) {
        Random::SetNextResults({crit});
        return GameFormula::CaculateSkillHealNum(from, 0.5f, 30, to, isCrit);
    };
    EXPECT_EQ(normal(1, 99), 61);
    // A critical hit does one and a half times the damage: 61 becomes 92 after rounding.
    EXPECT_EQ(normal(1, 1), 92);
    EXPECT_TRUE(isCrit);
    to.dodge = 200;  // a dodge chance of 10 %
    // 0.09 lies below the chance of 0.1. The dodge wins although the second number alone would be
    // critical, and it clears the flag left by the call before.
    EXPECT_EQ(normal(0.09, 1), 0);
    EXPECT_TRUE(isDodge);
    EXPECT_FALSE(isCrit);
    EXPECT_EQ(normal(0.11, 99), 61);

    EXPECT_EQ(physical(50, 99), 112);
    EXPECT_EQ(physical(50, 1), 168);
    // Same as the physical result, because the fixture gives both kinds of attributes the same
    // values.
    EXPECT_EQ(magical(50, 99), 112);

    from.power_physical = 10;  // too weak for the target's armour: the damage is at least 1
    EXPECT_EQ(normal(1, 1), 1);
    EXPECT_EQ(physical(0, 99), 1);
    // The minimum of 1 is applied before the critical bonus, and 1.5 is rounded up.
    EXPECT_EQ(physical(0, 1), 2);

    from.power_magical = 200;
    // Half of the power of 200 plus the fixed 30; a critical heal is again one and a half times
    // that.
    EXPECT_EQ(heal(99), 130);
    EXPECT_EQ(heal(1), 195);
    to.healMulty = 2;
    EXPECT_EQ(heal(99), 260);

    from.suck_blood = 60;
    // 60 points at level 20 are 3 %, and 3 % of 61 is 1.83, rounded to 2.
    EXPECT_EQ(GameFormula::CaculateSuckNum(from, 61), 2);
    from.suck_blood = 0;
    EXPECT_EQ(GameFormula::CaculateSuckNum(from, 61), 0);
}

TEST_F(GameFormulaTest, SkillAndEquipmentUpgradeCostsRiseWithLevel) {
    EXPECT_EQ(GameFormula::GetSkillUpCost(1), 500);
    EXPECT_EQ(GameFormula::GetSkillUpCost(40), 20000);
    // Up to level 40 the cost is 500 per level. Level 41 would cost 20500 at that rate, so the two
    // checks enclose the step.
    EXPECT_EQ(GameFormula::GetSkillUpCost(41), 21000);
    EXPECT_EQ(GameFormula::LordEquipUpConsume(7), 7000);
}
