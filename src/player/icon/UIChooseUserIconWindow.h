#pragma once

#include "app/ui/FullScreenWindow.h"

// One portrait to choose from.
class UserChooseIconItem : public Component {
public:
    Sprite* Icon = nullptr;
    Label* nameLb = nullptr;
    GameObject* ChoosedSprite = nullptr;
};

// Chooses the player's portrait: all heroes and both lords are available.
class UIChooseUserIconWindow : public FullScreenWindow {
public:
    GameObject* ConfirmBtn = nullptr;
    List<UserChooseIconItem>* ItemRoot = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    void Init() override;

private:
    struct Portrait {
        std::string icon, name;
    };
    void AddPortrait(const std::string& icon, const std::string& name);
    void ShowPortrait(UserChooseIconItem& item, const Portrait& portrait);
    void ClickOnChoose();

    std::vector<Portrait> _portraits;
    std::string _curChooseIcon;
};
