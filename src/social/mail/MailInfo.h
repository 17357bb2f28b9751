#pragma once
#include <string>
#include <vector>

#include "app/ui/AwardViewModel.h"
#include "net/records/NetItemInfo.h"
#include "net/records/NetMailBrief.h"
#include "platform/base/Tracked.h"
#include "platform/services/Clock.h"

class ActionParam;
class BaseResponse;
struct MailConfig;

// One mail. Bound views are notified of each change.
class MailInfo : public Tracked {
public:
    MailInfo(int id, int typeId, MailState state, int timestamp) { UpdateInfo(id, typeId, state, timestamp); }

    void UpdateInfo(int id, int typeId, MailState state, int timestamp);
    void UpdateState(MailState state);

    void GetDetail(Handler<> detailReadyAction);  // loads the text from the server if it isn't loaded yet
    // Claims the attachment, after which it is empty. Does nothing if it is empty already.
    void GetAttachment(Handler<> getAttachment, Handler<> onFailed = nullptr);

    // Update the mail from replies.
    void ApplyDetail(bool isDeletedAfterRead, const std::vector<std::string>& textArguments,
                     const std::string& customText, const std::vector<AwardViewModel>& attachment);
    void ApplyAttachment();

    // Update the mail from replies of the second network protocol, which no server supports yet.
    void OnGetDetail(BaseResponse* reply);
    void OnGetAttachment(BaseResponse* reply);

    void BindView(const Handler<>& updateDisplay) { onInfoChange.Add(updateDisplay); }
    void UnBind(const Handler<>& updateDisplay) { onInfoChange.Remove(updateDisplay); }

    int id() const { return _id; }
    int typeId() const { return _mailTypeId; }  // the type that the server sent, even if the mail table doesn't have it
    DateTime getTime() const { return {_timestamp}; }
    // Mails of a type that the mail table doesn't have get a default title and sender.
    std::string title() const;
    std::string fromName() const;
    std::string content() const;
    const MailConfig* config() const { return _config; }  // null if the mail table doesn't have this type
    MailState curState() const { return _curSate; }
    const std::vector<AwardViewModel>& attachmentViewModel() const { return _attachmentViewModelList; }
    bool AnyAttachment() const { return !_attachmentViewModelList.empty(); }
    bool AnyNewNotify() const { return _curSate == MailState::Unread || AnyAttachment(); }

    bool burnAfterRead = false;               // the mail is deleted when the player closes it
    std::vector<std::string> dynamicContent;  // arguments of the text template
    std::string customContent;                // text of a mail without a template

    // Converts attachments for display, currencies first.
    static std::vector<AwardViewModel> NetAttachmentToAward(const std::vector<NetItemInfo>& currencyList,
                                                            const std::vector<NetItemInfo>& itemList);

protected:
    std::vector<AwardViewModel> _attachmentViewModelList;

private:
    ActionParam MakeRequestParam();

    HandlerList<> onInfoChange;
    bool haveDetail = false;
    int _id = 0;
    int _mailTypeId = 0;
    int _timestamp = 0;  // Unix time at which the mail was sent
    const MailConfig* _config = nullptr;
    MailState _curSate = MailState::Unread;
};
