// Beasts: 1620 to 1622.
#include "net/GameAction.h"

class Action1620 : public GameAction {  // a beast tries for its next stage
    void SendParameter() override { SendShort("typeId"); }
    void DecodePackage() override {
        ReadShort("result");
        ReadShort("newluckyValue");
        ReadList("Children_1", [&] {
            ReadShort("typeID");
            ReadInt("num");
        });
        ReadShort("upStageBeastId");
    }
};
static const Registered<Action1620> action1620(ActionType::BeastUpStage);

class Action1621 : public GameAction {
    void SendParameter() override {
        SendShort("beastTypeId");
        SendShort("upToMaxLv");
    }
    void DecodePackage() override {
        ReadShort("newLv");
        ReadInt("curGold");
    }
};
static const Registered<Action1621> action1621(ActionType::BeastUpLv);

class Action1622 : public GameAction {
    void SendParameter() override {
        SendShort("typeId");
        SendShort("buyCnt");
    }
    void DecodePackage() override {
        ReadInt("curDiamond");
        ReadInt("typeID");
        ReadInt("num");
    }
};
static const Registered<Action1622> action1622(ActionType::BuyBeastItem);
