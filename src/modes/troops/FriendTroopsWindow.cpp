/*
 * Lets the player reorder the stored troops or go on to the lineup editor. Unlike the window
 * before a battle, it binds the live lineups without a clone, so swaps take effect locally at once
 * and Hide sends them to be saved. Show builds the two save handlers, which are used here and
 * passed on to the editor.
 */
#include "modes/troops/FriendTroopsWindow.h"

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "modes/troops/FriendTroopSetView.h"
#include "modes/troops/FriendZhenRongView.h"
#include "net/records/StandardStatus.h"

void FriendTroopsWindow::Init() {
    TroopSetView->Init();
    OnClick(changeOrderBtn, {this, &FriendTroopsWindow::OnChangeOrderBtn});
    OnClick(editHeroesBtn, {this, &FriendTroopsWindow::OnEditHeroesBtn});
    FullScreenWindow::Init();
}

// The handlers refer to troops rather than copying it, so they work on the caller's object
// whenever they run.
void FriendTroopsWindow::Show(OwnTroops& troops) {
    const auto onSaved = [](StandardStatus status) {
        SimpleTip::ShowTip(status == StandardStatus::Success ? TextManger::SaveZhenRongSuccess
                                                             : TextManger::SaveZhenRongFail);
    };
    // The continuation is copied into the callback because the result of the save arrives later,
    // after this call has ended.
    const auto savePlan = [&troops](int troop, const FriendBattleZhenRong::Strategy& plan, const Handler<>& then) {
        const auto onPlanSaved = [then](StandardStatus status) { ZhenRongView::ShowStrategyResult(status, then); };
        troops.SaveTroopStrategy(troop, plan, {&troops, onPlanSaved});
    };
    _confirmZhenRong = {&troops, [&troops, onSaved] { troops.SaveZhenRong({&troops, onSaved}); }};
    _saveStrategy = {&troops, savePlan};
    _curZhenRong = troops.battleZhenRong;
    _anyChange = false;
    // Heroes removed by this refresh don't set _anyChange, so they alone cause no save when the
    // window closes.
    if (_curZhenRong) _curZhenRong->RefreshTroopHeroes();
    TroopSetView->DataBind(_curZhenRong);
    FullScreenWindow::Show();
}

void FriendTroopsWindow::Hide() {
    // The flag is cleared as it is read, so a second Hide doesn't save again.
    if (std::exchange(_anyChange, false)) _confirmZhenRong();
    FullScreenWindow::Hide();
}

void FriendTroopsWindow::OnChangeOrderBtn() {
    // Set by the press itself, so Hide saves even if the player starts reordering and swaps
    // nothing.
    _anyChange = true;
    TroopSetView->SetSwitch();
}

void FriendTroopsWindow::OnEditHeroesBtn() {
    // The editor works on the same lineup object and so starts with the new order. The Hide that
    // follows saves that order if the button was used.
    MainCityManager::Open<FriendZhenRongView>(_curZhenRong, _confirmZhenRong, _saveStrategy);
    Hide();
}

static const Template<FriendTroopsWindow> troopsWindow("Prefabs/UI/FriendTroopsWindow", [](FriendTroopsWindow& window,
                                                                                           Layout& ui) {
    constexpr float RiverX = 112;
    ui.FullScreen(window, [&] {
        ui.Add<TroopBoard>(Screen::Full, Screen::Full)->riverX = RiverX;
        ui.At(-588, 262, [&] { ui.VerticalText("三军", 54); });
        ui.CornerButtons(window.closeBtn);
        // The board and the rows must get the same RiverX, or the rows would be off the drawn
        // centre line.
        window.TroopSetView = FriendTroopSetView::Build(ui, RiverX);
        ui.At(-308, -304, [&] { window.changeOrderBtn = ui.Button("调整顺序", 230, 62, Style::Plain); });
        ui.At(486, -304, [&] { window.editHeroesBtn = ui.Button("调整武将", 250, 76); });
        window.TroopSetView->changeOrderBtn = window.changeOrderBtn->Get<Button>();
    });
});
