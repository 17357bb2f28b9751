/*
 * Runs the clock of short effects and decides how each look is painted. OnAnimate advances the
 * clock, and PaintWithCamera then stores which way the effect faces. Beam, Stream and Sweep are
 * projected with the camera here; the other looks go through the base renderer and Paint, which
 * fills a ParticlePicture and calls the function that StyleOf names for the look. The layer from
 * StyleOf also sets the draw order and whether the picture follows the jump of a piece. InkTrail
 * is separate: it records where it was drawn in each frame and paints dabs between those points.
 */
#include "platform/field/Particles.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "platform/field/EffectPlace.h"
#include "platform/field/ParticlePicture.h"
#include "platform/field/Piece.h"
#include "platform/scene/Time.h"

void Particles::Play() {
    m_isPlaying = true;
    // The clock starts below zero, and nothing is painted until it reaches zero. With a startDelay
    // of 0.2 and a length of 0.6, the effect shows from 0.2 to 0.8 seconds after this call.
    m_elapsedSeconds = -startDelay;
}

void Particles::Stop() {
    // Hides the effect at once, because both paint methods return while it is not playing. The
    // clock keeps its value until Play resets it.
    m_isPlaying = false;
}

void Particles::Play(GameObject* object) {
    for (Particles* particles : object->FindAllInSubtree<Particles>()) particles->Play();
}

void Particles::Stop(GameObject* object) {
    for (Particles* particles : object->FindAllInSubtree<Particles>()) particles->Stop();
}

void Particles::Advance(float seconds) {
    if (!m_isPlaying) return;
    m_elapsedSeconds += seconds;
    // A length of zero or less means that the effect has no end of its own and plays until Stop.
    if (length <= 0 || m_elapsedSeconds < length) return;
    // Keeps the remainder so that a loop does not drift: at a length of 0.6, a clock of 0.65
    // continues at 0.05. The start delay is not repeated.
    if (isLooping)
        m_elapsedSeconds = std::fmod(m_elapsedSeconds, length);
    else
        m_isPlaying = false;
}

int Particles::DrawOrder() const {
    // The steps match those of Piece::DrawOrder, where a standing body has an offset of 0, a
    // falling one 1 and one that lies on the ground -1.
    switch (ParticlePicture::StyleOf(look).layer) {
        case ParticlePicture::DrawLayer::Behind: return drawOrder - 1;
        case ParticlePicture::DrawLayer::AtRim: return drawOrder;
        default: return drawOrder + 1;
    }
}

const Piece* Particles::BodyPiece() const {
    return Place() ? Place()->BodyPiece() : nullptr;
}

// Effects attached to a body are drawn at the height of its piece, which may stand on a horse.
glm::vec3 Particles::DrawOffset() const {
    glm::vec3 drawOffset = Renderer::DrawOffset();
    const bool isOnBody = ParticlePicture::StyleOf(look).layer == ParticlePicture::DrawLayer::OnBody;
    // Adding the difference in height cancels the effect's own height, so that only the height of
    // the piece counts.
    if (const Piece* piece = isOnBody ? BodyPiece() : nullptr)
        drawOffset.y += piece->gameObject->Position().y - gameObject->Position().y;
    return drawOffset;
}

void Particles::OnAnimate() {
    Advance(usesUnscaledTime ? Time::UnscaledDelta() : Time::Delta());
}

void Particles::Paint(Painter& painter) {
    const auto drawFrame = ParticlePicture::StyleOf(look).draw;
    if (!drawFrame || !m_isPlaying || m_elapsedSeconds < 0) return;
    // Without a length there is nothing to divide by, so progress stays at 0.
    const float progress = length > 0 ? std::clamp(m_elapsedSeconds / length, 0.0f, 1.0f) : 0;
    constexpr float UsualPieceSize = 2.4f, RelativeFaceHeight = 0.46f, RelativeFaceRadius = 0.45f;
    const Piece* piece = BodyPiece();
    // Measures of the piece are divided by the effect's own scale, since the picture is described
    // in the effect's scaled units: a piece 2.4 wide counts as 1.2 for an effect with scale 2. The
    // lower bound avoids division by zero. The face fractions above equal those in
    // Piece::FaceCircleAt and must change together with them.
    const float ownScale = std::max(gameObject->Scale().x, 0.01f),
                pieceSize = piece ? piece->Width() / ownScale : UsualPieceSize,
                pieceHeight = piece ? (piece->DrawnPosition().y - DrawnPosition().y) / ownScale : 0;
    const ParticlePicture frame{.painter = painter,
                                .tint = Tinted(color),
                                .size = size,
                                .radius = size / 2,
                                .progress = progress,
                                .opacity = isLooping ? 1 : 1 - progress * progress,
                                .facingSign = m_facingSign,
                                .isLooping = isLooping,
                                .faceCenter = {0, pieceHeight + RelativeFaceHeight * pieceSize},
                                .faceRadius = RelativeFaceRadius * pieceSize};
    const ParticlePicture::DrawLayer layer = ParticlePicture::StyleOf(look).layer;
    // What remains after this check is AtRim and OnBody with a known piece; those two are shifted
    // with it below.
    if (!piece || layer == ParticlePicture::DrawLayer::Behind || layer == ParticlePicture::DrawLayer::Above) {
        (frame.*drawFrame)();
        return;
    }
    // Effects at a piece also move with its jumps. Lasting ones disappear when it falls.
    painter.Push(piece->JumpOffset() * piece->gameObject->Scale().x / ownScale, 0, glm::vec2(1),
                 isLooping ? 1 - piece->FallenFraction() : 1);
    (frame.*drawFrame)();
    painter.Pop();
}

