#pragma once

#include <optional>
#include <string>

#include "platform/field/Renderer.h"
#include "platform/scene/Animator.h"
#include "platform/ui/Ink.h"

// A round chess piece with a character, which represents a fighter, lord, beast or horse. Its animation follows the
// animator above it: it jumps for a hit, tilts when hurt, and falls over at death.
class Piece : public Renderer {
public:
    Ink::DiscMaterial discMaterial = Ink::DiscMaterial::Ivory;  // ivory for the player's side, lacquer for the enemy's
    std::string text;
    Color color = Ink::Black;        // colour of the written character; on lacquer, ivory replaces dark colours
    std::optional<Color> ringColor;  // colour of the ring, which shows a hero's upgrade stage; unset: same as `color`
    bool isHighlighted = false;      // glows while the player can select the fighter
    float size = 2.4f;               // diameter in metres
    Ref<Animator> animator;

    // --- Set by the body that contains the piece, if any
    bool isRider = false;            // stands on his horse's piece
    bool carriesRider = false;       // the horse's piece
    bool isMovedToTarget = false;    // the body moves to the target of an attack; otherwise the piece hops towards it
    bool isInFrontOfOthers = false;  // while the body passes others, or strikes a target behind them

    float Width() const { return size * gameObject->Scale().x; }
    float HealthBarHeight() const { return size * 0.98f; }  // height above which the piece's health bar can be placed
    float HealthBarHeightInJump() const;                    // the same, but raised while the piece jumps higher

    glm::vec3 DrawOffset() const override;
    // Draws the piece moving to its position from this height in metres: it falls from above or rises from below. For a
    // body whose knock-up ends in the air, and for a lord who mounts a flying beast.
    void StartFallFrom(float height);
    bool IsFallen() const { return animator && animator->Current() == "dead"; }
    glm::vec2 JumpOffset() const { return m_pose.offset; }          // offset of the animation, in metres at scale 1
    float FallenFraction() const { return m_pose.fallenFraction; }  // 0 upright, 1 lying on the ground

    static const std::vector<Piece*>& All();  // all active pieces

    // A falling piece is drawn in front of the others, so that a death is seen, and behind them once it lies on the
    // ground. A piece that passes others is also drawn in front of them.
    int DrawOrder() const override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnParentChange() override;
    void OnAnimate() override;
    void Paint(Painter& painter) override;
    void PaintWithCamera(Painter& painter, const Camera& camera) override;

    // The face as a camera sees it, in interface units.
    struct FaceCircle {
        glm::vec2 center{0};
        float radius = 0;
        float distance = 0;  // from the camera, in metres
    };
    FaceCircle FaceCircleAt(const glm::vec3& drawnPosition, const Camera& camera) const;

private:
    struct Pose {
        glm::vec2 offset{0};
        float degrees = 0;
        glm::vec2 scale{1};
        float fallenFraction = 0;
        Pose AddWeighted(const Pose& other, float weight) const {
            return {offset + weight * other.offset, degrees + weight * other.degrees, scale + weight * other.scale,
                    fallenFraction + weight * other.fallenFraction};
        }
    };
    Pose ComputeClipPose() const;
    void UpdatePose();
    void UpdateFall();
    void KeepFaceClear() const;

    float m_facingSign = 1;  // 1 faces right, -1 faces left
    float m_remainingFallHeight =
        0;                  // metres above the piece's position from which it still has to fall; below 0: to rise
    float m_fallSpeed = 0;  // metres per second

    // The pose as drawn, and the clip and time that it belongs to. After a jump, m_previousPoseWeight is the part of
    // m_previousMinusNewPose, the former pose minus the new one, that is still added.
    Pose m_pose, m_previousMinusNewPose;
    std::string m_poseClipName;
    float m_poseClipTime = 0;
    float m_previousPoseWeight = 0;

    bool m_isInWindow = false;
};
