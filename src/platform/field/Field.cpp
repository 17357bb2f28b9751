/*
 * Draws scene objects in two ways. For each enabled camera, it collects the renderers which that
 * camera shows, sorts them and lets them paint in its perspective. Renderers below a widget are
 * skipped there and gathered as models instead, to be painted without a camera through the local
 * transforms between widget and object. Transforms pushed for one object are popped again before
 * the next one.
 */
#include "platform/field/Field.h"

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "platform/field/Renderer.h"
#include "platform/ui/Input.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Widget.h"

namespace {

// Applies the transforms of all objects between the widget and `object` in the hierarchy, including `object`. Returns
// the number of transforms to pop from the painter.
int PushTransforms(Painter& painter, const GameObject* widget, const GameObject* object) {
    // The recursion ends only here, so the widget's object must be the object itself or one of its
    // ancestors. Parents are pushed first, since each transform applies within the one before.
    if (object == widget) return 0;
    const int pushedCount = PushTransforms(painter, widget, object->Parent());
    const glm::vec3 right = object->localRotation * glm::vec3(1, 0, 0);
    // An object turned away from the camera is drawn narrower.
    const float visibleWidth = std::sqrt(right.x * right.x + right.y * right.y);
    // Seen edge-on, the right axis has no usable direction, so the angle falls back to 0. Turned
    // 60 degrees about the vertical axis, an object gets a visible width of 0.5; the minimum of
    // 0.06 below keeps it from collapsing to nothing.
    const float degrees = visibleWidth > 0.01f ? glm::degrees(std::atan2(right.y, right.x)) : 0;
    painter.Push(object->localPosition, degrees,
                 glm::vec2(object->localScale) * glm::vec2(std::max(visibleWidth, 0.06f), 1));
    return pushedCount + 1;
}

// Draws an object slightly smaller while it is pressed, as buttons are. position: its foot on the screen.
void PushPressedScale(Painter& painter, glm::vec2 position) {
    constexpr float PressedScale = 0.95f;
    // The offset keeps the foot in place: for a foot at x = 200 the shift is 10 and the scaled
    // point 190, together 200 again.
    painter.Push(position * (1 - PressedScale), 0, glm::vec2(PressedScale));
}

}  // namespace

void Field::Draw(Painter& painter) {
    std::vector<Camera*> cameras = Camera::All();
    std::erase_if(cameras, [](const Camera* camera) { return !camera->enabled; });
    std::stable_partition(cameras.begin(), cameras.end(),
                          [](const Camera* camera) { return camera->layerMask == Collisions::AllLayers; });
    for (const Camera* camera : cameras) {
        struct VisibleRenderer {
            Renderer* renderer;
            int drawOrder;
            float distance;
        };
        std::vector<VisibleRenderer> visibleRenderers;
        for (Renderer* renderer : Renderer::All()) {
            if (!renderer->enabled || !camera->Shows(renderer->gameObject->layer) ||
                renderer->gameObject->FindInAncestors<Widget>())
                continue;
            visibleRenderers.push_back(
                {renderer, renderer->DrawOrder(), camera->ToScreen(renderer->DrawnPosition()).z});
        }
        std::stable_sort(visibleRenderers.begin(), visibleRenderers.end(),
                         [](const VisibleRenderer& one, const VisibleRenderer& other) {
                             if (one.drawOrder != other.drawOrder) return one.drawOrder < other.drawOrder;
                             // Farther objects of the same draw order come first, so that nearer
                             // ones cover them.
                             return one.distance > other.distance;
                         });
        const GameObject* pressedObject = Input::PressedSceneObject();
        for (const VisibleRenderer& visibleRenderer : visibleRenderers) {
            const bool isPressed = pressedObject && visibleRenderer.renderer->gameObject->IsInSubtreeOf(pressedObject);
            // Parts shrink towards the foot of the pressed object, not towards their own, so that
            // they stay together.
            if (isPressed) PushPressedScale(painter, camera->ToScreen(pressedObject->Position()));
            painter.DrawCached(visibleRenderer.renderer,
                               [&] { visibleRenderer.renderer->PaintWithCamera(painter, *camera); });
            if (isPressed) painter.Pop();
        }
    }
}

std::vector<Field::Model> Field::Models() {
    std::vector<Model> models;
    for (Renderer* renderer : Renderer::All()) {
        const Widget* widget = renderer->enabled ? renderer->gameObject->FindInAncestors<Widget>() : nullptr;
        if (widget) models.push_back({widget, renderer});
    }
    std::stable_sort(models.begin(), models.end(), [](const Model& one, const Model& other) {
        return one.renderer->DrawOrder() < other.renderer->DrawOrder();
    });
    return models;
}

void Field::Draw(Painter& painter, const Model& model) {
    painter.Push({0, 0}, 0, glm::vec2(UnitsPerMeter));
    const int pushedCount = PushTransforms(painter, model.widget->gameObject, model.renderer->gameObject);
    model.renderer->Paint(painter);
    // One pop more than pushedCount, for the scale pushed first.
    for (int i = 0; i <= pushedCount; ++i) painter.Pop();
}
