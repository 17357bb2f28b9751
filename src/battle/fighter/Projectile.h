#pragma once
#include <functional>

#include "platform/scene/Component.h"

// What a ranged fighter's normal attack sends. It follows its target, tells once that it is there, and goes back to
// its pool.
class Projectile : public Component {
public:
    int typeID = 0;  // its key in the pool
    GameObject* target = nullptr;
    GameObject* initFrom = nullptr;
    float flySpeedMul = 0;  // metres a second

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
