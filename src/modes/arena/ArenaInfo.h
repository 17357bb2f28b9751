#pragma once
#include <memory>
#include <vector>

#include "net/records/NetArenaPlayerInfo.h"
#include "platform/base/Tracked.h"

class ActionResult;
class BattleStrategy;
class ZhenRongInfo;
enum class StrategyTypes;

enum class ArenaZhenRongType { Attack = 0, Defence = 1 };

// Where the player stands in the arena, as the server last told it.
class ArenaInfo : public Tracked {
public:
    static constexpr int MaxFights = 5;  // that are shown, whatever the server allows

    bool isKnown = false;  // the server has told the numbers below
    int leftCnt = 0;       // fights, today
    int curRank = 0;       // 1 is the best, 0 a lord without a rank
    int buyCntDimaondCost = 0;
    int todayCanBuyCnt = 0;
    std::vector<NetArenaPlayerInfo> targetPlayerList;
    std::shared_ptr<ZhenRongInfo> defenceZhenRong, attckZhenRong;
    std::shared_ptr<BattleStrategy> AttackStrategy, DefenceStrategy;  // none: the default

    ArenaInfo();
    int leftCd() const;  // seconds until the next fight
    void SetLeftCd(int seconds);
    void UpdateCounters(const ActionResult& result);  // what it has of them
    const std::shared_ptr<ZhenRongInfo>& ZhenRongOf(ArenaZhenRongType type) const;

private:
    int m_leftCd = 0;
    int m_toldAt = 0;
};
