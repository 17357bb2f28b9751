#pragma once
#include "platform/ui/Ui.h"

// A panel that fades in and out.
class CustomToolTip : public Component {
public:
    float appearSpeed = 10;

    void ShowToolTip(bool value) { mTarget = value ? 1 : 0; }
    // Returns the position for a panel of this size beside the finger: above it, or below it if there is no room above.
    static glm::vec2 PositionBesideFinger(glm::vec2 finger, glm::vec2 size);

protected:
    void OnCreate() override;
    void OnFrame() override;
    virtual void SetAlpha(float val);
    float FadeProgress() const { return mCurrent; }  // progress of the fade: 0 hidden, 1 fully visible

private:
    Widget* m_widget = nullptr;
    float mTarget = 0;
    float mCurrent = 0;
};

// A tooltip: a text on a background that fits it. It moves and shrinks into place while it appears.
class FixedToolTip : public CustomToolTip {
public:
    Label* text = nullptr;
    Sprite* background = nullptr;
    bool scalingTransitions = true;
    glm::vec2 backGroundPadding{24, 16};

    virtual void ShowText(const std::string& tooltipText, const glm::vec3& position);  // empty text: hides the tooltip
    void Hide() { ShowToolTip(false); }

protected:
    void SetAlpha(float val) override;

private:
    glm::vec3 mPos{0};
    glm::vec3 mSize{0};
};
