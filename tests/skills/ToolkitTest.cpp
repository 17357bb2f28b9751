/*
 * Checks the helpers that skills share, from level values and target queries to timed buffs,
 * shields and volleys. Begin builds a small battlefield from a text and gives the caster a skill
 * of level 10, on which the expected chances and fractions rest. A test then calls a helper, lets
 * battle time pass with Seconds, and compares the fighters or counts the calls of its lambda.
 */
#include "battle/fighter/FighterView.h"
#include "battle/ui/FighterUI.h"
#include "platform/ui/FloatingText.h"
#include "skills/BaseSkill.h"
#include "skills/SkillBattle.h"
#include "skills/buffs/BuffEntity.h"

namespace {

// Makes protected functions of BaseSkill accessible.
struct Tools : BaseSkill {
    using BaseSkill::AddAttrBuffToTarget, BaseSkill::AddBaseBuffToTarget, BaseSkill::AddIntervalBuffToTarget,
        BaseSkill::AddSheildToTarget, BaseSkill::CalculateAttackSpeed, BaseSkill::FrozenTarget,
        BaseSkill::GetAttrSortTarget, BaseSkill::GetEnemyInFrontSector, BaseSkill::GetFarthestEnemy,
        BaseSkill::GetNearestEnemy, BaseSkill::GetRandomEnemy, BaseSkill::GetRandomEnemyWithCount,
        BaseSkill::GetWeakestEnmey, BaseSkill::Immunize, BaseSkill::LevelAdditionValue,
        BaseSkill::LevelProbabilityHappen, BaseSkill::LevelFraction, BaseSkill::MindControlTarget,
        BaseSkill::ReviveTarget, BaseSkill::Silence, BaseSkill::Slow, BaseSkill::ToPercent, BaseSkill::StartVolley;
};

}  // namespace

class ToolkitTest : public SkillBattle {
protected:
    Tools* tools = nullptr;

    void Begin(const std::string& others) {
        Set({.skill = 189, .field = others});
        tools = me->gameObject->Add<Tools>();
        tools->Init(me, std::make_shared<SkillInfo>(189, SkillSlotType::NormalSkill_1, 10), nullptr);
    }
};

TEST_F(ToolkitTest, SkillValuesAndChancesDependOnTheLevel) {
    // 10.5 + 2.25 * 3 = 17.25 loses its fraction, and so does -3.7, which becomes -3 and not -4.
    EXPECT_EQ(Tools::LevelAdditionValue(10.5f, 2.25f, 3), 17);
    EXPECT_EQ(Tools::LevelAdditionValue(-3.7f, 0, 3), -3);
    EXPECT_EQ(Tools::ToPercent(1), 1);
    EXPECT_FLOAT_EQ(Tools::ToPercent(1.5f), 0.015f);
    Begin("enemy 3 level=10, enemy 3 level=30");
    // Both outcomes are certain in spite of the random draw: at the skill's own level 100 % stays
    // whole, while 20 levels more take 100 % off a chance of 5 %.
    EXPECT_TRUE(tools->LevelProbabilityHappen(FighterNamed("enemy1"), 100));
    EXPECT_FALSE(
        tools->LevelProbabilityHappen(FighterNamed("enemy2"), 5));  // the chance falls by 5 % per level above the skill
    // 10 / 20 + 0.1 = 0.6. A divisor of 0 leaves just the addend.
    EXPECT_FLOAT_EQ(tools->LevelFraction(20, 0.1f), 0.6f);
    EXPECT_EQ(tools->LevelFraction(0, 0.1f), 0.1f);
    // The value is divided by 1 + the increase. 0.2 / 2 = 0.1 would be too short, so the result
    // stops at 0.4.
    EXPECT_FLOAT_EQ(Tools::CalculateAttackSpeed(1, 0.2f, ValueChangeMethod::Increase), 1 / 1.2f);
    EXPECT_FLOAT_EQ(Tools::CalculateAttackSpeed(0.2f, 1, ValueChangeMethod::Increase), 0.4f);
}

