/*
 * Opens the league window once its data is there and switches between its pages. Show asks for the
 * league's state, then for the opponents, and OpenWindow ends that chain whether the second
 * request succeeds or fails. The tabs call OnChooseView with the page to show, and the league's
 * change event refreshes the red dots. The builders and templates below create the pages, whose
 * order in views must match the tabs.
 */
#include "modes/league/QunXiongWindow.h"

#include "app/texts/TextManger.h"
#include "app/ui/TagMenu.h"
#include "app/ui/TipPool.h"
#include "city/features/NewFeatureOpenManager.h"
#include "config/texts/TextConfig.h"
#include "modes/league/QunXiongMainView.h"
#include "modes/league/QunXiongManager.h"
#include "modes/league/QunXiongRankWindow.h"
#include "modes/league/QunXiongScoreRewardView.h"
#include "modes/league/QunXiongStageRuleWindow.h"
#include "modes/league/QunXiongStageView.h"
#include "modes/league/scenery/BanquetHall.h"
#include "player/UserInfo.h"

void QunXiongWindow::Init() {
    SetRule(TextConfigType::QunXiongRule);
    ViewTagMenu->Init({this, &QunXiongWindow::OnChooseView});
    for (FullScreenWindow* view : views) view->Init();
    FullScreenWindow::Init();
}

void QunXiongWindow::Show() {
    if (NewFeatureOpenManager::CheckFeatureOpen(FeatureType::QunXiong))
        UserInfo::QunXiongManager->UpdateAllInfo(UntilHidden(&QunXiongWindow::OnLeagueInfoLoaded));
}

// Opens the window once the opponents have arrived, or without them if the request fails.
void QunXiongWindow::OnLeagueInfoLoaded() {
    UserInfo::QunXiongManager->GetTargetInfo(UntilHidden(&QunXiongWindow::OnOpponentsLoaded),
                                             UntilHidden(&QunXiongWindow::OpenWindow));
}

void QunXiongWindow::OpenWindow() {
    // The call must name the base class: a plain Show() would reach the override above and start
    // the requests again.
    FullScreenWindow::Show();
    ViewTagMenu->ResetToBegin();
    Listen(CustomEventType::QunXiongNotifyChange, &QunXiongWindow::UpdateDisplay);
    NotifyGuides();
}

void QunXiongWindow::Hide() {
    for (FullScreenWindow* view : views) view->Hide();
    FullScreenWindow::Hide();
}

// Tab numbers start at 1, and a preIndex of 0 means that there is no page to hide. A change from
// tab 1 to tab 3 hides views[0] and shows views[2]. Choosing the open tab again hides nothing and
// calls Show on its page once more.
void QunXiongWindow::OnChooseView(int curIndex, int preIndex) {
    if (preIndex != 0 && preIndex != curIndex) views[static_cast<size_t>(preIndex) - 1]->Hide();
    views[static_cast<size_t>(curIndex) - 1]->Show();
}

// Refreshes only the dots on the tabs. The pages are left alone here; QunXiongStageView, for one,
// listens for the same event itself.
void QunXiongWindow::UpdateDisplay() {
    const QunXiongManager& league = *UserInfo::QunXiongManager;
    FengluNotifyView->ShowNotify(league.FengluAwardNum);
    DailyNotifyView->ShowNotify(league.DailyScoreAwardNum);
    StageNotifyView->ShowNotify(league.StageAwardNum);
}

// --- Widget templates of this window

