/*
 * Checks skills numbered from 141 to 188 in staged fights, in the same style as the tests for the
 * lower numbers: table rows for Play where a cast or an event and its outcome say enough, and
 * hand-driven scenes for the rest. Those cover passive bonuses, charges, summoning, bonds,
 * projectiles and mana. In these scenes Set builds the field, any bond, charge or lord is added
 * next, and only then does the skill run. SaveState moves the starting point for ExpectChanges, so
 * it belongs after preparations whose own effects shouldn't count.
 */
#include "battle/lord/MagicManager.h"
#include "skills/ChargeElect.h"
#include "skills/SkillBattle.h"

// Extends the fixture only by a helper for tests that cast one skill several times or wait for the
// end of a cast.
class SkillsFrom141 : public SkillBattle {
protected:
    // Casts the current skill and waits 1.5 seconds so that the effect can land before the caller
    // checks it or casts once more. It has to return void because ASSERT_TRUE leaves the function
    // with a plain return; a failed cast therefore ends this helper, while the calling test goes
    // on.
    void CastAgain() {
        ASSERT_TRUE(Cast());
        Seconds(1.5f);
    }
};

// Several skills appear twice, once with their effect and once with a condition missing, so that
// both sides of the rule are held. Skill 179, for example, turns 30 power_physical into 60
// crit_physical with A5, but gives 0 without A. In skill 155 an enemy with 15 power_magical
// against the caster's 10 takes double damage, while one with 14 takes the plain 10.
TEST_F(SkillsFrom141, SkillsFrom141HaveTheirDescribedEffects) {
    // More sums behind the rows: skill 147 halves its 8 by C2 for armor_magical. Skill 153 takes
    // 39 of 40 power_magical, leaving 1. Skill 161 returns 30 % of the hit of 10, but nothing for
    // the cut. Skill 176 loses 200 and regains 2 x 20, hence -160. Skill 182 deals 5 less the
    // armour of 1, and still 1 against an armour of 20. The rows with A2000000 multiply to more
    // than a 32-bit integer can hold, and the enemy must still die.
    Play({
        {.skill = 143,
         .parameters = "A50",
         .field = "me hp=500, enemy 9",
         .events = "me hits enemy1 100, enemy1 hits me 20",
         .changes = "me hp +30, enemy1 hp -100"},
        {.skill = 144,
         .parameters = "A100 B3",
         .field = "enemy 9",
         .events = "me strikes enemy1, enemy1 strikes me",
         .changes = "enemy1 hp -1, enemy1 silenced, me hp -1, me free",
         .later = 3,
         .finally = "enemy1 hp -1, enemy1 free, me hp -1"},
        {.skill = 145,
         .parameters = "C100",
         .field = "enemy 9",
         .events = "me strikes enemy1",
         .changes = "enemy1 dead"},
        {.skill = 147,
         .parameters = "A8 C2 D0.2",
         .field = "friend 2, enemy 5",
         .changes = "enemy1 armor_physical -8, enemy1 armor_magical -4, friend1 armor_physical 0"},
        {.skill = 147,
         .parameters = "A8 C2",
         .field = "friend 2, enemy 5",
         .events = "me dies",
         .changes = "me dead, enemy1 armor_physical 0, enemy1 armor_magical 0"},
        {.skill = 148,
         .parameters = "A2 C100",
         .field = "enemy 3, enemy 9",
         .changes = "enemy1 frozen, enemy2 frozen",
         .later = 2,
         .finally = "enemy1 free, enemy2 free"},
        {.skill = 149,
         .parameters = "A20",
         .field = "enemy 4, enemy 12, enemy -9",
         .changes = "enemy1 hp -20, enemy2 hp -20"},
        // Each of the enemy's two casts hurts him by 30 plus his magical power of 7.
        {.skill = 150,
         .parameters = "A30 C3",
         .field = "friend 2, enemy 5 power_magical=7, enemy 8",
         .events = "enemy1 casts, enemy1 casts, friend1 casts",
         .changes = "enemy1 hp -74"},
        {.skill = 150,
         .parameters = "A30 C0.5",
         .field = "enemy 5",
         .events = "enemy1 casts",
         .changes = "enemy1 hp 0"},
        {.skill = 151,
         .parameters = "A20 C2.5",
         .field = "friend 2 hp=500, friend 4 hp=500, enemy 9",
         .chance = {0},
         .seconds = 4,
         .changes = "friend1 hp +40"},
        {.skill = 152,
         .parameters = "A10 C3",
         .field = "enemy 5",
         .seconds = 3,
         .changes = "enemy1 hp -20, enemy1 frozen",
         .later = 2,
         .finally = "enemy1 hp -30, enemy1 free"},
        {.skill = 152,
         .parameters = "A10 C3",
         .field = "enemy 5 hp=500",
         .events = "enemy1 healed 50",
         .changes = "enemy1 hp +50, enemy1 free"},
        {.skill = 152,
         .parameters = "A10 C5",
         .field = "friend 2, enemy 5",
         .events = "me dies",
         .changes = "me dead, enemy1 hp -10, enemy1 free"},
        {.skill = 153,
         .parameters = "A10 C2",
         .field = "enemy 3 ranged power_magical=40, enemy 5 power_magical=30",
         .changes = "enemy1 hp -10, enemy1 power_magical -39, enemy2 power_magical 0",
         .later = 2,
         .finally = "enemy1 hp -10, enemy1 power_magical 0"},
        {.skill = 154,
         .parameters = "A5 B2 C2",
         .field = "friend 2 maxHp=2000, enemy 9",
         .changes = "friend1 dodge +25, me dodge 0"},
        {.skill = 155,
         .parameters = "A10",
         .field = "me power_magical=10, enemy 3 power_magical=15, enemy 5 power_magical=14, enemy 7",
         .changes = "enemy1 hp -20, enemy2 hp -10, enemy3 hp -10"},
        {.skill = 155,
         .parameters = "A10",
         .field = "enemy 3, enemy 5 power_magical=1",
         .changes = "enemy1 hp -10, enemy2 hp -20"},
        {.skill = 156,
         .parameters = "A30 C2",
         .field = "enemy 3 power_magical=5, enemy 6 power_magical=9",
         .changes = "enemy2 hp -30, enemy2 silenced, enemy1 free"},
        {.skill = 160,
         .parameters = "A100",
         .field = "friend 2, enemy 9",
         .events = "me dies",
         .changes = "me dead, enemy1 hp -100"},
        {.skill = 161,
         .parameters = "A30 C3",
         .field = "enemy 9",
         .events = "enemy1 hits me 10, enemy1 cuts me 10",
         .changes = "me hp -20, enemy1 hp -3"},
        {.skill = 161,
         .parameters = "A30 C0.5",
         .field = "enemy 9",
         .events = "enemy1 hits me 10",
         .changes = "me hp -10"},
        {.skill = 162, .parameters = "A30 C2", .field = "enemy 3", .changes = "enemy1 hp -30, enemy1 stunned"},
        {.skill = 163, .parameters = "A25", .field = "enemy 3, enemy 30", .changes = "enemy1 hp -25, enemy2 hp -25"},
        {.skill = 164,
         .parameters = "A20",
         .field = "enemy 9",
         .events = "me hits enemy1 10, me cuts enemy1 10, enemy1 hits me 10",
         .changes = "enemy1 hp -22, me hp -10"},
        {.skill = 165,
         .parameters = "A8 C10 E2.5",
         .field = "me hp=500, enemy 9",
         .changes = "me hp +10, me armor_physical +8, me armor_magical +8",
         .later = 3,
         .finally = "me hp +20, me armor_physical 0, me armor_magical 0"},
        {.skill = 166, .parameters = "A10 C100 D2", .field = "enemy 5", .changes = "enemy1 hp -10, enemy1 stunned"},
        {.skill = 167,
         .parameters = "A8 C100",
         .field = "friend 2, enemy 9",
         .events = "enemy1 burns friend1 100, enemy1 cuts friend1 50, me burns enemy1 10",
         .changes = "friend1 hp -50, enemy1 hp -10, friend1 resisitance_magical +8, enemy1 resisitance_magical 0"},
        {.skill = 168,
         .parameters = "A50",
         .field = "me hp=200, enemy 9 hp=900",
         .changes = "me hp +750, enemy1 hp -700"},
        // The enemy gets the caster's low health percentage, but keeps at least 1 health.
        {.skill = 168,
         .parameters = "A1",
         .field = "me hp=1, enemy 9 hp=20 maxHp=20",
         .changes = "me hp +999, enemy1 hp -19, enemy1 free"},
        {.skill = 169, .parameters = "A100 C50 D3", .field = "enemy 5", .changes = "enemy1 hp -100"},
        {.skill = 169,
         .parameters = "A100 C50 D3",
         .field = "enemy 5, enemy 6",
         .chance = {0},
         .seconds = 3,
         .changes = "enemy1 hp -325, enemy2 hp -150"},
        {.skill = 171,
         .parameters = "A100",
         .field = "friend 2, enemy 9",
         .events = "me dies",
         .changes = "me dead, enemy1 hp -100"},
        {.skill = 172,
         .parameters = "A5 C3 E2",
         .field = "friend 2, enemy 9",
         .changes = "friend1 power_physical +5, friend1 power_magical +3, me power_physical +5",
         .later = 2,
         .finally = "friend1 power_physical 0, friend1 power_magical 0"},
        {.skill = 174,
         .parameters = "A20 C5",
         .field = "enemy 3, enemy 12, enemy 15",
         .changes = "enemy2 hp -20, enemy3 hp -20"},
        {.skill = 175,
         .parameters = "A2",
         .field = "enemy 3, enemy 9",
         .changes = "enemy1 silenced, enemy2 silenced",
         .later = 2,
         .finally = "enemy1 free, enemy2 free"},
        // The second hit doesn't start another healing while the first one lasts.
        {.skill = 176,
         .parameters = "B100 C20 D2.5",
         .field = "enemy 9",
         .events = "enemy1 hits me 100, enemy1 hits me 100",
         .seconds = 4,
         .changes = "me hp -160"},
        {.skill = 177,
         .parameters = "A2 C1 D2",
         .field = "enemy 3 power_magical=5, enemy 6 power_magical=9",
         .changes = "enemy2 hp -18, enemy2 silenced, enemy1 free"},
        {.skill = 177, .parameters = "A2000000 C1", .field = "enemy 3 power_magical=2000000", .changes = "enemy1 dead"},
        {.skill = 179,
         .parameters = "A5 B2",
         .field = "friend 2 power_physical=30, enemy 9",
         .changes = "friend1 crit_physical +60"},
        {.skill = 179,
         .parameters = "B2",
         .field = "friend 2 power_physical=30, enemy 9",
         .changes = "friend1 crit_physical 0"},
        {.skill = 180, .parameters = "A1 D2", .field = "friend 2, enemy 9", .changes = "friend1 MinusFrozenTime +1"},
        {.skill = 180,
         .parameters = "A1",
         .field = "friend 2, enemy 9",
         .events = "me dies",
         .changes = "me dead, friend1 MinusFrozenTime 0"},
        // The enemy's health of 2500 is 2 times the caster's 1000, rounded down: 2 x 30 % more damage.
        {.skill = 181,
         .parameters = "A10 C0.3",
         .field = "enemy 3, enemy 6 maxHp=2500 hp=2500",
         .changes = "enemy2 hp -16"},
        {.skill = 181, .parameters = "A10 C0.3", .field = "enemy 3 hp=900", .changes = "enemy1 hp -10"},
        {.skill = 181,
         .parameters = "A2000000 C1",
         .field = "me hp=1, enemy 3 maxHp=2000000000 hp=2000000000",
         .changes = "enemy1 dead"},
        {.skill = 182,
         .parameters = "A5 C5 D2",
         .field = "enemy 3 armor_physical=20, enemy 8 armor_physical=1 level=60",
         .changes = "enemy1 hp -1, enemy1 armor_physical -20, enemy2 hp -4, enemy2 armor_physical 0",
         .later = 2,
         .finally = "enemy1 hp -1, enemy1 armor_physical 0, enemy2 hp -4"},
        {.skill = 183,
         .parameters = "A10 C2",
         .field = "friend 2, enemy 9",
         .changes = "friend1 armor_magical +10, me armor_magical +10, enemy1 armor_magical 0"},
        {.skill = 184,
         .parameters = "A30 B2",
         .field = "me level=15, friend 2, enemy 9",
         .changes = "friend1 ImmuneStunProb +0.2"},
        {.skill = 185,
         .parameters = "A100 B5 C8 E2",
         .field = "friend 2, friend 4 level=60, enemy 9",
         .changes = "friend1 armor_physical +8, friend1 IsImmuneStun +1, friend2 armor_physical 0",
         .later = 2,
         .finally = "friend1 armor_physical 0, friend1 IsImmuneStun 0"},
        {.skill = 186,
         .parameters = "A10 C2",
         .field = "enemy 3 power_physical=5, enemy 6 power_physical=9",
         .changes = "enemy2 hp -10, enemy2 stunned"},
        {.skill = 187, .parameters = "A10", .field = "enemy 9", .changes = "enemy1 hp -30"},
        {.skill = 187, .parameters = "A10", .changes = "me hp 0"},
    });
}

