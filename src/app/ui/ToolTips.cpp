/*
 * Fades panels in and out and places them beside a finger. Showing or hiding only sets a target;
 * each frame moves the current value towards it and passes its square to the virtual SetAlpha,
 * where the text tooltip also derives its position and scale.
 */
#include "app/ui/ToolTips.h"

#include <cmath>
#include <glm/common.hpp>

#include "platform/scene/Time.h"

void CustomToolTip::OnCreate() {
    m_widget = gameObject->GetOrAdd<Widget>();
    SetAlpha(0);
}

glm::vec2 CustomToolTip::PositionBesideFinger(glm::vec2 finger, glm::vec2 size) {
    constexpr float FingerDistance = 60, Margin = 12;
    const glm::vec2 halfSize = size / 2.0f, maxOffset = Screen::HalfSize() - halfSize - Margin;
    glm::vec2 position(finger.x, finger.y + FingerDistance + halfSize.y);
    // With a half screen height of 400 and a panel 100 high, the limit is 338: a finger at 300
    // would give 410, so the panel goes below, to 190.
    if (position.y > maxOffset.y) position.y = finger.y - FingerDistance - halfSize.y;
    return glm::clamp(position, -maxOffset, maxOffset);
}

void CustomToolTip::OnFrame() {
    if (mCurrent == mTarget) return;
    // The cap at 1 keeps a long frame from overshooting the target.
    mCurrent += (mTarget - mCurrent) * std::min(Time::UnscaledDelta() * appearSpeed, 1.0f);
    // Each step covers only part of the rest, so without this snap the early return above might
    // not take effect for a long time.
    if (std::abs(mCurrent - mTarget) < 0.001f) mCurrent = mTarget;
    SetAlpha(mCurrent * mCurrent);
}

void CustomToolTip::SetAlpha(float val) {
    m_widget->SetAlpha(val);
}

void FixedToolTip::ShowText(const std::string& tooltipText, const glm::vec3& position) {
    // Without a text this only starts the fade-out; the old text and size stay visible until it
    // ends.
    ShowToolTip(text && !tooltipText.empty());
    if (!text || tooltipText.empty()) return;
    text->text = tooltipText;
    const glm::vec2 textSize = text->TextSize() * glm::vec2(text->gameObject->localScale);
    mSize = {textSize, 0};
    if (background) background->size = glm::round(textSize + backGroundPadding);
    mPos = position;
    gameObject->SetPosition(position);
}

void FixedToolTip::SetAlpha(float val) {
    CustomToolTip::SetAlpha(val);
    if (!scalingTransitions) return;
    // While the tooltip appears, it moves in from the upper left and shrinks from 1.5 times its size.
    const float hiddenFraction = 1 - FadeProgress();
    // At progress 0.5 the opacity is 0.25, the offset 0.125 of the text size and the scale 1.25.
    gameObject->SetPosition(mPos + glm::vec3(-mSize.x, mSize.y, -mSize.z) * (0.25f * hiddenFraction));
    gameObject->localScale = glm::vec3(1.5f - 0.5f * FadeProgress());
}
