#pragma once

#include <vector>

class GameObject;

// The objects that were switched on or off in this frame, once for each change.
std::vector<const GameObject*>& SwitchedObjects();
