/*
 * Drives a fighter's behaviour in battle as a set of states that read and change the Fighter
 * passed to each call. The usual path is idle, search, run to the target and attack, with each
 * Execute checking target and range again. Casts, control effects, stage changes, death and the
 * end of the battle interrupt that path. One further state handles events for the whole battle and
 * counts down control times. Every state object is shared by all fighters, so timers, targets and
 * current skills must be kept in the Fighter.
 */
#include "battle/fighter/FighterStates.h"

#include <glm/geometric.hpp>

#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/fighter/FighterView.h"
#include "battle/flow/BattleManager.h"
#include "platform/scene/Time.h"
#include "skills/BaseSkill.h"

namespace {

constexpr float BeatBackSpeed = 20;
// With a moveSpeed of 4, a fighter runs to his next stage position at 6.
constexpr float StageRunFactor = 1.5f;  // speed between stages, relative to the speed in a fight
// Wider than ArrivalDistance, because a fighter who runs to his stage position may stop near it.
// He isn't moved onto the exact point afterwards.
constexpr float StagePositionTolerance = 0.2f;
constexpr float ArrivalDistance = 0.01f;  // distance in metres at which a fighter has reached a position

// Seconds in which a new fighter runs in from outside the screen. One who joins a running fight is faster, since he
// attacks immediately.
constexpr float RunInSeconds = 1, FastRunInSeconds = 0.4f;

// Time step of the battle manager, used for attack intervals and control effects. Dodge uses
// Time::Delta instead.
float BattleDeltaTime() {
    return BattleManager::instance()->GetDeltaTime();
}

// Waits without casting until there is someone to fight. SearchTarget falls back to this state
// when it finds no enemy, so the registration of a new opponent has to wake the fighter again.
struct Idle : FighterState {
    Idle() : BaseState(StateEnum::Idle) {}

    void Enter(Fighter& fighter) override { fighter.SetCanCastSkill(false); }
    void Exit(Fighter& fighter) override { fighter.SetCanCastSkill(true); }
    bool HandleEvent(Fighter& fighter, BaseEventBody& info) override {
        if (info.type == CustomEventType::Fighter_Registered) {
            // The cast gives null if the dispatcher isn't a fighter. Such an event, or one from a
            // fighter of the same side, counts as handled but changes nothing. The initial sides
            // are compared, so mind control has no influence here.
            const auto* other = dynamic_cast<Fighter*>(info.dispather());
            if (other && other->initSide != fighter.initSide)
                fighter.stateMachine->ChangeToState(FighterSearchTarget());
            return true;
        }
        if (info.type != CustomEventType::Battle_Start) return false;
        fighter.stateMachine->ChangeToState(FighterSearchTarget());
        return true;
    }
};

struct SearchTarget : FighterState {
    SearchTarget() : BaseState(StateEnum::SearchTarget) {}

    void Enter(Fighter& fighter) override {
        fighter.Get<BodyRoot>()->MoveIntoScreen(FastRunInSeconds);
        // Forgetting the old target makes the first Execute choose the nearest enemy afresh, even
        // if the old one could still be fought.
        fighter.target = nullptr;
        fighter.isReady = true;
    }
    void Execute(Fighter& fighter) override {
        if (fighter.IsTargetValid()) {
            fighter.stateMachine->ChangeToState(FighterRunToTarget());
            return;
        }
        // A target found here is used by the next Execute, which checks it again before the
        // fighter starts to run. Without an enemy he goes idle in this same call.
        fighter.target = fighter.FindNewEnemy();
        if (!fighter.target) fighter.stateMachine->ChangeToState(FighterIdle());
    }
};

// Chases the target until it is in attack range. Target and range are checked on each Execute,
// because the target can die or move during the chase.
struct RunToTarget : FighterState {
    RunToTarget() : BaseState(StateEnum::RunToTarget) {}

    void Enter(Fighter& fighter) override {
        fighter.view->ActRun(true);
        // Lets the fighter's drawn body approach a free side of his target.
        if (!fighter.IsTargetValid()) return;
        auto* root = fighter.Get<BodyRoot>();
        root->opponent = fighter.target->Get<BodyRoot>();
        root->isMelee = fighter.attribute->attackType == FighterAttackType::Melee;
    }
    void Exit(Fighter& fighter) override { fighter.view->ActRun(false); }
    void Execute(Fighter& fighter) override {
        if (!fighter.IsTargetValid()) {
            fighter.stateMachine->ChangeToState(FighterSearchTarget());
        } else if (fighter.IsTargetInAttackRange()) {
            fighter.stateMachine->ChangeToState(FighterNormalAttack());
        } else {
            fighter.view->MoveToTarget(fighter.target->gameObject, fighter.attribute->moveSpeed);
        }
    }
};

struct NormalAttack : FighterState {
    NormalAttack() : BaseState(StateEnum::NormalAttack) {}

