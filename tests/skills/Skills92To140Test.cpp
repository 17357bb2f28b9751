/*
 * Checks the effects of skills numbered between 92 and 140 in small staged fights. Most checks are
 * table rows handed to Play, which name a skill, the fighters and events around it, and the
 * expected differences from the starting state, so that 0 means unchanged. Where a row can't
 * express the check, a test drives the scene by hand: Set builds it, Cast starts the skill, Happen
 * triggers events, Seconds lets time pass and ExpectChanges compares. Set has to come first,
 * because it replaces the scene that the other calls work on.
 */
#include "battle/lord/Lord.h"
#include "skills/BaseSkill.h"
#include "skills/SkillBattle.h"

// Adds nothing to its base; the separate type gives these tests a suite name of their own, and
// GoogleTest creates a new instance for each TEST_F.
class Skills92To140 : public SkillBattle {};

// Fighters are numbered per side in the order in which the field lists them, so in the row for
// skill 107 enemy2 and enemy3 are the ones placed at 5 and 8. The values in finally are counted
// from the start as well, not from the first check: skill 109 expects enemy1 at hp -10 both times,
// while his lost power_physical has come back to 0.
TEST_F(Skills92To140, Skills92To140HaveTheirDescribedEffects) {
    // The skill has level 10, and some parameters grow with it: A40 B1 of skill 96 makes 40 + 1 x
    // 10 = 50 damage. Other sums behind the rows: skill 92 lifts health from 300 to 1120, the
    // raised maximum. Skill 104 loses two friends but ends at friends -1, so one fighter has
    // joined. Skill 129 takes 8 off the 50 damage while its bonus holds. Skill 136 heals 90
    // against 20 lost, hence +70. Skill 139 lets the two hits of 10 through, but not the one of
    // 30.
    Play({
        {.skill = 92,
         .parameters = "A100 B2 C5",
         .field = "me hp=300, enemy 9",
         .changes = "me hp +820, me maxHp +120, me resisitance_physical +5"},
        {.skill = 93,
         .parameters = "A3",
         .field = "friend -4 lord, enemy 9",
         .seconds = 1.4f,
         .changes = "friend1 mana +4"},
        {.skill = 96, .parameters = "A40 B1", .field = "enemy 3, enemy 9", .changes = "enemy1 hp -50"},
        {.skill = 97, .parameters = "A5", .field = "enemy 3, enemy 50", .changes = "enemy1 hp -5, enemy2 hp -5"},
        // The caster can only be hurt by himself: by his own hit of 5, and by his fire, which takes 10 health four
        // times, since a second fire starts with the next stage.
        {.skill = 98,
         .parameters = "A10",
         .field = "enemy 3",
         .events = "enemy1 hits me 100, enemy1 burns me 100, me hits me 5, stage begins",
         .seconds = 1.3f,
         .changes = "me hp -45"},
        {.skill = 99,
         .field = "enemy 3",
         .events = "enemy1 hits me 100, enemy1 burns me 100, me hits me 5",
         .changes = "me hp -5"},
        {.skill = 100,
         .parameters = "A10 B3",
         .field = "enemy 3 level=12, enemy 40",
         .chance = {0.9},
         .changes = "enemy1 free, enemy2 silenced",
         .later = 3,
         .finally = "enemy2 free"},
        {.skill = 101, .parameters = "A10 B1", .field = "enemy 3", .changes = "me suck_blood +20"},
        {.skill = 102, .parameters = "B9", .field = "enemy 3 lord", .seconds = 5, .changes = "enemy1 mana 0"},
        {.skill = 103,
         .parameters = "A40",
         .field = "me hp=500, friend 2 hp=500, enemy 9",
         .events = "enemy1 hits friend1 7, enemy1 burns me 50",
         .changes = "friend1 hp +3, me hp +10"},
        {.skill = 104,
         .parameters = "A404",
         .field = "friend 2, friend 4, enemy 30",
         .events = "friend1 dies, friend2 dies",
         .seconds = 1,
         .changes = "friends -1, friend1 dead, friend2 dead"},
        {.skill = 105,
         .parameters = "A5",
         .field = "friend -3, enemy 3",
         .events = "me dies",
         .seconds = 2.5f,
         .changes = "me dead",
         .later = 3,
         .finally = "me dead, enemy1 dead"},
        // No enemy is cursed if the stage is over when the caster dies.
        {.skill = 105,
         .parameters = "A5",
         .field = "friend -3, enemy 3",
         .events = "stage ends, me dies",
         .seconds = 5,
         .changes = "me dead"},
        {.skill = 106,
         .parameters = "A10",
         .field = "me hp=100, enemy 3 hp=150, enemy 9",
         .seconds = 5,
         .changes = "enemy1 hp -30"},
        {.skill = 106,
         .parameters = "A10",
         .field = "me hp=100, enemy 3 hp=180, enemy 9",
         .seconds = 5,
         .changes = "enemy1 hp -40"},
        {.skill = 107,
         .parameters = "A10 C2",
         .field = "enemy 3, enemy 5, enemy 8, enemy 9",
         .changes = "enemy2 hp -10, enemy3 hp -10"},
        {.skill = 108,
         .parameters = "A10 C2",
         .field = "enemy 4, enemy 5, enemy 8, enemy 12",
         .changes = "enemy2 hp -10, enemy3 hp -10"},
        {.skill = 109,
         .parameters = "A10",
         .field = "enemy 3 power_physical=30, enemy 40 power_physical=30",
         .chance = {50, 0.3, 50, 0.5},
         .changes = "enemy1 hp -10, enemy2 hp -10, enemy1 power_physical -30, enemy2 power_physical 0",
         .later = 5,
         .finally = "enemy1 hp -10, enemy2 hp -10, enemy1 power_physical 0"},
        // A friend 10 levels above the skill resists it with a chance of 30 %.
        {.skill = 110,
         .field = "friend 2 level=20, enemy 9",
         .chance = {0.8, 0.4},
         .changes = "friend1 IsImmunePhysicalHurt 0, friend1 IsImmuneMagicalHurt 0, me IsImmunePhysicalHurt +1",
         .later = 4,
         .finally = "me IsImmunePhysicalHurt 0"},
        {.skill = 110,
         .field = "friend 2 level=20, enemy 9",
         .chance = {0.6, 0.6, 0.6},
         .changes = "friend1 IsImmuneMagicalHurt +1, me IsImmuneMagicalHurt +1"},
        {.skill = 111,
         .parameters = "A10",
         .field = "friend 5, enemy 3, enemy 12",
         .changes = "friend1 free, enemy1 hp -10, enemy1 silenced, enemy2 hp -10, enemy2 silenced"},
        {.skill = 113,
         .parameters = "A10",
         .field = "enemy 3, enemy 5 power_physical=9, enemy 7 power_physical=9",
         .changes = "enemy2 hp -10, enemy2 stunned, enemy3 free"},
        {.skill = 114, .parameters = "A10", .field = "enemy 3, enemy 40", .changes = "enemy1 hp -10, enemy2 hp -10"},
        {.skill = 115,
         .parameters = "A10",
         .field = "enemy 3 hp=500, enemy 5 hp=500, enemy 7",
         .changes = "enemy2 hp -10"},
        {.skill = 116, .parameters = "A5 B1", .field = "enemy 3", .changes = "me power_magical +15"},
        {.skill = 117,
         .parameters = "A10 C50",
         .field = "me hp=900 power_magical=20, friend 2 hp=500, enemy 9",
         .changes = "friend1 hp +20"},
        // Two of the three enemies are chosen, but the one 20 levels above the skill resists.
        {.skill = 118,
         .field = "enemy 3, enemy 5, enemy 7 level=30",
         .chance = {2, 0, 0.5},
         .changes = "enemy1 free, enemy2 frozen, enemy3 free",
         .later = 4,
         .finally = "enemy2 free"},
        {.skill = 119,
         .parameters = "A10",
         .field = "friend 5, enemy 3, enemy 12",
         .changes = "enemy1 hp -10, enemy2 hp -10"},
        {.skill = 120,
         .field = "me hp=500, enemy 3",
         .events = "enemy1 hits me 100, enemy1 burns me 50",
         .changes = "me hp +150"},
        {.skill = 121,
         .parameters = "A8",
         .field = "friend 2, enemy 5",
         .events = "me dies",
         .changes = "me dead, friend1 resisitance_magical 0"},
        // The caster's bonus and protection end when a sworn brother on his own side dies, but not when one on the
        // enemy's side does.
        {.skill = 129,
         .parameters = "A0.2 B0.3 C7 D8 E9",
         .field = "me power_magical=50, enemy 3 typeID=9, enemy 5",
         .events = "enemy1 dies, enemy2 hits me 25, enemy2 burns me 25",
         .changes = "me hp -42, me power_magical +10, enemy1 dead"},
        {.skill = 129,
         .parameters = "A0.2 B0.3 C7 D8 E9",
         .field = "me power_magical=50, friend 2 typeID=9, enemy 5",
         .events = "friend1 dies, enemy1 hits me 25",
         .changes = "me hp -25, me power_magical 0, friend1 dead"},
        {.skill = 134,
         .parameters = "A10 B0.2",
         .field = "me power_physical=50 armor_magical=50, enemy 5",
         .changes = "me power_physical +5, me armor_magical +10"},
        // A second hit doesn't start another immunity while the first one lasts. Damage from `events` ignores immunity.
        {.skill = 133,
         .parameters = "A50 B3",
         .field = "enemy 3",
         .chance = {0.1, 0.9, 0.1, 0.1},
         .events = "enemy1 burns me 10, enemy1 burns me 10",
         .seconds = 1,
         .changes = "me hp -20, me IsImmuneMagicalHurt +1, me IsImmunePhysicalHurt 0",
         .later = 3,
         .finally = "me hp -20, me IsImmuneMagicalHurt 0"},
        {.skill = 136,
         .parameters = "A100 B30 C3",
         .field = "me hp=500, enemy 3",
         .events = "enemy1 hits me 10, enemy1 hits me 10",
         .seconds = 5,
         .changes = "me hp +70"},
        {.skill = 137,
         .parameters = "A20 B100 C5",
         .field = "enemy 3",
         .events = "me strikes enemy1",
         .changes = "me curAttackInterval -0.167, enemy1 hp -1, enemy1 stunned"},
        {.skill = 138,
         .parameters = "A3 B100 C5",
         .field = "enemy 3",
         .events = "me strikes enemy1",
         .changes = "me projectileTypeID +3, enemy1 hp -1, enemy1 frozen"},
        {.skill = 139,
         .parameters = "A100 B30 C3",
         .field = "enemy 3",
         .events = "enemy1 hits me 10, enemy1 hits me 10, enemy1 hits me 30",
         .changes = "me hp -20"},
        {.skill = 140,
         .parameters = "A100 B0.05 C2",
         .field = "enemy 3, enemy 5",
         .events = "me strikes enemy1, me strikes enemy2",
         .seconds = 3,
         .changes = "enemy1 hp -101, enemy2 hp -1"},
    });
}

