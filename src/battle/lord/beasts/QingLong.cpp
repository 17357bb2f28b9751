#include <cmath>

#include "battle/lord/beasts/Beast.h"

// Draws the azure dragon, one of the lords' beasts.
namespace {

constexpr Color Scale = Color::Bytes(46, 138, 128), Deep = Color::Bytes(24, 78, 88),
                Belly = Color::Bytes(226, 208, 150), Mane = Color::Bytes(216, 132, 52),
                Horn = Color::Bytes(240, 222, 176);

// One coil of the dragon's body, with back, belly and crest.
Mesh PaintCoil(const Beast::Points& points, float width, float from, float to) {
    const Beast::Points path = Ink::Curve(points);
    Mesh coil;
    for (size_t i = 4; i + 4 < path.size(); i += 5) {
        const glm::vec2 direction = glm::normalize(path[i + 1] - path[i - 1]), normal(-direction.y, direction.x);
        const float halfWidth = width / 2 * glm::mix(from, to, static_cast<float>(i) / static_cast<float>(path.size()));
        const glm::vec2 crestBase = path[i] + normal * halfWidth * 0.8f;
        coil.Add(Beast::PaintPolygon({crestBase - direction * 15.0f, crestBase + direction * 15.0f,
                                      crestBase + normal * halfWidth * 0.75f - direction * 16.0f},
                                     Mane, Mane));
    }
    coil.Add(Beast::PaintStroke(points, Deep, width, from, to));
    coil.Add(Beast::PaintStroke(points, Scale, width * 0.8f, from, to));
    for (size_t i = 2; i + 2 < path.size(); i += 3) {
        const glm::vec2 direction = glm::normalize(path[i + 1] - path[i - 1]), normal(-direction.y, direction.x);
        const float halfWidth = width / 2 * glm::mix(from, to, static_cast<float>(i) / static_cast<float>(path.size()));
        coil.Add(Beast::PaintStroke(
            {path[i] - normal * halfWidth * 0.8f, path[i] - normal * halfWidth * 0.3f + direction * 4.0f}, Belly, 9, 1,
            0.6f));
    }
    return coil;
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
    beast.Add(PaintCoil({{0, 0}, {-90, 60}, {-120, 150}, {-40, 200}, {50, 150}}, 76, 0.12f, 0.9f), {-290, -60}, 3,
              0.6f);
    beast.Add(PaintClaw({-150, 40}, {-190, -70}), {0, 0}, 2, 0.3f);
    beast.Add(
        PaintCoil({{-250, 95}, {-190, 10}, {-100, -40}, {0, 40}, {20, 160}, {120, 230}, {215, 180}}, 92, 0.8f, 1));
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
