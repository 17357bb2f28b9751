/*
 * Runs the panels on which a player starts with the remembered account, types another one or
 * registers a new one. The panels don't call each other: the one being left hides itself and
 * queues an event, and the listener that the next one added in OnCreate makes it visible. Start
 * and login end in a queued LoginEventBody with account and password, while registering sends its
 * own request and stores the account in the reply handler. The templates at the end lay out the
 * panels and set the buttons and inputs, which must be set before OnCreate hooks them up.
 */
#include "login/accounts/LoginPanels.h"

#include "app/EventManager.h"
#include "app/ui/TipPool.h"
#include "game/GameManager.h"
#include "login/accounts/LoginEventBody.h"
#include "login/accounts/RememberedAccount.h"
#include "net/Net.h"
#include "platform/base/Text.h"
#include "platform/services/Device.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Fade.h"
#include "platform/ui/Painting.h"
#include "player/UserInfo.h"

namespace {

// Hides a panel until its event. From then on, it appears and disappears gradually.
void StartHidden(Component* panel) {
    // Hiding comes before the Fade is added, so this first disappearance is not a gradual one.
    panel->gameObject->SetActive(false);
    panel->gameObject->Add<Fade>();
}

// Serves the return buttons of both the login and the register panel. The start panel reappears
// through its own listener, which also decides anew which buttons to show.
void ReturnToStartPanel(Component* panel) {
    panel->gameObject->SetActive(false);
    EventManager::QueueSimpleEvent(CustomEventType::ShowQuickLogin);
}

}  // namespace

void QuickLoginView::OnCreate() {
    OnClick(StartBtn, {this, &QuickLoginView::ClickOnStart});
    OnClick(RegisterBtn, {this, &QuickLoginView::ClickOnRegister});
    OnClick(CustomLoginBtn, {this, &QuickLoginView::ClickOnCustomLogin});
    EventManager::AddEventListener(CustomEventType::ShowQuickLogin, {this, &QuickLoginView::OnShow});
    StartHidden(this);
}

// The SDK flag is read at each showing and not once in OnCreate, so a change takes effect the next
// time the panel appears. With the SDK, only the start button remains.
void QuickLoginView::OnShow() {
    RegisterBtn->SetActive(!UserInfo::IsUsingSdk);
    CustomLoginBtn->SetActive(!UserInfo::IsUsingSdk);
    gameObject->SetActive(true);
}

// Without the SDK there are three cases: a remembered account with a password starts directly, one
// without a password leads to the login panel, and with nothing remembered a guest is created.
// With the SDK, the event is queued at once with whatever is remembered.
void QuickLoginView::ClickOnStart() {
    // A name can be remembered without its password. The login panel then fills in the name, so
    // the player types just the password. This is checked before BeginEnteringGame, so that
    // nothing has begun when the player is sent there.
    if (!UserInfo::IsUsingSdk && RememberedAccount::Exists() && RememberedAccount::Password().empty()) {
        SimpleTip::ShowTip("请重新输入你的密码");
        ClickOnCustomLogin();
        return;
    }
    // With a login through the channel (app store), BeginEnteringGame is called later, once that login has succeeded.
    if (!UserInfo::IsUsingSdk && !GameManager::m_instance->BeginEnteringGame()) return;
    std::string account = RememberedAccount::Name(), password = RememberedAccount::Password();
    // Comes after BeginEnteringGame, so a refused start creates no guest, and before the event,
    // which carries these two variables.
    if (!UserInfo::IsUsingSdk && !RememberedAccount::Exists()) RememberedAccount::CreateGuest(account, password);
    // The type StartGame tells this start apart from a login with typed data, which is sent as
    // AccountLogin.
    EventManager::QueueEvent(std::make_shared<LoginEventBody>(account, password, CustomEventType::StartGame));
}

void QuickLoginView::ClickOnRegister() {
    gameObject->SetActive(false);
    EventManager::QueueSimpleEvent(CustomEventType::ShowRegister);
}

void QuickLoginView::ClickOnCustomLogin() {
    gameObject->SetActive(false);
    EventManager::QueueSimpleEvent(CustomEventType::ShowAccountLogin);
}