    void Enter(Fighter& fighter) override {
        fighter.Get<BodyRoot>()->MoveIntoScreen(FastRunInSeconds);
        // With no time left, the first Execute in range attacks at once. This also applies after a
        // stun, a freeze or a knock-back, which resume with this state: the rest of the old
        // interval isn't waited out.
        fighter.nextAttackTimeLeft = 0;
        fighter.isReady = true;
    }
    // Runs on every way out of this state, so an attack in progress doesn't outlast a change to a
    // cast, a stun or a chase.
    void Exit(Fighter& fighter) override { fighter.StopAttack(); }
    void Execute(Fighter& fighter) override {
        if (!fighter.IsTargetValid()) {
            fighter.stateMachine->ChangeToState(FighterSearchTarget());
            return;
        }
        fighter.gameObject->LookAt(fighter.target->gameObject->Position());
        if (!fighter.IsTargetInAttackRange()) {
            fighter.stateMachine->ChangeToState(FighterRunToTarget());
            return;
        }
        // The current attack must hit before the next one starts, even if the fighter is slowed.
        if (fighter.nextAttackTimeLeft <= 0 && !(fighter.attackTarget && fighter.view->isAttack())) {
            fighter.StartAttackTarget();
            // The interval runs from the start of one attack to the start of the next. With an
            // interval of 1.5 and a step of 0.02, 1.48 is left after this call. If the attack
            // takes longer than the interval, the timer goes below zero, and the next attack
            // starts as soon as the current one allows it, again with a full interval.
            fighter.nextAttackTimeLeft = fighter.attribute->curAttackInterval;
        }
        fighter.nextAttackTimeLeft -= BattleDeltaTime();
    }
};

// The cast state: the cast lasts from its entry to its exit, and animation events trigger the hit.
class CastSkill : public FighterState {
public:
    // The argument names the Fighter field that holds the skill being cast, so one class serves
    // both normal and special casts. The field must be set before Enter, which uses the skill
    // without a null check.
    explicit CastSkill(BaseSkill* Fighter::*current) : BaseState(StateEnum::CastSkill), m_currentSkillField(current) {}

    void Enter(Fighter& fighter) override {
        BaseSkill* skill = fighter.*m_currentSkillField;
        fighter.view->ActCast(true, static_cast<int>(skill->animaType()));
        skill->BeginCast();
    }
    void Exit(Fighter& fighter) override {
        // The field is cleared before StopAct, so code called from there no longer finds this cast
        // as the current one. The skill may have been destroyed during the cast, hence the check
        // with Exists.
        BaseSkill* skill = std::exchange(fighter.*m_currentSkillField, nullptr);
        fighter.currentLanuchSkill = nullptr;
        fighter.view->ActCast(false);
        if (Exists(skill)) skill->StopAct();
    }
    bool HandleEvent(Fighter& fighter, BaseEventBody& info) override {
        BaseSkill* skill = fighter.*m_currentSkillField;
        switch (info.type) {
            case CustomEventType::Fighter_CastAnimaStart:
                if (Exists(skill)) skill->OnCastAnimaStart();
                return true;
            case CustomEventType::Fighter_lanuch_skill:
                // A cast hits once: after the first hit event currentLanuchSkill is set, and
                // further ones are ignored until Exit clears it.
                if (!Exists(skill) || fighter.currentLanuchSkill) return true;
                fighter.currentLanuchSkill = skill;
                OnLaunch(fighter);
                skill->OnCastAnimaLanuch();
                return true;
            case CustomEventType::Fighter_stop_castAnima:
                // An end event counts only after the hit. One that arrives earlier is ignored, so
                // it can't end a cast that hasn't taken effect.
                if (Exists(skill) && fighter.currentLanuchSkill == skill) skill->OnCastAnimaEnd();
                return true;
            default: return false;
        }
    }

protected:
    virtual void OnLaunch(Fighter&) {}

private:
    BaseSkill* Fighter::*const m_currentSkillField;
};

// The cast state of a special skill: also highlights the fighter until the hit.
class CastSpecialSkill : public CastSkill {
public:
    CastSpecialSkill() : CastSkill(&Fighter::currentCastSpecialSkill) {}

