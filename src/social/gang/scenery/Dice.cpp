/*
 * Draws dice as cubes in perspective that fly from a cup into a bowl, and paints the hall, table,
 * bowl and cup around them. Show, Hide, ShowWithAni and SlideTo set numbers and progress values;
 * OnAnimate moves these on by the frame time, and Draw works out position, size and rotation from
 * them. Progress runs from 0 to 1, where 1 means finished, so a die at rest needs no flag of its
 * own. The background functions keep no state except meshes, which are built on the first call and
 * then reused.
 */
#include "social/gang/scenery/Dice.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/trigonometric.hpp>

#include "platform/base/Numbers.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Fade.h"
#include "platform/ui/Screen.h"

// --- Drawing one die in perspective

namespace {

using Rotation = glm::mat3;

constexpr float DieSize = 94;
constexpr glm::vec2 CupOpening{-176, 220};  // opening of the cup, relative to the bowl

// The yaw is in radians and turns the die around its vertical axis only, so the side with the
// thrown number stays on top.
struct RestingPose {
    glm::vec2 position;
    float yaw;
};
// Positions in the bowl, sorted from back to front.
constexpr std::array<RestingPose, 6> RestingPoses{
    RestingPose{{-160, 50}, 0.3f}, {{-2, 78}, -0.32f},  {{156, 46}, 0.42f},
    {{-164, -66}, 0.85f},          {{-4, -46}, -0.16f}, {{152, -72}, 0.7f}};

// Each glm::rotate multiplies on the right, so a point is turned by yaw first, then by pitch, then
// by roll. Changing the order of the calls changes how a flying die tumbles.
Rotation MakeRotation(float yaw, float pitch = 0, float roll = 0) {
    glm::mat4 rotation = glm::rotate(glm::mat4(1), roll, glm::vec3(0, 0, 1));
    rotation = glm::rotate(rotation, pitch, glm::vec3(1, 0, 0));
    return Rotation(glm::rotate(rotation, yaw, glm::vec3(0, 1, 0)));
}

// Projection: x to the right, y away from the viewer, z up.
constexpr float CameraTilt = glm::radians(52.0f);
// A larger y moves a point up the screen by cos 52° = 0.616 per unit, a larger z moves it down by
// sin 52° = 0.788. The top normal (0, 1, 0) thus lands at (0, 0.616).
glm::vec2 ProjectPoint(const glm::vec3& point) {
    return {point.x, point.y * std::cos(CameraTilt) - point.z * std::sin(CameraTilt)};
}
// For a unit normal this is the cosine of its angle to the viewing direction, so a positive value
// means that the side faces the viewer: 0.788 for the top of an unrotated die, 0.616 for its
// front.
float NearnessToCamera(const glm::vec3& point) {
    return point.y * std::sin(CameraTilt) + point.z * std::cos(CameraTilt);
}

// Paints on a plane in space, given by its projected right and up vectors. Two transforms are enough for any such view.
template <class Paint>
void DrawOnPlane(Painter& painter, glm::vec2 center, glm::vec2 right, glm::vec2 up, Paint paint) {
    // Splits the 2x2 matrix with the columns right and up into a scaled rotation and a scaled
    // reflection. Their lengths and angles give the matrix as turn, scale along the axes, turn.
    // For the top of an unrotated die, right is (1, 0) and up is (0, 0.788): the lengths are 0.894
    // and 0.106, the scales 1 and 0.788, and both angles 0.
    const glm::vec2 rotationPart((right.x + up.y) / 2, (right.y - up.x) / 2),
        reflectionPart((right.x - up.y) / 2, (right.y + up.x) / 2);
    const float rotationScale = glm::length(rotationPart), reflectionScale = glm::length(reflectionPart);
    const float rotationAngle = std::atan2(rotationPart.y, rotationPart.x),
                reflectionAngle = std::atan2(reflectionPart.y, reflectionPart.x);
    painter.Push(center, glm::degrees((rotationAngle + reflectionAngle) / 2),
                 {rotationScale + reflectionScale, rotationScale - reflectionScale});
    // The inner turn acts on the painted shapes before the outer scale does, which is what
    // produces the skew. Swapping the two pushes would give another shape.
    painter.Push({0, 0}, glm::degrees((rotationAngle - reflectionAngle) / 2));
    paint();
    painter.Pop();
    painter.Pop();
}

void DrawDieFace(Painter& painter, int number) {
    const auto drawPip = [&](float x, float y, float radius, bool isRed) {
        const Color color = isRed ? Color::Bytes(196, 40, 34) : Color::Bytes(44, 38, 36);
        // The pale disc is slightly larger and shifted to the lower right, so a light rim stays
        // visible beside the pip and makes it look sunken.
        painter.Ellipse({x + 0.02f, y - 0.02f}, glm::vec2(radius * 1.06f), Color::Bytes(255, 255, 250, 200),
                        Color::Bytes(255, 255, 250, 200));
        painter.Ellipse({x, y}, glm::vec2(radius), Ink::Darkened(color, 0.3f), color);
    };
    constexpr float PipOffset = 0.25f;
    // The highest number is shown as a red seal with a character, so the pip code below only has
    // to handle the smaller numbers.
    if (number == Dice::SideCount) {
        painter.Ellipse({0, 0}, {0.44f, 0.44f}, Color::Bytes(214, 52, 42), Color::Bytes(172, 32, 28));
        painter.Ring({0, 0}, {0.4f, 0.4f}, 0.025f, Color::Bytes(255, 214, 130));
        painter.Text({0, 0}, "张", 0.6f, Color::Bytes(255, 236, 196));
        return;
    }
    if (number == 1) return drawPip(0, 0, 0.2f, true);
    const bool isRed = number == 4;
    // Pips add up from the centre and two diagonals: 3 is the centre plus one diagonal, 4 is both
    // diagonals, 5 is both plus the centre.
    if (number % 2) drawPip(0, 0, 0.1f, isRed);
    drawPip(-PipOffset, PipOffset, 0.1f, isRed), drawPip(PipOffset, -PipOffset, 0.1f, isRed);
    if (number > 3) drawPip(PipOffset, PipOffset, 0.1f, isRed), drawPip(-PipOffset, -PipOffset, 0.1f, isRed);
}

// The convex hull of a rotated cube, with rounded corners.
Ink::Polyline ProjectedOutline(const Rotation& rotation, float size) {
    std::vector<glm::vec2> corners;
    // The three lowest bits of i choose the signs of x, y and z; i = 5 gives (0.5, -0.5, 0.5).
    for (int i = 0; i < 8; ++i)
        corners.push_back(ProjectPoint(rotation * (glm::vec3(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1) * 0.5f)) *
                          size);
    // The hull is built by walking through the corners from left to right and back, which works
    // only on sorted points. The y value settles the order of corners with equal x.
    std::ranges::sort(corners, {}, [](glm::vec2 corner) { return std::pair(corner.x, corner.y); });
    Ink::Polyline convexHull;
    const auto addHalfHull = [&](auto begin, auto end) {  // adds one half of the hull to the outline
        // Points before this index belong to the other half and must not be popped by this one.
        const size_t firstPoint = convexHull.size();
        for (auto it = begin; it != end; ++it) {
            while (convexHull.size() >= firstPoint + 2) {
                const glm::vec2 lastEdge = convexHull.back() - convexHull[convexHull.size() - 2],
                                newEdge = *it - convexHull[convexHull.size() - 2];
                // A positive cross product is a left turn, so the point in between stays. On a
                // right turn or a straight line it is dropped, which also removes duplicates.
                if (lastEdge.x * newEdge.y - lastEdge.y * newEdge.x > 0) break;
                convexHull.pop_back();
            }
            convexHull.push_back(*it);
        }
        // The last point of a half is the first of the other half, so it is left out here to keep
        // it from appearing twice.
        convexHull.pop_back();
    };
    addHalfHull(corners.begin(), corners.end());
    addHalfHull(corners.rbegin(), corners.rend());
    Ink::Polyline roundedOutline;
    for (size_t i = 0; i < convexHull.size(); ++i) {
        const glm::vec2 corner = convexHull[i];
        const auto pointTowards = [&](glm::vec2 neighbour) {
            // The lower limit prevents a division by zero if two corners coincide.
            const float length = std::max(glm::length(neighbour - corner), 1e-3f);
            // Rounding starts 17% of the die's size away from the corner, about 16 units for a
            // size of 94, but at most halfway along the edge, so that neighbouring curves can't
            // overlap.
            return corner + (neighbour - corner) * std::min(size * 0.17f / length, 0.5f);
        };
        const glm::vec2 from = pointTowards(convexHull[(i + convexHull.size() - 1) % convexHull.size()]),
                        to = pointTowards(convexHull[(i + 1) % convexHull.size()]);
        // A quadratic Bézier curve in seven points, with the corner as its control point. A hull
        // of six corners becomes an outline of 42 points.
        for (int k = 0; k <= 6; ++k) {
            const float t = static_cast<float>(k) / 6;
            roundedOutline.push_back(glm::mix(glm::mix(from, corner, t), glm::mix(corner, to, t), t));
        }
    }
    return roundedOutline;
}

// Draws a die whose top side had this number before the rotation. Opposite sides add up to seven.
void DrawDie(Painter& painter, glm::vec2 center, float size, const Rotation& rotation, int number) {
    // The front and right numbers must be neither the top number nor its opposite, nor clash with
    // each other. For a 5 on top, the front is 1 and the right 3, leaving 2, 6 and 4 for the sides
    // opposite. For a 3, the right becomes 2, since 3 and 4 are taken.
    const int frontFaceNumber = number == 1 || number == 6 ? 2 : 1,
              rightFaceNumber = number == 3 || number == 4 ? (frontFaceNumber == 1 ? 2 : 5) : 3;
    struct DieSide {
        glm::vec3 normal, right, up;
        int number;
    };
    // In each row the cross product of right and up is the normal. A new or changed row must keep
    // to this, or its pips and character appear mirrored.
    const DieSide sides[] = {
        {{0, 1, 0}, {1, 0, 0}, {0, 0, -1}, number},          {{0, -1, 0}, {1, 0, 0}, {0, 0, 1}, 7 - number},
        {{0, 0, 1}, {1, 0, 0}, {0, 1, 0}, frontFaceNumber},  {{0, 0, -1}, {-1, 0, 0}, {0, 1, 0}, 7 - frontFaceNumber},
        {{1, 0, 0}, {0, 0, -1}, {0, 1, 0}, rightFaceNumber}, {{-1, 0, 0}, {0, 0, 1}, {0, 1, 0}, 7 - rightFaceNumber}};
    const glm::vec3 lightDirection = glm::normalize(glm::vec3(-0.35f, 0.85f, 0.4f));
    painter.Push(center);
    // The outline lies under the sides and fills the gaps that their rounded corners leave along
    // the edges of the cube.
    painter.Draw(Ink::Shape(ProjectedOutline(rotation, size), Color::Bytes(214, 184, 138), 1.2f));
    for (const DieSide& side : sides) {
        const glm::vec3 normal = rotation * side.normal;
        // Skips sides seen from behind or almost edge-on. The remaining sides of a cube don't
        // overlap on the screen, so they need no sorting by depth.
        if (NearnessToCamera(normal) <= 0.03f) continue;
        // The light stays fixed while the normal turns with the die, so the sides change
        // brightness as it tumbles. An unrotated top gets about 0.89.
        const float brightness = std::clamp(0.25f + 0.75f * glm::dot(normal, lightDirection), 0.0f, 1.0f);
        const Color color = Color::Mix(Color::Bytes(186, 144, 98), Color::Bytes(255, 248, 228), brightness);
        DrawOnPlane(painter, ProjectPoint(normal * 0.5f) * size, ProjectPoint(rotation * side.right) * size,
                    ProjectPoint(rotation * side.up) * size, [&] {
                        painter.Box({0, 0}, {0.99f, 0.99f}, 0.17f, Ink::Lightened(color, 0.1f), color);
                        DrawDieFace(painter, side.number);
                    });
    }
    painter.Pop();
}

}  // namespace

