#include "social/rank/RankManager.h"

#include "app/util/DateUtil.h"
#include "config/ConfigManager.h"
#include "config/parameters/GameConfig.h"
#include "net/Net.h"

// The server updates the lists once a day, so a list that was loaded after today's update is valid until midnight.
bool RankManager::IsNeedRefreshRank(RankType type) const {
    constexpr int Hour = 3600, Minute = 60;
    const DateTime seen = m_models.at(static_cast<size_t>(type)).timeNow;
    return DateUtil::IsDefault(seen) ||
           seen.seconds <= Clock::StartOfToday() +
                               ConfigManager::gameConfig.GetIntByType(GameParamType::RankServerRefreshTime) * Hour +
                               Minute;
}

void RankManager::SendRankReqByRankType(RankType type, Handler<> callback) {
    Net::Send(ActionType::RankInfo, Net::Then(callback), ActionParam().Int("rankType", static_cast<int>(type)));
}
