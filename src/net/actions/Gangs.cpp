// Messages 1701 to 1721: gangs.
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "net/GameAction.h"
#include "net/PlayerTexts.h"
#include "player/UserInfo.h"
#include "social/gang/GangManager.h"

// Handles joining, running and leaving a gang. Message classes take request fields from param,
// read the reply into actionResult or into a model of their own, and then change the one gang
// manager that UserInfo holds, which must exist before a reply is applied. Many replies are a bare
// result code, so the handlers take the changed values, such as a member's id or the new badge,
// from the request. Small base classes share this flow: a class overrides OnSuccess if just code 0
// matters, or Apply if other codes matter too.
static GangManager& CurrentGangManager() {
    return *UserInfo::gangManger;
}

// Base for requests whose reply is only a result code; 0 is success.
class GangAction : public GameAction {
protected:
    void DecodePackage() override { ReadInt("result"); }
    // Any code other than 0 ends here without a change. Subclasses that replace Apply bypass this
    // check and OnSuccess, and have to look at the code themselves.
    void Apply() override {
        if (actionResult->Int("result") == 0) OnSuccess();
    }
    // Empty by default, so that subclasses which replace Apply needn't define it.
    virtual void OnSuccess() {}
};

// Base for requests with a gang's id.
class ManageGangAction : public GangAction {
protected:
    void SendParameter() override { SendInt("gangId"); }
};

// Base for replies with the id of the gang that the player belongs to.
class JoinedGangAction : public GameAction {
protected:
    void DecodePackage() override {
        // The id follows just after code 0, so "gangId" may be read from the result only after
        // checking the code.
        if (ReadInt("result") == 0) ReadInt("gangId");
    }
    void Apply() override {
        if (actionResult->Int("result") == 0) CurrentGangManager().OnIsJoinedGangResp(*actionResult);
    }
};

static Gang DecodeGang(NetReader& reader) {
    Gang gang;
    // The reads follow the order of the fields in the record. A swapped or skipped read would
    // shift the fields after it and the records that come next in the list.
    gang.gangId = reader.getInt();
    gang.icon = reader.readString();
    gang.gangName = PlayerTexts::ReadGangName(reader);
    gang.level = reader.getInt();
    gang.mgrName = PlayerTexts::ReadName(reader);
    gang.member = reader.getInt();
    gang.exp = reader.getInt();
    // The number is cast without a range check, so code that switches on the state should expect
    // values outside the enumeration.
    gang.applyState = static_cast<ApplyState>(reader.getInt());
    return gang;
}

static GangMember DecodeMember(NetReader& reader) {
    GangMember member;
    member.memberId = reader.getInt();
    member.headIcon = reader.readString();
    member.nickName = PlayerTexts::ReadName(reader);
    member.userLv = reader.getInt();
    member.pos = static_cast<GangPosition>(reader.getInt());
    member.lastLoginTime = reader.getInt();
    member.donate = reader.getInt();
    return member;
}

static GangApplyer DecodeApplicant(NetReader& reader) {
    GangApplyer applyer;
    applyer.id = reader.getInt();
    applyer.applyerId = reader.getInt();
    applyer.headIcon = reader.readString();
    applyer.nickName = PlayerTexts::ReadName(reader);
    applyer.level = reader.getInt();
    return applyer;
}

class Action1701 : public JoinedGangAction {
    // Unlike the base, this passes on failures as well, so the manager also learns that the player
    // has no joined gang to report. In that case the result has no "gangId".
    void Apply() override { CurrentGangManager().OnIsJoinedGangResp(*actionResult); }
};
static const Registered<Action1701> isJoinedGang(ActionType::IsJoinedGang);

class Action1702 : public GameAction {  // gets the list of gangs that the player can apply to
    void DecodePackage() override { gangs = reader->RecordList(DecodeGang); }
    // Replaces the whole list; gangs from an earlier reply don't stay in it.
    void Apply() override { CurrentGangManager().gangListModel.GangList = gangs; }
    std::vector<Gang> gangs;
};
static const Registered<Action1702> gangList(ActionType::GangList);

