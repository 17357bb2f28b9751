/*
 * Runs a lord's cast as two timed waits in a row. Active opens the target choice and starts the
 * first; a tap or the timeout leads through ActAnima to StartCast, which opens the scene and
 * starts the second, and the end of that one triggers the strike. Both waits share one routine
 * handle, so Deactive can stop whichever is pending before it ends the cut-in.
 */
#include "skills/lord/LordSkill.h"

#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "battle/fighter/FighterView.h"
#include "battle/flow/BattleSceneConfig.h"
#include "platform/scene/Time.h"
#include "platform/services/Sound.h"
#include "platform/ui/Gestures.h"

static constexpr const char* lordSpecialEffect = "LordSkillEffectScene";

void LordSkill::Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui) {
    autoChooseTime = actor->IsOnUserSide() ? UserAutoChooseTime : EnemyAutoChooseTime;
    BaseSkill::Init(actor, std::move(data), ui);
    ListenToOwner(CustomEventType::Fighter_dead, &LordSkill::Cancel);
    for (const CustomEventType end : FightEndEvents) Listen(end, &LordSkill::Cancel);
}

bool LordSkill::CheckCanCast() {
    return BaseSkill::CheckCanCast() && !CastCutIn::IsAnyRunning();
}

void LordSkill::Active() {
    // StartChooseTarget runs first, so a skill can store its target there before ExpectedTarget is
    // asked for it.
    cutIn.BeginTargetChoice(m_actor, StartChooseTarget(), isStartedByPlayer);
    m_actor->stateMachine->ChangeToState(FighterIdle());
    BeginCast();
    m_delayedCallRoutine = StartRoutine(CallAfterRealTime(autoChooseTime, &LordSkill::OnTargetChoiceTimeout));
}

// Calls a method after some seconds of unscaled time, not counting the time while the game is paused.
Routine LordSkill::CallAfterRealTime(float seconds, void (LordSkill::*callback)()) {
    while (seconds > 0) {
        co_await NextFrame();
        if (Time::IsPaused()) continue;
        cutIn.ApplyTimeScale();
        if (cutIn.IsChoosingTarget() && !cutIn.IsPlayersChoice()) {
            cutIn.MarkTarget(ExpectedTarget());
            // At full speed a frame of 0.03 s takes off 0.1 s, so a wait of 0.5 s ends after 0.15
            // s, the game time that 0.5 s of slow motion would cover.
            seconds -= Time::Delta() / CastCutIn::ChoiceTimeScale;  // the same game time as in slow motion
        } else {
            seconds -= Time::UnscaledDelta();
        }
    }
    (this->*callback)();
}

void LordSkill::OnTargetChoiceTimeout() {
    AutoCast();
    ActAnima();
}

void LordSkill::ActAnima() {
    if (!cutIn.IsChoosingTarget()) return;
    // After a tap the timeout is still pending; if it fired, AutoCast would replace the tapped
    // target.
    m_delayedCallRoutine.Stop();
    cutIn.EndTargetChoice();
    StartCast();
}

void LordSkill::StartCast() {
    if (m_actor->IsSelfValid()) {
        StartLordSpecial();
    } else {
        StopAct();
    }
}

void LordSkill::CastWithoutCutIn() {
    StopAct();
    // The qualified call bypasses the overrides of Active, so no new target choice opens.
    BaseSkill::Active();
}

void LordSkill::StartLordSpecial() {
    cutIn.BeginCutIn(static_cast<int>(m_animaType));
    const EffectController* sceneEffect = ShowInCutIn(lordSpecialEffect, [this] {
        // The effect may call back after the cast was cancelled; the main effect must not appear
        // then.
        if (cutIn.IsRunning()) OnIntoSpeciaScene();
    });
    m_delayedCallRoutine = StartRoutine(CallAfterRealTime(sceneEffect->durationTime, &LordSkill::OnLordSpecialEnd));
}

// Shows an effect at the lord's piece, which is above his position on a horse or as a flying beast.
EffectController* LordSkill::ShowInCutIn(const std::string& name, Action onAct) {
    EffectController* effect = KeepWhileCasting(EffectPool::GetEffect(name));
    effect->IgnoreTimeScale = effect->dontPutInPool = true;  // not pooled: reused effects must follow the time scale
    Piece& piece = *m_actor->view->body.piece;
    effect->ShowAt(piece.gameObject->Position(), glm::quat(1, 0, 0, 0), {}, std::move(onAct));
    effect->PutAt(piece.gameObject);
    if (auto* camera = effect->gameObject->FindInSubtree<Camera>())
        camera->gameObject->SetPosition(camera->gameObject->Position() + piece.DrawOffset());
    effect->gameObject->SetLayerRecursively(BattleLayer::CloseUp);
    return effect;
}

void LordSkill::OnIntoSpeciaScene() {
    if (!main.empty()) ShowInCutIn(main);
}

void LordSkill::OnLordSpecialEnd() {
    // The skill stops before it strikes. The strike can still use pointTarget, because Deactive
    // leaves it set until the next Active clears it.
    StopAct();
    OnOutFromSpeciaScene();
    StopCastAnima();
}

void LordSkill::Cancel() {
    // Deaths and fight ends are also reported while this skill is idle, when there is nothing to
    // stop.
    if (cutIn.IsRunning()) StopAct();
}

void LordSkill::Deactive() {
    m_delayedCallRoutine.Stop();
    cutIn.End();
}

void LordPointSkill::Active() {
    // Forgets the target of the previous cast, which may no longer be valid.
    pointTarget = nullptr;
    if (isStartedByPlayer) Gestures::TapHandlers().Add({this, &LordPointSkill::OnTap});
    LordSkill::Active();
}

void LordPointSkill::Deactive() {
    Gestures::TapHandlers().Remove({this, &LordPointSkill::OnTap});
    LordSkill::Deactive();
}

void LordPointSkill::OnTap(const Gesture& tap) {
    auto* fighter = tap.object ? tap.object->FindInAncestors<Fighter>() : nullptr;
    if (!cutIn.IsChoosingTarget() || !IsTargetValid(fighter) || !IsValidTarget(fighter)) return;
    Sound::PlayInterfaceSound("button");
    OnChooseTarget(fighter);
}

void LordPointSkill::OnChooseTarget(Fighter* fighter) {
    pointTarget = fighter;
    ActAnima();
}

void LordPointSkill::StartCast() {
    LookAtTarget(pointTarget);
    LordSkill::StartCast();
}
