#pragma once
#include <map>

#include "net/ActionType.h"
#include "platform/base/Tracked.h"
#include "social/gang/GangRecords.h"

class ActionParam;
class ActionResult;

// The player's gang as the server last told it, and all that can be asked of gangs. Answers change the state before the
// callback, which gets how the request ended. Nothing of a gang outlives it.
class GangManager : public Tracked {
public:
    IsJoinedGangModel isJoinedGangModel;
    GangListModel gangListModel;
    GangMemberListModel gangMemberListModel;
    GangApplyListModel gangApplyListModel;
    GangDonateInfoState gangDonateInfo{};
    GangDiceInfoModel gangDiceInfoModel;
    GangPartyInfoModel gangPartyInfoModel;
    std::map<GangPartyType, int64_t> lastFeasts;  // the day on which the player was at one of this kind

    bool IsInGang() const { return isJoinedGangModel.result == IsJoinedGangState::Joined; }
    bool IsMgr() const { return gangMemberListModel.userPos == GangPosition::Mgr; }
    bool IsMass() const { return gangMemberListModel.userPos == GangPosition::Mass; }

    // --- Ways into a gang and out of it
    void SendMyGangReq(Handler<> callback);    // whether the player is in one; if not, also which there are
    void SendIsJoinedReq(Handler<> callback);  // the first half alone
    void SendGangListReq(Handler<> callback);
    void SendCreateGangRequest(const std::string& gangName, const std::string& icon, Handler<CreateGangState> callback);
    void SendJoinGangRequest(int gangId, Handler<JoinGangState> callback);
    void SendQuickJoinGangRequest(Handler<QuickJoinGangState> callback);
    void SendCancelGangApplyReq(int gangId, Handler<CancelGangApplyState> callback);
    void SendExitGangReq(Handler<ExitGangState> callback);
    void SendDissolveGangReq(Handler<DissolveGangState> callback);

    // --- Its members
    void SendGangMemberListReq(Handler<> callback, Handler<> onFailed = nullptr);
    void SendActiveTransferGangReq(int newMgrId, Handler<ActiveTransferGangState> callback);
    void SendKikOutGangReq(int memberId, Handler<KikOutGangState> callback);
    void SendAppointGangDeputyMgrReq(int deputyMgrId, Handler<AppointGangDeputyMgrState> callback);
    void SendCancelGangDeputyMgrReq(int deputyMgrId, Handler<CancelGangDeputyMgrState> callback);
    void SendChangeGangLogoReq(const std::string& newLogo, Handler<ChangeGangLogoState> callback);
    int GetDeputyMgrCount() const;

    // --- Those who want to come in
    void SendApplyListRequest(Handler<> callback);
    void SendAgreeJoinAndMemberListReq(int id, Handler<GangAgreeApplyState> callback);
    void SendRefuseJoinReq(int id, Handler<GangRefuseApplyState> callback);
    void SendSettingGangJoinLimitReq(JoinLimitType type, int level, Handler<SettingGangJoinLimitState> callback);

    // --- Gifts, dice and feasts
    void SendGangDonateInfoReq(Handler<> callback);
    void SendGangDonateReq(int level, Handler<GangDonateState> callback);

    // The dice are asked for again after each step. When a reply is lost, nobody knows how they lie: onFailed.
    void SendGangDiceInfoReq(Handler<> callback, Handler<> onFailed);
    void SendGangStartDiceReq(Handler<GangStartDiceState> callback, Handler<> onFailed);
    // Throws those without a six again; the callback also gets what they show now.
    void SendGangDiceChangeThrowReq(Handler<GangDiceChangeThrowState, std::vector<int>> callback, Handler<> onFailed);
    void SendGangDiceCompleteReq(Handler<GangDiceCompleteState> callback, Handler<> onFailed);
    int GetRemainDiceTimes() const;
    int GetRemainChangeThrowTimes() const;  // for nothing
    int GetGangDiceSixCount() const;
    int GetGangDiceChangeThrowDiamond() const;  // what the next one costs
    static std::vector<int> GetNumArr(const std::string& nums);

    void SendGangPartyInfoReq(Handler<> callback, Handler<> onFailed = nullptr);
    void SendOpenGangPartyReq(GangPartyType type, Handler<OpenGangPartyModel> callback);
    void SendJoinGangPartyReq(GangPartyType type, int partyId, Handler<JoinGangPartyModel> callback);
    bool CanJoinToday(GangPartyType type) const;

    // --- What answers change
    void OnIsJoinedGangResp(const ActionResult& result);
    void OnJoinGangResp(int gangId, JoinGangState result);
    void OnCancelGangApplyResp(int gangId);
    void OnLeft();
    void OnGangMemberListResp(const GangMemberListModel& gang);
    void OnActiveTransferGangResp(int newMgrId);
    void OnKikOutGangResp(int memberId);
    void OnChangePosition(int memberId, GangPosition position);
    void OnApplyerGone(int id);
    void OnSettingGangJoinLimitResp(JoinLimitType type, int level);
    void OnGangDonateResp(int level, const ActionResult& result);
    void OnGangDiceInfoResp(GangDiceInfoModel dice);
    void OnGangPartyInfoResp(const GangPartyInfoModel& feasts);
    void OnPartyOpened(GangPartyType type);  // by the player, just now

private:
    template <class State>
    void Play(ActionType action, const ActionParam& param, Handler<State> callback, Handler<> onFailed);
    void JoinGang(int gangId);
    void SortMemberListModel();
    const GangConfig* DiceConfig() const;
};
