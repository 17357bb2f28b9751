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
    int result = 0;  // waiting applications
};

// The player's friends and those of them who work for the player. A reply has changed the models before the callback
// hears of it.
class FriendManager : public Tracked {
public:
    FriendManager();

    FriendListModel friendListModel;
    std::optional<AmICarriedModel> amICarriedModel;  // once the server has told
    WarReportModel warReportModel;
    std::optional<AddFriendInfoModel> addFriendInfoModel;  // whom the player may ask; once the server has told
    FriendApplyListModel applyListModel;
    std::optional<HasOtherPlayerApplyUModel> hasOtherPlayerApplyUModel;  // once the server has told

    SlaverListModel slaverListModel;
    ShowSlaveFriendInfoModel slaveFriendInfoModel;        // whose window was opened last
    std::vector<PlacateBullyRecord> placateBullyRecords;  // the newest first, of all slaves

    HandlerList<int> OnSlaveLeft;  // by his id: whoever shows him takes him away

    void SendFriendListRequest(Handler<> callback);
    void SendWarReportReq(Handler<> callback);
    void SendAddFriendInfoReq(Handler<> callback);  // a group of strangers
    void SendAddFriendInfoReq(const std::string& nickName, Handler<> callback);
    void SendAddFriendReq(const std::vector<int>& lordIds, Handler<AddFriendState> callback);
    void SendApplyListReq(Handler<> callback);
    void SendHasOtherPlayerApplyUReq(Handler<> callback, Handler<> onFailed = nullptr);
    void SendReceivePowerReq(int lordId, Handler<StandardStatus> callback);
    void TakePower(int lordId, int myCurPower, FriendPowerState powerState);  // received or given
    void SendGivePowerReq(int lordId, int power, Handler<StandardStatus> callback);
    void SendAgreeAddFriendReq(int lordId, Handler<AgreeAddFriendState> callback);
    void SendRefuseAddFriendReq(int lordId, Handler<StandardStatus> callback);
    void DelFriendReq(int friendId, Handler<DelFriendState> callback);
    void ForgetPeople();                  // whoever shows friends, or players to ask, fetches them anew
    Friend* GetFriend(int lordId);        // null when there is none
    const Friend* GetMyLandlord() const;  // null for a free player

    void SendSlaverListReq(Handler<> callback, Handler<> onFailed = nullptr);
    void SendSlaveFriendInfoReq(int lordId, Handler<> callback);
    void SendCompressReq(int friendId, Handler<const CompressModel&> callback);
    void SendBuyCompressCDTimeReq(int friendId, Handler<BuyCDTimeState> callback);
    void SendSpeedUpReq(int friendId, Handler<SpeedUpState> callback);
    void SendReleaseFriendReq(int friendId, Handler<const ReleaseFriendModel&> callback);
    void SendPlacateBullyReq(int friendId, TextConfigType type, Handler<const PlacateBullyModel&> callback);
    void SendBuyPlacateBullyCDTimeReq(int friendId, Handler<BuyCDTimeState> callback);
    // How a fight for a slave has ended: 0 when the player won it.
    void ArrestCallback(int friendId, const std::string& friendNickName, int result, Handler<> callback,
                        Handler<> onFailed = nullptr);
    void SaveFriendCallback(int friendId, int result, Handler<> callback, Handler<> onFailed = nullptr);
    void FightFriendCallback(int friendId, int result, Handler<> callback, Handler<> onFailed = nullptr);

    void TakeSlaves(std::vector<Slaver> slaves);  // those who aren't among them any more have left
    int CountSlaves() const;                      // whose time isn't over
    Slaver* GetSlaverBySlaverId(int slaverId);    // null when there is none
    void ChangeSlave(int slaverId, const std::function<void(Slaver&)>& change);  // in the list and in his window
    void RemoveSlave(int slaverId);
    int GetRemainCompressTimesToday() const;          // of all slaves together
    bool CanCompress(const Slaver& slaver) const;     // now, without paying for his wait
    int GetCompressCost(const Slaver& slaver) const;  // diamonds for the next time
    int GetPlacateBullyCost() const;
    void AddRecord(PlacateBullyRecord record);

    static const FriendSlaveConfig& Rules();
    static std::string GetPlacateBullyRecordDesc(const PlacateBullyRecord& record);
    static const char* GetPlacateBullyToast(TextConfigType type);

    // Battles of three troops.
    using Lineup = OwnTroops::ZhenRong;
    OwnTroops troops;
    void PrepareFriendFight(FriendBattleInfo::BattleTypes type, int targetUserId,
                            Handler<StandardStatus, const std::shared_ptr<FriendTargetZhenRong>&> onPrepareEnd);
    void StartFriendBattle(FriendBattleInfo::BattleTypes type, int targetUserId, const Lineup& attackZhenRong,
                           Handler<StandardStatus, const std::shared_ptr<FriendBattleInfo>&> onStart);

private:
    std::string ModelOfNewSlave() const;
};
