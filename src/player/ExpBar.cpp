#include "player/ExpBar.h"

#include <limits>

#include "platform/base/Format.h"
#include "platform/ui/Ui.h"

bool ShowExp(ProgressBar& bar, Label& label, int curExp, int maxExp, std::string_view before) {
    const bool isLast = maxExp == std::numeric_limits<int>::max();
    bar.Set(isLast ? 1 : static_cast<float>(curExp), isLast ? 1 : static_cast<float>(maxExp));
    label.text = isLast ? "已满级" : Format("{0}{1}/{2}", before, curExp, maxExp);
    return !isLast;
}
