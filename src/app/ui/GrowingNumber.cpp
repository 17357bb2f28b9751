#include "app/ui/GrowingNumber.h"

void GrowingNumber::Set(int value) {
    if (m_growth) Destroy(m_growth.Get());
    m_shown = value;
    gameObject->Get<Label>()->text = std::to_string(value);
}

void GrowingNumber::Show(int value) {
    const int from = m_shown;
    if (value <= from) {
        Set(value);
        return;
    }
    Set(from);
    m_growth =
        TweenValue::Begin(gameObject, static_cast<float>(from), static_cast<float>(value), 0.6f, [this](float now) {
            m_shown = static_cast<int>(now);
            gameObject->Get<Label>()->text = std::to_string(m_shown);
        });
}
