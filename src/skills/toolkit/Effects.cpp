/*
 * Takes effects from the pool, shows them and ties the skill's hits to them. A strike is passed as
 * a callback that runs when the effect acts, reaches its target or touches a fighter, so targets
 * are checked again at that moment. Effects shown through ShowEffect report their end to
 * ForgetEffect, which keeps m_keptEffects free of entries that already belong to somebody else.
 * Repeated hits run as routines under one shared name, by which they can be stopped together.
 */
#include <algorithm>
#include <glm/geometric.hpp>

#include "app/EngineUtils.h"
#include "app/fx/DrawAdjusters.h"
#include "app/fx/EffectController.h"
#include "app/fx/EffectParts.h"
#include "app/fx/EffectPool.h"
#include "app/fx/MoveInLine.h"
#include "battle/flow/BattleManager.h"
#include "platform/field/Body.h"
#include "skills/BaseSkill.h"
#include "skills/FlyToFighter.h"

// This file implements the functions of BaseSkill for effects, projectiles and repeated hits. Projectiles and hits that
// have started continue after the caster's death.

static constexpr const char* VolleyRoutine = "Volley";

// Forwards to the version for game objects, so the effect is attached in the same way and also
// reports its end.
EffectController* BaseSkill::ShowEffect(const std::string& name, const Fighter* target, Action onAct) {
    return ShowEffect(name, target->gameObject, std::move(onAct));
}

EffectController* BaseSkill::ShowEffect(const std::string& name, GameObject* point, Action onAct) {
    EffectController* effect = EffectPool::GetEffect(name);
    // The first callback runs at the end of the effect and removes it from the kept ones; the
    // second is the caller's action. Forgetting an effect that was not kept does nothing.
    effect->ShowAt(
        point, [this, effect] { ForgetEffect(effect); }, std::move(onAct));
    return effect;
}

EffectController* BaseSkill::ShowEffect(const std::string& name, const glm::vec3& position, Action onAct,
                                        const glm::quat& rotation) {
    EffectController* effect = EffectPool::GetEffect(name);
    effect->ShowAt(
        position, rotation, [this, effect] { ForgetEffect(effect); }, std::move(onAct));
    return effect;
}

// Takes the call by value because the coroutine outlives its caller's statement: the copy lives in
// the coroutine's frame, where a reference would be left dangling.
static Routine CallOnceFighting(std::function<void()> call) {
    co_await Until([] { return BattleManager::instance()->curState == BattleState::Fighting; });
    call();
}

// For effects requested before the fight has begun: the main effect appears on the caster once the
// battle state is Fighting.
void BaseSkill::ShowMainOnceFighting() {
    StartRoutine(CallOnceFighting([this] { ShowEffect(main, m_actor); }));
}

// --- Effects that end with the cast or the skill. One that has ended earlier returns to the pool and may be reused by
// another skill, so it is removed from the list.

void BaseSkill::ForgetEffect(const EffectController* effect) {
    std::erase_if(m_keptEffects, [effect](const KeptEffect& kept) { return kept.effect == effect; });
}

// Returns the effect it was given, so that showing and keeping fit into one expression. The flag
// decides whether StopKeptEffects(false) already ends it.
EffectController* BaseSkill::KeepEffect(EffectController* effect, bool stopsAfterCast) {
    m_keptEffects.push_back({effect, stopsAfterCast});
    return effect;
}

EffectController* BaseSkill::KeepWhileCasting(EffectController* effect) {
    return KeepEffect(effect, true);
}

EffectController* BaseSkill::KeepWhileAlive(EffectController* effect) {
    return KeepEffect(effect, false);
}

void BaseSkill::StopEffect(EffectController* effect) {
    // Forgotten first, so that the entry is gone whether or not the effect is still running. If
    // stopping reports the end again, ForgetEffect finds nothing to remove.
    ForgetEffect(effect);
    if (Exists(effect) && effect->gameObject->ActiveSelf()) effect->StopShowWithReturn();
}

void BaseSkill::StopKeptEffects(bool alsoAlive) {
    // Loops over a copy, because StopEffect erases from m_keptEffects and would invalidate the
    // iterators. With alsoAlive false, only the effects tied to the cast end.
    for (const KeptEffect& kept : std::vector(m_keptEffects))
        if (kept.stopsAfterCast || alsoAlive) StopEffect(kept.effect);
}

