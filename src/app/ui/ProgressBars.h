#pragma once

#include "platform/ui/Ui.h"

// A bar with "present/whole" beside it.
class NormalProgressBar : public Component {
public:
    Sprite* bar = nullptr;
    Label* numLb = nullptr;

    void UpdateProgress(float curValue, float maxValue);
    void UpdateProgress(float curValue, float maxValue, const std::string& curValueText,
                        const std::string& maxValueText);
};

// A bar with its percentage.
class SimpleProgressBar : public Component {
public:
    Sprite* barImage = nullptr;
    Label* text = nullptr;
    Picture* textureBar = nullptr;

    void ShowProgress(float percent);  // 0 to 1
    void ShowProgress(float cur, float max) { ShowProgress(max == 0 ? 0 : cur / max); }
};

// A bar that grows by its size.
class SizeProgressBar : public Component {
public:
    Sprite* BarSp = nullptr;
    int FullSize = 100;
    bool IsHorizon = true;

    void UpdateProgress(float curValue, float maxValue);
};
