#pragma once

// All that a window is made of.
#include "platform/ui/FloatingText.h"
#include "platform/ui/Follower.h"
#include "platform/ui/Gestures.h"
#include "platform/ui/Layout.h"
#include "platform/ui/TextList.h"
#include "platform/ui/UIRoot.h"
