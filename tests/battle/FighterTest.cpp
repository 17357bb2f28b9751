/*
 * Puts one fighter on each side of an empty field, acts on them directly, and checks health,
 * state, position or events, often after simulated time has passed. Damage, healing and state
 * changes can be read straight after the call, without starting the fight. Tests that need
 * fighters to act on their own call StartFight first and then advance the clock with Seconds or
 * Frames. The skill tests extend the same fixture with skills that log their callbacks, so one
 * string shows which phases of a cast ran and in what order.
 */
#include <glm/geometric.hpp>

#include "app/fx/EffectController.h"
#include "battle/Battlefield.h"
#include "battle/fighter/Projectile.h"
#include "battle/ui/FighterUI.h"
#include "battle/ui/MotionProgressBar.h"
#include "platform/base/Random.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Time.h"
#include "skills/BaseSkill.h"

using enum CustomEventType;

// Records the damage events of one fighter, and can change the damage.
struct DamageRecorder : Tracked {
    // Listens from construction on, so create the recorder before the hit that it should hear.
    explicit DamageRecorder(const Fighter* victim) : victim(victim) {
        for (const CustomEventType type : {Fighter_underhurt, Fighter_under_deadly_hurt, Fighter_curHp_minus})
            EventManager::AddEventListener(type, {this, &DamageRecorder::OnEvent});
    }
    void OnEvent(BaseEventBody& info) {
        // The events of all fighters arrive here, so those of others are dropped first.
        if (info.dispather() != victim) return;
        auto& hurt = dynamic_cast<HurtEventBody&>(info);
        // The change is written into the event before it is recorded, so the list holds the
        // reduced number and later events of the same hit carry it too.
        if (change && info.type == changed) hurt.hurtNum = *change;
        events.emplace_back(info.type, hurt.hurtNum);
    }

    // Only compared with the sender of an event, never dereferenced.
    const Fighter* victim;
    // The one event type whose damage is replaced; the other two are recorded as they come.
    CustomEventType changed = Fighter_under_deadly_hurt;
    // Empty means listen only. 0 is a real value that cancels the damage, which is why this isn't
    // a plain int. Once set, it applies to each later hit as well.
    std::optional<int> change;
    std::vector<std::pair<CustomEventType, int>> events;
};

// Both fighters are plain ones with 1000 health, which is where the expected numbers in the tests
// start from.
class FighterBattleTest : public Battlefield {
protected:
    Fighter* ours = nullptr;
    Fighter* theirs = nullptr;

    void SetUp() override {
        // Must come first: it removes all fighters, and would take the two new ones with it.
        Battlefield::SetUp();
        ours = Place(BattleSide::User);
        theirs = Place(BattleSide::Enemy);
    }
    // Applies the amount as it is, without a roll for dodging or critical hits: 300 takes a
    // fighter from 1000 to 700. Without an attacker, nobody can gain health from the hit.
    void Hurt(Fighter* victim, int amount, HurtType type = HurtType::DebuffHurt, Fighter* from = nullptr) {
        victim->BeenHurt(from, amount, false, false, type, "");
    }
};

TEST_F(FighterBattleTest, FightEndsWhenOneSquadIsDead) {
    // Half health tips the fight towards the user's side, together with the higher level of the
    // hero placed next.
    theirs->attribute->curHp = 500;
    Place(BattleSide::User, 113, 30);  // a ranged hero, whose attacks use projectiles
    Place(BattleSide::Enemy, 114, 5);
    EXPECT_TRUE(FightToTheEnd());
    EXPECT_EQ(field->curResult, BattleResult::Win);
    EXPECT_TRUE(ours->IsSelfValid());
    EXPECT_FALSE(theirs->IsSelfValid());
    // Removal follows some time after death, so the object is looked up only after a wait.
    Seconds(4);
    EXPECT_FALSE(Exists(theirs));  // dead fighters are removed
    Hurt(ours, 5000);              // ignored: the fight is over
    EXPECT_GT(ours->attribute->curHp, 0);
}

