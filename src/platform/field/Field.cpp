#include "platform/field/Field.h"

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "platform/field/Renderer.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Widget.h"

namespace {

// Applies the transforms of the objects below the widget, down to and including `object`. Returns the number of
// transforms to pop from the painter.
int PushDown(Painter& painter, const GameObject* widget, const GameObject* object) {
    if (object == widget) return 0;
    const int pushed = PushDown(painter, widget, object->Parent());
    const glm::vec3 right = object->localRotation * glm::vec3(1, 0, 0);
    // An object turned away from the camera is drawn narrower.
    const float width = std::sqrt(right.x * right.x + right.y * right.y);
    const float degrees = width > 0.01f ? glm::degrees(std::atan2(right.y, right.x)) : 0;
    painter.Push(object->localPosition, degrees, glm::vec2(object->localScale) * glm::vec2(std::max(width, 0.06f), 1));
    return pushed + 1;
}

}  // namespace

void Field::Draw(Painter& painter) {
    std::vector<Camera*> cameras = Camera::All();
    std::erase_if(cameras, [](const Camera* camera) { return !camera->enabled; });
    std::stable_partition(cameras.begin(), cameras.end(),
                          [](const Camera* camera) { return camera->layers == Collisions::AllLayers; });
    for (const Camera* camera : cameras) {
        struct Seen {
            Renderer* renderer;
            int order;
            float distance;
        };
        std::vector<Seen> seen;
        for (Renderer* renderer : Renderer::All()) {
            if (!renderer->enabled || !camera->Shows(renderer->gameObject->layer) ||
                renderer->gameObject->GetAbove<Widget>())
                continue;
            seen.push_back({renderer, renderer->Order(), camera->ToScreen(renderer->SeenAt()).z});
        }
        std::stable_sort(seen.begin(), seen.end(), [](const Seen& one, const Seen& other) {
            if (one.order != other.order) return one.order < other.order;
            return one.distance > other.distance;
        });
        for (const Seen& each : seen) painter.Keep(each.renderer, [&] { each.renderer->PaintSeen(painter, *camera); });
    }
}

std::vector<Field::Model> Field::Models() {
    std::vector<Model> models;
    for (Renderer* renderer : Renderer::All()) {
        const Widget* widget = renderer->enabled ? renderer->gameObject->GetAbove<Widget>() : nullptr;
        if (widget) models.push_back({widget, renderer});
    }
    std::stable_sort(models.begin(), models.end(), [](const Model& one, const Model& other) {
        return one.renderer->Order() < other.renderer->Order();
    });
    return models;
}

void Field::Draw(Painter& painter, const Model& model) {
    painter.Push({0, 0}, 0, glm::vec2(UnitsPerMeter));
    const int pushed = PushDown(painter, model.widget->gameObject, model.renderer->gameObject);
    model.renderer->Paint(painter);
    for (int i = 0; i <= pushed; ++i) painter.Pop();
}
