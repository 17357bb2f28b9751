/*
 * Animates and paints the round body of a character. In each frame OnAnimate turns the animator's
 * current clip and time into a pose, blends it with the one drawn before, lets a raised body drop,
 * and reserves the screen area of the face. PaintWithCamera then updates the facing sign, and
 * Paint draws shadow, glow, disc and outline from the stored pose. The sign is also read when the
 * next pose is computed. Enabled pieces are listed in a shared vector.
 */
#include "platform/field/Piece.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Numbers.h"
#include "platform/base/ReportBug.h"
#include "platform/field/DrawnPlace.h"
#include "platform/scene/Time.h"
#include "platform/ui/ClearAreas.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Widget.h"

namespace {

constexpr Color IvoryColor = Color::Bytes(250, 240, 216);

// Pointers without ownership. OnEnable adds a piece and OnDisable removes it, so the order is that
// of enabling.
std::vector<Piece*> s_activePieces;

}  // namespace

// Returns the live list. Enabling or disabling a piece while looping over it invalidates the
// iterators.
const std::vector<Piece*>& Piece::All() {
    return s_activePieces;
}

void Piece::OnCreate() {
    // An animator that is already set is kept. If none is found either, UpdatePose does nothing.
    if (!animator) animator = gameObject->FindInAncestors<Animator>();
}

void Piece::OnEnable() {
    Renderer::OnEnable();
    s_activePieces.push_back(this);
    m_isInWindow = gameObject->FindInAncestors<Widget>() != nullptr;
    m_pose = {};
    m_remainingFallHeight = m_fallSpeed = 0;
    // An empty name tells UpdatePose that there is no earlier pose, so the first clip after
    // enabling starts without a blend.
    m_poseClipName.clear();
}

void Piece::OnDisable() {
    Renderer::OnDisable();
    std::erase(s_activePieces, this);
}

void Piece::OnParentChange() {
    Renderer::OnParentChange();
    m_isInWindow = gameObject->FindInAncestors<Widget>() != nullptr;
}

glm::vec3 Piece::DrawOffset() const {
    // The fall shifts only the drawing; the object itself keeps its position.
    return Renderer::DrawOffset() + glm::vec3(0, m_remainingFallHeight, 0);
}

float Piece::HealthBarHeightInJump() const {
    // Takes the top of the lifted face if that is higher than the usual place: its centre is at
    // 0.46 of the size and its radius is 0.45. With size 2.4, an offset of 0.7 and scale 1, that
    // is 0.7 + 2.184 = 2.884.
    return std::max(HealthBarHeight(), m_pose.offset.y + size * (0.46f + 0.45f * m_pose.scale.y));
}

void Piece::StartFallFrom(float height) {
    // Adds to a fall that is still under way and leaves its speed unchanged. A negative height
    // starts the body below its place, from where UpdateFall raises it.
    m_remainingFallHeight += height;
}

void Piece::UpdateFall() {
    constexpr float Gravity = 44;  // metres per second squared, as in a knock-up
    if (m_remainingFallHeight < 0) {
        // Closes a share of the gap in each frame: from -1, a frame of 0.05 s leads to -0.6. The
        // limit of 1 keeps a long frame from overshooting zero.
        m_remainingFallHeight -= m_remainingFallHeight * std::min(1.0f, 8 * Time::Delta());
        return;
    }
    // Speed grows before the height shrinks, and returns to 0 in the frame after landing, so that
    // the next fall starts from rest. A drop of 2 metres takes about 0.3 s.
    m_fallSpeed = m_remainingFallHeight > 0 ? m_fallSpeed + Gravity * Time::Delta() : 0;
    m_remainingFallHeight = std::max(0.0f, m_remainingFallHeight - m_fallSpeed * Time::Delta());
}

Piece::FaceCircle Piece::FaceCircleAt(const glm::vec3& position, const Camera& camera) const {
    const glm::vec3 screenCenter = camera.ToScreen(position + glm::vec3(0, 0.46f * Width(), 0));
    return {screenCenter, 0.45f * Width() * camera.UnitsPerMeter(screenCenter.z), screenCenter.z};
}

int Piece::DrawOrder() const {
    // A body that lies flat goes below the standing ones, while one that is still falling goes
    // above them. The comparison with exactly 1 works because the clip caps its progress at 1 and
    // the blend weight ends at 0.
    return drawOrder + (m_pose.fallenFraction == 1 ? -1 : IsFallen() || isInFrontOfOthers ? 1 : 0);
}

void Piece::OnAnimate() {
    // The pose comes first, because KeepFaceClear needs the jump of this frame. Pieces inside a
    // widget get a pose but neither fall nor reserve space for the face.
    UpdatePose();
    if (m_isInWindow) return;
    UpdateFall();
    KeepFaceClear();
}

