// Gangs: 1701 to 1728.
#include "net/GameAction.h"

// Most wishes are answered by a code alone; 0 is success.
class GangAction : public GameAction {
    void DecodePackage() override { ReadInt("result"); }
};

// A wish about one gang.
class ManageGangAction : public GangAction {
    void SendParameter() override { SendInt("gangId"); }
};

// What is answered with the gang that the player is in now.
class JoinedGangAction : public GameAction {
    void DecodePackage() override {
        if (ReadInt("result") == 0) ReadInt("gangId");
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

class Action1701 : public JoinedGangAction {};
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
};
static const Registered<Action1702> action1702(ActionType::GangList);

class Action1703 : public JoinedGangAction {
    void SendParameter() override {
        SendText("gangName");
        SendText("logo");
    }
};
static const Registered<Action1703> action1703(ActionType::CreateGang, Deed);

class Action1705 : public ManageGangAction {};
static const Registered<Action1705> action1705(ActionType::JoinGang);

class Action1706 : public JoinedGangAction {};
static const Registered<Action1706> action1706(ActionType::QuickJoinGang);

class Action1707 : public ManageGangAction {};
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
};
static const Registered<Action1709> action1709(ActionType::GangApplyList);

class Action1710 : public GangAction {
    void SendParameter() override { SendInt("id"); }
};
static const Registered<Action1710> action1710(ActionType::GangAgreeApply);

class Action1711 : public GangAction {
    void SendParameter() override { SendInt("id"); }
};
static const Registered<Action1711> action1711(ActionType::GangRefuseApply);

class Action1712 : public GangAction {
    void SendParameter() override {
        SendInt("gangId");
        SendText("newBadgeIcon");
    }
};
static const Registered<Action1712> action1712(ActionType::ChangeGangLogo);

class Action1713 : public GangAction {
    void SendParameter() override {
        SendInt("newMgrId");
        SendInt("gangId");
    }
};
static const Registered<Action1713> action1713(ActionType::ActiveTransferGang);

class Action1714 : public GangAction {
    void SendParameter() override {
        SendInt("memberId");
        SendInt("gangId");
    }
};
static const Registered<Action1714> action1714(ActionType::KikOutGang);

class DeputyAction : public GangAction {
    void SendParameter() override {
        SendInt("deputyMgrId");
        SendInt("gangId");
    }
};

class Action1715 : public DeputyAction {};
static const Registered<Action1715> action1715(ActionType::AppointGangDeputyMgr);

class Action1716 : public DeputyAction {};
static const Registered<Action1716> action1716(ActionType::CancelGangDeputyMgr);

class Action1717 : public ManageGangAction {};
static const Registered<Action1717> action1717(ActionType::ExitGang);

class Action1718 : public ManageGangAction {};
static const Registered<Action1718> action1718(ActionType::DissolveGang);

class Action1719 : public GangAction {  // who may join: everybody, or from a level up after a look
    void SendParameter() override {
        constexpr int needValidate = 1;
        SendInt("gangId");
        SendInt("newJoinLimtType");
        if (param->Int("newJoinLimtType") == needValidate) SendInt("newLvLimit");
    }
};
static const Registered<Action1719> action1719(ActionType::SettingGangJoinLimit);

class Action1720 : public ManageGangAction {};
static const Registered<Action1720> action1720(ActionType::GangDonateInfo);

class Action1721 : public GameAction {
    void SendParameter() override {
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
};
static const Registered<Action1726> action1726(ActionType::GangPartyInfo);

class Action1727 : public GameAction {
    void SendParameter() override {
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
};
static const Registered<Action1727> action1727(ActionType::OpenGangParty, Deed);

class Action1728 : public GameAction {
    void SendParameter() override {
        SendInt("gangId");
        SendInt("partyId");
    }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("joinAwardCount");
        ReadInt("curAwardCount");
    }
};
static const Registered<Action1728> action1728(ActionType::JoinGangParty, Deed);
