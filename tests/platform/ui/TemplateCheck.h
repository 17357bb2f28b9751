#pragma once

#include <string>
#include <string_view>
#include <vector>

class GameObject;

// Checks the layout of a template or object: texts that overflow or leave the screen, and overlapping buttons. Returns
// the problems found.
std::vector<std::string> CheckTemplate(std::string_view path);
std::vector<std::string> FindLayoutFaults(GameObject* object);
void ShowWhole(GameObject* object);  // activates the object and all its descendants, and fills lists with sample rows
