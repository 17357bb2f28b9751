#include "skills/SkillBattle.h"

class Skills1To42 : public SkillBattle {};

TEST_F(Skills1To42, Skills1To42HaveTheirDescribedEffects) {
    Play({
        {.skill = 1,
         .parameters = "A10 B2 C5 E4",
         .field = "enemy 9",
         .changes = "me armor_physical +30, me armor_magical +5",
         .later = 4,
         .finally = "me armor_physical 0, me armor_magical 0"},
        // The taunted enemies attack the caster, although a friend is nearer to them.
        {.skill = 2,
         .parameters = "A10 B1 C5 D1",
         .field = "friend 8, enemy 9, enemy 12",
         .changes = "enemy1 taunted, enemy2 taunted, me armor_physical +20, me armor_magical +15"},
        {.skill = 3, .parameters = "A6 B0.6", .field = "enemy 9", .changes = "me armor_physical +12"},
        // One arrow for each enemy, and C more: two arrows.
        {.skill = 4,
         .parameters = "A50 C1",
         .field = "enemy 8 ranged hp=1000",
         .seconds = 3,
         .changes = "enemy1 hp -100"},
        {.skill = 4,
         .parameters = "A50 C1",
         .field = "enemy 8 ranged IsImmunePhysicalHurt=1",
         .seconds = 3,
         .changes = "enemy1 hp 0"},
        // The projectile never hits the same enemy twice in a row, so a single enemy is hit once.
        {.skill = 5,
         .parameters = "A40 C3",
         .field = "enemy 5",
         .changes = "enemy1 hp -40, enemy1 frozen",
         .later = 2,
         .finally = "enemy1 hp -40, enemy1 free"},
        {.skill = 5,
         .parameters = "A40 C3",
         .field = "enemy 5, enemy 6",
         .chance = {0},
         .seconds = 3,
         .changes = "enemy1 hp -80, enemy2 hp -40"},
        {.skill = 6,
         .parameters = "A50 C4",
         .field = "friend 2, enemy 9",
         .events = "enemy1 cuts friend1 30, enemy1 burns me 60",
         .changes = "me hp -10"},
        {.skill = 7,
         .parameters = "A2 C5",
         .field = "enemy 3, enemy 7, enemy 20",
         .changes = "enemy1 frozen, enemy2 frozen, enemy3 free"},
        {.skill = 7, .parameters = "A2 B10 C5", .field = "enemy 3 level=20", .changes = "enemy1 free"},
        // The attack takes 1 health. The poison takes 20 plus half of the caster's magical power of 40, twice.
        {.skill = 9,
         .parameters = "A10 B1 C2.5 D0.5 E100",
         .field = "me power_magical=40, enemy 5",
         .events = "me strikes enemy1",
         .seconds = 4,
         .changes = "enemy1 hp -81"},
        {.skill = 10,
         .parameters = "A20 C2 D5",
         .field = "enemy 4, enemy 9",
         .seconds = 1.5f,
         .changes = "enemy1 hp -20, enemy1 stunned, enemy2 free",
         .later = 3,
         .finally = "enemy1 hp -20, enemy1 free"},
        // The wave starts at the nearest enemy and runs away from the caster, so it misses the enemy behind the caster.
        {.skill = 11,
         .parameters = "A20 C3 D30",
         .field = "enemy 4, enemy 9, enemy -6",
         .changes = "enemy1 hp -20, enemy1 slowed, enemy2 hp -20, enemy2 slowed, enemy3 free",
         .later = 3,
         .finally = "enemy1 hp -20, enemy2 hp -20, enemy1 free, enemy2 free"},
        {.skill = 12, .parameters = "A30 C6 D45", .field = "enemy 4, enemy -4, enemy 9", .changes = "enemy1 hp -30"},
        {.skill = 13,
         .parameters = "A5 B1",
         .field = "friend 2, enemy 9",
         .changes = "me armor_physical +15, friend1 armor_physical +15, enemy1 armor_physical 0"},
        {.skill = 13,
         .parameters = "A5 B1",
         .field = "friend 2, enemy 9",
         .events = "me dies",
         .changes = "me dead, friend1 armor_physical 0"},
        {.skill = 14,
         .parameters = "B2",
         .field = "enemy 9",
         .changes = "enemy1 frozen",
         .later = 2,
         .finally = "enemy1 free"},
        {.skill = 15,
         .parameters = "A100 C5",
         .field = "enemy 3 IsImmuneMagicalHurt=1, enemy 7 IsImmunePhysicalHurt=1",
         .changes = "enemy1 hp 0, enemy2 hp -100"},
        {.skill = 15,
         .parameters = "A100 C5",
         .field = "enemy 3, enemy 7, enemy 20",
         .changes = "enemy1 hp -100, enemy1 slowed, enemy2 hp -100, enemy2 slowed, enemy3 free",
         .later = 3,
         .finally = "enemy1 hp -100, enemy2 hp -100, enemy1 free, enemy2 free"},
        // A ranged friend with 100 physical power gains 10 % of it and 15 more.
        {.skill = 16,
         .parameters = "A10 B9 C5 D1 E3",
         .field = "friend 2 ranged power_physical=100, friend 3 power_physical=100, enemy 9",
         .changes = "friend1 power_physical +25, friend2 power_physical 0",
         .later = 3,
         .finally = "friend1 power_physical 0"},
        {.skill = 17,
         .parameters = "A50 C40",
         .field = "me hp=500, enemy 4, enemy 8",
         .changes = "enemy1 hp -50, enemy2 hp -50, me hp +40"},
        {.skill = 18,
         .parameters = "A20 C3",
         .field = "enemy 5, enemy 30 level=40",
         .changes = "enemy1 hp -20, enemy1 slowed, enemy2 hp -20, enemy2 free"},
        {.skill = 19,
         .parameters = "A10 B1 C3",
         .field = "friend 2 ranged, friend 3, enemy 9",
         .changes = "friend1 crit_physical +20, friend2 crit_physical 0",
         .later = 3,
         .finally = "friend1 crit_physical 0"},
        {.skill = 20, .parameters = "A402", .field = "enemy 9", .seconds = 1, .changes = "friends +1"},
        {.skill = 20, .parameters = "A402", .field = "enemy 9", .events = "stage ends", .changes = "friends 0"},
        {.skill = 21, .parameters = "A30 C2", .field = "enemy 9", .changes = "enemy1 hp -60"},
        {.skill = 22, .parameters = "A30", .field = "enemy 9", .changes = "enemy1 hp -30"},
        // Only magic damage stuns, and the chance is 0 for an enemy 10 levels above the skill.
        {.skill = 23,
         .parameters = "A100 B10 C3",
         .field = "enemy 5, enemy 6 level=20, enemy 7",
         .events = "me burns enemy1 10, me burns enemy2 10, me cuts enemy3 10",
         .seconds = 1,
         .changes = "enemy1 hp -10, enemy1 stunned, enemy2 hp -10, enemy2 free, enemy3 hp -10, enemy3 free"},
        // The cast lasts until all five blades are thrown, which takes longer than one run of the cast animation.
        {.skill = 24, .parameters = "A20 C5", .field = "enemy 5", .seconds = 3, .changes = "enemy1 hp -100"},
        {.skill = 25,
         .parameters = "A500",
         .field = "friend 2, enemy 9",
         .changes = "me mana_suckPercent +5.01, friend1 mana_suckPercent +5.01"},
        {.skill = 26,
         .parameters = "A8 B1 C3",
         .field = "enemy 4, enemy 30",
         .changes = "enemy1 armor_magical -18, enemy2 armor_magical -18",
         .later = 3,
         .finally = "enemy1 armor_magical 0, enemy2 armor_magical 0"},
        // Heals the weakest friend first, and each next one by 10 % less.
        {.skill = 27,
         .parameters = "A100",
         .field = "friend 1 hp=500, friend 2 hp=900, friend 3 hp=200, friend 4 hp=400, enemy 9",
         .seconds = 3,
         .changes = "friend3 hp +100, friend4 hp +90, friend1 hp +81"},
        {.skill = 28,
         .parameters = "A50 C4",
         .field = "friend 2 hp=500, friend 3, enemy 9",
         .events = "enemy1 cuts friend1 70, enemy1 cuts friend2 70",
         .changes = "friend1 hp -20, friend2 hp -70"},
        // The poison takes 20 health twice. A heal of 100 only restores 1 during that time.
        {.skill = 29,
         .parameters = "B10 C1 D2.5",
         .field = "enemy 5 hp=500, enemy 9",
         .events = "enemy1 healed 100",
         .seconds = 3,
         .changes = "enemy1 hp -39, enemy1 healMulty 0"},
        // The caster rides to the farthest enemy and back, so each enemy on the way is hit twice.
        {.skill = 30,
         .parameters = "A20",
         .field = "enemy 4, enemy 12, enemy -9",
         .seconds = 5,
         .changes = "enemy1 hp -40, enemy2 hp -40"},
        {.skill = 31, .parameters = "A6 B5", .field = "enemy 9", .changes = "me crit_physical +56"},
        {.skill = 32, .parameters = "A20 C3 D50", .field = "me hp=500, enemy 5", .changes = "enemy1 hp -60, me hp +30"},
        {.skill = 33,
         .parameters = "A10 B1 C2.5 D10",
         .field = "me power_magical=100, friend 2 hp=500, friend 3 hp=800, enemy 9",
         .seconds = 5,
         .changes = "friend1 hp +60"},
        {.skill = 34,
         .parameters = "A10 B1 C3",
         .field = "friend 2 ranged, friend 3, enemy 9",
         .changes = "friend1 power_magical +20, friend2 power_magical 0",
         .later = 3,
         .finally = "friend1 power_magical 0"},
        {.skill = 35,
         .parameters = "A20",
         .field = "enemy 5, enemy 30",
         .seconds = 1.2f,
         .changes = "enemy1 hp -20",
         .later = 1,
         .finally = "enemy1 hp -20, enemy2 hp -20"},
        // The first hit triggers the shield. The second one is absorbed, and heals the caster by as much.
        {.skill = 36,
         .parameters = "A50 C5",
         .field = "me hp=200, enemy 9",
         .events = "enemy1 hits me 60, enemy1 hits me 30",
         .changes = "me hp -30"},
        // Each shield absorbs 50 of the next hit, and heals the caster by 50. There are only two shields, although the
        // caster's health falls below 15 % three times.
        {.skill = 36,
         .parameters = "A50 C5",
         .field = "me hp=150, enemy 9",
         .events = "enemy1 hits me 10, enemy1 hits me 60, enemy1 hits me 60, enemy1 hits me 60, enemy1 hits me 60, "
                   "enemy1 hits me 60",
         .changes = "me hp -110"},
        {.skill = 37, .parameters = "A40", .field = "enemy 5, enemy 9", .changes = "enemy1 hp -40"},
        // Kills an enemy with at most C % health. Others take more damage, by D % of their missing health: 20 % more at
        // 60 % health.
        {.skill = 38, .parameters = "A100 C25 D50", .field = "enemy 5, enemy 6 hp=200", .changes = "enemy2 dead"},
        {.skill = 38, .parameters = "A100 C25 D50", .field = "enemy 5 hp=600", .changes = "enemy1 hp -120"},
        {.skill = 39,
         .parameters = "A10 B29 C3",
         .field = "enemy 9",
         .changes = "me curAttackInterval -0.23",
         .later = 3,
         .finally = "me curAttackInterval 0"},
        {.skill = 40,
         .parameters = "A20 C3",
         .field = "enemy 4, enemy 8",
         .changes = "enemy1 hp -20, enemy1 stunned, enemy2 hp -20, enemy2 stunned"},
        {.skill = 41,
         .field = "enemy 9",
         .events = "enemy1 hits me 10, enemy1 cuts me 3, enemy1 burns me 50",
         .changes = "me hp -53"},
        {.skill = 42, .field = "enemy 9", .changes = "me IsImmuneMagicalHurt +1"},
    });
}

