#include "skills/ReactiveSkill.h"

// 生死与共: may heal the caster over time when he is hurt.
class Skill_136 : public ReactiveSkill {
    BuffEntity* CreateBuff(Fighter* actor) override {
        const int heal = Truncate(B);
        const float seconds = C;
        return HealEachSecond(actor, heal, seconds, main);
    }
};
static const Registered<Skill_136> skill136(136);
