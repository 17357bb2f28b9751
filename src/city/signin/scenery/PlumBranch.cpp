/*
 * Paints the sign-in month: winter hills, a plum branch, gift purses and a blossom for each day.
 * BlossomPosition is the common layout: the branch is led through its points, twigs keep clear of
 * them, and the window places its views and purses by it. Meshes are built on first use and then
 * kept, so their shapes must not depend on anything that changes later. DayBlossom picks its mesh
 * by state and animates the change from today's blossom to a painted one.
 */
#include "city/signin/scenery/PlumBranch.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <map>

#include "platform/scene/Time.h"
#include "platform/ui/Handwriting.h"
#include "platform/ui/Plum.h"

using Ink::Polyline;

namespace {

constexpr int DaysPerRow = 8;
constexpr Color BarkColor = Color::Bytes(66, 52, 46);

// Tests a box that reaches 46 units to either side and 76 up and down from each blossom.
bool IsCoveredByText(glm::vec2 position) {  // true if a day's number or reward covers this place
    for (int day = 1; day <= PlumBranch::DayCount; ++day) {
        const glm::vec2 offset = glm::abs(position - PlumBranch::BlossomPosition(day));
        if (offset.x < 46 && offset.y < 76) return true;
    }
    return false;
}

Polyline BranchPath() {  // the branch's path, which winds up from row to row
    Polyline path{{-700, -330}, {-640, -296}};
    for (int day = 1; day <= PlumBranch::DayCount; ++day) {
        path.push_back(PlumBranch::BlossomPosition(day) + glm::vec2(0, -4));
        // At the end of a row two extra points swing the branch outwards and up to the next row.
        // After day 8 the quotient is 1, which is odd, so it turns right; after day 16 it is 2 and
        // it turns left.
        if (day % DaysPerRow != 0) continue;
        const float side = day / DaysPerRow % 2 ? 1.0f : -1.0f;
        const glm::vec2 lastPoint = path.back();
        path.push_back(lastPoint + glm::vec2(side * 62, 40));
        path.push_back(lastPoint + glm::vec2(side * 66, 104));
    }
    path.push_back(path.back() + glm::vec2(-56, 18));
    return Ink::Curve(path);
}

// The branch has a varying width, so it is built from short segments.
Mesh PaintBranch() {
    const Polyline path = BranchPath();
    std::vector<Ink::BrushPoint> brushPoints;
    // Each seventh point of the curve is enough for the brush. The root makes the branch thin out
    // quickly at first: a quarter of the way along, sqrt(0.25) = 0.5 gives a width of 15.5 between
    // 26 and 5, before the wave varies it.
    for (size_t i = 0; i < path.size(); i += 7) {
        const float pathFraction = static_cast<float>(i) / static_cast<float>(path.size());
        brushPoints.push_back({path[i].x, path[i].y,
                               glm::mix(26.0f, 5.0f, std::sqrt(pathFraction)) *
                                   (1 + 0.16f * Ink::Wave(9, static_cast<float>(i) * 0.06f))});
    }
    Mesh mesh;
    // Works on a copy of the points, so a highlight can be moved up and narrowed without changing
    // the branch. The caller has to pass a start inside brushPoints, since front and back need at
    // least one point; a single point paints nothing.
    const auto paintSegment = [&](size_t from, size_t count, int seed, Color color, bool isHighlight) {
        std::vector<Ink::BrushPoint> segment(
            brushPoints.begin() + static_cast<std::ptrdiff_t>(from),
            brushPoints.begin() + static_cast<std::ptrdiff_t>(std::min(brushPoints.size(), from + count)));
        for (Ink::BrushPoint& point : segment) {
            if (!isHighlight) break;
            point.y += point.width * 0.2f;
            point.width *= 0.26f;
        }
        if (isHighlight) segment.front().width = segment.back().width = 0.5f;
        if (segment.size() > 1)
            mesh.Add(Ink::Recolored(Ink::PaintHandwriting({{segment, 0}}, {0, 0}, 100, seed), color));
    };
    // The end that only long screens show.
    const float width = brushPoints.front().width;
    // Runs through the branch's first point and a little beyond it at the same width, so the joint
    // does not show.
    const std::vector<Ink::BrushPoint> leftEnd{{-880, -330, width + 5},
                                               {-800, -341, width + 3},
                                               {-744, -341, width + 1},
                                               {brushPoints.front().x, brushPoints.front().y, width},
                                               {-686, -322, width}};
    mesh.Add(Ink::Recolored(Ink::PaintHandwriting({{leftEnd, 0}}, {0, 0}, 100, 10), BarkColor));
    // Steps of 12 with 13 points let neighbouring segments share a point, 0 to 12 and then 12 to
    // 24, so the bark has no gaps. The highlights below take 5 points in steps of 5, share none
    // and stay separate strokes.
    for (size_t from = 0; from + 1 < brushPoints.size(); from += 12)
        paintSegment(from, 13, 11 + static_cast<int>(from), BarkColor, false);
    for (size_t from = 4; from + 1 < brushPoints.size(); from += 5) {
        paintSegment(from, 5, 300 + static_cast<int>(from), Color::Bytes(150, 128, 112, 170), true);
    }
    for (int i = 0; i < 160; ++i) {  // bare twigs with buds
        // Leaves out the first 40 points and about the last 10. The size is unsigned, so the path
        // must have more than 50 points.
        const size_t pathIndex =
            40 + static_cast<size_t>(Ink::SeededRandom(21, i) * static_cast<float>(path.size() - 50));
        const float verticalSign = Ink::SeededRandom(22, i) < 0.5f ? 1.0f : -1.0f,
                    length = 26 + 26 * Ink::SeededRandom(23, i);
        const glm::vec2 from = path[pathIndex],
                        to = from + glm::vec2(length * (Ink::SeededRandom(24, i) - 0.5f) * 1.6f, verticalSign * length);
        // Just the tip with its bud is tested; the twig itself may start behind a blossom.
        if (IsCoveredByText(to)) continue;
        mesh.Add(Ink::Line(Ink::Curve(std::array{from, (from + to) / 2.0f + glm::vec2(6, 0), to}), 5,
                           Color::Bytes(84, 68, 58), 1, 0.3f));
        mesh.Add(Plum::PaintBud(to, 5));
    }
    return mesh;
}

Mesh PaintPurse() {  // centred at the origin, 100 units high
    using P = glm::vec2;
    constexpr Color CordColor = Color::Bytes(238, 190, 96);
    const Polyline bodyOutline = Ink::Curve(std::array{P(-13, 20), P(-34, 4), P(-44, -20), P(-36, -42), P(-14, -50),
                                                       P(14, -50), P(36, -42), P(44, -20), P(34, 4), P(13, 20)});
    const Polyline neckOutline = Ink::Curve(std::array{P(-12, 20), P(-30, 44), P(-16, 40), P(-8, 50), P(2, 41),
                                                       P(12, 50), P(18, 40), P(30, 43), P(12, 20)});
    Mesh mesh = Ink::RadialGradient(bodyOutline, {-12, -14}, Color::Bytes(222, 78, 62), Color::Bytes(126, 24, 28));
    mesh.Add(Ink::Gradient(neckOutline, Color::Bytes(236, 108, 84), Color::Bytes(150, 34, 34)));
    // The folds start close together under the cord and spread downwards: for x = -20 they pass
    // through -10, -22 and -30.
    for (const float x : {-20.0f, -8.0f, 6.0f, 19.0f}) {
        mesh.Add(Ink::Line(Ink::Curve(std::array{P(x * 0.5f, 18), P(x * 1.1f, -2), P(x * 1.5f, -26)}), 3,
                           Color::Bytes(96, 16, 22, 120), 1, 0.2f));
    }
    // Comes after body and neck, because it covers the line where they meet at y 20.
    mesh.Add(Ink::Line({{-16, 20}, {16, 20}}, 7, CordColor));
    for (const float side : {-1.0f, 1.0f}) {
        mesh.Add(Ink::Line(Ink::Curve(std::array{P(side * 10, 18), P(side * 26, 6), P(side * 32, -12)}), 3, CordColor));
        for (const float threadOffset : {-3.0f, 0.0f, 3.0f}) {
            mesh.Add(Ink::Line({{side * 32, -12}, {side * 32 + threadOffset, -30}}, 2.6f, Color::Bytes(226, 170, 76)));
        }
    }
    return mesh;
}

Mesh PaintWritingBrush() {  // the brush has red ink on it; its tip is at the origin
    using P = glm::vec2;
    Mesh mesh = Ink::Line({{0, 62}, {0, 250}}, 17, Color::Bytes(150, 98, 54));
    mesh.Add(Ink::Line({{-3.5f, 64}, {-3.5f, 248}}, 5, Color::Bytes(226, 178, 118)));
    for (const float y : {112.0f, 176.0f}) mesh.Add(Ink::Line({{-8.5f, y}, {8.5f, y}}, 3, Color::Bytes(104, 62, 34)));
    // Drawn over the lower end of the handle; the hair, added later, reaches up into it, so no gap
    // shows between the parts.
    mesh.Add(Ink::Line({{0, 50}, {0, 66}}, 21, Color::Bytes(50, 40, 36)));
    const Polyline hairOutline =
        Ink::Curve(std::array{P(-10, 52), P(-14, 34), P(-8, 14), P(0, 0), P(8, 14), P(14, 34), P(10, 52)});
    mesh.Add(Ink::Gradient(hairOutline, Color::Bytes(110, 84, 70), Color::Bytes(206, 36, 36)));
    mesh.Add(Ink::RadialGradient(Ink::EllipsePoints({0, 256}, {9, 8}, 20), {-2, 258}, Color::Bytes(240, 200, 120),
                                 Color::Bytes(150, 98, 54)));
    return mesh;
}

}  // namespace

