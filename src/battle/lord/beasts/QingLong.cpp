#include <cmath>

#include "battle/lord/beasts/Beast.h"

// Draws the azure dragon, one of the lords' beasts.
namespace {

constexpr Color Scale = Color::Bytes(46, 138, 128), Deep = Color::Bytes(24, 78, 88),
                Belly = Color::Bytes(226, 208, 150), Mane = Color::Bytes(216, 132, 52),
                Horn = Color::Bytes(240, 222, 176);

// A part of the dragon's body. The outlines of all parts are drawn before their scales, so that they join without a
// seam.
struct BodyPart {
    Mesh outline;  // with the crest
    Mesh scales;   // with the belly
};

// The scales are the relative widths at the ends of the path.
BodyPart PaintBodyPart(const Beast::Points& path, float startScale, float endScale) {
    constexpr float Width = 92;
    BodyPart part;
    const auto halfWidthAt = [&](size_t i) {
        return Width / 2 * glm::mix(startScale, endScale, static_cast<float>(i) / static_cast<float>(path.size()));
    };
    for (size_t i = 4; i + 4 < path.size(); i += 5) {
        const glm::vec2 direction = glm::normalize(path[i + 1] - path[i - 1]), normal(-direction.y, direction.x);
        const glm::vec2 crestBase = path[i] + normal * halfWidthAt(i) * 0.8f;
        part.outline.Add(Beast::PaintPolygon({crestBase - direction * 15.0f, crestBase + direction * 15.0f,
                                              crestBase + normal * halfWidthAt(i) * 0.75f - direction * 16.0f},
                                             Mane, Mane));
    }
    part.outline.Add(Beast::PaintStroke(path, Deep, Width, startScale, endScale));
    part.scales.Add(Beast::PaintStroke(path, Scale, Width * 0.8f, startScale, endScale));
    for (size_t i = 2; i + 2 < path.size(); i += 3) {
        const glm::vec2 direction = glm::normalize(path[i + 1] - path[i - 1]), normal(-direction.y, direction.x);
        part.scales.Add(Beast::PaintStroke(
            {path[i] - normal * halfWidthAt(i) * 0.8f, path[i] - normal * halfWidthAt(i) * 0.3f + direction * 4.0f},
            Belly, 9, 1, 0.6f));
    }
    return part;
}

Mesh PaintClaw(glm::vec2 from, glm::vec2 to) {
    Mesh claw = Beast::PaintStroke({from, (from + to) * 0.5f + glm::vec2(14, 16), to}, Deep, 34, 1, 0.6f);
    for (const float clawAngle : {-0.9f, -0.1f, 0.7f})
        claw.Add(Beast::PaintStroke({to, to + 40.0f * glm::vec2(std::cos(clawAngle), std::sin(clawAngle) - 0.5f)}, Horn,
                                    13, 1, 0.1f));
    return claw;
}

const BeastPicture picture("QingLong", [](Beast& beast) {
    beast.hoverHeight = 1;
    // The tail swings around its joint with the trunk. Both continue beyond it, so that their round ends are hidden.
    // The trunk starts at a multiple of 15 points, so that the spikes and stripes of both coincide.
    constexpr glm::vec2 TailJoint(-244, 84);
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
    for (glm::vec2& point : tailPath) point -= TailJoint;
    BodyPart tail = PaintBodyPart(tailPath, 0.1f, 0.87f);
    BodyPart trunk = PaintBodyPart({body.begin() + TrunkStart, body.end()}, 0.735f, 1);
    beast.Add(std::move(tail.outline), TailJoint, 3, 0.6f);
    beast.Add(PaintClaw({-150, 40}, {-190, -70}), {0, 0}, 2, 0.3f);
    beast.Add(std::move(trunk.outline));
    beast.Add(std::move(tail.scales), TailJoint, 3, 0.6f);
    beast.Add(std::move(trunk.scales));
    beast.Add(PaintClaw({130, 150}, {210, 40}), {0, 0}, 3, 0.1f);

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
    for (const float x : {62.0f, 84.0f, 106.0f})
        head.Add(Beast::PaintPolygon({{x - 7, -20}, {x + 7, -20}, {x, -38}}, Ink::Paper, Ink::Paper));
    head.Add(Beast::PaintDot({36, 18}, {14, 10}, Ink::Paper));
    head.Add(Beast::PaintDot({40, 17}, {6, 8}, Ink::Black));
    head.Add(Beast::PaintStroke({{14, 36}, {40, 40}, {60, 28}}, Mane, 13, 0.6f, 0.2f));
    head.Add(Beast::PaintDot({118, 10}, {5, 4}, Deep));
    head.Add(Beast::PaintStroke({{122, 4}, {168, 30}, {196, -6}, {236, 14}}, Horn, 8, 1, 0.2f));
    head.Add(Beast::PaintStroke({{116, -4}, {160, -30}, {180, -72}, {214, -70}}, Horn, 8, 1, 0.2f));
    beast.Add(std::move(head), {238, 178}, 5, 0.35f);
});

}  // namespace
