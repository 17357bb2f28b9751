/*
 * Checks how fighters are animated, hit and above all drawn: pieces that would overlap are drawn
 * at an offset from their real positions. A test builds bodies with Make, most often calls Look
 * for a camera and the layout, lets Frames advance the world until the pieces have settled, and
 * then compares drawn positions, often in screen coordinates. Subscriber writes events into the
 * shared `calls`, which the tests that read it clear first. The fixture's destructor quits the
 * world after each test.
 */
#include "platform/field/Body.h"

#include <gmock/gmock.h>

#include <cmath>

#include "platform/field/BodyLayout.h"
#include "platform/field/EffectPlace.h"
#include "platform/field/Field.h"
#include "platform/field/Particles.h"
#include "platform/scene/Time.h"
#include "platform/sdl/Snapshot.h"
#include "platform/ui/Follower.h"
#include "platform/ui/Widget.h"

using testing::ElementsAre;

namespace {

// Outlives the single test, so a test that compares its contents must clear it before it makes
// bodies.
std::vector<std::string> calls;

// Sits on the object that a body is built on and logs what arrives there, with the receiver's name
// first, so that a test sees who was told.
struct Subscriber : Component {
    void OnAnimationEvent(const std::string& event, int) override { calls.push_back(gameObject->name + " " + event); }
    void OnOverlap(GameObject* other) override { calls.push_back(gameObject->name + " touches " + other->name); }
};

class BodyTest : public testing::Test {
protected:
    // Runs also after a failed ASSERT has left the test early, so no fighters or cameras remain
    // for the next test.
    ~BodyTest() override { World::Quit(); }

    static Body Make(const std::string& name, GameObject* parent = nullptr) {
        // The same name goes to the game object, where the log and the tests find it, and to
        // Build.
        return Body::Build(*GameObject::CreateWith<Subscriber>(name, parent)->gameObject, name, Ink::Red);
    }
    // Creates the layout and a camera that looks from the side; fighters line up along z.
    static Camera* Look() {
        auto* camera = GameObject::CreateWith<Camera>("camera");
        // Looks along negative x and slightly down, 3.7 units over a distance of 24. So z runs
        // across the picture and x is the depth.
        camera->gameObject->localPosition = {24, 6.5f, 0};
        camera->gameObject->LookAt({0, 2.8f, 0});
        GameObject::CreateWith<BodyLayout>("layout");
        return camera;
    }
    static void Frames(int count) {
        // The fixed step makes a frame count a time: 60 frames are one second, whatever the speed
        // of the machine.
        for (int i = 0; i < count; ++i) World::Frame(1 / 60.0f);
    }
};

}  // namespace

TEST_F(BodyTest, RiderReceivesOnlyTheEventsOfHisOwnAnimations) {
    calls.clear();
    const Body lord = Make("lord");
    // The horse is made below the lord's object, then the lord's model moves onto the horse.
    // Events that simply went up through all parents would reach both subscribers.
    const Body horse = Make("horse", lord.model->Parent());
    lord.model->SetParent(horse.mountPoint);
    lord.animator->Trigger("shout");
    Frames(100);
    // An exact match: any event logged for the horse, or one that comes twice, fails the test.
    EXPECT_THAT(calls, ElementsAre("lord OnShoutSound", "lord OnShoutEnd"));
    EXPECT_TRUE(lord.piece->isRider);
    EXPECT_FALSE(horse.piece->isRider);
    // The points for a rider's health bar and for hits on him are on the rider, not on the horse.
    EXPECT_GT(lord.healthBarPoint->Position().y, lord.model->Position().y + 2);
    EXPECT_GT(lord.hitPoint->Position().y, lord.model->Position().y + 1);
}

TEST_F(BodyTest, FighterHiddenDuringAStunCanAttackAfterwards) {
    calls.clear();
    const Body body = Make("body");
    body.animator->Set("stun", true);
    Frames(5);
    // "stun" is never set back to false here. Hiding and showing the model alone must make the
    // fighter able to attack again.
    body.model->SetActive(false);
    Frames(5);
    body.model->SetActive(true);
    body.animator->Trigger("attack");
    Frames(25);
    // Other events may be logged as well, so only the presence of the hit is checked.
    EXPECT_THAT(calls, testing::Contains("body OnHitTarget"));
}

