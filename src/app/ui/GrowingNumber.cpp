/*
 * Counts a label up to a higher value in 0.6 seconds, remembering the number on display so that a
 * new call can continue from it.
 */
#include "app/ui/GrowingNumber.h"

void GrowingNumber::Set(int value) {
    if (m_tween) Destroy(m_tween.Get());
    m_displayedValue = value;
    gameObject->Get<Label>()->text = std::to_string(value);
}

void GrowingNumber::Show(int value) {
    const int from = m_displayedValue;
    if (value <= from) {
        Set(value);
        return;
    }
    // This stops a running tween. If a count from 100 to 200 is interrupted at 150 by Show(300),
    // it goes on from 150.
    Set(from);
    m_tween = TweenValue::Begin(gameObject, static_cast<float>(from), static_cast<float>(value), 0.6f,
                                [this](float currentValue) {
                                    m_displayedValue = static_cast<int>(currentValue);
                                    gameObject->Get<Label>()->text = std::to_string(m_displayedValue);
                                });
}
