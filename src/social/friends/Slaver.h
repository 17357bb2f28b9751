#pragma once
#include <string>
#include <vector>

#include "config/texts/TextConfig.h"
#include "net/records/StandardStatus.h"
#include "social/friends/Friend.h"

enum class ShowSlaveFriendInfoState { Slaving = 0, TimesUpFreedom = 1, SaveByOther = 2, SaveBySelf = 3 };
enum class SlaveFightEndState { Success = 0, Failed = 1, DataError = 2 };
enum class CompressState {
    Success = 0,
    SuccessByDiamond = 1,
    DiamondNotEnough = 2,
    Saved = 3,
    CDTiming = 4,
    NotYourSlave = 5,
    NotYourFriend = 6,
    SlaveTimesUp = 7,
    Error = 8,
    CompressTimesEnough = 9,
};
enum class SpeedUpState { Success = 0, HaveSpeedUp = 1, DataError = 2, DiamondNotEnough = 3 };
enum class PlacateBullyState { Success = 0, DataError = 1, CDTiming = 2, DiamondNotEnough = 3 };
enum class BuyCDTimeState { Success = 0, CDTimePass = 1, DataError = 2, DiamondNotEnough = 3 };
enum class ReleaseFriendState { Success = 0, DataError = 1 };

// A time in seconds from a reply. It continues to run on the client, as a countdown or as elapsed time.
class ServerTimer {
public:
    ServerTimer() = default;
    ServerTimer(int seconds);

    int RemainingSeconds() const;  // remaining seconds, if the value is a countdown
    int ElapsedSeconds() const;    // elapsed seconds, if the value is an elapsed time

private:
    int m_secondsAtReceipt = 0;
    int m_receiptTime = 0;
};

// A slave: a friend whom the player has beaten and who works for the player for a while.
struct Slaver {
    int slaveId = 0;
    std::string nickName;
    std::string prefabName;  // name of the slave's model in the city
    std::string icon;
    int remainCompressTimes = 0;
    ServerTimer remainCompressCDTime;
    bool isSpeedup = false;
    int level = 0;
    int speed = 0;  // gold per hour
    int compressTotalTimes = 0;
    bool isBuyCompressCD = false;
    ServerTimer slaveTime;      // time since he was caught
    int output = 0;             // gold earned so far
    bool isEndHandled = false;  // whether the player knows why he is free, or the server was asked for it

    bool MustWaitToCompress() const { return !isBuyCompressCD && remainCompressCDTime.RemainingSeconds() > 0; }
};

struct SlaverListModel {
    int compressTotalTimesToday = 0;
    std::vector<Slaver> slavers;
};

// A slave with the additional data for his window.
struct ShowSlaveFriendInfoModel : Slaver {
    StandardStatus state = StandardStatus::Success;  // Failed if the slave isn't the player's any more
    ShowSlaveFriendInfoState result = ShowSlaveFriendInfoState::Slaving;
    int remainPlacateBullyTimes = 0;
    ServerTimer remainPlacateBullyCDTime;
    int placateBullyTotalTimes = 0;
    bool isBuyPlacateBullyCD = false;

    bool IsPlayersSlave() const {
        return state != StandardStatus::Failed && result == ShowSlaveFriendInfoState::Slaving;
    }
    bool MustWaitToInteract() const { return !isBuyPlacateBullyCD && remainPlacateBullyCDTime.RemainingSeconds() > 0; }
};

// Replies to actions on slaves. Only fields that belong to the result are set.
struct CompressModel {
    CompressState result = CompressState::Success;
    int gainGold = 0;
    int output = 0;  // total gold that the slave has earned, if he is free now
    int curGold = 0;
    int curDiamond = 0;
    int remainCompressTimes = 0;
    int remainCompressCDTime = 0;
    int compressTotalTimes = 0;
    int compressTotalTimesToday = 0;

    bool IsSuccess() const { return result == CompressState::Success || result == CompressState::SuccessByDiamond; }
};

struct PlacateBullyModel {
    PlacateBullyState result = PlacateBullyState::Success;
    int itemId = 0;
    int curCount = 0;
    int changeCOunt = 0;
    int diamondCost = 0;
    int curDiamond = 0;
    int remainPlacateBullyCDTime = 0;
    int remainPlacateBullyTimes = 0;
    int placateBullyTotalTimes = 0;
    bool isCrit = false;
};

struct ReleaseFriendModel {
    ReleaseFriendState result = ReleaseFriendState::Success;
    int output = 0;
    int curGold = 0;
};

// One treatment of a slave, with its reward.
struct PlacateBullyRecord {
    int slaverId = 0;
    TextConfigType type{};
    std::string friendName;
    int awardItemId = 0;
    int count = 0;
};