TEST_F(FighterBattleTest, EventListenersCanReduceDamageBeforeItIsApplied) {
    DamageRecorder damage(ours);
    using Heard = std::vector<std::pair<CustomEventType, int>>;

    Hurt(ours, 300);
    EXPECT_EQ(ours->attribute->curHp, 700);
    // 300 is less than the health of 1000, so the deadly event is not sent.
    EXPECT_EQ(std::exchange(damage.events, {}), (Heard{{Fighter_underhurt, 300}, {Fighter_curHp_minus, 300}}));

    damage.change = 699;  // the listener reduces the damage to 699, so 1 health is left
    Hurt(ours, 700);
    EXPECT_EQ(ours->attribute->curHp, 1);
    // The first event still says 700, since only the deadly one is changed. The health lost is the
    // number that the listener left behind: 700 - 699 = 1.
    EXPECT_EQ(std::exchange(damage.events, {}),
              (Heard{{Fighter_underhurt, 700}, {Fighter_under_deadly_hurt, 699}, {Fighter_curHp_minus, 699}}));

    damage.changed = Fighter_underhurt;
    damage.change = 0;  // the listener reduces the damage to 0, as a shield does
    Hurt(ours, 700);
    EXPECT_EQ(ours->attribute->curHp, 1);
    // Damage of 0 ends the hit at the first event. With 1 health left, the unchanged 700 would
    // have killed him.
    EXPECT_EQ(std::exchange(damage.events, {}), (Heard{{Fighter_underhurt, 0}}));

    // This flag stops a hit before the first event is sent, so listeners don't hear of it.
    // BeenSeckill kills in spite of it.
    ours->wudi = true;
    Hurt(ours, 700);
    EXPECT_TRUE(damage.events.empty());
    ours->BeenSeckill();
    EXPECT_FALSE(ours->IsSelfValid());
    EXPECT_EQ(ours->attribute->curHp, 0);
    Hurt(ours, 700);  // ignored: the fighter is dead
    EXPECT_TRUE(damage.events.empty());
}

TEST_F(FighterBattleTest, HealingAndLifestealRestoreHealthUpToTheMaximum) {
    FighterBattleAttribute& record = *ours->attribute;
    record.curHp = 900;
    ours->BeenHeal(500, false);
    // 900 + 500 is cut off at the maximum of 1000.
    EXPECT_EQ(record.curHp, 1000);

    record.curHp = 100;
    record.healMulty = 1.5f;
    // The heal is multiplied first: 100 * 1.5 = 150, on top of 100 health.
    ours->BeenBuffHeal(100);
    EXPECT_EQ(record.curHp, 250);

    record.suck_blood = 200;  // 10 % lifesteal at the fighter's level
    record.mana_suckPercent = 50;
    Hurt(theirs, 200, HurtType::NormalAttackHurt, ours);
    // 10 % of 200 is 20. The multiplier of 1.5 does not apply to lifesteal, or this would be 280.
    EXPECT_EQ(record.curHp, 270);
    Hurt(theirs, 200, HurtType::PhysicalSkillHurt, ours);
    // Physical skills give no lifesteal, so the health stays as it was.
    EXPECT_EQ(record.curHp, 270);
    Hurt(theirs, 5000, HurtType::MagicSkillHurt, ours);  // lifesteal also works on a killing blow
    // The target has only 600 health left, and half of that would not fill the bar from 270.
    // Lifesteal counts the full damage of the hit, and the result is cut off at the maximum.
    EXPECT_EQ(record.curHp, 1000);

    record.curHp = 500;
    record.hpRecovery_changeStage = 30;
    EventManager::DispatchSimpleEvent(Stage_Completed);
    // The recovery between stages is also added without the multiplier, which would have made it
    // 45.
    EXPECT_EQ(record.curHp, 530);
}

