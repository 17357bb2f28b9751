#pragma once
#include <string>
#include <vector>

struct NetChangeItemInfo;
struct NetItemInfo;
struct NetTaskRewardInfo;
struct RewardItemInfo;
struct TaskConfig;

enum class AwardViewType {
    Gold = 0,
    Diamond = 1,
    Strength = 2,
    LordExp = 3,
    Item = 4,
    Currency = 5,
    GangDonate = 2001
};

// A reward prepared for display. Rewards with a count of 0 or an unknown id are left out of lists.
struct AwardViewModel {
    using List = std::vector<AwardViewModel>;

    AwardViewType type = AwardViewType::Gold;
    std::string typeIconName;  // sprite name of an item, or the id of a currency as text
    int awardNum = 0;

    AwardViewModel() = default;
    AwardViewModel(AwardViewType viewType, int gainNum, std::string iconName = {});
    explicit AwardViewModel(const NetItemInfo& itemInfo);

    std::string Name() const;  // name of the item or currency as shown to the player

    static void CreateViewModelToList(List& target, AwardViewType type, int gainNum, const std::string& icon = {});
    static void CreateViewModelToList(List& target, const NetChangeItemInfo& info);
    static void CreateViewModelToList(List& target, const RewardItemInfo& info);
    static void CreateViewModelToList(List& target, const NetItemInfo& info);

    static List TranslateNetItemInfo(const std::vector<NetItemInfo>& itemInfos);
    static List TransformNetAward(const std::vector<NetChangeItemInfo>& list);
    static List TranslateNetTaskAward(const NetTaskRewardInfo& awardInfo);
    static void SetMainTaskConfig(const TaskConfig& taskInfo);  // caches the task's rewards for display in taskInfo
};
