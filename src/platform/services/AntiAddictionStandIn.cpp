/*
 * Answers age checks with a preset result while no other service has been set. Init stores the
 * handler, StartAgeCheck records the account, and Send posts the reply to the main thread's queue.
 */
#include "platform/services/AntiAddictionStandIn.h"

#include "platform/services/MainThreadQueue.h"

namespace {

AntiAddiction* current = nullptr;

}  // namespace

AntiAddiction& AntiAddiction::Current() {
    return current ? *current : AntiAddictionStandIn::Instance();
}
void AntiAddiction::SetCurrent(AntiAddiction* service) {
    // The pointer is only borrowed, so the service has to outlive its use here.
    current = service;
}

AntiAddictionStandIn& AntiAddictionStandIn::Instance() {
    static AntiAddictionStandIn instance;
    return instance;
}

void AntiAddictionStandIn::Init(const std::string& newClientId, const AntiAddictionSwitches& newSwitches,
                                MessageHandler onMessage, std::function<void(const std::string&)> /*onException*/) {
    clientId = newClientId;
    switches = newSwitches;
    m_onMessage = std::move(onMessage);
}

void AntiAddictionStandIn::StartAgeCheck(const std::string& userId, bool /*platformLogin*/) {
    checkedAccounts.push_back(userId);
    // With 0 the account is recorded, but the caller gets no reply.
    if (resultCode != 0) Send(resultCode, extra);
}

void AntiAddictionStandIn::EnterGame() {
    isPlaying = true;
}
void AntiAddictionStandIn::LeaveGame() {
    isPlaying = false;
}

void AntiAddictionStandIn::Send(int code, const std::string& text) {
    MainThreadQueue::Post([this, code, text] {
        // The handler is looked up when the message runs, so a later Init also affects waiting
        // messages.
        if (m_onMessage) m_onMessage(code, text);
    });
}