TEST_F(FighterBattleTest, FormationBonusIsAddedToAFightersAttributes) {
    FighterBattleAttribute formation;
    formation.curHp = formation.maxHp = 100;
    formation.power_physical = 7;
    formation.suck_blood = 9;
    // Health and power are added to the fighter's own values, but the formation's lifesteal is not
    // taken over.
    ours->AddZhenFaAttr(&formation);
    EXPECT_EQ(ours->attribute->curHp, 1100);
    EXPECT_EQ(ours->attribute->maxHp, 1200);
    EXPECT_EQ(ours->attribute->power_physical, 107);
    EXPECT_EQ(ours->attribute->suck_blood, 0);
    EXPECT_EQ(ours->attribute->healMulty, 2);
    // The bar has to be updated with the bonus; otherwise it would still show the full health from
    // before.
    EXPECT_FLOAT_EQ(ours->view->hudUI->hpBar->Target(), 1100.0f / 1200);
}

TEST_F(FighterBattleTest, ImmuneFighterIgnoresControlEffectsAndAttacks) {
    FighterBattleAttribute& record = *ours->attribute;
    record.IsImmuneStun = record.IsImmuneShift = record.IsImmuneTaunt = true;
    record.IsImmunePhysicalHurt = record.IsImmuneMagicalHurt = true;
    ours->ActStun(2);
    ours->ActBeatBack(theirs, 3);
    ours->ActTauntBy(theirs);
    // These three go through the attack paths, where immunity is checked, unlike Hurt, which
    // passes on damage that is already worked out.
    ours->UnderNormalAttack(theirs);
    ours->UnderPhysicalSkillHurt(theirs, 50);
    ours->UnderMagicSkillHurt(theirs, 50);
    EXPECT_EQ(StateOf(ours), StateEnum::Idle);
    EXPECT_EQ(record.curHp, 1000);
    Hurt(ours, 10);  // poison still hurts, since it is neither physical nor magical
    EXPECT_EQ(record.curHp, 990);
}

TEST_F(FighterBattleTest, FighterStatesRejectInvalidTransitions) {
    using enum StateEnum;
    // Each row lists the states that may not follow its first state. A state from the list below
    // that is missing in a row must be accepted, so the test also fails if a machine becomes too
    // strict.
    const struct {
        FighterState* from;
        std::vector<StateEnum> refused;
    } cases[] = {
        {FighterNormalAttack(), {}},
        {FighterStun(), {CastSkill, SearchTarget}},
        {FighterFrozen(), {CastSkill, BeatBack, Stun, SearchTarget}},
        {FighterRunToNextStage(), {CastSkill, SearchTarget, NormalAttack}},
        {FighterDead(), {CastSkill, Dead, Frozen, Idle, Stun, NormalAttack, RunToNextStage, RunToTarget, BeatBack}},
    };
    const std::vector<FighterState*> all = {FighterIdle(),         FighterSearchTarget(),  FighterRunToTarget(),
                                            FighterNormalAttack(), FighterStun(),          FighterFrozen(),
                                            FighterBeatBack(),     FighterRunToNextStage()};
    for (const auto& each : cases) {
        for (FighterState* to : all) {
            if (to == each.from) continue;
            // A new fighter for each pair, because an accepted change leaves the machine in
            // another state and would spoil the next check.
            FighterStateMachine& machine = *Place(BattleSide::User)->stateMachine;
            ASSERT_TRUE(machine.ChangeToState(each.from));
            const bool refused =
                std::find(each.refused.begin(), each.refused.end(), to->stateFlag) != each.refused.end();
            EXPECT_EQ(machine.ChangeToState(to), !refused)
                << static_cast<int>(each.from->stateFlag) << " to " << static_cast<int>(to->stateFlag);
        }
    }
    FighterStateMachine& machine = *ours->stateMachine;
    // The end of the battle is final. One machine serves the whole loop, since no change succeeds.
    ASSERT_TRUE(machine.ChangeToState(FighterBattleEnd()));
    for (FighterState* to : all) EXPECT_FALSE(machine.ChangeToState(to));
}