// Puts the die at rest in its own place at once, undoing an earlier SlideTo. A number out of range
// hides it; a valid one also ends a fade that is still running.
void Dice::Show(int num) {
    StopAnimation();
    m_bowlSlot = -1;
    if (num < 1 || num > SideCount) return Hide();
    m_shownNumber = num;
    m_hiddenOpacity = 0;
}

void Dice::Hide() {
    // Without this return, a second call would overwrite the number being faded out with 0 and
    // start the fade again.
    if (m_shownNumber == 0) return;
    m_hiddenNumber = std::exchange(m_shownNumber, 0);
    m_hiddenOpacity = 1;
}

void Dice::ShowWithAni(int num, int throwIndex) {
    // A die that already shows the highest number stays where it is and isn't thrown again.
    if (m_shownNumber == SideCount) return;
    // Show must come first, because it ends running animations and would otherwise reset the delay
    // and flight set below.
    Show(num);
    // Dice fly one after another: with throwIndex 2, a die waits for two flights before its own
    // begins.
    m_secondsUntilThrow = static_cast<float>(throwIndex) * FlightSeconds;
    m_flightProgress = 0;
}

void Dice::SlideTo(int slot) {
    // The start must be read before the slot and the progress change, since CurrentPosition
    // depends on both. A die redirected in the middle of a slide thus goes on from where it is,
    // without a jump.
    m_slideStartPosition = CurrentPosition();
    m_bowlSlot = slot;
    m_slideProgress = 0;
}

