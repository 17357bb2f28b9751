#pragma once
#include "app/ui/AwardObj.h"
#include "app/ui/FullScreenWindow.h"
#include "platform/base/OrderedMap.h"
#include "platform/ui/Repeater.h"

class AwardRoleItem;
class Cup;
struct QunXiongScoreDailyReward;

// One daily reward with its score, drawn as a cup.
class QunXiongScoreItem : public Component {
public:
    Cup* cup = nullptr;
    Label* titleLb = nullptr;
    Label* CurTargetLb = nullptr;
    Repeater<AwardObj>* AwardObjs = nullptr;
    GameObject* GetAwardObj = nullptr;  // visible while the reward can be claimed
    GameObject* claimedObj = nullptr;

    // The cup is empty at previousThreshold, the score of the previous reward, and full at the score of this one.
    void Show(const QunXiongScoreDailyReward& row, int previousThreshold);
};

// The league's second page: the rewards for today's score, and the season's rewards by rank.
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
    void OnGetDailyAward(const QunXiongScoreDailyReward& row);
};