    void Enter(Fighter& fighter) override {
        ShowSpecialCast(fighter, true);
        fighter.SetCanCastSkill(false);
        // The cast plays at normal speed even if the fighter is slowed. With a motionSpeed of 0.7,
        // the animation runs at 1 here and Exit sets it back to 0.7.
        fighter.view->preMotionSpeed = fighter.view->motionSpeed;
        fighter.view->SetAnimaSpeed(1);
        CastSkill::Enter(fighter);
    }
    void Exit(Fighter& fighter) override {
        // Still true only if the cast ended before its hit, since OnLaunch has otherwise removed
        // the highlight. This must come before CastSkill::Exit, which clears the field that
        // ShowSpecialCast reads.
        if (fighter.isInSpecialCast) ShowSpecialCast(fighter, false);
        fighter.view->SetAnimaSpeed(fighter.view->preMotionSpeed);
        CastSkill::Exit(fighter);
        fighter.SetCanCastSkill(true);
    }

private:
    void OnLaunch(Fighter& fighter) override { ShowSpecialCast(fighter, false); }

    static void ShowSpecialCast(Fighter& fighter, bool value) {
        BaseSkill* skill = fighter.currentCastSpecialSkill;
        // For a lord, any skill cast in this state is highlighted, for others only their own
        // special skill.
        if (skill != fighter.specialSkill && !fighter.IsLord()) return;
        fighter.isInSpecialCast = value;
        if (Exists(skill)) skill->OnShowSpecial(value);
        if (fighter.highlightsSpecialCasts) fighter.view->ShowSpecialCast(value);
    }
};

// Holds the fighter until stunTime has run out. The time isn't lowered here: the global state
// passes each battle time step to CountDownControl.
struct Stun : FighterState {
    Stun() : BaseState(StateEnum::Stun, {StateEnum::CastSkill, StateEnum::SearchTarget}) {}

    void Enter(Fighter& fighter) override {
        fighter.SetCanCastSkill(false);
        fighter.view->ActStun(true);
    }
    void Exit(Fighter& fighter) override {
        fighter.SetCanCastSkill(true);
        fighter.view->ActStun(false);
    }
    void Execute(Fighter& fighter) override {
        if (fighter.stunTime <= 0) fighter.Resume(FighterNormalAttack());
    }
    bool HandleEvent(Fighter&, BaseEventBody& info) override {
        // Claims a cast request as handled without starting it, so a cast queued just before the
        // stun is dropped.
        return info.type == CustomEventType::Fighter_start_cast;
    }
};

struct Frozen : FighterState {
    Frozen()
        : BaseState(StateEnum::Frozen,
                    {StateEnum::CastSkill, StateEnum::BeatBack, StateEnum::Stun, StateEnum::SearchTarget}) {}

    void Enter(Fighter& fighter) override {
        fighter.isFrozen = true;
        fighter.SetCanCastSkill(false);
        fighter.view->motionSpeed = 0;
        fighter.view->SetAnimaSpeed(0);
        // A freeze without an effect name is valid and ends here, so everything that must happen
        // for each freeze belongs above this line.
        if (fighter.frozenEffectName.empty()) return;
        fighter.frozenEffect = EffectPool::GetEffect(fighter.frozenEffectName);
        // The callback clears the pointer, so that Exit doesn't stop an effect that is no longer
        // his. It refers to the fighter directly, so his memory must still be there when it runs.
        fighter.frozenEffect->ShowAt(fighter.gameObject, [&fighter] { fighter.frozenEffect = nullptr; });
    }
    void Exit(Fighter& fighter) override {
        fighter.isFrozen = false;
        fighter.SetCanCastSkill(true);
        EffectController* effect = std::exchange(fighter.frozenEffect, nullptr);
        if (Exists(effect)) effect->StopShowWithReturn();
        // Enter set the speeds to 0 without saving the old ones, so they are worked out again
        // here, after isFrozen has been cleared.
        fighter.UpdateSpeed();
    }
    void Execute(Fighter& fighter) override {
        if (fighter.frozenTime <= 0) fighter.Resume(FighterNormalAttack());
    }
    bool HandleEvent(Fighter&, BaseEventBody& info) override {
        return info.type == CustomEventType::Fighter_start_cast;
    }
};

struct BeatBack : FighterState {
    BeatBack() : BaseState(StateEnum::BeatBack) {}

