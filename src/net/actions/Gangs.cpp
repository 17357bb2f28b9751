// Gangs: 1701 to 1728.
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "net/GameAction.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "social/gang/GangManager.h"

static GangManager& Gangs() {
    return *UserInfo::gangManger;
}

// Most wishes are answered by a code alone; 0 is success.
class GangAction : public GameAction {
protected:
    void DecodePackage() override { ReadInt("result"); }
    void Apply() override {
        if (actionResult->Int("result") == 0) Succeed();
    }
    virtual void Succeed() {}
};

// A wish about one gang.
class ManageGangAction : public GangAction {
protected:
    void SendParameter() override {
        gangId = param->Int("gangId");
        SendInt("gangId");
    }
    int gangId = 0;
};

// What is answered with the gang that the player is in now.
class JoinedGangAction : public GameAction {
protected:
    void DecodePackage() override {
        if (ReadInt("result") == 0) ReadInt("gangId");
    }
    void Apply() override {
        if (actionResult->Int("result") == 0) Gangs().OnIsJoinedGangResp(*actionResult);
    }
};

class GangAwardAction : public GameAction {
protected:
    void Awards() {
        ReadList("awardList", [&] {
            ReadInt("itemId");
            ReadInt("count");
        });
    }
};

class Action1701 : public JoinedGangAction {
    void Apply() override { Gangs().OnIsJoinedGangResp(*actionResult); }
};
static const Registered<Action1701> action1701(ActionType::IsJoinedGang);

class Action1702 : public GameAction {  // gangs to join
    void DecodePackage() override {
        ReadList("gangList", [&] {
            ReadInt("gangId");
            ReadText("icon");
            ReadText("gangName");
            ReadInt("level");
            ReadText("mgrName");
            ReadInt("member");
            ReadInt("exp");
            ReadInt("applyState");
        });
    }
    void Apply() override { Gangs().OnGangListResp(*actionResult); }
};
static const Registered<Action1702> action1702(ActionType::GangList);

class Action1703 : public JoinedGangAction {
    void SendParameter() override {
        SendText("gangName");
        SendText("logo");
    }
    void Apply() override {  // the reply tells no balance
        JoinedGangAction::Apply();
        const GangBaseConfig* rules = ConfigManager::gangBaseConfig.GetConfigById(1);
        if (actionResult->Int("result") == 0 && rules) {
            UserInfo::SetDiamondNum(UserInfo::diamondNum() - rules->createGangCost);
        }
    }
};
static const Registered<Action1703> action1703(ActionType::CreateGang, Deed);

class Action1705 : public ManageGangAction {
    void Apply() override { Gangs().OnJoinGangResp(gangId, actionResult->Get<JoinGangState>("result")); }
};
static const Registered<Action1705> action1705(ActionType::JoinGang);

class Action1706 : public JoinedGangAction {};
static const Registered<Action1706> action1706(ActionType::QuickJoinGang);

class Action1707 : public ManageGangAction {
    void Succeed() override { Gangs().OnCancelGangApplyResp(gangId); }
};
static const Registered<Action1707> action1707(ActionType::CancelGangApply);

class Action1708 : public GameAction {
    void SendParameter() override { SendInt("gangId"); }
    void DecodePackage() override {
        ReadInt("result");
        ReadText("badgeIcon");
        ReadText("gangName");
        ReadInt("mgrId");
        ReadText("mgrName");
        ReadText("notice");
        ReadInt("gangLv");
        ReadInt("exp");
        ReadInt("userPos");
        ReadList("memberList", [&] {
            ReadInt("memberId");
            ReadText("headIcon");
            ReadText("nickName");
            ReadInt("userLv");
            ReadInt("pos");
            ReadInt("lastLoginTime");
            ReadInt("donate");
        });
    }
    void Apply() override { Gangs().OnGangMemberListResp(*actionResult); }
};
static const Registered<Action1708> action1708(ActionType::GangMemberList);

