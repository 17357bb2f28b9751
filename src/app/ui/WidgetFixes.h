#pragma once
#include <set>

#include "platform/ui/Ui.h"

// Fades all widgets on its object and its descendants, even if they have no common parent widget.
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

// Once start is true: resizes every sprite on its object and its descendants to the size of its picture, except the
// sprites named in disableNames.
class SpriteControl : public Component {
public:
    std::set<std::string> disableNames;
    bool start = false;

private:
    void OnFrame() override;
};

// Once start is true: multiplies the size of every widget on its object and its descendants by scalor.
class SpriteScalor : public Component {
public:
    bool start = false;
    bool makePixelPerfect = false;
    float scalor = 1;

private:
    void OnFrame() override;
};

// Hides its object at the start and shows it after a delay.
class Delay : public Component {
public:
    float delayTime = 1;  // seconds until the object is shown

private:
    void OnStart() override;
};
