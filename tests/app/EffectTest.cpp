/*
 * Tests how effects are shown, stopped and kept for reuse, and how their parts move, collide and
 * sound. Tests take an EffectController from EffectPool, show it, let time pass and check its
 * position or active flag; the first two build a bare controller instead, so that they control its
 * times and parts. An effect that has ended or was stopped goes back to the pool under its
 * effectName, and a later request for that name gets the same object again, so state left by one
 * showing can reach the next.
 */
#include <gmock/gmock.h>

#include "Game.h"
#include "app/EventManager.h"
#include "app/GameFactory.h"
#include "app/fx/DrawAdjusters.h"
#include "app/fx/EffectController.h"
#include "app/fx/EffectParts.h"
#include "app/fx/EffectPool.h"
#include "app/fx/Manager.h"
#include "app/fx/MoveInLine.h"
#include "app/fx/TemplatePool.h"
#include "app/sound/SoundManager.h"
#include "app/ui/AwardObj.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Time.h"
#include "platform/services/Sound.h"
#include "platform/services/SoundKind.h"
#include "skills/ColliderObj.h"
#include "skills/FlyToFighter.h"

using testing::ElementsAre;

// Its name is part of the object name that ManagerInstanceIsFoundInTheSceneOrCreated expects, so
// renaming the type means changing that test, too.
class OneForAll : public Manager<OneForAll> {};

namespace {

// A part of an effect that doesn't stop before the test calls End.
class SlowPart : public BaseEffect {
public:
    void StopShow(Action onStopAction) override { stopAction = std::move(onStopAction); }
    // Needs an earlier StopShow. The action is taken out before it runs, so the part no longer
    // holds it when the callback stops or reuses the effect.
    void End() { std::exchange(stopAction, nullptr)(); }
};

class EffectTest : public Game {
protected:
    void SetUp() override { StartEmpty(); }

    // A negative actTime runs the act callback at once; a negative durationTime keeps the effect
    // until it is stopped.
    static EffectController* Make(float actTime, float durationTime) {
        auto* effect = GameObject::CreateWith<EffectController>("effect");
        effect->effectName = "test";
        effect->actTime = actTime;
        effect->durationTime = durationTime;
        return effect;
    }
    void Show(EffectController* effect) {
        effect->ShowAt(
            nullptr, [this] { events.push_back("end"); }, [this] { events.push_back("act"); });
    }

    std::vector<std::string> events;
};

}  // namespace

TEST_F(EffectTest, EffectCallbacksFollowGameTimeUnlessTheyIgnoreTimeScale) {
    EffectController* effect = Make(0.5f, 1);
    Show(effect);
    Time::Pause();
    Seconds(2);
    EXPECT_THAT(events, ElementsAre());
    Time::Resume();
    Seconds(0.6f);
    EXPECT_THAT(events, ElementsAre("act"));
    Seconds(0.6f);
    EXPECT_THAT(events, ElementsAre("act", "end"));
    EXPECT_FALSE(effect->gameObject->IsActive());
    // The ended effect went back to the pool under its effectName, so the same object comes out
    // again.
    EXPECT_EQ(EffectPool::GetEffect("test"), effect);

    effect->IgnoreTimeScale = true;
    effect->autoHide = false;
    effect->actTime = -1;
    Time::Pause();
    // The act callback runs within ShowAt, since actTime is negative; the end follows after 1 s
    // although the game is paused. Without autoHide the object then stays active.
    Show(effect);
    EXPECT_THAT(events, ElementsAre("act", "end", "act"));
    Seconds(1.2f);
    EXPECT_EQ(events.back(), "end");
    EXPECT_TRUE(effect->gameObject->IsActive());
}

TEST_F(EffectTest, EffectReturnsToThePoolAfterAllItsPartsHaveStopped) {
    EffectController* effect = Make(-1, -1);
    auto* slow = effect->gameObject->Add<SlowPart>();
    // The null entry must be skipped.
    effect->effectList = {slow, nullptr, effect->gameObject->Add<ParticleEffect>()};
    Show(effect);
    Frames(2);
    EXPECT_THAT(events, ElementsAre("act"));
    effect->StopShowWithReturn();
    effect->StopShowWithReturn([this] { events.push_back("stopped"); });  // the callback of a second call runs, too
    EXPECT_TRUE(effect->gameObject->IsActive());
    slow->End();
    // The end callback given to ShowAt doesn't run when the effect is stopped from outside; just
    // the callback passed to the stop does.
    EXPECT_THAT(events, ElementsAre("act", "stopped"));
    EXPECT_FALSE(effect->gameObject->IsActive());
    // False, because the stop already put the effect into the pool.
    EXPECT_FALSE(EffectPool::ReturnEffect(effect));
}

