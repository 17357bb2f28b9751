// The player's heroes: 1111.
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "player/UserInfo.h"

using namespace ActionGeneralTranslate;

// All heroes of the player. They go straight into the player's state; a kind of hero that this client doesn't know ends
// the list.
class Action1111 : public GameAction {
    void DecodePackage() override {
        actionResult.reset();
        bool known = true;
        reader->Records([&] {
            if (!known) return;
            const int typeId = reader->getWORD();
            const int id = reader->getInt();
            const int level = reader->getWORD();
            const int exp = reader->getInt();
            const int star = reader->getWORD();
            const int stage = reader->getWORD();
            const auto fighter = UserInfo::GetFighterDetail(typeId);
            known = fighter != nullptr;
            if (!known) return;
            EquipSlotMap slots = DecodeEquipSlots(*reader, fighter);
            fighter->SetInfo(id, level, star, stage, exp, std::move(slots), DecodeSkills(*reader));
            UserInfo::AddEnableFighter(fighter);
        });
    }
};
static const Registered<Action1111> action1111(ActionType::AllFighterInfo);
