/*
 * Paints a landscape as layered flat shapes placed by the camera's perspective. BattleScenery
 * holds a paint function and, whenever it is painted, builds a Landscape that captures the
 * camera's axes, height and travel and the current time; the paint function then calls the drawing
 * methods on it. Rows, strokes and creases are numbered by their place in metres, and the number
 * seeds their random variations, so they keep their look while the camera passes. Nothing is
 * sorted by depth here: what is drawn later covers what came before.
 */
#include "platform/field/Landscape.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>

#include "platform/base/Numbers.h"
#include "platform/field/Piece.h"
#include "platform/scene/Time.h"
#include "platform/ui/Ink.h"
#include "platform/ui/Screen.h"

namespace {

constexpr float Overlap = 2;  // between neighbouring areas, so that no gap shows while the camera shakes

// A stroke that is thin at both ends.
void DrawTaperedStroke(Painter& painter, glm::vec2 from, glm::vec2 to, float width, const Color& color) {
    const glm::vec2 thickestPoint = glm::mix(from, to, 0.4f);
    painter.Line(from, thickestPoint, 0, width, color);
    painter.Line(thickestPoint, to, width, 0, color);
}

}  // namespace

// Takes one snapshot of camera and clock, so a new instance is needed once the camera has moved.
// The axes, the height and the scale must be set before the horizon, since ToScreen() reads them.
Landscape::Landscape(Painter& painterToUse, const Camera& camera) : painter(painterToUse), m_camera(camera) {
    const GameObject& cameraObject = *camera.gameObject;
    m_right = cameraObject.Right(), m_up = cameraObject.Up(), m_forward = cameraObject.Forward();
    // The right axis turned by 90 degrees on the ground: (1, 0, 0) gives (0, 0, 1). Unlike
    // m_forward, it stays level when the camera tilts.
    m_groundForward = {-m_right.z, 0, m_right.x};
    m_cameraHeight = cameraObject.Position().y;
    m_cameraTravelDistance = glm::dot(cameraObject.Position(), m_right);
    m_unitsPerMeter = camera.UnitsPerMeter(1);
    // A ground point 100 km away is far enough to stand for the horizon.
    horizonY = ToScreen(0, 0, 1e5f).y;
    time = Time::IdleAnimationTime();
    m_halfScreenSize = Screen::HalfSize();
}

// Projects a point, given by its offset to the side, its height and its distance; z of the result is the distance.
glm::vec3 Landscape::ToScreen(float sideOffset, float height, float distance) const {
    const glm::vec3 offset =
        m_right * sideOffset + m_groundForward * distance + glm::vec3(0, height - m_cameraHeight, 0);
    // The lower limit keeps points beside or behind the camera from dividing by zero or flipping
    // to the other side of the screen.
    const float depth = std::max(glm::dot(offset, m_forward), 0.5f);
    return {glm::dot(offset, m_right) * m_unitsPerMeter / depth, glm::dot(offset, m_up) * m_unitsPerMeter / depth,
            depth};
}

void Landscape::DrawSky(Color topColor, Color bottomColor) {
    // The box runs from the upper screen edge to 2 units below the horizon, so that ground drawn
    // after it leaves no gap.
    const float height = m_halfScreenSize.y - horizonY + Overlap;
    painter.Box({0, m_halfScreenSize.y - height / 2}, {2 * m_halfScreenSize.x, height}, 0, topColor, bottomColor);
}

void Landscape::DrawSunOrMoon(glm::vec2 position, float radius, Color discColor, Color glowColor) {
    position.y += horizonY;
    painter.Ellipse(position, glm::vec2(radius * 3.6f), glowColor.Faded(0.6f), glowColor.WithAlpha(0));
    painter.Ellipse(position, glm::vec2(radius * 1.7f), glowColor, glowColor.WithAlpha(0));
    painter.Ellipse(position, glm::vec2(radius), discColor, discColor);
}

