/*
 * Hands out effects by name, creating them through GameFactory, and takes them back or destroys
 * them if dontPutInPool is set.
 */
#include "app/fx/EffectPool.h"

#include "app/GameFactory.h"
#include "app/fx/EffectController.h"
#include "app/fx/ObjectPool.h"

static ObjectPool<EffectController> effectMap;

EffectController* EffectPool::GetEffect(const std::string& effectName) {
    return effectMap.Get(effectName.empty() ? NullEffect : effectName, GameFactory::CreateEffect);
}

bool EffectPool::ReturnEffect(EffectController* backEffect) {
    if (!Exists(backEffect)) return false;
    // Detached first, so that the effect doesn't depend on its former parent's lifetime.
    backEffect->gameObject->Detach();
    if (!backEffect->dontPutInPool) return effectMap.Return(backEffect->effectName, backEffect);
    Destroy(backEffect->gameObject);
    return true;
}

void EffectPool::Depose() {
    effectMap.Clear();
}
