#pragma once
#include "platform/ui/Ui.h"

// Counts up to what a number has become. It stands on the label that shows it.
class GrowingNumber : public Component {
public:
    void Set(int value);   // at once
    void Show(int value);  // a smaller one is there at once as well

private:
    int m_shown = 0;
    Ref<TweenValue> m_growth;
};
