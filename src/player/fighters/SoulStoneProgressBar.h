#pragma once
#include "platform/ui/Ui.h"

// How many soul stones there are of those needed. The universal ones reach out from behind the hero's own.
class SoulStoneProgressBar : public Component {
public:
    Sprite* normalSoulSprite = nullptr;
    Sprite* generalSoulSprite = nullptr;
    Label* numLabel = nullptr;
    Color generalColor = Theme::Cost;

    // The bar alone; the window says where its number stands.
    static SoulStoneProgressBar* Make(Layout& ui, float width, float height = 12);
    static SoulStoneProgressBar* MakeRing(Layout& ui, float size);  // around a hero's piece

    // With a text for the time when there are enough: "点击召唤(5/5)".
    void ShowCurProgress(int normalNum, int generalNum, int maxNum, const std::string& reachMaxStr = {});
    void ShowComplete(const std::string& text);  // no more are needed
};
