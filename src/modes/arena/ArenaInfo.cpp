/*
 * Keeps the arena's counters up to date from server replies, and works out the running cooldown
 * from the clock instead of counting it down.
 */
#include "modes/arena/ArenaInfo.h"

#include "app/EngineUtils.h"
#include "net/ActionResult.h"
#include "player/ZhenRongInfo.h"

// Both lineups exist from the start, so the window can dereference them before the first reply.
ArenaInfo::ArenaInfo()
    : defenceZhenRong(std::make_shared<ZhenRongInfo>()), attckZhenRong(std::make_shared<ZhenRongInfo>()) {}

int ArenaInfo::leftCd() const {
    return EngineUtils::GetLeftTime(m_cooldownSeconds, m_cooldownReceivedAt);
}

void ArenaInfo::SetRemainingCooldown(int seconds) {
    // The two values belong together: the seconds hold only as of this moment, e.g. 300 received
    // 100 seconds ago leave 200.
    m_cooldownSeconds = seconds;
    m_cooldownReceivedAt = EngineUtils::GetTimeNow();
}

void ArenaInfo::UpdateAttemptsAndCooldown(const ActionResult& result) {
    if (result.Has("leftBattleCnt")) leftCnt = result.Short("leftBattleCnt");
    if (result.Has("cdToNextBattle")) SetRemainingCooldown(result.Int("cdToNextBattle"));
    if (result.Has("buyCntDiamondCost")) buyCntDimaondCost = result.Int("buyCntDiamondCost");
    if (result.Has("todayCanBuyCnt")) todayCanBuyCnt = result.Short("todayCanBuyCnt");
}

const std::shared_ptr<ZhenRongInfo>& ArenaInfo::ZhenRongOf(ArenaZhenRongType type) const {
    return type == ArenaZhenRongType::Attack ? attckZhenRong : defenceZhenRong;
}
