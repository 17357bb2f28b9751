#include "platform/ui/TapTargets.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "platform/scene/Camera.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/ScrollView.h"

static constexpr float TapRadius = 18;  // maximum distance between a tap and the button that it selects

bool TapTargets::HasHandler(const ClickListener& listener) {
    return listener.clickHandler || !listener.addedClickHandlers.Empty() || listener.pressHandler ||
           listener.dragHandler;
}

// Distance from a position to the visible part of a widget.
static float DistanceTo(const Ui::VisibleWidget& visible, glm::vec2 position) {
    const Ui::VisibleWidget::Area area = visible.VisibleArea();
    if (area.IsEmpty()) return TapRadius;
    return glm::length(glm::max(glm::max(area.min - position, position - area.max), glm::vec2(0)));
}

std::vector<ScrollView*> TapTargets::ScrollViewsAround(const GameObject* object) {
    std::vector<ScrollView*> views;
    for (; object; object = object->Parent()) {
        if (auto* view = object->Get<ScrollView>()) views.push_back(view);
    }
    return views;
}

GameObject* TapTargets::FindSceneObject(glm::vec2 position) {
    const Camera* camera = Camera::Main();
    return camera ? Collisions::PickObject(camera->ToRay(position)) : nullptr;
}

ClickListener* TapTargets::FindListener(glm::vec2 position, const std::vector<Ui::VisibleWidget>& visibleWidgets,
                                        bool* isOverScene) {
    // A tap just outside the screen, on a black bar or at the outermost pixel, counts as a tap at the screen's edge:
    // otherwise no dialog would contain it, and it would select a button behind the dialog.
    const glm::vec2 corner = Screen::HalfSize() - 0.5f, nearestPosition = glm::clamp(position, -corner, corner);
    if (glm::distance(position, nearestPosition) > TapRadius) return nullptr;
    position = nearestPosition;
    const Ui::VisibleWidget* nearby = nullptr;
    float nearestDistance = TapRadius;
    for (auto visible = visibleWidgets.rbegin(); visible != visibleWidgets.rend(); ++visible) {
        if (visible->ContainsPoint(position)) {
            auto* listener = visible->widget->Get<ClickListener>();
            if (!listener) continue;
            // A floating button, such as ✕ on a painting, lies on the listener but isn't a part of it.
            const bool isFloating = nearby && !listener->isButton && visible->ContainsPoint(nearby->position) &&
                                    !nearby->widget->gameObject->IsInSubtreeOf(listener->gameObject);
            const bool isButtonInFront = nearby && (isFloating || !HasHandler(*listener));
            return isButtonInFront ? nearby->widget->Get<ClickListener>() : listener;
        } else if (const float distance = DistanceTo(*visible, position); distance < nearestDistance) {
            const auto* listener = visible->widget->Get<ClickListener>();
            if (!listener || !listener->enabled || !HasHandler(*listener)) continue;
            nearby = &*visible;
            nearestDistance = distance;
        }
    }
    if (!nearby || FindSceneObject(position)) return nullptr;
    if (isOverScene) *isOverScene = true;
    return nearby->widget->Get<ClickListener>();
}