void AccountLoginView::OnCreate() {
    OnClick(LoginBtn, {this, &AccountLoginView::ClickOnLogin});
    OnClick(ReturnBtn, {this, &AccountLoginView::ClickOnReturn});
    EventManager::AddEventListener(CustomEventType::ShowAccountLogin, {this, &AccountLoginView::OnShow});
    StartHidden(this);
}

// A remembered account replaces whatever was typed earlier. Without one, both inputs keep their
// text.
void AccountLoginView::OnShow() {
    if (RememberedAccount::Exists()) {
        AccountInput->text = RememberedAccount::Name();
        PassWordInput->text = RememberedAccount::Password();
    }
    gameObject->SetActive(true);
}

// The first check that fails ends the attempt, so BeginEnteringGame is asked only when both inputs
// are filled. A name of nothing but spaces counts as blank, but a password of spaces is accepted,
// as it is tested with empty() and sent untrimmed.
void AccountLoginView::ClickOnLogin() {
    if (Text::IsBlank(AccountInput->text)) {
        SimpleTip::ShowTip("请输出你的账号");
    } else if (PassWordInput->text.empty()) {
        SimpleTip::ShowTip("请输出你的密码");
    } else if (GameManager::m_instance->BeginEnteringGame()) {
        const std::string account(Text::Trim(AccountInput->text));  // keyboards add a space after a suggested word
        EventManager::QueueEvent(
            std::make_shared<LoginEventBody>(account, PassWordInput->text, CustomEventType::AccountLogin));
    }
}

void AccountLoginView::ClickOnReturn() {
    ReturnToStartPanel(this);
}

void RegisterView::OnCreate() {
    OnClick(RegisterBtn, {this, &RegisterView::ClickOnRegister});
    OnClick(ReturnBtn, {this, &RegisterView::ClickOnReturn});
    EventManager::AddEventListener(CustomEventType::ShowRegister, {this, &RegisterView::OnShow});
    StartHidden(this);
}

// Shows one message, for the first problem found: the name, then the password's length, then the
// repetition. Lengths of 6 and 15 pass for the password, 5 and 16 don't; a name may have 1 to 15.
// Nothing is sent until all three are right.
void RegisterView::ClickOnRegister() {
    // The name is trimmed before it is measured, so spaces around it neither count nor get sent.
    // The password stays exactly as typed, which matches how AccountLoginView sends it.
    const std::string account(Text::Trim(AccountInput->text)), password = PwdInput->text;
    const int passwordLength = Text::Length(password);
    if (Text::IsBlank(account) || Text::Length(account) > 15) {
        SimpleTip::ShowTip("无效的账号名称,请重新输入");
    } else if (passwordLength < 6 || passwordLength > 15) {
        SimpleTip::ShowTip("无效的密码,请重新输入");
    } else if (ConfirmPwdInput->text != password) {
        // Only the repetition is emptied; the name and the first password stay for another try.
        ConfirmPwdInput->text.clear();
        SimpleTip::ShowTip("请确认2次密码输入一致");
    } else {
        // Captures copies, because the reply arrives after this method has returned and the inputs
        // may have changed by then. What is remembered is therefore what was sent.
        const auto onRegister = [account, password] {
            SimpleTip::ShowTip("注册成功！");
            RememberedAccount::OnRegister(account, password);
        };
        Net::Send(
            ActionType::RegisterPassport, {this, onRegister},
            ActionParam().Text("account", account).Text("password", password).Text("deviceid", Device::Identifier()));
    }
}

void RegisterView::ClickOnReturn() {
    ReturnToStartPanel(this);
}

static const Template<QuickLoginView> quickLoginView("Prefabs/UI/QuickLoginView", [](QuickLoginView& view, Layout& ui) {
    ui.Size(Screen::Full, Screen::Full);
    ui.At(0, -282, [&] { view.StartBtn = ui.Button("开始游戏", 310, 82); });
    // This button and the next mirror each other at -540 and 540. OnShow hides both when the SDK
    // is used.
    ui.AtEdge(Align::Start, Align::Start, -540, 322,
              [&] { view.RegisterBtn = ui.Button("注册账号", 150, 46, Style::Plain); });
    ui.AtEdge(Align::End, Align::Start, 540, 322,
              [&] { view.CustomLoginBtn = ui.Button("账号登录", 150, 46, Style::Plain); });
});