TEST_F(FighterBattleTest, StunAndFreezeEndAfterTheirDuration) {
    field->ChangeGameSpeed(BattleSpeedLevel::Normal);  // this speed is 1.1 times real time
    StartFight();
    Seconds(0.1f);
    // 1.1 seconds of game time pass in 1 real second at this speed, so the stun still holds after
    // 0.9 seconds and is over after 1.1.
    ours->ActStun(1.1f);
    ours->ActStun(0.2f);  // shorter than the running stun, so it changes nothing
    EXPECT_FALSE(ours->canCastSkill());
    Seconds(0.9f);
    EXPECT_EQ(StateOf(ours), StateEnum::Stun);
    Seconds(0.2f);
    EXPECT_NE(StateOf(ours), StateEnum::Stun);
    EXPECT_TRUE(ours->canCastSkill());

    ours->ActFrozen(1.1f, "buffIce");
    EXPECT_TRUE(Exists(ours->frozenEffect));
    ours->ActBeatBack(theirs, 3);
    ours->view->ActSlowDown(0.5f);  // has no effect while the fighter is frozen
    EXPECT_EQ(ours->view->motionSpeed, 0);
    // Read after the knock-back, so the comparison below shows that a frozen fighter doesn't slide
    // away.
    const glm::vec3 position = ours->gameObject->Position();
    Seconds(0.9f);
    EXPECT_EQ(ours->gameObject->Position(), position);
    Seconds(0.2f);
    EXPECT_FALSE(ours->isFrozen);
    // Full speed again: the slow-down tried during the freeze was dropped, not saved up for later.
    EXPECT_EQ(ours->view->motionSpeed, 1);
}

TEST_F(FighterBattleTest, OtherControlEffectsDoNotEndAStunOrFreeze) {
    // Each case is a second effect that arrives during a stun or freeze of 2 seconds. The short
    // ones would be over after 0.1 seconds, so they show whether a later effect can replace the
    // longer one.
    const struct {
        const char* name;
        std::function<void()> happens;
    } cases[] = {
        {"taunt", [&] { ours->ActTauntBy(theirs); }},
        {"knock-back", [&] { ours->ActBeatBack(theirs, 1); }},
        {"short stun", [&] { ours->ActStun(0.1f); }},
        {"short freeze", [&] { ours->ActFrozen(0.1f, ""); }},
        {"mind control", [&] { ours->StartMindControl(), ours->StopMindControl(); }},
    };
    // An ally gives the mind-controlled fighter somebody to attack.
    Place(BattleSide::User);
    // The ten rounds take 22 seconds together, and nobody may die in that time.
    for (Fighter* fighter : field->allFighter) fighter->wudi = true;
    StartFight();
    Seconds(0.1f);
    for (const bool freezes : {false, true}) {
        for (const auto& each : cases) {
            SCOPED_TRACE(each.name + std::string(freezes ? " of a frozen fighter" : " of a stunned fighter"));
            freezes ? ours->ActFrozen(2, "") : ours->ActStun(2);
            each.happens();
            // Checked at once as well as later, because the second effect could release the
            // fighter the moment it is applied.
            EXPECT_FALSE(ours->canCastSkill());
            Seconds(1);
            EXPECT_EQ(StateOf(ours), freezes ? StateEnum::Frozen : StateEnum::Stun);
            // 2.2 seconds after the start of the hold, which is past its full length.
            Seconds(1.2f);
            EXPECT_FALSE(ours->IsHeld());
            EXPECT_TRUE(ours->canCastSkill());
            EXPECT_EQ(ours->view->motionSpeed, 1);
        }
    }
}

TEST_F(FighterBattleTest, FighterCanCastAgainAfterStunSilenceAndMindControl) {
    StartFight();
    Seconds(0.1f);
    ours->SetSilenced(true);
    ours->ActStun(0.2f);
    Seconds(0.5f);
    // The stun is over by now, and the silence alone still forbids casting.
    EXPECT_FALSE(ours->canCastSkill());
    ours->ActStun(1);
    ours->SetSilenced(false);
    // The other way round: the silence is lifted, but the stun is still running. Each cause has to
    // end on its own before he can cast.
    EXPECT_FALSE(ours->canCastSkill());
    Seconds(1.5f);
    EXPECT_TRUE(ours->canCastSkill());

    Place(BattleSide::User);  // a target for the mind-controlled fighter
    ours->StartMindControl();
    ours->ActStun(0.2f);
    Seconds(0.5f);
    // Again the stun has ended, and now the mind control is what forbids casting.
    EXPECT_FALSE(ours->canCastSkill());
    ours->StopMindControl();
    EXPECT_TRUE(ours->canCastSkill());
}

