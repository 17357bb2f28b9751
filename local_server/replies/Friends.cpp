#include "replies/Friends.h"

#include <algorithm>

namespace local_server {

static const Reply slaves(1823, [](Request& request, Body& body) {
    int64_t now = request.world.Now();
    int freeSqueezes = request.world.tables.Find("FriendSlaveConfig", "id", 1).Int("compressTimes");
    body.List(request.role->Of<Friends>().slaves, [&](const Slave& slave) {
        int64_t served = now - slave.caughtAt;
        body.Int(slave.roleId).Text(slave.nickname).Text(slave.model).Text(slave.icon);
        body.Int(std::max(0, freeSqueezes - slave.squeezed)).Int(std::max<int64_t>(0, slave.nextSqueeze - now));
        body.Byte(slave.fasterPaid).Int(slave.level).Int(slave.goldPerHour).Int(slave.squeezed);
        body.Byte(slave.waitPaidOff).Int(served).Int(served * slave.goldPerHour / 3600);
    });
    body.Int(request.Daily<FriendsDay>().squeezed);
});

static const Reply waitingApplicants(1824, [](Request& request, Body& body) {
    body.Int(request.role->Of<Friends>().applicants.size());
});

}  // namespace local_server
