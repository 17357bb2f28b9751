/*
 * Shows the war reports as a row of bamboo slips that are tied together, with a light behind them.
 * UpdateDisplay takes the reports from the friend manager, lets each item fill its slip and fits
 * the light to the number of slips in view. The layout at the end creates the widgets, and the
 * light's painter reads the size that UpdateDisplay sets.
 */
#include "social/friends/WarReportView.h"

#include <algorithm>

#include "config/ConfigManager.h"
#include "config/texts/TextConfig.h"
#include "platform/base/Format.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Shapes.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"

void WarReportItem::Show(const WarReport& report) {
    const std::vector<FormatValue> textArguments(report.paramArr.begin(), report.paramArr.end());
    // Only 0 counts as a victory; any other result gets the icon and the text color of a defeat.
    const bool isVictory = report.mySideResult == 0;
    resultIcon->name = isVictory ? "friend_win" : "friend_fail";
    headIcon->name = report.otherSideIcon;
    // The report carries only the id of its text and the values for it. The sentence itself comes
    // from the text table.
    descLb->text = FormatWithValues(ConfigManager::textConfig.GetConfigByID(report.typeId), textArguments);
    descLb->color = isVictory ? Ink::Black : Color::Bytes(72, 58, 44);
}

namespace {

constexpr glm::vec2 SlipSize{84, 664};
// Shared by the list, the light and the note. UpdateDisplay computes the light's place from it, so
// the list must stay centered here.
constexpr float SlipsMiddleX = -44;
constexpr int VisibleSlipCount = 12;

void DrawBambooSlip(Painter& painter) {
    const Color bambooColor = Color::Bytes(224, 194, 136), cordColor = Color::Bytes(120, 40, 32);
    // 4 units narrower than the item, which leaves a gap between slips although the list has none.
    const glm::vec2 size(SlipSize.x - 4, SlipSize.y);
    painter.Box({2, -3}, size, 4, Ink::Darkened(bambooColor, 0.6f));
    painter.Box({0, 0}, size, 4, Ink::Lightened(bambooColor, 0.18f), Ink::Darkened(bambooColor, 0.06f));
    painter.Box({5 - size.x / 2, 0}, {3, size.y - 8}, 1, Color::Bytes(255, 244, 210, 110));
    painter.Box({size.x / 2 - 4, 0}, {4, size.y - 8}, 1, Ink::Darkened(bambooColor, 0.4f).Faded(0.4f));
    for (const float y : {203.0f, -308.0f}) {  // cords that hold the bamboo slips together
        // Two strands that cross, as one rises by 6 units and the other falls. They span the
        // item's full width of 84, so they bridge the gap and meet the strands of the next slip.
        for (const float offsetY : {-3.0f, 3.0f})
            painter.Line({-42, y + offsetY}, {42, y - offsetY}, 3.4f, 3.4f, cordColor);
        painter.Ellipse({-42, y}, {4.5f, 6}, Color::Bytes(150, 52, 42), Color::Bytes(96, 32, 28));
    }
}

}  // namespace

void WarReportView::UpdateDisplay() {
    const auto& reports = UserInfo::friendManager->warReportModel.warReportList;
    table->Show(reports, &WarReportItem::Show);
    noReportsNote->SetActive(reports.empty());
    // The slips begin at the right, and the light is behind their middle.
    const int slipCount = std::min(static_cast<int>(reports.size()), VisibleSlipCount);
    // Three slips leave 9 * 84 = 756 units empty on the left. The light then moves by 378 to x =
    // 334 and is 620 + 252 = 872 wide. With 12 or more reports it stays in the middle, as it does
    // with none, where the note is.
    const float emptyWidth = reports.empty() ? 0 : SlipSize.x * static_cast<float>(VisibleSlipCount - slipCount);
    light->size = {620 + SlipSize.x * static_cast<float>(slipCount), reports.empty() ? 420 : 960};
    // Moves the parent, which is the holder that ui.At made for the light alone.
    light->gameObject->Parent()->localPosition.x = SlipsMiddleX + emptyWidth / 2;
}

static const Template<WarReportItem> warReportItem("Prefabs/UI/WarReportItem", [](WarReportItem& item, Layout& ui) {
    ui.Size(SlipSize.x, SlipSize.y);
    ui.At(0, 0, [&] {
        auto* bambooSlip = ui.Add<Painting>(SlipSize.x, SlipSize.y);
        bambooSlip->paint = DrawBambooSlip;
        bambooSlip->isDark = false;
    });
    ui.At(0, 296, [&] { item.resultIcon = ui.Sprite(50, 50); });
    ui.At(0, 239, [&] { item.headIcon = ui.Sprite(46, 46); });
    ui.At(-3, -58, [&] { item.descLb = ui.VerticalText(22, 490); });
});

static const Template<WarReportView> warReportView("Prefabs/UI/WarReportView", [](WarReportView& window, Layout& ui) {
    ui.FullScreen(window, [&] {
        auto* darkOverlay = ui.Sprite(Screen::Full, Screen::Full, Skin::Black);
        darkOverlay->color = Ink::Night;
        ui.At(SlipsMiddleX, 0, [&] {
            window.light = ui.Add<Painting>(0, 0);
            // Keeps the pointer, which must be set by now, and reads the size at each painting.
            // The size is zero until UpdateDisplay has run.
            window.light->paint = [light = window.light](Painter& painter) {
                Ink::DrawLight(painter, {0, 0}, light->size / 2.0f, Ink::Light.WithAlpha(0.5f));
            };
        });
        ui.At(SlipsMiddleX, -4, [&] {
            // The extra 8 units leave a margin for what is painted beyond an item's edge, such as
            // the knots of the cords.
            auto* slipScroll = ui.Scroll({.width = VisibleSlipCount * SlipSize.x + 8, .height = SlipSize.y + 8}, [&] {
                window.table = ui.List<WarReportItem>("Prefabs/UI/WarReportItem", 0, {.gap = 0});
            });
            slipScroll->isHorizontal = slipScroll->startsAtRight = true;
        });
        window.noReportsNote = ui.At(SlipsMiddleX, 0, [&] { ui.Text("天下太平，还没有战报", 30, Theme::TextOnDark); });
        window.noReportsNote->SetActive(false);
        ui.At(540, 170, [&] { ui.VerticalText("战报", 56, Theme::TextOnDark); });
        ui.CornerButtons(window.closeBtn);
    });
});
