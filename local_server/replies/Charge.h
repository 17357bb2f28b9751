#pragma once

#include <set>

#include "Reply.h"

namespace local_server {

void GainVipExp(World& world, Role& role, int exp);
bool HasMaxVipLevel(const World& world, const Role& role);

// Gives the role the diamonds, VIP experience and gifts for a payment in yuan, whether by an order or a charge card.
void CreditPayment(const Request& request, int amount);
std::set<int>& PaymentDays(const Request& request);  // days with a payment, as numbered by `World::Today`
void WritePayments(const Request& request, Body& body);

}  // namespace local_server
