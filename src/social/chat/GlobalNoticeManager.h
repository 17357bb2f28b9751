#pragma once
#include <deque>
#include <string>
#include <vector>

#include "app/EventManager.h"
#include "platform/base/Format.h"

// Tells everybody on the server what the player has achieved, and keeps what others have until it has run over the
// screen.
class GlobalNoticeManager : public Tracked {
public:
    enum class NoticeType {  // the text of the same number says it
        ArenaNormalWin = 1,
        ArenaEliteWin = 2,
        GetNewFighter = 3,
        FighterStageUp = 4,
        FighterStarUp = 5,
        GoldExchangeCritTen = 6,
        VipLvChange = 7,  // nobody is told
        GuardBattleWin = 8,
        SurrviveWin = 9,
        PlacateBullyCritTen = 66,
    };

    GlobalNoticeManager();

    bool AnyNewNotice() const { return !noticeWaitToReadQueue.empty(); }
    std::string GetNextNotice();  // empty when none waits

private:
    static void SendNotice(NoticeType type, const std::vector<FormatValue>& args);
    void OnAddNewFighter(BaseEventBody& info);
    void OnArenaRankUp(BaseEventBody& info);
    void OnFighterStageUp(BaseEventBody& info);
    void OnFighterStarUp(BaseEventBody& info);
    void OnGoldExchangeCrit(BaseEventBody& info);
    void OnGuardBattleWin(BaseEventBody& info);
    void OnSurviveComplete(BaseEventBody& info);
    void OnPlacateBullyCrit(BaseEventBody& info);
    void OnNewNotice(BaseEventBody& info);

    std::deque<std::string> noticeWaitToReadQueue;
};
