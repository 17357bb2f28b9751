/*
 * Draws the scenery of the task windows and, for each task, a lane whose arrow stands for the
 * progress. The Paint functions build meshes that are kept in function-local statics, and the Draw
 * methods place them. TaskArrow::Set stores where the arrow was and where it has to go; Part
 * derives the eased position from the clock, and Tip turns that into lane coordinates. LaneEdge
 * and ArrowCount read the task id or position from the TaskArrow they point to, so that pointer
 * must be set before they are drawn.
 */
#include "city/tasks/ArcheryGround.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>

#include "app/scenes/Heroes.h"
#include "platform/scene/Time.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Shapes.h"

namespace {

constexpr float Fence = 206;  // y of the fence's lower edge; the lanes are below

Mesh PaintRange(bool isEvening) {
    const auto tone = [=](Color day, Color evening) { return isEvening ? evening : day; };
    const Color foot = tone(Color::Bytes(240, 230, 208), Color::Bytes(240, 214, 176));
    Mesh mesh = isEvening ? Ink::Bands({{360, Color::Bytes(250, 230, 204)},
                                        {230, Color::Bytes(250, 206, 160)},
                                        {228, Color::Bytes(240, 216, 178)},
                                        {-360, Color::Bytes(222, 192, 148)}})
                          : Ink::Bands({{360, Color::Bytes(246, 240, 226)},
                                        {230, Color::Bytes(240, 232, 212)},
                                        {228, Color::Bytes(240, 228, 202)},
                                        {-360, Color::Bytes(218, 202, 166)}});
    // The ridge doesn't fall below the horizon at y = 230: both waves at their lowest give 268 -
    // 26 - 12 = 230.
    const auto hills = [](float x) { return 268 + 26 * std::sin(x * 0.006f + 1) + 12 * std::sin(x * 0.014f); };
    mesh.Add(Ink::Range(hills, 60, tone(Color::Bytes(128, 150, 140), Color::Bytes(170, 120, 104)), foot));
    mesh.Add(Ink::Bands({{214, foot.WithAlpha(0)}, {196, foot}, {170, foot.WithAlpha(0)}}));
    for (int i = -12; i < 86; ++i) {  // palisade in the background
        const float x = -640 + 17.6f * static_cast<float>(i);
        mesh.Add(Ink::Line({{x, Fence}, {x + 2, Fence + 34 + 8 * Ink::SeededRandom(3, i)}}, 6,
                           tone(Color::Bytes(126, 106, 86), Color::Bytes(120, 78, 64)), 1, 0.3f));
    }
    mesh.Add(Ink::Line({{-840, Fence + 13.7f}, {840, Fence + 16.3f}}, 4,
                       tone(Color::Bytes(116, 96, 78), Color::Bytes(110, 70, 58))));
    return mesh;
}

Mesh PaintEdge(float width, int seed) {  // grass along the lower edge of an archery lane, which is at y = 0
    Mesh mesh = Ink::Line({{-width / 2, 0}, {width / 2, 0}}, 1.6f, Color::Bytes(140, 120, 92, 120));
    for (int i = 0; i < 14; ++i) {
        const glm::vec2 root(width * (Ink::SeededRandom(seed, i) - 0.5f), 0);
        for (const float lean : {-1.0f, 0.0f, 1.0f}) {
            mesh.Add(Ink::Line({root, root + glm::vec2(4 * lean, 11 - 3 * std::abs(lean))}, 2.2f,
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
    const auto ring = [&](float radius, Color light, Color dark, glm::vec2 middle = {0, 0}) {
        mesh.Add(Ink::Bulge(Ink::Oval(middle, {radius * 0.82f, radius}, 48),
                            middle + glm::vec2(-radius * 0.2f, radius * 0.25f), light, dark));
    };
    constexpr Color Cloth = Color::Bytes(255, 250, 236), ClothEdge = Color::Bytes(236, 224, 198);
    // The darker oval, shifted to the right, shows from behind the front one as the thickness of
    // the straw. The rings then go from large to small, because each covers the middle of the one
    // before.
    ring(104, Color::Bytes(150, 112, 62), Color::Bytes(110, 78, 42), {14, -3});
    ring(104, Color::Bytes(226, 190, 122), Color::Bytes(188, 146, 82));
    ring(90, Cloth, ClothEdge);
    ring(68, Color::Bytes(90, 100, 148), Color::Bytes(62, 72, 118));
    ring(47, Cloth, ClothEdge);
    ring(29, Color::Bytes(216, 66, 52), Color::Bytes(168, 34, 30));
    ring(10, Color::Bytes(255, 222, 130), Color::Bytes(222, 160, 60));
    return mesh;
}

Mesh PaintArrow(bool hasHead) {  // points to the right, with its tip at the origin
    Mesh mesh = Ink::Line({{-128, 0}, {-16, 0}}, 5.4f, Color::Bytes(112, 70, 42));
    mesh.Add(Ink::Line({{-126, 1.4f}, {-18, 1.4f}}, 1.6f, Color::Bytes(210, 160, 106)));
    // A stuck arrow has no visible head. Its shaft ends 16 units before the tip, about 13 at the
    // drawing scale of 0.8, so with the tip at Bull + 12 the wood ends at the middle of the
    // target.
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
    const Ink::Polyline way = Ink::Curve(std::array{P(-17, 46), P(-13, 38), P(-4, 26), P(2, 10), P(0, 0), P(2, -10),
                                                    P(-4, -26), P(-13, -38), P(-17, -46)});
    Mesh mesh = Ink::Line(way, 7, Color::Bytes(74, 42, 32));
    mesh.Add(Ink::Line(way, 2.4f, Color::Bytes(190, 130, 84)));
    mesh.Add(Ink::Line({{1, 9}, {0, 0}, {1, -9}}, 9, Color::Bytes(160, 36, 32)));
    return mesh;
}

Mesh PaintTrail() {  // trail behind an arrow, 100 units long
    Mesh mesh;
    for (int i = 0; i < 4; ++i) {
        const float high = 9 - 6 * static_cast<float>(i), far = 55 + 45 * Ink::SeededRandom(i, 7);
        const Ink::Polyline way = Ink::Curve(
            std::array{glm::vec2(0, high), glm::vec2(-far * 0.5f, high * 0.9f - 4), glm::vec2(-far, high * 0.6f - 14)});
        mesh.Add(Ink::Line(way, 3.4f, Color::Bytes(92, 84, 74, 130), 1, 0.1f));
    }
    return mesh;
}

constexpr float BowAt = -116, Bull = 148, Start = BowAt + 22;

}  // namespace

void DrawArcheryGround(Painter& painter, bool isEvening) {
    static const Mesh day = PaintRange(false), evening = PaintRange(true);
    painter.Draw(isEvening ? evening : day);
    const float time = Time::RealIdleTime();
    constexpr float Middle = 71, Ends = 300;  // above the ends of the fence are the title and the close button
    for (int i = -1; i < 5; ++i) {
        // The offsets from Middle are ±107, ±321 and ±535. If half the screen is 640 wide, the
        // limit is 340, so the outer two are skipped and four flags remain.
        const float away = 214 * (static_cast<float>(i) - 1.5f);
        if (std::abs(away) > Screen::Half().x - Ends) continue;
        painter.Push({Middle + away, Fence + 8}, 0, glm::vec2(25));
        DrawBackFlag(painter, Countries::Shu, time + static_cast<float>(i));
        painter.Pop();
    }
}

void LaneEdge::Draw(Painter& painter) {
    constexpr int Kinds = 5;
    // Built once, with the width of the first edge that is drawn, and then shared, so every
    // LaneEdge needs the same width.
    static const std::vector<Mesh> edges = [this] {
        std::vector<Mesh> all;
        for (int seed = 0; seed < Kinds; ++seed) all.push_back(PaintEdge(size.x, 20 + seed));
        return all;
    }();
    // Adding the hundreds gives ids that lie 100 apart different grass: 101 gives 102 % 5 = 2 and
    // 201 gives 203 % 5 = 3, while the ids alone would both give 1.
    painter.Draw(edges[static_cast<size_t>(std::abs(arrow->Task() / 100 + arrow->Task()) % Kinds)]);
}

void TaskArrow::Set(int taskId, float part, bool isTaken) {
    part = std::clamp(part, 0.0f, 1.0f);
    const bool isSame = taskId == m_task;
    m_isTaken = isTaken;
    // A repeated call with the same values must not restart the flight. The claimed flag is stored
    // before this line because it can change alone.
    if (isSame && part == m_part) return;
    // Part() has to be read before m_since and m_part change, since it uses both. An arrow still
    // in flight thus carries on from where it is, while a new task starts at its goal and shows no
    // movement.
    m_from = isSame ? Part() : part;
    m_since = Time::RealNow();
    m_task = taskId;
    m_part = part;
}

float TaskArrow::Part() const {
    constexpr float Flight = 0.7f;
    const float gone = std::clamp(static_cast<float>(Time::RealNow() - m_since) / Flight, 0.0f, 1.0f);
    // Fast at first, then slowing down: after half of the flight time the arrow has covered 0.5 *
    // 1.5 = 0.75 of the way, so from 0.2 to 0.6 it is at 0.5.
    return glm::mix(m_from, m_part, gone * (2 - gone));
}

glm::vec2 TaskArrow::Tip() const {
    const float part = Part();
    // Unfinished progress ends at Bull - 50 = 98, short of the target's left edge near 111, so an
    // almost completed task can't be taken for a hit. The arc below peaks at 10 units halfway.
    if (part >= 1) return {Bull + 12, -1};
    return {glm::mix(Start, Bull - 50, part), 40 * part * (1 - part)};
}

void TaskArrow::Draw(Painter& painter) {
    static const Mesh target = PaintTarget(), flying = PaintArrow(true), stuck = PaintArrow(false), bow = PaintBow(),
                      trail = PaintTrail();
    const float part = Part();
    const bool hasHit = part >= 1, isWaiting = part <= 0;
    if (hasHit && !m_isTaken) Ink::DrawLight(painter, {Bull, 0}, {128, 54}, Color::Bytes(255, 190, 60));
    painter.Push({Bull, 0}, 0, glm::vec2(0.43f));
    painter.Draw(target);
    painter.Pop();

    // While the arrow waits, the string is pulled back to x = -116 - 17 - 56 = -189, close to the
    // arrow's tail at -94 - 128 * 0.8 = -196.
    const float drawn = isWaiting ? 56.0f : 0.0f;
    painter.Push({BowAt, 0});
    for (const float side : {-45.0f, 45.0f}) {
        painter.Line({-17, side}, {-17 - drawn, 0}, 1.5f, 1.5f, Color::Bytes(90, 78, 66));
    }
    painter.Draw(bow);
    painter.Pop();

    const glm::vec2 tip = Tip();
    // The trail reaches from the arrow's tail back to the bow. Its length exceeds 16 once the tip
    // has passed x = 0, about halfway down the lane.
    const float length = tip.x - 100 - BowAt;
    if (!hasHit && length > 16) {
        painter.Push(tip - glm::vec2(104, 0), 0, {length / 100, 1});
        painter.Draw(trail);
        painter.Pop();
    }
    painter.Push(tip, hasHit ? -5 : isWaiting ? 0 : 10 * (0.5f - part), glm::vec2(0.8f));
    painter.Draw(hasHit ? stuck : flying);
    painter.Pop();
}

void ArrowCount::Draw(Painter& painter) {
    const glm::vec2 tip = arrow->Tip();
    constexpr float BesideBow = BowAt + 48;
    // The number stands in front of a waiting arrow. In flight it follows 44 behind the tip, but
    // stays at -68 or further right to keep clear of the bow.
    painter.Push({arrow->Part() <= 0 ? tip.x + 34 : std::max(tip.x - 44, BesideBow), tip.y});
    OutlinedText::Draw(painter);
    painter.Pop();
}
