#include "modes/troops/FriendTroopsWindow.h"

#include "city/MainCityManager.h"
#include "modes/troops/FriendTroopSetView.h"
#include "modes/troops/FriendZhenRongView.h"

void FriendTroopsWindow::Init() {
    TroopSetView->Init();
    OnClick(orderBtn, {this, &FriendTroopsWindow::OnOrderBtn});
    OnClick(heroBtn, {this, &FriendTroopsWindow::OnHeroBtn});
    FullScreenWindow::Init();
}

void FriendTroopsWindow::Show(const ZhenRong& curZhenRong, Handler<> onZhenRongConfirmAction,
                              FriendBattleZhenRong::SaveStrategy onSaveStrategyAction) {
    _curZhenRong = curZhenRong;
    _confirmZhenRong = std::move(onZhenRongConfirmAction);
    _saveStrategy = std::move(onSaveStrategyAction);
    _anyChange = false;
    if (curZhenRong) curZhenRong->BringUpToDate();
    TroopSetView->DataBind(curZhenRong);
    FullScreenWindow::Show();
}

void FriendTroopsWindow::Hide() {
    if (std::exchange(_anyChange, false)) _confirmZhenRong();
    FullScreenWindow::Hide();
}

void FriendTroopsWindow::OnOrderBtn(GameObject*) {
    _anyChange = true;
    TroopSetView->SetSwitch();
}

void FriendTroopsWindow::OnHeroBtn(GameObject*) {
    MainCityManager::Open<FriendZhenRongView>(_curZhenRong, _confirmZhenRong, _saveStrategy);
    Hide();
}

static const Template<FriendTroopsWindow> troopsWindow("Prefabs/UI/FriendTroopsWindow", [](FriendTroopsWindow& window,
                                                                                           Layout& ui) {
    constexpr float River = 150;
    ui.Screen(window, [&] {
        ui.Add<TroopBoard>(1280, 720)->river = River;
        ui.At(-588, 262, [&] { ui.UprightText("三军", 54); });
        ui.Corner(window.closeBtn);
        window.TroopSetView = FriendTroopSetView::Build(ui, River);
        ui.At(-308, -304, [&] { window.orderBtn = ui.Button("调整顺序", 230, 62, Style::Plain); });
        ui.At(486, -304, [&] { window.heroBtn = ui.Button("武 将", 250, 76); });
        window.TroopSetView->orderBtn = window.orderBtn->Get<Button>();
    });
});
