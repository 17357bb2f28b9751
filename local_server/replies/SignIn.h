#pragma once

#include "Reply.h"

namespace local_server {

// The sign-ins of the current month.
struct SignIn {
    int month = 0;            // number of the month, as in `World::Month`
    int signInCount = 0;      // sign-ins this month
    int lastSignInDay = 0;    // day of the last sign-in, as numbered by `World::Today`
    int claimedGiftBags = 0;  // gift bags claimed this month
};

SignIn& CurrentSignIn(const Request& request);

// Writes today's sign-in state, for the replies 1601 and 1630.
void WriteSignIn(const Request& request, Body& body);

}  // namespace local_server
