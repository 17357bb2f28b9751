/*
 * Builds the two kinds of mine mail from net records. Both start as unread, and
 * NetAttachmentToAward turns their currencies and items into awards.
 */
#include "modes/mine/MineMails.h"

#include <utility>

MineBattleMail::MineBattleMail(int id, int typeId, int timeStamp, MineType mType, std::vector<std::string> dynamicText,
                               bool anyLost, const std::vector<NetItemInfo>& lostCurrency,
                               const std::vector<NetItemInfo>& lostItem)
    : MailInfo(id, typeId, MailState::Unread, timeStamp), relatedMineType(mType), AnyLost(anyLost) {
    dynamicContent = std::move(dynamicText);
    // Without a loss the list stays empty, whatever the two vectors hold.
    if (anyLost) lostItemList = NetAttachmentToAward(lostCurrency, lostItem);
}

MineRewardMail::MineRewardMail(int id, int typeId, int timeStamp, MineType mType, int oHour,
                               const std::vector<NetItemInfo>& currencyList, const std::vector<NetItemInfo>& itemList)
    : MailInfo(id, typeId, MailState::Unread, timeStamp) {
    // New and refreshed mails are filled by the same method, so both get the same fields.
    UpdateRewardMail(mType, oHour, currencyList, itemList);
}

void MineRewardMail::UpdateRewardMail(MineType mType, int oHour, const std::vector<NetItemInfo>& currencyList,
                                      const std::vector<NetItemInfo>& itemList) {
    relatedMineType = mType;
    occupyHour = oHour;
    // Replaces the earlier awards instead of adding to them.
    _attachmentViewModelList = NetAttachmentToAward(currencyList, itemList);
}
