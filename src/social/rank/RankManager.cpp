#include "social/rank/RankManager.h"

#include "app/util/DateUtil.h"
#include "config/ConfigManager.h"
#include "config/parameters/GameConfig.h"
#include "net/Net.h"

// The server updates the lists once a day, so a list that was loaded after today's update is valid until midnight.
bool RankManager::IsNeedRefreshRank(RankType type) const {
    constexpr int SecondsPerHour = 3600, SecondsPerMinute = 60;
    const DateTime lastReplyTime = m_modelsByRankType.at(static_cast<size_t>(type)).timeNow;
    return DateUtil::IsDefault(lastReplyTime) ||
           lastReplyTime.seconds <=
               Clock::StartOfToday() +
                   ConfigManager::gameConfig.GetIntByType(GameParamType::RankServerRefreshTime) * SecondsPerHour +
                   SecondsPerMinute;
}

void RankManager::SendRankReqByRankType(RankType type, Handler<> callback) {
    Net::Send(ActionType::RankInfo, Net::Then(callback), ActionParam().Int("rankType", static_cast<int>(type)));
}
