#pragma once
#include "config/modes/MineConfig.h"
#include "social/mail/MailInfo.h"

// A report about a battle for one of the player's mines.
class MineBattleMail : public MailInfo {
public:
    MineBattleMail(int id, int typeId, int timeStamp, MineType mType, std::vector<std::string> dynamicText,
                   bool anyLost, const std::vector<NetItemInfo>& lostCurrency,
                   const std::vector<NetItemInfo>& lostItem);

    MineType relatedMineType{};
    bool AnyLost = false;
    std::vector<AwardViewModel> lostItemList;
};

// A mail with a mine's yield, which the player can collect.
class MineRewardMail : public MailInfo {
public:
    MineRewardMail(int id, int typeId, int timeStamp, MineType mType, int oHour,
                   const std::vector<NetItemInfo>& currencyList, const std::vector<NetItemInfo>& itemList);

    void UpdateRewardMail(MineType mType, int oHour, const std::vector<NetItemInfo>& currencyList,
                          const std::vector<NetItemInfo>& itemList);

    MineType relatedMineType{};
    int occupyHour = 0;
};
