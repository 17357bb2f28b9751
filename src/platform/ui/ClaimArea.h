#pragma once

#include "platform/scene/Component.h"

// Marks a button or list row that claims rewards. Nothing can be lost by a tap on it, so a burst of taps may claim one
// reward after the other: Input ignores its taps only until the button or row can be read.
class ClaimArea : public Component {};
