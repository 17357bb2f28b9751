#include "skills/AnsweringSkill.h"

// 互为屏障: when he is hurt, a shield may take what follows.
class Skill_139 : public AnsweringSkill {
    BuffEntity* Answer(Fighter* actor) override {
        const int amount = Truncate(B);
        const float seconds = C;
        return AddSheildToTarget(actor, main, seconds, amount);
    }
};
static const Registered<Skill_139> skill139(139);