TEST_F(FighterBattleTest, KnockBackMovesAFighterByTheGivenDistance) {
    theirs->gameObject->SetPosition({0, 0, 0});
    // The attacker stands at 0 and the fighter at -2, so he is pushed away along negative z: -2 -
    // 3 = -5.
    ours->gameObject->SetPosition({0, 0, -2});
    ours->ActBeatBack(theirs, 3);
    EXPECT_TRUE(WaitFor([&] { return StateOf(ours) != StateEnum::BeatBack; }, 1));
    EXPECT_NEAR(ours->gameObject->Position().z, -5, 0.02f);

    ours->gameObject->SetPosition({0, 0, 0});  // an attacker at the same position has no direction to knock back to
    ours->ActBeatBack(theirs, 3);
    Seconds(0.1f);
    // Scaling a zero offset to unit length would give NaN, which equals nothing, so this check
    // would catch that too.
    EXPECT_EQ(ours->gameObject->Position(), glm::vec3(0));
    EXPECT_NE(StateOf(ours), StateEnum::BeatBack);
}

TEST_F(FighterBattleTest, FighterStopsExactlyAtHisDestination) {
    FighterView& view = *ours->view;
    const glm::vec3 near = ours->gameObject->Position() + glm::vec3(0.1f, 0, 0);
    // At this speed even a fiftieth of a second covers 20 units, but the point is only 0.1 away.
    // The step has to be cut short there.
    view.MoveToPoint(near, 1000);
    EXPECT_EQ(ours->gameObject->Position(), near);
    // Now the distance is 0, and the call must not compute a direction from it.
    view.MoveToPoint(near, 1000);
    EXPECT_EQ(ours->gameObject->Position(), near);
    view.ActSlowDown(-0.5f);  // a negative speed counts as 0
    // With a negative factor he would run backwards; at 0 he stays where he is.
    view.MoveToPointWithoutCollide({0, 0, 50}, 10);
    EXPECT_EQ(ours->gameObject->Position(), near);
}

TEST_F(FighterBattleTest, HealthBarStaysAboveAChargingFighter) {
    const auto* camera = GameObject::CreateWith<Camera>("camera");
    // The camera looks along the x axis, so a run along z goes sideways across the screen.
    camera->gameObject->SetPosition({24, 6, 0});
    camera->gameObject->LookAt({0, 0, 0});
    ours->gameObject->SetPosition({0, 0, 0});
    FighterView& view = *ours->view;
    view.AppearInRing();
    Frames(1);
    for (const float destination : {50.0f, -50.0f}) {
        const float startX = view.hudUI->hpObj->Position().x;
        view.MoveToPointWithoutCollide({0, 0, destination}, 15);
        // Read straight after the move, with no frame in between: the bar has to follow within the
        // same call or it would lag behind a fast charge.
        const float x = view.hudUI->hpObj->Position().x;
        // Makes sure that the fighter really crossed part of the screen, since a bar that never
        // moves could pass the next check.
        EXPECT_GT(std::abs(x - startX), 5);
        EXPECT_NEAR(x, camera->ToScreen(view.body.piece->DrawnPosition()).x, 2);
    }
}

// Fighters are updated 50 times a second, but must be drawn in steady motion at any frame rate.
TEST_F(FighterBattleTest, RunningFighterIsDrawnInSteadyMotionAtAnyFrameRate) {
    // 400 units apart, so that both are still running when the last frame is measured.
    ours->gameObject->SetPosition({0, 0, -200});
    theirs->gameObject->SetPosition({0, 0, 200});
    StartFight();
    Seconds(0.5f);
    const GameObject* head = ours->view->body.healthBarPoint;
    const float speed = ours->attribute->moveSpeed * BattleManager::GameSpeed;
    // Updates are 20 ms apart. A frame of 1/144 s often contains none, and one of 1/37 s contains
    // one or two, so positions taken straight from the updates would jerk.
    for (const float frame : {1 / 144.0f, 1 / 60.0f, 1 / 37.0f}) {
        // One frame at the new rate before measuring, so that no step spans two different frame
        // lengths.
        World::Frame(frame);
        for (int i = 0; i < 30; ++i) {
            const glm::vec3 seen = ours->view->body.piece->DrawnPosition(), bar = head->Position();
            World::Frame(frame);
            EXPECT_NEAR(ours->view->body.piece->DrawnPosition().z - seen.z, speed * frame, 0.001f) << 1 / frame;
            EXPECT_NEAR(head->Position().z - bar.z, speed * frame, 0.001f) << 1 / frame;
        }
    }
}

