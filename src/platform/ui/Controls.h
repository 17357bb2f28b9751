#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/ui/Widget.h"

class Label;
class Sprite;

// A switch. The handlers run whenever its value changes, also by code.
class Toggle : public Widget {
public:
    HandlerList<> onChange;

    bool IsOn() const { return m_on; }
    void Set(bool value);

    void OnCreate() override;
    void Draw(Painter& painter) override;

private:
    void OnTap(GameObject*) { Set(!m_on); }
    bool m_on = false;
};

// A value from 0 to 1 that the player drags. The handlers run whenever it changes, also by code.
class Slider : public Widget {
public:
    HandlerList<> onChange;
    int steps = 0;  // so many equal steps, 0 for any value

    float Value() const { return m_value; }
    void Set(float value);

    void OnCreate() override;
    void Draw(Painter& painter) override;

private:
    void OnHold(GameObject*, bool pressed);
    void OnMove(GameObject*, glm::vec2 step);
    float m_value = 0;
};

// How far something has come, from 0 to 1.
class ProgressBar : public Widget {
public:
    Label* label = nullptr;  // lies on the bar, if it has one

    ProgressBar() { color = Ink::Jade; }
    float Value() const { return m_value; }
    void Set(float fraction);
    void Set(float part, float whole);  // 0 when the whole is 0

    void Draw(Painter& painter) override;

private:
    float m_value = 0;
};

// A picture and its number, together as wide as that; what stands around them makes room.
class Amount : public Component {
public:
    Sprite* icon = nullptr;
    Label* number = nullptr;

    void Show(std::string_view picture, int64_t count) { Show(picture, std::to_string(count)); }
    void Show(std::string_view picture, std::string text);
    void ShowPrice(std::string_view picture, int64_t count, bool canPay);  // else it is red, and its coin pale
};
