/*
 * Animates and draws the dice of a dice game, and paints the hall, table, bowl and cup around
 * them. A die's state is its number, its place in the bowl and the progress of its waiting, flight
 * and sliding. Show, ShowWithAni and SlideTo set that state, OnAnimate advances it, and Draw turns
 * it into a position, a size and a rotation for DrawDie. DrawDie projects a cube by hand and
 * paints the sides that face the viewer. The functions in DiceTable don't depend on a die's state
 * and keep their larger shapes in static meshes.
 */
#include "social/gang/Dice.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/trigonometric.hpp>

#include "platform/base/Numbers.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"

// --- Drawing one die in perspective

namespace {

using Turn = glm::mat3;

constexpr float DieSize = 94;
constexpr glm::vec2 Mouth{-176, 220};  // opening of the cup, relative to the bowl

// Where a die comes to rest relative to the bowl, and its turn about the vertical axis in radians.
struct Lying {
    glm::vec2 place;
    float yaw;
};
// Positions in the bowl, sorted from back to front.
constexpr std::array<Lying, 6> Resting{Lying{{-160, 50}, 0.3f}, {{-2, 78}, -0.32f},  {{156, 46}, 0.42f},
                                       {{-164, -66}, 0.85f},    {{-4, -46}, -0.16f}, {{152, -72}, 0.7f}};

// glm::rotate multiplies on the right, so a point is turned by yaw first, then by pitch and
// finally by roll. With pitch and roll at 0 the die only spins about the y axis, and the side
// facing +y stays on top.
Turn Turned(float yaw, float pitch = 0, float roll = 0) {
    glm::mat4 turn = glm::rotate(glm::mat4(1), roll, glm::vec3(0, 0, 1));
    turn = glm::rotate(turn, pitch, glm::vec3(1, 0, 0));
    return Turn(glm::rotate(turn, yaw, glm::vec3(0, 1, 0)));
}

// Projection: x to the right, y away from the viewer, z up.
constexpr float Tilt = glm::radians(52.0f);
// A die's top side faces +y. A step of 1 along y moves a point up by cos 52° = 0.62 on the screen,
// and a step along z moves it down by sin 52° = 0.79.
glm::vec2 Seen(const glm::vec3& point) {
    return {point.x, point.y * std::cos(Tilt) - point.z * std::sin(Tilt)};
}
// The part of a vector that points at the viewer. For a side's outward normal, a positive value
// means that the side is visible: 0.79 for a level top side, 0.62 for one facing +z.
float Nearness(const glm::vec3& point) {
    return point.y * std::sin(Tilt) + point.z * std::cos(Tilt);
}

// Paints on a plane in space, given by its projected right and up vectors. Two transforms are enough for any such view.
template <class Paint>
void OnPlane(Painter& painter, glm::vec2 place, glm::vec2 right, glm::vec2 up, Paint paint) {
    // Splits the 2x2 matrix with the columns right and up into a rotation, a scaling and another
    // rotation. half is the part that only turns and scales, other the part that mirrors; the sum
    // and difference of their lengths are the two scales. For right (1, 0) and up (0, 0.62) the
    // lengths are 0.81 and 0.19, which gives the scales 1 and 0.62 and no rotation.
    const glm::vec2 half((right.x + up.y) / 2, (right.y - up.x) / 2), other((right.x - up.y) / 2, (right.y + up.x) / 2);
    const float one = glm::length(half), two = glm::length(other);
    const float first = std::atan2(half.y, half.x), second = std::atan2(other.y, other.x);
    painter.Push(place, glm::degrees((first + second) / 2), {one + two, one - two});
    painter.Push({0, 0}, glm::degrees((first - second) / 2));
    paint();
    painter.Pop();
    painter.Pop();
}

// Works in units of the side's length with the origin at its centre, so the edges are at -0.5 and
// 0.5. OnPlane supplies the size and the perspective.
void PaintFace(Painter& painter, int number) {
    const auto pip = [&](float x, float y, float radius, bool isRed) {
        const Color color = isRed ? Color::Bytes(196, 40, 34) : Color::Bytes(44, 38, 36);
        // A light disc, slightly larger and shifted down to the right, leaves a bright rim that
        // makes the pip look hollow.
        painter.Ellipse({x + 0.02f, y - 0.02f}, glm::vec2(radius * 1.06f), Color::Bytes(255, 255, 250, 200),
                        Color::Bytes(255, 255, 250, 200));
        painter.Ellipse({x, y}, glm::vec2(radius), Ink::Darker(color, 0.3f), color);
    };
    constexpr float Out = 0.25f;
    if (number == Dice::Sides) {
        painter.Ellipse({0, 0}, {0.44f, 0.44f}, Color::Bytes(214, 52, 42), Color::Bytes(172, 32, 28));
        painter.Ring({0, 0}, {0.4f, 0.4f}, 0.025f, Color::Bytes(255, 214, 130));
        painter.Text({0, 0}, "张", 0.6f, Color::Bytes(255, 236, 196));
        return;
    }
    if (number == 1) return pip(0, 0, 0.2f, true);
    const bool isRed = number == 4;
    // Builds the patterns from shared parts: an odd number has a pip in the centre, each number
    // from 2 has two on one diagonal, and those above 3 have two more on the other. So 5 is 1 + 2
    // + 2.
    if (number % 2) pip(0, 0, 0.1f, isRed);
    pip(-Out, Out, 0.1f, isRed), pip(Out, -Out, 0.1f, isRed);
    if (number > 3) pip(Out, Out, 0.1f, isRed), pip(-Out, -Out, 0.1f, isRed);
}

// The convex hull of a rotated cube, with rounded corners.
Ink::Polyline Outline(const Turn& turn, float size) {
    std::vector<glm::vec2> corners;
    // The three lowest bits of i choose the signs of x, y and z, which gives the eight corners of
    // a cube with side 1.
    for (int i = 0; i < 8; ++i)
        corners.push_back(Seen(turn * (glm::vec3(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1) * 0.5f)) * size);
    // The hull algorithm needs the corners from left to right, with ties ordered by height.
    std::ranges::sort(corners, {}, [](glm::vec2 corner) { return std::pair(corner.x, corner.y); });
    Ink::Polyline hull;
    const auto walk = [&](auto begin, auto end) {  // adds one half of the hull to the outline
        const size_t first = hull.size();
        for (auto it = begin; it != end; ++it) {
            // Drops the previous point unless the path turns left there, which also removes points
            // on a straight edge and duplicates. Counting from first keeps the second half from
            // removing points of the first one. An unturned cube ends up with 4 of its 8 corners.
            while (hull.size() >= first + 2) {
                const glm::vec2 along = hull.back() - hull[hull.size() - 2], next = *it - hull[hull.size() - 2];
                if (along.x * next.y - along.y * next.x > 0) break;
                hull.pop_back();
            }
            hull.push_back(*it);
        }
        // The last point of each half is the first one of the other half, so it is left out here.
        hull.pop_back();
    };
    walk(corners.begin(), corners.end());
    walk(corners.rbegin(), corners.rend());
    Ink::Polyline round;
    for (size_t i = 0; i < hull.size(); ++i) {
        const glm::vec2 here = hull[i];
        const auto cut = [&](glm::vec2 other) {
            // The rounding starts 0.17 of the die's size from the corner, the same radius as the
            // boxes of the sides, but at most half an edge away, so that neighbouring roundings
            // don't overlap. The minimum length avoids a division by zero.
            const float length = std::max(glm::length(other - here), 1e-3f);
            return here + (other - here) * std::min(size * 0.17f / length, 0.5f);
        };
        const glm::vec2 from = cut(hull[(i + hull.size() - 1) % hull.size()]), to = cut(hull[(i + 1) % hull.size()]);
        for (int k = 0; k <= 6; ++k) {
            const float t = static_cast<float>(k) / 6;
            // A quadratic Bézier curve from one cut to the other, with the corner as its control
            // point.
            round.push_back(glm::mix(glm::mix(from, here, t), glm::mix(here, to, t), t));
        }
    }
    return round;
}

// Draws a die whose top side had this number before the rotation. Opposite sides add up to seven.
void DrawDie(Painter& painter, glm::vec2 place, float size, const Turn& turn, int number) {
    // Picks numbers for two neighbouring sides so that no pair adding up to seven is used twice.
    // With 4 on top, 3 is below, 1 and 6 are at front and back, and 2 and 5 at the sides.
    const int next = number == 1 || number == 6 ? 2 : 1, third = number == 3 || number == 4 ? (next == 1 ? 2 : 5) : 3;
    struct Side {
        glm::vec3 out, right, up;
        int number;
    };
    // For each side, right × up equals out. A side that breaks this rule would show its picture
    // mirrored.
    const Side sides[] = {{{0, 1, 0}, {1, 0, 0}, {0, 0, -1}, number}, {{0, -1, 0}, {1, 0, 0}, {0, 0, 1}, 7 - number},
                          {{0, 0, 1}, {1, 0, 0}, {0, 1, 0}, next},    {{0, 0, -1}, {-1, 0, 0}, {0, 1, 0}, 7 - next},
                          {{1, 0, 0}, {0, 0, -1}, {0, 1, 0}, third},  {{-1, 0, 0}, {0, 0, 1}, {0, 1, 0}, 7 - third}};
    const glm::vec3 lamp = glm::normalize(glm::vec3(-0.35f, 0.85f, 0.4f));
    painter.Push(place);
    // Painted first, to fill the gaps that the rounded sides leave at the edges and corners.
    painter.Draw(Ink::Shape(Outline(turn, size), Color::Bytes(214, 184, 138), 1.2f));
    for (const Side& side : sides) {
        const glm::vec3 out = turn * side.out;
        // Skips sides that face away or are seen almost edge-on. The visible sides of a cube don't
        // overlap, so they need no sorting.
        if (Nearness(out) <= 0.03f) continue;
        // The normal is already rotated while the lamp is fixed, so the sides change their
        // brightness as the die tumbles.
        const float light = std::clamp(0.25f + 0.75f * glm::dot(out, lamp), 0.0f, 1.0f);
        const Color color = Color::Mix(Color::Bytes(186, 144, 98), Color::Bytes(255, 248, 228), light);
        OnPlane(painter, Seen(out * 0.5f) * size, Seen(turn * side.right) * size, Seen(turn * side.up) * size, [&] {
            painter.Box({0, 0}, {0.99f, 0.99f}, 0.17f, Ink::Lighter(color, 0.1f), color);
            PaintFace(painter, side.number);
        });
    }
    painter.Pop();
}

}  // namespace

