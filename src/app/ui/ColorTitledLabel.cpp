/*
 * Joins several texts into a single label, each wrapped in its own colour.
 */
#include "app/ui/ColorTitledLabel.h"

#include "app/EngineUtils.h"

void ColorTitledLabel::Display(const std::vector<std::string>& textSet) {
    label->text.clear();
    for (size_t k = 0; k < textSet.size(); ++k) {
        // The colours repeat: with two of them, the third text gets the first again. An empty list
        // falls back to the label's colour and avoids a modulo by zero.
        const Color& color = colorSet.empty() ? label->color : colorSet[k % colorSet.size()];
        label->text += EngineUtils::ColorSurrondText(color, textSet[k]);
    }
    label->gameObject->SetActive(true);
}
