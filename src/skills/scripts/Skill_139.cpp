#include "skills/ReactiveSkill.h"

// 互为屏障: may give the caster a shield when he is hurt.
class Skill_139 : public ReactiveSkill {
    BuffEntity* CreateBuff(Fighter* actor) override {
        const int amount = Truncate(B);
        const float seconds = C;
        return AddSheildToTarget(actor, main, seconds, amount);
    }
};
static const Registered<Skill_139> skill139(139);
