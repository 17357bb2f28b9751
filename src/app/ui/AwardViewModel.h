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

// One reward as the windows show it. What nobody gained, or no table knows, gets no place in a list.
struct AwardViewModel {
    using List = std::vector<AwardViewModel>;

    AwardViewType type = AwardViewType::Gold;
    std::string typeIconName;  // the sprite of an item, the id of a currency as text
    int awardNum = 0;

    AwardViewModel() = default;
    AwardViewModel(AwardViewType viewType, int gainNum, std::string iconName = {});
    explicit AwardViewModel(const NetItemInfo& itemInfo);

    std::string Name() const;  // as the player knows it

    static void CreateViewModelToList(List& target, AwardViewType type, int gainNum, const std::string& icon = {});
    static void CreateViewModelToList(List& target, const NetChangeItemInfo& info);
    static void CreateViewModelToList(List& target, const RewardItemInfo& info);
    static void CreateViewModelToList(List& target, const NetItemInfo& info);

    static List TranslateNetItemInfo(const std::vector<NetItemInfo>& itemInfos);
    static List TransformNetAward(const std::vector<NetChangeItemInfo>& list);
    static List TranslateNetTaskAward(const NetTaskRewardInfo& awardInfo);
    static void SetMainTaskConfig(const TaskConfig& taskInfo);  // fills its awardModleList, once
};
