/*
 * Draws a room with a row of chests, of which the chosen one stands larger in the middle, and rays
 * of light that rise from it to the prizes' places. Choose records the change and its time, and
 * Draw derives the whole movement from the time that has passed since, so no step has to be run
 * per frame. Only when the movement is over does the chosen chest open and DrawRays add the light.
 * Chest meshes are built on first use in units of the chest's width and then kept, while place,
 * size and tint are applied at drawing.
 */
#include "city/chests/ChestRoom.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "platform/scene/Time.h"
#include "platform/ui/Shapes.h"

namespace {

// Crack is where the light leaves the open chest, and Reach holds the half axes of the ellipse
// around it on which the rays' goals lie. The chosen chest stands at y = -214 with a width of 350,
// so its gap runs from -214 + 0.39 * 350 = -77.5 to -214 + 0.52 * 350 = -32. Crack must stay in
// that range if the chest's place or size changes.
constexpr glm::vec2 Crack{0, -52}, Reach{486, 320};
constexpr float MoveSeconds = 0.35f;

// A rectangle with a vertical colour gradient.
Mesh Board(glm::vec2 low, glm::vec2 high, Color above, Color below, float soft) {
    return Ink::Gradient({low, {high.x, low.y}, high, {low.x, high.y}}, above, below, soft);
}

// Builds the mesh of a chest, one unit wide, with its bottom at the origin. open is how far its lid is raised.
class Chest {
public:
    Chest(const ChestMake& chestMake, bool isOpen) : make(chestMake), open(isOpen ? 1.0f : 0.0f) {
        // Later parts cover earlier ones. The light goes over the lid's lower edge, and the body
        // then hides the light's lower edge, which starts 0.02 under the rim.
        BuildLid();
        if (isOpen) {  // light that shines out of the open chest
            mesh.Add(Ink::Gradient(
                {{-0.48f, Rim - 0.02f}, {0.48f, Rim - 0.02f}, {0.5f, low + 0.004f}, {-0.5f, low + 0.004f}},
                Color::Bytes(255, 206, 104), Color::Bytes(255, 252, 226), Soft));
        }
        BuildBody();
        if (isOpen) {
            // The body gets one half of the plate, and BuildLid has put the other half on the
            // raised lid.
            Plate(Rim, 180, 360);
        } else {
            Plate(Rim, 0, 360);
            BuildLock();
        }
    }
    Mesh mesh;

private:
    static constexpr float Soft = 0.006f, Foot = 0.07f, Rim = 0.39f;

    void Box(float x0, float y0, float x1, float y1, Color above, Color below) {
        mesh.Add(Board({x0, y0}, {x1, y1}, above, below, Soft));
    }
    // Adds a brush stroke. It is computed in interface units, then scaled down to the mesh's units.
    void Thread(Ink::Polyline way, float width, Color color) {
        // A width of 0.006 is drawn as 2.4 units and comes back to 0.006 after the scaling.
        constexpr float Unit = 400;
        for (glm::vec2& point : way) point *= Unit;
        mesh.Add(Ink::Moved(Ink::Line(way, width * Unit, color), {0, 0}, 1 / Unit));
    }
    // The signs of way mirror one shape into the four corners: (-1, -1) at an upper right corner
    // makes both arms run inwards, to the left and down.
    void Mount(glm::vec2 corner, glm::vec2 way) {  // metal fittings on a corner
        constexpr float Size = 0.1f;
        Ink::Polyline shape;
        for (const glm::vec2 point : {glm::vec2(0, 0),
                                      {1, 0},
                                      {0.98f, 0.2f},
                                      {0.8f, 0.32f},
                                      {0.62f, 0.26f},
                                      {0.5f, 0.5f},
                                      {0.26f, 0.62f},
                                      {0.32f, 0.8f},
                                      {0.2f, 0.98f},
                                      {0, 1}})
            shape.push_back(corner + way * point * Size);
        mesh.Add(Ink::Gradient(shape, make.bandLight, make.band, Soft));
    }
    // The round lock plate, which splits when the lid opens.
    void Plate(float y, float from, float to) {
        struct Layer {
            float radius;
            Color above, below;
        };
        // The layers go from large to small, so each leaves a rim of the one below it visible,
        // here 0.008 wide for the dark outline.
        for (const Layer& layer :
             {Layer{0.112f, make.bandDark, make.bandDark}, Layer{0.104f, make.bandLight, make.band},
              Layer{0.08f, make.band, Ink::Lighter(make.band, 0.25f)}}) {
            Ink::Polyline shape = Ink::Oval({0, 0}, {1, 1}, 40, from, to);
            for (glm::vec2& point : shape) {
                // The absolute sine of four times the angle gives eight bumps around the plate, up
                // to 5% of the radius. Only the two layers with a radius over 0.1 get them; the
                // inner disc stays round.
                const float lobes = std::abs(std::sin(std::atan2(point.y, point.x) * 4));
                point = glm::vec2(0, y) + layer.radius * (layer.radius > 0.1f ? 1 + 0.05f * lobes : 1) * point;
            }
            mesh.Add(Ink::Gradient(shape, layer.above, layer.below, Soft));
        }
    }

