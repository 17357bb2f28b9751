#pragma once

#include "Reply.h"

namespace local_server {

// The signatures of one month; a new month begins without any.
struct SignIn {
    int month = 0;     // counted through the years
    int days = 0;      // signed this month
    int lastDay = 0;   // the last one signed, as `World::Today` counts
    int giftBags = 0;  // taken this month
};

SignIn& CurrentSignIn(const Request& request);

// Today's state as 1601 and 1630 tell it.
void WriteSignIn(const Request& request, Body& body);

}  // namespace local_server