void Particles::PaintWithCamera(Painter& painter, const Camera& camera) {
    // Must come before the base call below, because Paint and DrawSweep read the sign.
    m_facingSign = glm::dot(gameObject->Forward(), camera.gameObject->Right()) < 0 ? -1 : 1;
    if (look != Look::Beam && look != Look::Stream && look != Look::Sweep) {
        Renderer::PaintWithCamera(painter, camera);
        return;
    }
    if (!m_isPlaying || m_elapsedSeconds < 0) return;
    // Falls evenly from 1 to 0, unlike the curve in Paint. DrawBeam and DrawSweep also turn it
    // back into elapsed time as 1 - opacity, so a different curve here would change their motion
    // too.
    const float opacity = isLooping ? 1 : 1 - m_elapsedSeconds / std::max(length, 0.01f);
    if (look == Look::Sweep) {
        DrawSweep(painter, camera, opacity);
    } else {
        DrawBeam(painter, camera, opacity);
    }
}

// Draws a beam or a stream from the rim of one drawn body to that of the other.
void Particles::DrawBeam(Painter& painter, const Camera& camera, float opacity) {
    const auto* place = dynamic_cast<const EffectPlace*>(Place());
    const glm::vec3 position = DrawnPosition();
    // Without an EffectPlace, or when it has no ends to offer, the beam runs forward from the
    // effect's own position over beamLengthScale.
    const auto [start, end] = (place ? place->DrawnEnds() : std::nullopt)
                                  .value_or(std::pair(position, position + gameObject->Forward() * beamLengthScale));
    const glm::vec3 startOnScreen = camera.ToScreen(start), endOnScreen = camera.ToScreen(end);
    // The z of a screen point is its distance from the camera. If either end is too near, the
    // whole beam is dropped, not clipped.
    if (startOnScreen.z < camera.nearPlane || endOnScreen.z < camera.nearPlane) return;
    const float unitsPerMeter = camera.UnitsPerMeter(startOnScreen.z);
    const glm::vec2 difference = glm::vec2(endOnScreen) - glm::vec2(startOnScreen);
    const float distance = glm::length(difference), faceRadius = 1.1f * unitsPerMeter;
    // Each end is shortened by one faceRadius below, so a smaller distance would swap the ends.
    // This also keeps zero out of the division. At 50 units per metre the radius is 55: a distance
    // of 300 leaves a stroke of 190, and one below 110 draws nothing.
    if (distance < 2 * faceRadius) return;  // between overlapping bodies, or from a body to itself
    if (look == Look::Stream) {
        ParticlePicture::DrawStream(painter, glm::vec2(startOnScreen), glm::vec2(endOnScreen), unitsPerMeter,
                                    1 - opacity, Tinted(color));
        return;
    }
    const glm::vec2 direction = difference / distance, from = glm::vec2(startOnScreen) + direction * faceRadius,
                    to = glm::vec2(endOnScreen) - direction * faceRadius;
    const float width = size * 0.15f * unitsPerMeter;
    painter.Line(from, to, width, width * 0.4f, Tinted(color).Faded(opacity));
    painter.Line(from, to, width * 0.35f, width * 0.1f, Ink::Paper.WithAlpha(opacity));
}

