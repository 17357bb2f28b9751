// Requests 1825 to 1828: battles between friends with three troops each. Their results are handled in Slaves.cpp.
#include "Lords.h"
#include "Troops.h"
#include "replies/Slaves.h"

namespace local_server {

static Role& FindOpponent(const Request& request) {
    Role* opponent = FindLord(request.world, request.Int("tUId"));
    if (!opponent || opponent == request.role) Refuse("没有找到这位主公");
    CheckSlaveFight(request, static_cast<SlaveFight>(request.Int("type")), *opponent);
    return *opponent;
}

static Troops OpponentTroops(const Request& request, Role& opponent) {
    return GetAvailableTroops(request.OnBehalfOf(opponent), TroopPurpose::Friends);
}

static const Reply friendTroops(1825, [](Request& request, Body& body) {
    WriteTroops(body, GetAvailableTroops(request, TroopPurpose::Friends));
});

static const Reply saveFriendTroops(1826, [](Request& request, Body& body) {
    ReadTroops(request, GetSavedTroops(request, TroopPurpose::Friends));
    body.Int(0);
});

static const Reply prepareFriendBattle(1827, [](Request& request, Body& body) {
    Role& opponent = FindOpponent(request);
    body.Short(0);
    WriteTroopSummaries(body, opponent, OpponentTroops(request, opponent));
});

static const Reply startFriendBattle(1828, [](Request& request, Body& body) {
    Role& opponent = FindOpponent(request);
    Troops playerTroops = GetAvailableTroops(request, TroopPurpose::Friends);
    ReadTroops(request, playerTroops);
    const int type = request.Int("type");
    StartSlaveFight(request, static_cast<SlaveFight>(type), opponent.id);
    body.Short(0).Short(type);
    WriteTroopBattle(request, body, playerTroops, opponent, OpponentTroops(request, opponent));
});

}  // namespace local_server
