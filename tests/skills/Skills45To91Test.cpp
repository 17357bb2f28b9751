#include "skills/SkillBattle.h"

class Skills45To91 : public SkillBattle {};

TEST_F(Skills45To91, DoWhatTheySay) {
    Play({
        {.skill = 49,
         .letters = "A30",
         .field = "friend 2, friend 4, enemy 9",
         .events = "friend1 dies, friend2 dies",
         .changes = "friend1 hp -700, friend2 hp -700"},
        {.skill = 50,
         .letters = "A30",
         .field = "enemy 3",
         .events = "enemy1 hits me 100, enemy1 burns me 100",
         .changes = "me hp -200, enemy1 hp -30"},
        {.skill = 52,
         .letters = "A10 C50 E7 G3",
         .field = "enemy 3",
         .changes = "enemy1 hp -70, enemy1 armor_physical -7, enemy1 z +3",
         .later = 3,
         .finally = "enemy1 hp -70, enemy1 armor_physical 0"},
        {.skill = 53,
         .letters = "A80",
         .field = "enemy 3, enemy 9 power_magical=5",
         .changes = "enemy2 hp -80, me z +7"},
        // One alone, and never himself.
        {.skill = 56,
         .letters = "A30 B0",
         .field = "friend 2, friend 4, enemy 9",
         .events = "friend1 dies, friend2 dies",
         .changes = "friend1 hp -700, friend2 dead"},
        {.skill = 73,
         .letters = "A10",
         .field = "enemy 3, enemy 30",
         .seconds = 2.5f,
         .changes = "enemy1 hp -30, enemy2 hp -30"},
    });
}
