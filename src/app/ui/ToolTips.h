#pragma once
#include "platform/ui/Ui.h"

// A panel that fades in and out.
class CustomToolTip : public Component {
public:
    float appearSpeed = 10;

    void ShowToolTip(bool value) { mTarget = value ? 1 : 0; }
    // Where a panel of this size is seen beside the finger: above it, or below it where there is no room.
    static glm::vec2 BesideFinger(glm::vec2 finger, glm::vec2 size);

protected:
    void OnCreate() override;
    void OnFrame() override;
    virtual void SetAlpha(float val);
    float Current() const { return mCurrent; }  // 0 hidden, 1 shown

private:
    Widget* m_widget = nullptr;
    float mTarget = 0;
    float mCurrent = 0;
};

// A text that appears at a place and settles there, on a ground that fits it.
class FixedToolTip : public CustomToolTip {
public:
    Label* text = nullptr;
    Sprite* background = nullptr;
    bool scalingTransitions = true;
    glm::vec2 backGroundPadding{24, 16};

    virtual void ShowText(const std::string& tooltipText, const glm::vec3& position);  // an empty text hides it
    void Hide() { ShowToolTip(false); }

protected:
    void SetAlpha(float val) override;

private:
    glm::vec3 mPos{0};
    glm::vec3 mSize{0};
};
