/*
 * Passes one projectile effect from enemy to enemy. The shared Chain carries the effect, the hits
 * left and the last fighter struck from each flight's callback to the next hop, until hits or
 * valid targets run out.
 */
#include "skills/ChainSkill.h"

#include "app/EngineUtils.h"
#include "battle/flow/BattleManager.h"

struct ChainSkill::Chain {
    EffectController* projectile;
    int remainingHits;
    Fighter* previous;
    TargetAction strike;
};

void ChainSkill::StartChain(int maxHits, TargetAction strike) {
    EffectController* projectile = ShowEffect(main, m_actor->projecticleLanuchPoint());
    FlyToNextEnemy(std::make_shared<Chain>(Chain{projectile, maxHits, m_actor, std::move(strike)}));
}

void ChainSkill::FlyToNextEnemy(const std::shared_ptr<Chain>& chain) {
    FighterList candidates = GetAllEnemy();
    std::erase(candidates, chain->previous);
    Fighter* nextTarget = GetRandomTarget(candidates);
    // The test itself counts down, so with maxHits 3 the hops see 3, 2 and 1, and the fourth call
    // stops the effect.
    if (chain->remainingHits-- <= 0 || !IsTargetValid(nextTarget) || (desposed && !outlivesActor)) {
        StopEffect(chain->projectile);
        return;
    }
    GameObject* from = chain->previous->projecticleLanuchPoint();
    chain->previous = nextTarget;
    FlyEffectTo(chain->projectile, from, nextTarget->hitPoint(), nextTarget->gameObject, [this, chain, nextTarget] {
        if (IsTargetValid(nextTarget)) {
            chain->strike(nextTarget);
        } else {
            // A target lost during the flight ends the chain, because the next call finds no hits
            // left.
            chain->remainingHits = 0;
        }
        BattleManager::instance()->StartRoutine(
            EngineUtils::UntilNextFrameDo([this, chain] { FlyToNextEnemy(chain); }));
    });
}
