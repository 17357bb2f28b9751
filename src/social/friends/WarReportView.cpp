#include "social/friends/WarReportView.h"

#include "config/ConfigManager.h"
#include "config/texts/TextConfig.h"
#include "platform/base/Format.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Shapes.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"

void WarReportItem::Show(const WarReport& report) {
    const std::vector<FormatValue> words(report.paramArr.begin(), report.paramArr.end());
    const bool isWon = report.mySideResult == 0;
    resultIcon->name = isWon ? "friend_win" : "friend_fail";
    headIcon->name = report.otherSideIcon;
    descLb->text = FormatList(ConfigManager::textConfig.GetConfigByID(report.typeId), words);
    descLb->color = isWon ? Ink::Black : Color::Bytes(72, 58, 44);
}

void WarReportView::UpdateDisplay() {
    const auto& reports = UserInfo::friendManager->warReportModel.warReportList;
    table->Show(reports, &WarReportItem::Show);
    noReports->SetActive(reports.empty());
}

namespace {

constexpr glm::vec2 Slip{84, 664};

void DrawSlip(Painter& painter) {
    const Color bamboo = Color::Bytes(224, 194, 136), cord = Color::Bytes(120, 40, 32);
    const glm::vec2 size(Slip.x - 4, Slip.y);
    painter.Box({2, -3}, size, 4, Ink::Darker(bamboo, 0.6f));
    painter.Box({0, 0}, size, 4, Ink::Lighter(bamboo, 0.18f), Ink::Darker(bamboo, 0.06f));
    painter.Box({5 - size.x / 2, 0}, {3, size.y - 8}, 1, Color::Bytes(255, 244, 210, 110));
    painter.Box({size.x / 2 - 4, 0}, {4, size.y - 8}, 1, Ink::Darker(bamboo, 0.4f).Faded(0.4f));
    for (const float y : {203.0f, -308.0f}) {  // cords that hold the bamboo slips together
        for (const float by : {-3.0f, 3.0f}) painter.Line({-42, y + by}, {42, y - by}, 3.4f, 3.4f, cord);
        painter.Ellipse({-42, y}, {4.5f, 6}, Color::Bytes(150, 52, 42), Color::Bytes(96, 32, 28));
    }
}

}  // namespace

static const Template<WarReportItem> warReportItem("Prefabs/UI/WarReportItem", [](WarReportItem& item, Layout& ui) {
    ui.Size(Slip.x, Slip.y);
    ui.At(0, 0, [&] {
        auto* slip = ui.Add<Painting>(Slip.x, Slip.y);
        slip->paint = DrawSlip;
        slip->isDark = false;
    });
    ui.At(0, 296, [&] { item.resultIcon = ui.Sprite(50, 50); });
    ui.At(0, 239, [&] { item.headIcon = ui.Sprite(46, 46); });
    ui.At(-3, -58, [&] { item.descLb = ui.VerticalText(22, 490); });
});

static const Template<WarReportView> warReportView("Prefabs/UI/WarReportView", [](WarReportView& window, Layout& ui) {
    ui.Screen(window, [&] {
        auto* shade = ui.Sprite(Screen::Full, Screen::Full, Skin::Black);
        shade->color = Ink::Night.WithAlpha(0.93f);
        ui.At(-44, -4, [&] {
            auto* slips = ui.Scroll({.width = 12 * Slip.x + 8, .height = Slip.y + 8}, [&] {
                window.table = ui.List<WarReportItem>("Prefabs/UI/WarReportItem", 0, {.gap = 0});
            });
            slips->horizontal = slips->fromRight = true;
        });
        window.noReports = ui.At(-44, 0, [&] { ui.Text("天下太平，还没有战报", 30, Theme::OnDark); });
        window.noReports->SetActive(false);
        ui.At(540, 170, [&] { ui.VerticalText("战报", 56, Theme::OnDark); });
        ui.Corner(window.closeBtn);
    });
});
