/*
 * Plays the part of an app store's SDK while no other one has been set. Calls are recorded in
 * public lists, and the replies, chosen by the public fields, go through CallLater to the main
 * thread's queue and from there to the listener.
 */
#include "platform/services/ChannelSdkStandIn.h"

#include "platform/services/Device.h"
#include "platform/services/MainThreadQueue.h"

namespace {

ChannelSdk* current = nullptr;

}  // namespace

ChannelSdk& ChannelSdk::Current() {
    return current ? *current : ChannelSdkStandIn::Instance();
}
void ChannelSdk::SetCurrent(ChannelSdk* sdk) {
    // Only borrows the pointer; the caller keeps the SDK alive while it is set.
    current = sdk;
}

ChannelSdkStandIn& ChannelSdkStandIn::Instance() {
    static ChannelSdkStandIn instance;
    return instance;
}

// The listener is looked up when the task runs, not when it is posted. A listener removed in
// between gets nothing, and one set in between gets the reply.
template <class Call>
void ChannelSdkStandIn::CallLater(Call call) {
    MainThreadQueue::Post([this, call] {
        if (m_listener) call(*m_listener);
    });
}

void ChannelSdkStandIn::SetListener(ChannelSdkListener* listener) {
    m_listener = listener;
}

void ChannelSdkStandIn::Init() {
    calls.push_back("Init");
    CallLater([](auto& listener) { listener.onInitSuccess(); });
}

void ChannelSdkStandIn::Login() {
    calls.push_back("Login");
    // The error is copied, so changing loginError later doesn't alter a reply that is already
    // waiting.
    if (!loginError.empty()) return CallLater([error = loginError](auto& listener) { listener.onLoginFailed(error); });
    // The made-up account is kept in user, so later logins return the same one.
    if (user.uid.empty()) user = {Device::Identifier(), "玩家", "stand-in"};
    CallLater([user = user](auto& listener) { listener.onLoginSuccess(user); });
}

void ChannelSdkStandIn::Logout() {
    calls.push_back("Logout");
    CallLater([](auto& listener) { listener.onLogoutSuccess(); });
}

void ChannelSdkStandIn::Pay(const ChannelOrder& order, const ChannelRole& role) {
    calls.push_back("Pay");
    payments.emplace_back(order, role);
    // The tasks below hold their own copy of the id, since the order is only a reference that may
    // be gone when they run.
    const std::string id = order.cpOrderID;
    switch (paymentResult) {
        case PaymentResult::Success: return CallLater([id](auto& listener) { listener.onPaySuccess(id); });
        case PaymentResult::Failed: return CallLater([id](auto& listener) { listener.onPayFailed(id); });
        case PaymentResult::Cancel: return CallLater([id](auto& listener) { listener.onPayCancel(id); });
        // The payment is recorded, but the listener never hears of it.
        case PaymentResult::NoAnswer: return;
    }
}

void ChannelSdkStandIn::CreateRole(const ChannelRole& role) {
    roleReports.emplace_back("CreateRole", role);
}
void ChannelSdkStandIn::EnterGame(const ChannelRole& role) {
    roleReports.emplace_back("EnterGame", role);
}
void ChannelSdkStandIn::UpdateRole(const ChannelRole& role) {
    roleReports.emplace_back("UpdateRole", role);
}

bool ChannelSdkStandIn::HasExitDialog() {
    return hasExitDialog;
}
void ChannelSdkStandIn::Exit() {
    // Opens nothing and sends no reply; ConfirmExit sends the confirmation separately.
    calls.push_back("Exit");
}

void ChannelSdkStandIn::ExitGame() {
    calls.push_back("ExitGame");
    Device::Quit();
}

void ChannelSdkStandIn::SwitchAccount(const ChannelUser& newUser) {
    // Stored as well as reported, so the next Login returns the new account.
    user = newUser;
    CallLater([newUser](auto& listener) { listener.onSwitchAccountSuccess(newUser); });
}

void ChannelSdkStandIn::ConfirmExit() {
    CallLater([](auto& listener) { listener.onExitSuccess(); });
}
