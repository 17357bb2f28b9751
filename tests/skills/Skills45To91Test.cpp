/*
 * Casts skills numbered 45 to 91 in staged fights and compares the fighters' attributes and states
 * with those saved before each fight. Where one cast and a check or two suffice, a row for Play
 * does the whole job. The tests after the table take the steps themselves, because they need a
 * second cast, a new enemy, a pause or a direct end of the skill. Set has to come first there: it
 * places the fighters and fixes the state that the later checks of that fight refer to, so losses
 * add up over several casts.
 */
#include "platform/scene/Time.h"
#include "skills/BaseSkill.h"
#include "skills/SkillBattle.h"

// Googletest builds a new object for each test, so `me`, `skill` and `squad` don't carry over from
// one test to the next.
class Skills45To91 : public SkillBattle {};

// Many expected numbers combine a base value with the level, which is 10 here: skill 45 with A6 B1
// gives 6 + 1 * 10 = 16. Others add a share of the caster's magical power: skill 78 heals 40 + 50
// % of 20 = 50, and skill 61 with C0.5 burns for 10 + 0.5 * 20 = 20, twice, which makes 40. A
// revived friend shows his loss against full health: 30 % of 1000 is 300, hence -700 for skill 49.
TEST_F(Skills45To91, Skills45To91HaveTheirDescribedEffects) {
    // Several rows test a limit. For skill 69, 500 lost health is 50 %, which holds three full
    // steps of 15 %, so +15; at 620 health 38 % is missing, two steps, so +10. Skill 70 counts
    // only the caster's own kills, and the fourth one adds nothing to +24. Skill 90 splits 101
    // damage to the lord into 50 for the caster and 51 for the lord, while a hit on the other
    // friend isn't shared. Skill 72 leaves out enemy3 at 20, so damage to him would fail the row.
    Play({
        {.skill = 45,
         .parameters = "A6 B1",
         .field = "friend 2, enemy 5",
         .changes = "me power_physical +16, friend1 power_physical +16, enemy1 power_physical 0"},
        {.skill = 46, .parameters = "A4 B1", .field = "friend 2, enemy 5", .changes = "friend1 armor_physical +14"},
        {.skill = 47, .parameters = "A6 B1", .field = "friend 2, enemy 5", .changes = "friend1 power_magical +16"},
        {.skill = 48, .parameters = "A4 B1", .field = "friend 2, enemy 5", .changes = "friend1 armor_magical +14"},
        {.skill = 49,
         .parameters = "A30",
         .field = "friend 2, friend 4, enemy 9",
         .events = "friend1 dies, friend2 dies",
         .changes = "friend1 hp -700, friend2 hp -700"},
        {.skill = 50,
         .parameters = "A30",
         .field = "enemy 3",
         .events = "enemy1 hits me 100, enemy1 burns me 100",
         .changes = "me hp -200, enemy1 hp -30"},
        {.skill = 51, .field = "friend 4, enemy 5, enemy 9", .changes = "enemy1 taunted, enemy2 taunted"},
        {.skill = 52,
         .parameters = "A10 C50 E7 G3",
         .field = "enemy 3",
         .changes = "enemy1 hp -70, enemy1 armor_physical -7, enemy1 z +3",
         .later = 3,
         .finally = "enemy1 hp -70, enemy1 armor_physical 0"},
        {.skill = 53,
         .parameters = "A80",
         .field = "enemy 3, enemy 9 power_magical=5",
         .changes = "enemy2 hp -80, me z +7"},
        {.skill = 54,
         .parameters = "A30 C5",
         .field = "friend 2, enemy 3, enemy 9",
         .events = "friend1 casts, enemy1 casts, enemy2 casts",
         .changes = "enemy1 hp -30"},
        {.skill = 55,
         .parameters = "A20 C2 D100",
         .field = "enemy 3, enemy 40",
         .changes = "enemy1 hp -20, enemy1 stunned, enemy2 hp -20, enemy2 stunned"},
        // Revives only one friend in a battle.
        {.skill = 56,
         .parameters = "A30 B0",
         .field = "friend 2, friend 4, enemy 9",
         .events = "friend1 dies, friend2 dies",
         .changes = "friend1 hp -700, friend2 dead"},
        {.skill = 57,
         .parameters = "A20 C5",
         .field = "enemy 3, enemy 7, enemy 20",
         .changes = "enemy1 hp -20, enemy1 healMulty -0.3, enemy2 hp -20, enemy3 healMulty 0",
         .later = 3,
         .finally = "enemy1 hp -20, enemy1 healMulty 0, enemy2 hp -20"},
        {.skill = 58, .parameters = "A6 B1", .field = "friend 2, enemy 5", .changes = "friend1 power_magical +16"},
        {.skill = 59,
         .parameters = "A30 C5 E2",
         .field = "enemy 3",
         .changes = "enemy1 hp -30, enemy1 power_magical -5",
         .later = 2,
         .finally = "enemy1 hp -30, enemy1 power_magical 0"},
        {.skill = 60, .parameters = "A10 B1", .field = "enemy 3", .changes = "me resisitance_magical +20"},
        {.skill = 61,
         .parameters = "A10 C0.5 D2.5",
         .field = "me power_magical=20, enemy 5",
         .seconds = 5,
         .changes = "enemy1 hp -40"},
        // An enemy who has burnt passes the fire on when he dies, even if he no longer burns.
        {.skill = 61,
         .parameters = "A10 D1.5",
         .field = "enemy 5, enemy 8",
         .chance = {1, 1},
         .events = "me healed 0, enemy1 dies",
         .seconds = 4,
         .changes = "enemy1 dead, enemy2 hp -10"},
        {.skill = 62,
         .parameters = "A60",
         .field = "friend 2, enemy 3, enemy 40",
         .events = "me dies",
         .changes = "me dead, enemy1 hp -60, enemy2 hp -60"},
        // An enemy 50 levels above the skill resists.
        {.skill = 63,
         .parameters = "A5 B5 D3",
         .field = "enemy 3, enemy 7, enemy 5 level=60, enemy 20",
         .changes = "enemy1 silenced, enemy2 silenced, enemy3 free, enemy4 free",
         .later = 3,
         .finally = "enemy1 free, enemy2 free"},
        {.skill = 64,
         .parameters = "A20 C5 E3 F5 G3",
         .field = "enemy 3, enemy -4, enemy 9",
         .changes = "enemy1 hp -20, enemy1 z +3, enemy1 armor_magical -5, enemy2 hp -20, enemy2 z -3, enemy3 z 0",
         .later = 3,
         .finally = "enemy1 hp -20, enemy1 armor_magical 0, enemy2 hp -20"},
        {.skill = 65,
         .parameters = "A10 C5 D1.2",
         .field = "enemy 3, enemy 9",
         .seconds = 3,
         .changes = "enemy1 hp -20"},
        {.skill = 65,
         .parameters = "A10 C5 D1",
         .field = "enemy 3",
         .events = "stage ends",
         .seconds = 3,
         .changes = "enemy1 hp -10"},
        // One hit in each of the two stages: although the start of the fight is announced twice in the second one, its
        // fire only starts once. The enemy stands at 0, where he also waits for the next stage.
        {.skill = 65,
         .parameters = "A10 C5 D1",
         .field = "enemy 0",
         .events = "stage ends, stage begins, stage begins",
         .seconds = 1.5f,
         .changes = "enemy1 hp -20"},
        {.skill = 66,
         .parameters = "A50 C5",
         .field = "me hp=500, friend 2 hp=500, enemy 3, enemy 9",
         .events = "me healed 40, friend1 healed 40",
         .changes = "me hp +40, friend1 hp +40, enemy1 hp -20"},
        {.skill = 67,
         .parameters = "A4 B1",
         .field = "friend 2, enemy 5",
         .changes = "enemy1 armor_magical -14, friend1 armor_magical 0, me armor_magical 0"},
        // Three hits, each with a third of the damage. The last one also lowers the armour.
        {.skill = 68,
         .parameters = "A60 C5 E2",
         .field = "enemy 3, enemy 40",
         .changes = "enemy1 hp -60, enemy1 armor_physical -5, enemy2 hp -60, enemy2 armor_physical -5",
         .later = 2,
         .finally = "enemy1 hp -60, enemy1 armor_physical 0, enemy2 hp -60"},
        // The caster's power grows with each 15 % of missing health, and falls again when he is healed.
        {.skill = 69,
         .parameters = "A5",
         .field = "enemy 3",
         .events = "enemy1 hits me 500",
         .changes = "me hp -500, me power_physical +15"},
        {.skill = 69,
         .parameters = "A5",
         .field = "enemy 3",
         .events = "enemy1 hits me 500, me healed 400, enemy1 hits me 280",
         .changes = "me hp -380, me power_physical +10"},
        {.skill = 70,
         .parameters = "A8",
         .field = "friend 2 hp=10, enemy 3 hp=10, enemy 4 hp=10, enemy 5 hp=10, enemy 6 hp=10, enemy 7",
         .events = "enemy5 hits friend1 10, me hits enemy5 5, me hits enemy1 10, me hits enemy2 10",
         .changes = "friend1 dead, enemy1 dead, enemy2 dead, enemy5 hp -5, me power_physical +16"},
        {.skill = 70,
         .parameters = "A8",
         .field = "enemy 3 hp=10, enemy 4 hp=10, enemy 5 hp=10, enemy 6 hp=10, enemy 7",
         .events = "me hits enemy1 10, me hits enemy2 10, me hits enemy3 10, me hits enemy4 10",
         .changes = "enemy1 dead, enemy2 dead, enemy3 dead, enemy4 dead, me power_physical +24"},
        {.skill = 71,
         .parameters = "A20",
         .field = "friend 2, enemy 3, enemy 12",
         .seconds = 4,
         .changes = "enemy1 hp -20, enemy2 hp -20"},
        {.skill = 72,
         .parameters = "A20 C5",
         .field = "enemy 3, enemy 7, enemy 20",
         .changes = "enemy1 hp -20, enemy2 hp -20"},
        {.skill = 73,
         .parameters = "A10",
         .field = "enemy 3, enemy 30",
         .seconds = 2.5f,
         .changes = "enemy1 hp -30, enemy2 hp -30"},
        {.skill = 74,
         .parameters = "A2",
         .field = "friend 2, enemy 3",
         .changes = "me IsImmunePhysicalHurt +1, friend1 IsImmunePhysicalHurt +1, enemy1 IsImmunePhysicalHurt 0",
         .later = 2,
         .finally = "me IsImmunePhysicalHurt 0, friend1 IsImmunePhysicalHurt 0"},
        {.skill = 75,
         .parameters = "A10 C50",
         .field = "me power_magical=20 hp=500, friend 2 hp=300, enemy 9",
         .seconds = 2.5f,
         .changes = "me hp +60, friend1 hp +60"},
        // The caster is healed twice before the stage ends, and no more between stages.
        {.skill = 75,
         .parameters = "A10",
         .field = "me hp=500, enemy 9",
         .events = "stage ends",
         .seconds = 3,
         .changes = "me hp +20"},
        {.skill = 76,
         .parameters = "A10 C50 D2.5",
         .field = "me power_magical=20 hp=500, enemy 3, enemy 9",
         .seconds = 6,
         .changes = "enemy2 hp -60, me hp +60, me free"},
        {.skill = 77,
         .parameters = "A20 D30 F50 G5",
         .field = "me power_magical=20 hp=500, friend 2 hp=500, friend 9 hp=500, enemy 3, enemy 8",
         .changes = "me hp +40, friend1 hp +40, enemy1 hp -40"},
        {.skill = 78,
         .parameters = "A40 C50",
         .field = "me power_magical=20, friend 2 hp=500, enemy 3",
         .events = "me dies",
         .changes = "me dead, friend1 hp +50"},
        {.skill = 79,
         .parameters = "A20",
         .field = "enemy 4, enemy 24, enemy -3, enemy 40",
         .changes = "enemy1 hp -20, enemy2 hp -20"},
        {.skill = 80,
         .parameters = "A5 B30 C2",
         .field = "enemy 3 resisitance_physical=80, enemy 9 maxHp=2000 resisitance_physical=100",
         .changes = "enemy2 resisitance_physical -32, enemy1 resisitance_physical 0",
         .later = 2,
         .finally = "enemy2 resisitance_physical 0"},
        {.skill = 81, .parameters = "A6 B1", .field = "enemy 3", .changes = "me power_physical +16"},
        // The friend attacks 50 % faster: his attack interval falls from 1 to 0.67 seconds.
        {.skill = 83,
         .parameters = "B50 D50 E2 F5",
         .field = "friend 2 crit_physical=40, friend 9 crit_physical=40, enemy 20",
         .changes = "friend1 crit_physical +20, friend1 curAttackInterval -0.33, friend2 crit_physical 0",
         .later = 2,
         .finally = "friend1 crit_physical 0, friend1 curAttackInterval 0"},
        {.skill = 85,
         .parameters = "A50 C50",
         .field = "me power_magical=20, friend 2 hp=300, friend 4 hp=200, enemy 9",
         .changes = "friend2 hp +60"},
        {.skill = 86,
         .parameters = "A5 B2",
         .field = "enemy 5",
         .changes = "enemy1 turned",
         .later = 2,
         .finally = "enemy1 free"},
        {.skill = 86, .parameters = "A5 B2", .field = "enemy 5 level=60", .changes = "enemy1 free"},
        {.skill = 87,
         .parameters = "A5 B2",
         .field = "enemy 3 power_magical=5, enemy 9 power_magical=40",
         .changes = "enemy2 power_magical -39, enemy1 power_magical 0",
         .later = 2,
         .finally = "enemy2 power_magical 0"},
        {.skill = 87, .parameters = "A5 B2", .field = "enemy 3 power_magical=5 level=60", .changes = "enemy1 free"},
        {.skill = 88,
         .parameters = "A10 B30",
         .field = "friend 2, enemy 5",
         .changes = "enemy1 healMulty -0.31, friend1 healMulty 0"},
        {.skill = 89,
         .parameters = "A20 C2 D100",
         .field = "enemy 3, enemy 40",
         .changes = "enemy1 hp -20, enemy1 frozen, enemy2 hp -20, enemy2 frozen"},
        {.skill = 90,
         .parameters = "B50",
         .field = "friend -4 lord, friend 2, enemy 3",
         .events = "stage begins, enemy1 hits friend2 10, enemy1 hits friend1 101",
         .changes = "friend1 hp -51, me hp -50, friend2 hp -10"},
        {.skill = 91,
         .parameters = "B20",
         .field = "enemy 3",
         .events = "enemy1 burns me 100, enemy1 cuts me 50",
         .changes = "me hp -130, enemy1 hp -20"},
    });
}