TEST_F(BodyTest, WaveHitsASelectableFighterOnlyOnce) {
    calls.clear();
    const Body body = Make("body");
    // Makes the body selectable, which must not lead to a second report when the wave touches it.
    body.picking->SetEnabled(true);
    auto* wave = GameObject::CreateWith<Subscriber>("wave")->gameObject->Add<Collider>();
    wave->isTrigger = true;
    Frames(3);
    // Three frames of contact may give one entry only. The body has a Subscriber too, so the exact
    // match also rules out "body touches wave".
    EXPECT_THAT(calls, ElementsAre("wave touches body"));
}

// Ten fighters at almost the same position: no face may be covered by another fighter or by his health bar.
TEST_F(BodyTest, CrowdedFightersDoNotCoverEachOthersFacesOrHealthBars) {
    const Camera* camera = Look();
    // The radius of the circle on which the fighters stand; at 0 all ten share one point.
    for (const float spread : {0.0f, 1.5f, 4.0f}) {
        std::vector<Body> bodies;
        for (int i = 0; i < 10; ++i) {
            bodies.push_back(Make("body"));
            // 2.4 radians are about 137.5 degrees, so successive fighters land far apart on the
            // circle and no two of the ten coincide.
            const float angle = 2.4f * static_cast<float>(i);
            bodies.back().model->Parent()->localPosition = spread * glm::vec3(std::cos(angle), 0, std::sin(angle));
        }
        Frames(240);
        for (const Body& front : bodies) {
            // A point 1.2 above the drawn position stands for the face. ToScreen gives the depth
            // in z, which the comparisons below use.
            const glm::vec3 face = camera->ToScreen(front.piece->DrawnPosition() + glm::vec3(0, 1.2f, 0));
            const glm::vec3 bar = camera->ToScreen(front.healthBarPoint->Position());
            EXPECT_LT(std::abs(face.x), 640);
            for (const Body& back : bodies) {
                const glm::vec3 other = camera->ToScreen(back.piece->DrawnPosition() + glm::vec3(0, 1.2f, 0));
                // Only a piece at the same depth or farther away can be covered by this one.
                if (&front == &back || other.z < face.z) continue;
                // Converts 1.1 meters to screen units at the depth of the front piece, so the
                // required distance shrinks with the perspective.
                const float radius = 1.1f * camera->UnitsPerMeter(face.z);
                EXPECT_GT(glm::length(glm::vec2(other - face)), radius) << "covered at " << spread;
                // The bar is taken as a box whose middle lies 11 units along y from its point,
                // reaching 37 to each side and 12 up and down.
                const glm::vec2 off = glm::abs(glm::vec2(other - bar) - glm::vec2(0, 11));
                EXPECT_FALSE(off.x < 37 && off.y < 12) << "behind a bar at " << spread;
            }
        }
        Frames(600);  // time for the fighters' chess pieces to move apart; then they must stand still
        std::vector<glm::vec3> positions;
        for (const Body& body : bodies) positions.push_back(body.piece->DrawOffset());
        // Half a second in which a piece may drift by less than 0.2; pieces that keep pushing each
        // other to and fro would fail.
        Frames(30);
        for (size_t i = 0; i < bodies.size(); ++i)
            EXPECT_LT(glm::distance(positions[i], bodies[i].piece->DrawOffset()), 0.2f) << i << " at " << spread;
        // Clears the field for the next spread, while camera and layout stay.
        for (const Body& body : bodies) Destroy(body.model->Parent());
    }
}