// A number outside 1 to Sides is stored as 0, and Draw then paints nothing. Also ends a running
// animation and puts the die back at the place of its own index.
void Dice::Show(int num) {
    StopAnimation();
    m_place = -1;
    m_num = num >= 1 && num <= Sides ? num : 0;
}

void Dice::ShowWithAni(int num, int order) {
    // A die that already shows Sides keeps lying where it is and isn't thrown again.
    if (m_num == Sides) return;
    // Has to come before the two assignments below, since Show ends the animation and would reset
    // them.
    Show(num);
    // Dice with consecutive orders fly one after the other: order 0 starts at once, order 2 after
    // two flights.
    m_wait = static_cast<float>(order) * Flight;
    m_flown = 0;
}

void Dice::SlideTo(int place) {
    // Must be read before m_place changes. A slide that begins during another one then continues
    // from the current point without a jump.
    m_from = PlaceNow();
    m_place = place;
    m_slid = 0;
}

void Dice::StopAnimation() {
    m_wait = 0;
    // Progress runs from 0 to 1. With m_slid at 1, PlaceNow ignores m_from, so a die that has
    // never slid needs no valid start.
    m_flown = m_slid = 1;
}

// The flight begins once the waiting time is used up, while sliding advances independently of
// both. A slide takes 0.4 in the unit of Time::Delta.
void Dice::OnAnimate() {
    const float frame = Time::Delta();
    m_slid = std::min(1.0f, m_slid + frame / 0.4f);
    if (m_wait > 0) {
        m_wait -= frame;
    } else {
        m_flown = std::min(1.0f, m_flown + frame / Flight);
    }
}

