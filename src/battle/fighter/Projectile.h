#pragma once
#include <functional>

#include "platform/field/EffectPlace.h"

// The projectile of a ranged fighter's normal attack. It follows its target, calls its handler once on arrival, and
// returns to the pool.
class Projectile : public EffectPlace {
public:
    int typeID = 0;  // projectile type, key in the pool
    GameObject* target = nullptr;
    GameObject* initFrom = nullptr;
    float flySpeedMul = 0;  // metres per second

    void Launch(GameObject* from, GameObject* to, float speed, std::function<void()> handler);

private:
    Routine Fly();
    void OnReachTarget();

    std::function<void()> OnHitTarget;
};

struct ProjectilePool {
    static Projectile* GetProjectile(int typeID);
    static bool ReturnProjectile(Projectile* projectile);
    static void Depose();
};
