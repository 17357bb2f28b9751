#pragma once
#include <map>

#include "net/ActionType.h"
#include "platform/base/Tracked.h"
#include "platform/services/Clock.h"
#include "social/gang/GangRecords.h"

class ActionParam;
class ActionResult;

// The state of the player's gang, and all requests about gangs. Replies update the state before the callback, which
// gets the result code. All data is dropped when the player leaves the gang.
class GangManager : public Tracked {
public:
    IsJoinedGangModel isJoinedGangModel;
    GangListModel gangListModel;
    GangMemberListModel gangMemberListModel;
    GangApplyListModel gangApplyListModel;
    GangDonateInfoState gangDonateInfo{};
    GangDiceInfoModel gangDiceInfoModel;
    GangPartyInfoModel gangPartyInfoModel;
    std::map<GangPartyType, DateTime> lastFeastTimes;  // by type of feast: when the player last joined one

    bool IsInGang() const { return isJoinedGangModel.result == IsJoinedGangState::Joined; }
    bool IsGangLeader() const { return gangMemberListModel.userPos == GangPosition::Mgr; }
    bool IsOrdinaryMember() const { return gangMemberListModel.userPos == GangPosition::Mass; }

    // --- Joining and leaving
    void SendMyGangReq(Handler<> callback);      // loads the player's gang, or the gangs that he can join
    void SendMembershipReq(Handler<> callback);  // loads only whether the player is in a gang
    void SendGangListReq(Handler<> callback);
    void SendCreateGangRequest(const std::string& gangName, const std::string& icon, Handler<CreateGangState> callback);
    void SendJoinGangRequest(int gangId, Handler<JoinGangState> callback, Handler<> onFailed = nullptr);
    void SendQuickJoinGangRequest(Handler<QuickJoinGangState> callback);
    void SendCancelGangApplyReq(int gangId, Handler<CancelGangApplyState> callback);
    void SendExitGangReq(Handler<ExitGangState> callback);
    void SendDissolveGangReq(Handler<DissolveGangState> callback);

    // --- Members
    void SendGangMemberListReq(Handler<> callback, Handler<> onFailed = nullptr);
    void SendActiveTransferGangReq(int newMgrId, Handler<ActiveTransferGangState> callback);
    void SendKikOutGangReq(int memberId, Handler<KikOutGangState> callback);
    void SendAppointGangDeputyMgrReq(int deputyMgrId, Handler<AppointGangDeputyMgrState> callback);
    void SendCancelGangDeputyMgrReq(int deputyMgrId, Handler<CancelGangDeputyMgrState> callback);
    void SendChangeGangLogoReq(const std::string& newLogo, Handler<ChangeGangLogoState> callback);
    int GetDeputyMgrCount() const;

    // --- Applications to join the gang
    void SendApplyListRequest(Handler<> callback);
    void SendAgreeJoinAndMemberListReq(int id, Handler<GangAgreeApplyState> callback);
    void SendRefuseJoinReq(int id, Handler<GangRefuseApplyState> callback);
    void SendSettingGangJoinLimitReq(JoinLimitType type, int level, Handler<SettingGangJoinLimitState> callback);

    // --- Donations, dice and feasts
    void SendGangDonateInfoReq(Handler<> callback);
    void SendGangDonateReq(int level, Handler<GangDonateState> callback);

    // Requests of the dice game. After each success its state is reloaded, then the callback is called. After a lost
    // reply the state is unknown, and onFailed is called.
    void SendGangDiceInfoReq(Handler<> callback, Handler<> onFailed);
    void SendGangStartDiceReq(Handler<GangStartDiceState> callback, Handler<> onFailed);
    // Throws all dice again that aren't sixes; the callback gets the result code and the new numbers.
    void SendGangDiceChangeThrowReq(Handler<GangDiceChangeThrowState, std::vector<int>> callback, Handler<> onFailed);
    void SendGangDiceCompleteReq(Handler<GangDiceCompleteState> callback, Handler<> onFailed);
    int GetRemainDiceTimes() const;
    int GetRemainChangeThrowTimes() const;  // how often dice can be thrown again for free today
    int GetGangDiceSixCount() const;
    int GetGangDiceChangeThrowDiamond() const;  // diamonds for throwing dice again; 0 if it is free
    static std::vector<int> GetNumArr(const std::string& nums);

    void SendGangPartyInfoReq(Handler<> callback, Handler<> onFailed = nullptr, bool showLoading = true);
    void SendOpenGangPartyReq(GangPartyType type, Handler<OpenGangPartyModel> callback);
    void SendJoinGangPartyReq(GangPartyType type, int partyId, Handler<JoinGangPartyModel> callback);
    bool CanJoinFeastToday(GangPartyType type) const;

    // --- Updates from replies
    void OnIsJoinedGangResp(const ActionResult& result);
    void OnJoinGangResp(int gangId, JoinGangState result);
    void OnCancelGangApplyResp(int gangId);
    void ClearGangData();
    void OnGangMemberListResp(const GangMemberListModel& gang);
    void OnActiveTransferGangResp(int newMgrId);
    void OnKikOutGangResp(int memberId);
    void OnPositionChanged(int memberId, GangPosition position);
    void RemoveApplicant(int id);
    void OnSettingGangJoinLimitResp(JoinLimitType type, int level);
    void OnGangDonateResp(int level, const ActionResult& result);
    void OnGangDiceInfoResp(GangDiceInfoModel dice);
    void OnGangPartyInfoResp(const GangPartyInfoModel& feasts);
    void OnPartyOpened(GangPartyType type);  // called when the player has opened a feast

private:
    template <class State>
    void SendDiceRequest(ActionType action, const ActionParam& param, Handler<State> callback, Handler<> onFailed);
    void JoinGang(int gangId);
    void SortMemberListModel();
    const GangConfig* GetDiceConfig() const;
};