// Clouds drift in an endless lane that is 600 units wider than the largest screen, each at its own
// speed. A growing drift moves them to the left, as does a camera moving to the right. The numbers
// seed to seed + 5 select the random sequences, so two layers with seeds closer than 6 share some
// of them.
void Landscape::DrawClouds(float heightAboveHorizon, Color color, int seed) {
    const float cloudDrift = time * 3 + m_cameraTravelDistance * 0.8f;
    for (int i = 0; i < 11; ++i) {
        const float length = 180 + 320 * Ink::SeededRandom(seed, i);
        constexpr float LaneWidth = Screen::MaxSize.x + 600;
        const float x =
            std::fmod(Ink::SeededRandom(seed + 1, i) * LaneWidth + cloudDrift * (0.5f + Ink::SeededRandom(seed + 2, i)),
                      LaneWidth);
        const glm::vec2 position(LaneWidth / 2 - x, horizonY + heightAboveHorizon + 45 * static_cast<float>(i % 3) +
                                                        20 * Ink::SeededRandom(seed + 3, i));
        if (std::abs(position.x) > m_halfScreenSize.x + length) continue;
        for (int strandIndex = 0; strandIndex < 3; ++strandIndex) {
            const float strandRandom = Ink::SeededRandom(seed + 4, 3 * i + strandIndex);
            const glm::vec2 from =
                position + glm::vec2(-length * (0.3f + 0.4f * strandRandom), 6.0f * static_cast<float>(strandIndex));
            DrawTaperedStroke(painter, from,
                              from + glm::vec2(length * (0.6f + 0.5f * strandRandom), 4 - 8 * strandRandom),
                              5 + 9 * Ink::SeededRandom(seed + 5, 3 * i + strandIndex), color);
        }
    }
}

// Converts x to metres at the range's distance and adds the camera's travel, so that distant
// ranges pass more slowly. The weights of the three waves, 0.62, 0.26 and 0.12, sum to 1, which
// keeps the result within 0 to 1 as long as each wave is.
float Landscape::RelativeHillHeight(const HillRange& ridge, float x) const {
    const float hillPosition = (x * ridge.distance / m_unitsPerMeter + m_cameraTravelDistance) / ridge.width;
    const auto ridgeNoiseAt = [&](float noisePosition,
                                  int octave) {  // noise: smooth for soft hills, with sharp peaks for crags
        const float wave = 0.5f + 0.5f * Ink::Wave(ridge.seed * 7 + octave, noisePosition);
        // A wave of 0.5 becomes a sharp peak of 1, while 0 and 1 both become 0; roughness blends
        // the plain wave with this folded one.
        return glm::mix(wave, 1 - std::abs(2 * wave - 1), ridge.roughness);
    };
    const float relativeHeight = 0.62f * ridgeNoiseAt(hillPosition, 0) + 0.26f * ridgeNoiseAt(hillPosition * 2.3f, 1) +
                                 0.12f * ridgeNoiseAt(hillPosition * 5.9f, 2);
    // Measured on the screen, so the valley stays in the middle while the hills pass. At x = 210
    // with a valley depth of 1, the factor is 0.5 squared, so a quarter of the height remains.
    const float distanceFromCenter = std::clamp(std::abs(x) / 420, 0.0f, 1.0f);
    return relativeHeight * glm::mix(1.0f, distanceFromCenter * distanceFromCenter, ridge.valleyDepth);
}

