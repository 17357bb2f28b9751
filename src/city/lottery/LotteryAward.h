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

// One result of a draw. If the player already owns the drawn hero, he gets soul stones instead.
struct LotteryAward {
    int positionIndex = 0;
    AwardType type = AwardType::Fighter;
    int fighterTypeId = 0;
    bool repeatFighter = false;
    std::shared_ptr<NetFighterInfo> awardFighterInfo;  // the new hero; null for any other result
    NetChangeItemInfo awardItemInfo;                   // the item, unless the result is a new hero
};

// The result of a draw: awards, costs and the next free draw.
struct LotteryDraw {
    DrawResultStatus status{};
    LotteryDrawType drawType{};
    int leftCdTime = 0, leftGoldFreeTimes = 0;  // seconds until the next free draw; free gold draws left today
    CurrencyType costCurrencyType{};
    int costCurrency = 0, curCurrency = 0;
    std::vector<LotteryAward> awardList;
};
