/*
 * Assembles a dragon from strokes along one long curve, which is cut into a tail and a trunk, and
 * adds legs and a head. The helpers return outline and scales as separate meshes, so that the
 * registered function can add the outlines of tail, trunk and near legs first and their scales
 * afterwards. Since later parts cover earlier ones, the order of the calls to Add decides what is
 * in front.
 */
#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "battle/lord/beasts/Beast.h"

// Draws the azure dragon, one of the lords' beasts.
namespace {

constexpr Color Scale = Color::Bytes(46, 138, 128), Deep = Color::Bytes(24, 78, 88),
                Belly = Color::Bytes(226, 208, 150), Mane = Color::Bytes(216, 132, 52),
                Horn = Color::Bytes(240, 222, 176), ClawColor = Color::Bytes(212, 176, 108);

// A part of the dragon's body. The outlines of all parts are drawn before their scales, so that they join without a
// seam.
struct BodyPart {
    Mesh outline;  // with the crest
    Mesh scales;   // with the belly
};

// The scales are the relative widths at the ends of the path. Legs cover the belly at legJoints, which has no stripes
// there.
BodyPart PaintBodyPart(const Beast::Points& path, float startScale, float endScale,
                       const Beast::Points& legJoints = {}) {
    constexpr float Width = 92;
    BodyPart part;
    // Interpolates between the end scales by point index. At the start of the trunk, with a scale
    // of 0.735, half the width is 46 * 0.735, or about 34.
    const auto halfWidthAt = [&](size_t i) {
        return Width / 2 * glm::mix(startScale, endScale, static_cast<float>(i) / static_cast<float>(path.size()));
    };
    // Stopping short of both ends keeps path[i - 1] and path[i + 1] in range, and a path of fewer
    // than nine points gets no spikes. The tail's 80 points give spikes at 4, 9 and so on up to
    // 74.
    for (size_t i = 4; i + 4 < path.size(); i += 5) {
        // The normal is the direction turned a quarter anticlockwise. Where the path runs to the
        // right it points up, so the crest lies on the back and the belly on the opposite side.
        const glm::vec2 direction = glm::normalize(path[i + 1] - path[i - 1]), normal(-direction.y, direction.x);
        const glm::vec2 crestBase = path[i] + normal * halfWidthAt(i) * 0.8f;
        part.outline.Add(Beast::PaintPolygon({crestBase - direction * 15.0f, crestBase + direction * 15.0f,
                                              crestBase + normal * halfWidthAt(i) * 0.75f - direction * 16.0f},
                                             Mane, Mane));
    }
    // Covers the bases of the spikes, which start at 0.8 of the half width, so that only their
    // tips stand out.
    part.outline.Add(Beast::PaintStroke(path, Deep, Width, startScale, endScale));
    // At full width the scales are 73.6 wide on an outline of 92, which leaves a dark rim of 9.2
    // on each side.
    part.scales.Add(Beast::PaintStroke(path, Scale, Width * 0.8f, startScale, endScale));
    for (size_t i = 2; i + 2 < path.size(); i += 3) {
        constexpr float LegHalfWidth = 42;
        const auto isNear = [&](glm::vec2 joint) { return glm::distance(joint, path[i]) < LegHalfWidth; };
        // The distances are measured in the coordinates of the path, so legJoints must use the
        // same origin as the path.
        if (std::ranges::any_of(legJoints, isNear)) continue;
        const glm::vec2 direction = glm::normalize(path[i + 1] - path[i - 1]), normal(-direction.y, direction.x);
        part.scales.Add(Beast::PaintStroke(
            {path[i] - normal * halfWidthAt(i) * 0.8f, path[i] - normal * halfWidthAt(i) * 0.3f + direction * 4.0f},
            Belly, 9, 1, 0.6f));
    }
    return part;
}

// Rotates anticlockwise for positive angles: (1, 0) turned by 90 degrees becomes (0, 1).
glm::vec2 Turned(glm::vec2 direction, float degrees) {
    const float angle = glm::radians(degrees);
    return {direction.x * std::cos(angle) - direction.y * std::sin(angle),
            direction.x * std::sin(angle) + direction.y * std::cos(angle)};
}

// A leg with its hip or shoulder at the origin, which lies inside the trunk. The claws point in clawDirection.
BodyPart PaintLeg(glm::vec2 knee, glm::vec2 ankle, glm::vec2 clawDirection, Color color) {
    constexpr float Width = 66, AnkleScale = 0.36f, OutlineWidth = 5, PawRadius = 17;
    BodyPart leg;
    // Points from the middle of the line between hip and ankle to the knee, which is the outer
    // side of the bend. For the near hind leg this is (26, -54) - (-11, -44) = (37, -10), so its
    // tufts point right. The knee must not lie exactly on that middle, as a zero vector has no
    // direction.
    const glm::vec2 kneeDirection = glm::normalize(knee - ankle * 0.5f);
    for (const float degrees : {-36.0f, 0.0f, 36.0f}) {
        const glm::vec2 tuft = Turned(kneeDirection, degrees);
        leg.outline.Add(
            Beast::PaintStroke({knee, knee + tuft * 26.0f, knee + Turned(tuft, 20) * 50.0f}, Mane, 18, 1, 0.1f));
    }
    // Three claws spread forwards and the one at 170 degrees points backwards. The second turn of
    // -16 degrees bends each tip clockwise.
    for (const float degrees : {-44.0f, 0.0f, 44.0f, 170.0f}) {
        const glm::vec2 claw = Turned(clawDirection, degrees);
        leg.outline.Add(Beast::PaintStroke({ankle, ankle + claw * 28.0f, ankle + Turned(claw, -16) * 50.0f}, ClawColor,
                                           19, 1, 0.1f));
    }
    // The path starts a quarter of the thigh beyond the joint, which hides its round end in the
    // trunk. It passes on either side of the knee rather than through it, so the bend comes out
    // round.
    const Beast::Points path{-0.25f * knee, 0.75f * knee, glm::mix(knee, ankle, 0.25f), ankle};
    leg.outline.Add(Beast::PaintStroke(path, Deep, Width + 2 * OutlineWidth, 1, AnkleScale + 0.05f));
    leg.outline.Add(Beast::PaintDot(ankle, glm::vec2(PawRadius + OutlineWidth), Deep));
    leg.scales.Add(Beast::PaintStroke(path, color, Width, 1, AnkleScale));
    leg.scales.Add(Beast::PaintDot(ankle, glm::vec2(PawRadius), color));
    return leg;
}

const BeastPicture picture("QingLong", [](Beast& beast) {
    beast.hoverHeight = 1;
    // The tail swings around its joint with the trunk. Both continue beyond it, so that their round ends are hidden.
    // The trunk starts at a multiple of 15 points, so that the spikes and stripes of both coincide.
    constexpr glm::vec2 TailJoint(-244, 84);
    // The shared stretch is points 60 to 79 of the curve. The trunk's spikes at 4, 9 and 14 fall
    // on the tail's at 64, 69 and 74. The curve must have at least 80 points for this cut.
    constexpr size_t TrunkStart = 60, TailEnd = 80;
    const Beast::Points body = Ink::Curve(Beast::Points{{-290, -60},
                                                        {-380, 0},
                                                        {-410, 90},
                                                        {-354, 146},
                                                        {-284, 130},
                                                        TailJoint,
                                                        {-190, 10},
                                                        {-100, -40},
                                                        {0, 40},
                                                        {20, 160},
                                                        {120, 230},
                                                        {215, 180}});
    Beast::Points tailPath(body.begin(), body.begin() + TailEnd);
    // A part is drawn relative to its joint, so the tail is moved to the origin here, and the
    // joint passed to Add puts it back in place.
    for (glm::vec2& point : tailPath) point -= TailJoint;
    BodyPart tail = PaintBodyPart(tailPath, 0.1f, 0.87f);
    constexpr glm::vec2 Shoulder(60, 188), Hip(-146, -24);
    BodyPart trunk = PaintBodyPart({body.begin() + TrunkStart, body.end()}, 0.735f, 1, {Shoulder, Hip});
    // The far legs are added first and so lie behind everything else. Their scales can be merged
    // with their outline at once, because the trunk is drawn over their upper ends anyway.
    const auto addFarLeg = [&](glm::vec2 joint, BodyPart leg, float phase) {
        leg.outline.Add(leg.scales);
        beast.Add(std::move(leg.outline), joint, 4, phase);
    };
    constexpr Color FarColor = Color::Bytes(34, 104, 104);
    addFarLeg(Shoulder + glm::vec2(24, 4), PaintLeg({44, -84}, {20, -150}, {0.5f, -0.87f}, FarColor), 0.5f);
    addFarLeg(Hip + glm::vec2(44, -8), PaintLeg({44, -40}, {28, -86}, {0.9f, -0.44f}, FarColor), 0.8f);
    BodyPart frontLeg = PaintLeg({36, -74}, {122, -98}, {0.98f, 0.17f}, Scale),
             hindLeg = PaintLeg({26, -54}, {-22, -88}, {0.8f, -0.6f}, Scale);
    // Outline and scales of a limb are separate parts, so both need the same joint, swing and
    // phase; otherwise the scales would slide off their outline. The trunk does not swing, which
    // keeps the joints of the limbs in place.
    beast.Add(std::move(tail.outline), TailJoint, 3, 0.6f);
    beast.Add(std::move(hindLeg.outline), Hip, 4, 0.3f);
    beast.Add(std::move(frontLeg.outline), Shoulder, 4, 0.1f);
    beast.Add(std::move(trunk.outline));
    beast.Add(std::move(tail.scales), TailJoint, 3, 0.6f);
    beast.Add(std::move(trunk.scales));
    beast.Add(std::move(hindLeg.scales), Hip, 4, 0.3f);
    beast.Add(std::move(frontLeg.scales), Shoulder, 4, 0.1f);

    // Within the head, too, later shapes cover earlier ones: the skull hides the roots of mane and
    // horns, the teeth lie over the jaw, and the pupil lies on the white of the eye.
    Mesh head;
    for (const glm::vec2 maneTip : {glm::vec2(-120, 70), {-135, 22}, {-120, -26}, {-84, -62}})
        head.Add(Beast::PaintStroke({{-10, 0}, maneTip * 0.6f + glm::vec2(0, 16), maneTip}, Mane, 40, 1, 0.1f));
    for (const float hornOffset : {0.0f, 26.0f}) {
        head.Add(Beast::PaintStroke({{-16 + hornOffset, 34}, {-44 + hornOffset, 84}, {-84 + hornOffset, 112}}, Horn, 17,
                                    1, 0.3f));
        head.Add(Beast::PaintStroke({{-40 + hornOffset, 80}, {-30 + hornOffset, 112}}, Horn, 11, 1, 0.3f));
    }
    head.Add(Beast::PaintRoundedShape({{20, -22}, {64, -40}, {118, -48}, {104, -66}, {50, -66}, {6, -44}}, Belly,
                                      Belly));  // jaw
    head.Add(Beast::PaintRoundedShape(
        {{-44, 6}, {-20, 44}, {30, 46}, {70, 22}, {118, 26}, {134, 0}, {112, -22}, {60, -22}, {10, -40}, {-34, -30}},
        Scale, Deep));
    // Each tooth is a triangle that hangs from the upper lip: for x = 62 its base runs from 55 to
    // 69 and its tip is at y = -38.
    for (const float x : {62.0f, 84.0f, 106.0f})
        head.Add(Beast::PaintPolygon({{x - 7, -20}, {x + 7, -20}, {x, -38}}, Ink::Paper, Ink::Paper));
    head.Add(Beast::PaintDot({36, 18}, {14, 10}, Ink::Paper));
    head.Add(Beast::PaintDot({40, 17}, {6, 8}, Ink::Black));
    head.Add(Beast::PaintStroke({{14, 36}, {40, 40}, {60, 28}}, Mane, 13, 0.6f, 0.2f));
    head.Add(Beast::PaintDot({118, 10}, {5, 4}, Deep));
    head.Add(Beast::PaintStroke({{122, 4}, {168, 30}, {196, -6}, {236, 14}}, Horn, 8, 1, 0.2f));
    head.Add(Beast::PaintStroke({{116, -4}, {160, -30}, {180, -72}, {214, -70}}, Horn, 8, 1, 0.2f));
    // The trunk ends at (215, 180), which is (-23, 2) as seen from this joint and so inside the
    // skull. The head is added last and hides that end.
    beast.Add(std::move(head), {238, 178}, 5, 0.35f);
});

}  // namespace
