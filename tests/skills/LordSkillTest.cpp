#include <numeric>

#include "app/fx/EffectController.h"
#include "platform/field/BodyLayout.h"
#include "platform/field/Field.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/sdl/Snapshot.h"
#include "platform/ui/Gestures.h"
#include "skills/BaseSkill.h"
#include "skills/SkillBattle.h"
#include "skills/lord/CastCutIn.h"

// An ultimate slows the game and only accepts taps on targets, then plays a scene with its own camera. Afterwards, all
// of this must be undone.
class UltimateTest : public SkillBattle {
protected:
    const unsigned usualLayers = Collisions::ActiveLayers();
    Camera* camera = GameObject::CreateWith<Camera>("camera");

    void Begin(int id, const std::string& parameters, const std::string& others) {
        Set({.skill = id, .parameters = parameters, .field = others});
        ASSERT_TRUE(skill->OnSkillBtn());
        EXPECT_FLOAT_EQ(Time::Scale(), 0.3f);
        EXPECT_EQ(Collisions::ActiveLayers(), 1u << 8);
    }
    void ExpectAllRestored() {
        EXPECT_FALSE(CastCutIn::IsAnyRunning());
        EXPECT_EQ(Time::Scale(), 1);
        EXPECT_EQ(Collisions::ActiveLayers(), usualLayers);
        EXPECT_EQ(Gestures::TapHandlers().Count(), 0u);
        EXPECT_TRUE(camera->enabled);
        for (const auto& [name, fighter] : squad) {
            EXPECT_EQ(fighter->gameObject->layer, 0) << name;
            EXPECT_FALSE(fighter->view->body.picking->IsEnabled()) << name;
        }
    }
    void TapOn(Fighter* fighter) {
        Gesture tap;
        tap.object = fighter->gameObject;
        Gestures::TapHandlers().Call(tap);
    }
};

TEST_F(UltimateTest, UltimateHitsTheTappedEnemy) {
    Begin(44, "A100", "friend 2, enemy 3, enemy 5");
    TapOn(FighterNamed("friend1"));
    EXPECT_FLOAT_EQ(Time::Scale(), 0.3f);  // still waiting in slow motion: a friend isn't a valid target
    TapOn(FighterNamed("enemy2"));
    EXPECT_EQ(Time::Scale(), 0);  // paused while the ultimate's cut-in plays
    EXPECT_FALSE(camera->enabled);
    RealTime(1.5f);
    ExpectAllRestored();
    Seconds(1);
    ExpectChanges("enemy2 hp -100");
}

// The brightness of the screen must stay about the same during the cast: flashes are unpleasant, above all in the dark.
TEST_F(UltimateTest, UltimateKeepsTheScreenBrightnessSteady) {
    camera->gameObject->localPosition = {24, 6.5f, 3};
    camera->gameObject->LookAt({0, 2.8f, 3});
    Scenes::Add("LeagueBattleBg");
    const auto brightness = [] {
        Snapshot snapshot(160, 90);
        snapshot.Paint([](Painter& painter) { Field::Draw(painter); });
        return std::accumulate(snapshot.Bytes().begin(), snapshot.Bytes().end(), 0.0) /
               static_cast<double>(snapshot.Bytes().size());
    };
    Begin(44, "A100", "friend 2, enemy 3, enemy 5");
    RealTime(0.5f);
    const double before = brightness();
    TapOn(FighterNamed("enemy2"));
    for (int i = 0; i < 10; ++i) {
        Frames(3);
        EXPECT_NEAR(brightness(), before, 30) << i;
    }
}

// Fighters at the same position are drawn beside each other, and a tap must hit the one that is drawn there.
TEST_F(UltimateTest, TapChoosesTheFighterDrawnUnderTheFinger) {
    camera->gameObject->localPosition = {24, 6.5f, 3};
    camera->gameObject->LookAt({0, 2.8f, 3});
    GameObject::CreateWith<BodyLayout>("layout");
    Begin(44, "A100", "enemy 1, enemy 1, enemy 1");
    RealTime(1);
    for (const char* name : {"enemy1", "enemy2", "enemy3"}) {
        const Piece& piece = *FighterNamed(name)->view->body.piece;
        const glm::vec3 middle = camera->ToScreen(piece.DrawnPosition() + glm::vec3(0, piece.size / 2, 0));
        EXPECT_EQ(Collisions::PickObject(camera->ToRay(middle)), FighterNamed(name)->gameObject) << name;
    }
}

TEST_F(UltimateTest, UltimateCanTargetAMindControlledEnemy) {
    Begin(43, "A5", "enemy 3, enemy 5");
    FighterNamed("enemy2")->curSide = BattleSide::User;  // enemy2 is already under mind control
    TapOn(FighterNamed("enemy2"));
    EXPECT_EQ(Time::Scale(), 0);
}