// Runs one row per skill from short lists, since these skills differ only in the attribute they
// raise. The attribute name is pasted into the row's text, so it must be spelled exactly as in the
// other rows, including resisitance.
TEST_F(Skills92To140, AttributeSkillsRaiseTheirAttribute) {
    struct Case {
        int id;
        std::string attribute;
    };
    // Skills that raise the attribute for the caster and his friends alike.
    const Case auras[] = {{112, "armor_physical"},   {121, "resisitance_magical"},  {122, "chuantou_physical"},
                          {123, "chuantou_magical"}, {124, "resisitance_physical"}, {125, "suck_blood"},
                          {126, "mana_suckPercent"}, {127, "skill_cd_reduce"}};
    // A8 B1 at skill level 10 gives 8 + 1 x 10 = 18. The enemy is part of the check: his 0 shows
    // that the bonus stays on the caster's side.
    for (const auto& [id, attribute] : auras)
        Play({.skill = id,
              .parameters = "A8 B1",
              .field = "friend 2, enemy 5",
              .seconds = 0.1f,
              .changes = "me " + attribute + " +18, friend1 " + attribute + " +18, enemy1 " + attribute + " 0"});
    // Skills that raise an attribute of the caster by a percentage of its value.
    const Case own[] = {{131, "power_physical"}, {132, "armor_physical"}, {135, "power_magical"}};
    // The attribute starts at 50 because the bonus is relative: 10 % of 50 is 5, whereas 10 % of
    // nothing would leave no change to see.
    for (const auto& [id, attribute] : own)
        Play({.skill = id,
              .parameters = "A10",
              .field = "me " + attribute + "=50, enemy 5",
              .seconds = 0.1f,
              .changes = "me " + attribute + " +5"});
}

