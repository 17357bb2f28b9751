#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"
#include "net/records/NetItemInfo.h"

// Ids of game parameters that a single feature reads. Parameters of several features have a name in GameGlobalConfig.
enum class GameParamType {
    MaxSkillPoint = 16,
    OccupyStrengthCost = 19,
    RobStrengthCost = 20,
    BeastLvUpCostBase = 32,
    SurvivalRevivalCost = 39,
    MaxStrategySkillCnt = 68,
    SetStrategyLv = 69,
    QunXiongRankCnt = 76,
    MaxAttrNum = 86,
    RmbToDiamondRate = 91,
    PayVipExpRate = 92,
    ZhenFaSlotRefreshCost = 95,
    RankServerRefreshTime = 97,  // hour of the day, 0 to 23
    SaoDangJuanToDiamond = 98,
    RefreshZhenFaSlotDiamond = 100,
    BuyBeastItemNum_Index0 = 103,
    BuyBeastItemNum_Index1 = 104,
    BuyBeastItemNum_Index2 = 105,
    BuyBeastItemNum_Index3 = 106,
    EvaluateLink = 107,
    EvaluateAwad = 108,
    GuideEndId = 109,
    OpenEvaluate = 110,
    EvaluateSpan = 111,
    TriggerEvaBattleId = 112,
    OpenGuide = 113,
    ChatInterval = 114,
    ChatRefreshInterval = 115,
    NoticeRefreshInterval = 116,
};

struct GameParam {
    GameParamType type{};
    std::string value;
    int number = 0;  // value as a number, if it is an integer

    void Read(const Row& row);
};

class GameConfigDataBase : public ConfigTable<GameParam, &GameParam::type> {
public:
    using ConfigTable::ConfigTable;

    int GetIntByType(GameParamType type) const;  // 0 if the parameter is missing
    const std::string& GetStrByType(GameParamType type) const;
};

class GameGlobalConfig {
public:
    static constexpr int MaxSkillPoint = 10;
    static constexpr int ArenaResetCost = 50;
    static constexpr int MaxArenaBattleCnt = 5;

    static int MaxAttrPercentNum();
    static bool OpenEvaluate();
    static int PerSaoDangJuanCost();
    static int TriggerEvaBattleId();
    static int EndTriggerGuideId();
    static std::vector<NetItemInfo> RefreshSlotCost();
    static bool IsOpenGuide();
    static int ChatInterval();
    static int ChatRefreshInterval();
    static int NoticeRefreshInterval();
};