    void BuildLid() {
        constexpr float In = 0.05f;
        // The lid's top looks flatter when it is raised: it is 0.12 high on a closed chest and
        // 0.07 on an open one.
        const float back = high + 0.12f - open * 0.05f;
        mesh.Add(
            Ink::Gradient({{-0.515f, high - 0.01f}, {0.515f, high - 0.01f}, {0.515f - In, back}, {-0.515f + In, back}},
                          Ink::Darker(make.woodDark, 0.1f), make.wood, Soft));
        const Color line = make.band.Faded(0.8f);
        Thread({{-0.46f, high + 0.02f},
                {-0.46f + In * 0.7f, back - 0.02f},
                {0.46f - In * 0.7f, back - 0.02f},
                {0.46f, high + 0.02f}},
               0.006f, line);
        Box(-0.52f, low, 0.52f, high, Ink::Lighter(make.wood, 0.06f), make.woodDark);
        Box(-0.52f, high - 0.012f, 0.52f, high, make.bandLight, make.band);
        for (const float side : {-1.0f, 1.0f}) Mount({side * 0.52f, low}, {-side, 1});
        if (open > 0) Plate(low, 0, 180);
    }
    void BuildBody() {
        const Color shade = Ink::Darker(make.woodDark, 0.4f), line = make.band.Faded(0.8f);
        // The base reaches 0.01 above Foot, where the front drawn after it covers the overlap, so
        // no gap shows between them.
        Box(-0.5f, 0.035f, 0.5f, Foot + 0.01f, make.woodDark, shade);
        for (const float side : {-1.0f, 1.0f}) {
            const Ink::Polyline leg{{side * 0.5f, 0},
                                    {side * 0.42f, 0},
                                    {side * 0.4f, 0.022f},
                                    {side * 0.33f, 0.04f},
                                    {side * 0.5f, 0.04f}};
            mesh.Add(Ink::Gradient(leg, make.woodDark, shade, Soft));
        }
        Box(-0.48f, Foot, 0.48f, Rim, make.wood, make.woodDark);
        constexpr float Side = 0.445f, Bottom = Foot + 0.035f, Top = Rim - 0.035f;
        Thread({{-Side, Bottom}, {Side, Bottom}, {Side, Top}, {-Side, Top}, {-Side, Bottom}}, 0.006f, line);
        for (const float side : {-1.0f, 1.0f}) {
            Mount({side * 0.48f, Foot}, {-side, 1});
            Mount({side * 0.48f, Rim}, {-side, -1});
        }
        Box(-0.485f, Rim - 0.012f, 0.485f, Rim, make.bandLight, make.band);
    }
    void BuildLock() {
        // The shackle comes first, because its ends at Rim - 0.05 have to disappear behind the
        // lock's body, which covers Rim - 0.072 to Rim - 0.02.
        Thread({{-0.07f, Rim - 0.05f}, {-0.07f, Rim + 0.012f}, {0.07f, Rim + 0.012f}, {0.07f, Rim - 0.05f}}, 0.012f,
               make.bandDark);
        mesh.Add(
            Ink::Gradient({{-0.1f, Rim - 0.072f}, {0.1f, Rim - 0.072f}, {0.09f, Rim - 0.02f}, {-0.09f, Rim - 0.02f}},
                          make.bandLight, make.bandDark, Soft));
        for (const float x : {-0.03f, 0.022f})
            Box(x, Rim - 0.072f, x + 0.008f, Rim - 0.02f, make.bandDark, make.bandDark);
    }