TEST_F(ToolkitTest, TargetQueriesFindNearestFarthestAndWeakestEnemies) {
    Begin("enemy 5 hp=500 armor_magical=5, enemy 5 hp=500 armor_magical=7, enemy -9 armor_magical=7");
    EXPECT_EQ(tools->GetNearestEnemy(), FighterNamed("enemy1"));  // the first of two at the same distance
    EXPECT_EQ(tools->GetFarthestEnemy(), FighterNamed("enemy3"));
    EXPECT_EQ(tools->GetWeakestEnmey(), FighterNamed("enemy2"));  // the last of two with the same health
    const FighterList all = tools->GetRandomEnemyWithCount(3);
    EXPECT_EQ(Tools::GetAttrSortTarget(all, FighterAttrEnum::Armor_magical, SortType::Max), FighterNamed("enemy3"));
    EXPECT_EQ(Tools::GetAttrSortTarget({}, FighterAttrEnum::Armor_magical, SortType::Max), nullptr);
    EXPECT_EQ(tools->GetRandomEnemyWithCount(2).size(), 2u);
    // The range includes its border: 5 finds the two enemies at 5, and 9 with the wider angle adds
    // the one at -9.
    EXPECT_EQ(tools->GetEnemyInFrontSector(90, 5).size(), 2u);
    EXPECT_EQ(tools->GetEnemyInFrontSector(180, 9).size(), 3u);
    EXPECT_TRUE(tools->GetRandomEnemy(FighterAttackType::Range, 1));  // there is no ranged enemy: takes any other
}

TEST_F(ToolkitTest, EndedBuffsRestoreTheChangedAttributes) {
    // A duration of 0 means no end: such a buff stays until Deactive or the death of its bearer.
    const auto add = [this](float seconds) {
        return Tools::AddAttrBuffToTarget(FighterNamed("enemy1"), FighterAttrEnum::Power_physical,
                                          ValueChangeMethod::Increase, 10, "buffPower", seconds);
    };
    Begin("enemy 3");
    add(2);
    BuffEntity* kept = add(0);
    EXPECT_EQ(Tools::AddAttrBuffToTarget(me, FighterAttrEnum::Dodge, ValueChangeMethod::Set, 1, "", 1), nullptr);
    ExpectChanges("enemy1 power_physical +20");
    me->BeenSeckill();  // buffs outlast their caster
    Seconds(5);
    EXPECT_FALSE(Exists(me));
    // The timed buff has taken back its 10 by now. The second call must change nothing, or the
    // power would fall to -10.
    kept->Deactive();
    kept->Deactive();
    EXPECT_EQ(FighterNamed("enemy1")->attribute->power_physical, 0);
    EXPECT_TRUE(FighterNamed("enemy1")->buffMap.empty());

    Begin("enemy 3");
    add(0);
    FighterNamed("enemy1")->BeenSeckill();
    EXPECT_EQ(FighterNamed("enemy1")->attribute->power_physical, 0);

    // A slow and a silence also end while the fighter runs to the next stage.
    Begin("enemy 3");
    Tools::Slow(FighterNamed("enemy1"), 0.5f, 1);
    Tools::Silence(FighterNamed("enemy1"), 1);
    ExpectChanges("enemy1 slowed, enemy1 silenced");
    FighterNamed("enemy1")->isReady = false;
    Seconds(1.5f);
    ExpectChanges("enemy1 free");
}

TEST_F(ToolkitTest, OverlappingEffectsLastUntilTheLastOneEnds) {
    Begin("enemy 3");
    Fighter* enemy = FighterNamed("enemy1");
    // The weaker and shorter round comes second. If it simply replaced the first, the speed would
    // be 0.9 and everything would end after 1 second. Instead 1 - 0.3 = 0.7 holds until second 3.
    for (const float seconds : {3.0f, 1.0f}) {
        Tools::Slow(enemy, seconds / 10, seconds);
        Tools::Silence(enemy, seconds);
        Tools::Immunize(enemy, HurtType::MagicSkillHurt, seconds);
    }
    EXPECT_FLOAT_EQ(enemy->view->motionSpeed, 0.7f);  // the strongest slow counts
    Seconds(2);
    EXPECT_FLOAT_EQ(enemy->view->motionSpeed, 0.7f);
    ExpectChanges("enemy1 silenced, enemy1 IsImmuneMagicalHurt +1");
    Seconds(2);
    ExpectChanges("enemy1 free, enemy1 IsImmuneMagicalHurt 0");
}

