#pragma once
#include "app/ui/AwardObj.h"
#include "app/ui/FullScreenWindow.h"
#include "net/records/StandardStatus.h"
#include "platform/base/OrderedMap.h"
#include "platform/ui/Repeater.h"

class AwardRoleItem;
class Cup;
struct QunXiongScoreDailyReward;

// A score of the day as a cup that fills, and what it earns.
class QunXiongScoreItem : public Component {
public:
    Cup* cup = nullptr;
    Label* titleLb = nullptr;
    Label* CurTargetLb = nullptr;
    Repeater<AwardObj>* AwardObjs = nullptr;
    GameObject* GetAwardObj = nullptr;  // it can be taken
    GameObject* takenObj = nullptr;

    // The cup begins to fill at the score that filled the one before it.
    void Show(const QunXiongScoreDailyReward& row, int scoreBefore);
};

// The league's second page: today's score stands in the moon and fills one cup after the other. Beside it hangs what
// the ranks earn when the season ends.
class QunXiongScoreRewardView : public FullScreenWindow {
public:
    Repeater<QunXiongScoreItem>* scoreItemList = nullptr;
    List<AwardRoleItem>* rankAwardsList = nullptr;
    Label* CurRankLb = nullptr;
    Label* DailyScoreLb = nullptr;
    AwardRoleItem* CurRankAwards = nullptr;

    void Show() override;
    void UpdateDisplay() override;

private:
    void OnNotifyChange(BaseEventBody&) { UpdateDisplay(); }
    void OnGetDailyAward(const QunXiongScoreDailyReward& row);
    void OnReward(StandardStatus status, const AwardViewModel::List& rewards);
};