TEST_F(FighterBattleTest, SlowedAttackStillDealsDamage) {
    theirs->gameObject->SetPosition(ours->gameObject->Position() + glm::vec3(0, 0, 1));
    // Keeps the target in place and stops it from fighting back.
    theirs->ActStun(100);
    StartFight();
    ours->view->ActSlowDown(0.2f);  // an attack now takes longer than the attack interval
    Seconds(5);
    EXPECT_LT(theirs->attribute->curHp, 1000);
}

TEST_F(FighterBattleTest, ProjectileDealsNoDamageIfItsAttackerHasChangedTargets) {
    Fighter* other = Place(BattleSide::Enemy);
    ours->attribute->attackType = FighterAttackType::Range;
    ours->attribute->attackRange = 100;
    ours->attribute->projectileTypeID = 1;
    ours->attribute->projectileFlySpeed = 10;
    // Fires one shot by hand, without a running fight. The target is set before the attack state
    // begins, half a second is enough to launch but not to hit, and the idle state prevents a
    // second shot.
    const auto shoot = [&](Fighter* target) {
        ours->target = target;
        ours->stateMachine->ChangeToState(FighterNormalAttack());
        Seconds(0.5f);
        ours->stateMachine->ChangeToState(FighterIdle());
    };
    shoot(theirs);
    EXPECT_EQ(theirs->attribute->curHp, 1000);  // the projectile is still flying
    Seconds(2);
    EXPECT_EQ(theirs->attribute->curHp, 900);
    shoot(theirs);
    // Switched while the projectile is in the air. Neither the old target nor the new one may lose
    // health.
    ours->target = other;
    Seconds(2);
    EXPECT_EQ(theirs->attribute->curHp, 900);
    EXPECT_EQ(other->attribute->curHp, 1000);
    shoot(other);
    Destroy(other->gameObject);  // the projectile flies on to the last position of its target
    Seconds(2);
    // Even without a living target the flight has to end and leave the projectile switched off.
    EXPECT_FALSE(ProjectilePool::GetProjectile(1)->gameObject->ActiveSelf());
}

TEST_F(FighterBattleTest, RevivedFighterFightsAgainAndCanDieAgain) {
    StartFight();
    field->curState = BattleState::NoFight;  // so that the fighter's death doesn't end the battle
    Hurt(ours, 5000);
    EXPECT_EQ(StateOf(ours), StateEnum::Dead);
    // Death takes him off the squad list at once, long before his object would be removed.
    EXPECT_TRUE(field->userFighterList.empty());
    // None of these three calls may bring a dead fighter back to his feet.
    ours->ActStun(1);
    ours->StartMindControl();
    EventManager::DispatchSimpleEvent(Start_Fight);
    EXPECT_EQ(StateOf(ours), StateEnum::Dead);

    // Cancels the removal, so he still exists after the 4 seconds in which a dead fighter normally
    // disappears.
    ours->StopDead();
    Seconds(4);
    ASSERT_TRUE(Exists(ours));
    const Widget* healthBar = ours->view->hudUI->hpBar;
    EXPECT_EQ(healthBar->Alpha(), 0) << "an empty bar would hang over his neighbours";
    // His death took him off the list, so he has to be entered again before he is revived.
    field->Register(ours);
    ours->Revive(0.3f);
    Hurt(ours, 5000);  // ignored: the fighter is still being revived
    // 30 % of 1000. The hit in between took nothing away.
    EXPECT_EQ(ours->attribute->curHp, 300);
    Frames(2);
    EXPECT_TRUE(ours->canCastSkill());
    EXPECT_NE(StateOf(ours), StateEnum::Dead);
    Seconds(0.4f);
    EXPECT_EQ(healthBar->Alpha(), 1);

    Hurt(ours, 5000);  // kills him again, this time without a revival
    Seconds(4);
    EXPECT_FALSE(Exists(ours));
}

