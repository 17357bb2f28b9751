#pragma once

#include <set>

#include "Reply.h"

namespace local_server {

void GainVipExp(World& world, Role& role, int exp);
bool HasTopVipLevel(const World& world, const Role& role);

// Books a payment of so many yuan, whichever way it came, and writes how things stand then.
void BookPayment(const Request& request, int amount);
std::set<int>& PaidOn(const Request& request);  // these days, as `World::Today` counts
void WritePayments(const Request& request, Body& body);

}  // namespace local_server
