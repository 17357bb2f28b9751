#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/ui/Widget.h"

class Label;
class Sprite;

// A toggle. The handlers are called after every change, also by code.
class Toggle : public Widget {
public:
    HandlerList<> onChange;

    bool IsOn() const { return m_isOn; }
    void Set(bool value);

    void OnCreate() override;
    void Draw(Painter& painter) override;

private:
    void OnTap() { Set(!m_isOn); }
    bool m_isOn = false;
};

// A slider with a value from 0 to 1. The handlers are called after every change, also by code.
class Slider : public Widget {
public:
    HandlerList<> onChange;
    int stepCount = 0;  // number of equal steps; 0: continuous

    float Value() const { return m_fraction; }
    void Set(float value);

    void OnCreate() override;
    void Draw(Painter& painter) override;

private:
    void OnPressChange(GameObject*, bool pressed);
    void OnMove(GameObject*, glm::vec2 movement);
    float m_fraction = 0;
};

// A progress bar with a value from 0 to 1.
class ProgressBar : public Widget {
public:
    Label* label = nullptr;  // text on the bar; may be null

    ProgressBar() { color = Ink::Jade; }
    float Value() const { return m_fraction; }
    void Set(float fraction);
    void Set(float value, float maximum);  // shows an empty bar if maximum is 0

    void Draw(Painter& painter) override;

private:
    float m_fraction = 0;
};

// An icon with a number. Its width follows the number.
class Amount : public Component {
public:
    Sprite* icon = nullptr;
    Label* number = nullptr;

    void Show(std::string_view spriteName, int64_t count) { Show(spriteName, std::to_string(count)); }
    void Show(std::string_view spriteName, std::string text);
    // If canPay is false, the number is red and the icon pale.
    void ShowPrice(std::string_view spriteName, int64_t count, bool canPay);
};
