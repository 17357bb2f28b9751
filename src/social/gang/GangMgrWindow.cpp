/*
 * Builds the window for managing a gang, with a column of tabs on the left and one page each for
 * members, applications and donations. A page requests its data whenever it is shown, so its
 * content is renewed on each visit.
 */
#include "social/gang/GangMgrWindow.h"

#include "platform/ui/Painting.h"
#include "platform/ui/Shapes.h"
#include "social/gang/ApplyListView.h"
#include "social/gang/DonateListView.h"
#include "social/gang/MemberListView.h"

void GangPage::Show() {
    // The page appears before its data is requested and doesn't wait for the reply.
    MenuContentView::Show();
    RequestData();
}

void GangMgrWindow::ShowDonations() {
    constexpr int donationsPageIndex = 3;
    // The window must be open before the click on the third tab, 捐献, can switch its page.
    Show();
    selectMenu->ClickOnIndex(donationsPageIndex);
}

// The wall behind the tabs, up to the left edge of the screen.
static void DrawTabBackground(Painter& painter) {
    Ink::DrawWallGradient(painter, {-40, 0}, {216, 720}, Color::Bytes(250, 243, 228), Color::Bytes(236, 222, 194));
    Ink::DrawWallGradient(painter, {70, 0}, {5, 720}, Color::Bytes(120, 78, 54), Color::Bytes(84, 54, 40));
}

static const Template<GangMgrWindow> gangMgrWindow("Prefabs/UI/GangMgrWindow", [](GangMgrWindow& window, Layout& ui) {
    ui.FullScreen();
    ui.Land();  // background until the first page is loaded
    // The pages are added in the order of the tab labels below; a change to one order needs the
    // same change to the other.
    ui.At(0, 0, [&] { window.viewList.push_back(ui.Use<MemberListView>("Prefabs/UI/MemberListView")); });
    ui.At(0, 0, [&] { window.viewList.push_back(ui.Use<ApplyListView>("Prefabs/UI/ApplyListView")); });
    ui.At(0, 0, [&] { window.viewList.push_back(ui.Use<DonateListView>("Prefabs/UI/DonateListView")); });
    ui.AtEdge(Align::Start, Align::Middle, -572, 0,
              [&] { ui.Add<Painting>(136, Screen::Full)->paint = DrawTabBackground; });
    ui.AtEdge(Align::Start, Align::Middle, -572, 234, [&] { ui.VerticalText("帮务", 58); });
    ui.AtEdge(Align::Start, Align::Middle, -572, 36, [&] {
        ui.Column({.gap = 12}, [&] { window.selectMenu = TagMenu::Build(ui, {"成员", "申请", "捐献"}, 104, 60); });
    });
    ui.CornerButtons(window.closeBtn);
});
