#pragma once
#include "platform/ui/Ui.h"

// Several texts in one label, each in the next colour of a list.
class ColorTitledLabel : public Component {
public:
    Label* label = nullptr;
    std::vector<Color> colorSet;

    void Display(const std::vector<std::string>& textSet);
    void Hide() { label->gameObject->SetActive(false); }
};