// Needs manual steps because a table row has no way to stop a skill halfway.
TEST_F(Skills92To140, SlowingAuraEndsWithItsSkill) {
    Set({.skill = 95, .parameters = "A5 B25", .field = "enemy 3, enemy 9"});
    ASSERT_TRUE(Cast());
    // Both enemies must be seen slowed first; otherwise the check for free at the end would also
    // pass if the skill had never worked.
    Seconds(1);
    ExpectChanges("enemy1 slowed, enemy2 slowed");
    // No time passes between this call and the next check, so stopping the skill has to release
    // the slowed enemies at once and not on a later frame.
    skill->StopAct();
    ExpectChanges("enemy1 free, enemy2 free");
}

// Cast reports by its return value whether the skill could start, and a missing target must make
// it return false. Each Set builds a new scene, so the two halves don't influence each other.
TEST_F(Skills92To140, SkillsWithoutAValidTargetCannotBeCast) {
    Set({.skill = 96, .parameters = "A5", .field = "friend 2"});
    EXPECT_FALSE(Cast());  // there is no enemy
    // The row for skill 102 in the table above has an enemy at the same place, but marked as lord.
    // That one word decides whether the cast is possible.
    Set({.skill = 102, .parameters = "B5", .field = "enemy 3"});
    EXPECT_FALSE(Cast());  // no enemy lord whose mana could be frozen
}

