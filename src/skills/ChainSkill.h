#pragma once
#include "skills/BaseSkill.h"

// A projectile that bounces from enemy to enemy, never twice in a row to the same one.
class ChainSkill : public BaseSkill {
public:
    bool CheckCanCast() override { return BaseSkill::CheckCanCast() && AnyEnemy(); }

protected:
    void StartChain(int maxHits, TargetAction strike);  // shoots the projectile

    bool outlivesActor = false;  // true: the projectile keeps bouncing after the caster's death

private:
    struct Chain;
    void FlyToNextEnemy(const std::shared_ptr<Chain>& chain);
};
