// Requests 1222 and 1223: the order in which the heroes of a lord's troops cast automatically.
#include "Troops.h"

namespace local_server {

// The client's number is cast unchecked, so the comparison must come before the troops are
// fetched. The result is a reference, which lets saveTroopPlan edit the saved troops in place.
static Troops& FindRequestedTroops(const Request& request) {
    const auto purpose = static_cast<TroopPurpose>(request.Int("sType"));
    if (purpose != TroopPurpose::League && purpose != TroopPurpose::Friends) Refuse("没有这种阵容");
    return GetSavedTroops(request, purpose);
}

static const Reply troopPlans(1222,
                              [](Request& request, Body& body) { WriteCastPlans(body, FindRequestedTroops(request)); });

static const Reply saveTroopPlan(1223, [](Request& request, Body& body) {
    Troops& troops = FindRequestedTroops(request);
    // Uses find so that an unknown index is refused instead of adding a troop.
    const auto troop = troops.find(request.Int("troopIndex"));
    if (troop == troops.end()) Refuse("没有这支队伍");
    troop->second.plan = ReadCastPlan(request);
    body.Int(0);
});

}  // namespace local_server
