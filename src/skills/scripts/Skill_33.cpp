#include "skills/HealSkill.h"

// 回春: heals the weakest friend over time.
class Skill_33 : public HealOverTimeSkill {
    void OnCastAnimaLanuch() override { HealOverTime(GetWeakestFriend()); }
};
static const Registered<Skill_33> skill33(33);
