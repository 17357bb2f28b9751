#include "skills/SkillBattle.h"

class Skills92To140 : public SkillBattle {};

TEST_F(Skills92To140, DoWhatTheySay) {
    Play({
        {.skill = 104,
         .letters = "A404",
         .field = "friend 2, friend 4, enemy 30",
         .events = "friend1 dies, friend2 dies",
         .seconds = 1,
         .changes = "friends -1, friend1 dead, friend2 dead"},
        {.skill = 121,
         .letters = "A8 B1",
         .field = "friend 2, enemy 5",
         .changes = "me resisitance_magical +18, friend1 resisitance_magical +18, enemy1 resisitance_magical 0"},
        {.skill = 121,
         .letters = "A8",
         .field = "friend 2, enemy 5",
         .events = "me dies",
         .changes = "me dead, friend1 resisitance_magical 0"},
    });
}
