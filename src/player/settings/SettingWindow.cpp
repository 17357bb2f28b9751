/*
 * Runs the settings window and the exchange dialog nested in it. The template creates the controls
 * and the dialog, OnCreate connects the controls to their handlers, and UpdateDisplay copies the
 * current sound and portrait settings into them. Init and Hide are passed on to the dialog, which
 * a click on its button shows.
 */
#include "player/settings/SettingWindow.h"

#include "app/EventManager.h"
#include "city/MainCityManager.h"
#include "game/GameManager.h"
#include "player/UserInfo.h"
#include "player/settings/ExchangeCodeView.h"

void SettingWindow::OnCreate() {
    FullScreenWindow::OnCreate();
    OnClick(exchangeCodeBtn, {this, &SettingWindow::ClickOnExchangeCode});
    OnClick(LogoutBtn, {this, &SettingWindow::ClickOnLogout});
    OnClick(ChangeIconBtn, {this, &SettingWindow::ClickOnChangeIcon});
    SoundSwitch->onChange.Add({this, &SettingWindow::OnSoundSwitch});
    // The portrait is chosen in another window, so this event tells the settings when to show the
    // new one.
    EventManager::AddEventListener(CustomEventType::ChangeIconSuccess, {this, &SettingWindow::OnIconChange});
}

void SettingWindow::Init() {
    // Connects the dialog's own button, which ExchangeCodeView does in its Init.
    exchangeCodeView->Init();
    FullScreenWindow::Init();
}

void SettingWindow::UpdateDisplay() {
    // The toggle means "sound on" while the game stores the opposite: Mute == false switches it
    // on.
    SoundSwitch->Set(!GameManager::m_instance->Mute);
    Icon->name = UserInfo::UserIcon;
}

void SettingWindow::Hide() {
    // Closes the dialog too, so that it is not still open when the settings are shown again.
    exchangeCodeView->Hide();
    FullScreenWindow::Hide();
}

void SettingWindow::OnSoundSwitch() {
    GameManager::m_instance->SoundSwith(SoundSwitch->IsOn());
}
void SettingWindow::OnIconChange() {
    Icon->name = UserInfo::UserIcon;
}

void SettingWindow::ClickOnExchangeCode() {
    exchangeCodeView->Show();
}
void SettingWindow::ClickOnLogout() {
    UserInfo::LogOut();
}
void SettingWindow::ClickOnChangeIcon() {
    MainCityManager::Open(UIType::UIChooseUserIconWindow);
}

static const Template<SettingWindow> settings("Prefabs/UI/SettingWindow", [](SettingWindow& window, Layout& ui) {
    ui.Window(window, "设置", 560, 350);
    ui.Space();
    ui.Row({.gap = 36}, [&] {
        window.Icon = ui.Sprite(112, 112);
        ui.Column({.gap = 20}, [&] {
            window.ChangeIconBtn = ui.Button("更换头像", 180, 50, Style::Plain);
            window.SoundSwitch = ui.Toggle("音乐与音效");
        });
    });
    ui.Space();
    ui.Row({.gap = 36}, [&] {
        window.exchangeCodeBtn = ui.Button("兑换码", 180, 54, Style::Plain);
        window.LogoutBtn = ui.Button("退出登录", 180, 54, Style::Dark);
    });
    // This pointer must be set before Init or Hide runs, since both use it without a null check.
    ui.InFrontOf(window.gameObject, 0, 0,
                 [&] { window.exchangeCodeView = ui.Use<ExchangeCodeView>("Prefabs/UI/ExchangeCodeView"); });
});
