/*
 * Presents rewards on a cloth that grows with their number. Show drops empty rewards, fills the
 * slots, arranges them, and only then opens the window and restarts its animation. The slots and
 * the cloth are reused, so each call has to set anew whatever an earlier one may have changed.
 */
#include "app/ui/RewardView.h"

#include <algorithm>
#include <cmath>

#include "platform/ui/Decor.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/Painting.h"
#include "platform/ui/UIRoot.h"

static constexpr glm::vec2 MinClothSize{632, 524};  // minimum size; the cloth becomes wider for more rewards
static constexpr float MaxClothWidth = 1180;

void RewardView::Show(const std::string& title, const AwardViewModel::List& viewModle) {
    titleLb->text = title;
    AwardViewModel::List validAwards = viewModle;
    // Done before the slots are filled, so that empty rewards take no place and don't count in the
    // choice of the layout.
    std::erase_if(validAwards, [](const AwardViewModel& award) { return award.awardNum <= 0; });
    AwardObj::ShowAwardList(awardList, validAwards);
    const bool isSingle = validAwards.size() == 1;
    // The amount is taken from the first slot's label, so ShowAwardList has to run first.
    if (isSingle) nameLb->text = validAwards[0].Name() + " " + awardList[0]->numLb->text;
    nameLb->gameObject->SetActive(isSingle);
    // A single reward has its amount beside its name, so the label on the picture is hidden. It
    // must be switched on again for later lists.
    awardList[0]->numLb->gameObject->SetActive(!isSingle);
    // More rewards than slots would lead to an index out of range below, so the surplus isn't
    // arranged.
    ArrangeRewards(static_cast<int>(std::min(validAwards.size(), awardList.size())));
    Show();
    if (scaleTween) scaleTween->Restart();
}

void RewardView::Show(const std::string& title, const std::vector<NetChangeItemInfo>& awards) {
    // An empty list from the server doesn't open the window.
    if (!awards.empty()) Show(title, AwardViewModel::TransformNetAward(awards));
}

// Arranges the rewards in rows on a cloth. The rows in the middle, where the cloth is widest, have the most rewards.
void RewardView::ArrangeRewards(int count) {
    // The loop below only widens the cloth, so the width from an earlier call has to be reset.
    cloth->size = MinClothSize;
    if (count == 1) {
        awardList[0]->gameObject->localPosition = {0, 32, 0};
        awardList[0]->gameObject->localScale = glm::vec3(2.3f);
        return;
    }
    // These are proportions, not numbers of rewards: for 12 rewards, the shares 2, 3, 2 give rows
    // of 3, 6 and 3.
    const std::vector<int> rowShares = count <= 4    ? std::vector{1}
                                       : count <= 10 ? std::vector{1, 1}
                                       : count <= 15 ? std::vector{2, 3, 2}
                                                     : std::vector{1, 2, 2, 1};
    int shareSum = 0, sharesSoFar = 0, nextSlot = 0;
    for (const int share : rowShares) shareSum += share;
    const auto rowCount = static_cast<float>(rowShares.size());
    // Fewer rows leave more room, so their pictures are larger.
    const float scale = rowCount > 2 ? 1 : rowCount > 1 ? 1.3f : 1.7f;
    const glm::vec2 cellSize = glm::vec2(88, 98) * scale;
    for (size_t row = 0; row < rowShares.size(); ++row) {
        // Rounding the running total instead of each row keeps the sum exact: for 12 rewards the
        // rows end at 3, 9 and 12, and the last always ends at count.
        sharesSoFar += rowShares[row];
        // The number of rewards in all rows up to this one, rounded.
        const int rowEndSlot = (2 * count * sharesSoFar + shareSum) / (2 * shareSum);
        // The rows are centred on zero from top to bottom: three rows of height 98 lie at 98, 0
        // and -98.
        const float y = ((rowCount - 1) / 2 - static_cast<float>(row)) * cellSize.y;
        // For slots 3 to 8 the middle is 5.5, so they lie from -2.5 to 2.5 cells around the
        // centre.
        const float rowMiddleSlot = static_cast<float>(nextSlot + rowEndSlot - 1) / 2;
        // Width of the cloth at the height of this row, as a fraction of its full width.
        const float widthFraction = std::pow(1 - (std::abs(y) + cellSize.y * 0.42f) / (MinClothSize.y / 2), 1.35f);
        // The outer rows can decide the width, as the cloth is narrower there. With 12 rewards,
        // the top row needs 2.7 * 88 = 237.6 where the cloth has about 36% of its width, so about
        // 661 in all.
        const float neededWidth = (static_cast<float>(rowEndSlot - nextSlot) - 0.3f) * cellSize.x / widthFraction;
        // The current width is the lower limit, so a later row can't make the cloth too narrow for
        // an earlier one.
        cloth->size.x = std::clamp(neededWidth, cloth->size.x, MaxClothWidth);
        for (; nextSlot < rowEndSlot; ++nextSlot) {
            GameObject* slot = awardList[static_cast<size_t>(nextSlot)]->gameObject;
            slot->localPosition = {(static_cast<float>(nextSlot) - rowMiddleSlot) * cellSize.x, y, 0};
            slot->localScale = glm::vec3(scale);
        }
    }
}

static const Template<RewardView> rewardView("Prefabs/UI/RewardView", [](RewardView& window, Layout& ui) {
    ui.FullScreen(window, [&] {
        // Opaque, since parts of the texts and pictures behind it would shine through beside the cloth.
        ui.Sprite(Screen::Full, Screen::Full, Skin::Black)->color = Ink::Night;
        ui.At(0, 318, [&] { window.titleLb = ui.CenteredLabel(44, 1000, Theme::TextOnDark); });
        GameObject* clothWithAwards = ui.At(0, 14, [&] {
            window.cloth = ui.Add<Painting>(MinClothSize.x, MinClothSize.y);
            window.cloth->isDark = true;
            // The size is read at each painting, so the width set by ArrangeRewards takes effect.
            window.cloth->paint = [cloth = window.cloth](Painter& painter) {
                // Painted before the cloth, so that it remains a glow behind it.
                Ink::DrawLight(painter, {0, 0}, cloth->size * 0.8f, Ink::Light.WithAlpha(0.5f));
                Decor::DrawCloth(painter, cloth->size);
            };
        });
        window.scaleTween = clothWithAwards->Add<TweenScale>();
        ui.InFrontOf(window.cloth->gameObject, 0, 0, [&] {
            ui.Stack(MinClothSize.x, MinClothSize.y, [&] {
                // This is the most that can be shown at once; 24 rewards fill rows of 4, 8, 8 and
                // 4.
                window.awardList = ui.Repeat(24, [&](int) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); });
                ui.At(0, -78, [&] { window.nameLb = ui.CenteredLabel(38, 420, Theme::TextOnDark); });
            });
        });
        for (AwardObj* slot : window.awardList) ui.IgnoreLayout(slot->gameObject);  // positioned by Spread
        ui.At(0, -306, [&] { window.closeBtn = ui.Button("收下", 220, 64); });
        window.closeBtn->Add<HarmlessArea>();
    });
    window.scaleTween->from = {0.7f, 0.7f, 1};
    window.scaleTween->seconds = 0.25f;
    window.scaleTween->ease = Tween::Ease::Overshoot;
});
