#pragma once

#include <set>

#include "Reply.h"

namespace local_server {

void GainVipExp(World& world, Role& role, int exp);
bool HasTopVipLevel(const World& world, const Role& role);

// Applies a payment in yuan from any source, and writes the new state.
void BookPayment(const Request& request, int amount);
std::set<int>& PaidOn(const Request& request);  // days with a payment, as numbered by `World::Today`
void WritePayments(const Request& request, Body& body);

}  // namespace local_server