// A bright blade sweeps over the sector within the first third of the effect. The ground behind it stays dark for a
// moment.
void Particles::DrawSweep(Painter& painter, const Camera& camera, float opacity) {
    constexpr int SliceCount = 32, BladeSlices = 14;
    // The bodies are drawn in a line, so the sector lies along it.
    const glm::vec3 forward = camera.gameObject->Right() * m_facingSign;
    // Turning forward by a right angle on the ground gives sideways; their dot product is zero.
    const glm::vec3 center = DrawnPosition(), sideways(forward.z, 0, -forward.x);
    const auto pointAt = [&](int i, float radiusFraction) {
        // Maps slice borders 0 to 32 onto the sector. With a half angle of 45, border 0 lies at
        // -45 degrees, 16 straight ahead and 32 at 45.
        const float angle = glm::radians(sweepHalfAngle) * (2 * static_cast<float>(i) / SliceCount - 1);
        return camera.ToScreen(center +
                               (forward * std::cos(angle) + sideways * std::sin(angle)) * (size / 2 * radiusFraction));
    };
    const Color sweepColor = Tinted(color);
    // Counts slices passed by the blade. After a third of the time it reaches 46, which is the 32
    // slices plus the 14 of the blade's tail, so the tail has then left the sector.
    const float front = (1 - opacity) * 3 * (SliceCount + BladeSlices);
    // Draws the slices of a ring whose width depends on the position behind the blade's front.
    const auto drawRing = [&](auto&& innerFractionAt, const Color& innerColor, const Color& outerColor) {
        for (int i = 0; i < std::min(static_cast<int>(front), SliceCount); ++i) {
            const float innerStart = innerFractionAt(i), innerEnd = innerFractionAt(i + 1);
            // The ring has no width here, as behind the tail of the blade.
            if (innerStart >= 1 && innerEnd >= 1) continue;
            const glm::vec3 a = pointAt(i, innerStart), b = pointAt(i, 1), c = pointAt(i + 1, 1),
                            d = pointAt(i + 1, innerEnd);
            if (std::min({a.z, b.z, c.z, d.z}) < camera.nearPlane) continue;
            painter.Fan(std::array{glm::vec2(a), glm::vec2(b), glm::vec2(c), glm::vec2(d)},
                        std::array{innerColor, outerColor, outerColor, innerColor});
        }
    };
    const auto bladeRing = [&](float width) {
        // Captures by value, because width is a parameter that is gone when the returned function
        // is called. With front at 20 and a width of 0.36, slice 13 is half faded: its inner edge
        // lies at 0.82 of the radius, and from slice 6 back the edge is at 1.
        return [=](int i) {
            return 1 - width * std::clamp(1 - (front - static_cast<float>(i)) / BladeSlices, 0.0f, 1.0f);
        };
    };
    drawRing([](int) { return 0.3f; }, sweepColor.WithAlpha(0), sweepColor.Faded(0.4f * opacity * opacity));
    drawRing(bladeRing(0.36f), sweepColor, sweepColor);
    drawRing(bladeRing(0.3f), Ink::Paper.WithAlpha(0.6f), Color{});
}

void InkTrail::OnEnable() {
    Renderer::OnEnable();
    // Otherwise an effect that is enabled again would draw a stroke from its old position to the
    // new one.
    m_trailPoints.clear();
}

void InkTrail::OnAnimate() {
    // Ageing comes before the new point is added, so that the front of the trail has age 0 and the
    // list stays ordered by age.
    for (Point& point : m_trailPoints) point.age += Time::Delta();
    std::erase_if(m_trailPoints, [&](const Point& point) { return point.age > seconds; });
    m_trailPoints.push_back({DrawnPosition(), 0});
}

void InkTrail::PaintWithCamera(Painter& painter, const Camera& camera) {
    // Draws brush dabs along the path of the effect.
    const Color trailColor = Tinted(color).Faded(0.4f);
    for (size_t i = 1; i < m_trailPoints.size(); ++i) {
        const Point &from = m_trailPoints[i - 1], &to = m_trailPoints[i];
        const float opacity = 1 - to.age / std::max(seconds, 0.01f);
        // Dabs lie about 0.3 widths apart: at a width of 0.35, a step of 1 metre gets 9. At least
        // one is drawn when the effect stands still, and the cap of 24 limits the work after a
        // long step, where the dabs move further apart.
        const int dabCount =
            std::clamp(static_cast<int>(glm::distance(from.position, to.position) / (width * 0.3f)), 1, 24);
        for (int dabIndex = 0; dabIndex < dabCount; ++dabIndex) {
            // The fraction never reaches 1, so the end of a segment is left to the first dab of
            // the next one.
            const glm::vec3 screenPosition =
                camera.ToScreen(glm::mix(from.position, to.position, static_cast<float>(dabIndex) / dabCount));
            if (screenPosition.z < camera.nearPlane) continue;
            const float radius = width / 2 * (0.15f + 0.85f * opacity) * camera.UnitsPerMeter(screenPosition.z);
            painter.Ellipse({screenPosition.x, screenPosition.y}, {radius, radius * 0.8f}, trailColor,
                            trailColor.Faded(opacity));
        }
    }
}
