/*
 * Keeps the player's mails by id and merges the server's list into them. Adding or removing a mail
 * dispatches MailInfoChange, the event that the red dot for unread mails is tied to; its number
 * comes from GetNotifyNum.
 */
#include "social/mail/MailManager.h"

#include <algorithm>
#include <utility>

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "net/Net.h"
#include "net/records/NetMailBrief.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "social/mail/MailInfo.h"

static const RedDot unreadMails(NotifyType::UnreadMail, {CustomEventType::MailInfoChange},
                                [] { return UserInfo::mailManger->GetNotifyNum(); });

// Known mails are updated in place, so that views holding them stay bound to the same object.
// Mails missing from the list are kept.
void MailManager::UpdateMailListFromNet(const std::vector<NetMailBrief>& mailList) {
    for (const NetMailBrief& brief : mailList) {
        if (const auto* existingMail = _mailMap.Find(brief.id))
            (*existingMail)->UpdateInfo(brief.id, brief.typeId, brief.curState, brief.timestamp);
        else
            AddNewMail(std::make_shared<MailInfo>(brief.id, brief.typeId, brief.curState, brief.timestamp));
    }
}

// Also loads the stamina, since a mail may report what the guests of the player's feast have added to it.
void MailManager::RefreshMailList(Handler<> onRefreshEnd, bool showLoading) {
    Net::Send(ActionType::MailInfo, onRefreshEnd, {}, showLoading);
    UserInfo::strength->SendRefreshReq();
}

void MailManager::AddNewMail(std::shared_ptr<MailInfo> mail) {
    // Read before the call below, whose arguments may be evaluated in either order, so the pointer
    // could be moved from already.
    const int id = mail->id();
    if (_mailMap.Add(id, std::move(mail))) EventManager::DispatchSimpleEvent(CustomEventType::MailInfoChange);
}

void MailManager::DeleteMail(const MailInfo& mail) {
    if (_mailMap.Remove(mail.id())) EventManager::DispatchSimpleEvent(CustomEventType::MailInfoChange);
}

void MailManager::DeleteAllMail() {
    // DeleteMail changes _mailMap, so the loop runs over a copy.
    const auto mails = _mailMap;
    for (const auto& [id, mail] : mails) DeleteMail(*mail);
}

int MailManager::GetNotifyNum() const {
    return static_cast<int>(
        std::count_if(_mailMap.begin(), _mailMap.end(), [](const auto& mail) { return mail.second->AnyNewNotify(); }));
}