// These skills work without a cast, so the attributes are read directly after Set. The checks
// compare final values, not differences as ExpectChanges does.
TEST_F(SkillsFrom141, PassiveSkillsChangeTheirOwnersAttributes) {
    // All entries share this owner. His typeID of 7 and level of 15, which is 5 above the skill's,
    // matter for some of the results below, and the other values are the bases for the
    // percentages.
    const std::string hero =
        "me typeID=7 level=15 power_physical=30 armor_physical=20 armor_magical=20 "
        "power_magical=50";
    // Builds a new scene for one skill and returns the owner's attributes. The reference belongs
    // to that scene, so use it at once; further checks on the same scene go through me, and must
    // come before the next call.
    const auto enter = [&](int id, const std::string& parameters) -> const FighterBattleAttribute& {
        Set({.skill = id, .parameters = parameters, .field = hero});
        return *me->attribute;
    };
    EXPECT_EQ(enter(141, "A4 B50").projectileTypeID, 4);
    // B50 adds 50 % to the base: 30 + 15 = 45.
    EXPECT_EQ(me->attribute->power_physical, 45);
    // The two armours have separate percentages: 10 % of 20 makes 22, and 20 % of 20 makes 24 on
    // the next line.
    EXPECT_EQ(enter(142, "A10 B20").armor_physical, 22);
    EXPECT_EQ(me->attribute->armor_magical, 24);
    // C30 becomes a chance of 0.3 because B7 equals the owner's typeID. With B8 on the next line
    // it doesn't, and the chance stays 0.
    EXPECT_FLOAT_EQ(enter(143, "B7 C30").ImmuneControlProb, 0.3f);
    EXPECT_FLOAT_EQ(enter(143, "B8 C30").ImmuneControlProb, 0);
    EXPECT_EQ(enter(145, "A10 B10 D7 E20").power_physical, 33);
    EXPECT_FLOAT_EQ(me->attribute->ImmuneStunProb, 0.2f);
    EXPECT_EQ(enter(146, "A10").power_magical, 55);
    // The bonus is 10 + 1.55 x 10 skill levels = 25.5. Added to 30 that makes 55.5, of which the
    // attribute keeps the whole number 55.
    EXPECT_EQ(enter(157, "A10 B1.55").power_physical, 55);
    EXPECT_EQ(enter(176, "A10").power_magical, 55);
    // A fixed bonus, unlike the percentages above: 30 + 5 = 35, where 5 % would give only 31.
    EXPECT_EQ(enter(178, "A5").power_physical, 35);
    // The resistance of 30 % falls by 2 % for each of the fighter's 5 levels above the skill.
    EXPECT_FLOAT_EQ(enter(188, "A30 B2").ImmuneSilentProb, 0.2f);
    // 30 % less 5 x 8 % would be -10 %.
    EXPECT_FLOAT_EQ(enter(188, "A30 B8").ImmuneSilentProb, 0);  // the resistance is never negative
}

