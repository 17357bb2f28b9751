/*
 * Draws the view from the top of the wall in layers from back to front, so the order of the calls
 * in PaintWithCamera matters. Places in the scene are in metres and go through the camera, while
 * soldiers and siege towers are meshes that are built once and scaled to their depth.
 * ShowWaveProgress sets how much of the night should have passed, OnFrame moves the current value
 * towards it, and the layers mix many of their colours by that value.
 */
#include "modes/guard/scenery/Rampart.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/exponential.hpp>

#include "modes/guard/scenery/Beacon.h"
#include "platform/field/Props.h"
#include "platform/scene/GameObject.h"
#include "platform/scene/Time.h"
#include "platform/ui/Land.h"
#include "platform/ui/Screen.h"

using Ink::Polyline;

namespace {

// Smaller x is farther out: the plain and the siege towers lie below this value, and the floor
// runs from here to x 15.
constexpr float ParapetX = -15;  // x of the parapet, in metres
constexpr float PlainY = -16;    // y of the plain below the wall, in metres

glm::vec2 ProjectPoint(const Camera& camera, float x, float y, float z) {
    const glm::vec3 projected = camera.ToScreen({x, y, z});
    return {projected.x, projected.y};
}

// Pushes a transform for drawing on a vertical plane through a point of the scene, in metres.
void PushTransformAtPoint(Painter& painter, const Camera& camera, const glm::vec3& basePoint) {
    const glm::vec3 projected = camera.ToScreen(basePoint);
    // UnitsPerMeter(1) is the scale at depth 1, so dividing it by the depth of the point gives the
    // perspective size: twice as far away is half as large. Callers then draw in metres with the
    // point as origin, and must call Pop themselves.
    painter.Push({projected.x, projected.y}, 0, glm::vec2(camera.UnitsPerMeter(1) / projected.z));
}

// A row of soldiers with spears and flags, in metres. Nearer rows are denser.
Mesh PaintArmyRow(int rowIndex) {
    const float width = rowIndex < 2 ? 900.0f : rowIndex < 4 ? 460.0f : 190.0f;
    const float step = rowIndex < 2 ? 5.0f : rowIndex < 4 ? 2.9f : 1.9f;
    Mesh row;
    // There must be one entry for each of the RowDistances in DrawArmy, since the row's index
    // reads this array without a check.
    constexpr std::array ExtraSoldiersByRow{17, 0, 10, 0,
                                            21, 2, 0};  // more soldiers at both ends of a row, for long phones
    const int extraSoldierCount = ExtraSoldiersByRow[static_cast<size_t>(rowIndex)],
              count = static_cast<int>(std::ceil(width / step));
    // Extra soldiers get indices below 0 and from count upwards. As the index is also the seed,
    // changing their number leaves the soldiers in the middle as they are. Row 0 has 900 / 5 = 180
    // soldiers and 17 more at each end, 214 in total.
    for (int i = -extraSoldierCount; i < count + extraSoldierCount; ++i) {
        const float x = step * static_cast<float>(i) - width / 2;
        const float soldierX = x + step * 0.5f * Ink::SeededRandom(rowIndex, i),
                    soldierHeight = 1.7f + 0.3f * Ink::SeededRandom(rowIndex + 9, i);
        const float r = step * 0.42f;
        const auto addPole = [&](float from, float to, float height, float half) {
            // The meshes of the rows hold just the default colour. DrawArmy passes the shade when
            // it draws them, so one mesh serves the whole night.
            row.Add(Ink::Shape(Polyline{{from - half, 0}, {from + half, 0}, {to + half, height}, {to - half, height}},
                               Color{}, 0.05f));
        };
        // At the bottom a soldier is 2.5 * 0.42 = 1.05 steps wide, so evenly spaced neighbours
        // would just overlap. The random shift of up to half a step opens some gaps and closes
        // others.
        row.Add(Ink::Shape(Polyline{{soldierX - r * 1.25f, -2},
                                    {soldierX - r * 1.1f, soldierHeight * 0.6f},
                                    {soldierX - r * 0.36f, soldierHeight + 0.3f},
                                    {soldierX, soldierHeight + 0.7f},
                                    {soldierX + r * 0.36f, soldierHeight + 0.3f},
                                    {soldierX + r * 1.1f, soldierHeight * 0.6f},
                                    {soldierX + r * 1.25f, -2}},
                           Color{}, 0.08f));
        // About half of the soldiers carry a spear, whose tip leans at most 0.25 m to either side.
        // The different offsets added to the row give each property its own random sequence within
        // a row.
        if (Ink::SeededRandom(rowIndex + 20, i) < 0.5f)
            addPole(soldierX + r, soldierX + r + 0.5f * (Ink::SeededRandom(rowIndex + 21, i) - 0.5f),
                    4.2f + Ink::SeededRandom(rowIndex + 22, i), 0.06f);
        if (Ink::SeededRandom(rowIndex + 30, i) < 0.045f) {
            addPole(soldierX, soldierX, 8, 0.08f);
            row.Add(Ink::Shape(Polyline{{soldierX, 8},
                                        {soldierX + 2.6f, 7.6f},
                                        {soldierX + 2, 6.8f},
                                        {soldierX + 2.7f, 5.9f},
                                        {soldierX, 5.6f}},
                               Color{}, 0.05f));
        }
    }
    return row;
}

// The front of a siege tower, in metres.
Mesh PaintSiegeTower(float towerHeight) {
    const Color wood = Color::Bytes(42, 32, 40), lit = Color::Bytes(104, 72, 64), black = Color::Bytes(26, 20, 26);
    Mesh tower = Ink::Gradient({{-3.6f, 0}, {3.6f, 0}, {2.9f, towerHeight}, {-2.9f, towerHeight}}, lit, wood, 0.05f);
    const auto addBeam = [&](glm::vec2 from, glm::vec2 to, float half, Color color) {
        // The normal is the beam's direction turned by 90 degrees and scaled to half the beam's
        // thickness. From (0, 0) to (3, 4) with a half of 0.5 it is (-0.4, 0.3). Both ends must
        // differ, since the length is a divisor.
        const glm::vec2 offset = to - from,
                        normal = glm::vec2(-offset.y, offset.x) * (half / std::hypot(offset.x, offset.y));
        tower.Add(Ink::Shape(Polyline{from - normal, from + normal, to + normal, to - normal}, color, 0.04f));
    };
    // The boards get shorter by 0.028 m per metre on each side, close to the lean of the tower's
    // sides, so their ends stay inside the outline.
    for (float y = 1.2f; y < towerHeight; y += 1.2f)
        addBeam({-3.4f + y * 0.028f, y}, {3.4f - y * 0.028f, y}, 0.05f, black.Faded(0.7f));
    for (const float side : {-1.0f, 1.0f}) {
        addBeam({side * 3.6f, 0}, {side * 2.9f, towerHeight + 0.4f}, 0.2f, black);
        addBeam({side * 2.9f, towerHeight - 5}, {side * -2.8f, towerHeight - 0.4f}, 0.1f, black.Faded(0.8f));
    }
    tower.Add(Ink::Gradient({{-4.3f, towerHeight - 0.2f},
                             {-3.2f, towerHeight + 0.5f},
                             {-1.6f, towerHeight + 2.2f},
                             {1.6f, towerHeight + 2.2f},
                             {3.2f, towerHeight + 0.5f},
                             {4.3f, towerHeight - 0.2f}},
                            Color::Bytes(84, 62, 64), Color::Bytes(40, 30, 38), 0.05f));
    for (int i = 0; i < 4; ++i) {
        // The discs are 1.48 m wide and stand 1.4 m apart, so each slightly covers the one before
        // it.
        const glm::vec2 at(-2.1f + 1.4f * static_cast<float>(i), towerHeight - 3.4f);
        tower.Add(Ink::Gradient(Ink::EllipsePoints(at, glm::vec2(0.74f), 20), Color::Bytes(72, 56, 58), black, 0.04f));
        tower.Add(Ink::Shape(Ink::EllipsePoints(at, glm::vec2(0.2f), 10), Color::Bytes(226, 168, 84), 0.04f));
    }
    return tower;
}

}  // namespace

