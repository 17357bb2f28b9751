// Messages 1301 to 1303: mail.
#include "config/social/MailConfig.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/PlayerTexts.h"
#include "player/UserInfo.h"
#include "social/mail/MailInfo.h"
#include "social/mail/MailManager.h"

using namespace ActionGeneralTranslate;

class Action1301 : public GameAction {
    void DecodePackage() override { mails = DecodeNormalMailList(*reader); }
    void Apply() override {
        UserInfo::mailManger->DeleteAllMail();  // also deletes the mail texts that were loaded
        UserInfo::mailManger->UpdateMailListFromNet(mails);
    }
    std::vector<NetMailBrief> mails;
};
static const Registered<Action1301> mailInfo(ActionType::MailInfo);

// Base for requests about one mail, which may be deleted before the reply arrives.
class MailAction : public GameAction {
protected:
    void SendParameter() override {
        SendShort("typeId");
        SendInt("id");
    }
    MailInfo* FindMail() const { return param.Has("mail") ? param.Get<Ref<MailInfo>>("mail").Get() : nullptr; }
};

class Action1302 : public MailAction {  // gets the text of a mail: mostly arguments for a template in the tables
    void DecodePackage() override {
        burnAfterRead = reader->getWORD() == 1;
        if (reader->getWORD() == MailConfig::CustomMail)
            customContent = reader->readString();
        else
            dynamicContent = reader->RecordList(&PlayerTexts::ReadMailArgument);
        if (reader->getWORD() == 1) attachment = DecodeNetItemList(*reader);
    }
    void Apply() override {
        MailInfo* mail = FindMail();
        if (!mail) return;
        mail->ApplyDetail(burnAfterRead, dynamicContent, customContent, MailInfo::NetAttachmentToAward({}, attachment));
    }
    bool burnAfterRead = false;
    std::vector<std::string> dynamicContent;
    std::string customContent;
    std::vector<NetItemInfo> attachment;
};
static const Registered<Action1302> mailDetail(ActionType::MailDetail);

class Action1303 : public MailAction {  // claims a mail's attachment
    void DecodePackage() override { items = DecodeNetChangeItemInfos(*reader); }
    void Apply() override {
        UserInfo::ProcessNetChangeItems(items);
        if (MailInfo* mail = FindMail()) mail->ApplyAttachment();
    }
    std::vector<NetChangeItemInfo> items;
};
static const Registered<Action1303> mailGetAttachment(ActionType::MailGetAttachment, Command);