// The aura has to reach an enemy who joins for the second stage, without being added again to the
// one who already has it. B is not given and counts as 0, so the level adds nothing and the aura
// takes exactly 4.
TEST_F(Skills45To91, AuraReachesTheEnemiesOfEachStageOnce) {
    Set({.skill = 67, .parameters = "A4", .field = "enemy 5"});
    Happen("stage ends");
    Fighter* newEnemy = Place(BattleSide::Enemy);
    newEnemy->isReady = true;  // he has run to his position
    // Starts the second fight, after the new enemy has been placed and made ready.
    StartFight();
    Frames(2);
    // He joined after Set had saved the state, so his value is read directly instead of being
    // compared by ExpectChanges.
    EXPECT_EQ(newEnemy->attribute->armor_magical, -4);
    // The old enemy has now been through two starts of a fight. A value of -8 would mean that the
    // second start had applied the aura to him again.
    ExpectChanges("enemy1 armor_magical -4");
}

// A second cast replaces both riders, and they disappear when the stage ends.
TEST_F(Skills45To91, SecondCastReplacesBothSummonedRiders) {
    // A selects the fighter to summon here, as for skill 20; it is not an amount.
    Set({.skill = 82, .parameters = "A403", .field = "enemy 9"});
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(Cast());
        Seconds(2);
        // The caster and two riders make three. If the second cast left the first pair in place,
        // the list would hold five in the second round.
        EXPECT_EQ(field->userFighterList.size(), 3U);
    }
    Happen("stage ends");
    // Only the caster remains, since this field has no other friends.
    EXPECT_EQ(field->userFighterList.size(), 1U);
}

