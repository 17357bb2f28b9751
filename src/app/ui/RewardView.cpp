#include "app/ui/RewardView.h"

#include <algorithm>
#include <cmath>

#include "platform/ui/Decor.h"
#include "platform/ui/Painting.h"
#include "platform/ui/UIRoot.h"

static constexpr glm::vec2 Cloth{632, 524};  // minimum size; the cloth becomes wider for more rewards
static constexpr float Widest = 1180;

void RewardView::Show(const std::string& title, const AwardViewModel::List& viewModle) {
    titleLb->text = title;
    AwardViewModel::List given = viewModle;
    std::erase_if(given, [](const AwardViewModel& award) { return award.awardNum <= 0; });
    AwardObj::ShowAwardList(awardList, given);
    const bool isAlone = given.size() == 1;
    if (isAlone) nameLb->text = given[0].Name() + " " + awardList[0]->numLb->text;
    nameLb->gameObject->SetActive(isAlone);
    awardList[0]->numLb->gameObject->SetActive(!isAlone);
    Spread(static_cast<int>(std::min(given.size(), awardList.size())));
    Show();
    if (scaleTween) scaleTween->Restart();
}

void RewardView::Show(const std::string& title, const std::vector<NetChangeItemInfo>& awards) {
    if (!awards.empty()) Show(title, AwardViewModel::TransformNetAward(awards));
}

// Arranges the rewards in rows on a cloth. The rows in the middle, where the cloth is widest, have the most rewards.
void RewardView::Spread(int count) {
    cloth->size = Cloth;
    if (count == 1) {
        awardList[0]->gameObject->localPosition = {0, 32, 0};
        awardList[0]->gameObject->localScale = glm::vec3(2.3f);
        return;
    }
    const std::vector<int> shares = count <= 4    ? std::vector{1}
                                    : count <= 10 ? std::vector{1, 1}
                                    : count <= 15 ? std::vector{2, 3, 2}
                                                  : std::vector{1, 2, 2, 1};
    int whole = 0, passed = 0, next = 0;
    for (const int share : shares) whole += share;
    const auto rows = static_cast<float>(shares.size());
    const float scale = rows > 2 ? 1 : rows > 1 ? 1.3f : 1.7f;
    const glm::vec2 cell = glm::vec2(88, 98) * scale;
    for (size_t row = 0; row < shares.size(); ++row) {
        passed += shares[row];
        // The number of rewards in all rows up to this one, rounded.
        const int end = (2 * count * passed + whole) / (2 * whole);
        const float y = ((rows - 1) / 2 - static_cast<float>(row)) * cell.y;
        const float middle = static_cast<float>(next + end - 1) / 2;
        // Width of the cloth at the height of this row, as a fraction of its full width.
        const float room = std::pow(1 - (std::abs(y) + cell.y * 0.42f) / (Cloth.y / 2), 1.35f);
        const float wanted = (static_cast<float>(end - next) - 0.3f) * cell.x / room;
        cloth->size.x = std::clamp(wanted, cloth->size.x, Widest);
        for (; next < end; ++next) {
            GameObject* slot = awardList[static_cast<size_t>(next)]->gameObject;
            slot->localPosition = {(static_cast<float>(next) - middle) * cell.x, y, 0};
            slot->localScale = glm::vec3(scale);
        }
    }
}

static const Template<RewardView> rewardView("Prefabs/UI/RewardView", [](RewardView& window, Layout& ui) {
    ui.Screen(window, [&] {
        ui.Sprite(Screen::Full, Screen::Full, Skin::Black)->color = Ink::Night.WithAlpha(0.86f);
        // Behind the title and the button nothing shines through.
        ui.Add<Painting>(Screen::Full, Screen::Full)->paint = [](Painter& painter) {
            constexpr float Edge = 262, Fading = 90;
            constexpr Color Clear = Ink::Night.WithAlpha(0);
            const glm::vec2 half = Screen::Half(), outer(half.x * 2, half.y - Edge), inner(half.x * 2, Fading);
            for (const float side : {-1.0f, 1.0f}) {
                painter.Box({0, side * (half.y + Edge) / 2}, outer, 0, Ink::Night, Ink::Night);
                painter.Box({0, side * (Edge - Fading / 2)}, inner, 0, side > 0 ? Ink::Night : Clear,
                            side > 0 ? Clear : Ink::Night);
            }
        };
        ui.At(0, 318, [&] { window.titleLb = ui.Centred(44, 1000, Theme::OnDark); });
        GameObject* bundle = ui.At(0, 14, [&] {
            window.cloth = ui.Add<Painting>(Cloth.x, Cloth.y);
            window.cloth->isDark = true;
            window.cloth->paint = [cloth = window.cloth](Painter& painter) {
                Ink::DrawLight(painter, {0, 0}, cloth->size * 0.8f, Ink::Light.WithAlpha(0.5f));
                Decor::DrawCloth(painter, cloth->size);
            };
        });
        window.scaleTween = bundle->Add<TweenScale>();
        ui.On(window.cloth->gameObject, 0, 0, [&] {
            ui.Stack(Cloth.x, Cloth.y, [&] {
                window.awardList = ui.Repeat(24, [&](int) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); });
                ui.At(0, -78, [&] { window.nameLb = ui.Centred(38, 420, Theme::OnDark); });
            });
        });
        for (AwardObj* slot : window.awardList) ui.Apart(slot->gameObject);  // positioned by Spread
        ui.At(0, -306, [&] { window.closeBtn = ui.Button("收下", 220, 64); });
    });
    window.scaleTween->from = {0.7f, 0.7f, 1};
    window.scaleTween->seconds = 0.25f;
    window.scaleTween->ease = Tween::Ease::Overshoot;
});
