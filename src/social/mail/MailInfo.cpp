/*
 * Keeps the data of one mail, which arrives in two steps: UpdateInfo sets what the mail list
 * tells, and ApplyDetail adds the text and the attachment later. GetDetail and GetAttachment send
 * the requests, while ApplyDetail and ApplyAttachment store the results. New values are stored
 * before onInfoChange is called, so that bound views read the new state. A repeated UpdateInfo
 * leaves text and attachment that are already loaded in place.
 */
#include "social/mail/MailInfo.h"

#include "app/EventManager.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/social/MailConfig.h"
#include "instruct_net/replies/Mails.h"
#include "net/Net.h"
#include "platform/base/Format.h"

void MailInfo::UpdateInfo(int id, int typeId, MailState state, int timestamp) {
    _id = id;
    _mailTypeId = typeId;
    _timestamp = timestamp;
    // Must come before UpdateState, which notifies views that may read the title through _config.
    _config = ConfigManager::mailConfig.GetConfigByID(typeId);
    UpdateState(state);
}

void MailInfo::UpdateState(MailState state) {
    _curSate = state;
    onInfoChange.Call();
}

static const MailConfig& GetMailTemplate(const MailConfig* config) {
    // Static, so that the returned reference stays valid. It is the last resort if the table lacks
    // even CustomMail.
    static const MailConfig emptyTemplate;
    if (!config) config = ConfigManager::mailConfig.GetConfigByID(MailConfig::CustomMail);
    return config ? *config : emptyTemplate;
}

std::string MailInfo::title() const {
    return GetMailTemplate(_config).title;
}

std::string MailInfo::fromName() const {
    return GetMailTemplate(_config).fromName;
}

std::string MailInfo::content() const {
    // Custom text takes precedence over the template and is returned as it is, without filling in
    // dynamicContent.
    if (!customContent.empty()) return customContent;
    const std::string& textTemplate = GetMailTemplate(_config).content;
    if (dynamicContent.empty()) return textTemplate;
    return FormatWithValues(textTemplate, std::vector<FormatValue>(dynamicContent.begin(), dynamicContent.end()));
}

ActionParam MailInfo::MakeRequestParam() {
    return ActionParam().Short("typeId", _mailTypeId).Int("id", _id).Set("mail", Ref<MailInfo>(this));
}

void MailInfo::GetDetail(Handler<> detailReadyAction) {
    // Here the handler runs before GetDetail returns, without a request.
    if (haveDetail) return detailReadyAction();
    Net::Send(ActionType::MailDetail, detailReadyAction, MakeRequestParam());
}

void MailInfo::OnGetDetail(BaseResponse* reply) {
    const auto& detail = static_cast<const Rp_GetMailDetail&>(*reply);
    // haveDetail stays false on failure, so the next GetDetail asks the server again.
    if (detail.status != StandardStatus::Success) return;
    ApplyDetail(detail.deleteMail, detail.dynamicContent, detail.customContent,
                NetAttachmentToAward(detail.attachment.currencyList, detail.attachment.itemList));
}

void MailInfo::ApplyDetail(bool isDeletedAfterRead, const std::vector<std::string>& textArguments,
                           const std::string& customText, const std::vector<AwardViewModel>& attachment) {
    haveDetail = true;
    burnAfterRead = isDeletedAfterRead;
    dynamicContent = textArguments;
    customContent = customText;
    _attachmentViewModelList = attachment;
    UpdateState(MailState::Read);
    EventManager::DispatchSimpleEvent(CustomEventType::MailInfoChange);  // updates the number of unread mails
}

void MailInfo::GetAttachment(Handler<> getAttachment, Handler<> onFailed) {
    // Neither handler is called in this case. A mail whose detail isn't loaded yet has an empty
    // list and ends here too.
    if (!AnyAttachment()) return;
    Net::Send(ActionType::MailGetAttachment, getAttachment, MakeRequestParam(), onFailed);
}

void MailInfo::OnGetAttachment(BaseResponse* reply) {
    if (static_cast<const Rp_GetMailAttachment&>(*reply).status == StandardStatus::Success) ApplyAttachment();
}

void MailInfo::ApplyAttachment() {
    _attachmentViewModelList.clear();
    onInfoChange.Call();
}

std::vector<AwardViewModel> MailInfo::NetAttachmentToAward(const std::vector<NetItemInfo>& currencyList,
                                                           const std::vector<NetItemInfo>& itemList) {
    std::vector<AwardViewModel> awards;
    auto addCurrency = [&](const NetItemInfo& info) {
        awards.push_back({AwardViewType::Currency, info.num, std::to_string(info.typeID)});
    };
    for (const NetItemInfo& info : currencyList) addCurrency(info);
    for (const NetItemInfo& info : itemList) {
        // Currencies may also come in the item list and are then shown like those above, with the
        // type ID as text. Items that the table doesn't have are left out.
        if (ItemConfig::IsCurrencyType(info.typeID))
            addCurrency(info);
        else if (const ItemConfig* item = ConfigManager::itemData.GetConfigByID(info.typeID))
            awards.push_back({AwardViewType::Item, info.num, item->icon});
    }
    return awards;
}
