#pragma once

#include "platform/field/Piece.h"
#include "platform/scene/Touching.h"
#include "platform/ui/Tween.h"

// What every body consists of, fighter, lord, beast or horse, below the root of its template:
//
//     const Body body = Body::Build(object, "关", Ink::Red);
//     view.hitPoint = body.hitPoint;
struct Body {
    GameObject* model = nullptr;  // carries the animator and the piece, and can be hidden alone
    Animator* animator = nullptr;
    Piece* piece = nullptr;
    GameObject* hitPoint = nullptr;     // where blows and effects land
    GameObject* launchPoint = nullptr;  // where what it throws starts
    GameObject* mountPoint = nullptr;   // where a rider sits
    Collider* picking = nullptr;        // on the root, off until the body may be chosen
    Collider* movement = nullptr;       // on the root, what triggers feel
    TweenScale* scale = nullptr;        // on the root: grows for a special cast
    TweenPosition* fly = nullptr;       // on the model: how long a knock-up lasts and which way it takes

    static Body Build(GameObject& root, std::string text, Color color, float size = 2.4f);
};
