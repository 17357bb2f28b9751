/*
 * Turns a value and its maximum into a fill fraction, a text or a sprite size. A maximum of zero
 * counts as no progress, which avoids a division by zero.
 */
#include "app/ui/ProgressBars.h"

#include <algorithm>

#include "platform/base/Numbers.h"

void NormalProgressBar::UpdateProgress(float curValue, float maxValue) {
    // Fractions are cut off and negative values appear as 0, so 7.9 of 10 reads "7/10".
    UpdateProgress(curValue, maxValue, std::to_string(std::max(Truncate(curValue), 0)),
                   std::to_string(Truncate(maxValue)));
}

void NormalProgressBar::UpdateProgress(float curValue, float maxValue, const std::string& curValueText,
                                       const std::string& maxValueText) {
    // Only the fill is limited: 12 of 10 fills the bar, but the text still says 12.
    if (bar) bar->fillFraction = maxValue == 0 ? 0 : std::clamp(curValue / maxValue, 0.0f, 1.0f);
    if (numLb) numLb->text = curValueText + "/" + maxValueText;
}

void SimpleProgressBar::ShowProgress(float percent) {
    if (barImage) barImage->fillFraction = percent;
    if (textureBar) textureBar->fillFraction = percent;
    // Rounded up, so that the slightest progress shows as 1%.
    if (text) text->text = std::to_string(Ceil(percent * 100)) + "%";
}

void SizeProgressBar::UpdateProgress(float curValue, float maxValue) {
    const int size = maxValue == 0 ? 0 : Truncate(curValue / maxValue * static_cast<float>(FullSize));
    (IsHorizon ? BarSp->size.x : BarSp->size.y) = static_cast<float>(size);
}