TEST_F(ToolkitTest, ShieldAbsorbsDamageUntilBroken) {
    Begin("enemy 3");
    std::vector<int> absorbed;
    // The shield holds 100. The burn of 5 is not physical and passes it, the cut of 30 leaves 70,
    // and of the 80 it takes 70 and lets 10 through. The last 1 hits too: 5 + 10 + 1 = 16.
    Tools::AddSheildToTarget(me, "", 0, 100, HurtType::PhysicalSkillHurt,
                             [&](Fighter*, int amount) { absorbed.push_back(amount); });
    Happen("enemy1 burns me 5, enemy1 cuts me 30, enemy1 cuts me 80, enemy1 cuts me 1");
    ExpectChanges("me hp -16");
    EXPECT_EQ(absorbed, (std::vector{30, 70}));
}

TEST_F(ToolkitTest, PeriodicBuffsPauseBetweenStages) {
    Begin("enemy 3");
    int ticks = 0;
    Tools::AddIntervalBuffToTarget(me, 1, "", 0, [&](Fighter*) { ++ticks; });
    Seconds(2.5f);
    EXPECT_EQ(ticks, 2);
    // The buff has no end of its own, so only the end of the stage can hold back the ticks of the
    // next 2 seconds.
    Happen("stage ends");
    Seconds(2);
    EXPECT_EQ(ticks, 2);
}

TEST_F(ToolkitTest, RepeatedMindControlDurationsAddUp) {
    Begin("enemy 3, enemy 5 MinusFrozenTime=3, friend 9");
    Tools::MindControlTarget(FighterNamed("enemy1"), 1, "");
    Tools::MindControlTarget(FighterNamed("enemy1"), 2, "");
    // 3 seconds less the MinusFrozenTime of 3 leave nothing. The two mind controls make 1 + 2 = 3
    // seconds: still there at 2.5, over at 3.5.
    Tools::FrozenTarget(FighterNamed("enemy2"), 3, "");
    Seconds(2.5f);
    ExpectChanges("enemy1 turned, enemy2 free");
    Seconds(1);
    ExpectChanges("enemy1 free");
}

TEST_F(ToolkitTest, ImmuneFighterIsNotMarkedAsImmobilised) {
    for (const bool isImmune : {false, true}) {
        Set({.skill = 14, .parameters = "B2", .field = "enemy 9"});
        Fighter* enemy = FighterNamed("enemy1");
        enemy->attribute->IsImmuneFrozen = isImmune;
        Cast();
        Seconds(0.8f);
        const BuffTextType expected = isImmune ? BuffTextType::Immune : BuffTextType::Prison;
        // The text is one character whose code is the BuffTextType. Comparing the whole list also
        // shows that no second text appears.
        EXPECT_EQ(enemy->view->hudUI->buffSprite->VisibleTexts(),
                  std::vector{std::string(1, static_cast<char>(expected))});
    }
}

TEST_F(ToolkitTest, DeadFightersCanBeRevivedUnlessDismissed) {
    Begin("enemy 3, friend 2, friend 4");
    Happen("friend1 dies, friend2 dies");
    FighterNamed("friend2")->isDismissed = true;
    // A dismissed fighter and one who is still alive are refused. 0.3 is the share of the full
    // health that he returns with.
    EXPECT_TRUE(tools->ReviveTarget(FighterNamed("friend1"), 0.3f, "areaLight"));
    EXPECT_FALSE(tools->ReviveTarget(FighterNamed("friend2"), 0.3f, "areaLight"));
    EXPECT_FALSE(tools->ReviveTarget(me, 0.3f, "areaLight"));
    Seconds(1);
    EXPECT_EQ(FighterNamed("friend1")->attribute->curHp, 300);
    EXPECT_TRUE(FighterNamed("friend1")->IsSelfValid());
    EXPECT_FALSE(FighterNamed("friend2")->IsSelfValid());
}

TEST_F(ToolkitTest, NewVolleyStopsThePreviousVolley) {
    Begin("enemy 3");
    int former = 0, strikes = 0;
    // The first strike comes at once, so 0.7 seconds hold two, at 0 and 0.5. The 4 seconds below
    // would be enough for the other three if this volley still ran.
    tools->StartVolley(5, 0.5f, [&] { ++former; });
    Seconds(0.7f);
    tools->StartVolley(3, 0.5f, [&] { ++strikes; });
    Seconds(4);
    EXPECT_EQ(former, 2);
    EXPECT_EQ(strikes, 3);
}
