/*
 * Paints the background of the login scene and the black signs with a golden border.
 * GateYard::Draw works from back to front: sky, sun, ground, gate with its tower, haze, then the
 * heroes, the player's place and the geese. Fixed scenery is built once as static meshes at the
 * first drawing; later frames only compute what moves or fades. OnGround is the common perspective
 * of paving stones, grass and heroes, so a change to it moves them together.
 */
#include "login/accounts/GateYard.h"

#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include "app/scenes/Heroes.h"
#include "platform/field/Building.h"
#include "platform/scene/Time.h"

using namespace Countries;
using Ink::Polyline;

namespace {

constexpr auto Tone = [](int r, int g, int b, int a = 255) { return Color::Bytes(r, g, b, a); };

// Projects a point on the ground to the screen. far is the distance, 1 at the front edge.
glm::vec2 OnGround(float side, float far) {
    // far must not be 0. A point at 1 is at y = -22 - 266 = -288, one at 2 is at -155, and greater
    // distances approach the horizon at -22.
    return {side / far, GateYard::Horizon - 266 / far};
}

Mesh PaintWall() {
    Mesh mesh = Ink::Gradient({{-940, 40}, {940, 40}, {940, -6}, {-940, -6}}, Tone(176, 164, 146), Tone(196, 180, 156));
    // The left edges of the battlements run from about -937 to 938, which covers the wall from
    // -940 to 940.
    for (int i = -7; i < 60; ++i) {
        const float x = -738 + 28.4f * static_cast<float>(i);
        mesh.Add(
            Ink::Gradient({{x, 50}, {x + 16, 50}, {x + 16, 38}, {x, 38}}, Tone(168, 156, 138), Tone(176, 164, 146)));
    }
    return mesh;
}

Mesh PaintGate() {
    constexpr Color Stone = Tone(150, 140, 124), Joint = Tone(104, 96, 88);
    // The wall comes first in the mesh, so that the gate is drawn over it.
    Mesh mesh = PaintWall();
    mesh.Add(Ink::Gradient({{-150, 76}, {150, 76}, {162, -10}, {-162, -10}}, Stone, Tone(176, 160, 136)));
    for (int row = 1; row < 7; ++row) {
        // half grows by 1.7 for each row of 12.3, which follows the slanted sides of the gate:
        // they widen from 150 at the top to 162 at the foot.
        const float y = 76 - 12.3f * static_cast<float>(row), half = 151 + 1.7f * static_cast<float>(row);
        mesh.Add(Ink::Line({{-half, y}, {half, y}}, 1.1f, Joint.WithAlpha(0.35f)));
        for (int i = 0; i < 12; ++i) {
            // Odd rows are shifted by 12, about half a stone, so that the joints of neighbouring
            // rows alternate.
            const float x = -140 + 25.5f * static_cast<float>(i) + (row % 2 ? 12.0f : 0.0f);
            mesh.Add(Ink::Line({{x, y}, {x, y - 12}}, 1, Joint.WithAlpha(0.3f)));
        }
    }
    for (int i = 0; i < 11; ++i) {
        const float x = -150 + 28.6f * static_cast<float>(i);
        mesh.Add(Ink::Gradient({{x, 88}, {x + 15, 88}, {x + 15, 74}, {x, 74}}, Tone(138, 128, 114), Stone));
    }
    Polyline arch{{-38, -10}};
    // The half oval runs from 180 to 0 degrees, from left to right. It starts at (-38, 22),
    // straight above the first point, peaks at y = 56 and ends above the last point.
    for (const glm::vec2 point : Ink::Oval({0, 22}, {38, 34}, 12, 180, 0)) arch.push_back(point);
    arch.push_back({38, -10});
    Polyline frame;
    // The frame is the arch enlarged from the origin. As it lies beneath the arch, a rim of about
    // 6 stays visible: 38 * 1.16 is 44 at the sides, and 56 * 1.1 is 62 at the top.
    for (const glm::vec2 point : arch) frame.push_back(point * glm::vec2(1.16f, 1.1f));
    mesh.Add(Ink::Shape(frame, Joint));
    mesh.Add(Ink::Gradient(arch, Tone(255, 214, 140), Tone(255, 240, 200)));
    return mesh;
}

Mesh PaintGround() {
    const auto hills = [](float x) {
        const float behindWall = 40 * glm::smoothstep(400.0f, 600.0f, x);  // no hill that only fills the battlements
        return 18 + 30 * std::sin(x * 0.006f + 2.2f) + 16 * std::sin(x * 0.013f) + 4 * Ink::Wave(3, x * 0.02f) -
               behindWall;
    };
    Mesh mesh = Ink::Range(hills, 90, Tone(110, 132, 128), Tone(214, 190, 156));
    mesh.Add(Ink::Bands(
        {{GateYard::Horizon + 10, Tone(222, 194, 152)}, {-140, Tone(222, 194, 150)}, {-360, Tone(176, 146, 106)}}));
    Ink::AddMist(mesh, {0, -150}, {620, 190}, Tone(255, 232, 186, 170));
    constexpr int Rows = 15;
    constexpr float Farthest = 16, Nearest = 0.66f, Half = 180;
    // Goes from 16 at part 0 to 0.66 at part 1 by equal factors, not equal steps. Each row is
    // about 0.81 times as far as the one behind it, so on the screen the stones grow in height at
    // the same rate as in width.
    const auto far = [](float part) { return Farthest * std::pow(Nearest / Farthest, part); };
    constexpr float Beyond = 1 + 1.0f / Rows;  // a last row of stones that only tablets show
    for (int row = 0; row <= Rows; ++row) {    // paving stones
        const float part = static_cast<float>(row) / Rows, a = far(part), b = far(part + 1.0f / Rows);
        for (int i = 0; i < 4; ++i) {
            constexpr float Wide = Half / 2, Joint = 1.6f;
            const float left = -Half + Wide * static_cast<float>(i) + Joint, right = left + Wide - 2 * Joint;
            // The seed is made of row and column, so the pattern of shades is the same whenever
            // the mesh is built.
            const Color slab = Color::Mix(Tone(246, 222, 178), Tone(226, 198, 152), Ink::SeededRandom(row + 3, i));
            // The front edge is raised by 1, which leaves a joint between rows as Joint does
            // between columns.
            const Polyline stone{OnGround(left, a), OnGround(right, a), OnGround(right, b) + glm::vec2(0, 1),
                                 OnGround(left, b) + glm::vec2(0, 1)};
            // Distant stones fade into the pale light: its weight is 1 in row 0 and 0 in row 15.
            mesh.Add(Ink::Shape(stone, Color::Mix(slab, Tone(255, 236, 196), 1 - part)));
        }
    }
    // Relative widths of the border at its ends. It is 1 at the lower edge of a 16:9 screen.
    constexpr float Thin = 0.12f;
    // The width follows 1 / far, the scale on the screen. The border runs on to far(Beyond), about
    // 0.53, so its width there is about 1.22 and not 1; ending at 1 would make it too thin at the
    // normal edge.
    const float thick = Thin + (1 - Thin) * (1 / far(Beyond) - 1 / Farthest) / (1 / Nearest - 1 / Farthest);
    for (const float side : {-184.0f, 184.0f}) {
        mesh.Add(
            Ink::Line({OnGround(side, Farthest), OnGround(side, far(Beyond))}, 8, Tone(150, 122, 88), Thin, thick));
    }
    for (int i = 0; i < 70; ++i) {  // grass beside the road
        // Separate seeds keep distance, side and offset independent. The offset is at least 230,
        // outside the border at 184.
        const float away = 0.8f + 3.4f * Ink::SeededRandom(31, i),
                    side = Ink::SeededRandom(32, i) < 0.5f ? -1.0f : 1.0f;
        const glm::vec2 foot = OnGround(side * (230 + 620 * Ink::SeededRandom(33, i)), away);
        for (const float lean : {-1.0f, 0.0f, 1.0f}) {
            // The middle blade is 13 high and the outer two are 10. Dividing by away shrinks
            // distant grass.
            const glm::vec2 tip = foot + glm::vec2(5 * lean, 13 - 3 * std::abs(lean)) / away;
            mesh.Add(Ink::Line({foot, tip}, 2.2f / std::sqrt(away), Tone(122, 116, 74, 150), 1, 0.2f));
        }
    }
    return mesh;
}

struct Post {
    // The position as OnGround takes it. far also divides the size of the hero.
    float side, far;
    GatheredHero hero;
};
constexpr Post Host[] = {
    // heroes, sorted from back to front; the outermost ones are only visible on long screens
    {-350, 5.2f, {"姜", Ink::Indigo, Shu}},  {350, 5.2f, {"郭", Ink::Indigo, Wei}},
    {-680, 4.7f, {"廖", Ink::Jade, Shu}},    {680, 4.7f, {"陆", Ink::Red, Wu}},
    {-350, 3.7f, {"黄", Ink::Gold, Shu}},    {350, 3.7f, {"张", Ink::Gold, Wei}},
    {-680, 3.3f, {"周", Ink::Jade, Shu}},    {680, 3.3f, {"吕", Ink::Gold, Wu}},
    {-350, 2.55f, {"诸", Ink::Red, Shu}},    {350, 2.55f, {"许", Ink::Gold, Wei}},
    {-650, 2.3f, {"庞", Ink::Indigo, Shu}},  {650, 2.3f, {"甘", Ink::Indigo, Wu}},
    {-960, 2.15f, {"严", Ink::Jade, Shu}},   {960, 2.15f, {"黄", Ink::Gold, Wu}},
    {-1500, 2.1f, {"马", Ink::Jade, Shu}},   {1500, 2.1f, {"程", Ink::Jade, Wu}},
    {-350, 1.74f, {"赵", Ink::Red, Shu}},    {350, 1.74f, {"典", Ink::Gold, Wei}},
    {-640, 1.58f, {"马", Ink::Gold, Shu}},   {640, 1.58f, {"周", Ink::Jade, Wu}},
    {-1110, 1.5f, {"魏", Ink::Indigo, Shu}}, {1110, 1.5f, {"太", Ink::Gold, Wu}},
    {-350, 1.2f, {"关", Ink::Gold, Shu}},    {350, 1.2f, {"曹", Ink::Red, Wei}},
    {-910, 1.15f, {"王", Ink::Jade, Shu}},   {910, 1.15f, {"韩", Ink::Indigo, Wu}},
    {-590, 1.1f, {"张", Ink::Gold, Shu}},    {590, 1.1f, {"孙", Ink::Red, Wu}},
};

// A golden light on the road marks the free place, where the player's lord will stand.
void DrawPlaceOfThePlayer(Painter& painter, float strength, float time) {
    constexpr glm::vec2 Place(0, -186);
    static const Mesh beam = [] {
        Mesh mesh;
        constexpr int Steps = 12;
        for (int i = 0; i <= Steps; ++i) {
            // x goes from -1 to 1, and strong from 0 at both sides to 1 in the middle. Thus the
            // foot of the beam follows the front half of an oval, and the light fades out at its
            // sides.
            const float x = 2 * static_cast<float>(i) / Steps - 1, strong = std::sqrt(std::max(0.0f, 1 - x * x));
            const glm::vec2 foot(x * 84, -24 * strong);
            const int here = mesh.Add(foot, Tone(255, 226, 140).WithAlpha(0.62f * strong));
            mesh.Add(foot + glm::vec2(x * 10, 190), Tone(255, 236, 180, 0));
            // Each step adds two vertices, foot and top, so here - 2 and here - 1 are those of the
            // previous step. The first step has nothing to connect to.
            if (i > 0) mesh.Quad(here - 2, here, here + 1, here - 1);
        }
        return mesh;
    }();
    // The light pulses between 0.72 and 1 times strength, so it never exceeds the fade of the
    // heroes.
    painter.Push(Place, 0, glm::vec2(1), strength * (0.86f + 0.14f * std::sin(time * 2.4f)));
    painter.Ellipse({0, 0}, {170, 52}, Tone(255, 218, 120, 230), Tone(255, 214, 120, 0));
    painter.Draw(beam);
    painter.Ring({0, 0}, {86, 25}, 6, Tone(196, 136, 40));
    painter.Ring({0, 0}, {85, 24.5f}, 3.4f, Tone(255, 232, 160));
    painter.Pop();
}

void DrawGeese(Painter& painter, float time) {
    constexpr glm::vec2 Flock[] = {{-470, 190}, {-436, 206}, {-404, 196}, {-498, 172}, {-370, 184}, {-528, 152}};
    static const Mesh wings = Ink::Line(
        Ink::Curve(std::array{glm::vec2(-13, 3), glm::vec2(-6, 6), glm::vec2(0, 0), glm::vec2(6, 6), glm::vec2(13, 3)}),
        2.6f, Tone(70, 64, 58), 0.3f, 0.3f);
    // The flock leaves beyond the right edge of the longest screen and comes back from beyond the left one.
    constexpr float Last = 1400, All = 1900;
    const float way = std::fmod(time * 9, All);
    for (const glm::vec2 bird : Flock) {
        // The position serves as the phase, so the birds don't beat their wings in unison.
        const float beat = std::sin(time * 5 + bird.x);
        // Beyond 1400 the offset jumps back by 1900: 1500 becomes -400. At the end of the cycle it
        // reaches 0 from below, just where the next cycle starts.
        painter.Push(bird + glm::vec2(way > Last ? way - All : way, 2 * beat), 0, {1, 0.75f + 0.35f * beat});
        painter.Draw(wings);
        painter.Pop();
    }
}

}  // namespace

