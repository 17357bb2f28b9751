/*
 * Paints the backdrop of a guard battle in layers from far to near, so that later layers cover
 * earlier ones: sky, plain with soldiers, siege towers, floor, parapet, fires. ShowWaves sets a
 * target for the progress of the night, OnFrame moves m_dawn towards it, and the painting methods
 * read m_dawn, mostly through By, to blend night colours into day colours. Points given in metres
 * go through the camera, while the sky is laid out directly in interface units around the horizon.
 * Meshes of hills, soldiers and towers are built on first use and kept in static variables; only
 * their tint and place change afterwards.
 */
#include "modes/guard/Rampart.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/exponential.hpp>

#include "modes/guard/Beacon.h"
#include "platform/field/Props.h"
#include "platform/scene/GameObject.h"
#include "platform/scene/Time.h"
#include "platform/ui/Land.h"
#include "platform/ui/Screen.h"

using Ink::Polyline;

namespace {

// The wall's floor begins here and x grows towards the camera. What stands outside the wall has a
// smaller x.
constexpr float Edge = -15;  // x of the parapet, in metres
constexpr float Deep = -16;  // y of the plain below the wall, in metres

// Drops the depth that ToScreen returns in z. Code that has to scale with distance reads the depth
// itself, as PushAt does.
glm::vec2 Seen(const Camera& camera, float x, float y, float z) {
    const glm::vec3 place = camera.ToScreen({x, y, z});
    return {place.x, place.y};
}

// Pushes a transform for drawing on a vertical plane through a point of the scene, in metres.
void PushAt(Painter& painter, const Camera& camera, const glm::vec3& foot) {
    // The z of the projected point is its depth. Units per metre at depth 1, divided by this
    // depth, give the scale there, so a mesh twice as far away is drawn half as large. The foot
    // has to lie in front of the camera, and the caller has to pop the transform.
    const glm::vec3 place = camera.ToScreen(foot);
    painter.Push({place.x, place.y}, 0, glm::vec2(camera.UnitsPerMeter(1) / place.z));
}

// A row of soldiers with spears and flags, in metres. Nearer rows are denser.
Mesh MakeHost(int number) {
    // Rows 0 and 1 span 900 m with a soldier per 5 m, rows 2 and 3 span 460 m with one per 2.9 m,
    // and the nearer rows span 190 m with one per 1.9 m.
    const float width = number < 2 ? 900.0f : number < 4 ? 460.0f : 190.0f;
    const float step = number < 2 ? 5.0f : number < 4 ? 2.9f : 1.9f;
    Mesh row;
    // Needs an entry for each index of Far in PaintHost, so both arrays have to grow together.
    constexpr std::array Beyond{17, 0, 10, 0, 21, 2, 0};  // more soldiers at both ends of a row, for long phones
    const int more = Beyond[static_cast<size_t>(number)], count = static_cast<int>(std::ceil(width / step));
    // Starting below zero extends the row to the left without moving the soldiers in the middle.
    // Row 0 has 900 / 5 = 180 soldiers plus 17 at each end, so i runs from -17 to 196 and x from
    // -535 to 530.
    for (int i = -more; i < count + more; ++i) {
        const float x = step * static_cast<float>(i) - width / 2;
        const float at = x + step * 0.5f * Ink::SeededRandom(number, i),
                    tall = 1.7f + 0.3f * Ink::SeededRandom(number + 9, i);
        // The outline below is 2.5 r wide at its base, which is 1.05 steps. Neighbours therefore
        // overlap at the bottom unless their random shifts pull them apart.
        const float r = step * 0.42f;
        // Makes a leaning bar from the ground up to the given height; half is half its thickness.
        // It serves for both spears and flagpoles.
        const auto pole = [&](float from, float to, float height, float half) {
            row.Add(Ink::Shape(Polyline{{from - half, 0}, {from + half, 0}, {to + half, height}, {to - half, height}},
                               Color{}, 0.05f));
        };
        row.Add(Ink::Shape(Polyline{{at - r * 1.25f, -2},
                                    {at - r * 1.1f, tall * 0.6f},
                                    {at - r * 0.36f, tall + 0.3f},
                                    {at, tall + 0.7f},
                                    {at + r * 0.36f, tall + 0.3f},
                                    {at + r * 1.1f, tall * 0.6f},
                                    {at + r * 1.25f, -2}},
                           Color{}, 0.08f));
        // About half of the soldiers carry a spear, whose tip leans up to 0.25 m to either side.
        if (Ink::SeededRandom(number + 20, i) < 0.5f)
            pole(at + r, at + r + 0.5f * (Ink::SeededRandom(number + 21, i) - 0.5f),
                 4.2f + Ink::SeededRandom(number + 22, i), 0.06f);
        // About one soldier in 22 carries a flag on an upright pole of 8 m, well above the spears,
        // which end between 4.2 and 5.2 m.
        if (Ink::SeededRandom(number + 30, i) < 0.045f) {
            pole(at, at, 8, 0.08f);
            row.Add(Ink::Shape(Polyline{{at, 8}, {at + 2.6f, 7.6f}, {at + 2, 6.8f}, {at + 2.7f, 5.9f}, {at, 5.6f}},
                               Color{}, 0.05f));
        }
    }
    return row;
}

// The front of a siege tower, in metres.
Mesh MakeSiegeTower(float high) {
    const Color wood = Color::Bytes(42, 32, 40), lit = Color::Bytes(104, 72, 64), black = Color::Bytes(26, 20, 26);
    Mesh tower = Ink::Gradient({{-3.6f, 0}, {3.6f, 0}, {2.9f, high}, {-2.9f, high}}, lit, wood, 0.05f);
    const auto beam = [&](glm::vec2 from, glm::vec2 to, float half, Color color) {
        // Turns the direction by a right angle and scales it to half the beam's thickness. The two
        // ends must differ, since their distance is the divisor.
        const glm::vec2 way = to - from, aside = glm::vec2(-way.y, way.x) * (half / std::hypot(way.x, way.y));
        tower.Add(Ink::Shape(Polyline{from - aside, from + aside, to + aside, to - aside}, color, 0.04f));
    };
    // The boards get shorter by 0.028 m per side and metre of height, to stay inside the narrowing
    // front. At 22.8 m a board ends at 2.76 m from the middle, while the front is still about 2.9
    // m wide there on each side.
    for (float y = 1.2f; y < high; y += 1.2f)
        beam({-3.4f + y * 0.028f, y}, {3.4f - y * 0.028f, y}, 0.05f, black.Faded(0.7f));
    for (const float side : {-1.0f, 1.0f}) {
        beam({side * 3.6f, 0}, {side * 2.9f, high + 0.4f}, 0.2f, black);
        // The two passes mirror this beam, so together they form a cross in the top 5 m.
        beam({side * 2.9f, high - 5}, {side * -2.8f, high - 0.4f}, 0.1f, black.Faded(0.8f));
    }
    tower.Add(Ink::Gradient({{-4.3f, high - 0.2f},
                             {-3.2f, high + 0.5f},
                             {-1.6f, high + 2.2f},
                             {1.6f, high + 2.2f},
                             {3.2f, high + 0.5f},
                             {4.3f, high - 0.2f}},
                            Color::Bytes(84, 62, 64), Color::Bytes(40, 30, 38), 0.05f));
    // Four discs with a bright centre stand at x = -2.1, -0.7, 0.7 and 2.1, 3.4 m below the top of
    // the front.
    for (int i = 0; i < 4; ++i) {
        const glm::vec2 at(-2.1f + 1.4f * static_cast<float>(i), high - 3.4f);
        tower.Add(Ink::Gradient(Ink::Oval(at, glm::vec2(0.74f), 20), Color::Bytes(72, 56, 58), black, 0.04f));
        tower.Add(Ink::Shape(Ink::Oval(at, glm::vec2(0.2f), 10), Color::Bytes(226, 168, 84), 0.04f));
    }
    return tower;
}

}  // namespace

