#pragma once

#include <optional>

#include "platform/ui/UIRoot.h"

namespace Ui {

// Returns the part of the screen that an object and its descendants cover with their drawings, which can be larger than
// their widgets. Shadows and other faint parts don't count. Returns nullopt if nothing of it is visible.
std::optional<VisibleWidget::Area> DrawnAreaOf(const GameObject* object);

}  // namespace Ui
