#include "skills/lord/LordSkill.h"

#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "battle/fighter/FighterView.h"
#include "battle/flow/BattleSceneConfig.h"
#include "platform/scene/Time.h"
#include "platform/ui/Gestures.h"

static constexpr const char* lordSpecialEffect = "LordSkillEffectScene";

void LordSkill::Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui) {
    autoChooseTime = actor->IsOnUserSide() ? UserAutoChooseTime : EnemyAutoChooseTime;
    BaseSkill::Init(actor, std::move(data), ui);
    ListenToOwner(CustomEventType::Fighter_dead, &LordSkill::Cancel);
    for (const CustomEventType end :
         {CustomEventType::Stage_Completed, CustomEventType::Battle_Win, CustomEventType::Battle_Lose})
        Listen(end, &LordSkill::Cancel);
}

bool LordSkill::CheckCanCast() {
    return BaseSkill::CheckCanCast() && !CastCutIn::IsAnyRunning();
}

void LordSkill::Active() {
    interlude.BeginChoice(m_actor, StartChooseTarget());
    m_actor->stateMachine->ChangeToState(FighterIdle());
    CastBegin();
    m_waiting = StartRoutine(AfterRealTime(autoChooseTime, &LordSkill::OnTimeToChooseOver));
}

// Calls a method after some seconds of unscaled time, not counting the time while the game is paused.
Routine LordSkill::AfterRealTime(float seconds, void (LordSkill::*then)()) {
    while (seconds > 0) {
        co_await NextFrame();
        if (Time::IsPaused()) continue;
        interlude.HoldTime();
        seconds -= Time::UnscaledDelta();
    }
    (this->*then)();
}

void LordSkill::OnTimeToChooseOver() {
    AutoCast();
    ActAnima();
}

void LordSkill::ActAnima() {
    if (!interlude.IsChoosing()) return;
    m_waiting.Stop();
    interlude.EndChoice();
    StartCast();
}

void LordSkill::StartCast() {
    if (m_actor->IsSelfValid()) {
        StartLordSpecial();
    } else {
        StopAct();
    }
}

void LordSkill::CastUsually() {
    StopAct();
    BaseSkill::Active();
}

void LordSkill::StartLordSpecial() {
    interlude.BeginScene(static_cast<int>(m_animaType));
    const EffectController* scene = ShowInScene(lordSpecialEffect, [this] {
        if (interlude.IsRunning()) OnIntoSpeciaScene();
    });
    m_waiting = StartRoutine(AfterRealTime(scene->durationTime, &LordSkill::OnLordSpecialEnd));
}

// Shows an effect where the lord is drawn. That can be beside his position, since overlapping fighters are drawn apart,
// or above it, since some beasts fly.
EffectController* LordSkill::ShowInScene(const std::string& name, Action onAct) {
    EffectController* effect = KeepWhileCasting(EffectPool::GetEffect(name));
    effect->IgnoreTimeScale = effect->dontPutInPool = true;  // not pooled: reused effects must follow the time scale
    effect->ShowAt(m_actor->view->body.piece->SeenAt(), glm::quat(1, 0, 0, 0), {}, std::move(onAct));
    effect->gameObject->SetLayerOfAll(BattleLayer::LordSpecial);
    return effect;
}

void LordSkill::OnIntoSpeciaScene() {
    if (!main.empty()) ShowInScene(main);
}

void LordSkill::OnLordSpecialEnd() {
    StopAct();
    OnOutFromSpeciaScene();
    StopCastAnima();
}

void LordSkill::Cancel() {
    if (interlude.IsRunning()) StopAct();
}

void LordSkill::Deactive() {
    m_waiting.Stop();
    interlude.End();
}

void LordPointSkill::Active() {
    pointTarget = nullptr;
    if (AsksPlayer()) Gestures::Tap().Add({this, &LordPointSkill::OnTap});
    LordSkill::Active();
}

void LordPointSkill::Deactive() {
    Gestures::Tap().Remove({this, &LordPointSkill::OnTap});
    LordSkill::Deactive();
}

void LordPointSkill::OnTap(const Gesture& tap) {
    auto* fighter = tap.object ? tap.object->GetAbove<Fighter>() : nullptr;
    if (interlude.IsChoosing() && IsTargetValid(fighter) && MayChoose(fighter)) OnChooseTarget(fighter);
}

void LordPointSkill::OnChooseTarget(Fighter* fighter) {
    pointTarget = fighter;
    ActAnima();
}

void LordPointSkill::StartCast() {
    LookAtTarget(pointTarget);
    LordSkill::StartCast();
}
