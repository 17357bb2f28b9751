#pragma once

#include "platform/ui/Widget.h"

// The base of grounds as large as the screen, without a gap: what lies behind one is left out of the picture, as it is
// behind Land.
class Backcloth : public Widget {};

namespace Ui {

struct Shown;
bool HidesAll(const Shown& shown);

}  // namespace Ui
