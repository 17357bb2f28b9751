#pragma once

#include "platform/ui/Painting.h"

// A ground as large as the screen, without a gap: what lies behind one is left out of the picture, as it is behind
// Land.
class Backcloth : public Painting {};

namespace Ui {

struct Shown;
bool HidesAll(const Shown& shown);

}  // namespace Ui
