/*
 * Builds the animal from hand-placed outlines, with x running from tail to head and y upward.
 * Parts are handed to the Beast from back to front, so the order of the Add calls decides what
 * covers what. Stripes are painted into the mesh of the part they belong to and thus stay with it.
 * Tail and head have coordinates of their own and are placed by the position given to Add.
 */
#include "battle/lord/beasts/Beast.h"

// Draws the white tiger, one of the lords' beasts.
namespace {

constexpr Color FurColor = Color::Bytes(250, 247, 240), ShadeColor = Color::Bytes(186, 190, 200),
                StripeColor = Color::Bytes(44, 44, 54), FarLegColor = Color::Bytes(168, 172, 186),
                EyeColor = Color::Bytes(236, 178, 60), NoseColor = Color::Bytes(206, 120, 112);

// Appends to the given mesh, so it must be called after the part's base shape is painted and
// before the mesh is moved into the beast.
void PaintStripes(Mesh& mesh, std::initializer_list<Beast::Points> stripes, float width) {
    for (const Beast::Points& stripe : stripes) mesh.Add(Beast::PaintStroke(stripe, StripeColor, width, 1, 0.1f));
}

const BeastPicture picture("BaiHu", [](Beast& beast) {
    // Starts at {0, 0}, the root of the tail, which the Add below places at {-215, 70} on the
    // rump. The tip at {-120, 250} thus ends up at {-335, 320}.
    Mesh tail = Beast::PaintStroke({{0, 0}, {-110, 20}, {-150, 120}, {-90, 200}, {-120, 250}}, ShadeColor, 44, 1, 0.7f);
    PaintStripes(
        tail,
        {{{-128, 40}, {-100, 62}}, {{-170, 110}, {-132, 118}}, {{-130, 172}, {-96, 156}}, {{-124, 226}, {-88, 212}}},
        14);
    beast.Add(std::move(tail), {-215, 70}, 7);
    // Drawn from back to front: legs on the far side, body, legs on the near side.
    beast.Add(Beast::PaintRoundedShape({{-170, 40}, {-120, 30}, {-130, -60}, {-100, -92}, {-170, -92}, {-186, -40}},
                                       FarLegColor, FarLegColor));
    beast.Add(Beast::PaintRoundedShape({{150, 40}, {200, 30}, {214, -50}, {250, -92}, {180, -92}, {164, -40}},
                                       FarLegColor, FarLegColor));
    // Covers the upper ends of the far legs: they reach up to y 40, while the belly lies near y 0.
    // Changing the belly line can bare these joints.
    Mesh body = Beast::PaintRoundedShape({{-250, 60},
                                          {-215, 138},
                                          {-110, 150},
                                          {20, 132},
                                          {130, 160},
                                          {220, 130},
                                          {230, 30},
                                          {140, -8},
                                          {-20, 0},
                                          {-130, -14},
                                          {-220, -6}},
                                         FurColor, ShadeColor);
    // Each stripe begins close to the line of the back and runs down the flank.
    PaintStripes(body,
                 {{{-200, 132}, {-186, 84}, {-196, 48}},
                  {{-150, 146}, {-134, 96}, {-146, 56}},
                  {{-96, 148}, {-84, 104}, {-94, 70}},
                  {{120, 154}, {128, 108}, {114, 72}},
                  {{164, 150}, {172, 100}, {160, 60}}},
                 22);
    beast.Add(std::move(body));
    // Overlaps the body from the front and stands slightly lower than the far legs, at -98 instead
    // of -92, which gives the animal depth.
    beast.Add(Beast::PaintRoundedShape(
        {{-250, 60}, {-180, 64}, {-172, -20}, {-206, -60}, {-160, -96}, {-250, -98}, {-262, -40}}, FurColor,
        ShadeColor));
    beast.Add(Beast::PaintRoundedShape({{170, 60}, {236, 50}, {244, -40}, {290, -96}, {206, -98}, {184, -40}}, FurColor,
                                       ShadeColor));
    // Drawn around its own origin, so that left and right parts differ only in the sign of x.
    Mesh head;
    for (const float side : {-1.0f, 1.0f}) {
        // The ears come before the face, whose outline then overlaps their lower parts.
        head.Add(Beast::PaintDot({side * 64, 78}, {30, 30}, ShadeColor));
        head.Add(Beast::PaintDot({side * 62, 74}, {16, 17}, StripeColor));
    }
    head.Add(Beast::PaintRoundedShape(
        {{-92, 30}, {-66, 84}, {0, 98}, {66, 84}, {92, 30}, {108, -18}, {54, -62}, {0, -76}, {-54, -62}, {-108, -18}},
        FurColor, ShadeColor));
    // The cheek stripes are written out for both sides, so a changed point needs the same change
    // in its mirrored partner.
    PaintStripes(head,
                 {{{-26, 78}, {26, 78}},
                  {{-20, 60}, {20, 60}},
                  {{0, 92}, {0, 42}},
                  {{-100, 24}, {-62, 12}},
                  {{100, 24}, {62, 12}},
                  {{-100, -8}, {-66, -12}},
                  {{100, -8}, {66, -12}}},
                 13);
    // Mirrors eye, pupil and fang: side * 18 gives -18 and 18. Mirroring also reverses the
    // direction in which the points run round the shape, so the paint functions have to accept
    // both. The pupil follows the eye to lie on top of it.
    for (const float side : {-1.0f, 1.0f}) {
        head.Add(Beast::PaintRoundedShape({{side * 18, 8}, {side * 38, 28}, {side * 60, 24}, {side * 42, 4}}, EyeColor,
                                          EyeColor));
        head.Add(Beast::PaintDot({side * 40, 16}, {5, 9}, StripeColor));
        head.Add(Beast::PaintPolygon({{side * 10, -40}, {side * 28, -42}, {side * 20, -72}}, FurColor, FurColor));
    }
    head.Add(Beast::PaintPolygon({{-17, -8}, {17, -8}, {0, -26}}, NoseColor, NoseColor));
    // Painted after the fangs, so that the line of the mouth crosses their upper ends. Its middle
    // point at y -28 meets the tip of the nose at -26.
    head.Add(Beast::PaintStroke({{-44, -34}, {-16, -42}, {0, -28}, {16, -42}, {44, -34}}, StripeColor, 8, 0.6f, 0.6f));
    // Added last to lie over the body and the near foreleg.
    beast.Add(std::move(head), {252, 150}, 4, 0.4f);
});

}  // namespace
