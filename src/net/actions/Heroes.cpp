// Message 1111: the player's heroes.
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "player/UserInfo.h"

using namespace ActionGeneralTranslate;

// Decodes the full list of heroes, then fills in the matching fighter details and adds them to the
// player's enabled heroes.
class Action1111 : public GameAction {  // gets all heroes; leaves out those that the tables don't have
    void DecodePackage() override {
        // Drops the general result, since the data is kept in heroes alone. Code that handles this
        // action must not expect an actionResult.
        actionResult.reset();
        heroes = reader->RecordList(DecodeNetFighterInfo);
    }
    void Apply() override {
        for (const auto& hero : heroes) {
            const auto fighter = UserInfo::GetFighterDetail(hero->typeId);
            if (!fighter) continue;
            // The details are filled in before the hero is added, so he joins the enabled heroes
            // with his id, level and equipment already set.
            fighter->SetInfo(hero->id, hero->curLv, hero->star, hero->stage, hero->curExp, hero->curEquipMap,
                             hero->skillMap);
            UserInfo::AddEnableFighter(fighter);
        }
    }
    std::vector<std::shared_ptr<NetFighterInfo>> heroes;
};
static const Registered<Action1111> allFighterInfo(ActionType::AllFighterInfo);
