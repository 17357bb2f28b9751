#pragma once
#include <set>

#include "platform/ui/Ui.h"

// Fades many widgets at once, also those that don't stand below each other.
class TweenWidgetsAlpha : public Tween {
public:
    float from = 1, to = 1;

    void SetAlpha(float value);

protected:
    void OnCreate() override;
    void Apply(float factor) override { SetAlpha(from + (to - from) * factor); }

private:
    std::vector<Widget*> targetList;
};

// Once, when it is told to start: every sprite on its object and below gets the size of its picture, but for those
// whose names are listed.
class SpriteControl : public Component {
public:
    std::set<std::string> disableNames;
    bool start = false;

private:
    void OnFrame() override;
};

// Once, when it is told to start: every widget on its object and below becomes so many times as large.
class SpriteScalor : public Component {
public:
    bool start = false;
    bool makePixelPerfect = false;
    float scalor = 1;

private:
    void OnFrame() override;
};

// Lets its object appear a little later.
class Delay : public Component {
public:
    float delayTime = 1;  // seconds

private:
    void OnStart() override;
};
