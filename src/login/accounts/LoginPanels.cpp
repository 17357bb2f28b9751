#include "login/accounts/LoginPanels.h"

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/GameManager.h"
#include "app/ui/TipPool.h"
#include "login/accounts/LoginEventBody.h"
#include "net/Net.h"
#include "platform/base/Text.h"
#include "platform/services/Device.h"
#include "platform/services/Preferences.h"
#include "platform/services/Secrets.h"
#include "player/UserInfo.h"

namespace {

// The remembered account, empty when there is none.
std::string RememberedName() {
    return Preferences::Text("userName").value_or("");
}
std::string RememberedPassword() {
    return Secrets::Text("password").value_or("");
}

void BackToStart(Component* panel) {
    panel->gameObject->SetActive(false);
    EventManager::QueueSimpleEvent(CustomEventType::ShowQuickLogin);
}

}  // namespace

void QuickLoginView::OnCreate() {
    OnClick(StartBtn, {this, &QuickLoginView::ClickOnStart});
    OnClick(RegisterBtn, {this, &QuickLoginView::ClickOnRegister});
    OnClick(CustomLoginBtn, {this, &QuickLoginView::ClickOnCustomLogin});
    EventManager::AddEventListener(CustomEventType::ShowQuickLogin, {this, &QuickLoginView::OnShow});
    gameObject->SetActive(false);
}

void QuickLoginView::OnShow(BaseEventBody&) {
    RegisterBtn->SetActive(!UserInfo::IsUsingSdk);
    CustomLoginBtn->SetActive(!UserInfo::IsUsingSdk);
    gameObject->SetActive(true);
}

void QuickLoginView::ClickOnStart(GameObject*) {
    // The channel asks the player first: its way begins with its answer.
    if (!UserInfo::IsUsingSdk && !GameManager::m_instance->BeginEntering()) return;
    std::string account = RememberedName();
    std::string password = RememberedPassword();
    if (!UserInfo::IsUsingSdk && !Preferences::Has("userName")) {
        account = EngineUtils::GetRandomAccount();
        password = EngineUtils::GetRandomAccount();
        // The player has no other record of it.
        Device::SetClipboard("Caldrovin 账号：" + account + "，密码:" + password);
        MessageBox::ShowMessage(
            "随机账号:", "已为你生成随机账号：" + account + ",密码：" + password + "，已复制到剪切板", false, nullptr);
    }
    EventManager::QueueEvent(std::make_shared<LoginEventBody>(account, password, CustomEventType::StartGame));
}

void QuickLoginView::ClickOnRegister(GameObject*) {
    gameObject->SetActive(false);
    EventManager::QueueSimpleEvent(CustomEventType::ShowRegister);
}

void QuickLoginView::ClickOnCustomLogin(GameObject*) {
    gameObject->SetActive(false);
    EventManager::QueueSimpleEvent(CustomEventType::ShowAccountLogin);
}

void AccountLoginView::OnCreate() {
    OnClick(LoginBtn, {this, &AccountLoginView::ClickOnLogin});
    OnClick(ReturnBtn, {this, &AccountLoginView::ClickOnReturn});
    EventManager::AddEventListener(CustomEventType::ShowAccountLogin, {this, &AccountLoginView::OnShow});
    if (Preferences::Has("userName")) {
        AccountInput->text = RememberedName();
        PassWordInput->text = RememberedPassword();
    }
    gameObject->SetActive(false);
}

void AccountLoginView::ClickOnLogin(GameObject*) {
    if (AccountInput->text.empty()) {
        SimpleTip::ShowTip("请输出你的账号");
    } else if (PassWordInput->text.empty()) {
        SimpleTip::ShowTip("请输出你的密码");
    } else if (GameManager::m_instance->BeginEntering()) {
        EventManager::QueueEvent(
            std::make_shared<LoginEventBody>(AccountInput->text, PassWordInput->text, CustomEventType::AccountLogin));
    }
}

