#include "social/friends/FriendMgrWindow.h"

#include "app/NotifyManager.h"
#include "app/ui/TipPool.h"
#include "city/features/NewFeatureOpenManager.h"
#include "config/texts/TextConfig.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Painting.h"
#include "social/friends/FriendListView.h"
#include "social/friends/WarReportView.h"

void FriendMgrWindow::Init() {
    SetRule(TextConfigType::FriendRule);
    TabbedWindow::Init();
}

void FriendMgrWindow::Show() {
    if (!NewFeatureOpenManager::CheckOpen(FeatureType::Friend)) return;
    TabbedWindow::Show();
    EventManager::DispatchSimpleEvent(CustomEventType::HasOtherPlayerApplyU);
    TellGuides();
}

// The frame around all pages: roof, beam and pillar.
static void DrawPorch(Painter& painter) {
    constexpr float Beam = 272;
    static const Mesh eaves = Decor::Eaves(-660, 660, 360, 50);
    painter.Box({-571, -60}, {138, 720}, 0, Color::Bytes(246, 238, 221), Color::Bytes(226, 212, 182));
    painter.Box({-492, -60}, {26, 720}, 0, Color::Bytes(150, 46, 38), Color::Bytes(120, 36, 30));
    painter.Box({-499, -60}, {4, 720}, 0, Color::Bytes(196, 84, 66, 120));
    painter.Box({0, Beam + 16}, {1300, 34}, 0, Color::Bytes(112, 44, 36), Color::Bytes(70, 28, 24));
    painter.Box({0, Beam + 2}, {1300, 2}, 0, Ink::Gold.Faded(0.7f));
    painter.Draw(eaves);
}

static const Template<FriendMgrWindow> friendMgrWindow("Prefabs/UI/FriendMgrWindow", [](FriendMgrWindow& window,
                                                                                        Layout& ui) {
    ui.Screen(window, [&] {
        ui.Land();
        const auto page = [&](const char* path) {
            auto* view = ui.Use<MenuContentView>(path);
            view->gameObject->SetParent(ui.Here());
            window.viewList.push_back(view);
        };
        page("Prefabs/UI/FriendListView");
        page("Prefabs/UI/AddFriendView");
        page("Prefabs/UI/FriendApplyListView");
        page("Prefabs/UI/SlaverListView");
        auto* porch = ui.Add<Painting>(UIRoot::Width, UIRoot::Height);
        porch->paint = DrawPorch;
        ui.AtEdge(Align::Start, Align::Start, -570, 186, [&] { ui.VerticalText("好友", 56); });
        ui.At(-572, -28, [&] {
            ui.Column({.gap = 12}, [&] {
                window.selectMenu = TagMenu::Build(ui, {"好友", "添加", "申请", "奴隶"}, 104, 60);
            });
        });
        NotifyEntity::Add(ui, window.selectMenu->tagList[2]->gameObject, NotifyType::HasOtherPlayerApplyU);
        ui.Corner(window.GeneralRuleBtn, window.closeBtn);
    });
    window.viewList.front()->Get<FriendListView>()->warReportView = ui.Use<WarReportView>("Prefabs/UI/WarReportView");
});
