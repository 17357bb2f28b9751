// The first battle of a new role.
#include "BattleSetup.h"
#include "replies/Chapters.h"

namespace local_server {

// Returns a copy of the role whose heroes have a much higher level, for the first battle.
static Role StrengthenRole(const Role& role) {
    Role strongRole = role;
    strongRole.level = 23;  // with level 20, players lost one in three of these battles
    for (Hero& hero : strongRole.heroes) {
        hero.level = strongRole.level;
        hero.star = 3;
        hero.stage = 4;
        for (Skill& skill : hero.skills) skill.level = 8;
    }
    return strongRole;
}

static const Reply demoBattle(1170, [](Request& request, Body& body) {
    constexpr int DemoBattleId = 10001;
    const Row& battle = FindBattle(request.world, DemoBattleId);
    WriteTimeLimit(request, body, battle);
    Role strongRole = StrengthenRole(*request.role);
    const Request strongRequest = request.OnBehalfOf(strongRole);
    WriteLordAndHeroes(strongRequest, body, strongRole.lineup);
    WriteBattleStages(strongRequest, body, battle);
});

}  // namespace local_server
