#pragma once

#include <string>
#include <vector>

// Changes the shape of the screen and back while time stands still. Returns what is drawn elsewhere or in another size
// afterwards, one line per widget: a layout that was only right for the moment.
std::vector<std::string> FindUnstableLayout();
