/*
 * Draws the archery ground behind the task lists and the moving parts of each lane. Fixed shapes
 * are painted into static meshes on first use, which later draws only place, scale and tilt.
 * TaskArrow holds the state: SetTask stores start and goal of a flight, ShownProgress derives the
 * current value from the clock, and TipPosition turns it into coordinates. LaneEdge and ArrowCount
 * read it through their arrow pointers, which must be set before they are drawn.
 */
#include "city/tasks/scenery/ArcheryGround.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>

#include "app/scenes/Heroes.h"
#include "platform/scene/Time.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Shapes.h"

namespace {

constexpr float FenceY = 206;  // y of the fence's lower edge; the lanes are lower on the screen

Mesh PaintArcheryRange(bool isEvening) {
    const auto pickColor = [=](Color day, Color evening) { return isEvening ? evening : day; };
    const Color groundColor = pickColor(Color::Bytes(240, 230, 208), Color::Bytes(240, 214, 176));
    // The stops at 230 and 228 are only 2 apart, which makes a sharp horizon between sky and
    // ground.
    Mesh mesh = isEvening ? Ink::FullScreenGradient({{360, Color::Bytes(250, 230, 204)},
                                                     {230, Color::Bytes(250, 206, 160)},
                                                     {228, Color::Bytes(240, 216, 178)},
                                                     {-360, Color::Bytes(222, 192, 148)}})
                          : Ink::FullScreenGradient({{360, Color::Bytes(246, 240, 226)},
                                                     {230, Color::Bytes(240, 232, 212)},
                                                     {228, Color::Bytes(240, 228, 202)},
                                                     {-360, Color::Bytes(218, 202, 166)}});
    const auto hillY = [](float x) { return 268 + 26 * std::sin(x * 0.006f + 1) + 12 * std::sin(x * 0.014f); };
    mesh.Add(Ink::PaintHillRange(hillY, 60, pickColor(Color::Bytes(128, 150, 140), Color::Bytes(170, 120, 104)),
                                 groundColor));
    mesh.Add(Ink::FullScreenGradient(
        {{214, groundColor.WithAlpha(0)}, {196, groundColor}, {170, groundColor.WithAlpha(0)}}));
    for (int i = -12; i < 86; ++i) {  // palisade in the background
        const float x = -640 + 17.6f * static_cast<float>(i);
        mesh.Add(Ink::Line({{x, FenceY}, {x + 2, FenceY + 34 + 8 * Ink::SeededRandom(3, i)}}, 6,
                           pickColor(Color::Bytes(126, 106, 86), Color::Bytes(120, 78, 64)), 1, 0.3f));
    }
    mesh.Add(Ink::Line({{-840, FenceY + 13.7f}, {840, FenceY + 16.3f}}, 4,
                       pickColor(Color::Bytes(116, 96, 78), Color::Bytes(110, 70, 58))));
    return mesh;
}

Mesh PaintLaneEdge(float width, int seed) {  // grass along the lower edge of an archery lane, which is at y = 0
    Mesh mesh = Ink::Line({{-width / 2, 0}, {width / 2, 0}}, 1.6f, Color::Bytes(140, 120, 92, 120));
    for (int i = 0; i < 14; ++i) {
        const glm::vec2 grassRoot(width * (Ink::SeededRandom(seed, i) - 0.5f), 0);
        for (const float lean : {-1.0f, 0.0f, 1.0f}) {
            mesh.Add(Ink::Line({grassRoot, grassRoot + glm::vec2(4 * lean, 11 - 3 * std::abs(lean))}, 2.2f,
                               Color::Bytes(124, 128, 84, 150), 1, 0.2f));
        }
    }
    return mesh;
}

Mesh PaintTarget() {  // straw target of radius 100
    Mesh mesh;
    for (const float side : {-1.0f, 1.0f}) {
        mesh.Add(Ink::Line({{side * 30, 20}, {side * 74, -140}}, 13, Color::Bytes(96, 64, 44)));
    }
    const auto addRing = [&](float radius, Color light, Color dark, glm::vec2 center = {0, 0}) {
        mesh.Add(Ink::RadialGradient(Ink::EllipsePoints(center, {radius * 0.82f, radius}, 48),
                                     center + glm::vec2(-radius * 0.2f, radius * 0.25f), light, dark));
    };
    constexpr Color ClothColor = Color::Bytes(255, 250, 236), ClothEdgeColor = Color::Bytes(236, 224, 198);
    // The discs are added from the largest to the smallest, since each covers the middle of the
    // one before. The first is a darker copy shifted to the right, which shows as the target's
    // thickness.
    addRing(104, Color::Bytes(150, 112, 62), Color::Bytes(110, 78, 42), {14, -3});
    addRing(104, Color::Bytes(226, 190, 122), Color::Bytes(188, 146, 82));
    addRing(90, ClothColor, ClothEdgeColor);
    addRing(68, Color::Bytes(90, 100, 148), Color::Bytes(62, 72, 118));
    addRing(47, ClothColor, ClothEdgeColor);
    addRing(29, Color::Bytes(216, 66, 52), Color::Bytes(168, 34, 30));
    addRing(10, Color::Bytes(255, 222, 130), Color::Bytes(222, 160, 60));
    return mesh;
}

Mesh PaintArrow(bool hasHead) {  // points to the right, with its tip at the origin
    Mesh mesh = Ink::Line({{-128, 0}, {-16, 0}}, 5.4f, Color::Bytes(112, 70, 42));
    mesh.Add(Ink::Line({{-126, 1.4f}, {-18, 1.4f}}, 1.6f, Color::Bytes(210, 160, 106)));
    if (hasHead) {
        mesh.Add(Ink::Shape(
            Ink::Polyline{{0, 0}, {-22, 8}, {-17, 0}},
            std::array{Color::Bytes(236, 234, 228), Color::Bytes(206, 202, 196), Color::Bytes(170, 166, 162)}));
        mesh.Add(
            Ink::Shape(Ink::Polyline{{0, 0}, {-17, 0}, {-22, -8}},
                       std::array{Color::Bytes(150, 146, 144), Color::Bytes(118, 114, 114), Color::Bytes(98, 94, 94)}));
    }
    for (const float side : {-1.0f, 1.0f}) {
        mesh.Add(Ink::Shape(Ink::Polyline{{-92, side * 2}, {-104, side * 11}, {-134, side * 12}, {-126, side * 2}},
                            std::array{Color::Bytes(206, 60, 46), Color::Bytes(222, 84, 64), Color::Bytes(176, 36, 32),
                                       Color::Bytes(140, 26, 26)}));
    }
    return mesh;
}

Mesh PaintBow() {  // bow with its grip at the origin
    using P = glm::vec2;
    // TaskArrow::Draw attaches the string close to the ends of this path, at x = -17 and y = 45
    // and -45, so both places must change together.
    const Ink::Polyline bowPath = Ink::Curve(std::array{P(-17, 46), P(-13, 38), P(-4, 26), P(2, 10), P(0, 0), P(2, -10),
                                                        P(-4, -26), P(-13, -38), P(-17, -46)});
    Mesh mesh = Ink::Line(bowPath, 7, Color::Bytes(74, 42, 32));
    mesh.Add(Ink::Line(bowPath, 2.4f, Color::Bytes(190, 130, 84)));
    mesh.Add(Ink::Line({{1, 9}, {0, 0}, {1, -9}}, 9, Color::Bytes(160, 36, 32)));
    return mesh;
}

Mesh PaintTrail() {  // trail behind an arrow, 100 units long
    Mesh mesh;
    for (int i = 0; i < 4; ++i) {
        const float startY = 9 - 6 * static_cast<float>(i), trailLength = 55 + 45 * Ink::SeededRandom(i, 7);
        const Ink::Polyline trailPath =
            Ink::Curve(std::array{glm::vec2(0, startY), glm::vec2(-trailLength * 0.5f, startY * 0.9f - 4),
                                  glm::vec2(-trailLength, startY * 0.6f - 14)});
        mesh.Add(Ink::Line(trailPath, 3.4f, Color::Bytes(92, 84, 74, 130), 1, 0.1f));
    }
    return mesh;
}

constexpr float BowX = -116, TargetX = 148, ArrowStartX = BowX + 22;

}  // namespace

