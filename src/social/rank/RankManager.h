#pragma once
#include <array>
#include <string>
#include <vector>

#include "platform/base/Tracked.h"
#include "platform/services/Clock.h"

enum class RankType {
    LevelRank = 0,
    ArenaRank = 1,
    QunXiongRank = 2,
    AttackRank = 3,
    RobberRank = 4,
    LandlordRank = 5
};

struct RankModel {
    struct RankItem {
        int userId = 0;
        int ranking = 0;  // 1 for the best player
        std::string headIcon;
        std::string nickName;
        int score = 0;
        int vipLv = 0;
    };
    DateTime timeNow;                    // server time; unset until the first reply
    std::vector<RankItem> rankItemList;  // sorted by rank
    bool isMyRankingExist = false;
    int myRanking = 0;
    int myScore = 0;
};

// Caches the six rank lists, which the server updates once a day.
class RankManager : public Tracked {
public:
    static constexpr int RankListCount = 6;

    RankModel& GetRankModel(RankType type) { return m_modelsByRankType.at(static_cast<size_t>(type)); }
    bool IsNeedRefreshRank(RankType type) const;
    void SendRankReqByRankType(RankType type, Handler<> callback);

private:
    std::array<RankModel, RankListCount> m_modelsByRankType;
};