TEST_F(EffectTest, BuffEffectsFollowTheirTargetWhileHitEffectsStay) {
    GameObject* point = GameObject::Create("point");
    point->localPosition = {3, 0, 4};
    EffectController* hit = EffectPool::GetEffect("hitFire");
    EffectController* buff = EffectPool::GetEffect("buffIce");
    hit->ShowAt(point);
    buff->ShowAt(point);
    point->localPosition = {5, 0, 5};
    EXPECT_EQ(hit->gameObject->Position(), glm::vec3(3, 0, 4));
    EXPECT_EQ(buff->gameObject->Position(), glm::vec3(5, 0, 5));
    Seconds(2);
    EXPECT_FALSE(hit->gameObject->IsActive());
    EXPECT_TRUE(buff->gameObject->IsActive());
    buff->StopShowWithReturn();
    Seconds(0.1f);
    // A second stop in the middle of the fade-out must not keep the effect from leaving its point
    // and reaching the pool.
    buff->StopShowWithReturn();
    Seconds(0.5f);
    EXPECT_EQ(buff->gameObject->Parent(), nullptr);
    EXPECT_EQ(EffectPool::GetEffect("buffIce"), buff);
    buff->ShowAt(point);
    Seconds(0.5f);
    EXPECT_EQ(buff->gameObject->FindInSubtree<Particles>()->Materials()[0].color.a,
              1);  // a reused effect is opaque again
}

TEST_F(EffectTest, EffectPoolRejectsDestroyedAndAlreadyReturnedEffects) {
    // An empty or unknown name still gives an effect and not null.
    EffectController* none = EffectPool::GetEffect("");
    EXPECT_EQ(none->effectName, "NullEffect");
    EXPECT_EQ(EffectPool::GetEffect("unheard of")->effectName, "unheard of");
    EXPECT_TRUE(EffectPool::ReturnEffect(none));
    EXPECT_FALSE(EffectPool::ReturnEffect(none));
    EXPECT_FALSE(EffectPool::ReturnEffect(nullptr));
    Destroy(none->gameObject);
    EXPECT_FALSE(EffectPool::ReturnEffect(none));
    // The pool still held the destroyed effect; it has to pass over it and make a new one.
    EffectController* next = EffectPool::GetEffect("");
    EXPECT_NE(next, none);
    next->dontPutInPool = true;
    // True means accepted: with dontPutInPool the effect is destroyed instead of stored.
    EXPECT_TRUE(EffectPool::ReturnEffect(next));
    EXPECT_FALSE(Exists(next));
}

TEST_F(EffectTest, WaveEffectsReportCollisionsAndProjectilesReachTheirTarget) {
    GameObject* target = GameObject::Create("target");
    auto* body = target->Add<Collider>();
    body->radius = 0.5f;
    target->localPosition = {0, 1, 10};

    std::vector<std::string> met;
    EffectController* wave = EffectPool::GetEffect("waveFire");
    wave->ShowAt(glm::vec3(0), glm::quat(1, 0, 0, 0));
    // The wave starts at the origin and flies along z, through the target at z = 10. After 0.9 s
    // it is beyond z = 14 and has reported the target once. Its callback gets the object it met,
    // while that of the arrow below gets the arrow itself.
    wave->gameObject->Get<MoveInLine>()->StartLanuch(
        wave->durationTime, [&](GameObject* object) { met.push_back(object->name); }, 1);
    Seconds(0.9f);
    EXPECT_GT(wave->gameObject->Position().z, 14);
    EXPECT_THAT(met, ElementsAre("target"));
    Seconds(0.5f);
    EXPECT_EQ(wave->gameObject->Position(), glm::vec3(0));

    EffectController* arrow = EffectPool::GetEffect("flyArrow");
    arrow->ShowAt(nullptr);
    arrow->gameObject->Get<FlyToFighter>()->Lanuch(
        arrow->mountPoint, target, target, [&](GameObject* object) { met.push_back(object->name); }, 2);
    Seconds(0.2f);
    // The target moves while the arrow flies, so the arrow has to correct its course and end near
    // x = 2.
    target->localPosition.x = 2;
    Seconds(0.02f);
    Destroy(target);  // the projectile flies on to the target's last position
    Seconds(0.5f);
    EXPECT_THAT(met, ElementsAre("target", "flyArrow"));
    EXPECT_NEAR(arrow->gameObject->Position().x, 2, 0.1f);
}

TEST_F(EffectTest, RestartedTriggerReportsCollidersInsideItAgain) {
    GameObject::CreateWith<Collider>("target");
    EffectController* dash = EffectPool::GetEffect("waveDash");
    int touches = 0;
    dash->gameObject->Get<ColliderObj>()->StartAct([&](GameObject*) { ++touches; });
    dash->ShowAt(nullptr);
    Seconds(0.2f);
    EXPECT_EQ(touches, 1);
    // Two restarts in a row give one more report, not two: the count goes from 1 to 2.
    dash->gameObject->Get<ColliderObj>()->Restart();
    dash->gameObject->Get<ColliderObj>()->Restart();
    Seconds(0.2f);
    EXPECT_EQ(touches, 2);
}