void DrawArcheryGround(Painter& painter, bool isEvening) {
    static const Mesh dayMesh = PaintArcheryRange(false), eveningMesh = PaintArcheryRange(true);
    painter.Draw(isEvening ? eveningMesh : dayMesh);
    const float time = Time::RealIdleAnimationTime();
    constexpr float FlagsCenterX = 71,
                    FreeSideWidth = 300;  // width without flags at both sides: title and close button are there
    for (int i = -1; i < 5; ++i) {
        // The six possible offsets are -535, -321, -107, 107, 321 and 535. With a half width of
        // 640, for instance, the limit is 340, so the two outer flags are skipped.
        const float offsetX = 214 * (static_cast<float>(i) - 1.5f);
        if (std::abs(offsetX) > Screen::HalfSize().x - FreeSideWidth) continue;
        painter.Push({FlagsCenterX + offsetX, FenceY + 8}, 0, glm::vec2(25));
        DrawBackFlag(painter, Countries::ShuColor, time + static_cast<float>(i));
        painter.Pop();
    }
}

void LaneEdge::Draw(Painter& painter) {
    constexpr int VariantCount = 5;
    // Built once with the width of the first edge drawn, so all lane edges need the same width, as
    // MainTaskItem::Build gives them.
    static const std::vector<Mesh> edgeMeshes = [this] {
        std::vector<Mesh> meshes;
        for (int seed = 0; seed < VariantCount; ++seed) meshes.push_back(PaintLaneEdge(size.x, 20 + seed));
        return meshes;
    }();
    // The task's id picks the variant, so a task keeps its grass when the list is sorted again.
    // Adding id / 100 separates ids that are 100 apart: 1003 gives 1013 % 5 = 3, while 1103 gives
    // 1114 % 5 = 4.
    painter.Draw(edgeMeshes[static_cast<size_t>(std::abs(arrow->TaskId() / 100 + arrow->TaskId()) % VariantCount)]);
}

