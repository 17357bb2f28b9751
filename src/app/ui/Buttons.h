#pragma once
#include "platform/ui/Ui.h"

enum class BtnState { Enable = 0, Disable = 1 };

// A button with two looks that its subclass draws.
class StateBtn : public Component {
public:
    BtnState curState() const { return _state; }
    void SetCurState(BtnState state);

protected:
    virtual void ShowEnable() {}
    virtual void ShowDisable() {}

private:
    BtnState _state = BtnState::Enable;
};

// A button whose two looks are objects of their own; either may be missing.
class StateChangeBtn : public Component {
public:
    GameObject* btnNomal = nullptr;
    GameObject* btnDisable = nullptr;
    bool isEnable = true;

    void SetEnable() { Set(true); }
    void SetDisable() { Set(false); }

private:
    void Set(bool value);
};

// A button that shows by its sprite whether it is chosen.
class SimpleBtn : public Component {
public:
    std::string unchoosedSprite = Skin::TabOff;
    std::string choosedSprite = Skin::TabOn;
    Sprite* target = nullptr;

    void ShowChoosed(bool value) { target->name = value ? choosedSprite : unchoosedSprite; }
};

// Says that what the button stands for isn't open yet.
class NotOpenBtn : public Component {
    void OnStart() override;
};
