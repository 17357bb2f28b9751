/*
 * Turns what happens to a fighter in battle into what the player sees and hears: animations,
 * steps, effects, sounds and health bars. CreateBody comes first, then Init supplies the owner and
 * the object that is moved. Animation calls go to body.animator, whose events come back through
 * OnAnimationEvent to play sounds and change the speed. motionSpeed links the parts: slowing
 * changes it, and both the animation speed and the walking step are multiplied by it. Effects that
 * last are held in members so that a later call can stop them.
 */
#include "battle/fighter/FighterView.h"

#include <glm/geometric.hpp>

#include "app/EngineUtils.h"
#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "app/sound/SoundManager.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/ui/BattleUI.h"
#include "battle/ui/BuffTextType.h"
#include "battle/ui/FighterUI.h"
#include "battle/ui/HPBar.h"
#include "platform/scene/Time.h"
#include "platform/ui/Skin.h"

static constexpr float SpecialCastSeconds = 0.4f;
// Time between the end of a flight and the moment when the fighter collides with others again.
static constexpr float LandingSeconds = 0.5f;

// Returns the goal itself once it is within one step, which prevents overshooting and also a
// division by zero when both points are equal. For example, from (0, 0, 0) to (0, 0, 5) a step of
// 2 gives (0, 0, 2), and a step of 5 or more gives the goal.
static glm::vec3 StepTowards(const glm::vec3& from, const glm::vec3& goal, float step) {
    const glm::vec3 offset = goal - from;
    const float distance = glm::length(offset);
    return distance <= step ? goal : from + offset / distance * step;
}

static EffectController* ShowEffect(const std::string& name, GameObject* parent) {
    EffectController* effect = EffectPool::GetEffect(name);
    effect->ShowAt(parent);
    return effect;
}

// Takes the pointer by reference to clear the caller's member too. The effect goes back for reuse,
// so a pointer kept here could later stop an effect that belongs to someone else.
static void StopEffect(EffectController*& effect) {
    if (Exists(effect)) effect->StopAndReturn();
    effect = nullptr;
}

void FighterView::CreateBody(const Seal& seal) {
    body = Body::Build(*gameObject, seal.text, seal.color);
    hitPoint = body.hitPoint;
    projecticleLanuchPoint = body.projectileStartPoint;
}

// The owner must already have its attribute, because ShowHp reads it at the end. The ui may be
// null; the fighter then has no bar of his own.
void FighterView::Init(Fighter* owner, FighterUI* ui, GameObject* trans) {
    if (isInit) return;
    m_owner = owner;
    cachedTransform = trans;
    hudUI = ui;
    const BattleUI* battleUI = BattleManager::instance()->bUI;
    if (hudUI && battleUI && battleUI->normalHudRoot)
        hudUI->gameObject->SetParent(battleUI->normalHudRoot, GameObject::Placement::Keep);
    isInit = true;
    ShowHp();
}

void FighterView::InitSound(const std::string& aSound, const std::string& sSound, const std::string& dSound) {
    attackSound = aSound;
    specialSound = sSound;
    deadSound = dSound;
    // Loads the sounds in the next frame, since the scene selects its sound group during the first one.
    StartRoutine(EngineUtils::UntilNextFrameDo([this] {
        for (const std::string& sound : {attackSound, specialSound, deadSound}) SoundManager::AddSound(sound);
    }));
}

// Calls that arrive later still work without the bar, since they check hudUI before using it.
void FighterView::Despose() {
    SetCanCollide(false);
    if (Exists(hudUI)) hudUI->Clear();
    hudUI = nullptr;
}

void FighterView::UpdateHealthBarPosition() {
    cachedTransform->Get<BodyRoot>()->UpdateBarAndTextPoints();
    if (Exists(hudUI)) hudUI->UpdatePosition();
}

void FighterView::AppearInRing() {
    cachedTransform->Get<BodyRoot>()->AppearInSight();
    UpdateHealthBarPosition();
    const glm::vec3 position = cachedTransform->Position();
    // The effects are found by their place, not by a reference: one within 0.01 of the fighter's
    // new position counts as his. The position must therefore be read after AppearInSight.
    for (EffectController* effect : FindComponents<EffectController>())
        if (glm::distance(effect->gameObject->Position(), position) < 0.01f) effect->PutAt(cachedTransform);
}

// --- Animation

void FighterView::SetAnimatorTrigger(const std::string& triggerName) {
    body.animator->Trigger(triggerName);
}