namespace {

// The banquet table at which an opponent sits.
class GuestTable : public Widget {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override {
        constexpr float HalfWidth = 98;
        // The mesh is built once and shared by the guest tables, so nothing that differs between
        // them may go into it. The cup, whose side depends on isMirrored, is therefore drawn
        // separately.
        static const Mesh table = [] {
            Mesh mesh = Ink::Gradient({{-HalfWidth + 8, 66}, {HalfWidth - 8, 66}, {HalfWidth, 50}, {-HalfWidth, 50}},
                                      Color::Bytes(150, 92, 58), Color::Bytes(116, 68, 46));
            mesh.Add(Ink::Gradient({{-HalfWidth, 50}, {HalfWidth, 50}, {HalfWidth - 4, -26}, {-HalfWidth + 4, -26}},
                                   Color::Bytes(58, 34, 32), Color::Bytes(38, 24, 24)));
            mesh.Add(Ink::Line({{-HalfWidth, 50}, {HalfWidth, 50}}, 2.4f, Ink::Gold));
            return mesh;
        }();
        const Color shadow = Ink::Black.Faded(0.5f);
        painter.Ellipse({0, -30}, {130, 24}, shadow, shadow.Faded(0));
        painter.Draw(table);
        CupShape::Draw(painter, {isMirrored ? 70 : -70, 56}, 36, 1);
    }
};

// The sheet with today's fights.
class PaperSheet : public Widget {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override {
        painter.Shadow({3, -5}, size, 3, 9, Ink::Black.Faded(0.45f));
        painter.Box({0, 0}, size, 3, Color::Bytes(252, 246, 230), Color::Bytes(240, 228, 204));
        const glm::vec2 halfSize = size / 2.0f;
        // On a sheet 196 high the line lies at 98 - 39 = 59, between the title at 76 and the top
        // of the record list at 54.
        painter.Line({-halfSize.x + 16, halfSize.y - 39}, {halfSize.x - 16, halfSize.y - 39}, 1.4f, 1.4f,
                     Ink::Red.Faded(0.7f));
    }
};

// Builds one opponent around basePoint, from which the heights of the parts are measured. The
// stack is centred 51 above it, so with its height of 230 it reaches from -64 to 166, that is from
// the lower edge of the button to the top of the portrait.
QunXiongTargetItem* BuildGuest(Layout& ui, glm::vec2 basePoint) {
    constexpr float MiddleY = 51;  // middle of the touch area, from the top of the head to the button
    QunXiongTargetItem* guest = nullptr;
    ui.At(basePoint.x, basePoint.y + MiddleY, [&] {
        ui.Stack(200, 230, [&] {
            guest = ui.Here()->Add<QunXiongTargetItem>();
            const auto at = [&](float y, const Layout::Build& build) { ui.At(0, y - MiddleY, build); };
            at(106, [&] { guest->icon = ui.Piece(120); });
            guest->icon->discMaterial = Ink::DiscMaterial::Lacquer;
            guest->icon->facesLeft = basePoint.x > 0;
            // A mirrored table carries its cup on the right, so on both sides of the hall the cup
            // stands nearer to the middle. The table is added after the portrait and covers its
            // lower edge, as the table top at 66 is above the portrait's foot at 46.
            at(0, [&] { ui.Add<GuestTable>()->isMirrored = basePoint.x <= 0; });
            at(28, [&] { guest->nameLb = ui.Label(24, 180, Theme::TextOnDark); });
            at(0, [&] { guest->leagueStageLb = ui.Label(19, 170, Color::Bytes(226, 196, 140)); });
            guest->nameLb->alignment = guest->leagueStageLb->alignment = Label::Alignment::Middle;
            at(-42, [&] { guest->challengeBtn = ui.Button("胜利积分+12", 168, 42); });
        });
    });
    return guest;
}

void BuildOwnTable(QunXiongMainView& view, Layout& ui) {
    const Color captionColor = Color::Bytes(226, 196, 150);
    ui.At(-552, -254, [&] { view.icon = ui.Piece(136); });
    ui.At(-346, -166, [&] {
        ui.Row({.width = 250, .gap = 12}, [&] {
            view.leagueStageLb = ui.Label(42, 190, Theme::TextOnDark);
            view.FengluRuleBtn = ui.Button("?", 36, 36, Style::Plain);
        });
    });
    ui.At(-346, -220, [&] {
        // Stars are 36 wide with a gap of 1: six take 221 of the 250, and a seventh would need
        // 258.
        view.stars = Repeater<Sprite>::Make(ui, "Prefabs/UI/QunXiongStar", {.width = 250, .height = 36, .gap = 1});
    });
    const auto addScore = [&](float y, const char* title, Label*& label) {
        ui.At(-346, y, [&] {
            ui.Row({.width = 250, .gap = 8}, [&] {
                ui.Label(19, 80, captionColor)->text = title;
                label = ui.Label(30, 130, Theme::TextOnDark);
            });
        });
    };
    addScore(-272, "积分", view.scoreLb);
    addScore(-314, "今日积分", view.dailyScoreLb);

    ui.At(6, -238, [&] {
        ui.Stack(424, 196, [&] {
            ui.Add<PaperSheet>(424, 196);
            ui.At(-150, 76, [&] { ui.Text("今日战绩", 22); });
            view.noFightRecordsObj = ui.At(0, -20, [&] { ui.Text("今日还没有与人交手", 19, Theme::SecondaryText); });
            ui.At(0, -20, [&] {
                ui.Scroll({.width = 396, .height = 148}, [&] {
                    view.recordList = ui.List<QunXiongRecordItem>("Prefabs/UI/QunXiongRecordItem", 1, {.gap = 3});
                });
            });
        });
    });

    ui.At(310, -170, [&] { ui.Flag("", 76)->kind = Flag::Kind::General; });
    ui.At(374, -170, [&] { view.leftCntLb = ui.Label(44, 60, Theme::TextOnDark); });
    ui.At(436, -170, [&] { view.BuyCntBtn = ui.Button("+", 46, 44, Style::Jade); });
    const auto addSealButton = [&](float x, const char* sign, const char* caption) {
        // The builder runs the nested function before At returns, so button is set by the time it
        // is handed back.
        GameObject* button = nullptr;
        ui.At(x, -288, [&] { button = ui.SealButton(sign, caption, 56); });
        return button;
    };
    view.ZhenRongBtn = addSealButton(310, "阵", "阵容");
    view.GetFengluBtn = addSealButton(412, "禄", "俸禄");
    view.RankBtn = addSealButton(514, "榜", "排行");
}

}  // namespace

