#include "platform/field/Body.h"

Body Body::Build(GameObject& root, std::string text, Color color, float size) {
    Body body;
    body.model = GameObject::Create("model", &root);
    body.animator = body.model->Add<Animator>();
    body.piece = body.model->Add<Piece>();
    body.piece->text = std::move(text);
    body.piece->color = color;
    body.piece->size = size;

    const auto point = [&](const char* name, glm::vec3 place) {
        GameObject* object = GameObject::Create(name, &root);
        object->localPosition = place * size;
        return object;
    };
    body.hitPoint = point("hitPoint", {0, 0.5f, 0});
    body.launchPoint = point("launchPoint", {0, 0.6f, 0.3f});
    body.mountPoint = point("mountPoint", {0, 0.8f, 0});

    const auto collider = [&](bool pickable) {
        auto* sphere = root.Add<Collider>();
        sphere->center = {0, size / 2, 0};
        sphere->radius = size / 2;
        sphere->pickable = pickable;
        return sphere;
    };
    body.picking = collider(true);
    body.picking->SetEnabled(false);
    body.movement = collider(false);

    body.scale = root.Add<TweenScale>();
    body.scale->to = glm::vec3(1.25f);
    body.fly = body.model->Add<TweenPosition>();
    body.fly->seconds = 0.6f;
    body.fly->ease = Tween::Ease::Arc;
    return body;
}