// Covers two ways of charging: by repeated casts, and by a ChargeElect component that the skill
// reads when its owner dies.
TEST_F(SkillsFrom141, ChargedSkillsGetStrongerWithEachCharge) {
    // Health starts at 200 so that the healing is visible; +800 brings it to the full 1000. Three
    // casts with A10 raise power_physical by 20, not by 30.
    Set({.skill = 158, .parameters = "A10", .field = "me hp=200, enemy 9"});
    for (int i = 0; i < 3; ++i) CastAgain();
    ExpectChanges("me hp +800, me power_physical +20");

    Set({.skill = 160, .parameters = "A100 C0.5", .field = "friend 2, enemy 9"});
    // The component is attached to the caster's object after Set, which would otherwise replace
    // him, and before his death, when the skill needs the number of charges.
    auto* strength = me->gameObject->Add<ChargeElect>();
    strength->Init("xuli", 3);
    // One charge more than the maximum of 3 given to Init. The surplus must not count: 100 x (1 +
    // 3 x 0.5) = 250, while four charges would give 300.
    for (int i = 0; i < 4; ++i) strength->Charge();
    Happen("me dies");
    Seconds(1);
    ExpectChanges("me dead, enemy1 hp -250");
}

// The number of friends is compared with the start after each step, so a second ox standing beside
// the first would show up as +2.
TEST_F(SkillsFrom141, CastingTheOxSkillAgainReplacesTheSummonedOx) {
    Set({.skill = 170, .parameters = "A401", .field = "enemy 300"});
    CastAgain();
    ExpectChanges("friends +1");
    CastAgain();
    // Leaves the first ox another second to disappear before the friends are counted.
    Seconds(1);
    ExpectChanges("friends +1");
    // The end of the stage has to remove the summoned ox too, which brings the count back to where
    // it began.
    Happen("stage ends");
    Seconds(1);
    ExpectChanges("friends 0");
}

