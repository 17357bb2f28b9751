#pragma once
#include "platform/ui/Ui.h"

// Animates the number in its label up to a new value.
class GrowingNumber : public Component {
public:
    void Set(int value);   // shows the number without animation
    void Show(int value);  // animates an increase; a lower number appears immediately

private:
    int m_displayedValue = 0;
    Ref<TweenValue> m_tween;
};