    const ChestMake& make;
    // Members are initialised in the order of declaration, so open must stay before low, and low
    // before high. A closed lid spans 0.39 to 0.52, an open one 0.52 to 0.65.
    const float open, low = Rim + open * 0.13f, high = low + 0.13f;  // low, high: lower and upper end of the lid
};

// Builds each mesh once, on the first call for its kind and state. The colours are baked in, hence
// one mesh per kind. kind is used as an index without a check, so it must be from 0 to Kinds - 1.
const Mesh& ChestMesh(int kind, bool isOpen) {
    static std::array<std::array<Mesh, 2>, ChestRoom::Kinds> all;
    Mesh& mesh = all[static_cast<size_t>(kind)][isOpen];
    if (mesh.IsEmpty()) mesh = Chest(ChestMake::Of(kind), isOpen).mesh;
    return mesh;
}

void DrawChest(Painter& painter, int kind, glm::vec2 foot, float width, bool isOpen, float light) {
    const ChestMake& make = ChestMake::Of(kind);
    const Color tint = Color::Mix(Color::Bytes(186, 176, 170), Color{}, light);
    painter.Ellipse(foot, {width * 0.66f, width * 0.07f}, Color::Bytes(0, 0, 0, 190), Color::Bytes(0, 0, 0, 0));
    // The mesh is one unit wide with its bottom at the origin, so scaling by width and moving to
    // foot puts it in place. The characters are drawn after Pop and therefore multiply their
    // offsets by width themselves.
    painter.Push(foot, 0, glm::vec2(width));
    painter.Draw(ChestMesh(kind, isOpen), tint);
    painter.Pop();
    for (const float side : {-1.0f, 1.0f}) {
        const glm::vec2 place = foot + glm::vec2(side * 0.265f, 0.222f) * width;
        const char* text = side < 0 ? make.left : make.right;
        painter.Text(place + glm::vec2(1.4f, -1.4f), text, width * 0.2f, Color::Bytes(0, 0, 0, 120));
        painter.Text(place, text, width * 0.2f, make.paint * tint);
    }
}

// A ray of light from the gap below the lid to a point, with soft edges.
void DrawRay(Painter& painter, glm::vec2 to, float width, float strength, float beyond) {
    // The start moves sideways by 0.3 of the goal's offset, so the rays leave along the gap
    // instead of from one point: a goal at x = 475 starts at about 143, still within the chest's
    // half width of 175. beyond lengthens the ray past its goal, by a fifth at 1.2. The goal must
    // not be Crack itself, as the direction would then have no length to normalise.
    const glm::vec2 from(Crack + glm::vec2((to.x - Crack.x) * 0.3f, 0)), way = (to - from) * beyond;
    const glm::vec2 aside = glm::normalize(glm::vec2(-way.y, way.x));
    const Color near = Color::Bytes(255, 226, 150).WithAlpha(strength), clear = near.WithAlpha(0);
    Mesh ray;
    // Adds a cross-section of three points, clear at both edges and coloured in the middle, and
    // joins it to the previous one with two quads. The half width grows from 14 at the gap to 14 +
    // width at the far end. The first section has index 0 and nothing to join, which requires the
    // mesh to start empty.
    const auto across = [&](float part, Color color) {
        const float half = 14 + width * part;
        const int here = ray.Add(from + way * part - aside * half, clear);
        ray.Add(from + way * part, color);
        ray.Add(from + way * part + aside * half, clear);
        if (here == 0) return;
        ray.Quad(here - 3, here - 2, here + 1, here);
        ray.Quad(here - 2, here - 1, here + 2, here + 1);
    };
    across(0, near);
    across(0.72f, near.Faded(0.3f));
    across(1, clear);
    painter.Draw(ray);
}

}  // namespace