void Rampart::ShowWaveProgress(int arrivedWaves, int totalWaves) {
    // The first wave still arrives in full night and the last one brings the dawn: with 5 waves,
    // the third gives 2 / 4 = 0.5. The two maxima cover a battle before its first wave and one
    // with a single wave, which stays at 0. arrivedWaves must not exceed totalWaves, because the
    // result is not capped at 1.
    m_targetDawnProgress =
        static_cast<float>(std::max(0, arrivedWaves - 1)) / static_cast<float>(std::max(1, totalWaves - 1));
}

void Rampart::OnFrame() {
    constexpr float DawnPerSecond = 0.08f;  // fraction of the night that passes per second
    const float step = DawnPerSecond * Time::Delta();
    // Clamping the remaining distance to one step works in both directions and ends exactly on the
    // target. With 5 waves, a new wave moves the target by 0.25, which takes about 3 seconds.
    m_dawnProgress += std::clamp(m_targetDawnProgress - m_dawnProgress, -step, step);
}

void Rampart::PaintWithCamera(Painter& painter, const Camera& camera) {
    const float time = Time::IdleAnimationTime();
    // A point 4 km out stands for the horizon. One height is used for the whole width of the
    // screen, which requires that lines along z appear level to this camera.
    const float horizonY = ProjectPoint(camera, -4000, 0, 0).y, parapetY = ProjectPoint(camera, ParapetX, 0, 0).y;
    DrawSky(painter, horizonY);
    DrawArmy(painter, camera, horizonY, parapetY);
    DrawSiegeTowers(painter, camera, time);
    DrawFloor(painter, camera, parapetY);
    DrawParapet(painter, camera);
    DrawFires(painter, camera, time);
}

