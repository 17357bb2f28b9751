#pragma once
#include "app/BaseEventBody.h"
#include "platform/ui/Ui.h"

// Makes a sprite blink.
class SpriteBlink : public Component {
public:
    Sprite* target = nullptr;
    float interval = 0.5f;  // seconds that it is seen, and that it isn't

private:
    void OnFrame() override;

    float elapsedTime = 0;
    bool value = false;
};

// One flash over the whole screen that grows, for as long as it is shown.
class GlobalBlink : public Component {
public:
    TweenScale* tween = nullptr;
    Widget* tex = nullptr;  // the flash

    void Show(std::function<void()> onShowEnd);
    void OnTweenFinish();
    void Hide();

private:
    void OnCreate() override;

    std::function<void()> showEndHandle;
};

// Its own widget flashes up when somebody lands a critical hit. Hits during a flash don't prolong it.
class MaskBlink : public Component {
public:
    float duration = 0.1f;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnCrit(BaseEventBody&) { show = true; }
    void SetSeen(bool value);

    bool show = false;
    float leftTime = 0;
};
