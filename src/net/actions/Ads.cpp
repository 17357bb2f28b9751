// Messages 2201 to 2205: advertisements.
#include "login/ads/AdInfo.h"
#include "login/ads/AdManager.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/records/NetChangeItemInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"

using namespace ActionGeneralTranslate;

// Reads how often and when the advertisement of one position was watched.
static AdWatchData DecodeAdWatchData(NetReader& reader) {
    AdWatchData watchData;
    watchData.PosID = reader.readString();
    watchData.TodayWatchCnt = reader.getInt();
    watchData.LastWatchTime = reader.getDateTime();
    // The moment of decoding by the game's clock; it isn't part of the reply.
    watchData.ServerRecordTime = Clock::Date();
    return watchData;
}

class Action2201 : public GameAction {  // gets the advertisements watched today
    void DecodePackage() override {
        info.ServerRecordTime = Clock::Date();
        info.LastResetTime = reader->getDateTime();
        info.FreeAdTimeLimit = reader->getDateTime();
        for (const AdWatchData& watchData : reader->RecordList(DecodeAdWatchData))
            info.AdDataMap.Add(watchData.PosID, watchData);
    }
    // Overwrites the existing object with a newly filled one, so counts of positions missing from
    // the reply don't survive.
    void Apply() override { *UserInfo::AdData = info; }
    AdInfo info;
};
static const Registered<Action2201> getAdDataInfo(ActionType::GetAdDataInfo);

// Asks to start an advertisement. It only stores the answer and changes no player data.
class Action2202 : public GameAction {
    void SendParameter() override { SendText("adId"); }
    void DecodePackage() override { ReadByteFlag("isFree"); }
};
static const Registered<Action2202> startWatchAd(ActionType::StartWatchAd);

// Claims the reward for the advertisement of the task.
class Action2203 : public GameAction {
    void DecodePackage() override {
        StoreValue("rewardList", DecodeNetChangeItemInfos(*reader));
        ReadDate("lastWatchTime");
    }
    void Apply() override {
        UserInfo::ProcessNetChangeItems(actionResult->List<NetChangeItemInfo>("rewardList"));
        // The reply doesn't name the advertisement, so its id is fixed here; the same holds for
        // message 2205.
        UserInfo::AdData->OnWatchAdSuccess(AdManager::ADTaskAdID, actionResult->Date("lastWatchTime"));
    }
};
static const Registered<Action2203> getAdTaskAdReward(ActionType::GetAdTaskAdReward, Command);

// Claims strength for watching an advertisement. The reply has the new strength record in place of
// a list of items.
class Action2205 : public GameAction {
    void DecodePackage() override {
        StoreRecord("newstrength", DecodeNetStrengInfo(*reader));
        ReadDate("lastWatchTime");
    }
    void Apply() override {
        // The record can be dereferenced without a check because DecodePackage stores it
        // unconditionally.
        UserInfo::strength->UpdateFromNet(*actionResult->Record<NetStrengInfo>("newstrength"));
        UserInfo::AdData->OnWatchAdSuccess(AdManager::AddStrengthAdID, actionResult->Date("lastWatchTime"));
    }
};
static const Registered<Action2205> getStrengthAdReward(ActionType::GetStrengthAdReward, Command);
