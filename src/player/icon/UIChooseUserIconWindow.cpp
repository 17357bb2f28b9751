/*
 * Lets the player pick a portrait and saves it on confirmation. Init gathers the portraits once
 * from the fighter and lord configs, and the list draws them. A tap changes only _curChooseIcon
 * and redraws the list; UserInfo is touched in ClickOnChoose, so leaving without confirming
 * changes nothing.
 */
#include "player/icon/UIChooseUserIconWindow.h"

#include <algorithm>

#include "app/texts/IconData.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/lords/LordConfig.h"
#include "platform/base/Format.h"
#include "player/UserInfo.h"

void UIChooseUserIconWindow::Init() {
    OnClick(ConfirmBtn, {this, &UIChooseUserIconWindow::ClickOnChoose});
    for (const auto& [typeId, fighter] : ConfigManager::fighterConfig.ConfigMap()) {
        // Fighters that can't be recruited offer no portrait.
        if (fighter.soulStoneID != FighterConfig::CantRecruitFlag) AddPortrait(fighter.iconName, fighter.name);
    }
    // Lords have no icon name taken from their config; it is built from the id, so id 2 gives
    // "lord2".
    for (const auto& [typeId, lord] : ConfigManager::lordData.ConfigMap())
        AddPortrait(Format("lord{0}", typeId), lord.name);
    FullScreenWindow::Init();
}

void UIChooseUserIconWindow::AddPortrait(const std::string& icon, const std::string& name) {
    // Several configs may share an icon. It is listed once, under the name that came first.
    if (std::ranges::find(_portraits, icon, &Portrait::icon) == _portraits.end()) _portraits.push_back({icon, name});
}

void UIChooseUserIconWindow::Show() {
    // Drops an unconfirmed pick from an earlier opening. This comes before the base Show so that
    // drawing can already mark the right portrait.
    _curChooseIcon = UserInfo::UserIcon;
    FullScreenWindow::Show();
}

void UIChooseUserIconWindow::UpdateDisplay() {
    ItemRoot->Show(_portraits, [this](auto& item, const Portrait& portrait) { ShowPortrait(item, portrait); });
}

void UIChooseUserIconWindow::ShowPortrait(UserChooseIconItem& item, const Portrait& portrait) {
    item.Icon->name = portrait.icon;
    item.nameLb->text = portrait.name;
    item.ChoosedSprite->SetActive(portrait.icon == _curChooseIcon);
    // The handler keeps its own copy of the icon name, so it doesn't depend on the portrait
    // reference once drawing is over.
    OnClick(item.gameObject, {this, [this, icon = portrait.icon] {
                                  _curChooseIcon = icon;
                                  ItemRoot->Refresh();
                              }});
}

void UIChooseUserIconWindow::ClickOnChoose() {
    // Confirming the present portrait just closes the window, without a needless change.
    if (_curChooseIcon != UserInfo::UserIcon) UserInfo::SetUserIcon(_curChooseIcon);
    Hide();
}

static const Template<UserChooseIconItem> userChooseIconItem(
    "Prefabs/UI/UserChooseIconItem", [](UserChooseIconItem& item, Layout& ui) {
        ui.Size(92, 116);
        ui.Column({.gap = 2, .crossAlign = Align::Middle}, [&] {
            ui.Stack(92, 90, [&] {
                item.ChoosedSprite = ui.Sprite(90, 90, IconData::GetStageBorder(12))->gameObject;
                item.Icon = ui.Sprite(74, 74);
            });
            item.nameLb = ui.Label(18, 92);
        });
    });

static const Template<UIChooseUserIconWindow> uIChooseUserIconWindow(
    "Prefabs/UI/UIChooseUserIconWindow", [](UIChooseUserIconWindow& window, Layout& ui) {
        ui.Window(window, "更换头像", 990, 560);
        ui.Scroll([&] { window.ItemRoot = ui.List<UserChooseIconItem>("Prefabs/UI/UserChooseIconItem", 9); });
        window.ConfirmBtn = ui.Button("确定", 200, 54);
    });