static const Template<QunXiongRecordItem> recordItem("Prefabs/UI/QunXiongRecordItem", [](QunXiongRecordItem& item,
                                                                                         Layout& ui) {
    ui.Size(390, 33);
    ui.Row({.width = 390, .height = 33, .gap = 8}, [&] {
        item.resultSprite = ui.Sprite(29, 29);
        item.nameLb = ui.Label(19, 138);
        item.nameLb->isName = true;
        item.leagueStageLb = ui.Label(18, 90, Theme::SecondaryText);
        item.scoreLb = ui.Label(19, 92, Ink::Red);
    });
});

static const Template<Sprite> star("Prefabs/UI/QunXiongStar", [](Sprite&, Layout& ui) { ui.Size(36, 36); });

static const Template<QunXiongMainView> mainView("Prefabs/UI/QunXiongMainView", [](QunXiongMainView& view, Layout& ui) {
    ui.FullScreen();
    auto* hall = ui.Add<BanquetHall>(Screen::Full, Screen::Full);
    hall->lanternCordTops = {{-500, 252}, {-250, 252}, {250, 252}, {500, 252}};
    // The first number is the height of the table's far edge, the second is half its width there.
    hall->table = {-112, 590};
    // The guests go from left to right, which is also their order in TargetItemList. The outer
    // ones stand 44 lower than the middle one, which makes a shallow arc.
    for (const glm::vec2 basePoint : {glm::vec2(-500, -18), {-254, 14}, {0, 26}, {254, 14}, {500, -18}})
        view.TargetItemList.push_back(BuildGuest(ui, basePoint));
    BuildOwnTable(view, ui);
    // The dot hangs on a button that BuildOwnTable creates, so it has to come after that call.
    view.FengluNotifyView = NotifyView::Add(ui, view.GetFengluBtn);
});

static const Template<QunXiongWindow> qunXiongWindow("Prefabs/UI/QunXiongWindow", [](QunXiongWindow& window,
                                                                                     Layout& ui) {
    ui.FullScreen(window, [&] {
        auto* main = ui.Use<QunXiongMainView>("Prefabs/UI/QunXiongMainView");
        // OnChooseView finds a page by the number of its tab, so this order has to match the
        // labels given to TagMenu::Build.
        window.views = {main, ui.Use<QunXiongScoreRewardView>("Prefabs/UI/QunXiongScoreRewardView"),
                        ui.Use<QunXiongStageView>("Prefabs/UI/QunXiongStageView")};
        ui.AtEdge(Align::Start, Align::Start, -412, 316, [&] {
            ui.Row({.gap = 10}, [&] {
                window.ViewTagMenu = TagMenu::Build(ui, {"群英会", "每日积分", TextManger::StageReward}, 134, 52);
            });
        });
        const auto addRedDot = [&](size_t tab) {
            return NotifyView::Add(ui, window.ViewTagMenu->tagList[tab]->gameObject);
        };
        window.FengluNotifyView = addRedDot(0);
        window.DailyNotifyView = addRedDot(1);
        window.StageNotifyView = addRedDot(2);
        ui.CornerButtons(window.GeneralRuleBtn, window.closeBtn);
        // These two windows are added last, so they cover the pages and the tabs when they are
        // opened. They start switched off.
        main->RankWindow = ui.Use<QunXiongRankWindow>("Prefabs/UI/QunXiongRankWindow");
        main->StageRuleWindow = ui.Use<QunXiongStageRuleWindow>("Prefabs/UI/QunXiongStageRuleWindow");
        main->RankWindow->viewObj->SetActive(false);
        main->StageRuleWindow->viewObj->SetActive(false);
    });
});
