/*
 * Declares the owner of the player's mails, which other code reads through mailMap and changes
 * through the methods here.
 */
#pragma once
#include <memory>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"

class MailInfo;
struct NetMailBrief;

class MailManager : public Tracked {
public:
    void UpdateMailListFromNet(const std::vector<NetMailBrief>& mailList);
    void RefreshMailList(Handler<> onRefreshEnd, bool showLoading = true);
    void AddNewMail(std::shared_ptr<MailInfo> mail);
    void DeleteMail(const MailInfo& mail);
    void DeleteAllMail();

    const OrderedMap<int, std::shared_ptr<MailInfo>>& mailMap() const { return _mailMap; }
    /* Counts mails that are unread or still have an attachment, so a read mail can count too. */
    int GetNotifyNum() const;

private:
    OrderedMap<int, std::shared_ptr<MailInfo>> _mailMap;
};
