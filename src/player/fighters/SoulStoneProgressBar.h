#pragma once
#include "platform/ui/Ui.h"

// The number of soul stones out of those needed. General stones, which work for every hero, are drawn as a second bar
// after the hero's own.
class SoulStoneProgressBar : public Component {
public:
    Sprite* normalSoulSprite = nullptr;
    Sprite* generalSoulSprite = nullptr;
    Label* numLabel = nullptr;
    Color generalColor = Theme::Cost;

    // Creates only the bar; the caller places the label.
    static SoulStoneProgressBar* Make(Layout& ui, float width, float height = 12);
    static SoulStoneProgressBar* MakeRing(Layout& ui, float size);  // a ring around a hero's picture

    // reachMaxStr is shown before the numbers once there are enough stones: "点击召唤(5/5)".
    void ShowCurProgress(int normalNum, int generalNum, int maxNum, const std::string& reachMaxStr = {});
    void ShowComplete(const std::string& text);  // shows the text instead of numbers
};