// Keeps numbers and the health bars of others away from the face.
void Piece::KeepFaceClear() const {
    const Camera* camera = Camera::Main();
    if (!camera || !camera->Shows(gameObject->layer) || IsFallen() || carriesRider) return;
    const glm::vec3 jumpOffset(0, m_pose.offset.y * gameObject->Scale().y, 0);
    const FaceCircle face = FaceCircleAt(DrawnPosition() + jumpOffset, *camera);
    // Leaves out faces behind the camera.
    if (face.distance > 0) ClearAreas::Add({face.center, face.radius});
}

// Blends from the drawn pose into that of a clip that starts, or starts over, with a different one.
void Piece::UpdatePose() {
    constexpr float BlendSeconds = 0.1f;
    if (!animator) return;
    const Pose pose = ComputeClipPose();
    // A clip time that jumps back means a new run: an attack restarted at 0.4 s blends from the
    // pose it had reached.
    const bool isSameClipRun = m_poseClipName == animator->Current() && m_poseClipTime <= animator->ClipSeconds();
    if (m_poseClipName.empty()) {
        m_previousPoseWeight = 0;
    } else if (!isSameClipRun) {
        m_previousPoseWeight = 1;
        // Stores how far the drawn pose is from the new one. Added back at a falling weight, it
        // starts from what was on screen, even in the middle of another blend, while the new clip
        // already moves. With frames of 0.02 s the weight goes 0.8, 0.6 and so on to 0.
        m_previousMinusNewPose = m_pose.AddWeighted(pose, -1);
    }
    m_poseClipName = animator->Current();
    m_poseClipTime = animator->ClipSeconds();
    // The blend follows the same clock as the animator, so that both slow down together.
    m_previousPoseWeight =
        std::max(0.0f, m_previousPoseWeight -
                           (animator->usesUnscaledTime ? Time::UnscaledDelta() : Time::Delta()) / BlendSeconds);
    m_pose = pose.AddWeighted(m_previousMinusNewPose, m_previousPoseWeight);
}

Piece::Pose Piece::ComputeClipPose() const {
    Pose pose;
    const std::string& clip = animator->Current();
    const float t = animator->ClipSeconds();
    if (clip == "idle") {
        pose.scale.y = 1 + 0.012f * std::sin(2 * Pi * t);
    } else if (clip == "run") {
        // The absolute value gives two hops per second, each 0.288 high at size 2.4.
        pose.offset.y = 0.12f * size * std::abs(std::sin(2 * Pi * t));
        pose.degrees = -6 * m_facingSign;
    } else if (clip == "attack") {  // the piece strikes its target at 0.3 s
        // Speeds up towards the target and returns evenly: 0.25 at 0.15 s, 1 at 0.3 s, 0.5 at 0.45
        // s and 0 at 0.6 s.
        const float strikeProgress = t < 0.3f ? t / 0.3f * t / 0.3f : 1 - (t - 0.3f) / 0.3f;
        pose.offset = {isMovedToTarget ? 0 : 0.45f * size * m_facingSign * strikeProgress,
                       0.3f * size * Ink::RiseAndFall(t / 0.3f)};
        pose.degrees = -18 * m_facingSign * strikeProgress;
    } else if (clip == "underAttack") {
        pose.degrees = 16 * m_facingSign * Ink::RiseAndFall(t / 0.3f);
        pose.offset.x = -0.12f * size * m_facingSign * Ink::RiseAndFall(t / 0.3f);
    } else if (clip == "cast") {  // rises until the skill is released at 0.5 s, then sinks back
        // Stays at 1 after the release, so the body remains enlarged by 12 percent while its
        // height sinks to 0 at 1 s.
        const float gatherProgress = std::min(t / 0.5f, 1.0f);
        pose.offset.y = 0.35f * size * gatherProgress * (t < 0.5f ? 1 : std::max(0.0f, 1 - (t - 0.5f) / 0.5f));
        pose.scale = glm::vec2(1 + 0.12f * gatherProgress);
    } else if (clip == "shout" || clip == "transform") {
        pose.scale = glm::vec2(1 + 0.2f * Ink::RiseAndFall(t / (clip == "shout" ? 0.4f : 1)));
        pose.degrees = 3 * std::sin(t * 40);
    } else if (clip == "stun") {
        pose.degrees = 8 * std::sin(2 * Pi * t);
    } else if (clip == "win" || clip == "isPlacate") {
        pose.offset.y = 0.3f * size * std::abs(std::sin(2 * Pi * t));
    } else if (clip == "isBully" || clip == "idleToDice") {
        pose.degrees = 10 * std::sin(4 * Pi * t);
    } else if (clip == "dead") {  // is thrown up above the others, falls backwards and bounces once
        // The cube keeps the body upright at first: halfway, at 0.225 s, it has fallen by just
        // 0.125. The term for the bounce below runs from 0 at 0.45 s, when the fall ends, to 1 at
        // 0.6 s.
        const float fallProgress = std::min(t / 0.45f, 1.0f);
        pose.fallenFraction = fallProgress * fallProgress * fallProgress;
        pose.offset = {-0.2f * size * m_facingSign * fallProgress,
                       0.7f * size * Ink::RiseAndFall(fallProgress) + 0.05f * size * Ink::RiseAndFall(t / 0.15f - 3)};
        pose.degrees = 24 * m_facingSign * Ink::RiseAndFall(fallProgress);
    } else {
        // The piece then keeps the default pose, so a new clip name needs a branch of its own
        // above.
        ReportBug("There is no pose for the clip " + clip);
    }
    return pose;
}