// The second cast hits an enemy who is still burning, the third one an enemy who no longer burns.
TEST_F(Skills45To91, FireSkillExtendsBurningAndRestartsItAfterItsEnd) {
    // A single fire of 2.7 seconds takes 10 health twice, as the third cast shows.
    Set({.skill = 61, .parameters = "A10 D2.7", .field = "enemy 5"});
    Cast();
    // Shorter than the 2.7 seconds of the fire, so the next cast meets an enemy who is still
    // burning.
    Seconds(2.3f);
    Cast();
    Seconds(6);
    // Five times 10. Two separate fires would take only 20 each, 40 in all; the fifth loss shows
    // that the second cast prolonged the first fire instead of starting its count anew.
    ExpectChanges("enemy1 hp -50");
    Cast();
    Seconds(4);
    // The state hasn't been saved again, so this includes the 50 from before: the third cast adds
    // a plain fire of 20.
    ExpectChanges("enemy1 hp -70");
}

TEST_F(Skills45To91, TeleportingFighterDoesNotStrikeDuringAPause) {
    Set({.skill = 53, .parameters = "A80", .field = "enemy 9"});
    ASSERT_TRUE(Cast());
    // Catches the moment between the blink and the blow. The caster starts at 0 and lands 2 in
    // front of his target, at 7 for an enemy at 9, so a position beyond 6 means that he has
    // arrived.
    ASSERT_TRUE(WaitFor([&] { return me->gameObject->Position().z > 6; }, 2));
    Time::Pause();
    // Frames go on during these two seconds although the game is paused. A blow that was timed by
    // the real clock would land now.
    RealTime(2);
    ExpectChanges("enemy1 hp 0");
    Time::Resume();
    // The blow was only put off: once game time runs again, it must still land, and just once.
    Seconds(1);
    ExpectChanges("enemy1 hp -80");
}

