#pragma once
#include "platform/ui/Ui.h"

enum class BtnState { Enable = 0, Disable = 1 };

// A button with two states, whose look is defined by a subclass.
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

// A button with a separate object for each of two states; either may be null.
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

// A button with different sprites for selected and not selected.
class SimpleBtn : public Component {
public:
    std::string unchoosedSprite = Skin::UnselectedTab;
    std::string choosedSprite = Skin::SelectedTab;
    Sprite* target = nullptr;

    void ShowChoosed(bool value) { target->name = value ? choosedSprite : unchoosedSprite; }
};

// A button of a feature that isn't available yet; a tap shows a message that says so.
class NotOpenBtn : public Component {
    void OnStart() override;
};