TEST_F(Skills1To42, RevivedFriendGetsTheAuraAgain) {
    Set({.skill = 13, .parameters = "A5", .field = "friend 2, enemy 9"});
    Fighter* fallen = FighterNamed("friend1");
    Happen("friend1 dies");
    ExpectChanges("friend1 dead, friend1 armor_physical 0");
    fallen->StopDead();
    field->Register(fallen);
    fallen->Revive(1);
    Frames(3);
    ExpectChanges("friend1 hp 0, friend1 armor_physical +5");
}

// Slows an enemy of the caster's level by 20 %, and by 1 % more or less for each level below or above it. The result
// stays between 0 and 100 %.
TEST_F(Skills1To42, SlowEffectIsWeakerOnEnemiesOfHigherLevel) {
    Set({.skill = 18, .parameters = "A20 C3", .field = "enemy 5, enemy 6 level=29, enemy 7 level=30, enemy 8 level=1"});
    ASSERT_TRUE(Cast());
    Seconds(2);
    EXPECT_FLOAT_EQ(FighterNamed("enemy1")->view->motionSpeed, 0.8f);
    EXPECT_FLOAT_EQ(FighterNamed("enemy2")->view->motionSpeed, 0.99f);
    EXPECT_FLOAT_EQ(FighterNamed("enemy3")->view->motionSpeed, 1);
    EXPECT_FLOAT_EQ(FighterNamed("enemy4")->view->motionSpeed, 0.71f);
}

// A second cast hits each enemy twice again.
TEST_F(Skills1To42, EachCastOfTheRidingAttackHitsEveryEnemyTwice) {
    Set({.skill = 30, .parameters = "A20", .field = "enemy 4, enemy 12"});
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(Cast());
        Seconds(5);
    }
    ExpectChanges("enemy1 hp -80, enemy2 hp -80");
}
