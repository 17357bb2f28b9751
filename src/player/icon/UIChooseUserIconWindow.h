#pragma once

#include <map>

#include "app/ui/FullScreenWindow.h"

// One portrait to choose.
class UserChooseIconItem : public Component {
public:
    Sprite* Icon = nullptr;
    Label* nameLb = nullptr;
    GameObject* ChoosedSprite = nullptr;

    void Init(const std::string& spriteName, const std::string& name, Handler<const std::string&> onChoose);
    void SwitchChoosed(bool value) { ChoosedSprite->SetActive(value); }

private:
    void ClickOn(GameObject*) { _onChoose(Icon->name); }
    Handler<const std::string&> _onChoose;
};

// The portraits that the player may bear: those of all heroes and of both lords.
class UIChooseUserIconWindow : public FullScreenWindow {
public:
    GameObject* ConfirmBtn = nullptr;
    Table* ItemRoot = nullptr;

    void Show() override;
    void Hide() override;
    void Init() override;

private:
    void AddItem(const std::string& spriteName, const std::string& name);
    void OnChooseItem(const std::string& iconName);
    void ClickOnChoose(GameObject*);

    std::map<std::string, UserChooseIconItem*> _itemMap;
    std::string _curChooseIcon;
    UserChooseIconItem* _curChooseItem = nullptr;
};