class Action1709 : public GameAction {
    void SendParameter() override { SendInt("gangId"); }
    void DecodePackage() override {
        ReadInt("joinType");
        ReadInt("limitLv");
        ReadList("applyerList", [&] {
            ReadInt("id");
            ReadInt("applyerId");
            ReadText("headIcon");
            ReadText("nickName");
            ReadInt("level");
        });
    }
    void Apply() override { Gangs().OnGangApplyListResp(*actionResult); }
};
static const Registered<Action1709> action1709(ActionType::GangApplyList);

// Whoever asked to come in has his answer.
class ApplicationAction : public GangAction {
    void SendParameter() override {
        id = param->Int("id");
        SendInt("id");
    }
    void Succeed() override { Gangs().OnApplyerGone(id); }
    int id = 0;
};

class Action1710 : public ApplicationAction {};
static const Registered<Action1710> action1710(ActionType::GangAgreeApply);

class Action1711 : public ApplicationAction {};
static const Registered<Action1711> action1711(ActionType::GangRefuseApply);

class Action1712 : public GangAction {
    void SendParameter() override {
        badge = param->Text("newBadgeIcon");
        SendInt("gangId");
        SendText("newBadgeIcon");
    }
    void Succeed() override { Gangs().gangMemberListModel.badgeIcon = badge; }
    std::string badge;
};
static const Registered<Action1712> action1712(ActionType::ChangeGangLogo);

// What is done with a member.
class MemberAction : public GangAction {
protected:
    void SendMember(std::string_view key) {
        memberId = param->Int(key);
        SendInt(key);
        SendInt("gangId");
    }
    int memberId = 0;
};

class Action1713 : public MemberAction {
    void SendParameter() override { SendMember("newMgrId"); }
    void Succeed() override { Gangs().OnActiveTransferGangResp(memberId); }
};
static const Registered<Action1713> action1713(ActionType::ActiveTransferGang);

class Action1714 : public MemberAction {
    void SendParameter() override { SendMember("memberId"); }
    void Succeed() override { Gangs().OnKikOutGangResp(memberId); }
};
static const Registered<Action1714> action1714(ActionType::KikOutGang);

class Action1715 : public MemberAction {
    void SendParameter() override { SendMember("deputyMgrId"); }
    void Succeed() override { Gangs().OnChangePosition(memberId, GangPosition::DeputyMgr); }
};
static const Registered<Action1715> action1715(ActionType::AppointGangDeputyMgr);

class Action1716 : public MemberAction {
    void SendParameter() override { SendMember("deputyMgrId"); }
    void Succeed() override { Gangs().OnChangePosition(memberId, GangPosition::Mass); }
};
static const Registered<Action1716> action1716(ActionType::CancelGangDeputyMgr);

class Action1717 : public ManageGangAction {
    void Apply() override {
        if (actionResult->Get<ExitGangState>("result") != ExitGangState::DataError) Gangs().OnLeft();
    }
};
static const Registered<Action1717> action1717(ActionType::ExitGang);

class Action1718 : public ManageGangAction {
    void Succeed() override { Gangs().OnLeft(); }
};
static const Registered<Action1718> action1718(ActionType::DissolveGang);

class Action1719 : public GangAction {  // who may join: everybody, or from a level up after a look
    void SendParameter() override {
        type = param->Get<JoinLimitType>("newJoinLimtType");
        level = param->Int("newLvLimit");
        SendInt("gangId");
        SendInt("newJoinLimtType");
        if (type == JoinLimitType::NeedValidate) SendInt("newLvLimit");
    }
    void Succeed() override { Gangs().OnSettingGangJoinLimitResp(type, level); }
    JoinLimitType type{};
    int level = 0;
};
static const Registered<Action1719> action1719(ActionType::SettingGangJoinLimit);

class Action1720 : public ManageGangAction {
    void Apply() override { Gangs().gangDonateInfo = actionResult->Get<GangDonateInfoState>("result"); }
};
static const Registered<Action1720> action1720(ActionType::GangDonateInfo);

class Action1721 : public GameAction {
    void SendParameter() override {
        level = param->Int("level");
        SendInt("gangId");
        SendInt("level");
    }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("myNewDonate");
        ReadInt("newGangDonate");
        ReadInt("newExp");
        ReadInt("newGangLevel");
    }
    void Apply() override { Gangs().OnGangDonateResp(level, *actionResult); }
    int level = 0;
};
static const Registered<Action1721> action1721(ActionType::GangDonate, Deed);