void FighterView::SetAnimatorBool(const std::string& boolName, bool value) {
    body.animator->Set(boolName, value);
}

void FighterView::SetAnimatorInt(const std::string& intName, int value) {
    body.animator->SetIntParameter(intName, value);
}

// The product is computed only at this call, so whoever changes motionSpeed must call this again
// to make the animation follow. For example, speed 1 with motionSpeed 0.5 and GameSpeed 2 plays at
// 1.
void FighterView::SetAnimaSpeed(float speed) {
    body.animator->speed = motionSpeed * speed * BattleManager::GameSpeed;
}

void FighterView::AnimaIgnoreTime(bool value) {
    body.animator->usesUnscaledTime = value;
}

void FighterView::ActAttack(float speed, const Fighter& target, bool isMelee) {
    auto* root = cachedTransform->Get<BodyRoot>();
    root->opponent = target.Get<BodyRoot>();
    root->isMelee = isMelee;
    // Drops a hit reaction that is still waiting, so that it can't cut into the attack that starts
    // now.
    body.animator->ResetTrigger("underAttack");
    SetAnimatorTrigger("attack");
    SetAnimaSpeed(speed);
}

bool FighterView::isAttack() const {
    return body.animator->Current() == "attack";
}

void FighterView::ActCast(bool value, int type) {
    SetAnimatorBool("cast", value);
    if (value) SetAnimatorInt("castType", type);
}

void FighterView::ActStun(bool value) {
    SetAnimatorBool("stun", value);
    // Stops the old effect even when a new stun begins, so repeated stuns don't pile up effects.
    StopEffect(stunEffect);
    if (!value) return;
    ShowBuffText(BuffTextType::Stun);
    stunEffect = ShowEffect("stun", cachedTransform);
}

void FighterView::ActSlowDown(float slowPercent) {
    if (m_owner->isFrozen) return;  // a frozen fighter can't be slowed, and continues at full speed afterwards
    // With slowPercent 0.5, MoveToPoint covers half the distance, while the animation plays at 0.5
    // * 0.5 = 0.25, both before GameSpeed. Negative values count as 0.
    motionSpeed = std::max(0.0f, slowPercent);
    // SetAnimaSpeed multiplies by motionSpeed again. That is intended: the animation slows down more than the movement.
    SetAnimaSpeed(motionSpeed);
}

void FighterView::ActChangeStage(bool act) {
    ActRun(act);
    StopEffect(dustEffect);
    if (!act) return;
    dustEffect = ShowEffect("dust", cachedTransform);
    // Starting the run ends any slowdown. motionSpeed has to be reset first, because SetAnimaSpeed
    // multiplies by it.
    motionSpeed = 1;
    SetAnimaSpeed(1);
}

void FighterView::ActPause(bool value) {
    SetAnimaSpeed(value ? 0 : 1);
    if (!body.scale) return;
    if (value) return body.scale->Stop();
    // castEffect tells which way the tween was going: while it exists the special cast is still
    // shown and the body grows on, otherwise it returns to its normal size.
    Exists(castEffect) ? body.scale->PlayForward()
                       : body.scale->PlayBackward();  // the tween continues from the current size
}

void FighterView::ActDead() {
    // Without this reset, a fighter who dies with motionSpeed 0 would get the animation speed 0 *
    // 1 = 0, and his death would never play.
    motionSpeed = 1;
    SetAnimaSpeed(1);
    MarkCanChoose(false, false);
    ShowArrowEffect(false);
    SetAllRenderLayer(BattleLayer::Normal);
    SetAnimatorBool("dead", true);  // the death animation also plays the death sound
    if (Exists(hudUI)) hudUI->isHealthBarShown = false;
}

void FighterView::ActRevive() {
    SetAnimatorBool("dead", false);
    if (Exists(hudUI)) hudUI->isHealthBarShown = true;
}

// --- Bars, numbers and effects

void FighterView::ShowHurt(int curHp, int maxHp, int hurtNum, bool isCrit, bool isDodge,
                           const std::string& hurtEffectName) {
    if (Exists(hudUI)) hudUI->ShowHurt(curHp, maxHp, hurtNum, isCrit, isDodge);
    if (!isAttack()) ActUnderAttack();
    // An empty name selects the default hit effect.
    ShowEffect(hurtEffectName.empty() ? normalHurtEffectName : hurtEffectName, hitPoint);
    UpdateHp(curHp, maxHp);
}

