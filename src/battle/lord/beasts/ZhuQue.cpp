/*
 * Assembles a bird from tail plumes, two wings of layered feathers, and a body with its head,
 * added in this order so that the body lies in front. Feathers are painted from their root at the
 * origin, which lets a whole row turn around the wing's joint. The tail plumes and feather rows
 * have staggered phases, so that their movement runs through them like a wave.
 */
#include <cmath>

#include "battle/lord/beasts/Beast.h"

// Draws the vermilion bird, one of the lords' beasts.
namespace {

constexpr Color Dark = Color::Bytes(118, 30, 28), Red = Color::Bytes(178, 42, 34), Deep = Color::Bytes(146, 34, 30),
                Flame = Color::Bytes(240, 156, 58), Ember = Color::Bytes(214, 96, 40);

Mesh PaintFeather(float degrees, float length, float width, Color light, Color dark) {
    const float angle = degrees * 0.01745329f;
    const glm::vec2 direction(std::cos(angle), std::sin(angle)), normal(-direction.y, direction.x);
    // Maps fractions of length and width to a point of the feather. For a length of 420 and a
    // width of 74, (0.45, -0.5) lies 189 along the feather and 37 to the side.
    const auto featherPoint = [&](float lengthFraction, float widthFraction) {
        return direction * lengthFraction * length + normal * widthFraction * width;
    };
    return Beast::PaintPolygon(
        {featherPoint(0, -0.2f), featherPoint(0.45f, -0.5f), featherPoint(0.8f, -0.46f), featherPoint(1, 0.1f),
         featherPoint(0.86f, 0.34f), featherPoint(0.5f, 0.5f), featherPoint(0, 0.2f)},
        light, dark);
}

// Rows of feathers from the tip inwards, each overlapping the previous one.
void AddWing(Beast& beast, float side) {
    const auto addFeatherRow = [&](int count, float length, float width, Color light, Color dark) {
        Mesh feathers;
        for (int i = 0; i < count; ++i) {
            // Runs from 0 for the first feather to 1 for the last, so a row needs at least two
            // feathers.
            const float rowFraction = static_cast<float>(i) / static_cast<float>(count - 1);
            // The sine peaks near the middle of the row, where a feather has its full length. The
            // first has about 0.80 of it and the last about 0.79, which rounds off the wing.
            const float featherLength = length * (0.72f + 0.28f * std::sin(rowFraction * 2.6f + 0.3f));
            const float featherAngle = 78 - 104 * rowFraction;
            // The angles fall from 78 to -26 degrees on the right. Subtracting them from 180
            // mirrors the feather for the left wing, giving 102 to 206.
            feathers.Add(PaintFeather(side > 0 ? featherAngle : 180 - featherAngle, featherLength, width, light, dark));
        }
        return feathers;
    };
    const glm::vec2 jointPosition(side > 0 ? 26 : -4, 22);
    // The long dark row comes first, and the shorter rows then cover the inner part of it.
    // Multiplying the swing by side turns the wings in opposite directions, so both rise and fall
    // together. The shorter rows swing less and with a slightly shifted phase.
    beast.Add(addFeatherRow(10, 420, 74, Dark, Deep), jointPosition, side * 6);
    beast.Add(addFeatherRow(9, 320, 66, Red, Deep), jointPosition, side * 5, 0.04f);
    beast.Add(addFeatherRow(8, 205, 52, Flame, Ember), jointPosition, side * 4, 0.08f);
}

// The bird's body from tail to neck, with small feathers on the breast.
Mesh PaintTrunk() {
    Mesh trunk = Beast::PaintRoundedShape({{-104, -120},
                                           {-62, -74},
                                           {-34, -22},
                                           {-4, 36},
                                           {-20, 104},
                                           {-8, 156},
                                           {30, 204},
                                           {76, 196},
                                           {46, 150},
                                           {38, 108},
                                           {70, 46},
                                           {62, -26},
                                           {20, -80},
                                           {-44, -112}},
                                          Red, Deep);
    constexpr glm::vec2 FeatherRowStarts[] = {
        {14, 44}, {4, 18}, {-10, -8}, {-18, -34}};  // left end of each row of feathers
    for (size_t row = 0; row < std::size(FeatherRowStarts); ++row) {
        for (int i = 0; i < 4; ++i) {
            // Odd rows are shifted by half the spacing of 15, so that the feathers interlock like
            // roof tiles. Row 0 starts at x = 14 and row 1 at 4 + 7.5 = 11.5.
            const glm::vec2 featherTip =
                FeatherRowStarts[row] + glm::vec2(15 * (static_cast<float>(i) + (row % 2 ? 0.5f : 0.0f)), 0);
            trunk.Add(Beast::PaintStroke(
                {featherTip + glm::vec2(-5, 4), featherTip + glm::vec2(0, -4), featherTip + glm::vec2(6, 4)},
                Flame.Faded(0.62f), 3, 1, 1));
        }
    }
    return trunk;
}

const BeastPicture picture("ZhuQue", [](Beast& beast) {
    beast.hoverHeight = 2.2f;
    for (int i = 0; i < 3; ++i) {
        const float tailIndex = static_cast<float>(i);
        // The tips move inwards and down from plume to plume: (-380, -95), (-330, -150), (-280,
        // -205). They are relative to the joint, like the dots painted on them below.
        const glm::vec2 tailTip(-380 + 50 * tailIndex, -95 - 55 * tailIndex);
        Mesh tail =
            Beast::PaintStroke({{0, 0}, {-150, -105 - 20 * tailIndex}, tailTip}, i == 1 ? Red : Deep, 52, 0.8f, 0.4f);
        tail.Add(Beast::PaintDot(tailTip, {32, 21}, Flame));
        tail.Add(Beast::PaintDot(tailTip, {13, 10}, Dark));
        beast.Add(std::move(tail), {-20, -40}, 4, 0.2f * tailIndex);
    }
    AddWing(beast, -1);
    AddWing(beast, 1);
    // Trunk, plumes and head share one mesh, so they sway as a unit. Their coordinates are
    // relative to the joint at (20, 10), not to the centre of the piece.
    Mesh bodyAndHead = PaintTrunk();
    for (const glm::vec2 plumeTip : {glm::vec2(-58, 268), {-22, 292}, {20, 300}}) {
        // The middle point is shifted by (-14, 10) from the midpoint, which bows the plume. For
        // the tip (20, 300) it is (32, 255) moved to (18, 265).
        bodyAndHead.Add(Beast::PaintStroke(
            {{44, 210}, (plumeTip + glm::vec2(44, 210)) * 0.5f + glm::vec2(-14, 10), plumeTip}, Flame, 9, 1, 0.8f));
        bodyAndHead.Add(Beast::PaintDot(plumeTip, {12, 12}, Flame));
    }
    // Painted after the plumes, because it hides their common root at (44, 210).
    bodyAndHead.Add(
        Beast::PaintRoundedShape({{26, 178}, {34, 218}, {70, 232}, {100, 206}, {84, 176}, {50, 166}}, Red, Deep));
    bodyAndHead.Add(Beast::PaintPolygon({{92, 216}, {142, 188}, {92, 184}}, Flame, Ember));
    bodyAndHead.Add(Beast::PaintDot({74, 208}, {10, 9}, Ink::Paper));
    bodyAndHead.Add(Beast::PaintDot({76, 208}, {5, 5}, Ink::Black));
    beast.Add(std::move(bodyAndHead), {20, 10}, 3, 0.5f);
});

}  // namespace