// Each skill here names bond 12 in one of its parameters, such as D12 or C12, and gets stronger
// when its caster has that bond active.
TEST_F(SkillsFrom141, ActiveBondStrengthensSkills) {
    // The order matters: Set creates the caster, the bond is activated on him, and SaveState then
    // takes the new starting point, so that only what the cast does is compared.
    const auto with = [this](int id, const std::string& parameters, const std::string& others) {
        Set({.skill = id, .parameters = parameters, .field = "me typeID=111, " + others});
        me->ActiveJiBan({{12, 0}});
        SaveState();
        CastAgain();
    };
    // The parameters lack the C100 that the table row for skill 148 has, so the freezing here
    // comes from the bond.
    with(148, "A2 D12", "enemy 9");
    ExpectChanges("enemy1 frozen");
    // With A0 the skill has no duration of its own, and the silence has to come from the 3 in D3.
    with(175, "A0 C12 D3", "enemy 9");
    ExpectChanges("enemy1 silenced");
    // Without the bond only the enemy with the most power_magical is hit, as the table shows. Here
    // all three are, each for 10 x 2 = 20.
    with(177, "A10 C1 F12", "enemy 3 power_magical=2, enemy 5 power_magical=2, enemy 7 power_magical=2");
    ExpectChanges("enemy1 hp -20, enemy2 hp -20, enemy3 hp -20");
    // E50 adds 50 % to the damage of 10. Without a bond the same A10 takes 10 from an enemy who
    // isn't stronger in health.
    with(181, "A10 D12 E50", "enemy 9");
    ExpectChanges("enemy1 hp -15");
    with(186, "A10 D12 E3", "enemy 9");
    ExpectChanges("enemy1 hp -10, enemy1 stunned");
    // The bond raises the hits from three to five, so 5 x 10 = 50 instead of the 30 in the table.
    // The additional second gives the later hits time to land.
    with(187, "A10 C12", "enemy 9");
    Seconds(1);
    ExpectChanges("enemy1 hp -50");
}

