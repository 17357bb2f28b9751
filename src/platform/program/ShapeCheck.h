#pragma once

#include <string>
#include <vector>

// Changes the shape of the screen and back while time stands still. Returns the widgets that aren't drawn at the same
// place and in the same size afterwards: their layout was only right for the moment.
std::vector<std::string> FindUnstableLayout();