void Dice::StopAnimation() {
    m_secondsUntilThrow = 0;
    m_flightProgress = m_slideProgress = 1;
}

void Dice::OnAnimate() {
    const float frameSeconds = Time::Delta();
    m_slideProgress = std::min(1.0f, m_slideProgress + frameSeconds / 0.4f);
    m_hiddenOpacity = std::max(0.0f, m_hiddenOpacity - frameSeconds / Fade::DefaultSeconds);
    if (m_secondsUntilThrow > 0) {
        m_secondsUntilThrow -= frameSeconds;
    } else {
        m_flightProgress = std::min(1.0f, m_flightProgress + frameSeconds / FlightSeconds);
    }
}

// A negative slot means the die's own place, given by index. Either value must be a valid index
// into RestingPoses. Once the slide is finished, the start position no longer has any effect.
glm::vec2 Dice::CurrentPosition() const {
    const glm::vec2 slotPosition = RestingPoses[static_cast<size_t>(m_bowlSlot < 0 ? index : m_bowlSlot)].position;
    return glm::mix(m_slideStartPosition, slotPosition, glm::smoothstep(0.0f, 1.0f, m_slideProgress));
}

void Dice::Draw(Painter& painter) {
    if (m_shownNumber != 0) {
        // A die waiting for its throw stays invisible, although its number is already set.
        if (m_secondsUntilThrow <= 0) DrawWithNumber(painter, m_shownNumber);
    } else if (m_hiddenOpacity > 0) {
        painter.Push({0, 0}, 0, {1, 1}, m_hiddenOpacity);
        DrawWithNumber(painter, m_hiddenNumber);
        painter.Pop();
    }
}

