#include "modes/league/QunXiongRankWindow.h"

#include <algorithm>

#include "app/texts/TextManger.h"
#include "config/ConfigManager.h"
#include "config/modes/QunXiongConfig.h"
#include "modes/league/BanquetHall.h"
#include "modes/league/QunXiongManager.h"
#include "platform/ui/Bamboo.h"
#include "player/UserInfo.h"

void QunXiongRankItem::Show(const QunXiongRankInfo& info) {
    constexpr const char* First[] = {"冠", "亚", "季"};
    slip->seed = info.CurRank + 1;
    rankLb->text = info.CurRank >= 1 && info.CurRank <= 3 ? First[info.CurRank - 1] : std::to_string(info.CurRank);
    nameLb->text = info.NickName;
    const auto* stage = ConfigManager::QunXiongStageConfig.GetConfigByID(info.QunXiongStage);
    if (stage) stageLb->text = stage->Name;
    scoreLb->text = std::to_string(info.CurScore);
}

void QunXiongRankWindow::Show(std::vector<QunXiongRankInfo> list) {
    FullScreenWindow::Show();
    const QunXiongManager& league = *UserInfo::QunXiongManager;
    // Only the player's rank is taken from the list, since its scores may be old.
    const auto own = std::ranges::find(list, UserInfo::RoleId, &QunXiongRankInfo::UserId);
    MyRankItem->Show({.NickName = UserInfo::nickname,
                      .QunXiongStage = league.CurStage,
                      .CurScore = league.CurScore,
                      .CurRank = own == list.end() ? league.CurRank : own->CurRank});
    std::ranges::stable_sort(list, {}, &QunXiongRankInfo::CurRank);
    rankList->Show(list, &QunXiongRankItem::Show);
    rankList->ScrollTo(0);
}

void QunXiongRankItem::Build(QunXiongRankItem& item, Layout& ui) {
    constexpr float Width = 90, Height = 532;
    const Color faded = Color::Bytes(92, 62, 30);
    ui.Size(Width, Height);
    ui.Stack(Width, Height, [&] {
        item.slip = ui.Add<Bamboo>(Width, Height);
        ui.At(0, 200, [&] { item.rankLb = ui.Centred(36, 84, Ink::Red); });
        ui.At(0, 38, [&] { item.nameLb = ui.VerticalText(29, 236); });
        ui.At(0, -168, [&] { item.stageLb = ui.Centred(18, 86, faded); });
        ui.At(0, -204, [&] { ui.Text(TextManger::Score, 18, faded); });
        ui.At(0, -230, [&] { item.scoreLb = ui.Centred(22, 84); });
    });
}

static const Template<QunXiongRankItem> qunXiongRankItem("Prefabs/UI/QunXiongRankItem", QunXiongRankItem::Build);

static const Template<QunXiongRankWindow> qunXiongRankWindow(
    "Prefabs/UI/QunXiongRankWindow", [](QunXiongRankWindow& window, Layout& ui) {
        ui.Screen(window, [&] {
            auto* hall = ui.Add<BanquetHall>(Screen::Full, Screen::Full);
            hall->lanterns = {{-500, 252}};
            hall->dim = 0.25f;
            ui.AtEdge(Align::Start, Align::Start, -556, 314, [&] { ui.Text("排行", 54, Theme::OnDark); });
            ui.At(-470, -40, [&] { window.MyRankItem = ui.Use<QunXiongRankItem>("Prefabs/UI/QunXiongRankItem"); });
            ui.At(-470, -330, [&] { ui.Text("我的排名", 20, Theme::OnDark); });
            ui.Area({-390, -310}, {Screen::Edge, 230}, [&] {
                ui.Scroll([&] {
                      window.rankList = ui.List<QunXiongRankItem>("Prefabs/UI/QunXiongRankItem", 0, {.gap = 5});
                  })->horizontal = true;
            });
            ui.Corner(window.closeBtn);
        });
    });
