#pragma once

#include "platform/field/Piece.h"
#include "platform/scene/Touching.h"
#include "platform/ui/Tween.h"

// What every body consists of, fighter, lord, beast or horse, below the root of its template:
//
//     const Body body = Body::Build(object, "关", Ink::Red);
//     view.hitPoint = body.hitPoint;
//
// Where bodies meet, each is drawn a little aside of its place, one that runs between its last two steps, and one that
// strikes at close range on its way to its opponent and back. The game's own points stay where they are; what belongs
// to a body on the picture follows it through headPoint and StepAside.
struct Body {
    GameObject* model = nullptr;  // carries the animator and the piece, and can be hidden alone
    Animator* animator = nullptr;
    Piece* piece = nullptr;
    GameObject* hitPoint = nullptr;     // where blows and effects land
    GameObject* launchPoint = nullptr;  // where what it throws starts
    GameObject* mountPoint = nullptr;   // where a rider sits
    GameObject* headPoint = nullptr;    // above all that is drawn of it: its bar and its numbers, which no blow moves
    Collider* picking = nullptr;        // on the root, off until the body may be chosen
    Collider* movement = nullptr;       // on the root, what triggers feel
    TweenScale* scale = nullptr;        // on the root: grows for a special cast
    TweenPosition* fly = nullptr;       // on the model: how long a knock-up lasts and which way it takes

    static Body Build(GameObject& root, std::string text, Color color, float size = 2.4f);

    // The body that an object belongs to, if there is one.
    static const Body* Of(const GameObject* object);

    // Lets an effect be drawn beside the body that it is shown at, which is given by any of its objects. One that flies
    // changes over to its target on the way. No body: it is drawn where it is.
    static void StepAside(const GameObject* effect, const GameObject* with, const GameObject* toward = nullptr);
};

// Stands on a body's root.
class BodyRoot : public Component {
public:
    Body body;
    Ref<BodyRoot> opponent;  // target of its blows: a body that looks there is drawn facing the opponent's picture
    bool lunges = false;     // its blows carry its picture to the opponent's; else it only hops

    // Who moves in fixed steps is drawn on his way between the last two: so far from where he stands.
    glm::vec3 Behind() const;
    // Offset of its picture during a blow.
    const glm::vec3& Lunge() const { return m_lunge; }

private:
    void OnStep() override { m_from = gameObject->Position(); }  // its fighter moves after it
    void OnFrame() override;
    void OnAnimate() override;
    void UpdateLunge();

    std::optional<glm::vec3> m_from;  // where it stood before this frame's last step
    glm::vec3 m_step{0};
    glm::vec3 m_way{0};   // to the opponent's picture, until both touch
    float m_reached = 0;  // share of that way
    glm::vec3 m_lunge{0};
};
