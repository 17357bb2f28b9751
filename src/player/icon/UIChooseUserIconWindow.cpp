#include "player/icon/UIChooseUserIconWindow.h"

#include "app/EventManager.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "net/Net.h"
#include "platform/base/Format.h"
#include "player/UserInfo.h"

void UserChooseIconItem::Init(const std::string& spriteName, Handler<const std::string&> onChoose) {
    Icon->name = spriteName;
    _onChoose = std::move(onChoose);
    OnClick(gameObject, {this, &UserChooseIconItem::ClickOn});
}

void UIChooseUserIconWindow::Init() {
    OnClick(ConfirmBtn, {this, &UIChooseUserIconWindow::ClickOnChoose});
    for (const auto& [typeId, fighter] : ConfigManager::fighterConfig.ConfigMap()) {
        if (fighter.soulStoneID != -1) AddItem(fighter.iconName);
    }
    for (int lord : {1, 2}) AddItem(Format("lord{0}", lord));
    ItemRoot->Reposition();
    FullScreenWindow::Init();
}

void UIChooseUserIconWindow::AddItem(const std::string& spriteName) {
    if (_itemMap.contains(spriteName)) return;
    auto* item = Templates::Create<UserChooseIconItem>("Prefabs/UI/UserChooseIconItem", ItemRoot->gameObject);
    item->Init(spriteName, {this, &UIChooseUserIconWindow::OnChooseItem});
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
    if (!_curChooseIcon.empty() && _curChooseIcon != UserInfo::UserIcon) {
        UserInfo::UserIcon = _curChooseIcon;
        const auto onChange = [](ActionResult*) {
            SimpleTip::ShowTip("设置头像成功");
            EventManager::QueueSimpleEvent(CustomEventType::ChangeIconSuccess);
        };
        Net::Send(ActionType::SetUserIcon, {this, onChange}, ActionParam().Text("icon", _curChooseIcon), true);
    }
    Hide();
}

static const Template<UserChooseIconItem> row("Prefabs/UI/UserChooseIconItem",
                                              [](UserChooseIconItem& item, Layout& ui) {
                                                  ui.Size(92, 92);
                                                  ui.Stack(92, 92, [&] {
                                                      item.ChoosedSprite = ui.Sprite(90, 90, Skin::TabOn)->gameObject;
                                                      item.Icon = ui.Sprite(76, 76);
                                                  });
                                              });

static const Template<UIChooseUserIconWindow> window("Prefabs/UI/UIChooseUserIconWindow",
                                                     [](UIChooseUserIconWindow& window, Layout& ui) {
                                                         ui.Window(window, "更换头像", 900, 560);
                                                         ui.Scroll([&] { window.ItemRoot = ui.Table(8, {.gap = 10}); });
                                                         ui.Row({.width = 800, .align = Align::Middle}, [&] {
                                                             window.ConfirmBtn = ui.Button("确定", 200, 54);
                                                         });
                                                     });
