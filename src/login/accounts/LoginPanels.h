/*
 * Declares the panels for starting, logging in and registering. Their public pointers are set by
 * the templates in LoginPanels.cpp, and OnCreate connects the private handlers to them.
 */
#pragma once

#include "net/ActionResult.h"
#include "platform/ui/Ui.h"

// The first panel: starts with the remembered account, or creates a guest account.
class QuickLoginView : public Component {
public:
    GameObject* StartBtn = nullptr;
    GameObject* RegisterBtn = nullptr;
    GameObject* CustomLoginBtn = nullptr;

private:
    void OnCreate() override;
    void OnShow();
    void ClickOnStart();
    void ClickOnRegister();
    void ClickOnCustomLogin();
};

// Logs in with a typed account and password.
class AccountLoginView : public Component {
public:
    TextInput* AccountInput = nullptr;
    TextInput* PassWordInput = nullptr;
    GameObject* LoginBtn = nullptr;
    GameObject* ReturnBtn = nullptr;

private:
    void OnCreate() override;
    void OnShow();
    void ClickOnLogin();
    void ClickOnReturn();
};

// Creates an account from a name and a password typed twice. It doesn't log in; the account is
// remembered for the start panel.
class RegisterView : public Component {
public:
    TextInput* AccountInput = nullptr;
    TextInput* PwdInput = nullptr;
    TextInput* ConfirmPwdInput = nullptr;
    GameObject* RegisterBtn = nullptr;
    GameObject* ReturnBtn = nullptr;

private:
    void OnCreate() override;
    // Unlike AccountLoginView, it fills in nothing, so earlier input reappears.
    void OnShow() { gameObject->SetActive(true); }
    void ClickOnRegister();
    void ClickOnReturn();
};