class Action1703 : public JoinedGangAction {
    void SendParameter() override {
        SendText("gangName");
        SendText("logo");
    }
    void Apply() override {  // the reply has no new balance, so the price of a new gang is subtracted here
        // The base does nothing for a failed request but doesn't report that, so the code is
        // checked again before the price is subtracted.
        JoinedGangAction::Apply();
        const GangBaseConfig* rules = ConfigManager::gangBaseConfig.GetConfigById(1);
        if (actionResult->Int("result") == 0 && rules) {
            // The change is relative: with a cost of 100, the diamonds change by -100. Without the
            // configuration row the gang is still joined, but the balance stays as it is.
            UserInfo::ChangeItemNum(static_cast<int>(CurrencyType::Diamond), -rules->createGangCost);
        }
    }
};
static const Registered<Action1703> createGang(ActionType::CreateGang, Command);

class Action1705 : public ManageGangAction {
    void Apply() override {
        // Replaces the check for code 0, because the manager handles the different outcomes of
        // joining. The reply doesn't repeat the gang's id, so it comes from the request.
        CurrentGangManager().OnJoinGangResp(param.Int("gangId"), actionResult->Get<JoinGangState>("result"));
    }
};
static const Registered<Action1705> joinGang(ActionType::JoinGang, Command);

class Action1706 : public JoinedGangAction {};
static const Registered<Action1706> quickJoinGang(ActionType::QuickJoinGang, Command);

class Action1707 : public ManageGangAction {
    void OnSuccess() override { CurrentGangManager().OnCancelGangApplyResp(param.Int("gangId")); }
};
static const Registered<Action1707> cancelGangApply(ActionType::CancelGangApply, Command);

class Action1708 : public GameAction {
    void SendParameter() override { SendInt("gangId"); }
    void DecodePackage() override {
        gang.result = ReadIntAs<GangMemberListState>("result");
        // These fields are read whatever the result code is, so the reply must carry them in each
        // case.
        gang.badgeIcon = reader->readString();
        gang.gangName = PlayerTexts::ReadGangName(*reader);
        gang.mgrId = reader->getInt();
        gang.mgrName = PlayerTexts::ReadName(*reader);
        gang.notice = reader->readString();
        gang.gangLv = reader->getInt();
        gang.exp = reader->getInt();
        gang.userPos = static_cast<GangPosition>(reader->getInt());
        gang.MemberList = reader->RecordList(DecodeMember);
    }
    void Apply() override { CurrentGangManager().OnGangMemberListResp(gang); }
    GangMemberListModel gang;
};
static const Registered<Action1708> gangMemberList(ActionType::GangMemberList);

class Action1709 : public GameAction {
    void SendParameter() override { SendInt("gangId"); }
    void DecodePackage() override {
        // This reply starts directly with the join rules and has no result code before them.
        model.joinType = static_cast<JoinLimitType>(reader->getInt());
        model.limitLv = reader->getInt();
        model.ApplyerList = reader->RecordList(DecodeApplicant);
    }
    void Apply() override { CurrentGangManager().gangApplyListModel = model; }
    GangApplyListModel model;
};
static const Registered<Action1709> gangApplyList(ActionType::GangApplyList);

// Accepts or refuses an application to join the gang, and removes it from the list.
class ApplicationAction : public GangAction {
    void SendParameter() override { SendInt("id"); }
    // The reply is a bare code, so the entry to remove is found by the id that was sent.
    void OnSuccess() override { CurrentGangManager().RemoveApplicant(param.Int("id")); }
};

// Accepting and refusing differ in the message number alone; the entry leaves the local list in
// both cases.
class Action1710 : public ApplicationAction {};
static const Registered<Action1710> gangAgreeApply(ActionType::GangAgreeApply, Command);

class Action1711 : public ApplicationAction {};
static const Registered<Action1711> gangRefuseApply(ActionType::GangRefuseApply, Command);

class Action1712 : public GangAction {
    void SendParameter() override {
        SendInt("gangId");
        SendText("newBadgeIcon");
    }
    // Just the badge of the loaded member list is changed, with the value that was sent, so no new
    // list has to be requested.
    void OnSuccess() override { CurrentGangManager().gangMemberListModel.badgeIcon = param.Text("newBadgeIcon"); }
};
static const Registered<Action1712> changeGangLogo(ActionType::ChangeGangLogo, Command);

