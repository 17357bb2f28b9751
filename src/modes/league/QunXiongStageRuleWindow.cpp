/*
 * Fills a window with the daily salary of the offices: a list with the highest Stage first, and a
 * separate row above it for the player's own office. ShowSalary fills both kinds of row, so they
 * read alike. The template at the end builds the widgets, which Show needs in place.
 */
#include "modes/league/QunXiongStageRuleWindow.h"

#include <algorithm>

#include "app/texts/TextManger.h"
#include "app/ui/AwardRoleItem.h"
#include "config/ConfigManager.h"
#include "config/modes/QunXiongConfig.h"
#include "modes/league/LeagueRewards.h"
#include "modes/league/scenery/BanquetHall.h"

static void ShowSalary(AwardRoleItem& row, const QunXiongStageConfig* stage) {
    row.Show(stage->Name, AwardViewModel::TranslateNetItemInfo(stage->EveryDayAwardList));
}

void QunXiongStageRuleWindow::Show(int curStage) {
    FullScreenWindow::Show();
    descLb->text = TextManger::FengluRule;
    std::vector<const QunXiongStageConfig*> stages;
    for (const auto& [id, stage] : ConfigManager::QunXiongStageConfig.AllConfigs()) stages.push_back(&stage);
    // The projection compares the Stage of the configs pointed to, so offices 1, 3 and 2 are
    // listed as 3, 2, 1. Only pointers move; the config table keeps its order.
    std::ranges::sort(stages, std::greater(), &QunXiongStageConfig::Stage);
    awardList->Show(stages, ShowSalary);
    // A curStage without a config leaves the row of the player's own office as it was.
    if (const auto* own = ConfigManager::QunXiongStageConfig.GetConfigByID(curStage)) ShowSalary(*MyAwardItem, own);
}

static const Template<QunXiongStageRuleWindow> stageRuleWindow(
    "Prefabs/UI/QunXiongStageRuleWindow", [](QunXiongStageRuleWindow& window, Layout& ui) {
        ui.FullScreen(window, [&] {
            ui.Sprite(Screen::Full, Screen::Full, Skin::Black)->color = Theme::Shade;
            ui.Add<HangingScroll>(440, 620);
            ui.At(0, 276, [&] { ui.Text("俸禄", 32); });
            ui.At(0, 240, [&] { window.descLb = ui.CenteredLabel(18, 420, Theme::SecondaryText); });
            ui.At(0, 194, [&] {
                ui.Field({.width = 404, .height = 58, .padding = 4, .crossAlign = Align::Middle},
                         [&] { window.MyAwardItem = ui.Use<AwardRoleItem>(LeagueSalaryRow); });
            });
            ui.At(0, -70, [&] {
                ui.Scroll({.width = 400, .height = 452},
                          [&] { window.awardList = ui.List<AwardRoleItem>(LeagueSalaryRow, 1, {.gap = 4}); });
            });
            ui.At(252, 300, [&] { window.closeBtn = ui.CloseButton(46); });
        });
    });