void GateYard::Draw(Painter& painter) {
    static const Mesh sky =
        Ink::Bands({{360, Tone(248, 242, 228)}, {150, Tone(249, 236, 212)}, {Horizon, Tone(248, 206, 164)}});
    static const Mesh ground = PaintGround(), gate = PaintGate();
    static const Mesh haze = [] {
        Mesh mesh;
        Ink::AddMist(mesh, {0, Horizon - 6}, {700, 26}, Tone(255, 234, 196, 190));
        return mesh;
    }();
    const double now = Time::RealNow();
    // Subtracts in double before the cast, since float would lose short frame times on a large
    // clock value.
    const float time = Time::RealIdleTime(), gone = static_cast<float>(now - m_last);
    m_last = now;
    // Without a start panel, isEmpty alone decides.
    const bool areHere = !isEmpty && (!start || start->IsActive());
    // Fades in or out by 3 times the elapsed time. After a long pause the clamp completes the fade
    // in a single frame.
    m_here = std::clamp(m_here + (areHere ? gone : -gone) * 3, 0.0f, 1.0f);

    painter.Draw(sky);
    const glm::vec2 sun(0, 56);
    Ink::DrawLight(painter, sun, glm::vec2(460), Tone(246, 140, 80, 130));
    painter.Ellipse(sun, glm::vec2(168), Tone(248, 152, 96), Tone(232, 104, 64));
    painter.Draw(ground);
    painter.Push({0, Horizon + 6}, 0, glm::vec2(0.9f));
    painter.Draw(gate);
    static Building tower;
    tower.size = {4.6f, 1.7f};
    tower.storeys = 1;
    tower.color = Ink::Red;
    // Still inside the gate's transformation, so the tower moves and scales with the gate. Its 78
    // is just above the gate's top edge at 76, and comes to about -16 + 0.9 * 78 = 54 on the
    // screen.
    painter.Push({0, 78}, 0, glm::vec2(60));
    tower.Paint(painter);
    painter.Pop();
    painter.Pop();
    // Follows the gate, so that it veils the gate's foot.
    painter.Draw(haze);
    // The clamp yields exactly 0 at the end of the fade, so this comparison is reliable.
    if (m_here == 0) return;
    painter.Push({0, 0}, 0, glm::vec2(1), m_here);
    // The order of the array, from far to near, lets closer heroes cover those behind them.
    for (const Post& post : Host) {
        // A hero at 1.2 gets the size 76 / 1.2 = 63. The last argument grows with the distance up
        // to its cap, which applies beyond 5: 5.2 would give 0.21.
        DrawHero(painter, OnGround(post.side, post.far), 76 / post.far, post.hero, time,
                 std::min(0.2f, 0.05f * (post.far - 1)));
    }
    painter.Pop();
    DrawPlaceOfThePlayer(painter, m_here, time);
    DrawGeese(painter, time);
}

