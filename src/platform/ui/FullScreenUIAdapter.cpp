#include "platform/ui/FullScreenUIAdapter.h"

#include "platform/ui/Arrangement.h"

void FullScreenUIAdapter::OnCreate() {
    target = Get<Widget>();
    FitToScreen();
}

void FullScreenUIAdapter::OnEnable() {
    if (target) FitToScreen();
}

void FullScreenUIAdapter::OnFrame() {
    FitToScreen();
}

void FullScreenUIAdapter::FitToScreen() {
    if (m_fittedSize == Screen::Size()) return;
    const bool isFirstFit = m_fittedSize == glm::vec2(0);  // the template has arranged the contents already
    m_fittedSize = target->size = Screen::Size();
    if (isFirstFit) return;
    Arrangement::Arrange(gameObject);
    if (onResize) onResize();
}
