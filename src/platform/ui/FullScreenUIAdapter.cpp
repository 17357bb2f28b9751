/*
 * Resizes the widget when the screen's size differs from the last fitted one, then, except at the
 * first fit, arranges its contents and calls onResize.
 */
#include "platform/ui/FullScreenUIAdapter.h"

#include "platform/ui/Arrangement.h"

void FullScreenUIAdapter::OnCreate() {
    target = Get<Widget>();
    FitToScreen();
}

void FullScreenUIAdapter::OnEnable() {
    // target is null if this runs before OnCreate.
    if (target) FitToScreen();
}

void FullScreenUIAdapter::OnFrame() {
    FitToScreen();
}

void FullScreenUIAdapter::FitToScreen() {
    if (m_fittedScreenSize == Screen::Size()) return;
    const bool isFirstFit = m_fittedScreenSize == glm::vec2(0);  // the template has arranged the contents already
    m_fittedScreenSize = target->size = Screen::Size();
    if (isFirstFit) return;
    Arrangement::Arrange(gameObject);
    if (onResize) onResize();
}