void Piece::PaintWithCamera(Painter& painter, const Camera& camera) {
    const glm::vec3 forward = gameObject->Forward();
    const float facingDirection =
        glm::dot(Place() ? Place()->ToDrawnDirection(forward) : forward, camera.gameObject->Right());
    // Keeps the last sign while the body looks almost straight towards or away from the camera,
    // where small turns would make it flip back and forth.
    if (std::abs(facingDirection) > 0.1f) m_facingSign = facingDirection > 0 ? 1 : -1;
    // The alpha of the first material fades the whole body, including its shadow.
    painter.Push({0, 0}, 0, glm::vec2(1), Materials().empty() ? 1 : Materials().front().color.a);
    Renderer::PaintWithCamera(painter, camera);
    painter.Pop();
}

void Piece::Paint(Painter& painter) {
    const Pose& pose = m_pose;
    const float radius = size / 2;
    if (!isRider) {
        // The shadow stays on the ground when a body is thrown up.
        const float heightAboveGround =
            gameObject->localPosition.y + m_remainingFallHeight + std::max(0.0f, Renderer::DrawOffset().y);
        const float pieceHeight = std::max(0.0f, heightAboveGround + pose.offset.y);
        // The shadow shrinks and pales with height: at a height equal to the size, it has half its
        // width and strength.
        const float shadowStrength = 1 / (1 + pieceHeight / size);
        painter.Ellipse({pose.offset.x, -heightAboveGround}, glm::vec2(radius * 1.2f, radius * 0.3f) * shadowStrength,
                        Ink::Black.WithAlpha(0.5f * shadowStrength), Ink::Black.WithAlpha(0));
    }
    // Puts the origin at the centre of the face, 0.92 of the radius up, which is the 0.46 of the
    // size used in FaceCircleAt. It sinks to 0.3 of the radius when the body lies flat. The
    // drawing below is relative to it, up to the last Pop.
    painter.Push({pose.offset.x, pose.offset.y + radius * (0.92f - 0.62f * pose.fallenFraction)}, pose.degrees,
                 pose.scale);
    if (isHighlighted) {
        const float glowStrength = 0.8f + 0.2f * std::sin(Time::RealIdleAnimationTime() * 4);
        const Color glowColor = Color::Bytes(255, 214, 120);
        painter.Ellipse({0, 0}, glm::vec2(radius * 1.75f), glowColor.WithAlpha(0.75f * glowStrength),
                        glowColor.WithAlpha(0));
    }
    // Dark signs would be hard to read on lacquer, so they turn ivory.
    const bool hasDarkColor = color.r + color.g + color.b < 1.35f;
    Ink::Disc disc{.material = discMaterial,
                   .signColor = discMaterial == Ink::DiscMaterial::Lacquer && hasDarkColor ? IvoryColor : color};
    if (ringColor) disc.ringColor = *ringColor;
    // The visible side of the disc changes while the piece falls over.
    const float roundedFallenFraction = std::round(pose.fallenFraction * 4) / 4;
    disc.sideOffset = glm::mix(glm::vec2(-0.13f * m_facingSign, -0.05f), glm::vec2(0, -0.4f), roundedFallenFraction);
    const glm::vec2 faceSize = glm::vec2(radius * 0.9f) * glm::vec2(1, 1 - 0.58f * pose.fallenFraction);
    // DrawDisc takes a single radius, so this scale flattens the disc, down to 42 percent of its
    // height when it lies flat. The ellipse and ring below use faceSize, which is already
    // flattened, and must stay outside this Push.
    painter.Push({0, 0}, 0, {1, faceSize.y / faceSize.x});
    Ink::DrawDisc(painter, disc, faceSize.x, text);
    painter.Pop();
    if (pose.fallenFraction > 0) {  // colours fade after death
        const Color fadedColor =
            (discMaterial == Ink::DiscMaterial::Ivory ? Color::Bytes(120, 108, 78) : Color::Bytes(58, 54, 52))
                .WithAlpha(0.55f * pose.fallenFraction);
        painter.Ellipse({0, 0}, faceSize, fadedColor, fadedColor);
    }

    if (!Materials().empty()) {
        const auto& colors = Materials().front().colorsByName;
        // The outline appears while the first material has a colour under this key, and its
        // strength pulses between 0.4 and 1.
        if (auto outline = colors.find(Material::OutlineColorKey); outline != colors.end()) {
            const float outlineStrength = 0.7f + 0.3f * std::sin(Time::RealIdleAnimationTime() * 6);
            painter.Ring({0, 0}, faceSize * 1.2f, radius * 0.12f, outline->second.Faded(outlineStrength));
        }
    }
    painter.Pop();
}