// Heroes around a mounted lord, who is as tall as two of them: at most half of a face may be covered by the lord or his
// horse, also where the perspective draws distant positions side by side behind each other.
TEST_F(BodyTest, HeroesBesideAMountedLordStayVisible) {
    const Camera* camera = Look();
    for (const float side : {-14.0f, -6.0f, 0.0f, 6.0f, 14.0f}) {
        // The offsets side / 6 and side / 4 put the hero behind the lord as the camera sees it.
        // The camera stands at x = 24, z = 0, so its line of sight through the lord reaches z =
        // side * 30 / 24 at x = -6, which is side / 4 beyond him.
        for (const glm::vec2 position : {glm::vec2(-3.4f, 0), {-3.4f, side / 6}, {-6, side / 4}, {0, 0}, {3.4f, 0}}) {
            const Body lord = Make("lord"), horse = Make("horse", lord.model->Parent()), hero = Make("hero");
            lord.model->SetParent(horse.mountPoint);
            // The lord's model now hangs on the mount point, so the object that carries the pair
            // is reached through the horse: its own object, then the lord's above it.
            GameObject *mounted = horse.model->Parent()->Parent(), *walking = hero.model->Parent();
            mounted->localPosition = {0, 0, side};
            walking->localPosition = {position.x, 0, side + position.y};
            Frames(240);
            const auto faceOf = [&](const Body& body) {
                return camera->ToScreen(body.piece->DrawnPosition() + glm::vec3(0, 1.1f, 0));
            };
            const glm::vec3 face = faceOf(hero);
            const float radius = 1.08f * camera->UnitsPerMeter(face.z);
            for (const Body& front : {lord, horse}) {
                const glm::vec3 other = faceOf(front);
                // A piece behind the hero can't cover him.
                if (other.z > face.z) continue;
                // Half of a circle is covered by an equal one at a distance of 0.81 radii.
                EXPECT_GT(glm::distance(glm::vec2(face), glm::vec2(other)), 0.81f * radius)
                    << side << " " << position.x;
            }
            Destroy(mounted);
            Destroy(walking);
            Frames(1);
        }
    }
}

// Fighters are drawn as chess pieces, and pieces that would overlap are drawn side by side. In such a crowd of ten, an
// attacker who has reached his place must lunge as far as his target's piece, while all other pieces stay in place.
TEST_F(BodyTest, AttackerInACrowdLungesAsFarAsHisTarget) {
    const Camera* camera = Look();
    std::vector<Body> bodies;
    for (int i = 0; i < 10; ++i) {
        bodies.push_back(Make("body"));
        // Two heaps of five fighters, each on one point, force the layout to spread the pieces.
        bodies.back().model->Parent()->localPosition = {0, 0, i % 2 ? 1.5f : -1.5f};
    }
    Frames(2000);
    const auto faceOf = [&](const Body& body) {
        return glm::vec2(camera->ToScreen(body.piece->DrawnPosition() + glm::vec3(0, 1.2f, 0)));
    };
    const auto widthOf = [&](const Body& body) {
        return 2.4f * camera->UnitsPerMeter(camera->ToScreen(body.piece->DrawnPosition()).z);
    };
    const auto strike = [&](const Body& body, const Body& target) {
        // Opponent and melee flag are set before the trigger, so they are in place when the attack
        // begins.
        auto* root = body.model->Parent()->Get<BodyRoot>();
        root->opponent = target.model->Parent()->Get<BodyRoot>();
        root->isMelee = true;
        body.animator->Trigger("attack");
    };
    for (int i = 0; i < 9; ++i) {
        // The third fighter is a bystander who must not move. The remainder wraps the index: for i
        // = 8 he is bodies[0].
        const Body &striker = bodies[i], &target = bodies[i + 1], &other = bodies[(i + 2) % 10];
        strike(striker, target);
        // The first strike only serves to bring the attacker to his place in the line. Positions
        // are measured after these five seconds, and the second strike is the one under test.
        Frames(300);
        const glm::vec2 home = faceOf(striker), aim = faceOf(target), aside = faceOf(other);
        const glm::vec3 text = striker.floatingTextPoint->Position(), bar = striker.healthBarPoint->Position();
        const glm::vec3 seen = striker.piece->DrawnPosition();
        strike(striker, target);
        // A third of a second into the attack the striker must be at his target.
        Frames(20);
        // Pieces are 2.4 meters wide here, so centres within 1.2 widths mean that the two nearly
        // touch.
        EXPECT_LT(glm::distance(faceOf(striker), faceOf(target)), 1.2f * widthOf(target)) << i;
        EXPECT_LT(glm::distance(faceOf(target), aim), 2) << i;
        EXPECT_LT(glm::distance(faceOf(other), aside), 2) << i;
        // His health bar follows him, but the numbers above him stay in place.
        EXPECT_LT(glm::distance(striker.healthBarPoint->Position() - bar, striker.piece->DrawnPosition() - seen), 0.1f)
            << i;
        EXPECT_LT(glm::distance(striker.floatingTextPoint->Position(), text), 0.1f) << i;
        const GameObject* root = striker.model->Parent();
        const glm::vec3 ahead = glm::normalize(target.model->Parent()->Position() - root->Position());
        // The drawn direction to the target must point to the side of the screen where the
        // target's piece is. The product of the two signs is negative if they disagree.
        EXPECT_GE(
            glm::dot(root->Get<BodyRoot>()->ToDrawnDirection(ahead), camera->gameObject->Right()) * (aim.x - home.x), 0)
            << i;
        Frames(40);
        // One second after the strike he is back where he started.
        EXPECT_LT(glm::distance(faceOf(striker), home), 2) << i;
    }
    // Two fighters who attack each other at the same time meet halfway.
    const glm::vec2 from = faceOf(bodies[0]), to = faceOf(bodies[1]);
    strike(bodies[0], bodies[1]);
    strike(bodies[1], bodies[0]);
    Frames(20);
    const glm::vec2 left = faceOf(bodies[0]), right = faceOf(bodies[1]);
    EXPECT_LT(glm::distance(left, right), 1.2f * widthOf(bodies[1]));
    // A positive product means that each is still on his own side, so the two have met without
    // passing through each other.
    EXPECT_GT(glm::dot(right - left, to - from), 0);
}