void TaskArrow::SetTask(int taskId, float progress, bool isClaimed) {
    progress = std::clamp(progress, 0.0f, 1.0f);
    const bool isSameTask = taskId == m_taskId;
    // Set before the early return, because the claim can change while the progress stays the same.
    m_isClaimed = isClaimed;
    if (isSameTask && progress == m_progress) return;
    // ShownProgress must be read before the fields below change, so that an interrupted flight
    // goes on from where the arrow is. For another task, start and goal are equal and nothing
    // moves.
    m_startProgress = isSameTask ? ShownProgress() : progress;
    m_progressChangeTime = Time::RealNow();
    m_taskId = taskId;
    m_progress = progress;
}

float TaskArrow::ShownProgress() const {
    constexpr float FlightSeconds = 0.7f;
    const float flightFraction =
        std::clamp(static_cast<float>(Time::RealNow() - m_progressChangeTime) / FlightSeconds, 0.0f, 1.0f);
    // The factor starts fast and slows down towards the goal. Halfway through the flight it is 0.5
    // * 1.5 = 0.75, so a flight from 0.2 to 0.6 already shows 0.5.
    return glm::mix(m_startProgress, m_progress, flightFraction * (2 - flightFraction));
}

glm::vec2 TaskArrow::TipPosition() const {
    const float progress = ShownProgress();
    // A hit puts the tip 12 past the target's centre. Before that it goes from x = -94 to 98,
    // short of the target's face, on an arc that peaks at 40 * 0.25 = 10.
    if (progress >= 1) return {TargetX + 12, -1};
    return {glm::mix(ArrowStartX, TargetX - 50, progress), 40 * progress * (1 - progress)};
}

void TaskArrow::Draw(Painter& painter) {
    static const Mesh targetMesh = PaintTarget(), flyingArrow = PaintArrow(true), stuckArrow = PaintArrow(false),
                      bowMesh = PaintBow(), trailMesh = PaintTrail();
    const float progress = ShownProgress();
    const bool hasHit = progress >= 1, isOnBow = progress <= 0;
    if (hasHit && !m_isClaimed) Ink::DrawLight(painter, {TargetX, 0}, {128, 54}, Color::Bytes(255, 190, 60));
    painter.Push({TargetX, 0}, 0, glm::vec2(0.43f));
    painter.Draw(targetMesh);
    painter.Pop();

    // The pulled string reaches x = -116 - 17 - 56 = -189, near the end of the waiting arrow's
    // shaft at -94 - 128 * 0.8 = -196.
    const float stringPull = isOnBow ? 56.0f : 0.0f;
    painter.Push({BowX, 0});
    for (const float side : {-45.0f, 45.0f}) {
        painter.Line({-17, side}, {-17 - stringPull, 0}, 1.5f, 1.5f, Color::Bytes(90, 78, 66));
    }
    painter.Draw(bowMesh);
    painter.Pop();

    const glm::vec2 tip = TipPosition();
    // The trail starts behind the shaft, and this length makes it end near the bow. At half
    // progress the tip is at x = 2 and the trail is 18 long; up to 16 it's left out, so it appears
    // only shortly before half progress.
    const float trailLength = tip.x - 100 - BowX;
    if (!hasHit && trailLength > 16) {
        painter.Push(tip - glm::vec2(104, 0), 0, {trailLength / 100, 1});
        painter.Draw(trailMesh);
        painter.Pop();
    }
    // The tilt follows the arc: nearly 5 after the shot, 0 at the peak and nearly -5 before the
    // target, which is the angle a hit arrow keeps.
    painter.Push(tip, hasHit ? -5 : isOnBow ? 0 : 10 * (0.5f - progress), glm::vec2(0.8f));
    painter.Draw(hasHit ? stuckArrow : flyingArrow);
    painter.Pop();
}

void ArrowCount::Draw(Painter& painter) {
    const glm::vec2 tip = arrow->TipPosition();
    constexpr float MinTextX = BowX + 48;
    // On the bow the number is right of the tip, at x = -94 + 34 = -60. In flight it's 44 behind
    // the tip, but never left of -68, which keeps it off the bow.
    painter.Push({arrow->ShownProgress() <= 0 ? tip.x + 34 : std::max(tip.x - 44, MinTextX), tip.y});
    OutlinedText::Draw(painter);
    painter.Pop();
}
