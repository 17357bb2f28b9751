#include "skills/SkillBattle.h"

class Skills92To140 : public SkillBattle {};

TEST_F(Skills92To140, DoWhatTheySay) {
    Play({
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