// An attacker whose target dies during his lunge turns to another one on the opposite side.
TEST_F(BodyTest, LungeContinuesSmoothlyToANewTarget) {
    const Camera* camera = Look();
    const Body striker = Make("striker"), first = Make("first"), second = Make("second");
    first.model->Parent()->localPosition = {4, 0, 9};
    second.model->Parent()->localPosition = {-4, 0, -9};
    Frames(120);
    auto* root = striker.model->Parent()->Get<BodyRoot>();
    root->isMelee = true;
    const auto seen = [&](const Body& body) { return glm::vec2(camera->ToScreen(body.piece->DrawnPosition())); };
    // Frames after which the target changes, from 0.2 to 0.47 seconds into the attack, so that the
    // switch falls into different moments of the lunge.
    for (const int frames : {12, 17, 19, 22, 28}) {
        float farthest = 0;
        const auto run = [&](int count) {
            for (int i = 0; i < count; ++i) {
                const glm::vec2 before = seen(striker);
                Frames(1);
                // Measured after every single frame, because a jump would be invisible in a
                // comparison of start and end.
                farthest = std::max(farthest, glm::distance(before, seen(striker)));
            }
        };
        const auto strike = [&](const Body& target) {
            root->opponent = target.model->Parent()->Get<BodyRoot>();
            striker.animator->Trigger("attack");
        };
        strike(first);
        run(frames);
        strike(second);
        run(20);
        const float touch = 2.4f * camera->UnitsPerMeter(camera->ToScreen(second.piece->DrawnPosition()).z);
        // Twenty frames after the new strike he must be at the second target, wherever the switch
        // found him.
        EXPECT_LT(glm::distance(seen(striker), seen(second)), 1.1f * touch) << frames;
        run(60);
        // No single frame may cover a quarter of the way between the two targets, which stand on
        // opposite sides.
        EXPECT_LT(farthest, 0.25f * glm::distance(seen(first), seen(second))) << frames;
    }
}

