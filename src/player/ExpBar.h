#pragma once
#include <string_view>

class Label;
class ProgressBar;

// Shows the experience within a level: "before" stands before its numbers. False at the last level, which has no more.
bool ShowExp(ProgressBar& bar, Label& label, int curExp, int maxExp, std::string_view before = {});
