#pragma once
#include <string>
#include <vector>

#include "app/ui/AwardViewModel.h"
#include "net/records/NetItemInfo.h"
#include "net/records/NetMailBrief.h"
#include "platform/base/Tracked.h"
#include "platform/services/Clock.h"

struct MailConfig;

// One mail.
class MailInfo : public Tracked {
public:
    MailInfo(int id, int typeId, MailState state, int timestamp) { UpdateInfo(id, typeId, state, timestamp); }

    void UpdateInfo(int id, int typeId, MailState state, int timestamp);

    int id() const { return _id; }
    DateTime getTime() const { return {_timestamp}; }
    const MailConfig* config() const { return _config; }  // null when the table lacks the mail's type
    MailState curState() const { return _curSate; }
    const std::vector<AwardViewModel>& attachmentViewModel() const { return _attachmentViewModelList; }
    bool AnyNewNotify() const { return _curSate == MailState::Unread || !_attachmentViewModelList.empty(); }

    std::vector<std::string> dynamicContent;  // fills the pattern of the mail's type
    std::string customContent;                // of a mail without a pattern

    // Items and currencies as the windows show them, currencies first.
    static std::vector<AwardViewModel> NetAttachmentToAward(const std::vector<NetItemInfo>& currencyList,
                                                            const std::vector<NetItemInfo>& itemList);

protected:
    std::vector<AwardViewModel> _attachmentViewModelList;

private:
    int _id = 0;
    int _timestamp = 0;  // seconds since 1970
    const MailConfig* _config = nullptr;
    MailState _curSate = MailState::Unread;
};