// The first wave gives 0 and the last one 1: wave 3 of 5 gives 2 / 4 = 0.5. The lower bounds keep
// the result at 0 before the first wave and avoid a division by zero in a battle with a single
// wave.
void Rampart::ShowWaves(int come, int all) {
    m_dawnWanted = static_cast<float>(std::max(0, come - 1)) / static_cast<float>(std::max(1, all - 1));
}

void Rampart::OnFrame() {
    constexpr float Slow = 0.08f;  // fraction of the night that passes per second
    const float step = Slow * Time::Delta();
    // Clamping the difference to one step makes m_dawn land exactly on the target instead of
    // swinging around it. Going from 0 to 0.5 takes 6.25 seconds.
    m_dawn += std::clamp(m_dawnWanted - m_dawn, -step, step);
}

void Rampart::PaintSeen(Painter& painter, const Camera& camera) {
    const float time = Time::IdleTime();
    // A ground point 4 km out stands in for the horizon. Both values are heights on the screen:
    // the plain fills the space between them and the floor everything below edge.
    const float horizon = Seen(camera, -4000, 0, 0).y, edge = Seen(camera, Edge, 0, 0).y;
    PaintSky(painter, horizon);
    PaintHost(painter, camera, horizon, edge);
    PaintSiege(painter, camera, time);
    PaintFloor(painter, camera, edge);
    PaintParapet(painter, camera);
    PaintFires(painter, camera, time);
}