// Builds the range from strips 10 units wide, with a gradient from the ridge down to the ground
// line at that distance. An outline colour with alpha 0, the default, leaves out both the contour
// and the creases.
void Landscape::DrawHills(const HillRange& ridge, Color topColor, Color baseColor, Color outlineColor) {
    constexpr float Step = 10;
    const float baseY = ToScreen(0, 0, ridge.distance).y, heightScale = ridge.height * m_unitsPerMeter / ridge.distance;
    const float endX = std::ceil(m_halfScreenSize.x / Step) * Step;
    float leftY = baseY + heightScale * RelativeHillHeight(ridge, -endX);
    for (float x = -endX; x < endX; x += Step) {
        const float rightY = baseY + heightScale * RelativeHillHeight(ridge, x + Step);
        // A strip one unit high that fades out upwards smooths the edge of the ridge.
        const std::array<glm::vec2, 4> softEdge = {
            {{x, leftY + 1}, {x + Step, rightY + 1}, {x + Step, rightY}, {x, leftY}}};
        painter.Fan(softEdge, std::array{topColor.WithAlpha(0), topColor.WithAlpha(0), topColor, topColor});
        const std::array<glm::vec2, 4> slopeQuad = {{{x, leftY}, {x + Step, rightY}, {x + Step, baseY}, {x, baseY}}};
        painter.Fan(slopeQuad, std::array{topColor, topColor, baseColor, baseColor});
        if (outlineColor.a > 0) painter.Line({x, leftY}, {x + Step, rightY}, 1.6f, 1.6f, outlineColor);
        leftY = rightY;
    }
    if (outlineColor.a == 0) return;
    // Lines that run down from the peaks.
    const float spacing = 0.22f * ridge.width, visibleHalfWidth = m_halfScreenSize.x * ridge.distance / m_unitsPerMeter;
    // Creases are numbered by their place along the battlefield. With a travel of 100 m, 50 m
    // visible to each side and a spacing of 11 m, i runs from 4 to 13.
    for (int i = static_cast<int>(std::floor((m_cameraTravelDistance - visibleHalfWidth) / spacing));
         static_cast<float>(i) * spacing < m_cameraTravelDistance + visibleHalfWidth; ++i) {
        const float x =
            ((static_cast<float>(i) + 0.7f * Ink::SeededRandom(ridge.seed, i)) * spacing - m_cameraTravelDistance) *
            m_unitsPerMeter / ridge.distance;
        // The crease leans towards the lower side: where the ridge rises to the right, it runs
        // down to the left.
        const float peakHeight = heightScale * RelativeHillHeight(ridge, x),
                    leanDirection = RelativeHillHeight(ridge, x + 12) > RelativeHillHeight(ridge, x) ? -1 : 1;
        if (peakHeight < 24) continue;
        const float creaseHeight = peakHeight * (0.2f + 0.4f * Ink::SeededRandom(ridge.seed + 1, i));
        const glm::vec2 from(x, baseY + peakHeight - 3),
            bendPoint = from + glm::vec2(leanDirection * creaseHeight * 0.12f, -creaseHeight * 0.5f);
        painter.Line(from, bendPoint, 1.8f, 1.3f, outlineColor.Faded(0.5f));
        painter.Line(bendPoint, bendPoint + glm::vec2(leanDirection * creaseHeight * 0.26f, -creaseHeight * 0.5f), 1.3f,
                     0, outlineColor.Faded(0.5f));
    }
}

// Two gradients meet halfway down in the same colour. With the horizon at 60 and a half screen
// height of 360, the upper box spans 60 to -150 and the lower one -148 to -360, which covers the
// seam.
void Landscape::DrawGround(Color farColor, Color nearColor) {
    const float halfHeight = (horizonY + m_halfScreenSize.y) / 2;
    const Color middleColor = Color::Mix(farColor, nearColor, 0.6f);
    painter.Box({0, horizonY - halfHeight / 2}, {2 * m_halfScreenSize.x, halfHeight}, 0, farColor, middleColor);
    painter.Box({0, (halfHeight + Overlap) / 2 - m_halfScreenSize.y}, {2 * m_halfScreenSize.x, halfHeight + Overlap}, 0,
                middleColor, nearColor);
}

