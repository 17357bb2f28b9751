/*
 * Flies projectiles from one object to another, reports their arrival and keeps them for later
 * launches. Launch stores the target and the handler and starts Fly, which moves the projectile
 * one step per frame. On arrival OnReachTarget calls the handler and returns the projectile to the
 * pool under its type ID. The templates at the end define the looks: an ink trail, mostly with
 * looping particles.
 */
#include "battle/fighter/Projectile.h"

#include <glm/geometric.hpp>

#include "app/GameFactory.h"
#include "app/fx/ObjectPool.h"
#include "platform/base/Numbers.h"
#include "platform/field/Particles.h"
#include "platform/scene/Time.h"

static constexpr float HitDistance = 0.1f;

void Projectile::Launch(GameObject* from, GameObject* to, float speed, std::function<void()> handler) {
    initFrom = from;
    target = to;
    flySpeedMul = speed;
    OnHitTarget = std::move(handler);
    // A reused projectile still lies where its last flight ended, so it is moved before it becomes
    // visible.
    gameObject->SetPosition(from->Position());
    PutBetween(from, to);
    gameObject->SetActive(true);
    StartRoutine(Fly());
}

Routine Projectile::Fly() {
    co_await NextFrame();
    glm::vec3 targetPosition = target->Position();  // last known position, still used after the target is destroyed
    while (true) {
        if (Exists(target)) targetPosition = target->Position();
        gameObject->LookAt(targetPosition);
        const glm::vec3 offset = targetPosition - gameObject->Position();
        const float distance = glm::length(offset);
        // Leaving the loop here also keeps the division below away from a distance of 0.
        if (distance <= HitDistance) break;
        const float step = flySpeedMul * Time::Delta();
        const bool isStillFlying =
            flySpeedMul > 0 && step < distance;  // a projectile without a speed arrives immediately
        // With speed 10 and a delta of 0.02 the step is 0.2. At a distance of 0.15 the projectile
        // is put on the target, and the next frame measures 0 and ends the flight.
        gameObject->SetPosition(isStillFlying ? gameObject->Position() + offset / distance * step : targetPosition);
        co_await NextFrame();
    }
    OnReachTarget();
}

void Projectile::OnReachTarget() {
    // The handler is taken out of the member first, so the pooled projectile doesn't hold on to it
    // and what it captured.
    const std::function<void()> handler = std::exchange(OnHitTarget, nullptr);
    if (handler) handler();
    // Comes last, so that the projectile isn't available for another launch while the handler
    // still runs.
    ProjectilePool::ReturnProjectile(this);
}

static ObjectPool<Projectile, int> projectiles;

Projectile* ProjectilePool::GetProjectile(int typeID) {
    return projectiles.Get(typeID, GameFactory::CreateProjectile);
}

bool ProjectilePool::ReturnProjectile(Projectile* projectile) {
    if (!Exists(projectile)) return false;
    projectile->gameObject->SetActive(false);
    return projectiles.Return(projectile->typeID, projectile);
}

void ProjectilePool::Depose() {
    projectiles.Clear();
}

Projectile* GameFactory::CreateProjectile(int typeID) {
    auto* projectile = CreateObjectOrPlaceholder(ProjectilePrefix, std::to_string(typeID), "Null")->Get<Projectile>();
    // Set even if the placeholder was created, because ReturnProjectile uses it as the pool key.
    projectile->typeID = typeID;
    return projectile;
}

static void AddTrail(Projectile& projectile, Color color, float size) {
    auto* trail = projectile.gameObject->Add<InkTrail>();
    trail->color = color;
    trail->drawOrder = -1;  // behind the bodies
    if (size == 0) return;  // size 0, for arrows: only the trail is drawn
    auto* particles = GameObject::CreateWith<Particles>("look", projectile.gameObject);
    particles->look = Particles::Look::Splash;
    particles->color = color;
    particles->size = size;
    particles->isLooping = true;
    particles->Play();
}
// The number at the end of each path is the type ID that CreateProjectile asks for.
static const Template<Projectile> projectile("Prefabs/Projectile/Projectile1",
                                             [](Projectile& arrow) { AddTrail(arrow, Ink::Black, 0); });
static const Template<Projectile> spell("Prefabs/Projectile/Projectile2",
                                        [](Projectile& spell) { AddTrail(spell, Ink::Indigo, 0.8f); });
static const Template<Projectile> iceArrow("Prefabs/Projectile/Projectile3", [](Projectile& arrow) {
    AddTrail(arrow, Color::Bytes(92, 136, 176), 0.4f);
});
static const Template<Projectile> fireArrow("Prefabs/Projectile/Projectile4", [](Projectile& arrow) {
    AddTrail(arrow, Color::Bytes(196, 74, 32), 0.4f);
});
static const Template<Projectile> breath("Prefabs/Projectile/Projectile5",
                                         [](Projectile& breath) { AddTrail(breath, Ink::Red, 1.2f); });
// The placeholder that CreateProjectile names for type IDs without a template of their own.
static const Template<Projectile> stone("Prefabs/Projectile/ProjectileNull",
                                        [](Projectile& stone) { AddTrail(stone, Ink::Black, 0.5f); });