// The night sky, with the dawn at the horizon.
void Rampart::PaintSky(Painter& painter, float horizon) const {
    // Puts the middle colour halfway between the horizon and height 360. With the horizon at 100
    // it lies at 230.
    const float half = (360 - horizon) / 2;
    const glm::vec2 corner = Screen::Half();
    painter.Draw(Ink::Bands({{360, By(Color::Bytes(18, 21, 42), Color::Bytes(64, 76, 122))},
                             {horizon + half, By(Color::Bytes(32, 36, 66), Color::Bytes(160, 108, 124))},
                             {horizon - 20, By(Color::Bytes(62, 64, 100), Color::Bytes(255, 180, 108))}}));
    for (int i = 0; i < 60; ++i) {
        // The seeds depend only on the star's index, so a star keeps its place from frame to
        // frame. Stars lie between height 230 and the top of the screen, and at dawn they still
        // have 30% of their light.
        const glm::vec2 star((2 * Ink::SeededRandom(71, i) - 1) * corner.x,
                             corner.y - (corner.y - 230) * Ink::SeededRandom(72, i));
        const Color light = Color::Bytes(255, 246, 224, 170).Faded(1 - 0.7f * m_dawn);
        painter.Ellipse(star, glm::vec2(0.8f + Ink::SeededRandom(73, i)), light, light.Faded(0.35f));
    }
    // The sun's centre climbs from 78 units below the horizon to 10 above it. The hills and the
    // plain are painted later and cover its lower part.
    const glm::vec2 sun(-40, horizon - 78 + 88 * m_dawn);
    // Squaring holds the glow back early in the night: at half progress it has a quarter of its
    // strength.
    Ink::DrawLight(painter, sun, {560, 190}, Color::Bytes(255, 196, 120).Faded(m_dawn * m_dawn));
    // The disc is absent up to a quarter of the night and fully opaque from half of it.
    const float risen = std::clamp((m_dawn - 0.25f) * 4, 0.0f, 1.0f);
    if (risen > 0)
        painter.Ellipse(sun, glm::vec2(64), Color::Bytes(255, 246, 214).Faded(risen),
                        Color::Bytes(255, 222, 150).Faded(risen));

    struct Hill {
        float x;
        glm::vec2 size;
        int seed;
    };
    constexpr Hill hills[] = {{-560, {460, 92}, 3},  {-180, {430, 66}, 11}, {150, {380, 50}, 7}, {560, {470, 88}, 19},
                              {-380, {300, 58}, 23}, {-810, {310, 66}, 31}, {810, {310, 74}, 37}};
    static const std::vector<Mesh> shapes = [&] {
        std::vector<Mesh> made;
        for (const Hill& hill : hills) {
            Mesh mesh = Land::PaintMountain(hill.size, hill.seed, 0, true);
            // Replaces the mountain's own colours with white and keeps only its shading in the
            // alpha, raised by 1.4 and capped at 1. The mesh can then be kept while the tint given
            // at drawing time follows the dawn.
            for (Color& color : mesh.colors) color = Color{1, 1, 1, std::min(1.0f, color.a * 1.4f)};
            made.push_back(mesh);
        }
        return made;
    }();
    for (size_t i = 0; i < shapes.size(); ++i) {
        // The hills start 8 units below the horizon and the plain reaches 2 above it, so their
        // feet are hidden.
        painter.Push({hills[i].x, horizon - 8});
        painter.Draw(shapes[i], By(Color::Bytes(38, 40, 68), Color::Bytes(98, 72, 94)));
        painter.Pop();
    }
}

