// Exchange codes: 1901 to 1903.
#include "net/GameAction.h"

class Action1901 : public GameAction {  // nothing sends it
    void DecodePackage() override { ReadInt("result"); }
};
static const Registered<Action1901> action1901(ActionType::SynchExchangeCode);

class Action1902 : public GameAction {  // nothing sends it
    void DecodePackage() override { ReadInt("count"); }
};
static const Registered<Action1902> action1902(ActionType::CheckExchangeCode);

class Action1903 : public GameAction {  // what a code is good for, as a key of the table
    void SendParameter() override { SendText("code"); }
    void DecodePackage() override {
        if (ReadInt("result") == 0) ReadText("typeId");
    }
};
static const Registered<Action1903> action1903(ActionType::Exchange);