glm::vec2 Dice::PlaceNow() const {
    // A negative m_place means that the die lies at its own index, which must then be a valid
    // position in Resting.
    const glm::vec2 to = Resting[static_cast<size_t>(m_place < 0 ? index : m_place)].place;
    return glm::mix(m_from, to, glm::smoothstep(0.0f, 1.0f, m_slid));
}

void Dice::Draw(Painter& painter) {
    if (m_num == 0 || m_wait > 0) return;
    const Lying& rest = Resting[static_cast<size_t>(m_place < 0 ? index : m_place)];
    const glm::vec2 place = PlaceNow();
    // high is 0 at both ends of the flight and 1 in the middle.
    const float left = 1 - m_flown, high = 4 * m_flown * left;
    if (m_num == Sides) {
        // The glow fades in during the last quarter of the flight: 0 at 0.75, half at 0.875, full
        // on landing.
        const float shown = std::clamp(m_flown * 4 - 3, 0.0f, 1.0f);
        Ink::DrawLight(painter, place - glm::vec2(0, 22), {112, 72}, Color::Bytes(255, 168, 20).WithAlpha(shown));
    }
    // The shadow waits at the landing place instead of following the die. It shrinks from 1.4
    // times its size to 1 and darkens as the die comes closer.
    painter.Ellipse(place + glm::vec2(8, -34), glm::vec2(68, 32) * (1 + 0.4f * left),
                    Color::Bytes(60, 60, 80).WithAlpha(0.55f * m_flown), Color::Bytes(60, 60, 80, 0));
    if (left <= 0) return DrawDie(painter, place, DieSize, Turned(rest.yaw), m_num);
    // A parabola from the cup to the die's position; the rotation slows down, and a trail follows the die.
    const auto way = [&](float part) {
        // The arc rises 90 above the straight line at the middle of the way.
        return glm::mix(Mouth, place, part) + glm::vec2(0, 4 * part * (1 - part) * 90);
    };
    const glm::vec2 now = way(m_flown);
    // Six pieces, the farthest and faintest first. Each covers 0.06 of the way but starts 0.05
    // after the one before, so they overlap without gaps.
    for (int i = 6; i > 0; --i) {
        const float part = std::max(0.0f, m_flown - 0.05f * static_cast<float>(i));
        painter.Line(way(part), way(std::max(0.0f, part + 0.06f)), 70 - 8 * static_cast<float>(i),
                     78 - 8 * static_cast<float>(i), Color::Bytes(255, 214, 122, 60 - 8 * i));
    }
    Ink::DrawLight(painter, now, glm::vec2(130), Color::Bytes(255, 200, 90, 180));
    // The size grows from 0.5 to 1.2 in the middle and settles at 1. The extra turns shrink to 0
    // with left, so the die lands in exactly the pose of the resting one, with its number on top.
    DrawDie(painter, now, DieSize * (0.5f + 0.5f * m_flown + 0.45f * high),
            Turned(rest.yaw + 7 * left, 5 * left, -6 * left), m_num);
}

