// Message 1105: the tutorial.
#include "net/GameAction.h"

class Action1105 : public GameAction {  // reports that a tutorial sequence has started
    void SendParameter() override { SendShort("typeId"); }
    void DecodePackage() override { ReadShort("status"); }
};
static const Registered<Action1105> guideComplete(ActionType::GuideComplete);
