// Friends and slaves: 1801 to 1824.
#include "net/GameAction.h"

class Action1801 : public GameAction {
    void DecodePackage() override {
        constexpr int rescue = 1;
        ReadList("friendList", [&] {
            ReadInt("lordId");
            ReadText("nickName");
            ReadText("icon");
            ReadInt("powerState");
            if (ReadInt("interactionState") == rescue) ReadInt("ownerId");
        });
    }
};
static const Registered<Action1801> action1801(ActionType::FriendList);

// Many wishes are answered by one number.
class FriendAction : public GameAction {
    void DecodePackage() override { ReadInt("result"); }
};

class Action1802 : public FriendAction {};  // whether the player is somebody's slave
static const Registered<Action1802> action1802(ActionType::AmICarried);

class Action1803 : public GameAction {
    void DecodePackage() override {
        ReadList("warReportList", [&] {
            ReadInt("id");
            ReadInt("typeId");
            ReadText("paramsStr");
            ReadText("otherSideIcon");
            ReadInt("mySideResult");
        });
    }
};
static const Registered<Action1803> action1803(ActionType::WarReport);

class Action1804 : public GameAction {  // players to choose from, or those with a name
    void SendParameter() override {
        constexpr int byName = 2;
        SendInt("type");
        if (param->Int("type") == byName) SendText("nickName");
    }
    void DecodePackage() override {
        ReadList("players", [&] {
            ReadInt("lordId");
            ReadText("nickName");
            ReadText("icon");
        });
    }
};
static const Registered<Action1804> action1804(ActionType::AddFriendInfo);

class Action1805 : public FriendAction {  // asks any number of players at once; the bag is their list of ids
    void SendParameter() override {
        for (const int lordId : param->GetValue<std::vector<int>>()) NetWriter::writeInt32("lordId", lordId);
    }
};
static const Registered<Action1805> action1805(ActionType::AddFriend);

class Action1806 : public GameAction {  // who wants to be a friend
    void DecodePackage() override {
        ReadList("applyers", [&] {
            ReadInt("id");
            ReadInt("lordId");
            ReadText("icon");
            ReadText("nickName");
        });
    }
};
static const Registered<Action1806> action1806(ActionType::FriendApplyList);

class Action1807 : public FriendAction {
    void SendParameter() override { SendInt("lordId"); }
};
static const Registered<Action1807> action1807(ActionType::DelFriend);

class Action1808 : public GameAction {  // how a slave fares
    void SendParameter() override { SendInt("lordId"); }
    void DecodePackage() override {
        constexpr int failed = 1, slaving = 0;
        if (ReadInt("state") == failed) return;
        const int result = ReadInt("result");
        ReadInt("slaveTime");
        ReadInt("output");
        if (result != slaving) return;
        ReadText("icon");
        ReadText("nickName");
        ReadInt("remainCompressTimes");
        ReadInt("remainCompressCDTime");
        ReadByteFlag("isSpeedup");
        ReadInt("remainPlacateBullyTimes");
        ReadInt("remainPlacateBullyCDTime");
        ReadInt("level");
        ReadInt("speed");
        ReadInt("compressTotalTimes");
        ReadInt("placateBullyTotalTimes");
        ReadByteFlag("isBuyCompressCD");
        ReadByteFlag("isBuyPlacateBullyCD");
    }
};
static const Registered<Action1808> action1808(ActionType::ShowSlaveFriendInfo);

class PowerAction : public GameAction {
    void DecodePackage() override {
        ReadInt("result");
        ReadInt("myCurPower");
        ReadInt("powerState");
    }
};

class Action1810 : public PowerAction {  // takes a friend's gift of stamina
    void SendParameter() override { SendInt("friendId"); }
};
static const Registered<Action1810> action1810(ActionType::ReceivePower);

class Action1811 : public PowerAction {  // makes one
    void SendParameter() override {
        SendInt("friendId");
        SendInt("power");
    }
};
static const Registered<Action1811> action1811(ActionType::GivePower);

class Action1812 : public FriendAction {
    void SendParameter() override { SendInt("lordId"); }
};
static const Registered<Action1812> action1812(ActionType::AgreeAddFriend);

class Action1813 : public FriendAction {
    void SendParameter() override { SendInt("applyerId"); }
};
static const Registered<Action1813> action1813(ActionType::RefuseAddFriend);