glm::vec2 PlumBranch::BlossomPosition(int day) {
    // Days count from 1. Every second row runs backwards, so the branch can wind without a jump:
    // day 8 is in row 0 at column 7, x = -566 + 114 * 7 = 232, and day 9 starts row 1 at the same
    // x, 149 higher. Day 16 is back at -566. The waves then shift each blossom a little, by the
    // same amount on each call.
    const int row = (day - 1) / DaysPerRow, column = (day - 1) % DaysPerRow;
    const auto dayNumber = static_cast<float>(day);
    return {-566 + 114 * static_cast<float>(row % 2 ? DaysPerRow - 1 - column : column) +
                7 * Ink::Wave(3, dayNumber * 0.9f),
            -274 + 149 * static_cast<float>(row) + 9 * Ink::Wave(5, dayNumber * 0.83f)};
}

void PlumBranch::Draw(Painter& painter) {
    // The far hills come before the near ones, and both fade to transparent towards the bottom, so
    // the paper colour shows between them.
    static const Mesh winterHills = [] {
        const auto farHillY = [](float x) {
            return 120 + 60 * std::sin(x * 0.005f + 0.6f) + 26 * std::sin(x * 0.012f);
        };
        const auto nearHillY = [](float x) {
            return -40 + 50 * std::sin(x * 0.006f + 3.4f) + 20 * std::sin(x * 0.014f + 1);
        };
        Mesh mesh = Ink::FullScreenGradient({{360, Color::Bytes(250, 246, 236)}, {-360, Color::Bytes(236, 224, 200)}});
        mesh.Add(Ink::PaintHillRange(farHillY, 260, Color::Bytes(206, 214, 212), Color::Bytes(240, 232, 214, 0)));
        mesh.Add(Ink::PaintHillRange(nearHillY, 240, Color::Bytes(194, 204, 200, 200), Color::Bytes(238, 228, 208, 0)));
        return mesh;
    }();
    static const Mesh branchMesh = PaintBranch();
    painter.Draw(winterHills);
    painter.Draw(branchMesh);
}

