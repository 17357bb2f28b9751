#pragma once
#include <memory>

#include "modes/survival/SurviveRecords.h"
#include "platform/base/Tracked.h"

class ZhenRongInfo;
struct NetZhenRongInfo;

// The lineup for the next fight, and how everybody came out of the last one.
struct SurviveZhenRongInfo {
    std::shared_ptr<ZhenRongInfo> normalZhenRongInfo;
    OrderedMap<int, SurviveFighterInfo> surviveFighterMap;  // by the hero's id
    SurviveFighterInfo surviveLordInfo;

    SurviveZhenRongInfo();
    // The fallen have left the lineup.
    void InitFromNet(const NetZhenRongInfo& lineup, const SurviveFighterInfo& lord,
                     OrderedMap<int, SurviveFighterInfo> fighters);
};

// Today's flight with the lord, as the server last told it: which islands there are, and how far he has come.
class SurviveLogicManager : public Tracked {
public:
    enum class Status { InProgress = 0, Complete = 1, Fail = 2 };
    static constexpr int RevivalItem = 312;  // brings everybody back to life; without one that costs diamonds

    int curStageId = 0;
    int curLevelId = 0;
    Status curStatus = Status::InProgress;
    bool anyExtraReward = false;                 // waits on the current level, also of a run that is over
    OrderedMap<int, SurviveStageInfo> stageMap;  // the islands, by their ids
    SurviveZhenRongInfo curSurviveZhenRong;
    int CanResetTimes = 0;  // today
    int resetDiamondNeed = 0;

    void UpdateResetInfo(int resetCnt, int needDiamond);
    void InitStageInfo(const std::vector<SurviveStageInfo>& stageInfo);
    void UpdateProgress(Status status, int cStage, int cLevel, bool reward);

private:
    void UpdateStatuses();

    bool init = false;  // something was told already
};
