#pragma once
#include <string_view>

class Label;
class ProgressBar;

// Shows the experience within a level, with the given text before the numbers. Returns false at the maximum level.
bool ShowExp(ProgressBar& bar, Label& label, int curExp, int maxExp, std::string_view prefix = {});