    // The distance covered is measured from this point, so it must be taken before the first move.
    void Enter(Fighter& fighter) override { fighter.beatBackFromPoint = fighter.gameObject->Position(); }
    void Execute(Fighter& fighter) override {
        // For a beatBackDis of 3, a fighter 2.5 from the start has 0.5 left and moves on. At 2.995
        // only 0.005 is left, less than ArrivalDistance, and he returns to the fight.
        const float remainingDistance =
            fighter.beatBackDis - glm::distance(fighter.gameObject->Position(), fighter.beatBackFromPoint);
        // Without a direction he can't be knocked back: the attacker was at the same position.
        if (remainingDistance > ArrivalDistance && fighter.beatBackDirection != glm::vec3(0)) {
            fighter.view->MoveAlongDirection(fighter.beatBackDirection, BeatBackSpeed, remainingDistance);
        } else {
            fighter.Resume(FighterNormalAttack());
        }
    }
};

// Steps to the right for half a second, then goes back to chasing the target. Step and timer use
// the same time, so the distance hardly depends on the frame rate: about 2 for a moveSpeed of 4.
struct Dodge : FighterState {
    void Enter(Fighter& fighter) override { fighter.dodgeTime = 0.5f; }
    void Execute(Fighter& fighter) override {
        const glm::vec3 right = fighter.gameObject->Right();
        // The height is dropped from the direction, so a tilted fighter doesn't leave the ground.
        const glm::vec3 step = glm::vec3(right.x, 0, right.z) * fighter.attribute->moveSpeed * Time::Delta();
        fighter.gameObject->SetPosition(fighter.gameObject->Position() + step);
        fighter.dodgeTime -= Time::Delta();
        if (fighter.dodgeTime <= 0) fighter.stateMachine->ChangeToState(FighterRunToTarget());
    }
    bool HandleEvent(Fighter&, BaseEventBody& info) override { return info.type == CustomEventType::Fighter_collide; }
};

struct Pause : FighterState {
    void Enter(Fighter& fighter) override { fighter.view->ActPause(true); }
    void Exit(Fighter& fighter) override { fighter.view->ActPause(false); }
};

struct RunToNextStage : FighterState {
    RunToNextStage()
        : BaseState(StateEnum::RunToNextStage,
                    {StateEnum::CastSkill, StateEnum::SearchTarget, StateEnum::NormalAttack}) {}

    void Enter(Fighter& fighter) override {
        fighter.Get<BodyRoot>()->MoveIntoScreen(RunInSeconds);
        // Ends any stun or freeze, so that neither is carried into the next stage.
        fighter.stunTime = fighter.frozenTime = 0;
        fighter.SetCanCastSkill(false);
        fighter.view->ActChangeStage(true);
        // He can't be targeted on the way. Exit makes him ready again, however the run ends.
        fighter.isReady = false;
    }
    void Exit(Fighter& fighter) override {
        fighter.SetCanCastSkill(true);
        fighter.view->ActChangeStage(false);
        fighter.isReady = true;
    }
    void Execute(Fighter& fighter) override {
        const glm::vec3& destination = fighter.nextStagePosition;
        if (glm::distance(fighter.gameObject->Position(), destination) > StagePositionTolerance) {
            fighter.gameObject->LookAt(destination);
            fighter.view->MoveToPoint(destination, StageRunFactor * fighter.attribute->moveSpeed);
            return;
        }
        fighter.gameObject->SetRotation(fighter.initSquadRotation);
        fighter.stateMachine->ChangeToState(FighterIdle());
        // Sent after the change to idle, so that receivers find him ready and in his place. They
        // may already have changed his state, which is why the condition below checks that he is
        // still idle.
        EventManager::DispatchEvent(BaseEventBody(CustomEventType::Fighter_Ready, &fighter));
        // A fighter who reaches his position after the start of the fight joins it at once.
        if (BattleManager::instance()->curState == BattleState::Fighting &&
            fighter.stateMachine->IsInState(StateEnum::Idle))
            fighter.stateMachine->ChangeToState(FighterSearchTarget());
    }
};

struct Dead : FighterState {
    // SearchTarget is missing from this list because a revival changes to it.
    Dead()
        : BaseState(StateEnum::Dead, {StateEnum::CastSkill, StateEnum::Dead, StateEnum::Frozen, StateEnum::Idle,
                                      StateEnum::Stun, StateEnum::NormalAttack, StateEnum::RunToNextStage,
                                      StateEnum::RunToTarget, StateEnum::BeatBack}) {}

    void Enter(Fighter& fighter) override { fighter.Dead(); }
    bool HandleEvent(Fighter& fighter, BaseEventBody& info) override {
        if (info.type == CustomEventType::Fighter_Revive) fighter.stateMachine->ChangeToState(FighterSearchTarget());
        // Every event counts as handled, so a dead fighter takes no hits, starts no casts and
        // doesn't react to stage changes. Only a revival has an effect.
        return true;
    }
};

// Final state after a win or a defeat. Casting stays disabled, since there is no Exit to allow it
// again, and all events are swallowed.
struct BattleEnd : FighterState {
    BattleEnd() : BaseState(StateEnum::All, {StateEnum::All}) {}