// A lord transforms into his beast in a crowd.
TEST_F(BodyTest, TransformedFighterKeepsHisDrawnPosition) {
    Look();
    // The beast is made below the lord's object, so both forms share one place in the field though
    // each has its own piece.
    const Body lord = Make("lord"), beast = Make("beast", lord.model->Parent());
    beast.model->SetActive(false);
    std::vector<Body> crowd;
    for (int i = 0; i < 4; ++i) crowd.push_back(Make("body"));
    Frames(120);
    const glm::vec3 position = lord.piece->DrawnPosition();
    // All stand at the origin, so a drawn position more than 1 away shows that the crowd has
    // displaced the lord. Without that, the comparison below would prove nothing.
    ASSERT_GT(glm::length(position), 1);
    lord.model->SetActive(false);
    beast.model->SetActive(true);
    // A single frame: the beast must take over the lord's place at once and not start its own way
    // from the origin.
    Frames(1);
    EXPECT_LT(glm::distance(beast.piece->DrawnPosition(), position), 0.1f);
}

TEST_F(BodyTest, CrowdedFightersStandStillWhileTheGameIsPaused) {
    Look();
    std::vector<Body> bodies;
    for (int i = 0; i < 6; ++i) bodies.push_back(Make("body"));
    // Deliberately short, so that the pieces are still on their way when the pause begins.
    Frames(5);
    std::vector<glm::vec3> positions;
    for (const Body& body : bodies) positions.push_back(body.piece->DrawnPosition());
    Time::Pause();
    Frames(60);
    // Exact equality, since not even a tiny step is allowed during the pause.
    for (size_t i = 0; i < bodies.size(); ++i) EXPECT_EQ(bodies[i].piece->DrawnPosition(), positions[i]) << i;
    Time::Resume();
    Frames(60);
    // Shows that the pieces had not arrived yet, and so that it was the pause that held them.
    for (size_t i = 0; i < bodies.size(); ++i) EXPECT_NE(bodies[i].piece->DrawnPosition(), positions[i]) << i;
}

// A transformed lord is shown again between the animations and the drawing of a frame.
TEST_F(BodyTest, ReshownFighterIsNotDrawnInHisPreviousPose) {
    Look();
    const Body body = Make("body");
    const auto paintedPixels = [] {
        Snapshot picture(320, 180);
        picture.Paint([](Painter& painter) { Field::Draw(painter); });
        int count = 0;
        for (int x = 0; x < picture.Width(); ++x)
            for (int y = 0; y < picture.Height(); ++y) count += picture.PixelAt(x, y).r < 0.98f;
        return count;
    };
    Frames(1);
    const int standing = paintedPixels();
    body.animator->Set("dead", true);
    Frames(60);
    // The fallen pose must paint clearly fewer pixels than the standing one, or the count at the
    // end couldn't tell them apart.
    ASSERT_LT(paintedPixels(), 0.7f * standing);
    body.model->SetActive(false);
    // No frame runs between this and the drawing, so showing the model must itself reset the pose.
    body.model->SetActive(true);
    EXPECT_NEAR(paintedPixels(), standing, 10);
}

TEST_F(BodyTest, PassingFighterNeitherPushesOthersAsideNorCoversTheirFaces) {
    const Camera* camera = Look();
    std::vector<Body> crowd;
    for (int i = 0; i < 5; ++i) {
        crowd.push_back(Make("body"));
        crowd.back().model->Parent()->localPosition = {0, 0, 3.0f * static_cast<float>(i)};
    }
    const Body rider = Make("rider");
    rider.model->Parent()->localPosition = {0, 0, -8};
    Frames(300);
    // Set only after everyone has settled, so the offsets recorded below are those of a crowd at
    // rest.
    rider.model->Parent()->Get<BodyRoot>()->isCharging = true;
    std::vector<glm::vec3> positions;
    for (const Body& body : crowd) positions.push_back(body.piece->DrawOffset());
    const auto face = [&](const Body& body) { return body.piece->FaceCircleAt(body.piece->DrawnPosition(), *camera); };
    for (int i = 0; i < 80; ++i) {
        // 80 steps of 0.25 take the rider from z = -8 to 12, past the others and onto the position
        // of crowd[4].
        rider.model->Parent()->localPosition.z += 0.25f;
        Frames(1);
        for (const Body& body : crowd)
            EXPECT_GT(glm::distance(face(rider).center, face(body).center), 1.3f * face(body).radius) << i;
    }
    glm::vec3 difference = rider.piece->DrawOffset() - crowd[4].piece->DrawOffset();
    // The rider must be drawn over the same ground as crowd[4], but his height may differ, since
    // their faces must not overlap.
    difference.y = 0;
    EXPECT_LT(glm::length(difference), 1);
    for (size_t i = 0; i < crowd.size(); ++i)
        EXPECT_LT(glm::distance(crowd[i].piece->DrawOffset(), positions[i]), 0.1f) << i;
}

