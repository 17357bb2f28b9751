/*
 * Shows the player's friends, suggested players, friend requests and slaves as four pages with a
 * tab for each, framed by a painted pillar and roof. The template adds the pages and the tab
 * captions in the same order, and the code relies on places in it: the first page must be the
 * friend list, the third tab the requests. Showing the window goes through the feature check, then
 * the base class, then the event about pending requests and the guides.
 */
#include "social/friends/FriendMgrWindow.h"

#include "app/NotifyManager.h"
#include "app/ui/TipPool.h"
#include "city/features/NewFeatureOpenManager.h"
#include "config/texts/TextConfig.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Shapes.h"
#include "social/friends/FriendListView.h"
#include "social/friends/WarReportView.h"

void FriendMgrWindow::Init() {
    SetRule(TextConfigType::FriendRule);
    TabbedWindow::Init();
}

void FriendMgrWindow::Show() {
    // While the feature is closed, nothing below runs: no page is shown, no event is sent and no
    // guide is told.
    if (!NewFeatureOpenManager::CheckFeatureOpen(FeatureType::Friend)) return;
    TabbedWindow::Show();
    EventManager::DispatchSimpleEvent(CustomEventType::HasOtherPlayerApplyU);
    NotifyGuides();
}

void FriendMgrWindow::Reopen() {
    // The position is read before Show and restored after it, so that it survives whatever Show
    // does to the list.
    auto* view = viewList.front()->Get<FriendListView>()->table->gameObject->FindInAncestors<ScrollView>();
    const float scrollPosition = view->Position();
    Show();
    view->ScrollTo(scrollPosition);
}

// The frame around all pages: roof and beam, and a pillar beside the tabs.
static void DrawPillar(Painter& painter) {
    Ink::DrawWallGradient(painter, {-611, -60}, {218, 720}, Color::Bytes(246, 238, 221), Color::Bytes(226, 212, 182));
    Ink::DrawWallGradient(painter, {-492, -60}, {26, 720}, Color::Bytes(150, 46, 38), Color::Bytes(120, 36, 30));
    Ink::DrawWallGradient(painter, {-499, -60}, {4, 720}, Color::Bytes(196, 84, 66, 120),
                          Color::Bytes(196, 84, 66, 120));
}

static void DrawRoof(Painter& painter) {
    constexpr float BeamY = 272;
    // Static, so the eaves are painted once, at the first draw, and reused by the later ones.
    static const Mesh eaves = Decor::PaintEaves(-876, 876, 360, 50);
    Ink::DrawWallGradient(painter, {0, BeamY + 16}, {Screen::Full, 34}, Color::Bytes(112, 44, 36),
                          Color::Bytes(70, 28, 24));
    Ink::DrawWallGradient(painter, {0, BeamY + 2}, {Screen::Full, 2}, Ink::Gold.Faded(0.7f), Ink::Gold.Faded(0.7f));
    painter.Draw(eaves);
}

static const Template<FriendMgrWindow> friendMgrWindow("Prefabs/UI/FriendMgrWindow", [](FriendMgrWindow& window,
                                                                                        Layout& ui) {
    ui.FullScreen(window, [&] {
        ui.Land();
        const auto addPage = [&](const char* path) {
            auto* view = ui.Use<MenuContentView>(path);
            view->gameObject->SetParent(ui.Here());
            window.viewList.push_back(view);
        };
        addPage("Prefabs/UI/FriendListView");
        addPage("Prefabs/UI/AddFriendView");
        addPage("Prefabs/UI/FriendApplyListView");
        addPage("Prefabs/UI/SlaverListView");
        ui.AtEdge(Align::Start, Align::Middle, 0, 0,
                  [&] { ui.Add<Painting>(Screen::Full, Screen::Full)->paint = DrawPillar; });
        ui.Add<Painting>(Screen::Full, Screen::Full)->paint = DrawRoof;
        ui.AtEdge(Align::Start, Align::Middle, -570, 186, [&] { ui.VerticalText("好友", 56); });
        ui.AtEdge(Align::Start, Align::Middle, -572, -28, [&] {
            ui.Column({.gap = 12}, [&] {
                window.selectMenu = TagMenu::Build(ui, {"好友", "添加", "申请", "奴隶"}, 104, 60);
            });
        });
        // Index 2 is the third caption, 申请. If the tabs change places, this index has to follow.
        NotifyEntity::Add(ui, window.selectMenu->tagList[2]->gameObject, NotifyType::HasOtherPlayerApplyU);
        ui.CornerButtons(window.GeneralRuleBtn, window.closeBtn);
    });
    // Comes after the pages, because it needs the friend list as the first entry of viewList.
    window.viewList.front()->Get<FriendListView>()->warReportView = ui.Use<WarReportView>("Prefabs/UI/WarReportView");
});
