#include "player/icon/UIChooseUserIconWindow.h"

#include "app/texts/IconData.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/lords/LordConfig.h"
#include "platform/base/Format.h"
#include "player/UserInfo.h"

void UserChooseIconItem::Init(const std::string& spriteName, const std::string& name,
                              Handler<const std::string&> onChoose) {
    Icon->name = spriteName;
    nameLb->text = name;
    _onChoose = std::move(onChoose);
    OnClick(gameObject, {this, &UserChooseIconItem::ClickOn});
}

void UIChooseUserIconWindow::Init() {
    OnClick(ConfirmBtn, {this, &UIChooseUserIconWindow::ClickOnChoose});
    for (const auto& [typeId, fighter] : ConfigManager::fighterConfig.ConfigMap()) {
        if (fighter.soulStoneID != FighterConfig::CantRecruitFlag) AddItem(fighter.iconName, fighter.name);
    }
    for (const auto& [typeId, lord] : ConfigManager::lordData.ConfigMap())
        AddItem(Format("lord{0}", typeId), lord.name);
    ItemRoot->Reposition();
    FullScreenWindow::Init();
}

void UIChooseUserIconWindow::AddItem(const std::string& spriteName, const std::string& name) {
    if (_itemMap.contains(spriteName)) return;
    auto* item = Templates::Create<UserChooseIconItem>("Prefabs/UI/UserChooseIconItem", ItemRoot->gameObject);
    item->Init(spriteName, name, {this, &UIChooseUserIconWindow::OnChooseItem});
    item->SwitchChoosed(false);
    _itemMap.emplace(spriteName, item);
}

void UIChooseUserIconWindow::Show() {
    if (_curChooseItem) _curChooseItem->SwitchChoosed(false);
    _curChooseIcon.clear();
    _curChooseItem = nullptr;
    OnChooseItem(UserInfo::UserIcon);
    FullScreenWindow::Show();
}

void UIChooseUserIconWindow::Hide() {
    _curChooseIcon.clear();
    FullScreenWindow::Hide();
}

void UIChooseUserIconWindow::OnChooseItem(const std::string& iconName) {
    const auto found = _itemMap.find(iconName);
    if (iconName == _curChooseIcon || found == _itemMap.end()) return;
    if (_curChooseItem) _curChooseItem->SwitchChoosed(false);
    _curChooseIcon = iconName;
    _curChooseItem = found->second;
    _curChooseItem->SwitchChoosed(true);
}

void UIChooseUserIconWindow::ClickOnChoose(GameObject*) {
    if (!_curChooseIcon.empty() && _curChooseIcon != UserInfo::UserIcon) UserInfo::SetUserIcon(_curChooseIcon);
    Hide();
}

static const Template<UserChooseIconItem> item("Prefabs/UI/UserChooseIconItem", [](UserChooseIconItem& item,
                                                                                   Layout& ui) {
    ui.Size(92, 116);
    ui.Column({.gap = 2, .across = Align::Middle}, [&] {
        ui.Stack(92, 90, [&] {
            item.ChoosedSprite = ui.Sprite(90, 90, IconData::GetStageBorder(12))->gameObject;
            item.Icon = ui.Sprite(74, 74);
        });
        item.nameLb = ui.Label(17, 92);
    });
});

static const Template<UIChooseUserIconWindow> window("Prefabs/UI/UIChooseUserIconWindow",
                                                     [](UIChooseUserIconWindow& window, Layout& ui) {
                                                         ui.Window(window, "更换头像", 990, 560);
                                                         ui.Scroll([&] { window.ItemRoot = ui.Table(9, {.gap = 12}); });
                                                         window.ConfirmBtn = ui.Button("确定", 200, 54);
                                                     });
