// Replies 2301 to 2307: mails.
#include "instruct_net/replies/Mails.h"

#include "modes/mine/MineMails.h"
#include "modes/mine/MineWorldInfo.h"
#include "platform/base/Numbers.h"
#include "player/UserInfo.h"
#include "social/mail/MailManager.h"

// Reads and writes the mail replies and passes their content on: ordinary mails go to the mail
// manager, rewards to UserInfo and mine mails to MineWorldInfo. Fields fills the members and Apply
// uses them afterwards, checking the status first in the replies that have one. The two free
// Fields functions describe an attachment and a mail brief, so that several replies can share
// them.
void Fields(PacketBody& body, NetAttachment& attachment) {
    body(attachment.currencyList, attachment.itemList);
}
void Fields(PacketBody& body, NetMailBrief& mail) {
    body(mail.id, mail.timestamp, Short{mail.typeId}, mail.curState);
}

void Rp_GetMailList::Fields(PacketBody& body) {
    UpdateListInPlace(body, updateMailCnt, mailList, [&](NetMailBrief& mail) { body(mail); });
}
void Rp_GetMailList::Apply() {
    if (status != StandardStatus::Success) return;
    // Passes on only the current part of the list: with five entries and a count of 2, the manager
    // gets entries 0 and 1. The count must not be greater than the size of the list.
    UserInfo::mailManger->UpdateMailListFromNet({mailList.begin(), mailList.begin() + updateMailCnt});
}
static const Registered<Rp_GetMailList> mailList(ResponseInstruction::GetMailList_rp);

void Rp_GetMailDetail::Fields(PacketBody& body) {
    const bool isCustom = typeId == CustomMail;
    // When writing, the length comes from the member that the type selects: bytes of text for a
    // custom mail, otherwise the number of words. When reading, body replaces both typeId and
    // length, so the branch below must test typeId again instead of using isCustom.
    int length = static_cast<int>(isCustom ? customContent.size() : dynamicContent.size());
    body(deleteMail, Short{typeId}, Short{length});
    if (typeId == CustomMail) {
        body.Bytes(customContent, length);
    } else if (length > 0) {
        // Gives the loop one string for each word to read, so a length of 3 makes three empty
        // strings. When writing, the words are already there and must be kept.
        if (body.IsReading()) dynamicContent.assign(static_cast<size_t>(length), {});
        for (std::string& word : dynamicContent) body(word);
    }
    body(anyAttachment);
    if (anyAttachment) body(attachment);
}
static const Registered<Rp_GetMailDetail> mailDetail(ResponseInstruction::GetMailDetail_rp);

void Rp_GetMailAttachment::ResetOptionalFields() {
    currencyRewardList.clear();
    itemRewardList.clear();
}
void Rp_GetMailAttachment::Apply() {
    if (status != StandardStatus::Success) return;
    UserInfo::ProcessNetChangeItems(currencyRewardList);
    UserInfo::ProcessNetChangeItems(itemRewardList);
}
static const Registered<Rp_GetMailAttachment> mailAttachment(ResponseInstruction::GetMailAttachment_rp);

// --- Mails of the mines. If the mine type isn't a number, the mail gets a default type instead of failing the whole
// list.

static MineType MineTypeOf(const std::string& word) {
    return static_cast<MineType>(ParseInt(word).value_or(static_cast<int>(MineType::Gold_Small)));
}

void Rp_GetMineBattleMail::Fields(PacketBody& body) {
    body.List(mails, [&](Mail& mail) {
        body(mail.id, mail.timeStamp, Short{mail.typeId}, mail.words, mail.anyLost);
        if (mail.anyLost) body(mail.lost);
    });
}
void Rp_GetMineBattleMail::Apply() {
    // Takes each mail by value because the erase below changes its words. On the stored mail, each
    // further Apply would remove one more word.
    for (Mail mail : mails) {
        const MineType type = mail.words.empty() ? MineType::Gold_Small : MineTypeOf(mail.words.front());
        // The type has its own parameter below, so it must not stay among the text arguments:
        // {"2", "A", "300"} gives type 2 and the words {"A", "300"}.
        if (!mail.words.empty()) mail.words.erase(mail.words.begin());
        MineWorldInfo::Instance().battleMailMap.Set(
            mail.id, std::make_shared<MineBattleMail>(mail.id, mail.typeId, mail.timeStamp, type, mail.words,
                                                      mail.anyLost, mail.lost.currencyList, mail.lost.itemList));
    }
}
static const Registered<Rp_GetMineBattleMail> mineBattleMail(ResponseInstruction::GetMineBattleMail_rp);

static const Registered<Rp_DeleteAllMineMail> deleteAllMineMail(ResponseInstruction::DeleteAllMineMail_rp);

void Rp_GetMineRewardMail::Fields(PacketBody& body) {
    body.List(mails, [&](Mail& mail) {
        body(mail.id, mail.timeStamp, Short{mail.typeId});
        // Passes over one number that isn't stored. Without this step mineType would be read from
        // the wrong place.
        body.SkipNumber();
        body(mail.mineType, mail.hours, mail.reward);
    });
}
void Rp_GetMineRewardMail::Apply() {
    for (const Mail& mail : mails) {
        // The mine type and the hours arrive as text. Hours that aren't a number become 0, so such
        // a mail is still added.
        MineWorldInfo::Instance().UpdateAwardMail(mail.id, mail.typeId, mail.timeStamp, MineTypeOf(mail.mineType),
                                                  ParseInt(mail.hours).value_or(0), mail.reward.currencyList,
                                                  mail.reward.itemList);
    }
}
static const Registered<Rp_GetMineRewardMail> mineRewardMail(ResponseInstruction::GetMineRewardMail_rp);

static const Registered<Rp_GM_Email> gmEmail(ResponseInstruction::GM_Email_rp);
