#pragma once

#include "app/BaseEventBody.h"
#include "net/ActionResult.h"
#include "platform/ui/Ui.h"

// The first panel: begin with the remembered account, or with a new guest account.
class QuickLoginView : public Component {
public:
    GameObject* StartBtn = nullptr;
    GameObject* RegisterBtn = nullptr;
    GameObject* CustomLoginBtn = nullptr;

private:
    void OnCreate() override;
    void OnShow(BaseEventBody&);
    void ClickOnStart(GameObject*);
    void ClickOnRegister(GameObject*);
    void ClickOnCustomLogin(GameObject*);
};

// Log in with an account that is typed.
class AccountLoginView : public Component {
public:
    TextInput* AccountInput = nullptr;
    TextInput* PassWordInput = nullptr;
    GameObject* LoginBtn = nullptr;
    GameObject* ReturnBtn = nullptr;

private:
    void OnCreate() override;
    void OnShow(BaseEventBody&) { gameObject->SetActive(true); }
    void ClickOnLogin(GameObject*);
    void ClickOnReturn(GameObject*);
};

// Make an account.
class RegisterView : public Component {
public:
    TextInput* AccountInput = nullptr;
    TextInput* PwdInput = nullptr;
    TextInput* ConfirmPwdInput = nullptr;
    GameObject* RegisterBtn = nullptr;
    GameObject* ReturnBtn = nullptr;

private:
    void OnCreate() override;
    void OnShow(BaseEventBody&) { gameObject->SetActive(true); }
    void ClickOnRegister(GameObject*);
    void ClickOnReturn(GameObject*);
};
