/*
 * Drives the scene runtime through hand-made frames and checks the order in which components,
 * routines, clocks, scene changes, animation events and overlaps take effect. Small components
 * append a line to one shared list from their hooks, and the tests compare that list with the
 * expected sequence. The fixture clears the list before a test and quits the world after it. Frame
 * lengths are passed in rather than measured, so the expected times can be worked out by hand.
 * Scene and object templates are registered by constants at namespace scope and looked up by name.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/scene/Animator.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Template.h"
#include "platform/scene/Time.h"

using testing::ElementsAre;

namespace {

std::vector<std::string> calls;

// Logs each hook under the name the component has at that moment, so a name that is set too late
// would show up as an empty prefix.
struct Recorder : Component {
    std::string name;
    void OnCreate() override { calls.push_back(name + " create"); }
    void OnEnable() override { calls.push_back(name + " enable"); }
    void OnStart() override { calls.push_back(name + " start"); }
    void OnDisable() override { calls.push_back(name + " disable"); }
    void OnDestroy() override { calls.push_back(name + " destroy"); }
};

struct Walker : Component {
    int frames = 0;
    void OnFrame() override { ++frames; }
    // Logs "begin" as soon as the routine is started, because a routine runs up to its first
    // co_await inside StartRoutine. "end" appears only if the routine is still alive when the time
    // is over.
    Routine Wait(float seconds) {
        calls.push_back("begin");
        co_await Seconds(seconds);
        calls.push_back("end");
    }
    // Destroying the owner does not cut off code that is already running: the body goes on to its
    // next co_await and is not resumed from there.
    Routine EndOwner() {
        Destroy(gameObject);
        calls.push_back("still here");
        co_await NextFrame();
        calls.push_back("never");
    }
    // Waits a frame first, so that the exception is thrown inside World::Frame and not inside the
    // caller's StartRoutine.
    Routine Fail() {
        co_await NextFrame();
        throw std::runtime_error("broken");
    }
};

class SceneTest : public testing::Test {
protected:
    void SetUp() override { calls.clear(); }
    void TearDown() override { World::Quit(); }
    // With the default of 0.02 s, five frames make 0.1 s of real time.
    static void Frames(int count, float seconds = 0.02f) {
        while (count-- > 0) World::Frame(seconds);
    }
};

}  // namespace

TEST_F(SceneTest, ComponentHooksRunAfterTheWholeObjectTreeIsBuilt) {
    Recorder* parent = nullptr;
    // Hooks are held back until this function returns. That is why the names, which are set after
    // both components were created, already appear in the "create" entries.
    World::Build([&] {
        parent = GameObject::CreateWith<Recorder>("parent");
        auto* child = GameObject::CreateWith<Recorder>("child", parent->gameObject);
        parent->name = "parent";
        child->name = "child";
    });
    EXPECT_THAT(calls, ElementsAre("parent create", "parent enable", "child create", "child enable"));
    calls.clear();
    Frames(2);
    // Two frames give one start per component: OnStart waits for the first frame and is not
    // repeated.
    EXPECT_THAT(calls, ElementsAre("parent start", "child start"));
    calls.clear();
    const Ref<Recorder> kept = parent;
    Destroy(parent->gameObject);
    // Disabling runs from the parent down, destroying from the child up, so a child can still rely
    // on its parent in OnDestroy.
    EXPECT_THAT(calls, ElementsAre("parent disable", "child disable", "child destroy", "parent destroy"));
    EXPECT_FALSE(kept);
    EXPECT_FALSE(Exists(parent));
    EXPECT_EQ(parent->name, "parent");  // a destroyed component stays readable until the scene ends
}

namespace {
// Destroys objects and creates new ones while it is being destroyed itself.
struct Clinger : Component {
    GameObject* sibling = nullptr;
    Walker* added = nullptr;
    GameObject* moved = nullptr;
    // Runs in the middle of the parent's destruction and changes the tree that is being walked: it
    // destroys its own object again, destroys a sibling, adds a component and a child, and leaves
    // the parent. Detaching the other object comes last and takes it out of the tree before the
    // destruction gets there.
    void OnDisable() override {
        Destroy(gameObject);
        Destroy(sibling);
        added = gameObject->Add<Walker>();
        GameObject::CreateWith<Walker>("too late", gameObject);
        gameObject->Detach();
        if (moved) moved->Detach();
    }
    void OnDestroy() override {
        calls.push_back("destroy");
        // Destroying the component again from its own OnDestroy must not run the hook a second
        // time; the test expects a single "destroy".
        Destroy(this);
    }
};
}  // namespace

TEST_F(SceneTest, HooksMayCreateAndDestroyObjectsDuringDestruction) {
    GameObject* parent = GameObject::Create("parent");
    auto* clinger = GameObject::CreateWith<Clinger>("clinger", parent);
    clinger->sibling = GameObject::CreateWith<Walker>("sibling", parent)->gameObject;
    clinger->moved = GameObject::CreateWith<Walker>("moved", clinger->gameObject)->gameObject;
    const Ref<GameObject> moved = clinger->moved;
    Destroy(parent);
    EXPECT_THAT(calls, ElementsAre("destroy"));
    EXPECT_FALSE(Exists(clinger->added));
    EXPECT_TRUE(moved);  // it was detached before its parent was destroyed, so it still exists

    // A component that is added to a destroyed object counts as destroyed too.
    auto* late = clinger->gameObject->Add<Walker>();
    EXPECT_FALSE(Exists(late));
    // A routine of a destroyed component may be passed to StartRoutine, but the handle reports
    // that it isn't running.
    EXPECT_FALSE(late->StartRoutine(late->Wait(1)).IsRunning());
    // The detached object has become an ordinary root object without KeepAcrossScenes, so it goes
    // away with the scene change. The scene is registered further down.
    Scenes::Load("test first");
    Frames(3);
    EXPECT_FALSE(moved);
}

TEST_F(SceneTest, InactiveObjectsAreNotUpdated) {
    auto* walker = GameObject::CreateWith<Walker>("walker");
    Frames(3);
    EXPECT_EQ(walker->frames, 3);
    walker->StartRoutine(walker->Wait(0.05f));
    // Hiding the object ends its routine, but not a call set up with After. Five frames make 0.1
    // s, enough for both delays of 0.05 s, yet only "after" is logged and "end" is missing.
    walker->After(0.05f, [] { calls.push_back("after"); });
    walker->gameObject->SetActive(false);
    Frames(5);
    EXPECT_EQ(walker->frames, 3);
    EXPECT_THAT(calls, ElementsAre("begin", "after"));
    walker->gameObject->SetActive(true);
    Frames(1);
    EXPECT_EQ(walker->frames, 4);
}

namespace {
// Calls the base class's OnFrame, and shows or hides another object in each frame.
struct Switcher : Component {
    std::string name;
    GameObject* other = nullptr;
    // Returns the component so that it can be named in the same expression that creates it.
    Switcher* Named(const std::string& text) {
        name = text;
        return this;
    }

private:
    // Logs before it switches the other object, so an object's own entry doesn't depend on what it
    // does to others in that frame.
    void OnFrame() override {
        Component::OnFrame();
        calls.push_back(name);
        if (other) other->SetActive(!other->ActiveSelf());
    }
};
// Has no OnFrame of its own; the test expects the inherited one to be called just the same.
struct HeirOfASwitcher : Switcher {};
}  // namespace

TEST_F(SceneTest, ComponentsAreUpdatedInOrderOfCreation) {
    auto* first = GameObject::CreateWith<HeirOfASwitcher>("first")->Named("first");
    auto* second = GameObject::CreateWith<Switcher>("second")->Named("second");
    auto* third = GameObject::CreateWith<Switcher>("third")->Named("third");
    Frames(1);
    // Hiding and showing an object again must not move it to the end of the update order: "first"
    // still comes before "second" afterwards.
    first->gameObject->SetActive(false);
    first->gameObject->SetActive(true);
    second->other = third->gameObject;
    Frames(2);  // frame 1: the second object hides the third before its update; frame 2: shows it again
    EXPECT_THAT(calls, ElementsAre("first", "second", "third", "first", "second", "first", "second", "third"));
    calls.clear();
    second->other = first->gameObject;
    // Frame 1: the second object hides the first after its update. Frame 2: shows it again, too late to be updated.
    Frames(2);
    EXPECT_THAT(calls, ElementsAre("first", "second", "third", "second", "third"));
    calls.clear();
    second->other = nullptr;
    // Destroys the component, not its game object. The second frame above left the first object
    // active, so "first" and "third" remain.
    Destroy(second);
    Frames(1);
    EXPECT_THAT(calls, ElementsAre("first", "third"));
}

namespace {
// Hides its own object while it is being created. The routine has logged "begin" by then and is
// stopped by the hiding, before its 0.02 s are over.
struct Shy : Walker {
    RoutineHandle waiting;
    void OnCreate() override {
        waiting = StartRoutine(Wait(0.02f));
        gameObject->SetActive(false);
    }
    void OnFrame() override {
        // A delay of 0 doesn't mean the same frame. The first update raises frames to 1 and sets
        // up the call; it runs in the next frame after the update, when frames is 2, hence "after
        // frame 2".
        if (frames++ == 0) After(0, [this] { calls.push_back("after frame " + std::to_string(frames)); });
    }
};
}  // namespace

TEST_F(SceneTest, ObjectHiddenDuringItsCreationIsUpdatedOnceShown) {
    auto* shy = GameObject::CreateWith<Shy>("shy");
    EXPECT_FALSE(shy->waiting.IsRunning());
    shy->gameObject->SetActive(true);
    Frames(3);
    EXPECT_THAT(calls, ElementsAre("begin", "after frame 2"));
}

TEST_F(SceneTest, RoutineStopsWithItsOwnerAndFailsWithoutStoppingOthers) {
    auto* walker = GameObject::CreateWith<Walker>("walker");
    auto* other = GameObject::CreateWith<Walker>("other");
    RoutineHandle waiting = walker->StartRoutine(walker->Wait(0.1f), "wait");
    // The failure comes in the first of the following frames, while the other routine is still
    // waiting. That one must go on regardless.
    other->StartRoutine(other->Fail());
    EXPECT_THAT(calls, ElementsAre("begin"));
    // Four frames make 0.08 s, short of the 0.1 s wait; the fifth completes it.
    Frames(4);
    EXPECT_TRUE(waiting.IsRunning());
    Frames(1);
    EXPECT_FALSE(waiting.IsRunning());
    EXPECT_THAT(calls, ElementsAre("begin", "end"));

    calls.clear();
    waiting = walker->StartRoutine(walker->Wait(0.1f), "wait");
    walker->StopRoutines("wait");
    // Stopping a routine that was already stopped by name has no further effect.
    waiting.Stop();
    other->StartRoutine(other->EndOwner());
    EXPECT_FALSE(Exists(other));
    // Ten frames are 0.2 s, twice the wait, so a routine that had survived would have logged "end"
    // by now.
    Frames(10);
    EXPECT_THAT(calls, ElementsAre("begin", "still here"));
}

TEST_F(SceneTest, GameTimeStopsDuringAPauseAndLimitsLongFrames) {
    Time::SetScale(0.5f);
    const double before = Time::Now();
    // 0.2 s at half scale add 0.1 s of game time.
    Frames(1, 0.2f);
    EXPECT_NEAR(Time::Now() - before, 0.1, 1e-6);
    Time::Pause();
    Frames(1, 1);
    EXPECT_NEAR(Time::Now() - before, 0.1, 1e-6);
    Time::Resume();
    // Resume sets the scale to 1 and doesn't bring back the 0.5 from before the pause.
    EXPECT_EQ(Time::Scale(), 1);
    const double realBefore = Time::RealNow();
    // A frame counts for at most 0.3 s, so game time goes from 0.1 to 0.4 s, while RealNow
    // advances by the full 100 s.
    Frames(1, 100);
    EXPECT_NEAR(Time::Now() - before, 0.4, 1e-6);
    EXPECT_EQ(Time::UnscaledDelta(), 0.3f);  // countdowns in real time don't run out while the phone is asleep
    EXPECT_NEAR(Time::RealNow() - realBefore, 100, 1e-4);
}

TEST_F(SceneTest, SpeedIsAFactorOfGameTimeExceptInSlowMotionAndIdleAnimations) {
    Time::SetSpeed(2);
    double now = Time::Now();
    const float idleAnimationTime = Time::IdleAnimationTime();
    const auto advance = [&] {
        Frames(1, 0.1f);
        // Returns the game time since the previous call and stores the current time for the next
        // one.
        return Time::Now() - std::exchange(now, Time::Now());
    };
    EXPECT_NEAR(advance(), 0.2, 1e-6);
    EXPECT_NEAR(Time::IdleAnimationTime() - idleAnimationTime, 0.1, 1e-6);
    Time::SetScale(0.3f);
    // 0.1 s at scale 0.3 give 0.03 s. If the speed of 2 applied as well, it would be 0.06 s.
    EXPECT_NEAR(advance(), 0.03, 1e-6);
    Time::Pause();
    EXPECT_EQ(advance(), 0);
    Time::Resume();
    EXPECT_NEAR(advance(), 0.2, 1e-6) << "a pause ends slow motion, but keeps the speed";
}

namespace {
// Sums up the deltas seen within fixed steps, in game time and in real time.
struct Stepper : Component {
    float scaled = 0, unscaled = 0;
    void OnStep() override {
        scaled += Time::Delta();
        unscaled += Time::UnscaledDelta();
    }
};
}  // namespace

TEST_F(SceneTest, FixedStepsAddUpToTheFrameTime) {
    auto* stepper = GameObject::CreateWith<Stepper>("stepper");
    Frames(1);
    stepper->scaled = stepper->unscaled = 0;
    Time::SetScale(0.5f);
    Frames(10, 0.1f);
    // Ten frames of 0.1 s are 1 s of real time and 0.5 s of game time. The tolerances leave room
    // for time that no step has covered yet; at half scale the same remainder is twice as long in
    // real time.
    EXPECT_NEAR(stepper->scaled, 0.5f, 0.021f);
    EXPECT_NEAR(stepper->unscaled, 1, 0.041f);
    Time::SetScale(1);
}

namespace {
const SceneTemplate first("test first", [] { GameObject::Create("first"); });
const SceneTemplate second("test second", [] { GameObject::Create("second"); });
const SceneTemplate ground("test ground", [] { GameObject::Create("ground"); });
// The builder sets the name before the hooks run, so creating this template logs "made create" and
// not " create".
const Template<Recorder> recorder("Test/Recorder", [](Recorder& root) { root.name = "made"; });
// Receives what follows the prefix in the path. "Test/Numbered7" passes "7" and gets a builder;
// for another ending the null result makes Templates::Create return null.
const TemplateFamily numbered("Test/Numbered", [](std::string_view rest) -> Templates::Builder {
    if (rest != "7") return nullptr;
    return [](GameObject& object) { object.Add<Walker>(); };
});
}  // namespace

TEST_F(SceneTest, NewSceneReplacesAllObjectsExceptPersistentRootObjects) {
    Scenes::Load("test first");
    // Load only requests the change; the scene is built in the next frame.
    EXPECT_FALSE(GameObject::Find("first"));
    Frames(1);
    EXPECT_TRUE(GameObject::Find("first"));
    GameObject* kept = GameObject::Create("kept");
    kept->KeepAcrossScenes();
    // Only root objects can be kept. This one has a parent, so it is lost with the scene in spite
    // of the call.
    GameObject::Create("lost", GameObject::Create("parent"))->KeepAcrossScenes();

    // A restricted set of layers must not outlive the scene; after the change all layers are
    // active again.
    Collisions::SetActiveLayers(4);
    const auto loading = Scenes::LoadInBackground("test second");
    Frames(10);
    // Background loading stops at 0.9 and the old scene stays current until activation is allowed,
    // however many frames pass.
    EXPECT_FLOAT_EQ(loading->progress, 0.9f);
    EXPECT_EQ(Scenes::Current(), "test first");
    // Added while the other scene is still waiting. It must end up on top of the new scene and not
    // be thrown away with the old one.
    Scenes::Add("test ground");
    loading->isActivationAllowed = true;
    Frames(1);
    EXPECT_TRUE(loading->isDone);
    EXPECT_EQ(Scenes::Current(), "test second");
    EXPECT_FALSE(GameObject::Find("first"));
    EXPECT_FALSE(GameObject::Find("lost"));
    EXPECT_EQ(GameObject::Find("kept"), kept);
    EXPECT_TRUE(GameObject::Find("second"));
    EXPECT_TRUE(GameObject::Find("ground"));
    EXPECT_EQ(Collisions::ActiveLayers(), Collisions::AllLayers);
}

TEST_F(SceneTest, IdleAnimationTimeKeepsItsPrecisionForDays) {
    Scenes::Load("test first");
    Frames(1);
    Frames(1, 2 * 3600);
    const float late = Time::RealIdleAnimationTime();
    Frames(1);
    EXPECT_NEAR(Time::RealIdleAnimationTime() - late, 0.02f,
                0.001f);  // idle animations' clock only restarts with a new scene
    Scenes::Load("test second");
    // The scene changes within these two frames of 0.02 s, so a restarted clock can show 0.04 s at
    // most.
    Frames(2);
    EXPECT_LT(Time::RealIdleAnimationTime(), 0.05f);

    // 72 hours are 259200 s. A float of that size has steps of about 0.016 s, far too coarse to
    // show a 0.02 s frame within the tolerance of 0.002 s.
    for (int hour = 0; hour < 72; ++hour) Frames(1, 3600);
    const float days = Time::RealIdleAnimationTime();
    Frames(1);
    EXPECT_NEAR(Time::RealIdleAnimationTime() - days, 0.02f, 0.002f);
}

TEST_F(SceneTest, TemplatesAreFoundByExactPathOrByPathPrefix) {
    Recorder* made = Templates::Create<Recorder>("Test/Recorder");
    ASSERT_TRUE(made);
    // The object is named after the last part of the template's path.
    EXPECT_EQ(made->gameObject->name, "Recorder");
    EXPECT_THAT(calls, ElementsAre("made create", "made enable"));
    EXPECT_TRUE(Templates::Create<Walker>("Test/Numbered7"));
    EXPECT_FALSE(Templates::Create("Test/Numbered8"));
}

namespace {
struct Subscriber : Component {
    void OnAnimationEvent(const std::string& event, int number) override {
        // The number is logged for combo hits alone, to tell the hits of one cast apart.
        calls.push_back(event + (event == "OnComboHit" ? std::to_string(number) : ""));
    }
};
}  // namespace

TEST_F(SceneTest, HitAnimationDoesNotInterruptTheCastAnimation) {
    auto* subscriber = GameObject::CreateWith<Subscriber>("body");
    // The animator sits on a child, and its events reach the component on the parent object.
    auto* animator = GameObject::CreateWith<Animator>("model", subscriber->gameObject);
    animator->Trigger("attack");
    Frames(20);
    EXPECT_THAT(calls, ElementsAre("OnAttackStart", "PlayAttackSound", "OnHitTarget"));
    calls.clear();
    animator->Set("cast", true);
    Frames(10);
    // Comes 0.2 s into the cast. The clip must go on undisturbed: the 50 frames make up its full
    // 1.0 s, and each of its events is logged once.
    animator->Trigger("underAttack");
    Frames(10);
    EXPECT_EQ(animator->Current(), "cast");
    Frames(30);
    EXPECT_THAT(calls, ElementsAre("OnActCastAnimaStart", "CastAnimaStart", "PlaySpecialSound", "OnLanuchSkill",
                                   "OnComboHit0", "LanuchMissile", "OnComboHit1", "LanuchMissile", "OnComboHit2",
                                   "LanuchMissile", "OnCastEnd", "OnActCastAnimaEnd"));
    animator->Set("cast", false);
    Frames(1);
    EXPECT_EQ(animator->Current(), "idle");
}

TEST_F(SceneTest, LongCastHitsDoNotDependOnFrameRate) {
    auto* subscriber = GameObject::CreateWith<Subscriber>("body");
    auto* animator = GameObject::CreateWith<Animator>("model", subscriber->gameObject);
    animator->Set("cast", true);
    Frames(27, 0.1f);  // the cast animation ends after 1.0 s; from then on its hits repeat every 0.45 s
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "OnLanuchSkill"), 1);
    // The cast ends at 1.0, 1.45, 1.9 and 2.35 s; the next end, at 2.8 s, lies beyond the 2.7 s
    // played here.
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "OnCastEnd"), 4);
    // One hit belongs to the first run of the clip and four to the repeats. OnLanuchSkill isn't
    // part of the repeats and is raised once.
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "OnComboHit0"), 5);
}

// Skills end their cast when they hear the clip's last event.
TEST_F(SceneTest, EndedCastRaisesNoFurtherHitEvents) {
    struct Caster : Subscriber {
        Animator* animator = nullptr;
        void OnAnimationEvent(const std::string& event, int number) override {
            Subscriber::OnAnimationEvent(event, number);
            // Changes the animator while it is still raising events. The rest of that frame must
            // not bring another hit, although the state itself changes only in the next frame.
            if (event == "OnCastEnd") animator->Set("cast", false);
        }
    };
    auto* caster = GameObject::CreateWith<Caster>("body");
    caster->animator = GameObject::CreateWith<Animator>("model", caster->gameObject);
    caster->animator->Set("cast", true);
    Frames(7, 0.15f);  // up to 0.05 s after the end of the clip, when the first hit of a repeated cast would be due
    EXPECT_EQ(caster->animator->Current(), "cast");
    EXPECT_GE(caster->animator->ClipSeconds(), 1);
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "OnComboHit0"), 1);
    Frames(1);
    EXPECT_EQ(caster->animator->Current(), "idle");
}

TEST_F(SceneTest, BeastAnimationEventsReachBeastAndLord) {
    auto* lord = GameObject::CreateWith<Subscriber>("lord");
    auto* beast = GameObject::CreateWith<Subscriber>("beast", lord->gameObject);
    auto* animator = GameObject::CreateWith<Animator>("model", beast->gameObject);
    // The event goes to the parent object and also to the listener. Subscriber doesn't log who
    // heard it, so one event appears as two equal entries.
    animator->listener = lord->gameObject;
    animator->Set("dead", true);
    Frames(2);
    EXPECT_THAT(calls, ElementsAre("PlayDeadSound", "PlayDeadSound"));
}

namespace {
struct Feeler : Component {
    void OnOverlap(GameObject* other) override { calls.push_back(other->name); }
};
}  // namespace

TEST_F(SceneTest, OverlapIsReportedAgainAfterAColliderIsReenabled) {
    auto* trigger = GameObject::CreateWith<Feeler>("trigger")->gameObject->Add<Collider>();
    trigger->isTrigger = true;
    auto* body = GameObject::CreateWith<Collider>("body");
    Frames(3);
    EXPECT_THAT(calls, ElementsAre("body"));
    // Switching a collider off and on without a frame in between is enough for a new report, on
    // either side of the pair. While nothing changes, the overlap is reported once in three
    // frames.
    for (Collider* side : {trigger, body}) {
        side->SetEnabled(false);
        side->SetEnabled(true);
        Frames(3);
    }
    body->gameObject->SetActive(false);
    Frames(1);
    body->gameObject->SetActive(true);
    Frames(1);
    // One report from the start, one for each collider that was switched, and one after the object
    // was hidden for a frame.
    EXPECT_THAT(calls, ElementsAre("body", "body", "body", "body"));
    // Moving the body to x = 5 brings no further report.
    body->gameObject->localPosition.x = 5;
    Frames(1);
    EXPECT_EQ(calls.size(), 4);
}
