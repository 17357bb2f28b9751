/*
 * Checks that skill 187 costs an enemy 30 health and its caster nothing.
 */
#include "skills/SkillBattle.h"

class Skills141To188 : public SkillBattle {};

TEST_F(Skills141To188, DoWhatTheySay) {
    Play({
        {.skill = 187, .letters = "A10", .field = "enemy 9", .changes = "enemy1 hp -30"},
        {.skill = 187, .letters = "A10", .changes = "me hp 0"},
    });
}
