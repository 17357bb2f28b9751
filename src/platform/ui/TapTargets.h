#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "platform/ui/UIRoot.h"

class ClickListener;
class ScrollView;

// Finds what lies under a finger.
struct TapTargets {
    // The topmost listener at a position. A tap beside a button, on an empty area of a window, on open ground or on a
    // larger widget behind the button, selects the button. isOverScene is set for a button beside open ground.
    static ClickListener* FindListener(glm::vec2 position,
                                       const std::vector<Ui::VisibleWidget>& visibleWidgets = Ui::VisibleWidgets(),
                                       bool* isOverScene = nullptr);
    static GameObject* FindSceneObject(glm::vec2 position);
    static bool HasHandler(const ClickListener& listener);
    // The scroll views that contain the object, from the inside out; none if it is null.
    static std::vector<ScrollView*> ScrollViewsAround(const GameObject* object);
};