class Action1722 : public GangAwardAction {  // the dice game, with the dice as they lie when one is under way
    void SendParameter() override { SendInt("gangId"); }
    void DecodePackage() override {
        constexpr int throwing = 1, dataError = 4;
        const int result = ReadInt("result");
        if (result < 0 || result >= dataError) return;
        ReadByteFlag("isHasToayBest");
        ReadText("todayBestNickName");
        ReadInt("todayBestCount");
        ReadInt("diceTimes");
        ReadInt("changeThrowTimes");
        ReadInt("gangLv");
        if (result != throwing) return;
        ReadText("nums");
        Awards();
    }
    void Apply() override { Gangs().OnGangDiceInfoResp(*actionResult); }
};
static const Registered<Action1722> action1722(ActionType::GangDiceInfo);

class Action1723 : public GangAwardAction {
    void SendParameter() override { SendInt("gangId"); }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadText("nums");
        Awards();
    }
};
static const Registered<Action1723> action1723(ActionType::GangStartDice, Deed);

class Action1724 : public GangAwardAction {  // throws those again that show no six
    void SendParameter() override {
        SendInt("gangId");
        SendText("unSixNums");
    }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadText("newNums");
        ReadText("allNums");
        ReadInt("diamondCost");
        Awards();
    }
    void Apply() override {
        if (actionResult->Int("result") != 0) return;
        UserInfo::SetDiamondNum(UserInfo::diamondNum() - std::max(0, actionResult->Int("diamondCost")));
    }
};
static const Registered<Action1724> action1724(ActionType::GangDiceChangeThrow, Deed);

class Action1725 : public GangAwardAction {
    void SendParameter() override {
        SendInt("gangId");
        SendText("allNums");
    }
    void DecodePackage() override {
        if (ReadInt("result") == 0) Awards();
    }
    void Apply() override {
        for (const ActionResult& award : actionResult->List("awardList")) {
            const int id = award.Int("itemId");
            if (id != GangAward::Contribution) {
                UserInfo::ChangeItemNum(id, award.Int("count"));
            }
        }
    }
};
static const Registered<Action1725> action1725(ActionType::GangDiceComplete, Deed);

class Action1726 : public GameAction {
    void SendParameter() override { SendInt("gangId"); }
    void DecodePackage() override {
        constexpr int opened = 1;
        if (ReadInt("result") != 0) return;
        ReadList("gangPartyList", [&] {
            if (ReadInt("state") == opened) {
                ReadInt("lordId");
                ReadInt("time");
                ReadText("nickName");
                ReadInt("partyId");
            }
            ReadInt("type");
        });
    }
    void Apply() override { Gangs().OnGangPartyInfoResp(*actionResult); }
};
static const Registered<Action1726> action1726(ActionType::GangPartyInfo);

// A feast gives stamina or gold.
class FeastAction : public GameAction {
protected:
    void TakeAward() {
        const int count = actionResult->Int("curAwardCount");
        if (type == GangPartyType::Power) UserInfo::strength->UpdateCurStrength(count);
        if (type == GangPartyType::Gold) UserInfo::SetGoldNum(count);
    }
    GangPartyType type{};
};

class Action1727 : public FeastAction {
    void SendParameter() override {
        type = param->Get<GangPartyType>("type");
        SendInt("gangId");
        SendInt("type");
    }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("diamondCost");
        ReadInt("curDiamond");
        ReadInt("awardCount");
        ReadInt("curAwardCount");
    }
    void Apply() override {
        if (actionResult->Int("result") != 0) return;
        UserInfo::SetDiamondNum(actionResult->Int("curDiamond"));
        TakeAward();
    }
};
static const Registered<Action1727> action1727(ActionType::OpenGangParty, Deed);

class Action1728 : public FeastAction {
    void SendParameter() override {
        type = param->Get<GangPartyType>("type");
        SendInt("gangId");
        SendInt("partyId");
    }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("joinAwardCount");
        ReadInt("curAwardCount");
    }
    void Apply() override {
        if (actionResult->Int("result") == 0) TakeAward();
    }
};
static const Registered<Action1728> action1728(ActionType::JoinGangParty, Deed);
