#include "platform/ui/FullScreenUIAdapter.h"

#include "platform/ui/Arrangement.h"

void FullScreenUIAdapter::OnCreate() {
    target = Get<Widget>();
    Fit();
}

void FullScreenUIAdapter::OnEnable() {
    if (target) Fit();
}

void FullScreenUIAdapter::OnFrame() {
    Fit();
}

void FullScreenUIAdapter::Fit() {
    if (m_fitted == Screen::Size()) return;
    const bool isNew = m_fitted == glm::vec2(0);  // the template has arranged the contents already
    m_fitted = target->size = Screen::Size();
    if (isNew) return;
    Arrangement::Arrange(gameObject);
    if (onResize) onResize();
}
