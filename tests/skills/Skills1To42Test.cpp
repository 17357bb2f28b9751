#include "skills/SkillBattle.h"

class Skills1To42 : public SkillBattle {};

TEST_F(Skills1To42, DoWhatTheySay) {
    Play({
        {.skill = 1,
         .letters = "A10 B2 C5 E4",
         .field = "enemy 9",
         .changes = "me armor_physical +30, me armor_magical +5",
         .later = 4,
         .finally = "me armor_physical 0, me armor_magical 0"},
        // An arrow for each enemy, and C more.
        {.skill = 4, .letters = "A50 C1", .field = "enemy 8 ranged hp=1000", .seconds = 3, .changes = "enemy1 hp -100"},
        // It never leaps back to the one it has just met, so one enemy is met once.
        {.skill = 5,
         .letters = "A40 C3",
         .field = "enemy 5",
         .changes = "enemy1 hp -40, enemy1 frozen",
         .later = 2,
         .finally = "enemy1 hp -40, enemy1 free"},
        {.skill = 5,
         .letters = "A40 C3",
         .field = "enemy 5, enemy 6",
         .chance = {0},
         .seconds = 3,
         .changes = "enemy1 hp -80, enemy2 hp -40"},
        {.skill = 15,
         .letters = "A100 C5",
         .field = "enemy 3, enemy 7, enemy 20",
         .changes = "enemy1 hp -100, enemy1 slowed, enemy2 hp -100, enemy2 slowed, enemy3 free",
         .later = 3,
         .finally = "enemy1 hp -100, enemy2 hp -100, enemy1 free, enemy2 free"},
        {.skill = 20, .letters = "A402", .field = "enemy 9", .seconds = 1, .changes = "friends +1"},
        {.skill = 20, .letters = "A402", .field = "enemy 9", .events = "stage ends", .changes = "friends 0"},
        {.skill = 21, .letters = "A30 C2", .field = "enemy 9", .changes = "enemy1 hp -60"},
        {.skill = 22, .letters = "A30", .field = "enemy 9", .changes = "enemy1 hp -30"},
        // The weakest first, each a tenth less than the one before.
        {.skill = 27,
         .letters = "A100",
         .field = "friend 1 hp=500, friend 2 hp=900, friend 3 hp=200, friend 4 hp=400, enemy 9",
         .seconds = 3,
         .changes = "friend3 hp +100, friend4 hp +90, friend1 hp +81"},
        // There and back: who stands on the way is struck twice.
        {.skill = 30,
         .letters = "A20",
         .field = "enemy 4, enemy 12, enemy -9",
         .seconds = 5,
         .changes = "enemy1 hp -40, enemy2 hp -40"},
        // At 20 of 100 health below C it kills; above, each missing share of health adds D of it.
        {.skill = 38, .letters = "A100 C25 D50", .field = "enemy 5, enemy 6 hp=200", .changes = "enemy2 dead"},
        {.skill = 38, .letters = "A100 C25 D50", .field = "enemy 5 hp=600", .changes = "enemy1 hp -120"},
    });
}
