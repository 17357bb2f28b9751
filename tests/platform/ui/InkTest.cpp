/*
 * Paints ink shapes, strokes, walls and rings into a Snapshot and probes single pixels, and checks
 * which labels count as lying on a dark background. Positions are given in units from the middle
 * of the picture with y pointing up, while pixels count from the upper left corner.
 */
#include <gtest/gtest.h>

#include "platform/sdl/Snapshot.h"
#include "platform/services/Device.h"
#include "platform/ui/Shapes.h"
#include "platform/ui/Ui.h"

namespace {

// On a picture of 1280 x 720, (80, 30) is the pixel (720, 330). A pixel counts as inked if it
// differs from Color{}.
bool IsInked(const Snapshot& picture, float x, float y) {
    return picture.PixelAt(static_cast<int>(640 + x), static_cast<int>(360 - y)) != Color{};
}

// Shapes may be concave, with their corners in either order.
TEST(InkTest, InkShapesAreFilledWithinTheirOutline) {
    // A rectangle of 200 x 100 with a notch cut from its upper edge down to (0, -20). The point
    // (0, 20) lies in the notch, and (0, -40) below its tip.
    std::vector<glm::vec2> outline{{-100, -50}, {100, -50}, {100, 50}, {40, 50}, {0, -20}, {-40, 50}, {-100, 50}};
    for (int turn = 0; turn < 2; ++turn) {
        Snapshot picture;
        picture.Paint([&](Painter& painter) { painter.Draw(Ink::Shape(outline, Ink::Black)); });
        for (const float side : {-1.0f, 1.0f}) EXPECT_TRUE(IsInked(picture, side * 80, 30));
        EXPECT_TRUE(IsInked(picture, 0, -40));
        EXPECT_FALSE(IsInked(picture, 0, 20));
        std::reverse(outline.begin(), outline.end());
    }
}

TEST(InkTest, PartialInkStrokeIsDrawnFromItsStart) {
    const std::vector<glm::vec2> path{{-200, 0}, {200, 0}};
    for (const float wet : {1.0f, 0.6f}) {
        const Mesh stroke = Ink::PaintStroke(path, {.width = 40, .wetFraction = wet});
        Snapshot half, whole;
        // 0.3 of the 400 units end near x = -80, so -190 is covered and 30 is not.
        half.Paint([&](Painter& painter) { painter.Draw(stroke, Ink::Black, 0.3f); });
        whole.Paint([&](Painter& painter) { painter.Draw(stroke, Ink::Black); });
        EXPECT_TRUE(IsInked(half, -190, 0));
        EXPECT_FALSE(IsInked(half, 30, 0));
        EXPECT_TRUE(IsInked(whole, 30, 0));
        EXPECT_FALSE(IsInked(whole, 0, 30));
    }
    // A path without length gives an empty mesh.
    EXPECT_TRUE(Ink::PaintStroke(std::vector<glm::vec2>{{1, 1}}, {}).IsEmpty());
    EXPECT_TRUE(Ink::PaintStroke(std::vector<glm::vec2>{{1, 1}, {1, 1}}, {}).IsEmpty());
}

// On these screens, the edge of the part that 16:9 screens show lies between two pixels, or the last column is
// incomplete.
TEST(InkTest, FullScreenWallHasNoSeamsAndNoGaps) {
    // At 1280 x 801, the 16:9 part is 720 pixels high. That leaves 40.5 rows above and below it,
    // so its edges fall in the middle of a pixel.
    for (const auto& [width, height] : {std::pair(1280, 801), {1111, 613}, {1600, 720}}) {
        SCOPED_TRACE(width);
        Device::SetScreenSize(width, height);
        Snapshot picture = Snapshot::CreateForScreen();
        const auto draw = [](Painter& painter) {
            Ink::DrawWallGradient(painter, {0, 0}, {Screen::Full, 720}, Ink::Black, Ink::Black);
        };
        picture.Paint([&](Painter& painter) {
            painter.Box({0, 0}, Screen::MaxSize, 0, Ink::Paper);
            draw(painter);
        });
        // The wall has one colour from top to bottom, so any row that differs in this column is a
        // seam.
        for (int y = 0; y < picture.Height(); ++y) ASSERT_EQ(picture.PixelAt(300, y), picture.PixelAt(300, 300)) << y;
        EXPECT_EQ(Snapshot::FindTransparentPosition(draw), std::nullopt);
    }
    // Undoes SetScreenSize, so that later tests don't run with the last size of the loop.
    Device::Reset();
}

TEST(InkTest, TranslucentClosedRingHasNoSeam) {
    // The arc makes a full turn from 90 to -270 degrees, so start and end meet at the top.
    // Overlapping ends would look darker there, since the ink is translucent, and a gap would look
    // lighter.
    const Mesh ring = Ink::PaintArc({0, 0}, 200, 90, -270, {.width = 40, .wetFraction = 1, .hasRoundStart = false});
    Snapshot picture;
    picture.Paint([&](Painter& painter) { painter.Draw(ring, Ink::Black.WithAlpha(0.3f)); });
    const auto colorAt = [&](int x) { return picture.PixelAt(640 + x, 360 - 200); };
    for (int x = -8; x <= 8; ++x) EXPECT_EQ(colorAt(x), colorAt(-20)) << x << " units beside the seam";
}

TEST(InkTest, TextColorAdaptsToItsBackground) {
    Label *spoken = nullptr, *taken = nullptr, *there = nullptr, *boxed = nullptr;
    {
        Layout ui(*GameObject::Create("page", UIRoot::Create()->gameObject));
        ui.FullScreen();
        ui.Brush({.width = 400, .height = 100}, [&] { spoken = ui.Text("关羽", 20); });
        PieceWidget* gone = ui.Piece(90, "关羽");
        // With an empty slot the label counts as on dark ground, while the same text on a real
        // piece doesn't.
        gone->isEmptySlot = true;
        ui.InFrontOf(gone->gameObject, 0, 0, [&] { taken = ui.Text("上阵", 20); });
        ui.InFrontOf(ui.Piece(90, "关羽")->gameObject, 0, 0, [&] { there = ui.Text("上阵", 20); });
        ui.Lacquer({.width = 300, .height = 60}, [&] { boxed = ui.Text("关羽", 20); });
    }
    EXPECT_TRUE(Label::IsOnDarkBackground(*spoken));
    EXPECT_TRUE(Label::IsOnDarkBackground(*taken));
    EXPECT_FALSE(Label::IsOnDarkBackground(*there));
    EXPECT_TRUE(Label::IsOnDarkBackground(*boxed));
    World::Quit();
}

}  // namespace