void Dice::DrawWithNumber(Painter& painter, int number) const {
    const RestingPose& restingPose = RestingPoses[static_cast<size_t>(m_bowlSlot < 0 ? index : m_bowlSlot)];
    const glm::vec2 position = CurrentPosition();
    // The height is 0 at both ends of the flight and 1 in the middle.
    const float remainingFlight = 1 - m_flightProgress, height = 4 * m_flightProgress * remainingFlight;
    if (number == SideCount) {
        // The glow appears only in the last quarter of the flight: it is 0 up to a progress of
        // 0.75 and full on landing.
        const float glowOpacity = std::clamp(m_flightProgress * 4 - 3, 0.0f, 1.0f);
        Ink::DrawLight(painter, position - glm::vec2(0, 22), {112, 72},
                       Color::Bytes(255, 168, 20).WithAlpha(glowOpacity));
    }
    // The shadow waits at the place of landing instead of following the die; it shrinks from 1.4
    // times its size and darkens as the die arrives.
    painter.Ellipse(position + glm::vec2(8, -34), glm::vec2(68, 32) * (1 + 0.4f * remainingFlight),
                    Color::Bytes(60, 60, 80).WithAlpha(0.55f * m_flightProgress), Color::Bytes(60, 60, 80, 0));
    if (remainingFlight <= 0) return DrawDie(painter, position, DieSize, MakeRotation(restingPose.yaw), number);
    // A parabola from the cup to the die's position; the rotation slows down, and a trail follows the die.
    const auto flightPosition = [&](float flightProgress) {
        return glm::mix(CupOpening, position, flightProgress) +
               glm::vec2(0, 4 * flightProgress * (1 - flightProgress) * 90);
    };
    const glm::vec2 diePosition = flightPosition(m_flightProgress);
    // Draws the trail from its oldest, thinnest and faintest piece to the newest. Pieces start
    // 0.05 of the flight apart but are 0.06 long, so they overlap without gaps. The limit at 0
    // keeps the trail from reaching back beyond the cup.
    for (int i = 6; i > 0; --i) {
        const float trailProgress = std::max(0.0f, m_flightProgress - 0.05f * static_cast<float>(i));
        painter.Line(flightPosition(trailProgress), flightPosition(std::max(0.0f, trailProgress + 0.06f)),
                     70 - 8 * static_cast<float>(i), 78 - 8 * static_cast<float>(i),
                     Color::Bytes(255, 214, 122, 60 - 8 * i));
    }
    Ink::DrawLight(painter, diePosition, glm::vec2(130), Color::Bytes(255, 200, 90, 180));
    // The size is half at the cup, 1.2 times in the middle of the flight and exactly 1 on landing.
    // The extra rotation also runs out to 0, so the die passes into its resting pose without a
    // jump.
    DrawDie(painter, diePosition, DieSize * (0.5f + 0.5f * m_flightProgress + 0.45f * height),
            MakeRotation(restingPose.yaw + 7 * remainingFlight, 5 * remainingFlight, -6 * remainingFlight), number);
}

