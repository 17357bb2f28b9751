#include "skills/SkillBattle.h"

class Skills45To91 : public SkillBattle {};

TEST_F(Skills45To91, DoWhatTheySay) {
    Play({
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
        {.skill = 73,
         .letters = "A10",
         .field = "enemy 3, enemy 30",
         .seconds = 2.5f,
         .changes = "enemy1 hp -30, enemy2 hp -30"},
    });
}
