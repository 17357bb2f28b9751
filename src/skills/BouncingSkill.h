#pragma once
#include "skills/BaseSkill.h"

// A bolt that leaps from enemy to enemy, never twice in a row to the same one.
class BouncingSkill : public BaseSkill {
public:
    bool CheckCanCast() override { return BaseSkill::CheckCanCast() && AnyEnemy(); }

protected:
    void Bounce(int hops, TargetAction strike);  // the row's main effect

    bool outlivesActor = false;  // the bolt goes on when its caster's skills have ended

private:
    struct Chain;
    void Hop(const std::shared_ptr<Chain>& chain);
};
