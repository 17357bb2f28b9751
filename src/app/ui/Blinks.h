#pragma once
#include "platform/ui/Ui.h"

class SpriteBlink : public Component {
public:
    Sprite* target = nullptr;
    float interval = 0.5f;  // seconds for each of the two states, visible and hidden

private:
    void OnFrame() override;

    float elapsedTime = 0;
    bool value = false;
};

// A full-screen flash that grows while it is visible.
class GlobalBlink : public Component {
public:
    TweenScale* tween = nullptr;
    Widget* tex = nullptr;  // the widget that shows the flash

    void Show(std::function<void()> onShowEnd);
    void OnTweenFinish();
    void Hide();

private:
    void OnCreate() override;

    std::function<void()> showEndHandle;
};

// Flashes its widget at each critical hit. A hit during a flash doesn't prolong it.
class MaskBlink : public Component {
public:
    float duration = 0.1f;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnCrit() { show = true; }
    void SetVisible(bool value);

    bool show = false;
    float leftTime = 0;
};