// A skill pulls the fighter at one end of the line to the other end: at once, or within half a second.
TEST_F(BodyTest, FighterWhomASkillMovesFarGetsANewPlaceInTheLine) {
    const Camera* camera = Look();
    std::vector<Body> bodies;
    for (int i = 0; i < 5; ++i) {
        bodies.push_back(Make("body"));
        bodies.back().model->Parent()->localPosition = {0, 0, 2.5f * static_cast<float>(i)};
    }
    Frames(120);
    const auto screenX = [&](const Body& body) { return camera->ToScreen(body.piece->DrawnPosition()).x; };
    // Finds out whether screen x grows or falls with z, so the check of the order holds for either
    // side of view.
    const float direction = screenX(bodies[1]) > screenX(bodies[0]) ? 1 : -1;
    for (const int frames : {1, 30}) {
        // Both rounds move the same fighter: from z = 10 to -2.5 in one frame, then, as the sort
        // has made him bodies[0], back to 10 in 30 frames.
        GameObject* pulled = bodies[frames == 1 ? 4 : 0].model->Parent();
        const float way = frames == 1 ? -12.5f : 12.5f;
        for (int i = 0; i < frames; ++i) {
            pulled->localPosition.z += way / static_cast<float>(frames);
            Frames(1);
        }
        Frames(120);
        // Sorted by real position, neighbours in the list must also be neighbours on the screen,
        // in the same direction.
        std::ranges::sort(bodies, {}, [](const Body& body) { return body.model->Parent()->localPosition.z; });
        for (size_t i = 1; i < bodies.size(); ++i)
            EXPECT_GT(direction * (screenX(bodies[i]) - screenX(bodies[i - 1])), 40) << i << " after " << frames;
    }
}

TEST_F(BodyTest, WinnersDoNotMoveOverTheLastFallenEnemy) {
    Look();
    std::vector<Body> bodies;
    for (int i = 0; i < 4; ++i) bodies.push_back(Make("body"));
    const auto rootOf = [](const Body& body) { return body.model->Parent()->Get<BodyRoot>(); };
    // The second fighter faces the first, and all others face the second, so his death leaves them
    // without a living opponent.
    for (const Body& body : bodies) rootOf(body)->opponent = rootOf(bodies[&body == &bodies[1] ? 0 : 1]);
    Frames(120);
    std::vector<glm::vec3> positions;
    for (const Body& body : bodies) positions.push_back(body.piece->DrawnPosition());
    bodies[1].animator->Set("dead", true);
    Frames(120);
    // Includes the fallen one himself: for two seconds nobody may close the gap.
    for (size_t i = 0; i < bodies.size(); ++i)
        EXPECT_LT(glm::distance(bodies[i].piece->DrawnPosition(), positions[i]), 0.1f) << i;
    bodies[0].animator->Set("run", true);  // to the next stage
    Frames(60);
    // Once a winner runs on, the fallen fighter must have given up his index in the line.
    EXPECT_EQ(rootOf(bodies[1])->lineIndex, -1);
}

