#pragma once

#include "platform/ui/Painting.h"

// An opaque full-screen background. Widgets behind it aren't drawn, as with Land.
class Backcloth : public Painting {};

namespace Ui {

struct Shown;
bool HidesAll(const Shown& shown);

}  // namespace Ui
