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

// The player's state in the arena, as of the last reply.
class ArenaInfo : public Tracked {
public:
    static constexpr int MaxShownFights = 5;  // maximum number of fights shown as left; the server may allow more

    bool isLoaded = false;  // false until the server has sent the other values
    int leftCnt = 0;        // fights left today
    int curRank = 0;        // 1 is the best; 0 if the player has no rank
    int buyCntDimaondCost = 0;
    int todayCanBuyCnt = 0;
    std::vector<NetArenaPlayerInfo> targetPlayerList;
    std::shared_ptr<ZhenRongInfo> defenceZhenRong, attckZhenRong;
    std::shared_ptr<BattleStrategy> AttackStrategy, DefenceStrategy;  // null: the default cast plan

    ArenaInfo();
    int leftCd() const;  // seconds until the player may fight again
    // The same, but 0 if no fights are left, since one must be bought first.
    int CooldownOfNextFight() const { return leftCnt > 0 ? leftCd() : 0; }
    void SetRemainingCooldown(int seconds);
    void UpdateAttemptsAndCooldown(const ActionResult& result);  // updates the counters that the reply contains
    const std::shared_ptr<ZhenRongInfo>& ZhenRongOf(ArenaZhenRongType type) const;

private:
    int m_cooldownSeconds = 0;
    int m_cooldownReceivedAt = 0;
};