// The cast ends even if there is no enemy to blink to.
TEST_F(Skills45To91, TeleportSkillEndsWithoutAValidTarget) {
    Set({.skill = 53, .parameters = "A80", .field = "enemy 5"});
    ASSERT_TRUE(Cast());
    // Done after the cast has been accepted, so the target is lost while the skill is already
    // running. Made unready earlier, he could have kept the cast from starting at all.
    FighterNamed("enemy1")->isReady = false;
    Seconds(3);
    // A cast that kept waiting for a target would still be the current one after three seconds.
    EXPECT_FALSE(me->CurrentCast());
}

// The bonus ends when the lord is no longer transformed. A friend who has died meanwhile keeps it: his attributes
// aren't changed any more.
TEST_F(Skills45To91, TransformationSkillsEndWithTheTransformation) {
    Set({.skill = 84, .parameters = "A10", .field = "friend 2, friend 4, enemy 9"});
    Cast();
    ExpectChanges(
        "me power_physical +10, friend1 power_physical +10, friend2 power_physical +10, enemy1 power_physical 0");
    // He has to die before StopAct, while he still has the bonus; the check below then finds it
    // unchanged on him.
    Happen("friend2 dies");
    // Called directly in place of the end of the transformation.
    skill->StopAct();
    ExpectChanges("me power_physical 0, friend1 power_physical 0, friend2 dead, friend2 power_physical +10");

    // A new fight with a newly saved state, so nothing of the first half counts below.
    Set({.skill = 73, .parameters = "A10", .field = "enemy 3"});
    // Two casts without a frame between them, so that StopAct has to end the effects of both and
    // not only of the latest one.
    Cast(), Cast();
    skill->StopAct();
    Seconds(3);
    // Two hits of 10, as many as there were casts. A single cast left alone reaches 30 within 2.5
    // seconds, as its row in the table shows, so an effect that outlived StopAct would have taken
    // more during these three seconds.
    ExpectChanges("enemy1 hp -20");
}