// The night sky, with the dawn at the horizon.
void Rampart::DrawSky(Painter& painter, float horizonY) const {
    // This puts the middle colour halfway between the horizon and y 360. With the horizon at 200,
    // the colours sit at 360, 280 and 180; the last is below the horizon, where the hills and the
    // plain cover the end of the gradient.
    const float half = (360 - horizonY) / 2;
    const glm::vec2 halfScreen = Screen::HalfSize();
    painter.Draw(
        Ink::FullScreenGradient({{360, MixByDawn(Color::Bytes(18, 21, 42), Color::Bytes(64, 76, 122))},
                                 {horizonY + half, MixByDawn(Color::Bytes(32, 36, 66), Color::Bytes(160, 108, 124))},
                                 {horizonY - 20, MixByDawn(Color::Bytes(62, 64, 100), Color::Bytes(255, 180, 108))}}));
    for (int i = 0; i < 60; ++i) {
        // Fixed seeds keep every star in its place from frame to frame. The stars fill the band
        // from y 230 to the top of the screen and keep 30% of their opacity at full dawn.
        const glm::vec2 starPosition((2 * Ink::SeededRandom(71, i) - 1) * halfScreen.x,
                                     halfScreen.y - (halfScreen.y - 230) * Ink::SeededRandom(72, i));
        const Color starColor = Color::Bytes(255, 246, 224, 170).Faded(1 - 0.7f * m_dawnProgress);
        painter.Ellipse(starPosition, glm::vec2(0.8f + Ink::SeededRandom(73, i)), starColor, starColor.Faded(0.35f));
    }
    // The sun's centre rises from 78 units below the horizon to 10 above it. Its glow grows with
    // the square of the progress, so it is still at a quarter halfway through the night.
    const glm::vec2 sunPosition(-40, horizonY - 78 + 88 * m_dawnProgress);
    Ink::DrawLight(painter, sunPosition, {560, 190},
                   Color::Bytes(255, 196, 120).Faded(m_dawnProgress * m_dawnProgress));
    // The disc is invisible up to a progress of 0.25 and fully opaque from 0.5. The hills are
    // drawn after it and hide its lower part.
    const float sunOpacity = std::clamp((m_dawnProgress - 0.25f) * 4, 0.0f, 1.0f);
    if (sunOpacity > 0)
        painter.Ellipse(sunPosition, glm::vec2(64), Color::Bytes(255, 246, 214).Faded(sunOpacity),
                        Color::Bytes(255, 222, 150).Faded(sunOpacity));

    struct Hill {
        float x;
        glm::vec2 size;
        int seed;
    };
    constexpr Hill hills[] = {{-560, {460, 92}, 3},  {-180, {430, 66}, 11}, {150, {380, 50}, 7}, {560, {470, 88}, 19},
                              {-380, {300, 58}, 23}, {-810, {310, 66}, 31}, {810, {310, 74}, 37}};
    static const std::vector<Mesh> meshes = [&] {
        std::vector<Mesh> newMeshes;
        for (const Hill& hill : hills) {
            Mesh mesh = Land::PaintMountain(hill.size, hill.seed, 0, true);
            // White points leave the colour to the tint in the loop below, which changes with the
            // dawn, while the mesh is built once. The opacity is raised but capped: 0.5 becomes
            // 0.7, and 0.8 becomes 1.
            for (Color& color : mesh.colors) color = Color{1, 1, 1, std::min(1.0f, color.a * 1.4f)};
            newMeshes.push_back(mesh);
        }
        return newMeshes;
    }();
    for (size_t i = 0; i < meshes.size(); ++i) {
        painter.Push({hills[i].x, horizonY - 8});
        painter.Draw(meshes[i], MixByDawn(Color::Bytes(38, 40, 68), Color::Bytes(98, 72, 94)));
        painter.Pop();
    }
}