void FighterView::ShowHeal(int curHp, int maxHp, int healNum, bool isCrit) {
    if (Exists(hudUI)) hudUI->ShowHeal(curHp, maxHp, healNum, isCrit);
    ShowEffect(healEffectName, cachedTransform);
    UpdateHp(curHp, maxHp);
}

void FighterView::ShowHp() {
    const FighterBattleAttribute& record = *m_owner->attribute;
    if (Exists(hudUI)) hudUI->UpdateHpBar(static_cast<float>(record.curHp), static_cast<float>(record.maxHp));
    UpdateHp(record.curHp, record.maxHp);
}

void FighterView::ShowBuffText(BuffTextType type) {
    if (Exists(hudUI)) hudUI->ShowBuffType(type);
}

// Changes only the bar that SetUiHpBar has set. The fighter's own bar is updated through hudUI,
// which is why the callers address both.
void FighterView::UpdateHp(int curHp, int maxHp) {
    if (Exists(_uiHpBar)) _uiHpBar->SetAmount(curHp, maxHp);
}

void FighterView::SetUiHpBar(HPBar* bar) {
    _uiHpBar = bar;
    // The bar may be set before Init, when there is no owner yet. ShowHp at the end of Init then
    // fills it.
    if (m_owner && m_owner->attribute) UpdateHp(m_owner->attribute->curHp, m_owner->attribute->maxHp);
}

// Besides showing the cast, this keeps castEffect up to date, from which ActPause later takes the
// direction of the tween.
void FighterView::ShowSpecialCast(bool value) {
    StopEffect(castEffect);
    if (value) castEffect = ShowEffect(specialCastEffect, cachedTransform);
    if (!body.scale) return;
    body.scale->seconds = SpecialCastSeconds;
    value ? body.scale->PlayForward() : body.scale->PlayBackward();
}

void FighterView::ShowArrowEffect(bool value) {
    if (value && !Exists(arrowEffect)) arrowEffect = EffectPool::GetEffect(markArrowEffect);
    if (value) {
        arrowEffect->ShowAt(hitPoint);
    } else if (EffectController* visibleArrow = std::exchange(arrowEffect, nullptr); Exists(visibleArrow)) {
        visibleArrow->FadeOutAndHide();
    }
}

void FighterView::MarkCanChoose(bool trigger, bool) {
    if (body.picking) body.picking->SetEnabled(trigger);
    body.piece->isHighlighted = trigger;
    for (Renderer* renderer : body.model->FindAllInSubtree<Renderer>(true)) {
        for (Material& material : renderer->Materials()) {
            if (trigger) {
                material.colorsByName[Material::OutlineColorKey] = Color::Bytes(255, 214, 120);
            } else {
                material.colorsByName.erase(Material::OutlineColorKey);
            }
        }
    }
}

// --- Movement, sounds and visibility

void FighterView::MoveToPoint(const glm::vec3& point, float speed) {
    // Walking turns collisions on again after something has switched them off. SetCanCollide does
    // nothing if they are already on.
    SetCanCollide(true);
    const float delta = m_owner->isIgnoreTimeScale ? Time::UnscaledDelta() : Time::Delta();
    // For example, speed 4, a delta of 0.02, motionSpeed 0.5 and GameSpeed 2 give a step of 0.08.
    const float step = speed * delta * motionSpeed * BattleManager::GameSpeed;
    cachedTransform->SetPosition(StepTowards(cachedTransform->Position(), point, step));
}

void FighterView::MoveToTarget(GameObject* target, float speed) {
    cachedTransform->LookAt(target->Position());
    MoveToPoint(target->Position(), speed);
}

void FighterView::MoveAlongDirection(const glm::vec3& dir, float speed, float maxDistance) {
    // A zero vector has no direction; normalizing it would divide by zero and make the position
    // invalid.
    if (dir == glm::vec3(0)) return;
    // motionSpeed is left out, so a slowed or frozen fighter is moved at full speed here.
    const float step = speed * Time::Delta() * BattleManager::GameSpeed;
    cachedTransform->SetPosition(cachedTransform->Position() + glm::normalize(dir) * std::min(step, maxDistance));
}

// Leaves the collision setting as it is, unlike MoveToPoint, which switches it on.
void FighterView::MoveToPointWithoutCollide(const glm::vec3& point, float speed) {
    cachedTransform->LookAt(point);
    const float step = speed * Time::Delta() * motionSpeed * BattleManager::GameSpeed;
    cachedTransform->SetPosition(StepTowards(cachedTransform->Position(), point, step));
    UpdateHealthBarPosition();
}