TEST_F(FighterBattleTest, MindControlledFighterAttacksHisAllies) {
    Fighter* friendOfOurs = Place(BattleSide::User);
    StartFight();
    ours->StartMindControl();
    // He needs a few frames to pick a new target after the change.
    Frames(3);
    EXPECT_EQ(ours->target, friendOfOurs);
    // Mind control changes whom he attacks, not the squad he belongs to.
    EXPECT_TRUE(ours->IsOnUserSide());
    ours->StopMindControl();
    Frames(3);
    EXPECT_EQ(ours->target, theirs);
}

TEST_F(FighterBattleTest, KnockUpIsIgnoredWhileTheFighterIsInTheAir) {
    FighterView& view = *ours->view;
    const auto height = [&] { return view.body.model->localPosition.y; };
    ours->ActFly(3);
    Seconds(0.3f);
    const float top = height();
    EXPECT_GT(top, 2);
    ours->ActFly(30);
    Frames();
    // The second knock-up asked for a height of 30. One frame later he is still on the first arc,
    // which peaks at 3.
    EXPECT_LT(height(), 3.01f);
    Seconds(0.5f);
    EXPECT_EQ(height(), 0);
    EXPECT_FALSE(view.isFlying);

    // A knock-back ends the flight, and the fighter is drawn falling. Another knock-up starts from where he is drawn.
    const auto drawn = [&] { return view.body.piece->DrawnPosition().y; };
    ours->ActFly(3);
    Seconds(0.2f);
    float last = drawn();
    ours->ActBeatBack(theirs, 1);
    // The model is back on the ground at once, while the drawn position catches up over the next
    // frames.
    EXPECT_EQ(height(), 0);
    for (int i = 0; i < 90; ++i) {
        // Starts while he is still drawn falling, which is where a jump would show. No frame may
        // move him by 0.4 or more.
        if (i == 10) ours->ActFly(3);
        EXPECT_LT(std::abs(drawn() - last), 0.4f) << i;
        last = drawn();
        Frames();
    }
    EXPECT_EQ(last, 0);
}

TEST_F(FighterBattleTest, HeroHasTheSkillsOfTheTablesAndHisActiveBonds) {
    Fighter* hero = Place(BattleSide::User, 111);
    const auto& skills = hero->normalSkillMap;
    EXPECT_TRUE(skills.Contains(162) && skills.Contains(39) && skills.Contains(69));
    ASSERT_TRUE(hero->specialSkill);
    EXPECT_EQ(hero->specialSkill->SkillId(), 163);

    const OrderedMap<int, int> active{{12, 1}, {1, 1}};  // bond 1 is a bonus for other heroes than this one
    hero->ActiveJiBan(active);
    // Activating the same bonds twice must not add their skill twice.
    hero->ActiveJiBan(active);
    EXPECT_TRUE(hero->IsJiBanActive(12));
    EXPECT_FALSE(hero->IsJiBanActive(1));
    // The three normal skills from the tables and one from bond 12. The special skill is kept
    // apart and makes it 5 components.
    EXPECT_EQ(skills.size(), 4u);
    EXPECT_EQ(hero->gameObject->GetAll<BaseSkill>().size(), 5u);
}

// Appends a word for each callback, so a missing, repeated or misplaced one changes the string.
struct Cast : BaseSkill {
    std::string callbacks;
    void OnCastBegin() override { callbacks += "begin "; }
    void OnCastAnimaStart() override { callbacks += "start "; }
    void OnCastAnimaLanuch() override { callbacks += "launch "; }
    void Deactive() override { callbacks += "end "; }
};

