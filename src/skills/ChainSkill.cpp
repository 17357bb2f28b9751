#include "skills/ChainSkill.h"

#include "app/EngineUtils.h"
#include "battle/flow/BattleManager.h"

struct ChainSkill::Chain {
    EffectController* bolt;
    int left;
    Fighter* previous;
    TargetAction strike;
};

void ChainSkill::Bounce(int hops, TargetAction strike) {
    EffectController* bolt = ShowEffect(main, m_actor->projecticleLanuchPoint());
    Hop(std::make_shared<Chain>(Chain{bolt, hops, m_actor, std::move(strike)}));
}

void ChainSkill::Hop(const std::shared_ptr<Chain>& chain) {
    FighterList candidates = GetAllEnemy();
    std::erase(candidates, chain->previous);
    Fighter* next = GetRandomTarget(candidates);
    if (chain->left-- <= 0 || !IsTargetValid(next) || (desposed && !outlivesActor)) {
        StopEffect(chain->bolt);
        return;
    }
    GameObject* from = chain->previous->projecticleLanuchPoint();
    chain->previous = next;
    FlyEffectTo(chain->bolt, from, next->hitPoint(), next->gameObject, [this, chain, next] {
        if (IsTargetValid(next)) {
            chain->strike(next);
        } else {
            chain->left = 0;
        }
        BattleManager::instance()->StartRoutine(EngineUtils::UntilNextFrameDo([this, chain] { Hop(chain); }));
    });
}
