#include "social/mail/MailInfo.h"

#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/social/MailConfig.h"
#include "net/Net.h"

void MailInfo::UpdateInfo(int id, int typeId, MailState state, int timestamp) {
    _id = id;
    _typeId = typeId;
    _timestamp = timestamp;
    _config = ConfigManager::mailConfig.GetConfigByID(typeId);
    UpdateState(state);
}

void MailInfo::UpdateState(MailState state) {
    _curSate = state;
    onInfoChange.Call();
}

void MailInfo::GetDetail(Handler<> detailReadyAction) {
    if (haveDetail) return detailReadyAction();
    auto onReply = [this, detailReadyAction](ActionResult* result) {
        TakeDetail(*result);
        detailReadyAction();
    };
    Net::Send(ActionType::MailDetail, {this, onReply}, ActionParam().Short("typeId", _typeId).Int("id", _id));
}

void MailInfo::TakeDetail(const ActionResult& result) {
    haveDetail = true;
    burnAfterRead = result.Bool("delete");
    dynamicContent = result.Get<std::vector<std::string>>("dynamicContent");
    customContent = result.Text("customContent");
    _attachmentViewModelList = NetAttachmentToAward({}, result.List<NetItemInfo>("attachment"));
    UpdateState(MailState::Read);
}

void MailInfo::GetAttachment(Handler<> getAttachment) {
    if (!AnyAttachment()) return;
    auto onReply = [this, getAttachment](ActionResult*) {
        _attachmentViewModelList.clear();
        onInfoChange.Call();
        getAttachment();
    };
    Net::Send(ActionType::MailGetAttachment, {this, onReply}, ActionParam().Short("typeId", _typeId).Int("id", _id));
}

std::vector<AwardViewModel> MailInfo::NetAttachmentToAward(const std::vector<NetItemInfo>& currencyList,
                                                           const std::vector<NetItemInfo>& itemList) {
    std::vector<AwardViewModel> awards;
    auto addCurrency = [&](const NetItemInfo& info) {
        awards.push_back({AwardViewType::Currency, info.num, std::to_string(info.typeID)});
    };
    for (const NetItemInfo& info : currencyList) addCurrency(info);
    for (const NetItemInfo& info : itemList) {
        if (ItemConfig::IsCurrencyType(info.typeID))
            addCurrency(info);
        else if (const ItemConfig* item = ConfigManager::itemData.GetConfigByID(info.typeID))
            awards.push_back({AwardViewType::Item, info.num, item->icon});
    }
    return awards;
}