// The same skill takes 10 health from an enemy in the table above. Here the target belongs to the
// caster's side by the time the effect lands, and the same 10 is added instead.
TEST_F(Skills92To140, AttackingSkillHealsATargetThatHasChangedSides) {
    // Health starts at 500, below the maximum, so that there is room for the healing to show.
    Set({.skill = 115, .parameters = "A10", .field = "enemy 3 hp=500"});
    ASSERT_TRUE(Cast());
    // The side changes after the cast has been accepted and before time moves on, so the skill is
    // already on its way to a target it chose as an enemy. The fighter keeps the name enemy1
    // despite his new side.
    FighterNamed("enemy1")->curSide = BattleSide::User;
    Seconds(2);
    ExpectChanges("enemy1 hp +10");
}

// No cast is needed: the skill is passive and reacts to the hits as soon as Set has put it in
// place.
TEST_F(Skills92To140, FatalHitTriggersInvulnerabilityOnlyOnce) {
    Set({.skill = 130, .parameters = "A2", .field = "me hp=50, enemy 3"});
    // The first hit of 80 would kill a fighter with 50 health, but leaves him 1, hence -49. The
    // second follows at once and must do nothing, since the protection counted by wudi is already
    // active.
    Happen("enemy1 hits me 80, enemy1 hits me 80");
    ExpectChanges("me hp -49, me wudi +1");
    // Longer than the 2 seconds given by A2, so the protection has run out, while health stays at
    // 1.
    Seconds(2.5f);
    ExpectChanges("me hp -49, me wudi 0");
    // The same hit as before now kills, which proves that the rescue isn't available a second
    // time.
    Happen("enemy1 hits me 80");
    ExpectChanges("me dead");
}

// The caster is no lord here, so the skill is also added by hand to a friend who is one, and the
// effect is read from that friend.
TEST_F(Skills92To140, ManaRegenerationSkillAffectsOnlyLords) {
    Set({.skill = 128, .parameters = "A100", .field = "friend 2 lord, enemy 3"});
    // The cast succeeds only because the field marks friend1 as lord; without that word the result
    // would be null and the next line would dereference it. The fighter keeps ownership of the
    // attributes.
    auto* lord = dynamic_cast<LordBattleAttribute*>(FighterNamed("friend1")->attribute.get());
    // Has to be read before the skill is added, because Init changes the value in place.
    const float before = lord->mana_Increase;
    // Adding the skill and initialising it are separate steps. Init gets the new owner and the
    // first entry of the caster's normalSkillList, so that list must not be empty.
    BaseSkill::AddSkillToTarget(FighterNamed("friend1")->gameObject, 128)
        ->Init(FighterNamed("friend1"), me->attribute->normalSkillList[0], nullptr);
    // The skill makes this number smaller, not larger. Only the direction is checked, not the
    // amount.
    EXPECT_LT(lord->mana_Increase, before);
}