// --- Background of the dice game: the gang's hall at night, with the table and the bowl

namespace DiceTable {

static constexpr Color PorcelainBlue = Color::Bytes(52, 84, 140);

void DrawHall(Painter& painter) {
    Ink::DrawWallGradient(painter, {0, 0}, {Screen::Full, 720}, Color::Bytes(36, 27, 26), Color::Bytes(58, 38, 32));
    // Built once, so it may depend only on constants; the wall behind it uses the screen width and
    // is therefore drawn anew each time.
    static const Mesh windowLattice = [] {  // windows with moonlight behind them
        Mesh mesh;
        const Color woodColor = Color::Bytes(48, 32, 28);
        const auto addBar = [&](float left, float right, float top, float bottom, Color topColor, Color bottomColor) {
            mesh.Add(
                Ink::Gradient({{left, top}, {right, top}, {right, bottom}, {left, bottom}}, topColor, bottomColor));
        };
        for (const float windowX : {-430.0f, 430.0f}) {
            // The pane goes into the mesh before the bars, so that they lie on top of it.
            addBar(windowX - 130, windowX + 130, 330, 130, Color::Bytes(70, 76, 96), Color::Bytes(98, 92, 100));
            for (int i = 0; i <= 8; ++i)
                addBar(windowX - 132.5f + 32.5f * static_cast<float>(i),
                       windowX - 127.5f + 32.5f * static_cast<float>(i), 330, 130, woodColor, woodColor);
            for (int i = 0; i <= 6; ++i)
                addBar(windowX - 132, windowX + 132, 132.5f + 33.3f * static_cast<float>(i),
                       127.5f + 33.3f * static_cast<float>(i), woodColor, woodColor);
        }
        return mesh;
    }();
    painter.Draw(windowLattice);
    for (const float lanternX : {-236.0f, 236.0f}) Decor::DrawLantern(painter, {lanternX, 236}, 34, true, 250);
    Ink::DrawLight(painter, {0, 250}, {250, 180}, Color::Bytes(255, 170, 90, 170));
}

void DrawTable(Painter& painter) {
    // The dark ellipse lies 18 units lower than the table top, so a strip of it shows below as the
    // table's edge.
    painter.Ellipse({0, -268}, {880, 452}, Color::Bytes(40, 18, 16), Color::Bytes(40, 18, 16));
    painter.Ellipse({0, -250}, {880, 446}, Color::Bytes(132, 44, 34), Color::Bytes(78, 26, 22));
    painter.Ring({0, -250}, {858, 432}, 2.5f, Ink::Gold.Faded(0.6f));
    Ink::DrawLight(painter, {0, -40}, {620, 300}, Color::Bytes(255, 190, 110, 150));
}

// The porcelain bowl that the dice fall into.
void DrawBowl(Painter& painter) {
    painter.Ellipse({10, -74}, {370, 200}, Ink::Black.WithAlpha(0.6f), Ink::Black.WithAlpha(0));
    static const Mesh outerSide = [] {
        Ink::Polyline outline;
        std::vector<Color> colors;
        for (int i = 0; i <= 40; ++i) {
            // The angle runs through the lower half of an ellipse only; depth is 0 at the rim and
            // 1 at the lowest point, where y is -248. The opening drawn later reaches down to -206
            // and leaves the rest visible as the bowl's wall.
            const float angle = Pi * (1 + static_cast<float>(i) / 40), depth = std::abs(std::sin(angle));
            outline.emplace_back(std::cos(angle) * 344, -204 * depth * (0.45f + 0.55f * depth) - 44 * depth);
            colors.push_back(
                Color::Mix(Color::Bytes(250, 250, 244), Color::Bytes(150, 152, 160),
                           std::clamp(0.35f + outline.back().x / 760 - outline.back().y / 900, 0.0f, 1.0f)));
        }
        return Ink::Shape(outline, colors, 1.5f);
    }();
    static const Mesh leafWreath = [] {
        Mesh mesh;
        for (int i = 0; i < 36; ++i) {
            // The leaves stand 10 degrees apart along the ellipse, and their middle points bend
            // outwards and inwards in turn.
            const float angle = static_cast<float>(i) * Pi / 18, leafSide = i % 2 ? 1.0f : -1.0f;
            const glm::vec2 direction(std::cos(angle), std::sin(angle)),
                leafCenter(direction.x * 306, direction.y * 175 - 8), leafVector(-direction.y * 20, direction.x * 12);
            mesh.Add(Ink::Line(
                Ink::Curve(std::array{leafCenter - leafVector, leafCenter + direction * glm::vec2(9, 6) * leafSide,
                                      leafCenter + leafVector}),
                6, PorcelainBlue.Faded(0.75f), 0.3f, 1));
        }
        return mesh;
    }();
    // From here on the order matters: each layer covers part of the one before, and the wreath
    // must follow the inner ellipses or they would hide it.
    painter.Draw(outerSide);
    painter.Ellipse({0, 0}, {348, 206}, Color::Bytes(252, 252, 248), Color::Bytes(246, 246, 240));
    painter.Ring({0, 0}, {343, 202}, 4, PorcelainBlue);
    painter.Ellipse({0, -2}, {330, 193}, Color::Bytes(236, 238, 236), Color::Bytes(190, 194, 202));
    painter.Ellipse({0, -16}, {286, 158}, Color::Bytes(252, 252, 246), Color::Bytes(222, 224, 226));
    painter.Draw(leafWreath);
    painter.Ring({0, -16}, {286, 158}, 1.5f, PorcelainBlue.Faded(0.5f));
}

// Draws around the cup's own middle, so the caller has to move the painter to the right place
// first.
void DrawDiceCup(Painter& painter) {
    constexpr Color WoodColor = Color::Bytes(176, 122, 66);
    painter.Fan(std::array{glm::vec2(-40, 52), glm::vec2(40, 52), glm::vec2(34, -50), glm::vec2(-34, -50)},
                std::array{Ink::Lightened(WoodColor, 0.3f), Ink::Darkened(WoodColor, 0.4f),
                           Ink::Darkened(WoodColor, 0.5f), Ink::Lightened(WoodColor, 0.15f)});
    painter.Ellipse({0, -50}, {34, 11}, Ink::Darkened(WoodColor, 0.35f), Ink::Darkened(WoodColor, 0.45f));
    // The upper band is 79.4 wide and the lower one 74.6, following the cup as it narrows towards
    // the bottom.
    for (const float y : {30.0f, -30.0f})
        painter.Box({0, y}, {77 + y * 0.08f, 7}, 0, Color::Bytes(150, 40, 34), Color::Bytes(104, 30, 26));
    painter.Ellipse({0, 52}, {40, 14}, Ink::Lightened(WoodColor, 0.3f), Ink::Lightened(WoodColor, 0.05f));
    painter.Ellipse({0, 52}, {34, 10.5f}, Color::Bytes(50, 30, 22), Color::Bytes(78, 48, 32));
}

void DrawDarkCorners(Painter& painter) {
    static const Mesh vignette = [] {
        constexpr int Steps = 48;
        Mesh mesh;
        for (int i = 0; i < Steps; ++i) {
            const float angle = static_cast<float>(i) * 2 * Pi / Steps;
            const glm::vec2 direction(std::cos(angle), std::sin(angle));
            // Each step adds three vertices: a transparent one on the inner ellipse and two dark
            // ones further out. The darkness grows between the first two and then stays even out
            // to the edge.
            const int firstVertex =
                mesh.Add(glm::vec2(0, -40) + direction * glm::vec2(430, 300), Color::Bytes(20, 10, 10, 0));
            for (const float size : {1.0f, 1.5f})
                mesh.Add(glm::vec2(0, -40) + direction * size * glm::vec2(900, 620), Color::Bytes(20, 10, 10, 235));
            // The modulo closes the ring: the last step starts at vertex 141 and joins vertex 0.
            // This requires that the mesh contains nothing but these vertices.
            const int nextVertex = (firstVertex + 3) % (3 * Steps);
            mesh.AddQuad(firstVertex, firstVertex + 1, nextVertex + 1, nextVertex);
            mesh.AddQuad(firstVertex + 1, firstVertex + 2, nextVertex + 2, nextVertex + 1);
        }
        return mesh;
    }();
    painter.Draw(vignette);
}

}  // namespace DiceTable
