// The first battle of a new role.
#include "BattleSetup.h"
#include "replies/Chapters.h"

namespace local_server {

// The role's own heroes, at a much higher level.
static Role Grown(const Role& role) {
    Role grown = role;
    grown.level = 23;  // at level 20 the first battle was lost in one of three cases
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
