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

// One mail. A view that is bound hears of each change.
class MailInfo : public Tracked {
public:
    MailInfo(int id, int typeId, MailState state, int timestamp) { UpdateInfo(id, typeId, state, timestamp); }

    void UpdateInfo(int id, int typeId, MailState state, int timestamp);
    void UpdateState(MailState state);

    void GetDetail(Handler<> detailReadyAction);  // asks the server once
    // Takes what came with the mail, after which it is empty. Nothing happens when it is so already.
    void GetAttachment(Handler<> getAttachment, Handler<> onFailed = nullptr);

    // What the server answers.
    void TakeDetail(bool burn, const std::vector<std::string>& words, const std::string& custom,
                    const std::vector<AwardViewModel>& attachment);
    void TakeAttachment();

    // The same over the instruct protocol.
    void OnGetDetail(BaseResponse* reply);
    void OnGetAttachment(BaseResponse* reply);

    void BindView(const Handler<>& updateDisplay) { onInfoChange.Add(updateDisplay); }
    void UnBind(const Handler<>& updateDisplay) { onInfoChange.Remove(updateDisplay); }

    int id() const { return _id; }
    int typeId() const { return _typeId; }  // known also when the table lacks it
    DateTime getTime() const { return {_timestamp}; }
    // A mail whose type the table lacks reads like any letter from the camp.
    std::string title() const;
    std::string fromName() const;
    std::string content() const;
    const MailConfig* config() const { return _config; }  // null when the table lacks the mail's type
    MailState curState() const { return _curSate; }
    const std::vector<AwardViewModel>& attachmentViewModel() const { return _attachmentViewModelList; }
    bool AnyAttachment() const { return !_attachmentViewModelList.empty(); }
    bool AnyNewNotify() const { return _curSate == MailState::Unread || AnyAttachment(); }

    bool burnAfterRead = false;               // it goes once the player has closed it
    std::vector<std::string> dynamicContent;  // fills the pattern of the mail's type
    std::string customContent;                // of a mail without a pattern

    // Items and currencies as the windows show them, currencies first.
    static std::vector<AwardViewModel> NetAttachmentToAward(const std::vector<NetItemInfo>& currencyList,
                                                            const std::vector<NetItemInfo>& itemList);

protected:
    std::vector<AwardViewModel> _attachmentViewModelList;

private:
    ActionParam AboutThis();

    HandlerList<> onInfoChange;
    bool haveDetail = false;
    int _id = 0;
    int _typeId = 0;
    int _timestamp = 0;  // seconds since 1970
    const MailConfig* _config = nullptr;
    MailState _curSate = MailState::Unread;
};
