#pragma once
#include <deque>
#include <string>
#include <vector>

#include "app/EventManager.h"
#include "platform/base/Format.h"

// Sends notices about the player's achievements to the whole server, and queues those of other players until they have
// been shown.
class GlobalNoticeManager : public Tracked {
public:
    enum class NoticeType {  // each value is the id of the notice's text
        ArenaNormalWin = 1,
        ArenaEliteWin = 2,
        GetNewFighter = 3,
        FighterStageUp = 4,
        FighterStarUp = 5,
        GoldExchangeCritTen = 6,
        VipLvChange = 7,  // only shown to the player, not sent to others
        GuardBattleWin = 8,
        SurrviveWin = 9,
        PlacateBullyCritTen = 66,
    };

    GlobalNoticeManager();

    bool AnyNewNotice() const { return !noticeWaitToReadQueue.empty(); }
    std::string GetNextNotice();  // empty if the queue is empty

private:
    static void SendNotice(NoticeType type, const std::vector<FormatValue>& args);
    void OnAddNewFighter(BaseEventBody& info);
    void OnArenaRankUp(BaseEventBody& info);
    void OnFighterStageUp(BaseEventBody& info);
    void OnFighterStarUp(BaseEventBody& info);
    void OnGoldExchangeCrit(BaseEventBody& info);
    void OnGuardBattleWin(BaseEventBody& info);
    void OnSurviveComplete();
    void OnPlacateBullyCrit(BaseEventBody& info);
    void OnNewNotice();

    std::deque<std::string> noticeWaitToReadQueue;
};
