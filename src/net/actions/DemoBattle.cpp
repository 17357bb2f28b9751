// Message 1170: the first battle of a new role.
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"

using namespace ActionGeneralTranslate;

class Action1170 : public GameAction {  // starts a new role's first battle, without formation, hero bonds or drops
    void DecodePackage() override {
        const int battleTime = reader->getWORD();
        StoreValue("newBattle", DecodeBattleSides(*reader))->battleTime = battleTime;
    }
};
static const Registered<Action1170> demoBattle(ActionType::DemoBattle);