void FighterView::SetCanCollide(bool value) {
    if (body.movement && body.movement->IsEnabled() != value) body.movement->SetEnabled(value);
}

void FighterView::ShowFly(float height) {
    // A second launch in the air would store the raised position as flyFromPoint, and the model
    // would never come back down to its place.
    if (isFlying) return;
    isFlying = true;
    flyFromPoint = body.model->localPosition;
    body.fly->from = flyFromPoint;
    body.fly->to = flyFromPoint + glm::vec3(0, height, 0);
    // The listeners are cleared first so that repeated flights don't call StopFly several times.
    body.fly->onFinished.Clear();
    body.fly->onFinished.Add({this, &FighterView::StopFly});
    body.fly->Restart();
}

// Runs when the tween finishes, or earlier when CopyRunningStateFrom cuts the flight short, so the
// model can be at any height.
void FighterView::StopFly() {
    isFlying = false;
    // Must be read before the model is put back. The difference between the two heights is the
    // fall: a model at height 1.5 whose place is at 0 falls from 1.5.
    const float height = body.model->Position().y;
    body.fly->Reset();
    body.model->localPosition = flyFromPoint;
    body.piece->StartFallFrom(std::max(0.0f, height - body.model->Position().y));
    StartRoutine(EngineUtils::TimeCountDown(LandingSeconds, [this] {
        // The fighter may have died during the landing; then he must not start to collide again.
        if (m_owner->IsSelfValid()) SetCanCollide(true);
    }));
}

void FighterView::PlayNormalAttackSound() {
    SoundManager::PlaySound(attackSound);
}

void FighterView::PlaySpecialSound() {
    SoundManager::PlaySound(specialSound);
}

void FighterView::PlayDeadSound() {
    SoundManager::PlaySound(deadSound);
}

void FighterView::SetAllRenderLayer(int layer) {
    gameObject->SetLayerRecursively(layer);
}

void FighterView::Show() {
    body.model->SetActive(true);
}

void FighterView::Hide() {
    body.model->SetActive(false);
}

void FighterView::CopyRunningStateFrom(FighterView& other) {
    motionSpeed = other.motionSpeed;
    preMotionSpeed = other.preMotionSpeed;
    // Passes motionSpeed although SetAnimaSpeed multiplies by it too, so a slowed fighter keeps
    // the same doubly slowed animation that ActSlowDown gives him.
    SetAnimaSpeed(motionSpeed);
    SetUiHpBar(other._uiHpBar);
    for (const char* animatorFlag : {"run", "stun", "win"}) {
        // Each flag is read from the other body before it is cleared there.
        SetAnimatorBool(animatorFlag, other.body.animator->IsParameterSet(animatorFlag));
        other.SetAnimatorBool(animatorFlag, false);
    }
    // Has to come before the effects of the other body are stopped, since its stunEffect is the
    // only sign here that the stun should be shown.
    if (Exists(other.stunEffect)) stunEffect = ShowEffect("stun", cachedTransform);

    if (other.isFlying) other.StopFly();
    for (EffectController** effect : {&other.stunEffect, &other.dustEffect, &other.castEffect}) StopEffect(*effect);
    other.ShowArrowEffect(false);
    other.MarkCanChoose(false, false);
    other.ActCast(false);
    other.AnimaIgnoreTime(false);
    other.motionSpeed = other.preMotionSpeed = 1;
    other.SetAnimaSpeed(1);
}

void FighterView::OnAnimationEvent(const std::string& event, int) {
    if (event == "OnActCastAnimaStart") {
        // During the cast a slowdown counts once, afterwards twice again: with motionSpeed 0.5 the
        // cast plays at 0.5 * 1 = 0.5, and the end event sets 0.5 * 0.5 = 0.25, each times
        // GameSpeed.
        preMotionSpeed = motionSpeed;
        SetAnimaSpeed(1);
    } else if (event == "OnActCastAnimaEnd") {
        SetAnimaSpeed(preMotionSpeed);
    } else if (event == "PlaySpecialSound") {
        if (m_owner && m_owner->isInSpecialCast) PlaySpecialSound();  // normal skills only use their effects' sounds
    } else if (event == "PlayDeadSound") {
        PlayDeadSound();
    }
}