// --- Hits on areas and targets

void BaseSkill::Blast(const Fighter* target, float radius, TargetAction strike) {
    // The position is read now, so the blast stays where the target stood, even if he walks away
    // before it acts.
    if (IsTargetValid(target)) Blast(target->gameObject->Position(), radius, std::move(strike));
}

void BaseSkill::Blast(const glm::vec3& center, float radius, TargetAction strike) {
    ShowAreaEffect(center, radius, [this, center, radius, strike = std::move(strike)] {
        // The enemies are looked up when the effect acts, so those who have left the circle escape
        // and newcomers are hit. Each is tested again because an earlier strike in the loop may
        // have killed him.
        for (Fighter* enemy : GetEenmyInCircle(center, radius))
            if (IsTargetValid(enemy)) strike(enemy);
    });
}

void BaseSkill::ShowAreaEffect(const glm::vec3& center, float radius, Action onAct) {
    auto* groundEffect = ShowEffect(main, center, std::move(onAct))->Get<GroundEffect>();
    // Effects without a GroundEffect keep their own size, as do those whose radius is unlimited.
    if (groundEffect && radius < UnlimitedRadius) groundEffect->SetRadius(radius);
}

// Strikes enemies within the given angle to each side of the caster's front. The drawing is fitted
// to those standing there at the start, while the strike looks them up again when the effect acts.
void BaseSkill::Sweep(float degrees, float radius, TargetAction strike) {
    constexpr float MaxVisibleRadius = 8;  // largest drawn radius: a larger one would cover the ground behind the fight
    // The blade sweeps over the side on which the victims are drawn, or over both.
    const auto drawnZ = [](const Fighter* fighter) {  // grows to the right
        // Adds the offset of the body to the position on the field, since the side must match what
        // the player sees and not only the logical place.
        return fighter->gameObject->Position().z + fighter->Get<BodyRoot>()->StandingOffset().z;
    };
    bool hitsLeft = false, hitsRight = false;
    for (const Fighter* enemy : GetEnemyInFrontSector(degrees, radius))
        (drawnZ(enemy) < drawnZ(m_actor) ? hitsLeft : hitsRight) = true;
    EffectController* sweepEffect = ShowEffect(main, m_actor, [=, this] {
        for (Fighter* enemy : GetEnemyInFrontSector(degrees, radius))
            if (IsTargetValid(enemy)) strike(enemy);
    });
    // Only the drawing is limited: with a radius of 12 the sector is drawn at 8, yet enemies up to
    // 12 are struck. Victims on both sides widen it to 180 degrees each way, a full circle.
    if (auto* groundEffect = sweepEffect->Get<GroundEffect>())
        groundEffect->SetSector(std::min(radius, MaxVisibleRadius), hitsLeft && hitsRight ? 180 : degrees);
    // Turns the effect along the z axis towards the victims, to the right if there are some on
    // both sides. Without victims it keeps its direction.
    if (hitsLeft || hitsRight)
        sweepEffect->gameObject->LookAt(sweepEffect->gameObject->Position() + glm::vec3(0, 0, hitsRight ? 1 : -1));
}

void BaseSkill::PointEffectAtTarget(const std::string& name, Fighter* target, TargetAction strike) {
    if (!IsTargetValid(target)) return;
    ShowEffect(name, target, [target, strike = std::move(strike)] {
        // The target may have died between the showing and the moment the effect acts.
        if (IsTargetValid(target)) strike(target);
    });
}

void BaseSkill::FlyEffectToTarget(const std::string& name, Fighter* target, TargetAction strike, GameObject* from) {
    if (!IsTargetValid(target)) return;
    // Without a starting point the projectile leaves from the caster's launch point.
    if (!from) from = m_actor->projecticleLanuchPoint();
    EffectController* effect = ShowEffect(name, from);
    FlyEffectTo(effect, from, target->hitPoint(), target->gameObject,
                [this, effect, target, strike = std::move(strike)] {
                    // The projectile is removed on arrival even if the target has died on the way;
                    // only the strike depends on him.
                    StopEffect(effect);
                    if (IsTargetValid(target)) strike(target);
                });
}