// The wooden board on two posts on which the player types name and password.
static void BuildSignpost(Layout& ui, std::string_view title, float height, const Layout::Build& buildContent) {
    // The width is the same for every board, while the caller picks a height for its rows: 336
    // with two inputs, 400 with three.
    constexpr float Width = 560;
    ui.Size(Width, height);
    ui.Stack(Width, height, [&] {
        auto* boardPainting = ui.Add<Painting>(Width, height);
        boardPainting->isDark = false;
        // The size is captured by value, because the function is stored and still needed after
        // BuildSignpost has returned.
        boardPainting->paint = [size = glm::vec2(Width, height)](Painter& painter) {
            constexpr Color PostColor = Color::Bytes(104, 68, 46), HighlightColor = Color::Bytes(176, 128, 90);
            // The posts stick out 18 above the board and 34 below it. For a height of 336 they run
            // from 186 down to -202.
            const float postTopY = size.y / 2 + 18, postBottomY = -size.y / 2 - 34;
            // The posts are painted before the plank, which has to cover their middle part.
            for (const float x : {-210.0f, 210.0f}) {
                painter.Ellipse({x, postBottomY}, {50, 12}, Ink::Black.WithAlpha(0.4f), Ink::Black.WithAlpha(0));
                painter.Line({x, postTopY}, {x, postBottomY}, 17, 17, PostColor);
                painter.Line({x - 4, postTopY}, {x - 4, postBottomY}, 4, 4, HighlightColor);
            }
            painter.Shadow({6, -10}, size, 12, 18, Ink::Black.Faded(0.5f));
            Decor::DrawPlank(painter, size, Decor::Pine, 5);
            // Taking 22 off both dimensions leaves the frame 11 inside each edge, so 538 by 314 on
            // a board of 560 by 336.
            painter.Frame({0, 0}, size - 22.0f, 7, 2, Color::Bytes(150, 104, 60, 120));
        };
        ui.Column({.width = 440, .gap = 16, .crossAlign = Align::Middle}, [&] {
            ui.Text(title, 36);
            buildContent();
        });
    });
}

static const Template<AccountLoginView> accountLoginView("Prefabs/UI/AccountLoginView", [](AccountLoginView& view,
                                                                                           Layout& ui) {
    BuildSignpost(ui, "账号登录", 336, [&] {
        view.AccountInput = ui.Input("请输入账号", 440, 54);
        view.AccountInput->acceptsMissingGlyphs = true;
        view.PassWordInput = ui.Input("请输入密码", 440, 54);
        view.PassWordInput->isPassword = true;
        // The buttons and their gap take 170 + 24 + 240 = 434, which fits the column's width of
        // 440.
        ui.Row({.gap = 24}, [&] {
            view.ReturnBtn = ui.Button("返回", 170, 64, Style::Plain);
            view.LoginBtn = ui.Button("登录", 240, 64);
        });
    });
    view.gameObject->localPosition = {0, -120, 0};
});

static const Template<RegisterView> registerView("Prefabs/UI/RegisterView", [](RegisterView& view, Layout& ui) {
    BuildSignpost(ui, "注册账号", 400, [&] {
        view.AccountInput = ui.Input("账号，最多15个字符", 440, 54);
        view.AccountInput->acceptsMissingGlyphs = true;
        view.PwdInput = ui.Input("密码，6至15个字符", 440, 54);
        view.ConfirmPwdInput = ui.Input("再输入一次密码", 440, 54);
        view.PwdInput->isPassword = view.ConfirmPwdInput->isPassword = true;
        ui.Row({.gap = 24}, [&] {
            view.ReturnBtn = ui.Button("返回", 170, 64, Style::Plain);
            view.RegisterBtn = ui.Button("注册", 240, 64);
        });
    });
    // This board is 64 taller than the login board. Placed 14 lower, it extends 18 further up and
    // 46 further down.
    view.gameObject->localPosition = {0, -134, 0};
});