void Landscape::DrawGroundStrokes(Color color, float length, int seed) {
    constexpr float Step = 1.17f;
    // Starting at -2 adds rows at 8.8 and 10.3 m but leaves the index, and so the random seeds, of
    // the rows from 12 m onwards unchanged.
    int rowIndex = m_halfScreenSize.y > Screen::MinSize.y / 2 ? -2 : 0;  // a tablet shows more ground in front
    for (float distance = 12 * std::pow(Step, static_cast<float>(rowIndex)); distance < 90;
         distance *= Step, ++rowIndex) {
        const float spacing = distance * 0.34f;
        const float visibleHalfWidth = m_halfScreenSize.x * distance / m_unitsPerMeter + length;
        for (int i = static_cast<int>(std::floor((m_cameraTravelDistance - visibleHalfWidth) / spacing));
             i * spacing < m_cameraTravelDistance + visibleHalfWidth; ++i) {
            const float randomOffset = Ink::SeededRandom(seed + rowIndex, i),
                        variation = Ink::SeededRandom(seed + rowIndex + 100, i);
            const float sideOffset = (static_cast<float>(i) + randomOffset) * spacing - m_cameraTravelDistance;
            // The shift of up to 14 % stays below the step of 17 % between rows, so that rows look
            // uneven but don't run into each other.
            const glm::vec3 from = ToScreen(sideOffset, 0, distance * (1 + 0.14f * variation));
            const float strokeLength = length * (0.4f + variation) * m_unitsPerMeter / from.z;
            DrawTaperedStroke(painter, {from.x, from.y}, {from.x + strokeLength, from.y},
                              std::max(1.2f, 60 * (0.5f + randomOffset) / from.z),
                              color.Faded(0.35f + 0.65f * variation));
        }
    }
}

// Strokes move apart quadratically, from 4 units below the horizon for i = 0 to 204 for i = 25, as
// evenly spaced waves do in perspective. The sine lets each shimmer between 60 and 100 % of its
// length.
void Landscape::DrawLightReflection(float x, Color color) {
    for (int i = 0; i < 26; ++i) {
        const float distanceBelowHorizon = 4 + 0.32f * static_cast<float>(i * i);
        const float halfLength =
            (18 + 70 * Ink::SeededRandom(1, i)) * (0.8f + 0.2f * std::sin(time * 2 + static_cast<float>(i)));
        const float centerX = x + 50 * (Ink::SeededRandom(2, i) - 0.5f);
        DrawTaperedStroke(painter, {centerX - halfLength, horizonY - distanceBelowHorizon},
                          {centerX + halfLength, horizonY - distanceBelowHorizon}, 1.5f + 0.13f * static_cast<float>(i),
                          color.Faded(1 - static_cast<float>(i) / 26));
    }
}

void Landscape::DrawRippleRings(Color color) {
    for (const Piece* piece : Piece::All()) {
        if (piece->isRider || !m_camera.Shows(piece->gameObject->layer)) continue;
        glm::vec3 position = piece->DrawnPosition();
        const float heightAboveWater = std::max(position.y, 0.0f);
        // Rings stay on the water at height 0 while a piece is in the air; 1 m up, their opacity
        // is halved.
        position.y = 0;
        const glm::vec3 screenPosition = m_camera.ToScreen(position);
        if (screenPosition.z < m_camera.nearPlane) continue;
        const float widthOnScreen = piece->Width() * m_unitsPerMeter / screenPosition.z;
        for (int ringIndex = 0; ringIndex < 2; ++ringIndex) {
            // A ring takes 2.5 s, the second runs half a cycle behind, and the id keeps pieces out
            // of step. The sine below makes the opacity 0 at both ends of the cycle, so that the
            // restart doesn't show.
            const float ringProgress = std::fmod(
                time * 0.4f + 0.5f * static_cast<float>(ringIndex) + 0.37f * static_cast<float>(piece->Id()), 1.0f);
            painter.Ring({screenPosition.x, screenPosition.y},
                         glm::vec2(1, 0.22f) * widthOnScreen * (0.5f + 0.4f * ringProgress), 1.6f,
                         color.Faded(std::sin(Pi * ringProgress) / (1 + heightAboveWater)));
        }
    }
}

// Two gradients joined at the ground line: full colour there, fading out over the given height
// above it and over half as much below.
void Landscape::DrawMist(float distance, float height, Color color) {
    const float bottomY = ToScreen(0, 0, distance).y, topY = bottomY + height * m_unitsPerMeter / distance;
    painter.Box({0, (bottomY + topY) / 2}, {2 * m_halfScreenSize.x, topY - bottomY}, 0, color.WithAlpha(0), color);
    painter.Box({0, bottomY - (topY - bottomY) / 4}, {2 * m_halfScreenSize.x, (topY - bottomY) / 2}, 0, color,
                color.WithAlpha(0));
}