void PlumBranch::DrawPurse(Painter& painter, glm::vec2 position, float height, std::string_view signText) {
    static const Mesh purseMesh = PaintPurse();
    // The purse is 100 units high, so a height of 126 scales it by 1.26. The sign below is drawn
    // inside the same scale and grows with it.
    painter.Push(position, 0, glm::vec2(height / 100));
    painter.Draw(purseMesh);
    if (!signText.empty()) {
        painter.Ellipse({0, -20}, glm::vec2(20), Color::Bytes(255, 246, 226), Color::Bytes(246, 226, 186));
        painter.Ring({0, -20}, glm::vec2(20), 2, Color::Bytes(230, 180, 88));
        painter.Text({0, -20}, signText, 26, Ink::Red);
    }
    painter.Pop();
}

void DayBlossom::SetDay(int day, State state) {
    // Must run before the members are overwritten. The animation starts just for a day that was
    // open and is now painted: setting Painted again does not restart it, and neither does giving
    // the widget another day.
    if (day == m_day && m_state == State::Today && state == State::Painted) m_paintedAt = Time::RealNow();
    m_day = day;
    m_state = state;
}

void DayBlossom::Draw(Painter& painter) {
    struct BlossomMeshes {
        Mesh upcomingBlossom, todayBlossom, paintedBlossom;
    };
    // Shared by all blossoms. The day seeds the rotation, so it stays the same from frame to
    // frame, and rounding down to steps of 6 degrees limits the number of mesh sets: a random
    // value of 0.73 gives 43, then 42.
    static std::map<int, BlossomMeshes> meshesByRotation;
    const int rotation = static_cast<int>(60 * Ink::SeededRandom(31, m_day)) / 6 * 6;
    BlossomMeshes& meshes = meshesByRotation[rotation];
    // A new map entry has empty meshes. paintedBlossom is filled last, so once it is there the
    // other two are as well.
    if (meshes.paintedBlossom.IsEmpty()) {
        constexpr Plum::Colors UpcomingColors{Color::Bytes(253, 242, 234), Color::Bytes(255, 253, 248)},
            TodayColors{Color::Bytes(255, 240, 220), Color::Bytes(255, 253, 248)};
        const auto degrees = static_cast<float>(rotation);
        meshes.upcomingBlossom =
            Plum::PaintOutlinedBlossom({0, 0}, 44, 1.6f, Color::Bytes(150, 116, 108), UpcomingColors, degrees);
        meshes.todayBlossom = Plum::PaintOutlinedBlossom({0, 0}, 48, 2.4f, Ink::Red, TodayColors);
        meshes.paintedBlossom = Plum::PaintBlossom({0, 0}, 42, Plum::Painted, degrees);
    }
    if (m_state == State::Upcoming) return painter.Draw(meshes.upcomingBlossom);
    if (m_state == State::Today) {
        // The pulse runs between 0.8 and 1.0. It sizes the light and also moves the brush up and
        // down by a fraction of a unit.
        const float pulse = 0.9f + 0.1f * std::sin(Time::RealIdleAnimationTime() * 3);
        for (const float lightSize : {150.0f, 110.0f}) {
            Ink::DrawLight(painter, {0, 0}, glm::vec2(lightSize * pulse), Color::Bytes(255, 200, 80, 230));
        }
        painter.Draw(meshes.todayBlossom);
        static const Mesh brushMesh = PaintWritingBrush();
        painter.Push({48, 24 + 4 * pulse}, -3, glm::vec2(0.6f));
        painter.Draw(brushMesh);
        painter.Pop();
        return;
    }
    constexpr float PaintSeconds = 0.6f;
    // Counts from 0 to 1 in 0.6 seconds and keeps growing afterwards, so 1 or more means the
    // animation is over.
    const auto progress = static_cast<float>(Time::RealNow() - m_paintedAt) / PaintSeconds;
    // Today's blossom stays underneath while the painted one is still partly transparent.
    if (progress < 1) painter.Draw(meshes.todayBlossom, {}, 1);
    const float paintedFraction = std::clamp(progress, 0.0f, 1.0f);
    // The painted blossom grows fast at first and then slows down. After 0.3 seconds the fraction
    // is 0.5 and the scale 0.4 + 0.6 * 0.5 * 1.5 = 0.85, at half opacity; at the end both are 1.
    painter.Push({0, 0}, 0, glm::vec2(progress < 1 ? 0.4f + 0.6f * paintedFraction * (2 - paintedFraction) : 1));
    painter.Draw(meshes.paintedBlossom, {}, progress < 1 ? paintedFraction : 1);
    painter.Pop();
}
