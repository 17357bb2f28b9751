/*
 * Declares the settings window, whose control pointers are null until the template in the .cpp
 * file sets them, and whose Init and Hide also cover the exchange dialog.
 */
#pragma once

#include "app/ui/FullScreenWindow.h"

// Enough for a pointer member; calling the dialog's methods needs its full header.
class ExchangeCodeView;

// The settings window: sound, portrait, exchange codes and log-out.
class SettingWindow : public FullScreenWindow {
public:
    GameObject* exchangeCodeBtn = nullptr;
    GameObject* LogoutBtn = nullptr;
    GameObject* ChangeIconBtn = nullptr;
    Toggle* SoundSwitch = nullptr;
    Sprite* Icon = nullptr;
    ExchangeCodeView* exchangeCodeView = nullptr;

    void Init() override;
    void UpdateDisplay() override;
    void Hide() override;

private:
    void OnCreate() override;
    void ClickOnExchangeCode();
    void ClickOnLogout();
    void ClickOnChangeIcon();
    void OnSoundSwitch();
    void OnIconChange();
};
