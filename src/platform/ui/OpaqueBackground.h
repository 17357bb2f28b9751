#pragma once

#include "platform/ui/Painting.h"

// An opaque full-screen background. Widgets behind it aren't drawn, as with Land.
class OpaqueBackground : public Painting {};

namespace Ui {

struct Shown;
bool IsOpaqueBackground(const Shown& shown);

}  // namespace Ui
