#pragma once

#include "platform/ui/Ui.h"

// A progress bar with "current/maximum" as text.
class NormalProgressBar : public Component {
public:
    Sprite* bar = nullptr;
    Label* numLb = nullptr;

    void UpdateProgress(float curValue, float maxValue);
    void UpdateProgress(float curValue, float maxValue, const std::string& curValueText,
                        const std::string& maxValueText);
};

// A progress bar with a percentage as text.
class SimpleProgressBar : public Component {
public:
    Sprite* barImage = nullptr;
    Label* text = nullptr;
    Picture* textureBar = nullptr;

    void ShowProgress(float percent);  // percent is a fraction, 0 to 1
    void ShowProgress(float cur, float max) { ShowProgress(max == 0 ? 0 : cur / max); }
};

// A progress bar that changes the size of its sprite.
class SizeProgressBar : public Component {
public:
    Sprite* BarSp = nullptr;
    int FullSize = 100;
    bool IsHorizon = true;

    void UpdateProgress(float curValue, float maxValue);
};
