// Mail: 1301 to 1303.
#include "config/social/MailConfig.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "player/UserInfo.h"
#include "social/mail/MailManager.h"

using namespace ActionGeneralTranslate;

class Action1301 : public GameAction {
    void DecodePackage() override { Keep("mailList", DecodeNormalMailList(*reader)); }
    void Apply() override {
        UserInfo::mailManger->DeleteAllMail();  // and with them what was read of them
        UserInfo::mailManger->UpdateMailListFromNet(actionResult->List<NetMailBrief>("mailList"));
    }
};
static const Registered<Action1301> action1301(ActionType::MailInfo);

class MailAction : public GameAction {
protected:
    void SendParameter() override {
        SendShort("typeId");
        SendInt("id");
    }
};

class Action1302 : public MailAction {  // what a mail says; most fill a pattern that the tables have
    void DecodePackage() override {
        Keep("delete", reader->getWORD() == 1);
        if (Keep<int>("typeId", reader->getWORD()) == MailConfig::CustomMail) {
            ReadText("customContent");
        } else {
            std::vector<std::string> words = reader->RecordList(&NetReader::readString);
            if (!words.empty()) Keep("dynamicContent", std::move(words));
        }
        if (Keep("anyAttachment", reader->getWORD() == 1)) Keep("attachment", DecodeNetItemList(*reader));
    }
};
static const Registered<Action1302> action1302(ActionType::MailDetail);

class Action1303 : public MailAction {  // takes what came with it
    void DecodePackage() override { Keep("awardList", DecodeNetChangeItemInfos(*reader)); }
    void Apply() override { UserInfo::ProcessNetChangeItems(actionResult->List<NetChangeItemInfo>("awardList")); }
};
static const Registered<Action1303> action1303(ActionType::MailGetAttachment, Deed);
