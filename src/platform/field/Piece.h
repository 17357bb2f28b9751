#pragma once

#include <optional>
#include <string>

#include "platform/field/Renderer.h"
#include "platform/scene/Animator.h"
#include "platform/ui/Ink.h"

class BodyRoot;

// A round chess piece with its character: a fighter, a lord, a beast, a horse. It moves as the animator above it says:
// hops when it strikes, tilts when it is hit, lies flat when it is dead. Bodies never block each other, so where
// several stand in one place their pictures step aside, until each face and the bar above it can be told.
class Piece : public Renderer {
public:
    Ink::Wood wood = Ink::Wood::Ivory;  // ours; lacquer is theirs
    std::string text;
    Color color = Ink::Black;   // of the character; on lacquer a dark one gives way to ivory
    std::optional<Color> ring;  // painted around it: its stage; like the character unless set
    std::string country;        // on the flags on its back; none without one
    Color cloth = Ink::Red;     // of the flags
    bool lit = false;           // glows: it can act now
    bool passes = false;        // is drawn through all others, and none steps aside; ends where `toward` is drawn
    float size = 2.4f;          // across, in metres
    Ref<Animator> animator;

    float Width() const { return size * gameObject->Scale().x; }
    float Height() const { return size * 0.98f; }  // where what belongs above its head may begin

    const Piece& Seen() const;  // itself; while it is hidden, what is seen of its body
    glm::vec3 Aside() const override;
    glm::vec3 RestsAt() const;  // where it is drawn between its blows
    // The way over the ground, and up, from its rest until it touches a piece drawn at a place.
    glm::vec3 WayTo(const Piece& other, const glm::vec3& place) const;
    // Turns a direction toward its opponent to where that one is drawn. Any other stays as it is.
    glm::vec3 ToPicture(const glm::vec3& direction) const;
    bool IsFallen() const { return animator && animator->Current() == "dead"; }
    bool Rides() const { return m_rides; }  // stands on another piece

    static const std::vector<Piece*>& All();  // that are active
    // What it is a part of: a rider, his horse and his beast are one body.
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
    };
    Pose Now() const;
    void FindWhole();
    void PaintFlags(Painter& painter) const;

    glm::vec3 m_aside{0};
    float m_facing = 1;  // to the right of who looks, or to the left
    const GameObject* m_whole = nullptr;
    const BodyRoot* m_root = nullptr;  // of the whole
    bool m_rides = false;
    bool m_inWindow = false;
};
