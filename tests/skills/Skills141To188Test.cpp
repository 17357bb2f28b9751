#include "skills/SkillBattle.h"

class Skills141To188 : public SkillBattle {};

TEST_F(Skills141To188, DoWhatTheySay) {
    Play(std::vector<SkillCase>{});
}
