/*
 * Paints text, shapes and fighters into a Snapshot in memory and checks single pixels or the
 * bounds of what was drawn. Positions use interface units, with the origin in the middle and y
 * pointing up, so a point projected by a camera can be looked up directly. Scene tests build game
 * objects, advance the world where animation or layout needs time, and then paint with
 * Field::Draw.
 */
#include <zlib.h>

#include <cmath>

#include "platform/ScratchFolder.h"
#include "platform/field/Body.h"
#include "platform/field/BodyLayout.h"
#include "platform/field/Field.h"
#include "platform/sdl/Snapshot.h"
#include "platform/ui/UIRoot.h"

namespace {

class DrawingTest : public ScratchFolder {
protected:
    // The game objects live in the static World and not in the fixture, so they have to be ended
    // here or they would reach the next test.
    ~DrawingTest() override { World::Quit(); }

    // Colour at a position in interface units. The background is white.
    Color At(float x, float y) const { return snapshot.PixelAt(static_cast<int>(640 + x), static_cast<int>(360 - y)); }
    bool IsWhite(float x, float y) const { return At(x, y) == Color{}; }

    // Bounds of everything that isn't white: left, top, right, bottom.
    std::array<float, 4> DrawnBounds() const {
        // The bounds start inside out, so the first coloured pixel replaces all four. A blank
        // snapshot returns them unchanged, with left at 640 and right at -640.
        std::array<float, 4> edge = {640, -360, -640, 360};
        for (int y = -359; y < 360; ++y) {
            for (int x = -640; x < 640; ++x) {
                if (IsWhite(x, y)) continue;
                // A pixel covers one unit to the right of x and one unit below y, hence the +1 for
                // the right edge and the -1 for the bottom edge.
                edge = {std::min(edge[0], x + 0.0f), std::max(edge[1], y + 0.0f), std::max(edge[2], x + 1.0f),
                        std::min(edge[3], y - 1.0f)};
            }
        }
        return edge;
    }