// Both scenes interfere between the launch and the impact, a moment that the fixed wait in
// CastAgain would skip.
TEST_F(SkillsFrom141, ProjectilesHitMovedTargetsAndOutliveTheirCaster) {
    // Returns as soon as currentLanuchSkill is set, with the projectile still in flight. Nothing
    // else ends the loop, so use it only with skills that launch one; a refused cast leaves before
    // the loop is reached.
    const auto launch = [this] {
        ASSERT_TRUE(Cast());
        while (!me->currentLanuchSkill) Frames();
    };
    Set({.skill = 174, .parameters = "A20 C5", .field = "enemy 3, enemy 30, enemy 52"});
    launch();
    // At 52 the third enemy is far from the second at 30; at 33 he is within the 5 given by C5. He
    // takes damage only if the area is measured at the impact and not at the launch.
    FighterNamed("enemy3")->gameObject->SetPosition({0, 0, 33});
    Seconds(1);
    ExpectChanges("enemy2 hp -20, enemy3 hp -20");

    // C0.5 is too small to be counted on for the stun, so the bond with its E3 provides it.
    Set({.skill = 186, .parameters = "A10 C0.5 D12 E3", .field = "me typeID=111, friend 2, enemy 9"});
    me->ActiveJiBan({{12, 0}});
    SaveState();
    launch();
    // The caster dies after the launch, yet both the damage and the stun from his bond must still
    // reach the enemy.
    Happen("me dies");
    Seconds(2);
    ExpectChanges("me dead, enemy1 hp -10, enemy1 stunned");
}