// --- Background of the dice game: the gang's hall at night, with the table and the bowl

namespace DiceTable {

static constexpr Color Blue = Color::Bytes(52, 84, 140);  // blue of the porcelain

void PaintHall(Painter& painter) {
    Ink::DrawWall(painter, {0, 0}, {Screen::Full, 720}, Color::Bytes(36, 27, 26), Color::Bytes(58, 38, 32));
    static const Mesh lattice = [] {  // windows with moonlight behind them
        Mesh mesh;
        const Color wood = Color::Bytes(48, 32, 28);
        const auto bar = [&](float left, float right, float top, float bottom, Color high, Color low) {
            mesh.Add(Ink::Gradient({{left, top}, {right, top}, {right, bottom}, {left, bottom}}, high, low));
        };
        for (const float at : {-430.0f, 430.0f}) {
            bar(at - 130, at + 130, 330, 130, Color::Bytes(70, 76, 96), Color::Bytes(98, 92, 100));
            // Nine bars 32.5 apart span the window's width of 260; the seven cross bars below are
            // 33.3 apart for its height of 200.
            for (int i = 0; i <= 8; ++i)
                bar(at - 132.5f + 32.5f * static_cast<float>(i), at - 127.5f + 32.5f * static_cast<float>(i), 330, 130,
                    wood, wood);
            for (int i = 0; i <= 6; ++i)
                bar(at - 132, at + 132, 132.5f + 33.3f * static_cast<float>(i), 127.5f + 33.3f * static_cast<float>(i),
                    wood, wood);
        }
        return mesh;
    }();
    painter.Draw(lattice);
    for (const float side : {-236.0f, 236.0f}) Decor::DrawLantern(painter, {side, 236}, 34, true, 250);
    Ink::DrawLight(painter, {0, 250}, {250, 180}, Color::Bytes(255, 170, 90, 170));
}

void PaintTable(Painter& painter) {
    // The darker ellipse reaches 24 further down than the table top and shows as its front edge.
    painter.Ellipse({0, -268}, {880, 452}, Color::Bytes(40, 18, 16), Color::Bytes(40, 18, 16));
    painter.Ellipse({0, -250}, {880, 446}, Color::Bytes(132, 44, 34), Color::Bytes(78, 26, 22));
    painter.Ring({0, -250}, {858, 432}, 2.5f, Ink::Gold.Faded(0.6f));
    Ink::DrawLight(painter, {0, -40}, {620, 300}, Color::Bytes(255, 190, 110, 150));
}

// The porcelain bowl that the dice fall into.
void PaintBowl(Painter& painter) {
    painter.Ellipse({10, -74}, {370, 200}, Ink::Black.WithAlpha(0.6f), Ink::Black.WithAlpha(0));
    static const Mesh outside = [] {
        Ink::Polyline line;
        std::vector<Color> colors;
        for (int i = 0; i <= 40; ++i) {
            // Runs along the lower half from the left end to the right. low is 0 at the ends and 1
            // at the bottom, where the outline reaches -248. The rim painted over it ends at -206,
            // so 42 of the outside stays visible.
            const float angle = Pi * (1 + static_cast<float>(i) / 40), low = std::abs(std::sin(angle));
            line.emplace_back(std::cos(angle) * 344, -204 * low * (0.45f + 0.55f * low) - 44 * low);
            colors.push_back(Color::Mix(Color::Bytes(250, 250, 244), Color::Bytes(150, 152, 160),
                                        std::clamp(0.35f + line.back().x / 760 - line.back().y / 900, 0.0f, 1.0f)));
        }
        return Ink::Shape(line, colors, 1.5f);
    }();
    static const Mesh wreath = [] {
        Mesh mesh;
        for (int i = 0; i < 36; ++i) {
            // One stroke every 10 degrees. The alternating sign bends them outwards and inwards in
            // turn, which joins them into a wave.
            const float angle = static_cast<float>(i) * Pi / 18, swing = i % 2 ? 1.0f : -1.0f;
            const glm::vec2 out(std::cos(angle), std::sin(angle)), at(out.x * 306, out.y * 175 - 8),
                along(-out.y * 20, out.x * 12);
            mesh.Add(Ink::Line(Ink::Curve(std::array{at - along, at + out * glm::vec2(9, 6) * swing, at + along}), 6,
                               Blue.Faded(0.75f), 0.3f, 1));
        }
        return mesh;
    }();
    painter.Draw(outside);
    painter.Ellipse({0, 0}, {348, 206}, Color::Bytes(252, 252, 248), Color::Bytes(246, 246, 240));
    painter.Ring({0, 0}, {343, 202}, 4, Blue);
    painter.Ellipse({0, -2}, {330, 193}, Color::Bytes(236, 238, 236), Color::Bytes(190, 194, 202));
    painter.Ellipse({0, -16}, {286, 158}, Color::Bytes(252, 252, 246), Color::Bytes(222, 224, 226));
    painter.Draw(wreath);
    painter.Ring({0, -16}, {286, 158}, 1.5f, Blue.Faded(0.5f));
}

void PaintCup(Painter& painter) {
    constexpr Color Wood = Color::Bytes(176, 122, 66);
    painter.Fan(std::array{glm::vec2(-40, 52), glm::vec2(40, 52), glm::vec2(34, -50), glm::vec2(-34, -50)},
                std::array{Ink::Lighter(Wood, 0.3f), Ink::Darker(Wood, 0.4f), Ink::Darker(Wood, 0.5f),
                           Ink::Lighter(Wood, 0.15f)});
    painter.Ellipse({0, -50}, {34, 11}, Ink::Darker(Wood, 0.35f), Ink::Darker(Wood, 0.45f));
    for (const float y : {30.0f, -30.0f})
        painter.Box({0, y}, {77 + y * 0.08f, 7}, 0, Color::Bytes(150, 40, 34), Color::Bytes(104, 30, 26));
    painter.Ellipse({0, 52}, {40, 14}, Ink::Lighter(Wood, 0.3f), Ink::Lighter(Wood, 0.05f));
    painter.Ellipse({0, 52}, {34, 10.5f}, Color::Bytes(50, 30, 22), Color::Bytes(78, 48, 32));
}

void PaintDarkCorners(Painter& painter) {
    static const Mesh dark = [] {
        constexpr int Steps = 48;
        Mesh mesh;
        for (int i = 0; i < Steps; ++i) {
            const float angle = static_cast<float>(i) * 2 * Pi / Steps;
            const glm::vec2 way(std::cos(angle), std::sin(angle));
            const int first = mesh.Add(glm::vec2(0, -40) + way * glm::vec2(430, 300), Color::Bytes(20, 10, 10, 0));
            // Adds a second dark ring at 1.5 times the size, so that the darkness goes on evenly
            // beyond the gradient.
            for (const float size : {1.0f, 1.5f})
                mesh.Add(glm::vec2(0, -40) + way * size * glm::vec2(900, 620), Color::Bytes(20, 10, 10, 235));
            // Each step adds three points, so the next step's begin 3 later, and the quads refer
            // to them before they exist. The modulo joins the last step to the first: 141 + 3
            // becomes 0. This relies on the mesh being empty at the start.
            const int next = (first + 3) % (3 * Steps);
            mesh.Quad(first, first + 1, next + 1, next);
            mesh.Quad(first + 1, first + 2, next + 2, next + 1);
        }
        return mesh;
    }();
    painter.Draw(dark);
}

}  // namespace DiceTable
