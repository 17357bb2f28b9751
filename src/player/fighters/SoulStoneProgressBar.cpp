/*
 * Builds a soul stone display as a straight bar or a ring and fills it from the stone counts. Both
 * factories stack two sprites in the same place, the general one below the normal one, and return
 * the component without its number label. The caller must set numLabel before calling
 * ShowCurProgress or ShowComplete, since both write to it.
 */
#include "player/fighters/SoulStoneProgressBar.h"

#include "app/EngineUtils.h"
#include "player/fighters/HeroRing.h"

SoulStoneProgressBar* SoulStoneProgressBar::Make(Layout& ui, float width, float height) {
    SoulStoneProgressBar* bar = nullptr;
    ui.Stack(width, height, [&] {
        bar = ui.Here()->Add<SoulStoneProgressBar>();
        const auto addBar = [&](Color color) {
            Sprite* sprite = ui.Sprite(width, height, Skin::Bar);
            sprite->pivot = {0, 0};
            sprite->color = color;
            return sprite;
        };
        bar->generalSoulSprite = addBar(bar->generalColor);
        bar->normalSoulSprite = addBar(Theme::Good);
    });
    return bar;
}

SoulStoneProgressBar* SoulStoneProgressBar::MakeRing(Layout& ui, float size) {
    SoulStoneProgressBar* ring = nullptr;
    ui.Stack(size, size, [&] {
        ring = ui.Here()->Add<SoulStoneProgressBar>();
        const auto addRing = [&](Color color) {
            auto* sprite = ui.Add<ProgressRing>(size, size);
            sprite->color = color;
            return sprite;
        };
        addRing(Ink::Wash.Faded(0.16f));  // background of the ring, visible where it isn't filled
        ring->generalSoulSprite = addRing(ring->generalColor);
        ring->normalSoulSprite = addRing(Theme::Good);
    });
    return ring;
}

void SoulStoneProgressBar::ShowCurProgress(int normalNum, int generalNum, int maxNum, const std::string& reachMaxStr) {
    // Added in 64 bits, so two large counts can't overflow an int.
    const int64_t totalCount = int64_t{normalNum} + generalNum;
    const auto fractionOf = [&](int64_t count) {
        // A maximum of 0 or less counts as full, which also avoids a division by zero.
        return maxNum > 0 ? static_cast<float>(count) / static_cast<float>(maxNum) : 1;
    };
    normalSoulSprite->fillFraction = fractionOf(normalNum);
    // This sprite is filled up to the sum, but the normal one covers its start: 3 normal and 2
    // general stones out of 10 fill 0.3 and 0.5, so only the part between shows as general.
    generalSoulSprite->fillFraction = fractionOf(totalCount);
    std::string text = std::to_string(normalNum);
    if (generalNum > 0) text += EngineUtils::ColorSurrondText(generalColor, "+" + std::to_string(generalNum));
    text += "/" + std::to_string(maxNum);
    const bool isComplete = !reachMaxStr.empty() && totalCount >= maxNum;
    numLabel->text = isComplete ? reachMaxStr + "(" + text + ")" : text;
}

// The general sprite keeps its last fill, because the full normal one covers it.
void SoulStoneProgressBar::ShowComplete(const std::string& text) {
    normalSoulSprite->fillFraction = 1;
    numLabel->text = text;
}
