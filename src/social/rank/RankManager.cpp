#include "social/rank/RankManager.h"

#include "app/util/DateUtil.h"
#include "config/ConfigManager.h"
#include "config/parameters/GameConfig.h"
#include "net/Net.h"

// The server updates the lists once a day, so a list that was loaded after today's update is valid until midnight.
bool RankManager::IsNeedRefreshRank(RankType type) const {
    const DateTime lastReplyTime = m_modelsByRankType.at(static_cast<size_t>(type)).timeNow;
    const DateParts today = Net::ServerTime().Local();
    const int updateHour = ConfigManager::gameConfig.GetIntByType(GameParamType::RankServerRefreshTime);
    return DateUtil::IsDefault(lastReplyTime) ||
           lastReplyTime <= DateTime::FromLocal({today.year, today.month, today.day, updateHour, 1});
}

void RankManager::SendRankReqByRankType(RankType type, Handler<> callback) {
    Net::Send(ActionType::RankInfo, callback, ActionParam().Int("rankType", static_cast<int>(type)));
}