TEST_F(UltimateTest, UltimateChoosesATargetAutomaticallyAfterTwoSeconds) {
    Begin(1000, "A100 C3", "enemy 3, enemy 5");
    World::Frame(600);  // a phone call: the player returns to his choice
    RealTime(1.5f);
    EXPECT_FLOAT_EQ(Time::Scale(), 0.3f);
    RealTime(0.4f);
    EXPECT_EQ(Time::Scale(), 0);
    RealTime(1.5f);
    Seconds(1);
    ExpectAllRestored();
    ExpectChanges("enemy2 hp -100, enemy2 frozen");
}

TEST_F(UltimateTest, InterruptedUltimateRestoresTimeCameraAndInput) {
    for (const bool inScene : {false, true}) {
        for (const std::string end : {"me dies", "stage ends"}) {
            SCOPED_TRACE(end + (inScene ? " in the scene" : " during the choice"));
            Begin(43, "A5", "friend 2, enemy 3");
            if (inScene) TapOn(FighterNamed("enemy1"));
            EXPECT_FALSE(skill->StartAct());  // only one ultimate at a time
            Happen(end);
            ExpectAllRestored();
            RealTime(3);
            ExpectChanges(end == "me dies" ? "me dead, enemy1 free" : "enemy1 hp 0");
            EXPECT_EQ(FighterNamed("enemy1")->curSide, BattleSide::Enemy);
        }
    }
}

TEST_F(UltimateTest, UltimatePausesWithTheGame) {
    Begin(43, "A5", "enemy 3");
    for (const float scale : {0.3f, 0.0f}) {
        Time::Pause();
        RealTime(4);
        EXPECT_TRUE(CastCutIn::IsAnyRunning());
        EXPECT_TRUE(std::any_of(Camera::All().begin(), Camera::All().end(), [](auto* any) { return any->enabled; }));
        Time::Resume();
        Frames(2);
        EXPECT_FLOAT_EQ(Time::Scale(), scale);
        if (scale != 0) TapOn(FighterNamed("enemy1"));
    }
    Clear();  // as when the player leaves the battle
    EXPECT_FALSE(CastCutIn::IsAnyRunning());
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(Collisions::ActiveLayers(), usualLayers);
}

TEST_F(UltimateTest, HeroSkillHitsTheTargetThatThePlayerTaps) {
    Begin(8, "A100", "enemy 3, enemy 5");
    TapOn(FighterNamed("enemy2"));
    ExpectAllRestored();
    Seconds(2);
    ExpectChanges("enemy2 hp -100");
    Begin(8, "A100", "enemy 3, enemy 5");
    EXPECT_TRUE(skill->StartAct());  // a second press of the skill's button targets the nearest enemy
    Seconds(2);
    ExpectChanges("enemy1 hp -100");

    // An enemy's cast neither slows the game nor lets the player choose.
    Set({.skill = 8, .parameters = "A100", .field = "friend 2, friend 4, enemy 3"});
    me->initSide = me->curSide = BattleSide::Enemy;
    std::erase(field->userFighterList, me);
    ASSERT_TRUE(Cast());
    ExpectAllRestored();
    Seconds(2);
    ExpectChanges("friend1 hp -100");
}

// In an automatic cast, the fight goes on for the same game time, and only the target is marked.
TEST_F(UltimateTest, GameRunsAtFullSpeedWhileAnAutomaticUltimateChoosesItsTarget) {
    Set({.skill = 1000, .parameters = "A100 C3", .field = "enemy 3, enemy 5"});
    ASSERT_TRUE(Cast());
    const auto isMarked = [this](const char* name) {
        const auto effects = FighterNamed(name)->hitPoint()->FindAllInSubtree<EffectController>();
        return std::ranges::any_of(effects, [](const auto* effect) { return effect->effectName == "MarkArrow"; });
    };
    Frames(3);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(isMarked("enemy2"));
    EXPECT_FALSE(isMarked("enemy1"));
    Seconds(0.4f);
    EXPECT_EQ(Time::Scale(), 1);
    Seconds(0.3f);
    EXPECT_EQ(Time::Scale(), 0) << "the cut-in begins after 2 s of slow motion, which are 0.6 s of the game's time";
    RealTime(0.4f);  // until the mark has faded out
    EXPECT_FALSE(isMarked("enemy2"));
}

// Skills of beasts that need no target from the player.
TEST_F(UltimateTest, BeastSkillsWithoutTargetChoiceTakeEffectAtOnce) {
    Play({
        {.skill = 1001, .parameters = "A20", .field = "enemy 3, enemy 40", .changes = "enemy1 hp -20, enemy2 hp -20"},
        {.skill = 1002, .parameters = "A20", .field = "enemy 3, enemy 40", .changes = "enemy1 hp -20, enemy2 hp -20"},
        {.skill = 1003,
         .parameters = "A20 C2.9 D50",
         .field = "me hp=500, enemy 3, enemy 9",
         .changes = "enemy1 hp -40, me hp +20"},
        {.skill = 1004, .parameters = "A100 C25 D50", .field = "enemy 3 hp=600, enemy 9", .changes = "enemy1 hp -120"},
        {.skill = 1004, .parameters = "A1 C25", .field = "enemy 3 hp=250, enemy 9", .changes = "enemy1 dead"},
    });
}