// The perspective draws the distant fighter of two first on one side of the other, then on the other side.
TEST_F(BodyTest, FightersWhoRunSideBySideDoNotPassEachOther) {
    Look();
    const Body near = Make("near"), distant = Make("distant");
    const auto moveTo = [&](float z) {
        near.model->Parent()->localPosition = {4, 0, z};
        // With the camera at x = 24 the depths are 20 and 28, so the two swap sides on the screen
        // where z / 20 = (z + 2.5) / 28, at z = 6.25.
        distant.model->Parent()->localPosition = {-4, 0, z + 2.5f};
        Frames(1);
    };
    moveTo(11);
    Frames(60);  // time to reach their places in the line
    for (float z = 11; z > -5; z -= 0.1f) {
        moveTo(z);
        // Passing is judged by height: neither piece may be drawn more than 0.1 lower than its
        // fighter stands during the whole run.
        for (const Body& body : {near, distant}) EXPECT_GT(body.piece->DrawOffset().y, -0.1f) << z;
    }
}

TEST_F(BodyTest, EffectsAreDrawnWhereTheirFightersAreDrawn) {
    Look();
    const Body one = Make("one"), other = Make("other");
    Frames(120);
    const glm::vec3 from = one.piece->DrawOffset(), to = other.piece->DrawOffset();
    // With nearly equal offsets, an effect that follows the wrong fighter would go unnoticed.
    ASSERT_GT(glm::distance(from, to), 1);
    auto* place = GameObject::CreateWith<EffectPlace>("effect");
    GameObject* effect = place->gameObject;
    const auto* picture = GameObject::CreateWith<Particles>("picture", effect);
    effect->localPosition = one.hitPoint->Position();
    place->PutAt(one.hitPoint);
    // The fighter moves after PutAt and no frame runs from here on, so the effect's drawn position
    // must be worked out from current positions when it is asked for.
    one.model->Parent()->localPosition = {0, 0, 5};
    EXPECT_LT(glm::distance(picture->DrawnPosition(), one.hitPoint->Position() + one.piece->DrawOffset()), 0.01f);

    // An arrow flies from one drawn body to the other.
    one.model->Parent()->localPosition = {0, 0, 0};
    other.model->Parent()->localPosition = {0, 0, 20};
    place->PutBetween(one.projectileStartPoint, other.hitPoint);
    effect->localPosition = one.projectileStartPoint->Position();
    // At the start of its flight the arrow has the shooter's offset, at the end the target's. Both
    // are still those measured above, as no frame has changed them.
    EXPECT_LT(glm::distance(picture->DrawOffset(), from), 0.01f);
    effect->localPosition = other.hitPoint->Position();
    EXPECT_LT(glm::distance(picture->DrawOffset(), to), 0.01f);

    // A fire on the ground is moved as the fighter who stands there.
    place->PutOnGround();
    effect->localPosition = {0, 0, 20};
    EXPECT_LT(glm::distance(picture->DrawOffset(), to), 0.01f);
    // Slightly beside the first fighter, so the tolerance is wider than for the exact position
    // above.
    effect->localPosition = {0, 0, 0.1f};
    EXPECT_LT(glm::distance(picture->DrawOffset(), from), 0.1f);
}

TEST_F(BodyTest, HealthBarIsHiddenWhileNoCameraShowsItsFighter) {
    Camera* main = Look();
    const Body body = Make("body");
    auto* follower = GameObject::CreateWith<Follower>("bar");
    follower->Follow(body.healthBarPoint);
    const auto* bar = follower->gameObject->GetOrAdd<Widget>();
    EXPECT_EQ(bar->Alpha(), 1);
    main->enabled = false;
    Frames(1);
    EXPECT_EQ(bar->Alpha(), 0);
    // The camera of a special scene only shows fighters on its layer.
    GameObject::CreateWith<Camera>("special")->layerMask = 1u << 8;
    Frames(1);
    EXPECT_EQ(bar->Alpha(), 0);
    // The whole fighter changes layer, with the main camera still off, so only the special camera
    // can make the bar visible again.
    body.model->Parent()->SetLayerRecursively(8);
    Frames(1);
    EXPECT_EQ(bar->Alpha(), 1);
}
