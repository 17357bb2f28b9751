#pragma once

#include "platform/field/DrawnPlace.h"
#include "platform/field/Piece.h"
#include "platform/scene/Collisions.h"
#include "platform/ui/Tween.h"

// The common parts of a fighter, lord, beast or horse, created as children of its template's root:
//
//     const Body body = Body::Build(object, "关", Ink::Red);
//     view.hitPoint = body.hitPoint;
//
// A body isn't always drawn at its logical position: bodies of a battle are drawn side by side, moving ones are
// interpolated between two fixed steps, and melee attackers lunge to their opponent and back. hitPoint,
// projectileStartPoint and mountPoint stay at the logical position; healthBarPoint and floatingTextPoint follow the
// drawn body.
struct Body {
    GameObject* model = nullptr;  // parent of animator and piece; can be hidden without hiding effects
    Animator* animator = nullptr;
    Piece* piece = nullptr;
    GameObject* hitPoint = nullptr;              // target point of hits and effects
    GameObject* projectileStartPoint = nullptr;  // start point of projectiles
    GameObject* mountPoint = nullptr;            // position of a rider
    GameObject* healthBarPoint = nullptr;        // position of the health bar above the drawn body
    GameObject* floatingTextPoint =
        nullptr;                   // position of numbers: like healthBarPoint, but they stay readable during a lunge
    Collider* picking = nullptr;   // on the root; for selecting the body by a tap, otherwise disabled
    Collider* movement = nullptr;  // on the root; the collider that triggers detect
    TweenScale* scale = nullptr;   // on the root; enlarges the body while it casts a special skill
    TweenPosition* fly = nullptr;  // on the model; moves it up and down when the body is knocked into the air

    static Body Build(GameObject& root, std::string text, Color color, float size = 2.4f);

    // The body that contains this object, or null.
    static const Body* Of(const GameObject* object);
};

// The component on the root object of a body. Computes the offset at which the body is drawn, and all that belongs to
// it.
class BodyRoot : public DrawnPlace {
public:
    Body body;
    Ref<BodyRoot> opponent;   // target of its attacks; the body is drawn facing the opponent's drawn position
    bool isMelee = false;     // true: a melee attack moves the body to the opponent; false: the piece hops in place
    bool isCharging = false;  // moves through the others during a skill, without pushing them aside in the line

    // The way of a melee attacker from its place in the line until it touches its target in the picture.
    struct Lunge {
        glm::vec3 offset{0};
        float passingDrop = 0;  // metres by which it is drawn below the bodies between them; 0 beside the target
    };

    // --- Computed by BodyLayout, which draws the bodies side by side in a line across the screen
    glm::vec3 separationOffset{0};  // from the logical position to the place in that line
    int lineIndex = -1;             // place from left to right in the line; -1 if the body isn't part of it
    bool isChangingPlace = false;   // true on the way to another place in the line, in front of the others
    glm::vec3 trailingPosition{0};  // follows the logical position as fast as fighters run, to notice longer jumps
    float maxDrop = 0;              // metres by which it can be drawn lower until it reaches the buttons
    Lunge lunge;                    // the way to AttackTarget

    // All active bodies of the battle. A rider, his horse and his beast are one body.
    static const std::vector<BodyRoot*>& All();
    std::vector<Piece*> VisiblePieces() const;
    const Piece* BodyPiece() const override;  // the piece of its fighter; for a transformed lord, that of his beast

    glm::vec3 OffsetAt(const glm::vec3&) const override { return DrawOffset(); }
    glm::vec3 ToDrawnDirection(const glm::vec3& direction) const override;
    glm::vec3 DrawOffset() const;      // from the logical position to the drawn one
    glm::vec3 StandingOffset() const;  // the same without the way of an attack
    // The offset of a place on the ground: that of the bodies around it, of which the nearest ones count most.
    static glm::vec3 GroundOffsetAt(const glm::vec3& position, const BodyRoot* ignored = nullptr);

    // Draws a new body beyond the nearer side of the screen, so that it never appears in sight. MoveIntoScreen lets it
    // catch up with its logical position within some seconds; only the first call has an effect.
    void HideOutsideScreen();
    void MoveIntoScreen(float seconds);
    bool IsEntering() const { return m_remainingEntranceFraction > 0; }  // true until it has caught up

    // Shows a new body at once, among the others who are drawn around its logical position.
    void AppearInSight();

    // Moves healthBarPoint and floatingTextPoint to the drawn body. This happens in each frame; call it if the body
    // moves after that, so that they aren't drawn at its former position for one frame.
    void UpdateBarAndTextPoints();

    // Offset from the logical to the drawn position: the interpolation between fixed steps, and the way that a body
    // still has to come in.
    glm::vec3 MovementOffset() const;
    float LungeFraction() const { return m_lungeFraction; }  // 0 at the body's own position, 1 at its target
    const BodyRoot* AttackTarget() const { return m_attackTarget.Get(); }

private:
    void OnEnable() override { UpdateList(); }
    void OnDisable() override;
    void OnParentChange() override { UpdateList(); }
    void OnAnimationEvent(const std::string& event, int) override {
        if (event == "OnAttackStart") m_attackTarget = opponent;
    }
    void OnStep() override {
        m_positionBeforeStep = gameObject->Position();
    }  // stores the position before the fighter moves
    void OnFrame() override;
    void OnAnimate() override;
    bool IsPartOfAnother() const;  // true for the horse and the beast of a lord
    void UpdateList();
    void UpdateLunge();
    float ReturnProgressPerFrame(float animationSpeed) const;
    void ApproachTarget(float elapsedFraction, float maxStep);
    void ReturnFromTarget(float progressPerFrame);
    float AdvanceLunge(float progress);
    glm::vec3 LungeOffset() const;
    void UpdatePieces();
    glm::vec3 OffsetToScreenSide() const;

    std::optional<glm::vec3> m_positionBeforeStep;
    glm::vec3 m_lastStepMovement{0};
    glm::vec3 m_entranceOffset{0};          // from the logical position to the point beyond the side of the screen
    float m_remainingEntranceFraction = 0;  // part of m_entranceOffset that the body still has to come in, 0 to 1
    float m_entranceSeconds = 0;            // seconds for the whole way; 0 until MoveIntoScreen is called
    Ref<BodyRoot> m_attackTarget;           // opponent of the running attack
    bool m_isApproaching = false;           // true until the piece returns from its target
    float m_lungeMovementProgress = 0;      // part of the current movement, to the target or back, that is over
    float m_lungeFraction = 0;              // 0 at the body's own position, 1 at its target
    glm::vec3 m_lungeOffset{0};             // on the straight way to the target
    float m_passingDrop = 0;                // how far below other bodies it passes on that way, in metres
};
