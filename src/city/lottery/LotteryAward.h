#pragma once
#include <memory>
#include <vector>

#include "net/records/NetChangeItemInfo.h"

struct NetFighterInfo;
enum class CurrencyType;

enum class LotteryDrawType {
    GoldOne = 1,
    GoldTen = 2,
    DiamondOne = 4,
    DiamondTen = 5,
    GoldFree = 11,
    DiamondFree = 12,
    ItemDiamondDraw = 13,
};
enum class DrawResultStatus { Success = 0, NoGoldFreeTimes = 1, GoldFreeInCd = 2, DiamondFreeInCd = 3, Fail = 4 };
enum class AwardType { Fighter = 0, Item = 1 };

// One thing drawn. A hero that the player has already comes as its soul stones.
struct LotteryAward {
    int positionIndex = 0;
    AwardType type = AwardType::Fighter;
    int fighterTypeId = 0;
    bool repeatFighter = false;
    std::shared_ptr<NetFighterInfo> awardFighterInfo;  // of a new hero only
    NetChangeItemInfo awardItemInfo;                   // of everything else
};

// How a draw went: what it brought and what it cost, or how long a free one has to wait.
struct LotteryDraw {
    DrawResultStatus status{};
    LotteryDrawType drawType{};
    int leftCdTime = 0, leftGoldFreeTimes = 0;  // of the free draws
    CurrencyType costCurrencyType{};
    int costCurrency = 0, curCurrency = 0;
    std::vector<LotteryAward> awardList;
};
