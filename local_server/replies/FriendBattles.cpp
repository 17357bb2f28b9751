// Requests 1825 to 1828: battles between friends with three troops each. Their results are handled in Slaves.cpp.
#include "Lords.h"
#include "Troops.h"
#include "replies/Slaves.h"

namespace local_server {

static Role& TargetOf(const Request& request) {
    Role* target = FindLord(request.world, request.Int("tUId"));
    if (!target || target == request.role) Refuse("没有找到这位主公");
    return *target;
}

static const Troops& TroopsOfTarget(const Request& request, Role& target) {
    return TroopsOf(request.As(target), TroopPurpose::Friends);
}

static const Reply lineup(1825, [](Request& request, Body& body) {
    WriteTroops(body, TroopsOf(request, TroopPurpose::Friends));
});

static const Reply saveLineup(1826, [](Request& request, Body& body) {
    ReadTroops(request, TroopsOf(request, TroopPurpose::Friends));
    body.Int(0);
});

static const Reply prepare(1827, [](Request& request, Body& body) {
    Role& target = TargetOf(request);
    body.Short(0);
    WriteTargetTroops(body, target, TroopsOfTarget(request, target));
});

static const Reply begin(1828, [](Request& request, Body& body) {
    Role& target = TargetOf(request);
    Troops ours = TroopsOf(request, TroopPurpose::Friends);  // a copy: changes only apply to this battle
    ReadTroops(request, ours);
    const int type = request.Int("type");
    BeginSlaveFight(request, static_cast<SlaveFight>(type), target.id);
    body.Short(0).Short(type);
    WriteTroopBattle(request, body, ours, target, TroopsOfTarget(request, target));
});

}  // namespace local_server