// The plain below the wall with rows of soldiers and torches.
void Rampart::PaintHost(Painter& painter, const Camera& camera, float horizon, float edge) const {
    const glm::vec2 screen = Screen::Size();
    // The box is 4 units taller than the gap, which gives 2 units of overlap at the horizon and at
    // the wall, so no seam shows.
    painter.Box({0, (horizon + edge) / 2}, {screen.x, horizon - edge + 4}, 0,
                By(Color::Bytes(58, 58, 86), Color::Bytes(230, 150, 106)),
                By(Color::Bytes(40, 38, 58), Color::Bytes(124, 82, 82)));
    // Distances of the rows, from far to near. This order matters, because each row is painted
    // over the ones behind it. The ratio between neighbours stays close to 0.7, which spaces the
    // rows evenly in perspective.
    static constexpr std::array Far{620.0f, 430.0f, 300.0f, 215.0f, 155.0f, 112.0f, 82.0f};
    static const std::vector<Mesh> rows = [] {
        std::vector<Mesh> made;
        for (int i = 0; i < static_cast<int>(Far.size()); ++i) made.push_back(MakeHost(i));
        return made;
    }();
    for (size_t i = 0; i < Far.size(); ++i) {
        // Maps the distance to 0 for the farthest row and 1 for the nearest on a logarithmic
        // scale. The row at 215 gets 1 - ln(215 / 82) / ln(620 / 82), about 0.52, although it is
        // much closer to the near end in metres.
        const float near = 1 - std::log(Far[i] / Far.back()) / std::log(Far.front() / Far.back());
        const Color far = By(Color::Bytes(46, 46, 72), Color::Bytes(188, 122, 108));
        const Color close = By(Color::Bytes(24, 23, 38), Color::Bytes(84, 56, 68));
        const glm::vec3 foot(24 - Far[i], Deep, 0);
        PushAt(painter, camera, foot);
        painter.Draw(rows[i], Color::Mix(far, close, near));
        painter.Pop();
        // The same scale as in PushAt, needed again because torches are placed in screen
        // coordinates: they spread over the width of the screen whatever the row's distance, but
        // float 3 to 4 m above its ground.
        const float unit = camera.UnitsPerMeter(1) / camera.ToScreen(foot).z;
        const float y = Seen(camera, foot.x, foot.y, 0).y, radius = 0.8f + 1.9f * near;
        const int number = static_cast<int>(i);
        for (int k = 0; k < 24; ++k) {
            const glm::vec2 torch((Ink::SeededRandom(82 + number, k) * 2 - 1) * (screen.x / 2 + 20),
                                  y + unit * (3 + Ink::SeededRandom(83, k)));
            painter.Ellipse(torch, glm::vec2(radius * 6), Color::Bytes(255, 130, 50, 90),
                            Color::Bytes(255, 130, 50, 0));
            painter.Ellipse(torch, {radius, radius * 1.5f}, Color::Bytes(255, 240, 190), Color::Bytes(255, 180, 90));
        }
    }
}

// Siege towers at the wall.
void Rampart::PaintSiege(Painter& painter, const Camera& camera, float time) const {
    struct Tower {
        glm::vec3 foot;
        float high;
    };
    // Ordered from far to near so that nearer towers cover farther ones. The heights must match
    // those of the shapes below, index by index, because the banner and the hatch are placed from
    // them.
    constexpr Tower towers[] = {{{-52, Deep, 30}, 23}, {{-44, Deep, -38}, 22.5f}, {{-24, Deep, 13.5f}, 21.5f}};
    static const Mesh shapes[] = {MakeSiegeTower(23), MakeSiegeTower(22.5f), MakeSiegeTower(21.5f)};
    for (size_t i = 0; i < std::size(towers); ++i) {
        const float high = towers[i].high;
        PushAt(painter, camera, towers[i].foot);
        painter.Draw(shapes[i], Color::Mix(Color{0.8f, 0.8f, 0.9f, 1}, Color{}, m_dawn));
        painter.Push({0, high + 2.1f});
        // Adding the tower's z shifts the time, so the banners don't wave in step.
        Props::Banner(painter, 4.6f, Color::Bytes(58, 44, 52), Color::Bytes(26, 20, 26), time + towers[i].foot.z);
        painter.Pop();
        // Only the last tower, the nearest one, has an open hatch with three discs in it. The
        // hatch spans from 8.1 to 4.7 m below the top of the front.
        if (i + 1 == std::size(towers)) {
            painter.Box({0, high - 6.4f}, {4, 3.4f}, 0, Color::Bytes(255, 176, 90), Color::Bytes(150, 74, 44));
            for (int man = 0; man < 3; ++man) {
                painter.Push(
                    {-1.2f + 1.2f * static_cast<float>(man), high - 7.1f - 0.2f * static_cast<float>(man % 2)});
                Ink::DrawDisc(painter, {.wood = Ink::Wood::Lacquer, .sign = Ink::Paper}, 0.72f, "");
                painter.Pop();
            }
        }
        painter.Pop();
    }
}