void BaseSkill::FlyEffectTo(EffectController* effect, GameObject* from, GameObject* to, GameObject* target,
                            Action onReach) {
    auto* flyComponent = effect->Get<FlyToFighter>();
    // Without the flying component onReach is not called, so neither the strike nor the removal of
    // the effect on arrival takes place. Effects used as projectiles must carry it.
    if (!flyComponent) {
        EngineUtils::LogError("必须为弹道型特效添加飞行组件!");
        return;
    }
    flyComponent->Lanuch(
        from, to, target, [onReach = std::move(onReach)](GameObject*) { onReach(); }, BattleManager::GameSpeed);
}

void BaseSkill::LanuchShockWave(const std::string& name, GameObject* from, TargetAction strike) {
    if (from) LaunchWave(ShowEffect(name, from), std::move(strike));
}

void BaseSkill::LanuchShockWave(const std::string& name, const glm::vec3& from, const glm::quat& rotation,
                                TargetAction strike) {
    LaunchWave(ShowEffect(name, from, {}, rotation), std::move(strike));
}

// Moves the wave along a line for the effect's duration and strikes enemies it touches. An effect
// without MoveInLine is shown but strikes nobody.
void BaseSkill::LaunchWave(EffectController* wave, TargetAction strike) {
    auto* lineMovement = wave->gameObject->FindInSubtree<MoveInLine>();
    if (!lineMovement) return;
    wave->PutOnGround();
    lineMovement->StartLanuch(
        wave->durationTime,
        [this, hitFighters = FighterList(), strike = std::move(strike)](GameObject* hitObject) mutable {
            // The object touched may be a part of a body, so the fighter is looked for among its
            // ancestors. Other objects and friends are ignored.
            auto* fighter = hitObject->FindInAncestors<Fighter>();
            if (!fighter || !IsEnemy(fighter) ||
                std::find(hitFighters.begin(), hitFighters.end(), fighter) != hitFighters.end())
                return;
            // The list belongs to this wave's callback, which is why the lambda is mutable. A
            // fighter with several parts, or one touched twice, is struck once per wave, but a
            // second wave can strike him again.
            hitFighters.push_back(fighter);
            strike(fighter);
        },
        BattleManager::GameSpeed);
}

EffectController* BaseSkill::ShowBeam(const std::string& name, GameObject* from, GameObject* to, Action onAct) {
    EffectController* beam = ShowEffect(name, from, std::move(onAct));
    // Scales the particle by how many of its units fit between the two points: a distance of 6
    // with a unit of 2 gives 3.
    if (auto* stretchParticle = beam->gameObject->FindInSubtree<StretchParticle>())
        stretchParticle->Stretch(glm::distance(from->Position(), to->Position()) / stretchParticle->unit);
    beam->gameObject->LookAt(to->Position());
    beam->PutBetween(from, to);
    return beam;
}

GameObject* BaseSkill::GetFullScreenStartPoint() const {
    return BattleManager::instance()->GetStageStartPoint(m_actor->initSide);
}

glm::quat BaseSkill::GetActorPositiveDirection() const {
    return BattleManager::instance()->GetPositiveDirection(m_actor->curSide);
}

// --- Repeated hits

void BaseSkill::StartVolley(int strikes, float interval, Action strike) {
    // Ends the volleys still running, so that a new one replaces them. AddVolley leaves them alone
    // and lets several overlap.
    StopVolley();
    AddVolley(strikes, interval, std::move(strike));
}

void BaseSkill::AddVolley(int strikes, float interval, Action strike) {
    StartRoutine(RunVolley(strikes, interval, std::move(strike)), VolleyRoutine);
}

void BaseSkill::StopVolley() {
    // Works by name, so it stops all volleys of this skill, not just the latest.
    StopRoutines(VolleyRoutine);
}

Routine BaseSkill::RunVolley(int strikes, float interval, Action strike) {
    for (int remainingStrikes = strikes; remainingStrikes > 0; --remainingStrikes) {
        // The strike comes before the wait: 3 strikes at 0.5 seconds fall at 0, 0.5 and 1 second
        // after the start. A count of zero or less strikes not at all.
        strike();
        co_await Seconds(interval);
    }
}
