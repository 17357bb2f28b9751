#pragma once

#include <vector>

#include "config/modes/MineConfig.h"
#include "instruct_net/BaseResponse.h"
#include "instruct_net/Records.h"
#include "net/records/NetChangeItemInfo.h"
#include "net/records/NetMailBrief.h"

// The attachment of a mail.
struct NetAttachment {
    std::vector<NetItemInfo> currencyList, itemList;
};
void Fields(PacketBody& body, NetAttachment& attachment);
void Fields(PacketBody& body, NetMailBrief& mail);

struct Rp_GetMailList : StatusResponse<> {
    int updateMailCnt = 0;
    std::vector<NetMailBrief> mailList;  // only the first updateMailCnt entries belong to this reply
    void Fields(PacketBody& body) override;
    void Apply() override;
};

struct Rp_GetMailDetail : StatusResponse<> {
    static constexpr int CustomMail = 1000;  // mail type: the mail has its own text instead of a template

    bool deleteMail = false;  // whether to delete the mail after reading
    int typeId = 0;
    std::vector<std::string> dynamicContent;  // arguments for the text template of the mail's type
    std::string customContent;
    bool anyAttachment = false;
    NetAttachment attachment;

    void ResetOptionalFields() override {
        customContent.clear();
        attachment = {};
    }
    void Fields(PacketBody& body) override;
    void Clear() override { dynamicContent.clear(); }
};

struct Rp_GetMailAttachment : StatusResponse<> {
    std::vector<NetChangeItemInfo> currencyRewardList, itemRewardList;
    void ResetOptionalFields() override;
    void Fields(PacketBody& body) override { body(currencyRewardList, itemRewardList); }
    void Apply() override;
};

// Reports on the player's mines: attacks and yields.
struct Rp_GetMineBattleMail : PacketResponse {
    struct Mail {
        int id = 0, timeStamp = 0, typeId = 0;
        std::vector<std::string> words;  // arguments of the text; the first one is the mine's type
        bool anyLost = false;
        NetAttachment lost;
    };
    std::vector<Mail> mails;
    void Fields(PacketBody& body) override;
    void Apply() override;
};

struct Rp_DeleteAllMineMail : StatusResponse<> {};

struct Rp_GetMineRewardMail : PacketResponse {
    struct Mail {
        int id = 0, timeStamp = 0, typeId = 0;
        std::string mineType, hours;
        NetAttachment reward;
    };
    std::vector<Mail> mails;
    void Fields(PacketBody& body) override;
    void Apply() override;
};

struct Rp_GM_Email : StatusResponse<> {};
