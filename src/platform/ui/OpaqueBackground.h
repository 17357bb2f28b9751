#pragma once

#include <vector>

#include "platform/ui/Painting.h"

// An opaque full-screen background that is drawn by a function. Widgets behind it aren't drawn.
class OpaqueBackground : public Painting {};

namespace Ui {

struct VisibleWidget;
bool IsOpaqueBackground(const VisibleWidget& visible);
std::vector<VisibleWidget>
WidgetsInFrontOfBackground();  // result of All without the last opaque background and the widgets behind it

}  // namespace Ui
