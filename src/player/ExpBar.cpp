/*
 * Fills an experience bar and its label; a limit equal to the largest int marks the maximum level,
 * where the bar is set to 1 of 1.
 */
#include "player/ExpBar.h"

#include <limits>

#include "platform/base/Format.h"
#include "platform/ui/Ui.h"

bool ShowExp(ProgressBar& bar, Label& label, int curExp, int maxExp, std::string_view prefix) {
    const bool isMaxLevel = maxExp == std::numeric_limits<int>::max();
    bar.Set(isMaxLevel ? 1 : static_cast<float>(curExp), isMaxLevel ? 1 : static_cast<float>(maxExp));
    label.text = isMaxLevel ? "已满级" : Format("{0}{1}/{2}", prefix, curExp, maxExp);
    return !isMaxLevel;
}