const ChestMake& ChestMake::Of(int kind) {
    // kind indexes the rows directly, so it must be 0, 1 or 2, and a new kind needs a row here.
    // The table is static because callers, such as Chest, keep references to its rows.
    static constexpr ChestMake Makes[] = {
        {"普", "通", Color::Bytes(128, 84, 52), Color::Bytes(74, 46, 30), Color::Bytes(108, 104, 100),
         Color::Bytes(176, 172, 164), Color::Bytes(56, 54, 54), Color::Bytes(214, 186, 146)},
        {"黄", "金", Color::Bytes(168, 44, 36), Color::Bytes(92, 20, 20), Color::Bytes(218, 164, 66),
         Color::Bytes(255, 230, 158), Color::Bytes(134, 86, 26), Color::Bytes(252, 214, 122)},
        {"钻", "石", Color::Bytes(48, 120, 108), Color::Bytes(20, 60, 60), Color::Bytes(206, 214, 206),
         Color::Bytes(250, 255, 248), Color::Bytes(112, 130, 126), Color::Bytes(226, 236, 226)}};
    return Makes[kind];
}

glm::vec2 ChestRoom::PlaceOf(int ray, int count) {
    // Spreads the goals evenly from 168 degrees on the left to 12 degrees on the right. Of five,
    // ray 2 has part 0.5 and angle 90, which gives (0, -52 + 320 + 22) = (0, 290). A single ray
    // goes there too, which also avoids a division by zero.
    const float part = count > 1 ? static_cast<float>(ray) / static_cast<float>(count - 1) : 0.5f;
    const float angle = glm::radians(168 - 156 * part);
    return Crack + Reach * glm::vec2(std::cos(angle), std::sin(angle)) + glm::vec2(0, 22);
}

void ChestRoom::Choose(int kind) {
    // Choosing the same kind again must not restart the movement, which would close the open chest
    // for its duration.
    if (kind == m_chosen) return;
    m_before = m_chosen;
    m_chosen = kind;
    m_since = Time::RealNow();
}

void ChestRoom::Draw(Painter& painter) {
    static const Mesh room = Ink::Bands({{360, Color::Bytes(30, 26, 25)},
                                         {-150, Color::Bytes(46, 38, 34)},
                                         {-150, Color::Bytes(58, 46, 38)},
                                         {-360, Color::Bytes(24, 20, 18)}});
    painter.Draw(room);
    painter.Ellipse({0, -216}, {500, 90}, Color::Bytes(255, 190, 96, 120), Color::Bytes(255, 190, 96, 0));

    const float gone = std::clamp(static_cast<float>(Time::RealNow() - m_since) / MoveSeconds, 0.0f, 1.0f);
    const float moved = glm::smoothstep(0.0f, 1.0f, gone);
    const auto draw = [&](int kind) {  // draws a chest, which may still be moving from its previous position
        // Side -1 is left, 0 the middle and 1 right. Adding 4 keeps the sum positive and maps the
        // previously chosen chest to the middle: with three kinds, 4 % 3 - 1 = 0, the next kind
        // gives 5 % 3 - 1 = 1, and the one before gives 3 % 3 - 1 = -1.
        const int from = (kind - m_before + 4) % Kinds - 1, to = SideOf(kind);
        const float side = static_cast<float>(from) + static_cast<float>(to - from) * moved;
        // near is 1 in the middle and 0 at the sides. Halfway, at side 0.5, the chest stands at x
        // = 220 with a width of 214 + 136 * 0.5 = 282.
        const float near = 1 - std::min(std::abs(side), 1.0f);
        const bool isOpen = to == 0 && gone >= 1;
        if (isOpen) Ink::DrawLight(painter, Crack, {430, 250}, Color::Bytes(255, 196, 100, 150));
        DrawChest(painter, kind, {440 * side, -206 - 8 * near}, 214 + 136 * near, isOpen, near);
    };
    // The chosen chest is drawn last, because a chest that changes from one side to the other
    // crosses the middle and has to pass behind it.
    for (int kind = 0; kind < Kinds; ++kind) {
        if (kind != m_chosen) draw(kind);
    }
    draw(m_chosen);
    if (gone >= 1) DrawRays(painter);
}