// The plain below the wall with rows of soldiers and torches.
void Rampart::DrawArmy(Painter& painter, const Camera& camera, float horizonY, float parapetY) const {
    const glm::vec2 screen = Screen::Size();
    // The extra 4 units make the box reach 2 units past the horizon and the parapet line, so that
    // no seam shows there.
    painter.Box({0, (horizonY + parapetY) / 2}, {screen.x, horizonY - parapetY + 4}, 0,
                MixByDawn(Color::Bytes(58, 58, 86), Color::Bytes(230, 150, 106)),
                MixByDawn(Color::Bytes(40, 38, 58), Color::Bytes(124, 82, 82)));
    // The order from far to near lets closer rows cover those behind them. It also matters for the
    // formula below, which takes the first distance as the farthest and the last as the nearest.
    static constexpr std::array RowDistances{620.0f, 430.0f, 300.0f, 215.0f, 155.0f, 112.0f, 82.0f};
    static const std::vector<Mesh> rows = [] {
        std::vector<Mesh> newMeshes;
        for (int i = 0; i < static_cast<int>(RowDistances.size()); ++i) newMeshes.push_back(PaintArmyRow(i));
        return newMeshes;
    }();
    for (size_t i = 0; i < RowDistances.size(); ++i) {
        // Runs from 0 for the farthest row to 1 for the nearest. The logarithm spreads the shades
        // more evenly, as the distances shrink by ratios: the row at 215 gets about 0.52, where a
        // linear scale would give 0.75.
        const float near =
            1 - std::log(RowDistances[i] / RowDistances.back()) / std::log(RowDistances.front() / RowDistances.back());
        const Color far = MixByDawn(Color::Bytes(46, 46, 72), Color::Bytes(188, 122, 108));
        const Color close = MixByDawn(Color::Bytes(24, 23, 38), Color::Bytes(84, 56, 68));
        const glm::vec3 rowBase(24 - RowDistances[i], PlainY, 0);
        PushTransformAtPoint(painter, camera, rowBase);
        painter.Draw(rows[i], Color::Mix(far, close, near));
        painter.Pop();
        // The torches are spread over the width of the screen and not over the row, so they are
        // drawn in screen units after Pop. Their height of 3 to 4 m above the plain therefore
        // needs the scale of the row once more.
        const float unitsPerMeter = camera.UnitsPerMeter(1) / camera.ToScreen(rowBase).z;
        const float y = ProjectPoint(camera, rowBase.x, rowBase.y, 0).y, radius = 0.8f + 1.9f * near;
        const int number = static_cast<int>(i);
        for (int k = 0; k < 24; ++k) {
            const glm::vec2 torchPosition((Ink::SeededRandom(82 + number, k) * 2 - 1) * (screen.x / 2 + 20),
                                          y + unitsPerMeter * (3 + Ink::SeededRandom(83, k)));
            painter.Ellipse(torchPosition, glm::vec2(radius * 6), Color::Bytes(255, 130, 50, 90),
                            Color::Bytes(255, 130, 50, 0));
            painter.Ellipse(torchPosition, {radius, radius * 1.5f}, Color::Bytes(255, 240, 190),
                            Color::Bytes(255, 180, 90));
        }
    }
}