TEST_F(EffectTest, SkillEffectsPlayTheSoundOfTheirElement) {
    SoundManager::SceneSoundGroup = "effects";
    // Compares the number of sounds before and after, so a silent effect gives nullopt and not the
    // kind of the previous sound.
    const auto soundOf = [](const char* effect) {
        const size_t before = Sound::PlayedNames().size();
        EffectPool::GetEffect(effect)->ShowAt(nullptr);
        const std::vector<std::string> played = Sound::PlayedNames();
        return played.size() > before ? SoundKindOf(played.back()) : std::nullopt;
    };
    EXPECT_EQ(soundOf("hitFire"), SoundKind::Fire);
    EXPECT_EQ(soundOf("areaThunder"), SoundKind::Thunder);
    EXPECT_EQ(soundOf("buffIce"), SoundKind::Frost);
    EXPECT_EQ(soundOf("areaLeaf"), SoundKind::Heal);
    EXPECT_EQ(soundOf("flyBlade"), SoundKind::Blade);
    EXPECT_EQ(soundOf("waveWind"), SoundKind::Wind);
    EXPECT_EQ(soundOf("areaEarth"), SoundKind::Earth);
    EXPECT_EQ(soundOf("hitDark"), SoundKind::Dark);
    EXPECT_EQ(soundOf("flyArrow"), SoundKind::Bow);
    // These effects are silent, since the weapon or the shot makes the sound.
    for (const char* blow : {"HitEffect", "blowSlash", "blowLeaf", "hitArrow"})
        EXPECT_EQ(soundOf(blow), std::nullopt) << blow;
}

TEST_F(EffectTest, TemplatePoolReusesRowsInOrder) {
    TemplatePool<AwardObj> rows("Prefabs/UI/AwardObj");
    GameObject* list = UIRoot::Current()->gameObject;
    const std::vector<AwardObj*> first{rows.GetAtTransform(list), rows.GetAtTransform(list), rows.GetAtTransform(list)};
    // Reset hides the rows and starts again at the first. The two requests that follow get rows 0
    // and 1, and row 2 stays hidden.
    rows.Reset([](AwardObj* row) { row->Hide(); });
    EXPECT_EQ(rows.GetAtTransform(list), first[0]);
    EXPECT_EQ(rows.GetAtTransform(list), first[1]);
    EXPECT_FALSE(first[2]->IsActive());
    EXPECT_EQ(TemplatePool<AwardObj>("nothing").GetAtTransform(list), nullptr);
}

TEST_F(EffectTest, ManagerInstanceIsFoundInTheSceneOrCreated) {
    auto* placed = GameObject::CreateWith<OneForAll>("placed");
    EXPECT_EQ(OneForAll::Instance(), placed);
    // Once the placed manager is gone, Instance must not return the pointer it found before but
    // create an object named after the type.
    Destroy(placed->gameObject);
    OneForAll* made = OneForAll::Instance();
    EXPECT_NE(made, placed);
    EXPECT_EQ(OneForAll::Instance(), made);
    EXPECT_EQ(made->gameObject->name, "OneForAll (Singleton)");
}

TEST_F(EffectTest, RayEffectStretchesFiveTimesAsFarAsABeam) {
    const auto lengthOf = [](const char* name) {
        EffectController* effect = EffectPool::GetEffect(name);
        effect->gameObject->Get<StretchParticle>()->Stretch(2);
        // Both effects get the factor 2: the scale of the beam becomes 2, that of the ray 2 × 5 =
        // 10.
        return effect->gameObject->FindInSubtree<Particles>(true)->beamLengthScale;
    };
    EXPECT_FLOAT_EQ(lengthOf("areaSong"), 2);
    EXPECT_FLOAT_EQ(lengthOf("areaRay"), 10);
}

TEST_F(EffectTest, FallingEffectsEndWithTheFight) {
    // Victory and defeat both end the falling star; the healing area shows that other effects run
    // on.
    for (const CustomEventType end : {CustomEventType::Stage_Completed, CustomEventType::Battle_Lose}) {
        EffectController* star = EffectPool::GetEffect("fallStar");
        EffectController* heal = EffectPool::GetEffect("areaLeaf");
        for (EffectController* effect : {star, heal}) effect->ShowAt(nullptr);
        Seconds(0.1f);
        EventManager::DispatchSimpleEvent(end);
        Seconds(0.4f);
        EXPECT_FALSE(star->IsActive());
        EXPECT_TRUE(heal->IsActive());
    }
}

// The code requests these effects by name. One without its own template would look like the placeholder.
TEST_F(EffectTest, EffectsNamedInTheCodeHaveTemplates) {
    for (const char* name : {"HitEffect", "healEffect", "castHighLight", "MarkArrow", "stun", "dust"})
        EXPECT_TRUE(Templates::Find(std::string(GameFactory::EffectFolder) + name)) << name;
    EffectController* light = EffectPool::GetEffect("castHighLight");
    light->ShowAt(nullptr);
    Seconds(10);
    EXPECT_TRUE(light->gameObject->IsActive());  // the highlight stays until it is stopped
}
