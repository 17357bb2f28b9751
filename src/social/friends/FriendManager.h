#pragma once
#include <functional>
#include <optional>

#include "modes/troops/FriendBattleInfo.h"
#include "modes/troops/OwnTroops.h"
#include "platform/base/Tracked.h"
#include "social/friends/Slaver.h"

struct FriendSlaveConfig;

struct FriendListModel {
    std::vector<Friend> friendList;
};
struct AmICarriedModel {
    AmICarriedState amICarried = AmICarriedState::UnCarried;
};
struct WarReportModel {
    std::vector<WarReport> warReportList;
};
struct AddFriendInfoModel {
    std::vector<Friend> addFriendList;
};
struct FriendApplyListModel {
    std::vector<Friend> applyList;
};
struct HasOtherPlayerApplyUModel {
    int result = 0;  // number of pending friend requests
};

// The player's friends and slaves. Replies update the models before the callbacks run.
class FriendManager : public Tracked {
public:
    FriendManager();

    FriendListModel friendListModel;
    std::optional<AmICarriedModel> amICarriedModel;  // whether the player is a slave; unset until the first reply
    WarReportModel warReportModel;
    std::optional<AddFriendInfoModel> addFriendInfoModel;  // suggested players; unset until the first reply
    FriendApplyListModel applyListModel;
    std::optional<HasOtherPlayerApplyUModel> hasOtherPlayerApplyUModel;  // friend request count; unset until loaded

    SlaverListModel slaverListModel;
    ShowSlaveFriendInfoModel slaveFriendInfoModel;        // the slave whose window was opened last
    std::vector<PlacateBullyRecord> placateBullyRecords;  // treatments of all slaves, newest first

    HandlerList<int> OnSlaveLeft;  // argument: slave id. Views remove the slave from their lists.

    void SendFriendListRequest(Handler<> callback);  // also loads the slaves, whose number limits the next catch
    void SendWarReportReq(Handler<> callback);
    void SendAddFriendInfoReq(Handler<> callback);  // loads other suggested players
    void SendAddFriendInfoReq(const std::string& nickName, Handler<> callback);
    void SendAddFriendReq(const std::vector<int>& lordIds, Handler<AddFriendState> callback);
    void SendApplyListReq(Handler<> callback);
    void SendHasOtherPlayerApplyUReq(Handler<> callback, Handler<> onFailed = nullptr);
    void SendReceivePowerReq(int lordId, Handler<StandardStatus> callback);
    // Call it after sending or accepting a gift of stamina: stores the player's stamina and the state of the gift.
    void ApplyStaminaGift(int lordId, int myCurPower, FriendPowerState powerState);
    void SendGivePowerReq(int lordId, int power, Handler<StandardStatus> callback);
    void SendAgreeAddFriendReq(int lordId, Handler<AgreeAddFriendState> callback, Handler<> onFailed = nullptr);
    void SendRefuseAddFriendReq(int lordId, Handler<StandardStatus> callback);
    void DelFriendReq(int friendId, Handler<DelFriendState> callback, Handler<> onFailed = nullptr);
    Friend* GetFriend(int lordId);        // null if the player has no such friend
    const Friend* GetMyLandlord() const;  // null if the player isn't a slave

    void SendSlaverListReq(Handler<> callback, Handler<> onFailed = nullptr);
    void SendSlaveFriendInfoReq(int lordId, Handler<> callback, bool showLoading = true);
    void SendCompressReq(int friendId, Handler<const CompressModel&> callback);
    void SendBuyCompressCDTimeReq(int friendId, Handler<BuyCDTimeState> callback);
    void SendSpeedUpReq(int friendId, Handler<SpeedUpState> callback);
    void SendReleaseFriendReq(int friendId, Handler<const ReleaseFriendModel&> callback);
    void SendPlacateBullyReq(int friendId, TextConfigType type, Handler<const PlacateBullyModel&> callback);
    void SendBuyPlacateBullyCDTimeReq(int friendId, Handler<BuyCDTimeState> callback);
    // Report the result of a battle for a slave; result is 0 if the player won. After a victory, the state is DataError
    // if it came too late: the friend can't be caught or freed any more.
    void ArrestCallback(int friendId, const std::string& friendNickName, int result,
                        Handler<SlaveFightEndState> callback, Handler<> onFailed = nullptr);
    void SaveFriendCallback(int friendId, int result, Handler<SlaveFightEndState> callback,
                            Handler<> onFailed = nullptr);
    void FightFriendCallback(int friendId, int result, Handler<SlaveFightEndState> callback,
                             Handler<> onFailed = nullptr);

    void ApplySlaves(std::vector<Slaver> slaves);  // slaves missing in the new list are removed
    int CountSlaves() const;                       // only slaves whose time isn't over
    Slaver* GetSlaverBySlaverId(int slaverId);     // null if the player has no such slave
    // Changes the slave both in the list and in his window.
    void UpdateSlave(int slaverId, const std::function<void(Slaver&)>& update);
    void RemoveSlave(int slaverId);
    int GetRemainCompressTimesToday() const;          // attempts left today to squeeze gold out of slaves
    bool CanCompress(const Slaver& slaver) const;     // false during the waiting time, or if no attempts are left
    int GetCompressCost(const Slaver& slaver) const;  // diamonds to squeeze gold out of the slave once more
    int GetPlacateBullyCost() const;
    void AddTreatmentRecord(PlacateBullyRecord record);

    static const FriendSlaveConfig& SlaveRules();
    static std::string GetPlacateBullyRecordDesc(const PlacateBullyRecord& record);
    static const char* GetPlacateBullyToast(TextConfigType type);

    // Battles against friends. Each side has three troops; those of the player are in `troops`.
    using Lineup = OwnTroops::ZhenRong;
    OwnTroops troops;
    void PrepareFriendFight(FriendBattleInfo::BattleTypes type, int targetUserId,
                            Handler<StandardStatus, const std::shared_ptr<FriendTargetZhenRong>&> onPrepareEnd,
                            Handler<> onRefused = nullptr);
    void StartFriendBattle(FriendBattleInfo::BattleTypes type, int targetUserId, const Lineup& attackZhenRong,
                           Handler<StandardStatus, const std::shared_ptr<FriendBattleInfo>&> onStart,
                           Handler<> onRefused = nullptr);

private:
    std::string ChooseSlaveModel() const;
};