// Siege towers at the wall.
void Rampart::DrawSiegeTowers(Painter& painter, const Camera& camera, float time) const {
    struct Tower {
        glm::vec3 basePoint;
        float towerHeight;
    };
    constexpr Tower towers[] = {{{-52, PlainY, 30}, 23}, {{-44, PlainY, -38}, 22.5f}, {{-24, PlainY, 13.5f}, 21.5f}};
    // The meshes must have the same order and heights as the towers above, since the banner, the
    // opening and the soldiers are placed by towerHeight.
    static const Mesh meshes[] = {PaintSiegeTower(23), PaintSiegeTower(22.5f), PaintSiegeTower(21.5f)};
    for (size_t i = 0; i < std::size(towers); ++i) {
        const float towerHeight = towers[i].towerHeight;
        PushTransformAtPoint(painter, camera, towers[i].basePoint);
        painter.Draw(meshes[i], Color::Mix(Color{0.8f, 0.8f, 0.9f, 1}, Color{}, m_dawnProgress));
        painter.Push({0, towerHeight + 2.1f});
        // Adding the tower's z shifts the time, so that the banners do not wave in step.
        Props::DrawBanner(painter, 4.6f, Color::Bytes(58, 44, 52), Color::Bytes(26, 20, 26),
                          time + towers[i].basePoint.z);
        painter.Pop();
        // Only the last tower, which is the nearest to the wall, has a lit opening with soldiers.
        // They have to come after the tower's mesh to be visible on it.
        if (i + 1 == std::size(towers)) {
            painter.Box({0, towerHeight - 6.4f}, {4, 3.4f}, 0, Color::Bytes(255, 176, 90), Color::Bytes(150, 74, 44));
            for (int soldier = 0; soldier < 3; ++soldier) {
                painter.Push({-1.2f + 1.2f * static_cast<float>(soldier),
                              towerHeight - 7.1f - 0.2f * static_cast<float>(soldier % 2)});
                Ink::DrawDisc(painter, {.material = Ink::DiscMaterial::Lacquer, .signColor = Ink::Paper}, 0.72f, "");
                painter.Pop();
            }
        }
        painter.Pop();
    }
}

void Rampart::DrawFloor(Painter& painter, const Camera& camera, float parapetY) const {
    const glm::vec2 halfScreen = Screen::HalfSize();
    // The box fills the screen from the parapet line down to the lower edge. With half a height of
    // 360 and the line at 100, its centre is at -130 and its height 460, so it spans 100 to -360.
    painter.Box({0, (parapetY - halfScreen.y) / 2}, {2 * halfScreen.x, parapetY + halfScreen.y}, 0,
                MixByDawn(Color::Bytes(122, 102, 106), Color::Bytes(176, 142, 124)),
                MixByDawn(Color::Bytes(48, 44, 60), Color::Bytes(76, 63, 74)));
    const Color jointColor = Color::Bytes(56, 44, 52, 90);
    // The floor itself is a flat gradient. Its depth comes from these joints, whose ends are
    // projected one by one, and the ones across the wall also get thicker towards the viewer.
    for (float z = -61.2f; z <= 61; z += 3.4f)
        painter.Line(ProjectPoint(camera, ParapetX, 0, z), ProjectPoint(camera, 15, 0, z), 1, 2.4f, jointColor);
    for (float x = ParapetX + 2; x < 16; x += 2.6f)
        painter.Line(ProjectPoint(camera, x, 0, -60), ProjectPoint(camera, x, 0, 60), 1.6f, 1.6f, jointColor);
}