    Snapshot snapshot;
};

TEST_F(DrawingTest, DrawnTextMatchesItsMeasuredSize) {
    const std::string text = "武将 128,400 LV";
    for (const auto& [size, scale] : {std::pair(14.0f, 1.0f), {20.0f, 1.0f}, {33.0f, 1.0f}, {33.0f, 0.75f}}) {
        // Start from a blank picture, or the bounds would include the text of the previous size.
        snapshot = Snapshot();
        snapshot.Paint([&](Painter& painter) {
            painter.Push({-300, 40}, 0, glm::vec2(scale));
            // Dividing by the scale cancels the transform: 33 / 0.75 = 44, drawn at 0.75, is 33
            // units again. The measured size therefore applies to both cases with 33. The pivot
            // {-1, 0} makes the text begin at the position and centres it vertically there.
            painter.Text({0, 0}, text, size / scale, Ink::Black, {-1, 0});
            painter.Pop();
        });
        const glm::vec2 measured = Painter::Measure(text, size);
        const auto [left, top, right, bottom] = DrawnBounds();
        EXPECT_GE(left, -302);
        // The tolerance grows with the font, from 2.8 units at size 14 to 6.6 at size 33.
        EXPECT_NEAR(right, -300 + measured.x, 0.2f * size);
        EXPECT_NEAR((top + bottom) / 2, 40, 0.12f * size);
        EXPECT_LT(top - bottom, measured.y);
        // Widths must be proportional to the font size, so that a text measured at one size can be
        // scaled to another.
        EXPECT_FLOAT_EQ(measured.x / size, Painter::Measure(text, 100).x / 100);
    }
}

TEST_F(DrawingTest, DrawnShapesFollowTransformsAndClipping) {
    snapshot.Paint([](Painter& painter) {
        painter.PushClip({100, 0}, {40, 200});
        painter.Push({100, 0}, 90, glm::vec2(2), 0.5f);
        painter.Box({0, 0}, {50, 10}, 0, Ink::Black);  // 20 wide and 100 high after the transform
        painter.Pop();
        painter.PopClip();
        // This box is far outside the clip area around x = 100, so it appears only if PopClip()
        // has lifted the clip.
        painter.Box({-100, 0}, {20, 20}, 0, Ink::Red);
    });
    // Without the rotation the box would be 100 wide and 20 high: it would miss this point and
    // cover the next one.
    EXPECT_FALSE(IsWhite(100, 45));
    EXPECT_TRUE(IsWhite(115, 0));
    // Half opacity over white gives the mean of 1 and the ink's red.
    EXPECT_NEAR(At(100, 0).r, (1 + Ink::Black.r) / 2, 0.01f);
    EXPECT_NEAR(At(-100, 0).r, Ink::Red.r, 0.01f);
}

// The triangles of a half-transparent shape must neither overlap nor leave gaps.
TEST_F(DrawingTest, TransparentShapesHaveAnEvenColor) {
    snapshot.Paint([](Painter& painter) {
        // The odd angle and the fractional offset make the inner edges of the triangles cross
        // pixels at varying places, where a seam would show.
        painter.Push({3.3f, 1.7f}, 17);
        painter.Box({0, 0}, {300, 200}, 40, Ink::Black.WithAlpha(0.5f));
        painter.Pop();
    });
    const Color middle = At(0, 0);
    // The sampled area stays clear of the box's edges and rounded corners. An overlap would blend
    // twice and cover 75% instead of 50%, and a gap would let the white through; either breaks the
    // exact comparison.
    for (int x = -80; x < 80; ++x)
        for (int y = -60; y < 60; ++y) ASSERT_EQ(At(x, y), middle) << x << " " << y;
}

TEST_F(DrawingTest, SnapshotIsSavedAsAValidPng) {
    Snapshot small(3, 2);
    small.Paint([](Painter& painter) { painter.Box({0, 0}, {4000, 4000}, 0, Ink::Red, Ink::Red); });
    ASSERT_TRUE(small.Save((folder / "a.png").string()));
    const std::string png = Files::Read("a.png").bytes;
    EXPECT_EQ(png.substr(0, 8), "\x89PNG\r\n\x1a\n");
    const size_t start = png.find("IDAT") + 4;
    // Each of the two rows has one filter byte and three pixels of three bytes, so 1 + 3 * 3 = 10.
    std::string rows(2 * 10, '\0');
    uLongf size = rows.size();
    // The input also contains the bytes after the compressed data. zlib stops at the end of its
    // stream, so the length of the chunk needn't be parsed.
    ASSERT_EQ(uncompress(reinterpret_cast<Bytef*>(rows.data()), &size, reinterpret_cast<const Bytef*>(&png[start]),
                         png.size() - start),
              Z_OK);
    const std::string red("\xb0\x28\x22", 3),
        same(3, '\0');  // the PNG stores the second row as its difference from the first
    // Filter 2 stores the difference from the row above. The row above the first counts as zero,
    // so the first row holds the plain colour, and the second holds 0xb0 - 0xb0 = 0 and so on.
    EXPECT_EQ(rows, std::string("\x02").append(red + red + red).append("\x02").append(same + same + same));
    EXPECT_FALSE(small.Save((folder / "none" / "a.png").string()));
}

TEST_F(DrawingTest, FightersAreDrawnAtTheirProjectedPosition) {
    GameObject* camera = GameObject::CreateWith<Camera>("camera")->gameObject;
    camera->localPosition = {0, 0, -30};
    GameObject* root = GameObject::Create("body");
    // Away from the centre, the mirrored point checked below is a different place, which would be
    // coloured if x had the wrong sign.
    root->localPosition = {5, 0, 0};
    const Body body = Body::Build(*root, "关", Ink::Red);
    const auto draw = [&] {
        snapshot = Snapshot();
        snapshot.Paint([](Painter& painter) { Field::Draw(painter); });
    };
    const glm::vec3 position = camera->Get<Camera>()->ToScreen(body.hitPoint->Position());
    draw();
    EXPECT_FALSE(IsWhite(position.x, position.y));
    EXPECT_TRUE(IsWhite(-position.x, position.y));

    body.model->SetActive(false);
    draw();
    EXPECT_TRUE(IsWhite(position.x, position.y));

    // A fighter's figure in a window is drawn with the interface, not with the scene.
    body.model->SetActive(true);
    UIRoot* window = UIRoot::Create();
    root->SetParent(window->gameObject);
    draw();
    EXPECT_TRUE(IsWhite(0, 60));
    // Painted onto the same snapshot, which was still white here after the scene was drawn.
    snapshot.Paint(Ui::Draw);
    EXPECT_FALSE(IsWhite(0, 60));
}

// A cast that is repeated twice, and then interrupted while the piece is in the air.
TEST_F(DrawingTest, FighterRisesAndSinksSmoothlyInTheCastAnimation) {
    GameObject* camera = GameObject::CreateWith<Camera>("camera")->gameObject;
    camera->localPosition = {0, 0, -30};
    const Body body = Body::Build(*GameObject::Create("body"), "关", Ink::Red);
    // The camera is 30 away from the body, so dividing by this turns screen heights into metres at
    // the body's distance.
    const float unit = camera->Get<Camera>()->UnitsPerMeter(30);
    // Each call also advances the world by one frame. The scan goes down the middle column to the
    // first coloured pixel, which is the top of the piece.
    const auto top = [&] {
        World::Frame(1 / 60.0f);
        snapshot = Snapshot();
        snapshot.Paint([](Painter& painter) { Field::Draw(painter); });
        float y = 359;
        while (y > -359 && IsWhite(0, y)) --y;
        return y / unit;
    };
    float last = top(), highest = last, farthest = 0;
    const float ground = last;
    for (int i = 0; i < 150; ++i) {
        if (i == 5) body.animator->Set("cast", true);
        // The cast has run for 125 frames, about two seconds. The 20 frames that remain are the
        // time the piece has to reach the ground.
        if (i == 130) body.animator->Set("cast", false);
        const float now = top();
        farthest = std::max(farthest, std::abs(now - last));
        highest = std::max(highest, now);
        last = now;
    }
    EXPECT_GT(highest, ground + 0.8f);
    // A pose that jumped when the cast repeats or is interrupted would show up as one large step
    // between two frames.
    EXPECT_LT(farthest, 0.2f);
    EXPECT_NEAR(last, ground, 0.05f);
}

TEST_F(DrawingTest, LayerCameraDrawsOnlyItsLayerWhileTheMainCameraIsOff) {
    auto* main = GameObject::CreateWith<Camera>("main");
    auto* special = GameObject::CreateWith<Camera>("special");
    main->gameObject->localPosition = special->gameObject->localPosition = {0, 0, -30};
    special->layerMask = 1u << 9;
    std::vector<glm::vec3> positions;
    for (float x : {-5.0f, 5.0f}) {
        GameObject* root = GameObject::Create("body");
        root->localPosition.x = x;
        // Both cameras stand at the same place, so points projected by the main camera also hold
        // for the special one.
        positions.push_back(main->ToScreen(Body::Build(*root, "关", Ink::Red).hitPoint->Position()));
        if (x > 0) root->SetLayerRecursively(9);
    }
    EXPECT_EQ(Camera::Main(), main);
    main->enabled = false;
    // The special camera is still enabled but doesn't take over as the main one.
    EXPECT_EQ(Camera::Main(), nullptr);
    snapshot.Paint([](Painter& painter) { Field::Draw(painter); });
    EXPECT_TRUE(IsWhite(positions[0].x, positions[0].y));
    EXPECT_FALSE(IsWhite(positions[1].x, positions[1].y));
}

TEST_F(DrawingTest, FightersAtTheSamePositionAreDrawnSideBySide) {
    GameObject::CreateWith<Camera>("main")->gameObject->localPosition = {0, 6.5f, -24};
    GameObject::CreateWith<BodyLayout>("layout");
    std::vector<Body> bodies;
    std::vector<GameObject*> roots;
    for (const char* text : {"关", "张", "刘"}) {
        roots.push_back(GameObject::Create(text));
        bodies.push_back(Body::Build(*roots.back(), text, Ink::Red));
    }
    GameObject* horse = GameObject::Create("horse", roots[0]);
    const Body mount = Body::Build(*horse, "马", Ink::Black);
    // Two seconds of frames let the layout move the pieces to their places.
    for (int i = 0; i < 120; ++i) World::Frame(1 / 60.0f);
    const auto apart = [&](const Body& one, const Body& other) {
        return glm::distance(one.piece->DrawOffset(), other.piece->DrawOffset());
    };
    EXPECT_GT(apart(bodies[0], bodies[1]), 1);
    EXPECT_GT(apart(bodies[1], bodies[2]), 1);
    EXPECT_LT(apart(bodies[0], mount), 0.1f);  // a rider isn't moved off his horse
    // Only the drawing is shifted; the position that other code reads stays the same.
    EXPECT_EQ(roots[1]->Position(), glm::vec3(0));

    roots[1]->localPosition.x = 20;
    // Once a fighter stands alone, his offset has to shrink back towards zero.
    for (int i = 0; i < 600; ++i) World::Frame(1 / 60.0f);
    EXPECT_LT(glm::length(bodies[1].piece->DrawOffset()), 0.1f);
}

}  // namespace
