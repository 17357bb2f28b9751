#pragma once

// All headers for building windows.
#include "platform/ui/FloatingText.h"
#include "platform/ui/Follower.h"
#include "platform/ui/Gestures.h"
#include "platform/ui/Layout.h"
#include "platform/ui/TextList.h"
#include "platform/ui/UIRoot.h"