class Action1814 : public GameAction {  // makes a slave work; the server expects the key as it is spelled
    void SendParameter() override { SendInt("freindId"); }
    void DecodePackage() override {
        enum { Success = 0, SuccessByDiamond = 1, Saved = 3, CDTiming = 4, SlaveTimesUp = 7 };
        const int result = ReadInt("result");
        switch (result) {
            case Success:
            case SuccessByDiamond:
                ReadInt("gainGold");
                ReadInt("curGold");
                if (result == SuccessByDiamond) {
                    ReadInt("costDiamond");
                    ReadInt("curDiamond");
                }
                ReadInt("remainCompressTimes");
                ReadInt("remainCompressCDTime");
                ReadInt("compressTotalTimes");
                ReadInt("compressTotalTimesToday");
                break;
            case Saved:
            case SlaveTimesUp:
                ReadInt("output");
                ReadInt("slaveTime");
                break;
            case CDTiming: ReadInt("remainCompressCDTime"); break;
            default: break;
        }
    }
};
static const Registered<Action1814> action1814(ActionType::CompressFriend);

// Diamonds for a slave's time.
class BuyTimeAction : public GameAction {
    void SendParameter() override { SendInt("friendId"); }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("diamondCost");
        ReadInt("curDiamond");
    }
};

class Action1815 : public BuyTimeAction {};
static const Registered<Action1815> action1815(ActionType::BuyCompressCDTime);

class Action1816 : public GameAction {
    void SendParameter() override { SendInt("friendId"); }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("speed");
        ReadInt("output");
        ReadInt("diamondCost");
        ReadInt("curDiamond");
    }
};
static const Registered<Action1816> action1816(ActionType::SpeedUp);

class Action1817 : public GameAction {
    void SendParameter() override { SendInt("friendId"); }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadInt("output");
        ReadInt("slaveTime");
        ReadInt("curGold");
    }
};
static const Registered<Action1817> action1817(ActionType::ReleaseFriend);

class Action1818 : public GameAction {  // is kind to a slave, or isn't
    void SendParameter() override {
        SendInt("friendId");
        SendInt("type");
    }
    void DecodePackage() override {
        enum { Success = 0, CDTiming = 2, DiamondNotEnough = 3 };
        switch (ReadInt("result")) {
            case Success:
                ReadInt("itemId");
                ReadInt("curCount");
                ReadInt("changeCOunt");
                ReadInt("diamondCost");
                ReadInt("curDiamond");
                ReadInt("remainPlacateBullyCDTime");
                ReadInt("remainPlacateBullyTimes");
                ReadInt("placateBullyTotalTimes");
                Keep("isCrit", reader->getByte() == 0);  // the server says it this way round
                break;
            case CDTiming: ReadInt("remainPlacateBullyCDTime"); break;
            case DiamondNotEnough: ReadInt("curDiamond"); break;
            default: break;
        }
    }
};
static const Registered<Action1818> action1818(ActionType::PlacateBully);

class Action1819 : public BuyTimeAction {};
static const Registered<Action1819> action1819(ActionType::BuyPlacateBullyCDTime);

// The end of a fight for a slave.
class SlaveFightEndAction : public GameAction {
protected:
    void SendParameter() override {
        SendInt("friendId");
        SendInt("result");
    }
    void DecodePackage() override {
        if (ReadInt("state") == 0) ReadInt("nextSlaveState");
    }
};

class Action1820 : public SlaveFightEndAction {  // a new slave also gets the figure that walks in the city
    void SendParameter() override {
        SlaveFightEndAction::SendParameter();
        if (param->Int("result") == 0) SendText("prefabName");
    }
};
static const Registered<Action1820> action1820(ActionType::ArrestFriendEnd);

class Action1821 : public SlaveFightEndAction {};
static const Registered<Action1821> action1821(ActionType::SaveFriendEnd);

class Action1822 : public SlaveFightEndAction {};
static const Registered<Action1822> action1822(ActionType::FightFriendEnd);

class Action1823 : public GameAction {
    void DecodePackage() override {
        ReadList("Slavers", [&] {
            ReadInt("slaveId");
            ReadText("nickName");
            ReadText("prefabName");
            ReadText("icon");
            ReadInt("remainCompressTimes");
            ReadInt("remainCompressCDTime");
            ReadByteFlag("isSpeedup");
            ReadInt("level");
            ReadInt("speed");
            ReadInt("compressTotalTimes");
            ReadByteFlag("isBuyCompressCD");
            ReadInt("slaveTime");
            ReadInt("output");
        });
        ReadInt("compressTotalTimesToday");
    }
};
static const Registered<Action1823> action1823(ActionType::SlaverList);

class Action1824 : public FriendAction {};  // how many wait to be friends
static const Registered<Action1824> action1824(ActionType::HasOtherPlayerApplyU);