void GoldBoard::Draw(Painter& painter) {
    constexpr Color Letters = Tone(250, 226, 168);
    if (isHanging) {
        for (const float side : {-0.35f, 0.35f}) {
            // The nails are 22 above the upper edge, and the cords run down to it. They come
            // before the board, which covers their lower ends.
            const glm::vec2 nail(side * size.x, size.y / 2 + 22);
            painter.Line(nail, {nail.x, size.y / 2}, 3.4f, 3.4f, Tone(160, 36, 32));
            painter.Ellipse(nail, glm::vec2(5.5f), Tone(236, 196, 112), Tone(140, 90, 36));
        }
        painter.Shadow({5, -8}, size, 6, 10, Ink::Black.Faded(0.5f));
    }
    if (isLit) Ink::DrawGlow(painter, size, 8, 20, Tone(255, 226, 140));
    painter.Box({0, -3}, size + 4.0f, 7, Ink::Black.Faded(0.4f));
    painter.Box({0, 0}, size, 6, Tone(52, 44, 39), Tone(33, 28, 25));
    painter.Frame({0, 0}, size - 9.0f, 4, 1.4f, Ink::Gold);
    if (!hasArrow) return;
    // The arrow points down, with its middle 24 from the right edge: at x = 76 on a board 200
    // wide.
    const float x = size.x / 2 - 24;
    painter.Fan(std::array{glm::vec2(x - 8, 5), glm::vec2(x + 8, 5), glm::vec2(x, -6)},
                std::array{Letters, Letters, Letters});
}