void ChestRoom::DrawRays(Painter& painter) const {
    // A negative lit means that no ray is picked. Once one is, the others fade from 0.42 to 0.14,
    // and the picked one gets a wide ray with a narrower one on top as its bright core.
    const bool isDrawing = lit >= 0;
    for (int i = 0; i < rays; ++i) DrawRay(painter, PlaceOf(i, rays), 50, isDrawing ? 0.14f : 0.42f, 1.2f);
    if (isDrawing) {
        DrawRay(painter, PlaceOf(lit, rays), 118, 0.95f, 1.5f);
        DrawRay(painter, PlaceOf(lit, rays), 60, 0.6f, 1.4f);
    }
    Ink::DrawLight(painter, Crack + glm::vec2(0, 6), {260, 34}, Color::Bytes(255, 244, 200, 200));
    const float now = Time::RealIdleTime();
    for (int i = 0; i < 46; ++i) {  // dust in the light
        // The random values depend only on the seed and i, so a grain keeps its angle, speed and
        // size from frame to frame and only the time moves it. The angles cover the same 12 to 168
        // degrees as the rays.
        const float angle = glm::radians(12 + 156 * Ink::SeededRandom(71, i));
        const float part = Ink::SeededRandom(72, i) + now * (0.02f + 0.03f * Ink::SeededRandom(74, i)),
                    way = part - std::floor(part);
        const glm::vec2 place = Crack + Reach * (0.35f + 0.8f * way) * glm::vec2(std::cos(angle), std::sin(angle));
        // Fades a grain in over the first fifth of its way and out over the last, so its jump from
        // the end back to the start isn't seen: way 0.1 gives 0.5, and 0.95 gives 0.25.
        const float shown = std::min({1.0f, way * 5, (1 - way) * 5});
        const Color dust = Color::Bytes(255, 232, 170);
        painter.Ellipse(place, glm::vec2(1.2f + 1.8f * Ink::SeededRandom(73, i)), dust.Faded(0.75f * shown),
                        dust.Faded(0.15f * shown));
    }
    for (int i = 0; i < rays; ++i) {
        const bool isLit = i == lit;
        Ink::DrawLight(painter, PlaceOf(i, rays), glm::vec2(isLit ? 170 : 78),
                       Color::Bytes(255, 214, 122, isLit ? 230 : 100));
    }
}

void ChestKeyIcon::Draw(Painter& painter) {
    const ChestMake& make = ChestMake::Of(kind);
    // The key is drawn in units of the widget's shorter side, so it keeps its proportions in any
    // frame. Each dark stroke comes before a thinner light one, which leaves the dark edge as an
    // outline.
    painter.Push({0, 0}, -38, glm::vec2(std::min(size.x, size.y)));
    painter.Line({-0.2f, 0}, {0.56f, 0}, 0.13f, 0.13f, make.bandDark);
    painter.Line({-0.2f, 0.015f}, {0.55f, 0.015f}, 0.08f, 0.08f, make.bandLight);
    for (const float x : {0.34f, 0.5f}) painter.Line({x, 0}, {x, -0.2f}, 0.09f, 0.09f, make.band);
    painter.Ring({-0.38f, 0}, {0.22f, 0.2f}, 0.15f, make.bandDark);
    painter.Ring({-0.38f, 0.01f}, {0.2f, 0.18f}, 0.1f, make.bandLight);
    painter.Pop();
}
