// The first battle of a new role: 1170.
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"

using namespace ActionGeneralTranslate;

class Action1170 : public GameAction {  // the first battle has no formation, bonds or drops
    void DecodePackage() override {
        const int battleTime = reader->getWORD();
        Keep("newBattle", DecodeBattleSides(*reader))->battleTime = battleTime;
    }
};
static const Registered<Action1170> action1170(ActionType::DemoBattle);
