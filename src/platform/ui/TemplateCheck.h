#pragma once

#include <string>
#include <string_view>
#include <vector>

class GameObject;

// Builds a template, or looks at an object, and tells what a player would stumble over: texts that leave their place
// or the screen, and buttons that cover each other. Empty when all is well.
std::vector<std::string> CheckTemplate(std::string_view path);
std::vector<std::string> CheckLook(GameObject* object);
void ShowWhole(GameObject* object);  // with all that is hidden at first
