#pragma once
#include "platform/ui/Ui.h"

// Animates the number in its label up to a new value.
class GrowingNumber : public Component {
public:
    void Set(int value);   // without animation
    void Show(int value);  // animates increases only

private:
    int m_shown = 0;
    Ref<TweenValue> m_growth;
};
