#pragma once

#include <optional>
#include <string>

#include "platform/field/Renderer.h"
#include "platform/scene/Animator.h"
#include "platform/ui/Ink.h"

class BodyRoot;

// A round chess piece with a character, which represents a fighter, lord, beast or horse. Its animation follows the
// animator above it: it jumps for a hit, tilts when hurt, and falls over at death. Bodies don't block each other, so
// overlapping pieces are drawn at an offset that keeps every face and health bar visible.
class Piece : public Renderer {
public:
    Ink::Wood wood = Ink::Wood::Ivory;  // ivory for the player's side, lacquer for the enemy's
    std::string text;
    Color color = Ink::Black;   // colour of the written character; on lacquer, ivory replaces dark colours
    std::optional<Color> ring;  // colour of the ring, which shows a hero's upgrade stage; unset: same as `color`
    std::string country;        // sign on the flags; no flags if empty
    Color cloth = Ink::Red;     // colour of the flags
    bool lit = false;           // glows while the player can select the fighter
    bool passes = false;        // moves through other pieces without pushing them aside
    float size = 2.4f;          // diameter in metres
    Ref<Animator> animator;

    float Width() const { return size * gameObject->Scale().x; }
    float Height() const { return size * 0.98f; }  // height above which the piece's health bar can be placed
    float JumpHeight() const;                      // the same, but raised while the piece jumps higher

    const Piece& Seen() const;  // this piece, or the visible piece of its body while this one is hidden
    glm::vec3 DrawOffset() const override;
    glm::vec3 RestsAt() const;  // drawn position without the lunge of an attack
    // The movement from RestsAt after which this piece touches `other` in the picture, if that is drawn at `place`.
    // Never points down. Zero without a camera.
    glm::vec3 WayTo(const Piece& other, const glm::vec3& place) const;
    glm::vec3 ToPicture(const glm::vec3& direction) const override;
    // Draws the piece moving to its place from this height in metres: it falls from above or rises from below. For a
    // body whose knock-up ends in the air, and for a lord who mounts a flying beast.
    void ComeFromHeight(float height);
    bool IsFallen() const { return animator && animator->Current() == "dead"; }
    bool Rides() const { return m_rides; }  // true for a rider, whose piece stands on his horse's

    static const std::vector<Piece*>& All();  // all active pieces
    // The root object of the body that contains this piece. A rider, his horse and his beast are one body.
    const GameObject* Whole() const { return m_whole; }

    int Order() const override { return order - (IsFallen() ? 1 : 0); }
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnParentChange() override { FindWhole(); }
    void OnAnimate() override;
    void Paint(Painter& painter) override;
    void PaintSeen(Painter& painter, const Camera& camera) override;

private:
    struct Pose {
        glm::vec2 move{0};
        float degrees = 0;
        glm::vec2 scale{1};
        float fallen = 0;
        Pose Plus(const Pose& other, float share) const {
            return {move + share * other.move, degrees + share * other.degrees, scale + share * other.scale,
                    fallen + share * other.fallen};
        }
    };
    // The face as a camera sees it, in interface units.
    struct Circle {
        glm::vec2 middle{0};
        float radius = 0;
        float distance = 0;  // from the camera, in metres
    };
    Circle CircleAt(const glm::vec3& place, const Camera& camera) const;  // for a piece that is drawn at `place`
    struct Sight;
    bool LeadsBody() const;
    glm::vec2 PushFrom(const Piece& other, const Camera& camera) const;
    void MoveApart(const Sight& sight);
    void StayInSight(const Sight& sight);
    Pose PoseOfClip() const;
    void UpdatePose();
    void Fall();
    void FindWhole();
    void PaintFlags(Painter& painter) const;

    // Offset that separates overlapping bodies. All pieces of a body use the one in its BodyRoot, so the body stays in
    // place when another piece is shown.
    glm::vec3* m_apart = &m_ownApart;
    glm::vec3 m_ownApart{0};  // for a piece without a BodyRoot
    Circle m_face;            // at rest, as the camera of the battle last saw it
    float m_facing = 1;       // 1 faces right, -1 faces left
    float m_fallHeight = 0;   // metres above the piece's position from which it still has to fall; below 0: to rise
    float m_fallSpeed = 0;    // metres per second

    // The pose as drawn, and the clip and time that it belongs to. After a jump, m_blend is the part of m_difference,
    // the former pose minus the new one, that is still added.
    Pose m_pose, m_difference;
    std::string m_clip;
    float m_time = 0;
    float m_blend = 0;

    const GameObject* m_whole = nullptr;
    BodyRoot* m_root = nullptr;  // component at the root of the body that contains this piece, or null
    bool m_rides = false;
    bool m_carries = false;  // true for a horse with a rider
    bool m_inWindow = false;
};