void AccountLoginView::ClickOnReturn(GameObject*) {
    BackToStart(this);
}

void RegisterView::OnCreate() {
    OnClick(RegisterBtn, {this, &RegisterView::ClickOnRegister});
    OnClick(ReturnBtn, {this, &RegisterView::ClickOnReturn});
    EventManager::AddEventListener(CustomEventType::ShowRegister, {this, &RegisterView::OnShow});
    gameObject->SetActive(false);
}

void RegisterView::ClickOnRegister(GameObject*) {
    const std::string account = AccountInput->text, password = PwdInput->text;
    const int accountLength = Text::Length(account), passwordLength = Text::Length(password);
    if (accountLength < 1 || accountLength > 15) {
        SimpleTip::ShowTip("无效的账号名称,请重新输入");
    } else if (passwordLength < 6 || passwordLength > 15) {
        SimpleTip::ShowTip("无效的密码,请重新输入");
    } else if (ConfirmPwdInput->text != password) {
        ConfirmPwdInput->text.clear();
        SimpleTip::ShowTip("请确认2次密码输入一致");
    } else {
        const auto onRegister = [account, password](ActionResult*) {
            SimpleTip::ShowTip("注册成功！");
            UserInfo::SaveAccountInfo(account, password);
        };
        Net::Send(
            ActionType::RegisterPassport, {this, onRegister},
            ActionParam().Text("account", account).Text("password", password).Text("deviceid", Device::Identifier()));
    }
}

void RegisterView::ClickOnReturn(GameObject*) {
    BackToStart(this);
}

static const Template<QuickLoginView> quick("Prefabs/UI/QuickLoginView", [](QuickLoginView& view, Layout& ui) {
    ui.Size(560, 230);
    ui.Column({.width = 560, .gap = 22, .across = Align::Middle}, [&] {
        view.StartBtn = ui.Button("开始游戏", 300, 76);
        ui.Row({.gap = 20}, [&] {
            view.RegisterBtn = ui.Button("注册账号", 170, 50, Style::Plain);
            view.CustomLoginBtn = ui.Button("账号登录", 170, 50, Style::Plain);
        });
    });
    view.gameObject->localPosition = {0, -110, 0};
});

static const Template<AccountLoginView> account("Prefabs/UI/AccountLoginView", [](AccountLoginView& view, Layout& ui) {
    ui.Size(520, 330);
    ui.Card({.width = 520, .gap = 18, .padding = 28, .across = Align::Middle}, [&] {
        ui.Title("账号登录");
        view.AccountInput = ui.Input("请输入账号", 440);
        view.PassWordInput = ui.Input("请输入密码", 440);
        view.PassWordInput->password = true;
        ui.Row({.gap = 24}, [&] {
            view.ReturnBtn = ui.Button("返回", 150, 52, Style::Plain);
            view.LoginBtn = ui.Button("登录", 200, 52);
        });
    });
    view.gameObject->localPosition = {0, -60, 0};
});

static const Template<RegisterView> registration("Prefabs/UI/RegisterView", [](RegisterView& view, Layout& ui) {
    ui.Size(520, 380);
    ui.Card({.width = 520, .gap = 14, .padding = 26, .across = Align::Middle}, [&] {
        ui.Title("注册账号");
        view.AccountInput = ui.Input("账号，最多15个字符", 440);
        view.PwdInput = ui.Input("密码，6至15个字符", 440);
        view.ConfirmPwdInput = ui.Input("再输入一次密码", 440);
        view.PwdInput->password = view.ConfirmPwdInput->password = true;
        ui.Row({.gap = 24}, [&] {
            view.ReturnBtn = ui.Button("返回", 150, 52, Style::Plain);
            view.RegisterBtn = ui.Button("注册", 200, 52);
        });
    });
    view.gameObject->localPosition = {0, -60, 0};
});