    void Enter(Fighter& fighter) override { fighter.SetCanCastSkill(false); }
    bool HandleEvent(Fighter&, BaseEventBody&) override { return true; }
};

// Works beside the current state: it counts down control effects and handles the events that mean
// the same in many states. A state that must suppress one of them, such as Stun for casts, claims
// it in its own HandleEvent.
struct Global : FighterState {
    void Execute(Fighter& fighter) override { fighter.CountDownControl(BattleDeltaTime()); }
    bool HandleEvent(Fighter& fighter, BaseEventBody& info) override {
        FighterStateMachine& machine = *fighter.stateMachine;
        switch (info.type) {
            case CustomEventType::Battle_Win:
                machine.ChangeToState(FighterBattleEnd());
                // Comes after the state change, so that leaving the old state, which may end its
                // own animation, doesn't disturb the victory pose.
                fighter.view->ActWin(true);
                return true;
            case CustomEventType::Battle_Lose: machine.ChangeToState(FighterBattleEnd()); return true;
            case CustomEventType::Stage_Start: machine.ChangeToState(FighterRunToNextStage()); return true;
            case CustomEventType::Stage_Completed:
                machine.ChangeToState(FighterIdle());
                fighter.ChangeStageRecovery();
                return true;
            case CustomEventType::Start_Fight: machine.ChangeToState(FighterSearchTarget()); return true;
            case CustomEventType::Fighter_normal_attack:
                // The event is sent by the attacker, and the fighter who handles it is the victim.
                fighter.UnderNormalAttack(dynamic_cast<Fighter*>(info.dispather()));
                return true;
            case CustomEventType::Fighter_start_cast:
                StartCast(fighter, info.eventData().Object<BaseSkill>());
                return true;
            case CustomEventType::Fighter_Silent: fighter.SetSilenced(true); return true;
            default: return false;
        }
    }

private:
    // Starts a cast with its animation. It ends a running one of a normal skill. An ultimate isn't cut off before its
    // hit: a cast that was queued in the same frame is dropped.
    static void StartCast(Fighter& fighter, BaseSkill* skill) {
        if (!skill || skill->gameObject != fighter.gameObject)
            return;  // the fighter was destroyed while the cast was queued
        // This field stays set until the special cast's Exit, so new requests are dropped for as
        // long as that state lasts.
        if (fighter.currentCastSpecialSkill) return;
        const bool isSpecialCast = fighter.IsUserLord() || skill == fighter.specialSkill;
        // The skill is stored by a callback because the moment matters. If a normal cast is
        // running, its Exit clears the same field, so the skill must be set after that, but before
        // the new state's Enter reads it.
        fighter.stateMachine->Enter(isSpecialCast ? FighterCastSpecialSkill() : FighterCastNormalSkill(), [&] {
            (isSpecialCast ? fighter.currentCastSpecialSkill : fighter.currentCastNormalSkill) = skill;
        });
    }
};

// Creates the one object of a state on first use and returns the same pointer each time.
template <class State>
FighterState* StateSingleton() {
    static State state;
    return &state;
}

}  // namespace

FighterState* FighterIdle() {
    return StateSingleton<Idle>();
}
FighterState* FighterSearchTarget() {
    return StateSingleton<SearchTarget>();
}
FighterState* FighterRunToTarget() {
    return StateSingleton<RunToTarget>();
}
FighterState* FighterNormalAttack() {
    return StateSingleton<NormalAttack>();
}
FighterState* FighterCastNormalSkill() {
    // Built here and not by StateSingleton, because CastSkill needs a constructor argument.
    static CastSkill state(&Fighter::currentCastNormalSkill);
    return &state;
}
FighterState* FighterCastSpecialSkill() {
    return StateSingleton<CastSpecialSkill>();
}
FighterState* FighterStun() {
    return StateSingleton<Stun>();
}
FighterState* FighterFrozen() {
    return StateSingleton<Frozen>();
}
FighterState* FighterBeatBack() {
    return StateSingleton<BeatBack>();
}
FighterState* FighterRunToNextStage() {
    return StateSingleton<RunToNextStage>();
}
FighterState* FighterDead() {
    return StateSingleton<Dead>();
}
FighterState* FighterBattleEnd() {
    return StateSingleton<BattleEnd>();
}
FighterState* FighterDodge() {
    return StateSingleton<Dodge>();
}
FighterState* FighterPause() {
    return StateSingleton<Pause>();
}
FighterState* FighterGlobal() {
    return StateSingleton<Global>();
}