// Mana belongs to the lord of a side, so each scene needs PlaceLord, called after Set because the
// returned manager is part of that scene.
TEST_F(SkillsFrom141, SkillsRestoreManaOrPauseItsRegeneration) {
    Set({.skill = 159, .parameters = "A1 B0.05", .field = "enemy 9"});
    const MagicManager* own = PlaceLord(BattleSide::User);
    CastAgain();
    // The true value is 3 + 1.5 = 4.5, but curMana returns whole numbers. The fraction isn't lost,
    // or the second cast would end at 5 and not at 6.
    EXPECT_EQ(own->curMana(), 4);
    CastAgain();
    EXPECT_EQ(own->curMana(), 6);  // 3 at the start, and 1.5 from each of the two casts

    Set({.skill = 148, .parameters = "A3 C100", .field = "enemy 9"});
    const MagicManager* theirs = PlaceLord(BattleSide::Enemy);
    StartFight();  // the enemy lord's mana only grows during a fight
    CastAgain();
    // Read 1.5 seconds after the cast, when the pause has already begun, so mana gained before it
    // doesn't disturb the comparison.
    const int frozen = theirs->curMana();
    // Stays within the 3 seconds of A3, so the value must not have moved. The next wait goes well
    // beyond them, and the mana has to grow again.
    Seconds(1.5f);
    EXPECT_EQ(theirs->curMana(), frozen);
    Seconds(3);
    EXPECT_GT(theirs->curMana(), frozen);
}
