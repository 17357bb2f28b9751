/*
 * Contains small helpers that change whole subtrees of widgets: fading, resizing and delayed
 * showing. The fade collects its widgets once at creation, whereas the two resizers search the
 * subtree when their start flag is set.
 */
#include "app/ui/WidgetFixes.h"

#include <glm/common.hpp>

void TweenWidgetsAlpha::OnCreate() {
    // A widget's opacity also applies to its descendants, so only the topmost widgets are faded.
    targetList = gameObject->FindAllInSubtree<Widget>();
    std::erase_if(targetList, [this](const Widget* widget) {
        const GameObject* parent = widget->gameObject->Parent();
        // A widget on the object itself is kept without a search, as anything above it lies
        // outside the subtree.
        const Widget* parentWidget =
            parent && widget->gameObject != gameObject ? parent->FindInAncestors<Widget>() : nullptr;
        return parentWidget && parentWidget->gameObject->IsInSubtreeOf(gameObject);
    });
}

void TweenWidgetsAlpha::SetAlpha(float value) {
    for (Widget* widget : targetList) widget->SetAlpha(value);
}

void SpriteControl::OnFrame() {
    if (!std::exchange(start, false)) return;
    for (Sprite* sprite : gameObject->FindAllInSubtree<Sprite>()) {
        if (!disableNames.contains(sprite->name)) sprite->MakePixelPerfect();
    }
}

void SpriteScalor::OnFrame() {
    // Clearing the flag makes this run once per request; setting it again multiplies the already
    // changed sizes again.
    if (!std::exchange(start, false)) return;
    for (Widget* widget : gameObject->FindAllInSubtree<Widget>()) {
        widget->size = glm::round(widget->size * scalor);
        if (makePixelPerfect) widget->MakePixelPerfect();
    }
}

void Delay::OnStart() {
    gameObject->SetActive(false);
    After(delayTime, [this] { gameObject->SetActive(true); });
}