void Rampart::DrawParapet(Painter& painter, const Camera& camera) const {
    constexpr float WallHeight = 1.5f, MerlonHeight = 1.3f, WallThickness = 1, WallHalfLength = 70;
    const Color faceColor = Color::Bytes(92, 76, 90), lowerFaceColor = Color::Bytes(64, 54, 70),
                jointColor = Color::Bytes(56, 44, 52, 110);
    const Color litColor = MixByDawn(Color::Bytes(196, 150, 130), Color::Bytes(240, 190, 146)),
                dimColor = Ink::Darkened(litColor, 0.12f);
    // A vertical or horizontal surface between two points along the wall.
    const auto drawSlab = [&](float from, float to, float low, float high, bool isHorizontal, Color above,
                              Color below) {
        // A horizontal slab has equal low and high, and gets its extent from the back edge, which
        // lies one wall thickness farther out. A vertical one stays at ParapetX and extends from
        // low to high.
        const float back = isHorizontal ? ParapetX - WallThickness : ParapetX;
        painter.Fan(std::array{ProjectPoint(camera, back, high, from), ProjectPoint(camera, back, high, to),
                               ProjectPoint(camera, ParapetX, low, to), ProjectPoint(camera, ParapetX, low, from)},
                    std::array{above, above, below, below});
    };
    drawSlab(-WallHalfLength, WallHalfLength, WallHeight, WallHeight, true, litColor, dimColor);
    drawSlab(-WallHalfLength, WallHalfLength, 0, WallHeight, false, faceColor, lowerFaceColor);
    // Merlons are 2.6 m long with gaps of 1.6 m. The last one starts at 66.4 and ends at 69,
    // within the wall's half length of 70. They are drawn after the wall, whose top they partly
    // cover.
    for (float z = -68; z < 68; z += 4.2f) {
        drawSlab(z, z + 2.6f, WallHeight + MerlonHeight, WallHeight + MerlonHeight, true, litColor, dimColor);
        drawSlab(z, z + 2.6f, WallHeight, WallHeight + MerlonHeight, false, faceColor, Ink::Darkened(faceColor, 0.15f));
    }
    for (const float y : {0.5f, 1.0f})
        painter.Line(ProjectPoint(camera, ParapetX, y, -WallHalfLength),
                     ProjectPoint(camera, ParapetX, y, WallHalfLength), 1, 1, jointColor);
}

// Beacon, braziers and the player's flags.
void Rampart::DrawFires(Painter& painter, const Camera& camera, float time) const {
    constexpr float MetersPerUnit = 0.088f;  // metres per interface unit of the beacon's mesh
    PushTransformAtPoint(painter, camera, {ParapetX - 1, 0, -14.4f});
    Ink::DrawLight(painter, {0, 9}, {11, 9}, Color::Bytes(255, 140, 60, 210));
    // The first transform works in metres, this one in the units of the beacon's mesh. The mesh
    // begins at y -16, which is 1.4 m at this scale, so the shift puts its foot at the level of
    // the floor.
    painter.Push({0, 1.4f}, 0, glm::vec2(MetersPerUnit));
    Beacon::Draw(painter, true, time);
    painter.Pop();
    painter.Pop();
    for (const float z : {-23.0f, 2.6f, 22.0f}) {
        PushTransformAtPoint(painter, camera, {ParapetX + 1.6f, 0, z});
        Ink::DrawLight(painter, {0, 0}, {9, 3}, Color::Bytes(255, 176, 96, 170));
        painter.Push({-6, 2.4f});
        Props::DrawBanner(painter, 5.4f, Ink::Red, Color::Bytes(50, 38, 34), time + z);
        painter.Pop();
        // The z values turn into 7, 32 and 52, a different number for each brazier.
        Props::DrawBrazier(painter, 3, time, static_cast<int>(z) + 30);
        painter.Pop();
    }
}
