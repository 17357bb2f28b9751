/*
 * Converts rewards from server records and task configs into view models for display. The list
 * builders pass their data through the CreateViewModelToList overloads, which end in the one that
 * takes a type and a count and does the appending. An item carries its icon name and a currency
 * its id as text, both in typeIconName, and Name later reads that field back as a number.
 */
#include "app/ui/AwardViewModel.h"

#include "app/texts/TextManger.h"
#include "config/ConfigManager.h"
#include "config/city/TaskConfig.h"
#include "config/items/ItemConfig.h"
#include "net/records/NetAwards.h"
#include "net/records/NetItemInfo.h"
#include "platform/base/Numbers.h"

AwardViewModel::AwardViewModel(AwardViewType viewType, int gainNum, std::string iconName)
    : type(viewType), typeIconName(std::move(iconName)), awardNum(gainNum) {}

// Starts as a currency and becomes an item once the config is found. Unlike the list functions,
// this keeps a count of 0, and an unknown id leaves typeIconName empty.
AwardViewModel::AwardViewModel(const NetItemInfo& itemInfo) : type(AwardViewType::Currency), awardNum(itemInfo.num) {
    if (ItemConfig::IsCurrencyType(itemInfo.typeID)) {
        typeIconName = std::to_string(itemInfo.typeID);
    } else if (const ItemConfig* item = ConfigManager::itemData.GetConfigByID(itemInfo.typeID)) {
        type = AwardViewType::Item;
        typeIconName = item->icon;
    }
}

std::string AwardViewModel::Name() const {
    switch (type) {
        case AwardViewType::Gold: return TextManger::GetItemNameByItemId(ItemConfig::Gold);
        case AwardViewType::Diamond: return TextManger::GetItemNameByItemId(ItemConfig::Diamond);
        case AwardViewType::Strength: return "体力";
        case AwardViewType::LordExp: return "主公经验";
        // Covers items, currencies and GangDonate. Text that isn't a number is looked up as id 0.
        default: return TextManger::GetItemNameByItemId(ParseInt(typeIconName).value_or(0));
    }
}

void AwardViewModel::CreateViewModelToList(List& target, AwardViewType type, int gainNum, const std::string& icon) {
    // The other overloads end here, so this one test keeps counts of 0 and below out of the lists.
    if (gainNum > 0) target.emplace_back(type, gainNum, icon);
}

void AwardViewModel::CreateViewModelToList(List& target, const NetChangeItemInfo& info) {
    if (ItemConfig::IsCurrencyType(info.typeId)) {
        // The id is stored as text because a currency gets no icon from the item config here; Name
        // parses it back.
        CreateViewModelToList(target, AwardViewType::Currency, info.changeNum, std::to_string(info.typeId));
    } else {
        CreateViewModelToList(target, RewardItemInfo{info.typeId, info.changeNum});
    }
}

void AwardViewModel::CreateViewModelToList(List& target, const RewardItemInfo& info) {
    const ItemConfig* item = ConfigManager::itemData.GetConfigByID(info.typeId);
    // An unknown id adds nothing, as there is no config to take the icon from.
    if (item) CreateViewModelToList(target, AwardViewType::Item, info.rewardNum, item->icon);
}

void AwardViewModel::CreateViewModelToList(List& target, const NetItemInfo& info) {
    CreateViewModelToList(target, NetChangeItemInfo{info.typeID, info.num});
}

AwardViewModel::List AwardViewModel::TranslateNetItemInfo(const std::vector<NetItemInfo>& itemInfos) {
    List models;
    for (const NetItemInfo& info : itemInfos) CreateViewModelToList(models, info);
    return models;
}

AwardViewModel::List AwardViewModel::TransformNetAward(const std::vector<NetChangeItemInfo>& list) {
    List models;
    for (const NetChangeItemInfo& info : list) CreateViewModelToList(models, info);
    return models;
}

AwardViewModel::List AwardViewModel::TranslateNetTaskAward(const NetTaskRewardInfo& awardInfo) {
    List models;
    // The order of these calls is the order of the list. With 100 gold, 0 diamonds and 50 lord
    // experience, the list starts with gold, directly followed by the experience.
    CreateViewModelToList(models, AwardViewType::Gold, awardInfo.gainGold);
    CreateViewModelToList(models, AwardViewType::Diamond, awardInfo.gainDimaond);
    CreateViewModelToList(models, AwardViewType::Strength, awardInfo.gainStength);
    CreateViewModelToList(models, AwardViewType::LordExp, awardInfo.gainLordExp);
    for (const NetChangeItemInfo& info : awardInfo.rewardItemList) CreateViewModelToList(models, info);
    return models;
}

void AwardViewModel::SetMainTaskConfig(const TaskConfig& taskInfo) {
    List& models = taskInfo.awardModleList;
    // The calls below append, so without this check a second call would turn 2 rewards into 4. A
    // task without rewards keeps an empty list and goes through the calls again each time, still
    // adding nothing. Once filled, the list does not follow later changes to the reward fields.
    if (!models.empty()) return;
    CreateViewModelToList(models, AwardViewType::Gold, taskInfo.gold_reward);
    CreateViewModelToList(models, AwardViewType::Diamond, taskInfo.diamond_reward);
    CreateViewModelToList(models, AwardViewType::Strength, taskInfo.strength_reward);
    CreateViewModelToList(models, AwardViewType::LordExp, taskInfo.lordExp_reward);
    for (const RewardItemInfo& info : taskInfo.rewardItemList) CreateViewModelToList(models, info);
}