// Origin and scale are pushed for each object, so drawObject must pop whatever it pushes. The
// index can be negative and belongs to a place on the battlefield, so a look derived from it stays
// with the object.
void Landscape::DrawObjectRow(const ObjectRow& row, const std::function<void(int)>& drawObject) {
    const float visibleHalfWidth = m_halfScreenSize.x * row.distance / m_unitsPerMeter + 1.5f * row.spacing;
    for (int i = static_cast<int>(std::floor((m_cameraTravelDistance - visibleHalfWidth - row.offset) / row.spacing));
         static_cast<float>(i) * row.spacing + row.offset < m_cameraTravelDistance + visibleHalfWidth; ++i) {
        const float randomizedIndex =
            static_cast<float>(i) + row.positionRandomness * (Ink::SeededRandom(41, i) - 0.5f);
        const glm::vec3 basePoint =
            ToScreen(randomizedIndex * row.spacing + row.offset - m_cameraTravelDistance, 0, row.distance);
        painter.Push({basePoint.x, basePoint.y}, 0, glm::vec2(m_unitsPerMeter / basePoint.z));
        drawObject(i);
        painter.Pop();
    }
}

// Computes each position afresh from the particle's index, the time and the camera's travel, so no
// particle has to be stored.
void Landscape::DrawFallingParticles(const FallingParticles& particles, Color color) {
    const glm::vec2 screen = Screen::Size(), wrapArea = screen + 60.0f;
    // The count is for a 16:9 screen. Larger ones get more particles, so that they are equally dense.
    const int count = static_cast<int>(std::lround(static_cast<float>(particles.count) * screen.x * screen.y /
                                                   (Screen::MinSize.x * Screen::MinSize.y)));
    for (int i = 0; i < count; ++i) {
        const float nearness = 0.5f + Ink::SeededRandom(31, i);  // particles near the camera are larger and faster
        glm::vec2 position = glm::vec2(Ink::SeededRandom(32, i), Ink::SeededRandom(33, i)) * wrapArea +
                             particles.speed * nearness * time;
        position.x +=
            particles.swayWidth * std::sin(time * (1 + Ink::SeededRandom(34, i)) + 6 * Ink::SeededRandom(35, i)) -
            m_cameraTravelDistance * 8 * nearness;
        // floor() also brings negative positions back: with a width of 1340, -5 becomes 1335.
        // After centring, particles wrap 30 units outside the screen edges.
        position -= wrapArea * glm::floor(position / wrapArea);
        position -= wrapArea / 2.0f;
        const float size = particles.size * nearness;
        if (particles.areDrawnAsStreaks)
            painter.Line(position, position + particles.speed * 0.035f * nearness, 0, size,
                         color.Faded(nearness / 1.5f));
        else
            painter.Ellipse(position,
                            {size, size * (0.6f + 0.4f * std::abs(std::sin(time * 2 + static_cast<float>(i))))}, color,
                            color.Faded(0.5f));
    }
}

// The draw orders place the scenery before and after the renderers between -100 and 100 that the
// same camera shows. behind must be set, because PaintWithCamera() calls it unchecked; inFront may
// be null.
void BattleScenery::Add(DrawFunction behind, DrawFunction inFront) {
    const auto addScenery = [](const char* name, DrawFunction paint, int drawOrder) {
        auto* scenery = GameObject::CreateWith<BattleScenery>(name);
        scenery->m_drawScenery = paint;
        scenery->drawOrder = drawOrder;
        scenery->gameObject->layer = Layer;
    };
    addScenery("Place", behind, -100);
    if (inFront) addScenery("Air", inFront, 100);
}

void BattleScenery::PaintWithCamera(Painter& painter, const Camera& camera) {
    Landscape landscape(painter, camera);
    m_drawScenery(landscape);
}