void Rampart::PaintFloor(Painter& painter, const Camera& camera, float edge) const {
    const glm::vec2 corner = Screen::Half();
    painter.Box({0, (edge - corner.y) / 2}, {2 * corner.x, edge + corner.y}, 0,
                By(Color::Bytes(122, 102, 106), Color::Bytes(176, 142, 124)),
                By(Color::Bytes(48, 44, 60), Color::Bytes(76, 63, 74)));
    const Color joint = Color::Bytes(56, 44, 52, 90);
    // Joints run away from the camera every 3.4 m and get thicker towards it, from 1 to 2.4 units.
    // The start is 18 steps below zero, so one of them falls on the middle of the wall.
    for (float z = -61.2f; z <= 61; z += 3.4f)
        painter.Line(Seen(camera, Edge, 0, z), Seen(camera, 15, 0, z), 1, 2.4f, joint);
    for (float x = Edge + 2; x < 16; x += 2.6f)
        painter.Line(Seen(camera, x, 0, -60), Seen(camera, x, 0, 60), 1.6f, 1.6f, joint);
}

void Rampart::PaintParapet(Painter& painter, const Camera& camera) const {
    constexpr float High = 1.5f, Merlon = 1.3f, Thick = 1, Reach = 70;
    const Color face = Color::Bytes(92, 76, 90), foot = Color::Bytes(64, 54, 70), joint = Color::Bytes(56, 44, 52, 110);
    const Color lit = By(Color::Bytes(196, 150, 130), Color::Bytes(240, 190, 146)), dim = Ink::Darker(lit, 0.12f);
    // A vertical or horizontal surface between two points along the wall.
    const auto slab = [&](float from, float to, float low, float high, bool lies, Color above, Color below) {
        // A lying surface runs from the outer edge of the wall to the inner one, so its low and
        // high must be equal. An upright one stays at the inner edge. In both cases the first two
        // corners take the colour above.
        const float back = lies ? Edge - Thick : Edge;
        painter.Fan(std::array{Seen(camera, back, high, from), Seen(camera, back, high, to),
                               Seen(camera, Edge, low, to), Seen(camera, Edge, low, from)},
                    std::array{above, above, below, below});
    };
    slab(-Reach, Reach, High, High, true, lit, dim);
    slab(-Reach, Reach, 0, High, false, face, foot);
    // Merlons are 2.6 m long with gaps of 1.6 m. The last one ends at 69 m, inside the 70 m that
    // the wall reaches.
    for (float z = -68; z < 68; z += 4.2f) {
        slab(z, z + 2.6f, High + Merlon, High + Merlon, true, lit, dim);
        slab(z, z + 2.6f, High, High + Merlon, false, face, Ink::Darker(face, 0.15f));
    }
    // Two lines divide the face of 1.5 m into three courses of equal height.
    for (const float y : {0.5f, 1.0f})
        painter.Line(Seen(camera, Edge, y, -Reach), Seen(camera, Edge, y, Reach), 1, 1, joint);
}

// Beacon, braziers and the player's flags.
void Rampart::PaintFires(Painter& painter, const Camera& camera, float time) const {
    constexpr float MetresOfUnit = 0.088f;  // metres per interface unit of the beacon's mesh
    PushAt(painter, camera, {Edge - 1, 0, -14.4f});
    Ink::DrawLight(painter, {0, 9}, {11, 9}, Color::Bytes(255, 140, 60, 210));
    // This transform nests in the one from PushAt, so the beacon's units become metres first and
    // then screen units. Both have to be popped.
    painter.Push({0, 1.4f}, 0, glm::vec2(MetresOfUnit));
    Beacon::Draw(painter, true, time);
    painter.Pop();
    painter.Pop();
    for (const float z : {-23.0f, 2.6f, 22.0f}) {
        PushAt(painter, camera, {Edge + 1.6f, 0, z});
        Ink::DrawLight(painter, {0, 0}, {9, 3}, Color::Bytes(255, 176, 96, 170));
        painter.Push({-6, 2.4f});
        Props::Banner(painter, 5.4f, Ink::Red, Color::Bytes(50, 38, 34), time + z);
        painter.Pop();
        // The truncated z plus 30 gives the braziers the different, positive numbers 7, 32 and 52.
        Props::Brazier(painter, 3, time, static_cast<int>(z) + 30);
        painter.Pop();
    }
}
