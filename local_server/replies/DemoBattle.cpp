// The first battle of a new role.
#include "BattleSetup.h"
#include "replies/Chapters.h"

namespace local_server {

// Returns a copy of the role whose heroes have a much higher level, for the first battle.
static Role Grown(const Role& role) {
    Role grown = role;
    grown.level = 23;  // with level 20, players lost one in three of these battles
    for (Hero& hero : grown.heroes) {
        hero.level = grown.level;
        hero.star = 3;
        hero.stage = 4;
        for (Skill& skill : hero.skills) skill.level = 8;
    }
    return grown;
}

static const Reply firstBattle(1170, [](Request& request, Body& body) {
    constexpr int BattleId = 10001;
    const Row& battle = BattleRow(request.world, BattleId);
    WriteBattleTime(request, body, battle);
    Role grown = Grown(*request.role);
    const Request guest = request.As(grown);
    WriteSquad(guest, body, grown.lineup);
    WriteStages(guest, body, battle);
});

}  // namespace local_server