class CastTest : public FighterBattleTest {
protected:
    Cast* first = nullptr;
    Cast* second = nullptr;
    Cast* special = nullptr;

    void SetUp() override {
        FighterBattleTest::SetUp();
        // A helpless enemy with a million health: no blow of his disturbs a cast, and the fight
        // doesn't end during a test.
        theirs->ActStun(1000);
        theirs->attribute->maxHp = theirs->attribute->curHp = 1000000;
        for (Cast** skill : {&first, &second, &special}) {
            *skill = ours->gameObject->Add<Cast>();
            (*skill)->Init(ours, std::make_shared<SkillInfo>(1, SkillSlotType::NormalSkill_1, 1), nullptr);
        }
        // Replaces the fighter's special skill, so that CastSpecialSkill uses the logging one.
        ours->specialSkill = special;
        StartFight();
        Seconds(0.1f);
    }
};

TEST_F(CastTest, CastCallbacksRunInOrder) {
    ASSERT_TRUE(ours->CastSkill(first));
    Seconds(2);
    EXPECT_EQ(first->callbacks, "begin start launch end ");
    EXPECT_FALSE(ours->CurrentCast());

    ASSERT_TRUE(ours->CastSpecialSkill());
    Seconds(0.2f);
    EXPECT_TRUE(ours->isInSpecialCast);
    EXPECT_FALSE(ours->CastSkill(first));  // refused during a special cast
    // The special phase ends within 0.7 seconds. The callbacks are compared only after another
    // second, when the cast is surely over.
    Seconds(0.5f);
    EXPECT_FALSE(ours->isInSpecialCast);
    Seconds(1);
    EXPECT_EQ(special->callbacks, "begin start launch end ");
    EXPECT_TRUE(ours->canCastSkill());
}

TEST_F(CastTest, StartingACastEndsTheRunningCast) {
    ours->CastSkill(first);
    // Long enough for the animation to start, but too short for the launch. The first cast
    // therefore ends without one.
    Seconds(0.3f);
    ours->CastSkill(second);
    Seconds(0.6f);
    EXPECT_EQ(first->callbacks, "begin start end ");
    EXPECT_EQ(second->callbacks, "begin start launch ");  // the second cast restarts the animation
    ours->CastSpecialSkill();
    Seconds(2);
    // This cast had already launched, so only its end is added when the special cast takes over.
    EXPECT_EQ(second->callbacks, "begin start launch end ");
    EXPECT_EQ(special->callbacks, "begin start launch end ");
    EXPECT_NE(StateOf(ours), StateEnum::CastSkill);
}

TEST_F(CastTest, StunInterruptsACast) {
    ours->CastSpecialSkill();
    Seconds(0.2f);
    ours->ActStun(1);
    // The cast is ended within the call to ActStun, before another frame runs.
    EXPECT_EQ(special->callbacks, "begin start end ");
    EXPECT_FALSE(ours->isInSpecialCast);
    // Goes past the moment of the launch, to show that it doesn't come after all.
    Seconds(0.6f);
    EXPECT_EQ(special->callbacks, "begin start end ");
}

TEST_F(CastTest, QueuedCastIsDroppedWhenItsFighterDies) {
    field->curState = BattleState::NoFight;
    ours->CastSkill(first);  // the cast is queued until the next frame
    Hurt(ours, 5000);
    Frames(3);
    // Not even an end is logged, because the cast never began.
    EXPECT_EQ(first->callbacks, "");

    Fighter* other = Place(BattleSide::User);
    auto* skill = other->gameObject->Add<Cast>();
    skill->Init(other, std::make_shared<SkillInfo>(1, SkillSlotType::NormalSkill_1, 1), nullptr);
    other->stateMachine->ChangeToState(FighterSearchTarget());
    ASSERT_TRUE(other->CastSkill(skill));
    // This time the whole object goes while the cast is queued, and the queue must not touch him
    // or pass the cast on to the enemy.
    Destroy(other->gameObject);
    Frames(3);
    EXPECT_NE(StateOf(theirs), StateEnum::CastSkill);
    EXPECT_EQ(skill->callbacks, "");
}