class Action1713 : public GangAction {
    void SendParameter() override {
        SendInt("newMgrId");
        SendInt("gangId");
    }
    void OnSuccess() override { CurrentGangManager().OnActiveTransferGangResp(param.Int("newMgrId")); }
};
static const Registered<Action1713> activeTransferGang(ActionType::ActiveTransferGang, Command);

class Action1714 : public GangAction {
    void SendParameter() override {
        SendInt("memberId");
        SendInt("gangId");
    }
    void OnSuccess() override { CurrentGangManager().OnKikOutGangResp(param.Int("memberId")); }
};
static const Registered<Action1714> kikOutGang(ActionType::KikOutGang, Command);

// Base for requests that change whether a member is a deputy of the gang's leader.
class DeputyAction : public GangAction {
protected:
    // The member's id goes before the gang's id, which is why this doesn't use the base that sends
    // a gang's id alone.
    void SendParameter() override {
        SendInt("deputyMgrId");
        SendInt("gangId");
    }
    void ApplyPosition(GangPosition position) {
        // Appointing and dismissing both end here, with DeputyMgr or Mass as the new position of
        // the member named in the request.
        CurrentGangManager().OnPositionChanged(param.Int("deputyMgrId"), position);
    }
};

class Action1715 : public DeputyAction {
    void OnSuccess() override { ApplyPosition(GangPosition::DeputyMgr); }
};
static const Registered<Action1715> appointGangDeputyMgr(ActionType::AppointGangDeputyMgr, Command);

class Action1716 : public DeputyAction {
    void OnSuccess() override { ApplyPosition(GangPosition::Mass); }
};
static const Registered<Action1716> cancelGangDeputyMgr(ActionType::CancelGangDeputyMgr, Command);

class Action1717 : public ManageGangAction {
    void Apply() override {
        const auto result = actionResult->Get<ExitGangState>("result");
        // Two codes mean that the player is out of the gang: he left it, or the gang was
        // dissolved. With other codes the local data is kept.
        if (result == ExitGangState::ExitSuccess || result == ExitGangState::GangDissolution)
            CurrentGangManager().ClearGangData();
    }
};
static const Registered<Action1717> exitGang(ActionType::ExitGang, Command);

class Action1718 : public ManageGangAction {
    void OnSuccess() override { CurrentGangManager().ClearGangData(); }
};
static const Registered<Action1718> dissolveGang(ActionType::DissolveGang, Command);

class Action1719 : public GangAction {  // sets who may join: everybody, or players from a given level after approval
    void SendParameter() override {
        SendInt("gangId");
        SendInt("newJoinLimtType");
        // The level limit is part of the packet just for NeedValidate. The request then has three
        // fields, otherwise two.
        if (type() == JoinLimitType::NeedValidate) SendInt("newLvLimit");
    }
    void OnSuccess() override { CurrentGangManager().OnSettingGangJoinLimitResp(type(), param.Int("newLvLimit")); }
    JoinLimitType type() const { return param.Get<JoinLimitType>("newJoinLimtType"); }
};
static const Registered<Action1719> settingGangJoinLimit(ActionType::SettingGangJoinLimit, Command);

class Action1720 : public ManageGangAction {
    // Here the code is the answer itself, so it is stored whatever its value.
    void Apply() override { CurrentGangManager().gangDonateInfo = actionResult->Get<GangDonateInfoState>("result"); }
};
static const Registered<Action1720> gangDonateInfo(ActionType::GangDonateInfo);

class Action1721 : public GameAction {
    void SendParameter() override {
        SendInt("gangId");
        SendInt("level");
    }
    void DecodePackage() override {
        // After a failure the result holds nothing but the code.
        if (ReadInt("result") != 0) return;
        ReadInt("myNewDonate");
        ReadInt("newGangDonate");
        ReadInt("newExp");
        ReadInt("newGangLevel");
    }
    // The manager is also called after a failure, so it has to check "result" before it uses the
    // new totals. The donated level comes from the request.
    void Apply() override { CurrentGangManager().OnGangDonateResp(param.Int("level"), *actionResult); }
};
static const Registered<Action1721> gangDonate(ActionType::GangDonate, Command);
