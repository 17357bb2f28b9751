#pragma once
#include <memory>

#include "modes/survival/SurviveRecords.h"
#include "platform/base/Tracked.h"

class ZhenRongInfo;
struct NetZhenRongInfo;

// The lineup for the next battle, and the health of the lord and all heroes after the last one.
struct SurviveZhenRongInfo {
    std::shared_ptr<ZhenRongInfo> normalZhenRongInfo;
    OrderedMap<int, SurviveFighterInfo> surviveFighterMap;  // health by hero id
    SurviveFighterInfo surviveLordInfo;

    SurviveZhenRongInfo();
    // Stores the data of a reply. Dead heroes are removed from the lineup.
    void InitFromNet(const NetZhenRongInfo& lineup, const SurviveFighterInfo& lord,
                     OrderedMap<int, SurviveFighterInfo> fighters);
    bool IsAnyoneWounded() const;   // true if the lord or a hero has lost health
    bool AreAllHeroesDead() const;  // true if no hero is left for the next fight; those in the formation don't fight
};

// Today's run in survival mode as of the last reply: its islands and the player's progress.
class SurviveLogicManager : public Tracked {
public:
    enum class Status { InProgress = 0, Complete = 1, Fail = 2 };
    static constexpr int RevivalItemId = 312;  // item that revives all heroes; without it the player pays diamonds

    int curStageId = 0;
    int curLevelId = 0;
    Status curStatus = Status::InProgress;
    bool anyExtraReward = false;  // an extra reward can be claimed on the current level, even after the end of a run
    OrderedMap<int, SurviveStageInfo> stageMap;  // islands by id
    SurviveZhenRongInfo curSurviveZhenRong;
    int CanResetTimes = 0;  // restarts left today
    int resetDiamondNeed = 0;

    bool HasBegun() const;  // false before the first victory or defeat of a run

    void UpdateResetInfo(int resetCnt, int needDiamond);
    void InitStageInfo(const std::vector<SurviveStageInfo>& stageInfo);
    void UpdateProgress(Status status, int cStage, int cLevel, bool reward);

private:
    void UpdateStageStatuses();

    bool init = false;  // true after the first reply
};
